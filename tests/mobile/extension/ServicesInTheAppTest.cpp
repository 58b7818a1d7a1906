#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedKits.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

struct ServicesInTheApp : AppTest {
    void tapAndWait(std::string_view query) {
        tap(query);
        wait(1s);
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
        tap("ConfirmOverlay2/ok");
    }
    pressBack();

    tapAndWait("dontHave");
    tapAndWait("startPlay");
    wait(3s);
    EXPECT_EQ(QXMEUser::currentAlias(), "guest7");
    EXPECT_EQ(server.count("setPushToken"), 0);
    openPractice<Screen>("domino");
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
    server.forget();
    server.comeUp();
    waitUntil([&] { return server.count("setPushToken") > 0; });
    EXPECT_EQ(server.last("setPushToken").at(0), "renewed");
}

} // namespace
} // namespace kelmora::test
