/*
 * Checks the device layer: sounds, links, the application's descriptor, files and the format of
 * numbers and times. Scripted kits take the place of the real speaker and device and note what
 * reaches them. Tests that need a resource write it to the data directory, which also serves as
 * the override directory, so their files are found like shipped ones.
 */
#include "platform/audio/Audio.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Files.h"
#include "platform/device/LocaleFormat.h"
#include "support/platform/Sandbox.h"
#include "support/platform/ScriptedKits.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

void writeResource(const std::string& name, const std::string& content) {
    resources::setOverrideDirectory(resources::dataDirectory());
    files::writeAtomically(resources::dataDirectory() + "/" + name, Bytes(content.begin(), content.end()));
}

// 200 bytes of samples at 100 a second make the two seconds.
void writeSoundOfTwoSeconds(const std::string& name) {
    using namespace std::string_literals;
    // 100 one-byte samples a second.
    writeResource("sounds/" + name + ".wav",
                  "RIFF\xEC\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x64\0\0\0\x64\0\0\0\1\0\x08\0data\xC8\0\0\0"s +
                      std::string(200, '\x80'));
}

TEST(Audio, aSoundCompletesAfterItsLengthUnlessStopped) {
    writeSoundOfTwoSeconds("Beep");
    Owner owner;
    int completed = 0;
    audio::play("Beep", 1, owner.own([&] { ++completed; }));
    // Would add 10 if it still completed, so a final count of 1 shows that only the first sound
    // did.
    audio::play("Beep", 1, owner.own([&] { completed += 10; }))->stop();
    const auto music = audio::loop("Beep", 0.4);
    // Just short of the sound's end.
    Scheduler::getInstance().advance(1.9s);
    EXPECT_EQ(completed, 0);
    // Many times the length of the loop, which has to go on playing.
    Scheduler::getInstance().advance(1min);
    EXPECT_EQ(completed, 1);

    // The handle still governs the running sound: the speaker's third entry must show the new
    // volume.
    music->setVolume(0.1);
    const auto& played = scripted<ScriptedSpeaker>().played;
    EXPECT_TRUE(played.at(1)->stopped);
    EXPECT_FALSE(played.at(2)->stopped);
    EXPECT_EQ(played.at(2)->volume, 0.1);
}

TEST(Audio, aBrokenSoundIsLoggedAndGivesNoChannel) {
    using namespace std::string_literals;
    writeResource("sounds/Broken.wav", "RIFF....WAVEdata\xFF\xFF\xFF\xFF");
    // Fractions, which would be a loud noise if they were taken for whole numbers.
    writeResource("sounds/Fractions.wav", "RIFF....WAVEfmt \x10\0\0\0\3\0\1\0\x64\0\0\0\x90\1\0\0\4\0\x20\0"
                                          "data\4\0\0\0\0\0\x80\x3F"s);
    // A sound that cannot be played gives null instead of throwing, so callers can go on in
    // silence.
    EXPECT_EQ(audio::play("Broken"), nullptr);
    EXPECT_EQ(audio::play("Fractions"), nullptr);
    EXPECT_EQ(audio::loop("Absent"), nullptr);
    EXPECT_TRUE(wasLogged("sounds/Broken.wav"));
}

TEST(Device, opensWebLinksOnly) {
    EXPECT_FALSE(Device::get().openUrl("file:///etc/passwd"));
    EXPECT_TRUE(Device::get().openUrl("https://site.example/"));
    // The refused link must not even reach the device.
    EXPECT_THAT(scripted<ScriptedDevice>().openedLinks, testing::ElementsAre("https://site.example/"));
}

TEST(Application, theDescriptorsIdMustFitItsLocale) {
    EXPECT_EQ(Application().descriptor().id, "br.com.kelmora.mobile");
    // An Italian id with a Brazilian locale does not fit together, and reading the descriptor has
    // to fail.
    writeResource("application.properties", "id=it.com.truco.mobile\nbuildLocale=_pt_BR\n");
    EXPECT_THROW(Application().descriptor(), std::runtime_error);
}

TEST(Files, aWriteIsPrivateAndAFailureIsReported) {
    namespace fs = std::filesystem;
    // The folder in between is created by the write.
    const fs::path path = resources::dataDirectory() + "/deep/store";
    files::writeAtomically(path, Bytes{1, 2});
    EXPECT_EQ(files::read(path), (Bytes{1, 2}));
    // Readable and writable by the owner, and closed to everyone else.
    EXPECT_EQ(fs::status(path).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    // The store is a file, so nothing can be written beneath it. Writing throws, while reading
    // there gives no value.
    EXPECT_THROW(files::writeAtomically(path / "below", Bytes{3}), std::runtime_error);
    EXPECT_EQ(files::read(path / "below"), std::nullopt);
}

TEST(LocaleFormat, followsTheLocale) {
    EXPECT_EQ(formatInteger(1234567, "_pt_BR"), "1.234.567");
    // The locale is understood with or without its leading underscore.
    EXPECT_EQ(formatInteger(-1234567, "en_US"), "-1,234,567");
    // Spanish leaves four digits together and groups from five on.
    for (const auto& [number, text] : {std::pair{1234, "1234"}, {12345, "12.345"}, {-1234567, "-1.234.567"}})
        EXPECT_EQ(formatInteger(number, "_es_ES"), text);
    const auto moment = toEpochMs({.year = 2026, .month = 2, .day = 3, .hour = 14, .minute = 5});
    EXPECT_EQ(formatTime(moment, "dd MMM HH:mm", "_it_IT"), "03 feb 14:05");
    // That day is a Tuesday, so Monday counts as 1.
    EXPECT_EQ(toLocalTime(moment).weekday, 2);
}

} // namespace
} // namespace kelmora::test
