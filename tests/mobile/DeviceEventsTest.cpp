/*
 * Checks how the app answers events from outside its screens: the back button, the system volume,
 * going to the background, pushes and opened links. The tests emit the signals of the device, the
 * application or the social kit, or call Entry directly, and then read static state, stored
 * settings, server calls and the screen stack. Facts about the device have to be set before the
 * signal that makes the app read them.
 */
#include "mobile/Entry.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedKits.h"

namespace kelmora::test {
namespace {

class DeviceEventsTest : public AppTest {
protected:
    // The signal carries no volume, so the new value must be in the device facts before it is
    // emitted.
    void setVolume(double volume) {
        Device::get().facts.systemVolume = volume;
        Device::get().systemVolumeChanged.emit();
    }

    // Opens a link with the request ids 11 and 77 (%2C is a comma), then delivers the social kit's
    // reply for 77. The link has to come first, as the reply belongs to the request it starts.
    void followRequest(const std::string& reply) {
        Entry::processIncomingRequest("kelmora://open?app_request_type=user_to_user&request_ids=11%2C77");
        social.noticed.emit({SocialKit::Notice::Kind::RequestResponse, "77", reply});
        settle();
    }

    ScriptedSocialKit& social = scripted<ScriptedSocialKit>();
    Application& application = Application::get();
};

TEST_F(DeviceEventsTest, BackClosesOneLayerAtATime) {
    boot({.online = true});
    activeScreen().push<PlainScreen>();
    Screen::keyboardActive = true;
    StageBands::show(*make<ComboBox>());
    Screen::showChoiceOverlay("?", {"no"}, {"yes"});
    WebViewer::open("https://site.example/rules");
    settle();
    // The combo box is not part of this tuple, which is why it is checked by itself around the
    // third press.
    const auto layers = [&] {
        return std::tuple(WebViewer::isOpen(), findShowing("Choice2Overlay") != nullptr, Screen::keyboardActive,
                          stack());
    };

    // The layers must close from the top down: web page, choice overlay, combo box, keyboard and
    // last the pushed screen. One press may never close two of them.
    pressBack();
    EXPECT_EQ(layers(), std::tuple(false, true, true, "GameChoiceScreen > PlainScreen"));
    pressBack();
    EXPECT_FALSE(allShowing<ComboBox>().empty());
    pressBack();
    EXPECT_TRUE(allShowing<ComboBox>().empty());
    EXPECT_EQ(layers(), std::tuple(false, false, true, "GameChoiceScreen > PlainScreen"));
    pressBack();
    EXPECT_EQ(layers(), std::tuple(false, false, false, "GameChoiceScreen > PlainScreen"));
    pressBack();
    EXPECT_EQ(layers(), std::tuple(false, false, false, "GameChoiceScreen"));
}

TEST_F(DeviceEventsTest, SoundFollowsTheVolumeTheSettingAndTheLifecycle) {
    launch();
    EXPECT_TRUE(SoundMananger::enabled);
    // A volume of 0.1 already counts as muted, while 0.5 further down does not.
    setVolume(0.1);
    EXPECT_FALSE(SoundMananger::enabled);
    application.deactivated.emit();
    // A louder volume in the background must not start the sound; it returns with the activation.
    setVolume(0.5);
    EXPECT_FALSE(SoundMananger::enabled);
    application.activated.emit();
    EXPECT_TRUE(SoundMananger::enabled);
    Register::getInstance().setValue("soundDisabled", true);
    // The setting is read on activation, so the signal is emitted again to make it count.
    application.activated.emit();
    EXPECT_FALSE(SoundMananger::enabled);
}

TEST_F(DeviceEventsTest, OnlyIOSTellsTheServerOfTheBackground) {
    boot({.user = "ana"});
    application.deactivated.emit();
    EXPECT_EQ(server.count("setHeartBeatTimeout"), 0);

    // The same signal was ignored under the former manufacturer, so the calls counted below all
    // come from the iOS part.
    Device::get().facts.manufacturer = DeviceFacts::IOS;
    application.deactivated.emit();
    application.activated.emit();
    Selection::selectedRoomType = "TREINO";
    application.deactivated.emit();
    // In order: 20000 on going to the background, 45000 on coming back, and 300000 on leaving
    // again with the room type TREINO selected.
    EXPECT_EQ(server.calls("setHeartBeatTimeout"), (std::vector{listOf(20000), listOf(45000), listOf(300000)}));
    EXPECT_TRUE(Register::getInstance().getValue("disconected").toBool());
}

TEST_F(DeviceEventsTest, APushLogsInWithItsCredentialsAndResumesIntoItsRoom) {
    acceptLogin("bia");
    launch({.online = true, .link = configValue("push_notification_link")});
    // Called between the launch and the first login, so the pushed name and password are the ones
    // sent. The list names the game and the room to resume into.
    Entry::enterDirectlyOnScreen("enterGame", "bia", "pushed", {"buraco", "GALERA"});
    wait(8s);
    EXPECT_EQ(server.last("login").at(1), Value("pushed"));
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > MobileRoomScreen");
    EXPECT_EQ(Selection::selectedGameType, "buraco");
}

TEST_F(DeviceEventsTest, APushWithoutDataOnlyDropsTheGameRecord) {
    Register& store = Register::getInstance();
    store.setValue("lastLogin", "ana");
    // The content does not matter here, only that the record is gone afterwards while the
    // remembered login stays.
    store.setValue("lastGameData", listOf(1));
    Entry::enterDirectlyOnScreen("enterGame", "", "", {"buraco"});
    EXPECT_TRUE(store.getValue("lastGameData").isNull());
    EXPECT_EQ(store.getValue("lastLogin"), Value("ana"));
}

TEST_F(DeviceEventsTest, ANotificationLinkTakesTheSocialRoadInsteadOfTheRememberedLogin) {
    // A user is remembered, yet no login call may go out, because the link sets facebookConnect
    // and that road is taken instead.
    boot({.user = "ana", .link = "kelmora://open?feed=1"});
    EXPECT_EQ(server.count("login"), 0);
    EXPECT_TRUE(Register::getInstance().getValue("facebookConnect").toBool());
}

TEST_F(DeviceEventsTest, AFeedLinkRemembersTheInvitingFriend) {
    boot({.user = "ana"});
    // A link without parameters must leave the selection as it is.
    Entry::processIncomingRequest("kelmora://open");
    EXPECT_EQ(Selection::selectedGameType, "");
    // The nick is URL-encoded: %C3%A9 is é and the plus sign a space. Text from the second
    // question mark on is left out of it.
    Entry::processIncomingRequest("kelmora://open?feed=1&userId=42&gameType=truco&friendNick=Z%C3%A9+Lima?ignored");
    EXPECT_EQ(Selection::selectedGameType, "truco");
    EXPECT_EQ(FacebookUtil::gameRequestFriendId, 42);
    EXPECT_EQ(FacebookUtil::gameRequestFriendNick, "Zé Lima");
}

TEST_F(DeviceEventsTest, AGameRequestLeadsToItsTableUnlessItIsUnreadable) {
    social.loggedIn = true;
    boot({.user = "ana"});
    followRequest(R"({"data": "not json"})");
    EXPECT_EQ(stack(), "GameChoiceScreen");
    // The data field is a string that holds JSON itself, so it has to be parsed a second time.
    // Table 7 comes back as the second argument of enterTable.
    followRequest(R"({"data": "{\"gameType\":\"TRUCO\",\"roomType\":\"GALERA\",\"tableNumber\":7}"})");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > MobileRoomScreen");
    EXPECT_EQ(server.last("enterTable"), listOf("ana", 7, -1));
}

} // namespace
} // namespace kelmora::test
