#include "platform/device/Desktop.h"

#include "platform/audio/Audio.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/PhotoSource.h"
#include "platform/device/desktop/Forms.h"
#include "support/platform/WindowTest.h"

#include <QFileDialog>
#include <QLineEdit>

static bool leakCheckOff = false;

extern "C" int __lsan_is_turned_off() {
    return leakCheckOff;
}

namespace kelmora::test {
namespace {

struct DesktopTest : WindowTest {};

TEST_F(DesktopTest, OnlyMinimisingPutsTheAppInTheBackground) {
    installDesktopDevice();
    std::string heard;
    Application::get().activated.connect(own([&] { heard += "front "; }));
    Application::get().deactivated.connect(own([&] { heard += "back "; }));
    QWidget other;
    for (QWidget* active : {&other, static_cast<QWidget*>(&window)}) {
        active->show();
        active->activateWindow();
        settle();
    }
    for (const Qt::WindowState state : {Qt::WindowMaximized, Qt::WindowMinimized, Qt::WindowNoState}) {
        window.setWindowState(state);
        settle();
    }
    EXPECT_EQ(heard, "back front ");
}

TEST_F(DesktopTest, SoundComesBackWithAnAudioDevice) {
    // Qt reads the sound on a thread of its own, which drops a request that is under way when the process ends.
    leakCheckOff = true;
    bool pluggedIn = false;
    desktop::installSpeaker([&] { return pluggedIn; });
    const auto playersAfterASound = [] {
        audio::play("ClickSound", 0)->stop();
        return std::ranges::count_if(qApp->children(), [](QObject* child) { return child->inherits("QSoundEffect"); });
    };
    EXPECT_EQ(playersAfterASound(), 0);
    pluggedIn = true;
    EXPECT_EQ(playersAfterASound(), 1);
    EXPECT_EQ(playersAfterASound(), 1) << "an idle player is used again";
    pluggedIn = false;
    EXPECT_EQ(playersAfterASound(), 0);
}

TEST_F(DesktopTest, TheGalleryHandsOverTheChosenFileOrNothing) {
    desktop::installPhotoSources();
    const auto choose = [this](const std::optional<std::string>& file) {
        PhotoResult result{.outcome = PhotoResult::Outcome::Failed};
        Gallery::get().open(own([&](const PhotoResult& answer) { result = answer; }));
        settle();
        auto& dialog = dynamic_cast<QFileDialog&>(*QApplication::activeModalWidget());
        EXPECT_TRUE(dialog.nameFilters().first().contains("*.JPG")) << "some systems tell the spellings apart";
        dialog.findChild<QLineEdit*>()->setText(QString::fromStdString(file.value_or("")));
        static_cast<QDialog&>(dialog).done(file ? QDialog::Accepted : QDialog::Rejected);
        settle();
        return result;
    };
    EXPECT_EQ(choose(resources::locate("icon.png")).encoded.size(), resources::read("icon.png")->size());
    EXPECT_EQ(choose(std::nullopt).outcome, PhotoResult::Outcome::Cancelled);
}

} // namespace
} // namespace kelmora::test
