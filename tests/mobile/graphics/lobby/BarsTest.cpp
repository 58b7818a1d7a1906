/*
 * Walks the lobby's bottom bar and its menu through a booted app, and checks which buttons show,
 * which addresses open and what goes to the server. Where a name alone could match more than one
 * clip, the tests give a path with the owner's name in front. Opened pages are read from two
 * records, one for web views and one for links handed to the device.
 */
#include "LobbyTest.h"
#include "mobile/graphics/lobby/BottomBar.h"
#include "mobile/graphics/social/Tindrel.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::test {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

using Bars = LobbyTest;

TEST_F(Bars, TheButtonsSuitTheScreen) {
    const auto buttons = [&] {
        std::string shown;
        for (const char* name : {"mainMenu", "rules", "extract", "chat", "tindrel"})
            shown += findShowing(std::string("LobbyBottomBar/") + name) ? name + std::string(" ") : "";
        return shown;
    };
    boot({.user = "ana"});
    EXPECT_EQ(buttons(), "extract tindrel ");
    chooseGame("domino");
    showAllRooms();
    EXPECT_EQ(buttons(), "mainMenu rules extract tindrel ");
    tap("GALERA");
    // The tap on the room and this call together bring up the chat button, even though the user
    // list is null.
    roomCall("setTableUsers", nullptr);
    EXPECT_EQ(buttons(), "mainMenu rules extract chat tindrel ");
    tap("mainMenu");
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_EQ(server.count("exitRoom"), 1);
}

TEST_F(Bars, OnlyWebAddressesAreOpenedAndTheGameIsEncoded) {
    openRooms("domino", {.user = "ana", .locale = "_it_IT"});
    auto& opened = scripted<ScriptedWebViews>().addresses;
    // Neither reply has an http or https scheme, so neither may end up in a web view or among the
    // device's links.
    server.reply("getCreditsReportLink", "file:///etc/passwd");
    server.reply("getGameRankingLink", "intent://evil");
    tap("extract");
    BottomBar::openGameRanking();
    wait(1s);
    EXPECT_THAT(opened, IsEmpty());
    EXPECT_THAT(scripted<ScriptedDevice>().openedLinks, IsEmpty());

    Selection::selectedGameType = "a&b=c";
    BottomBar::openRules();
    // Unescaped, the & and = in the game's name would start a second query parameter, so they
    // travel as %26 and %3D. Taking the record with exchange empties it for the last check.
    EXPECT_THAT(std::exchange(opened, {}), ElementsAre(EndsWith("game/minimalGameRules.jsp?game=a%26b%3Dc&hl=it_IT")));

    scripted<ScriptedDevice>().facts.manufacturer = DeviceFacts::IOS;
    BottomBar::openWebViewer("http://site.test/a");
    // On iOS the scheme at the front becomes https; the http inside the query is part of a value
    // and stays.
    BottomBar::openWebViewer("https://site.test/?next=http://b");
    EXPECT_THAT(opened, ElementsAre("https://site.test/a", "https://site.test/?next=http://b"));
}

TEST_F(Bars, ThePortraitMenuSetsTheStatusAndHoldsOnePanel) {
    boot({.user = "ana", .portrait = true});
    Tindrel::status = "OFFLINE";
    tap("userTop/menu");
    EXPECT_FALSE(findShowing("MenuTopMc/chat"));
    tap("status");
    EXPECT_EQ(showing("option1").currentFrame(), 1);
    picture("menu-status");
    tap("option2");
    EXPECT_EQ(server.last("setTindrelStatus"), listOf("INVISIBLE"));
    EXPECT_EQ(setting("lastTindrelStatus"), "INVISIBLE");
    EXPECT_FALSE(findShowing("option1"));

    tap("config");
    picture("menu-settings");
    // Opening this panel puts the settings away, so one back press closes the panel and the next
    // closes the menu.
    tap("MenuTopMc/bug");
    EXPECT_FALSE(findShowing("ConfigScreen"));
    pressBack();
    EXPECT_FALSE(findShowing("ComboBox"));
    EXPECT_TRUE(findShowing("MenuTopMc"));
    pressBack();
    EXPECT_FALSE(findShowing("MenuTopMc"));
}

TEST_F(Bars, TheLandscapeMenuIsTheSettingsOverlay) {
    boot();
    // The second round shows that closing the overlay leaves the menu button able to open it
    // again.
    for (int time = 0; time < 2; ++time) {
        tap("userTop/menu");
        EXPECT_FALSE(findShowing("MenuTopMc"));
        tap("ConfigScreen/close");
        EXPECT_FALSE(findShowing("ConfigScreen"));
    }
}

} // namespace
} // namespace kelmora::test
