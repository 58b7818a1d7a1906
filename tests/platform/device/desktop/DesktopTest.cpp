#include "platform/device/Desktop.h"

#include "platform/audio/Audio.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/PhotoSource.h"
#include "platform/device/desktop/Forms.h"
#include "support/platform/WindowTest.h"

#include <QDBusMessage>
#include <QFileDialog>
#include <QLineEdit>
#include <QPointer>

static bool leakCheckOff = false;

extern "C" int __lsan_is_turned_off() {
    return leakCheckOff;
}

namespace kelmora::test {
namespace {

struct DesktopTest : WindowTest {
    /// The app learns of its window when that gets the focus.
    void focus() {
        QWidget other;
        for (QWidget* active : {&other, static_cast<QWidget*>(&window)}) {
            active->show();
            active->activateWindow();
            settle();
        }
    }

    void turn(std::initializer_list<Qt::WindowState> states) {
        for (const Qt::WindowState state : states) {
            window.setWindowState(state);
            settle();
        }
    }
};

TEST_F(DesktopTest, OnlyMinimisingPutsTheAppInTheBackground) {
    installDesktopDevice();
    std::string heard;
    Application::get().activated.connect(own([&] { heard += "front "; }));
    Application::get().deactivated.connect(own([&] { heard += "back "; }));
    focus();
    turn({Qt::WindowMaximized, Qt::WindowMinimized, Qt::WindowNoState});
    EXPECT_EQ(heard, "back front ");
}

TEST_F(DesktopTest, TheScreenStaysLitWhileTheWindowIsOpenAndEachCookieIsGivenBack) {
    QStringList heard;
    desktop::installApplication([&, cookie = 6u](const QString& method, const QVariantList& arguments) mutable {
        const bool release = method == "UnInhibit";
        heard += release ? method + ' ' + arguments[0].toString() : method;
        const auto call = QDBusMessage::createMethodCall({}, "/", {}, method);
        return QDBusPendingCall::fromCompletedCall(release ? call.createReply() : call.createReply(++cookie));
    });
    focus();
    for (int activation = 0; activation < 2; ++activation)
        Application::get().setKeepAwake(true);
    turn({Qt::WindowMinimized, Qt::WindowNoState});
    EXPECT_EQ(heard, QStringList({"Inhibit", "UnInhibit 7", "Inhibit"}));
    heard.clear();
    // The answers come from the loop, so after all three changes.
    for (const bool keep : {false, true, false})
        Application::get().setKeepAwake(keep);
    settle();
    EXPECT_EQ(heard, QStringList({"Inhibit", "UnInhibit 8", "UnInhibit 9"}));
}

TEST_F(DesktopTest, SoundFollowsTheAudioDeviceAndComesBackWithOne) {
    // Qt reads the sound on a thread of its own, which drops a request that is under way when the process ends.
    leakCheckOff = true;
    std::string output;
    desktop::installSpeaker([&] { return output; });
    const auto playersAfterASound = [] {
        audio::play("ClickSound", 0)->stop();
        QList<QPointer<QObject>> players;
        for (QObject* child : qApp->children())
            if (child->inherits("QSoundEffect"))
                players.append(child);
        return players;
    };
    EXPECT_TRUE(playersAfterASound().empty());
    output = "speakers";
    const auto first = playersAfterASound();
    ASSERT_EQ(first.size(), 1);
    EXPECT_EQ(playersAfterASound(), first) << "an idle player is used again";
    output = "headset";
    EXPECT_EQ(playersAfterASound().size(), 1);
    EXPECT_FALSE(first[0]) << "a player stays with its device";
    output = "";
    EXPECT_TRUE(playersAfterASound().empty());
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
