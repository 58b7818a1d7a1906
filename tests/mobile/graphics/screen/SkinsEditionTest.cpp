/*
 * Runs the Truco edition through its room list, dialogs, header and login, once in landscape and
 * once in portrait. Each test begins with start, which prepares the device and boots the app, and
 * most then open the full room list. Shots are taken along the way under names that carry the
 * orientation, and the checks between them compare positions with the stage or read the stack and
 * the header.
 */
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::test {
namespace {

/// Truco alone on iOS, whose room list has a look of its own. The parameter is "portrait".
class SkinsEditionTest : public AppTest, public testing::WithParamInterface<bool> {
protected:
    // The device has to report iOS before boot, because the app may read the manufacturer while it
    // starts.
    void start(const std::string& user) {
        scripted<ScriptedDevice>().facts.manufacturer = DeviceFacts::IOS;
        boot({.online = true, .user = user, .portrait = GetParam(), .edition = "truco"});
    }

    void picture(const std::string& name) { shot("shell-skins-" + name + (GetParam() ? "-portrait" : "-landscape")); }

    // The horizontal tolerance is tight and the vertical one loose. On a stage 720 wide, a centre
    // from 352 to 368 passes, while the height may be off by 64 either way.
    void expectCentred(const DisplayObject& object) {
        const Point centre = object.stageBounds().center();
        EXPECT_NEAR(centre.x, stage.stageWidth() / 2, 8) << object.name();
        EXPECT_NEAR(centre.y, stage.stageHeight() / 2, 64) << object.name();
    }
};
// Bool yields false and true, so every TEST_P below runs twice.
INSTANTIATE_TEST_SUITE_P(Portrait, SkinsEditionTest, testing::Bool());

TEST_P(SkinsEditionTest, DialogsStandInTheMiddleOfTheRoomList) {
    start("ana");
    showAllRooms();
    picture("rooms");
    EXPECT_LE(showing("RANKEADA").stageBounds().bottom(), stage.stageHeight());

    const auto message = Dialogs::showOverlay(tr("msgSentToJanitor"));
    picture("message");
    expectCentred(message->child("box"));
    message->dismiss();

    activeScreen().showGoToStoreDialog();
    picture("question");
    expectCentred(showing<TextField>("Choice2Overlay/desc"));
    activeScreen().closeOptionDialog();

    Screen::showDailyBonus(100, 2, {50, 100, 150, 200, 250});
    picture("bonus");
}

TEST_P(SkinsEditionTest, TheHeaderOpensItsPagesAndSettings) {
    start("ana");
    showAllRooms();
    tap(activeScreen().currentHeader()->child("userTop.profile.profile"));
    picture("profile");
    pressBack();
    tap(activeScreen().currentHeader()->child("userTop.menu"));
    // In portrait the settings are one tap further away, behind an entry of the menu. In landscape
    // the menu button leads straight to them.
    if (GetParam())
        tap("config");
    picture("settings");
    tap("changeOrientation");
    // Gives the turn time to finish before the rooms are used again. Both runs must reach the same
    // stack, whichever orientation they turned from.
    wait(3s);
    showAllRooms();
    tap("jogar");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankeadaProScreen");
}

TEST_P(SkinsEditionTest, TheBalanceInTheHeaderFollowsTheServer) {
    start("ana");
    // The reply is set before the update asks for it. The header then groups thousands with a dot,
    // so 7250 reads "7.250".
    server.reply("getUserCoins", 7250);
    activeScreen().forceUpdateCoins();
    wait(3s);
    EXPECT_EQ(activeScreen().currentHeader()->text("userTop.coins.value").text(), "7.250");
}

TEST_P(SkinsEditionTest, TheLoginFillsTheStage) {
    start("");
    showAllRooms();
    picture("signed-out");
    activeScreen().addScreen(LoginScreen::getInstance());
    picture("login");
    EXPECT_NEAR(activeScreen().background->stageBounds().bottom(), stage.stageHeight(), 1);
}

} // namespace
} // namespace kelmora::test
