/*
 * Plays through the life of a card table as the server directs it: players sit down and leave, the
 * start is confirmed, turns and their clocks run, and chat lines and notices come and go. The
 * tests feed server calls into the table, let time pass, then look at the clips on the stage and
 * at the requests that went back. Much of what is checked is timing, because moves and turn lights
 * queue on one animation timeline while clocks run beside it. Many waits therefore stop just
 * before or just after the moment when something has to change.
 */
#include "DemoTable.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/TurnLights.h"
#include "platform/display/Bitmap.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedKits.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::Contains;
using testing::Not;

using TablePlay = DemoTableTest;

bool hasPicture(const Clip& holder) {
    return std::ranges::any_of(holder.children(), [](const auto& child) { return dynamic_cast<Bitmap*>(child.get()); });
}

TEST_F(TablePlay, SeatsPlayersAsTheyComeAndGo) {
    auto& demo = open();
    call("enterPlayer", "SOUTH", "ana", "av01");
    call("enterPlayer", "EAST", "bot_3_2", "avBot8");
    // There is no such seat, so the call must have no effect, and the nick gets no position.
    call("enterPlayer", "UPSTAIRS", "ghost", "av01");
    wait(3s);
    shot("table-waiting");
    // The clip with "hide" in its name is the one that moves. The "show" clip marks its place
    // before the game, and the "mini" clip its place once the deal has begun.
    EXPECT_EQ(demo.obj("avatar_hide_south").position(), demo.obj("avatar_show_south").position());
    EXPECT_TRUE(demo.obj("avatar_hide_south.bottom_right").visible());
    EXPECT_TRUE(hasPicture(demo.obj("avatar_hide_east.avatarImage")));
    EXPECT_FALSE(demo.obj("chair_hide_east").visible());
    EXPECT_EQ(demo.getPosition("ghost"), "");
    EXPECT_TRUE(demo.isPlayingWithBots());

    call("hideHand", "EAST");
    wait(1s);
    EXPECT_FALSE(demo.obj("avatar_hide_east").visible());
    EXPECT_TRUE(demo.obj("chair_hide_east").visible());
    EXPECT_EQ(demo.getNick("EAST"), "");

    call("beginDistribution");
    call("enterPlayer", "EAST", "zeca", "av01");
    wait(3s);
    EXPECT_EQ(demo.getNickByPosition("EAST"), "zeca");
    EXPECT_EQ(demo.obj("avatar_hide_east").position(), demo.obj("avatar_mini_east").position());
    // No picture has come for zeca yet, so the one of the bot who sat here before must have been
    // taken out.
    EXPECT_FALSE(hasPicture(demo.obj("avatar_hide_east.avatarImage")));
    EXPECT_FALSE(demo.isPlayingWithBots());
}

// Forty rounds at two seats make 160 calls with no pause between them. If their moves were played
// one after another, the user's turn would wait behind them. It has to come through within six
// seconds, with the seats showing only the final state.
TEST_F(TablePlay, GuestsWhoComeAndGoHoldUpNobodysTurn) {
    auto& demo = open();
    seatPlayers();
    for (int i = 0; i < 40; ++i)
        for (const char* seat : {"EAST", "WEST"}) {
            call("hideHand", seat);
            call("enterPlayer", seat, "guest" + std::to_string(i), "av01");
        }
    call("hideHand", "WEST");
    call("setCurrentPlayer", "SOUTH");
    wait(6s);
    EXPECT_TRUE(demo.isMyTurn());
    EXPECT_FALSE(demo.obj("chair_hide_east").visible());
    EXPECT_TRUE(demo.obj("chair_hide_west").visible());
    EXPECT_EQ(demo.obj("chair_hide_west").position(), demo.obj("chair_show_west").position());

    call("enterPlayer", "WEST", "caio", "av01");
    wait(0.4s);
    // Clearing the timeline stops the move of the newcomer's seat halfway. The chair still has to
    // come back when that player leaves.
    demo.animTimeline.clear();
    call("hideHand", "WEST");
    wait(2s);
    EXPECT_TRUE(demo.obj("chair_hide_west").visible()) << "though a score sheet cut its move short";
}

TEST_F(TablePlay, TakesPicturesFromTheWireWithCare) {
    auto& demo = open();
    seatPlayers();
    const Clip& holder = demo.obj("avatar_hide_north.avatarImage");
    call("setAvatarImg", "bia", Image(20, 30, 0xFF0000, 1).encodePng());
    EXPECT_TRUE(hasPicture(holder));
    // The picture is 20 wide and is scaled up to fill the holder.
    EXPECT_EQ(holder.width(), 96);
    // Bytes that are no image take the old picture away and put none in its place.
    call("setAvatarImg", "bia", Bytes{1, 2, 3});
    EXPECT_FALSE(hasPicture(holder));
    // Nobody at the table has this nick, and the call must pass without failing.
    call("setAvatarImg", "stranger", Bytes{1, 2, 3});

    // The avatar text of a bot names no file: this one is the app's icon, 512 pixels wide.
    call("enterPlayer", "WEST", "bot-x", "icon");
    wait(0.1s);
    const auto& children = demo.obj("avatar_hide_west.avatarImage").children();
    // The picture is the last child and so lies on top. It is reduced to half its width. The cast
    // to a reference throws if that child is no Bitmap, which fails the test.
    EXPECT_EQ(dynamic_cast<Bitmap&>(*children.back()).image().width(), 256);
}

/// The frame of the drawing that stands in for a picture: 1 means nobody, and 0 is a picture.
int faceIn(const Clip& holder) {
    for (const auto& child : holder.children())
        if (const auto* drawing = dynamic_cast<Clip*>(child.get()); drawing && drawing->symbolName() == "AvatarDefault")
            return drawing->currentFrame();
    // An empty holder gives 0 as well, so 0 by itself only says that no face is drawn.
    return 0;
}

TEST_F(TablePlay, AFaceFollowsFromTheNickWhateverTheSeatShowedBefore) {
    auto& demo = open();
    const Clip& seat = demo.obj("avatar_hide_east.avatarImage");
    EXPECT_EQ(faceIn(seat), 1);
    std::map<std::string, int> faces;
    // The expected faces are drawn into a fresh clip away from the table, so they depend on the
    // nick alone. The seat must later show the same frames.
    for (const std::string nick : {"guest1", "guest2", "ana", "bia", "duda"}) {
        const auto elsewhere = makeClip("LobbySeat");
        QXMEUser::getUserAvatar(nick, elsewhere->child("avatarImage"));
        faces[nick] = faceIn(elsewhere->child("avatarImage"));
        EXPECT_GT(faces[nick], 1);
    }
    // Only these two pairs have to differ. Other nicks may share a face.
    EXPECT_NE(faces["guest1"], faces["guest2"]);
    EXPECT_NE(faces["ana"], faces["bia"]);

    call("enterPlayer", "EAST", "guest1", "av01");
    EXPECT_EQ(faceIn(seat), faces["guest1"]);
    call("setAvatarImg", "guest1", Image(20, 30, 0xFF0000, 1).encodePng());
    EXPECT_EQ(faceIn(seat), 0);
    // The new picture has not arrived, and guest1's must not stay in the meantime. The face of
    // guest2 bridges the gap, and it stays when the bytes turn out to be broken.
    call("enterPlayer", "EAST", "guest2", "on-its-way");
    EXPECT_EQ(faceIn(seat), faces["guest2"]);
    call("setAvatarImg", "guest2", Bytes{1, 2, 3});
    EXPECT_EQ(faceIn(seat), faces["guest2"]);
    call("hideHand", "EAST");
    call("enterPlayer", "EAST", "duda", "av01b");
    EXPECT_EQ(faceIn(seat), faces["duda"]);
}

TEST_F(TablePlay, AnAvatarOpensTheCardOfAnotherPersonOverTheRunningGame) {
    server.reply("requestPlayerData", listOf(7, 12, 30, true, false));
    auto& demo = openRunning();
    call("enterPlayer", "WEST", "bot-x", "avBot1");
    wait(2s);
    // The user's own avatar and that of a bot open no card, so the table stays the active screen
    // after both taps.
    tap("avatar_hide_south");
    tap("avatar_hide_west");
    EXPECT_TRUE(ScreenStack::isTableActive());

    tap("avatar_hide_north");
    wait(1s);
    shot("table-player-card");
    EXPECT_EQ(server.last("requestPlayerData"), listOf("bia"));
    // The turn arrives while the card covers the table, and must be in force once the card is
    // closed.
    giveTurnTo("SOUTH");
    pressBack();
    EXPECT_TRUE(ScreenStack::isTableActive());
    EXPECT_TRUE(demo.isMyTurn());

    tap("avatar_hide_east");
    wait(1s);
    // A weak reference does not keep the table alive, so it can show that the table is really
    // freed. The server closes the table while a card lies over it, and the card has to go too.
    // After that, demo must not be used.
    const std::weak_ptr<GameScreen> closed = ref(demo);
    call("forceClose");
    expectFreed(closed);
    EXPECT_FALSE(ScreenStack::activeAs<UserInteractionScreen>());
    EXPECT_EQ(server.count("onPropagableAction"), 1);
}

TEST_F(TablePlay, InvitesFriendsAndSharesAnAchievementOnTheSocialNetwork) {
    auto& social = scripted<ScriptedSocialKit>();
    social.loggedIn = true;
    open();
    tap("InviteFacebookFriends");
    // An assertion that stops the test, because the next line reads the first element.
    ASSERT_EQ(social.gameRequests.size(), 1U);
    EXPECT_EQ(social.gameRequests[0].message, tr("comePlayWithMe", tr("spades")));

    call("onAchievementComplete", "Maratona", "Jogue dez partidas.", Value(), "b.png");
    wait(1s);
    tap("achievementIcon");
    wait(0.5s);
    tap("achievementDialog/shareButton");
    ASSERT_EQ(social.stories.size(), 1U);
    EXPECT_THAT(social.stories[0].link, testing::EndsWith("spades"));
}

TEST_F(TablePlay, AnswersOnlyTheCallsInItsTable) {
    auto& demo = open();
    // The table must drop all three calls: the first is not one it answers, the second lacks its
    // arguments, and the third is addressed to another screen's class.
    call("deInit");
    call("enterPlayer", "NORTH");
    server.call("ChessScreenUserInterface.setTableNumber", 9);
    takeErrors();
    EXPECT_FALSE(demo.isClosed());
    EXPECT_EQ(demo.getNick("NORTH"), "");
    EXPECT_EQ(demo.getTableNumber(), 0);
}

TEST_F(TablePlay, TakesCallsBeforeItIsOnTheStage) {
    start({.user = "ana"});
    activeScreen().showGameUserInterface(GameType::SPADES, "P1");
    // These calls come in before the table has reached the stage. They must be neither lost nor
    // fail for want of a stage, and their effects show once it is there.
    call("enterPlayer", "NORTH", "bia", "av01");
    call("userMessage", "bia", "oi", "NORTH");
    call("errorMessage", "Bem-vinda");
    EXPECT_FALSE(table().onStage());
    wait(2.1s);
    EXPECT_TRUE(table().getAvatar("bia")->showing());
    EXPECT_TRUE(showsText("Bem-vinda"));
}

TEST_F(TablePlay, ConfirmsTheStartOnceByTapOrAfterTenSeconds) {
    open();
    seatPlayers();
    call("beginConfirmation");
    drain();
    shot("table-start");
    tap("botsButton");
    // Longer than the ten seconds of the timer, so a timer that the tap had not stopped would send
    // a second confirmation.
    wait(15s);
    EXPECT_EQ(server.count("SpadesController.onBeginConfirmation"), 1);

    // The timer runs on even after the deal has begun.
    call("beginConfirmation");
    wait(1s);
    call("beginDistribution");
    // That makes 10.5 seconds since the call, and the confirmation is still due. It follows within
    // the next 0.2 seconds, because the ten seconds only start once the question has faded in.
    wait(9.5s);
    EXPECT_EQ(server.count("onBeginConfirmation"), 1);
    wait(0.2s);
    EXPECT_EQ(server.count("onBeginConfirmation"), 2);
    EXPECT_FALSE(findShowing("botsButton"));
}

TEST_F(TablePlay, FillsWithHardBotsOutsidePractice) {
    open();
    call("drawBotsButton");
    wait(0.5s);
    tap("botsButton");
    // Away from practice the user is not asked for a level, and the request carries 3 for hard
    // bots.
    EXPECT_EQ(server.last("onFillWithBots"), listOf(3));
    EXPECT_FALSE(findShowing("InvitePlayerButton"));

    // An offer that was never taken does not ride along with the start button.
    call("drawBotsButton");
    call("beginConfirmation");
    drain();
    tap("botsButton");
    // Still the one request from before. The tap went to the start button alone.
    EXPECT_EQ(server.count("onFillWithBots"), 1);
    EXPECT_EQ(server.count("onBeginConfirmation"), 1);
}

TEST_F(TablePlay, AnOfferOfBotsEndsTheQuestionThatItReplaces) {
    open();
    // While the question fades in, and once its time runs.
    for (const Seconds asked : {0.2s, 2.0s}) {
        // Clears the recorded requests, so that both rounds count from zero.
        server.forget();
        call("beginConfirmation");
        wait(asked);
        call("drawBotsButton");
        // Outlasts the ten seconds of the question. If its timer had survived the offer, it would
        // have confirmed the start by now.
        wait(11s);
        EXPECT_EQ(server.count("onBeginConfirmation"), 0);
        tap("botsButton");
        EXPECT_EQ(server.count("onFillWithBots"), 1);
    }
}

TEST_F(TablePlay, ANewOwnerGetsTheButtonOnlyWhileItHasAUse) {
    auto& demo = open();
    // Passes the ownership to someone else, which must hide the button, and then back to the user.
    // The result tells whether the button returns, which it should only while a tap on it would
    // still do something.
    const auto showsToOwner = [this] {
        call("onSetOwner", "P2");
        EXPECT_FALSE(findShowing("botsButton"));
        call("onSetOwner", "P1");
        return findShowing("botsButton") != nullptr;
    };
    call("drawBotsButton");
    wait(0.5s);
    EXPECT_TRUE(showsToOwner());
    tap("botsButton");
    EXPECT_FALSE(showsToOwner()) << "the bots are called";

    call("drawBotsButton");
    call("beginDistribution");
    drain();
    demo.onGameEnded();
    EXPECT_FALSE(showsToOwner()) << "after a game";

    call("beginConfirmation");
    wait(0.3s);
    EXPECT_TRUE(showsToOwner()) << "as it fades in";
    drain();
    EXPECT_TRUE(showsToOwner());
    tap("botsButton");
    EXPECT_EQ(server.count("onBeginConfirmation"), 1);
    EXPECT_FALSE(showsToOwner()) << "the start is confirmed";
}

TEST_F(TablePlay, ShowsTheOwnersBarOnlyToTheOwner) {
    open("RANKEADAPRO");
    call("setTableType", "RANKEADAPRO_1");
    call("onSetOwner", "P1");
    wait(30s);
    // Half the bar is left after 30 seconds, so it runs for about a minute. The tolerance of 0.01
    // allows for roughly 0.6 seconds.
    EXPECT_NEAR(showing("botsButton/bar").scaleX(), 0.5, 0.01);
    call("onSetOwner", "P2");
    EXPECT_FALSE(findShowing("botsButton"));
}

TEST_F(TablePlay, LightsAndAcknowledgementWaitForQueuedAnimations) {
    auto& demo = openRunning();
    // Keeps the timeline busy for two seconds, so that the turn and the acknowledgement have to
    // queue behind it.
    demo.animTimeline.append(tween(2s));
    call("setCurrentPlayer", "SOUTH");
    call("confirmSchedulePlay");
    wait(1.9s);
    EXPECT_FALSE(demo.isMyTurn());
    EXPECT_FALSE(findShowing("current_player_south"));
    wait(1.1s);
    EXPECT_TRUE(demo.isMyTurn());
    EXPECT_TRUE(findShowing("current_player_south"));
    // The acknowledgement comes last. After 3.0 seconds the light is on but nothing has been sent,
    // and by 3.2 seconds it has.
    EXPECT_EQ(server.count("mobileReady"), 0);
    wait(0.2s);
    EXPECT_EQ(server.count("mobileReady"), 1);

    // Two turns announced at once leave one light on.
    giveTurnTo("WEST");
    call("setCurrentPlayer", "SOUTH");
    giveTurnTo("NORTH");
    for (const std::string& seat : demo.directions)
        EXPECT_EQ(demo.lights().light(seat)->visible(), seat == "NORTH") << seat;

    // A light that the game has put on for a question is not the turn's to put out.
    demo.animTimeline.append(tween(1s));
    call("setCurrentPlayer", "EAST");
    // EAST's light is still held back by the tween when the game lights SOUTH itself. When the
    // turn then changes, it may put out only a light that it lit.
    demo.lights().light("SOUTH")->show();
    drain();
    EXPECT_TRUE(findShowing("current_player_south"));
}

TEST_F(TablePlay, TicksForTheLastEightSecondsOfTheUsersTurn) {
    auto& demo = openRunning();
    // The light waits behind a moving card; the time does not.
    demo.animTimeline.append(tween(2s));
    call("setCurrentPlayer", "SOUTH");
    call("showPlayTime", 20000);
    // Of 20 seconds the last eight tick, so the sound is due at 12: silent at 11.9, heard at 12.1.
    // Had the clock waited for the tween, it would come two seconds later.
    wait(11.9s);
    EXPECT_THAT(scripted<ScriptedSpeaker>().names(), Not(Contains("TicTacSound")));
    wait(0.2s);
    EXPECT_THAT(scripted<ScriptedSpeaker>().names(), Contains("TicTacSound"));
    call("hidePlayTime");
    drain();
    EXPECT_FALSE(demo.lights().light("SOUTH")->visible());
}

TEST_F(TablePlay, ATimedTurnOfTheUserIsLitWheneverTheLastOnesClockStops) {
    auto& demo = openRunning();
    // The same three calls are tried in a burst and with the animations finished after each one,
    // since the light must not depend on how they fall together.
    for (const bool drained : {false, true})
        // The second turn follows the user's own.
        for (int turn = 0; turn < 2; ++turn) {
            // The new turn is announced before the old clock stops. Stopping that clock must not
            // put out the light of the turn that has just begun.
            for (const auto& step : std::vector<std::function<void()>>{[&] { call("setCurrentPlayer", "SOUTH"); },
                                                                       [&] { call("hidePlayTime"); },
                                                                       [&] { call("showPlayTime", 20000); }}) {
                step();
                if (drained)
                    drain();
            }
            drain();
            const Clip& light = *demo.lights().light("SOUTH");
            // Full alpha matters too: a light caught halfway through a fade would still count as
            // visible.
            EXPECT_TRUE(light.visible() && light.alpha() == 1) << turn << (drained ? " drained" : " in a burst");
        }
    // It goes out with the turn, also when that passes on at once.
    call("hidePlayTime");
    drain();
    call("showPlayTime", 20000);
    giveTurnTo("WEST");
    EXPECT_FALSE(demo.lights().light("SOUTH")->visible());
}

TEST_F(TablePlay, MarksAPlayerWhoTakesFarTooLong) {
    openRunning();
    giveTurnTo("WEST");
    // The mark is due between 64.5 and 65.5 seconds into the turn, and goes away as soon as the
    // turn passes on.
    wait(64.5s);
    EXPECT_FALSE(findShowing("CheckConnection"));
    wait(1s);
    EXPECT_TRUE(findShowing("avatar_hide_west/CheckConnection"));
    shot("table-bad-connection");
    giveTurnTo("NORTH");
    EXPECT_FALSE(findShowing("CheckConnection"));
}

TEST_F(TablePlay, NoClockOutlastsTheGame) {
    openRunning();
    // Ended before the light has come on, after it has run out, and under the mark.
    for (const Seconds thinking : {0s, 20s, 70s}) {
        call("beginDistribution");
        call("setCurrentPlayer", "WEST");
        wait(thinking);
        call("endGame", listOf(1, 0));
        // A clock left over from the ended game would go on through this minute and the 20 seconds
        // of the next game. Even with no thinking time that makes 80 seconds, past the 65 or so at
        // which the mark appears.
        wait(60s);
        call("beginDistribution");
        wait(20s);
        EXPECT_FALSE(findShowing("CheckConnection")) << thinking.count();
    }
    call("beginDistribution");
    call("setCurrentPlayer", "SOUTH");
    call("showPlayTime", 20000);
    call("endGame", listOf(1, 0));
    // The user's clock would start to tick after 12 seconds if the end of the game had not stopped
    // it.
    wait(20s);
    EXPECT_THAT(scripted<ScriptedSpeaker>().names(), Not(Contains("TicTacSound")));
}

TEST_F(TablePlay, ShowsChatLinesInBalloons) {
    auto& demo = openRunning();
    giveTurnTo("NORTH");
    wait(5s);
    call("userMessage", "duda", "primeira", "EAST");
    wait(1.5s);
    // The second line reuses the balloon of the first and has to restart its time. It still shows
    // fully 1.9 seconds later, which is 3.4 after the first line, and is gone 3.1 seconds after it
    // came.
    call("userMessage", "duda", "Boa jogada!", "EAST");
    call("userMessage", "caio", "Essa mão está difícil, parceiro, me ajude", "WEST");
    call("userMessage", "bia", "Vamos lá", "NORTH");
    call("userMessage", "ana", "Valeu", "SOUTH");
    call("onTimeBonus", 0, 40, 20);
    wait(1.9s);
    shot("table-balloons");
    EXPECT_EQ(demo.obj("msg_east").alpha(), 1);
    // A short line sits lower in its balloon. The long one needs more room and starts 10 units
    // higher.
    EXPECT_EQ(demo.gameScreen->text("msg_east.msg").y(), 13.45);
    EXPECT_EQ(demo.gameScreen->text("msg_west.msg").y(), 3.45);
    wait(1.2s);
    EXPECT_FALSE(demo.obj("msg_east").visible());

    call("userMessage", "duda", "de novo", "EAST");
    tap("msg_east");
    wait(1s);
    EXPECT_TRUE(demo.chat()->open);
    // The chat keeps the lines of the other seats as well, not only those of the balloon that was
    // tapped.
    EXPECT_TRUE(showsText("Vamos lá"));
    shot("table-chat");
}

TEST_F(TablePlay, ShowsAKeysTextOrTheTextItself) {
    auto& demo = openRunning();
    // A message ends the wait, so the busy icon has to disappear when one arrives.
    demo.showLoadingIcon({300, 300});
    call("errorMessage", "youAlreadyBet");
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("youAlreadyBet")));
    EXPECT_FALSE(demo.isLoadingIconVisible());
    shot("table-message");
    wait(3s);
    call("errorMessage", "Texto pronto");
    // The message is still there after 3.9 seconds and gone after 4.9. With what was left of the
    // first one's time it would have vanished sooner.
    wait(3.9s);
    EXPECT_TRUE(showsText("Texto pronto")) << "it has its own reading time";
    wait(1s);
    EXPECT_FALSE(showsText("Texto pronto"));
}

TEST_F(TablePlay, ShowsTheBusyIconOnlyWhenAnAnswerTakesTime) {
    auto& demo = openRunning();
    demo.showLoadingIcon({300, 300});
    // The icon appears only after a short delay, somewhere between 20 and 100 milliseconds. Hiding
    // it before then must also cancel the delay, or it would pop up later.
    wait(20ms);
    EXPECT_FALSE(findShowing("LoadingAction"));
    demo.hideLoadingIcon();
    wait(1s);
    EXPECT_FALSE(findShowing("LoadingAction"));

    demo.showLoadingIcon({300, 300});
    wait(0.1s);
    EXPECT_TRUE(findShowing("LoadingAction"));
    // Asking again moves the icon but must not start the delay over, which would make it flicker.
    demo.showLoadingIcon({400, 300});
    EXPECT_TRUE(findShowing("LoadingAction")) << "the wait goes on";
    demo.hideLoadingIcon();
    EXPECT_FALSE(findShowing("LoadingAction"));
}

TEST_F(TablePlay, KeepsOneAwayNotice) {
    auto& demo = openRunning();
    for (const char* button : {"awayOverlay/ok", "awayOverlay/close"}) {
        server.forget();
        call("onAwayMode");
        // A second notice while the first is open must not add another overlay. One tap then
        // closes it and sends one request.
        call("onAwayMode");
        EXPECT_TRUE(demo.isAway());
        shot("table-away");
        tap(button);
        EXPECT_EQ(server.count("disableAwayMode"), 1) << button;
        EXPECT_FALSE(demo.isAway());
        EXPECT_FALSE(showsText(tr("awayMsg")));
    }
}

TEST_F(TablePlay, CountsTheTimeBankToItsNewBalance) {
    openRunning();
    call("onTimeBonus", 0, 40, 20);
    const Clip& bank = showing("timeBank");
    EXPECT_EQ(bank.text("txt").text(), "40");
    // The new balance is the second argument, not a sum: 40 - 5 would be 35, yet the text has to
    // end at 22. The first argument is only displayed as the bonus.
    call("onTimeBonus", -5, 22, 20);
    wait(2s);
    EXPECT_EQ(bank.text("timerBonus").text(), "-5s");
    EXPECT_EQ(bank.text("txt").text(), "22");
    EXPECT_EQ(bank.text("txt").style().color, 0xFF871Bu);
    EXPECT_EQ(bank.child("hourglass").currentFrame(), 2);
}

TEST_F(TablePlay, QueuesAchievementsAndOpensThemOldestFirst) {
    openRunning();
    // These bytes are no image. The achievement must still queue up, and its dialog opens without
    // a picture.
    call("onAchievementComplete", "Primeira canastra", "Faça a sua primeira canastra limpa.", Bytes{9, 9}, "a.png");
    call("onAchievementComplete", "Maratona", "Jogue dez partidas.", Image(8, 8, 0x00FF00, 1).encodePng(), "b.png");
    wait(1s);
    EXPECT_EQ(showing("achievementIcon").text("nAchievements").text(), "2");

    // A double click may open only the oldest achievement. If both clicks counted, the second one
    // would be skipped unread.
    doubleClick("achievementIcon");
    wait(0.5s);
    shot("table-achievement");
    EXPECT_TRUE(showsText("Primeira canastra"));
    EXPECT_FALSE(hasPicture(showing("achievementDialog/image")));
    tap("achievementIcon");
    wait(0.5s);
    EXPECT_TRUE(hasPicture(showing("achievementDialog/image")));
    // Nothing is left in the queue, so the icon goes while the dialog is still open.
    EXPECT_FALSE(findShowing("achievementIcon"));
    tap("achievementDialog/closeButton");
    wait(0.6s);
    EXPECT_FALSE(findShowing("achievementDialog"));
}

} // namespace
} // namespace kelmora::test
