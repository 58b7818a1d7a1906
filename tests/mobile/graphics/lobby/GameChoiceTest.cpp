/*
 * Follows the player from the grid of games into the rooms and back out to the exit question. What
 * the grid shows comes from configuration lists, stored values and server calls, so overrides and
 * stored colours are put in place before the boot. Open screens are compared as a stack written
 * from bottom to top. The parameterized tests run in both orientations; the last two cover an
 * edition with a single game, where the grid stays in the stack but is passed over.
 */
#include "LobbyTest.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/lobby/BottomBar.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/device/Application.h"
#include "support/platform/ScriptedDevice.h"
#include "support/wire/ConfigOverride.h"

namespace kelmora::test {
namespace {

using testing::ElementsAre;

class GameChoice : public TurnedLobbyTest {
protected:
    static Clip& tiles() { return activeScreen<GameChoiceScreen>().background->child("grid.tiles"); }
};
// TEST_P cases run only for the values supplied here; true stands for portrait and false for
// landscape.
IN_BOTH_ORIENTATIONS(GameChoice);

TEST_P(GameChoice, OfflineLeadsWithTheOfflineGamesAndDarkensTheRest) {
    boot({.portrait = portrait()});
    picture("games-offline");
    const auto offline = QXStringUtils::split(configValue("offline_games"), ",");
    std::vector<std::string> games;
    for (const auto& tile : tiles().children()) {
        // The vector holds the names seen so far, so its size is this tile's index: the first
        // offline.size() tiles stay clear and the rest are half darkened.
        EXPECT_EQ(tile->tint().amount, games.size() < offline.size() ? 0 : 0.5) << tile->name();
        games.push_back(tile->name());
    }
    EXPECT_EQ(games.size(), GameType::ALL.size());
    // Cut to the length of the offline list, what is left is the head of the grid, which must
    // match in order as well.
    games.resize(offline.size());
    EXPECT_EQ(games, offline);

    chooseGame("truco");
    EXPECT_TRUE(showsText(tr("youNeedInternetToPlayThisGame")));
    EXPECT_EQ(stack(), "GameChoiceScreen");
    picture("games-unavailable");
}

TEST_P(GameChoice, ShowsTheServersCountsAndColoursAndKeepsThem) {
    boot({.user = "ana", .portrait = portrait()});
    EXPECT_EQ(server.last("requestUsersOnline"), listOf(GameChoiceScreen::gameTypes));
    EXPECT_EQ(server.count("requestGameColors"), 1);
    EXPECT_FALSE(findShowing("truco/online"));

    Map counts;
    // The value is worked out before the entry goes in, so the first game gets 4200 / 1 and the
    // second 4200 / 2. That is why buraco, second in the list, reads 2100 below.
    for (const std::string& game : GameChoiceScreen::gameTypes)
        counts.putValue(game, 4200 / (counts.length() + 1));
    server.call("GameChoiceScreen.setUsersOnline", counts);
    EXPECT_EQ(textOf("buraco/online"), "2100");
    picture("games");

    // Taken before the calls: the colours sent name truco alone, so buraco must come out with the
    // same tint, even after it is given a category called undrawn.
    const Color own = tiles().child("buraco.bg").tint().color;
    server.call("GameChoiceScreen.setGameColors", Map{{"truco", "112233"}});
    server.call("GameChoiceScreen.setGameCategoryBG", Map{{"truco", "BOARD"}, {"buraco", "undrawn"}});
    EXPECT_EQ(tiles().child("truco.bg").tint().color, 0x112233u);
    EXPECT_EQ(tiles().child("buraco.bg").tint().color, own);
    EXPECT_EQ(tiles().child("truco").currentLabel(), "BOARD");
    EXPECT_EQ(setting("GAME_COLORS").get("truco"), "112233");

    // The next connection asks for the colours a second time, and the category received over the
    // first one must still hold without being sent again.
    server.cut();
    waitUntil([this] { return server.count("requestGameColors") == 2; }, 30s, "the next connection");
    EXPECT_EQ(tiles().child("truco").currentLabel(), "BOARD");

    scrollTo(tiles().child("backgammon"));
    picture("games-end");
    chooseGame("backgammon");
    EXPECT_EQ(Selection::selectedGameType, "backgammon");
}

TEST_P(GameChoice, AShortListGetsBigTilesAndADragOpensNone) {
    // The trailing comma yields an empty last entry, which is kept in gameTypes but gets no tile,
    // hence five names and four tiles. Offline games lead in the order of their own list, and
    // damas drops out because it is in neither of the other two.
    overrideConfig("unlocked_games", "truco,buraco,chess,domino,");
    overrideConfig("all_games", "truco,buraco,chess,domino,");
    overrideConfig("offline_games", "domino,buraco,damas");
    Register::getInstance().setValue("GAME_COLORS", Map{{"buraco", "445566"}});
    boot({.portrait = portrait()});
    EXPECT_THAT(GameChoiceScreen::gameTypes, ElementsAre("domino", "buraco", "truco", "chess", ""));
    EXPECT_EQ(tiles().numChildren(), 4);
    EXPECT_EQ(tiles().child("buraco").y() - tiles().child("domino").y(), 319);
    EXPECT_EQ(tiles().child("buraco.bg").tint().color, 0x445566u);
    picture("games-few");

    const Point centre = showing("domino").stageBounds().center();
    dragAt(centre, centre - Point{0, 60});
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_P(GameChoice, BackReturnsStepByStepToTheExitQuestion) {
    // Held weakly so that the check below can tell whether the closed screen was really destroyed;
    // a shared pointer here would keep it alive.
    const std::weak_ptr<Screen> rooms = ref(openRooms("domino", {.online = true, .portrait = portrait()}));
    tap("rules");
    wait(1s);
    ASSERT_TRUE(BottomBar::getCurrentWebViewer());
    pressBack();
    EXPECT_FALSE(BottomBar::getCurrentWebViewer());
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
    pressBack();
    wait(1s);
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_TRUE(rooms.expired());

    pressBack();
    EXPECT_TRUE(showsText(tr("areYouSureExit")));
    // Back on the open question withdraws it, so leaving takes one more press and then a tap on
    // yes.
    pressBack();
    EXPECT_FALSE(showsText(tr("areYouSureExit")));

    bool exited = false;
    Application::get().exiting.connect(own([&] { exited = true; }));
    pressBack();
    tapText(tr("yes"));
    wait(2s);
    EXPECT_TRUE(exited);
}

TEST_F(LobbyTest, ASingleGameEditionShowsItsLoginBeforeTheRoomsArrive) {
    // The reply is withheld from before the boot, so the login has to show without the list of
    // rooms.
    server.hold("getAvaibleRooms");
    boot({.user = "ana", .edition = "domino"});
    EXPECT_TRUE(showsText("ana"));
}

TEST_F(LobbyTest, ASingleGameEditionSkipsTheGrid) {
    boot({.portrait = true, .edition = "domino"});
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
    EXPECT_EQ(GameChoiceScreen::gameTypes.front(), "domino");
    EXPECT_FALSE(findShowing("PlayNowOverlay/back"));
    showAllRooms();
    EXPECT_FALSE(findShowing("mainMenu"));
    // The grid lies beneath in the stack, yet back goes straight to the exit question instead of
    // uncovering it.
    pressBack();
    EXPECT_TRUE(showsText(tr("areYouSureExit")));
}

} // namespace
} // namespace kelmora::test
