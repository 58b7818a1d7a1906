/*
 * Plays sounds through SoundMananger and Playlist and checks what reaches a scripted speaker:
 * names, volumes and the stop flag. Time passes when a test advances the Scheduler, so delays are
 * exact and cost no real waiting. The channel setting is static, so the fixture switches it on
 * before each test body.
 */
#include "mobile/sound/Playlist.h"
#include "mobile/sound/SoundMananger.h"
#include "support/platform/ScriptedDevice.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

struct Sound : testing::Test {
    Sound() { SoundMananger::setChannelSound(1); }
    static void wait(Seconds span) { Scheduler::getInstance().advance(span); }

    ScriptedSpeaker& speaker = scripted<ScriptedSpeaker>();
};

TEST_F(Sound, EffectsStartAMomentLaterAndOnlyTwoAtOnce) {
    SoundMananger::playSound("ClickSound", 0.5);
    SoundMananger::playSound("ChatSound");
    // The third request finds two already pending and is dropped, not queued: ten seconds later it
    // still has not played.
    SoundMananger::playSound("ErrorSound");
    wait(90ms);
    EXPECT_TRUE(speaker.played.empty());
    wait(10s);
    SoundMananger::playSoundTimeline("CoinSound");
    ASSERT_THAT(speaker.names(), ElementsAre("ClickSound", "ChatSound", "CoinSound"));
    EXPECT_EQ(speaker.played[0]->volume, 0.5);
}

TEST_F(Sound, ARefusedChannelSilencesEverythingForASecond) {
    speaker.refusesChannels = true;
    SoundMananger::playSoundTimeline("ClickSound");
    speaker.refusesChannels = false;
    // The refusal outlives the flag: after exactly one second the loop is still dropped, and 1 ms
    // later sounds play again.
    wait(1s);
    SoundMananger::playLoop("StartGameMusic");
    wait(1ms);
    SoundMananger::playSoundTimeline("ChatSound");
    SoundMananger::playSoundTimeline("CoinSound");
    EXPECT_THAT(speaker.names(), ElementsAre("ChatSound", "CoinSound"));
}

TEST_F(Sound, SwitchingOffMutesTheLoopAndAnotherLoopThenOnlyStopsIt) {
    SoundMananger::playLoop("StartGameMusic", 0.4);
    const auto loop = speaker.played.at(0);
    EXPECT_EQ(loop->volume, 0.4);
    SoundMananger::setChannelSound(0);
    EXPECT_EQ(loop->volume, 0);
    // Switching back on sets the volume to 1, not to the 0.4 the loop began with.
    SoundMananger::setChannelSound(1);
    EXPECT_EQ(loop->volume, 1);
    EXPECT_FALSE(loop->stopped);

    SoundMananger::setChannelSound(0);
    SoundMananger::playLoop("EndGameMusic");
    EXPECT_TRUE(loop->stopped);
    EXPECT_EQ(speaker.played.size(), 1U);
}

TEST_F(Sound, APlaylistPlaysInTurnUntilItIsStopped) {
    Playlist playlist;
    // The unknown name must be skipped without holding up ChatSound behind it.
    for (const char* sound : {"ClickSound", "NoSuchSound", "ChatSound"}) {
        playlist.addAndPlay(sound);
    }
    EXPECT_THAT(speaker.names(), ElementsAre("ClickSound"));
    wait(10s);
    // The queue has run dry, so CoinSound starts at once and stop comes too late to prevent it.
    playlist.addAndPlay("CoinSound");
    playlist.stop();
    playlist.addAndPlay("ErrorSound");
    wait(10s);
    EXPECT_THAT(speaker.names(), ElementsAre("ClickSound", "ChatSound", "CoinSound"));
}

} // namespace
} // namespace kelmora::test
