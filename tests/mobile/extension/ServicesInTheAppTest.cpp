/*
 * Plays the domino app end to end with the platform kits scripted or left out. Each test prepares
 * kits and server replies, boots the app, taps through its screens and then checks what is shown
 * or what the server received. The replies and kits must be in place before the step that asks for
 * them. The fixture adds a tap with a pause and a helper that plays one tile on the practice
 * table.
 */
#include "../domino/DominoFixture.h"
#include "mobile/domino/system/DominoSystem.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "platform/time/RandomSource.h"
#include "support/platform/ScriptedKits.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

struct ServicesInTheApp : domino::DominoFixture {
    void tapAndWait(std::string_view query) {
        tap(query);
        wait(1s);
    }

    /// Passes until a tile fits, lays it and gives its id.
    std::string layATile() {
        using namespace domino;
        for (;;) {
            // The engine can give the turn to the user while tiles are still moving, so both
            // conditions must hold before the hand is read and a tile dragged.
            waitUntil([this] { return screen->engine()->isUserOnTurn() && screen->animTimeline.idle(); }, 60s);
            const DominoData& data = screen->engine()->data();
            for (const PieceId id : data.hand(0))
                for (const Side side : {Side::Right, Side::Left})
                    if (isValidPlay(data, 0, id, side)) {
                        // The engine and the screen name tiles and sides differently, so both are
                        // translated for the drag. The translated name is returned because the
                        // caller compares it with line().
                        const std::string name = idOstrevanToKelMobile(data, id);
                        dragTo(name, sideSideOstrevanToKelMobile(side));
                        return name;
                    }
            tapAndWait("dominoPassButton");
        }
    }
};

TEST_F(ServicesInTheApp, withEveryKitUnsupportedNoLoginHangsAndAGuestRegistersAndPlays) {
    server.reply("getAvaibleRooms", listOf("TREINO", "GALERA"));
    server.reply("registerGuestUser", QXMEUser("7", "guest7", "secret", "7@guest", "", "", 0, true));
    acceptLogin("guest7");
    boot({.online = true});
    tapAndWait("domino");
    activeScreen<RoomChoiceScreen>().playGalera();

    tapAndWait("have");
    for (const char* button : {"facebook", "google"}) {
        tapAndWait(button);
        EXPECT_FALSE(Dialogs::hasSimpleLoading()) << button;
        // The notice has to be closed before the loop goes on, or it would cover the next button.
        tap("ConfirmOverlay2/ok");
    }
    pressBack();

    tapAndWait("dontHave");
    tapAndWait("startPlay");
    wait(3s);
    EXPECT_EQ(QXMEUser::currentAlias(), "guest7");
    // No push kit was installed here, so there is no token to send even after a login.
    EXPECT_EQ(server.count("setPushToken"), 0);

    RandomSource::getInstance().seed(3);
    screen = &openPractice<domino::DominoGameScreen>("domino");
    chooseLevel(BotLevel::Easy);
    const std::string first = layATile();
    wait(1s);
    const std::string second = layATile();
    wait(1s);
    EXPECT_THAT(line(), testing::IsSupersetOf({first, second}));
    // Two tiles of the line are the user's own, so a third can only have come from another player.
    EXPECT_GT(line().size(), 2u) << "the bots have answered";
}

TEST_F(ServicesInTheApp, aGoogleLoginBringsTheAchievementsButton) {
    scripted<ScriptedIdentityKit>();
    auto& games = scripted<ScriptedGameServicesKit>();
    server.reply("registerGoogleGamesGuestUser", QXMEUser("7", "ana", "secret"));
    acceptLogin("ana");
    boot({.online = true});
    activeScreen().addScreen(LoginScreen::getInstance());
    tapAndWait("google");
    tapText("ana");
    wait(1s);
    tapAndWait("mobileAchiev");
    EXPECT_EQ(games.achievementsShown, 1);
}

TEST_F(ServicesInTheApp, aPushTokenThatCameWhileTheLinkWasDownGoesOutAfterTheReconnection) {
    auto& push = scripted<ScriptedPushKit>();
    boot({.online = true});
    EXPECT_EQ(push.tags.at("game"), "kelmora");
    server.goDown();
    push.token = "renewed";
    push.registered.emit();
    wait(1s);
    // Clears the calls recorded since the boot, so that a count above zero can only come from a
    // token sent after the reconnection.
    server.forget();
    server.comeUp();
    waitUntil([&] { return server.count("setPushToken") > 0; });
    EXPECT_EQ(server.last("setPushToken").at(0), "renewed");
}

} // namespace
} // namespace kelmora::test
