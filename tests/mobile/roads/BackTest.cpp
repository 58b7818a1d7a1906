/*
 * Checks the Back key on every place in a table of screens, crossed with every layer that can lie
 * over them. For each place the test goes there, lays one layer at a time, and expects Back to
 * remove just that layer. With nothing left on top, Back must either leave the screen or give the
 * answer that the place names. Then the test returns to the choice of games, where each `reach`
 * begins, so an entry in either list must work from that state alone.
 */
#include "PortalTest.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/network/FacebookMyTableScreen.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/GameMenuModern.h"

namespace kelmora::test {
namespace {

/// In portrait and in landscape.
class Back : public PortalTest, public testing::WithParamInterface<bool> {
public:
    // Each part is a bit of its own, so a place can have several and a layer can ask for them in
    // one number.
    enum Part { Header = 1, Chat = 2, ErrorBox = 4, SlideMenu = 8, Tour = 16, Rating = 32, TableMenu = 64 };

    /// Something that can lie over every screen that has the part.
    struct Layer {
        const char* name;
        int needs;
        void (*lay)(Back&);
        bool (*lies)(Back&);
    };

    // A null `answer` means that Back leaves the place. Otherwise it is the key of the text that
    // must show while the screen stays.
    struct Place {
        const char* name;
        int parts;
        void (*reach)(Back&);
        /// What Back says there, where it does not leave.
        const char* answer = nullptr;
    };

    static std::vector<Layer> layers() {
        using Test = Back;
        // The lambdas capture nothing, which is what lets them become plain function pointers;
        // they get the running test as an argument. Standing inside the class, they may use the
        // protected helpers of the fixture.
        return {
            {"the rating prompt", Rating,
             [](Test&) {
                 // The prompt is decided when the screen is set up, so the count is stored first
                 // and `reinit` follows. The tour below works the same way.
                 Register::getInstance().setValue("rating_playedGames", 5);
                 activeScreen().reinit();
             },
             [](Test& t) { return t.findShowing("rating") != nullptr; }},
            {"the tour", Tour,
             [](Test&) {
                 Register::getInstance().setValue("guided_tutorial", {});
                 activeScreen().reinit();
             },
             [](Test& t) { return t.findShowing("tutorial") != nullptr; }},
            {"a page of the header", Header, [](Test&) { activeScreen().currentHeader()->openPerformance(); },
             [](Test& t) { return t.findShowing("stats") != nullptr; }},
            {"the header's menu", Header, [](Test& t) { t.tap("userTop/menu"); },
             [](Test& t) { return t.findShowing("MenuTopMc") || t.findShowing("ConfigScreen"); }},
            {"the slide menu", SlideMenu, [](Test& t) { t.pressKey(Key::Menu); },
             [](Test& t) { return t.findShowing("exitButton") != nullptr; }},
            {"the table's menu", TableMenu, [](Test& t) { t.table().menuModern->openOrCloseMenu(); },
             [](Test& t) { return t.table().menuModern->isOpen(); }},
            {"the chat", Chat, [](Test&) { activeScreen().openChat(); },
             [](Test& t) { return t.findShowing("chatInput") != nullptr; }},
            {"the room's error", ErrorBox, [](Test& t) { t.roomCall("onErrorMessage", "Mesa cheia"); },
             [](Test& t) { return t.showsText("Mesa cheia"); }},
            {"a message", 0, [](Test&) { Screen::showOverlay("Oi"); }, [](Test& t) { return t.showsText("Oi"); }},
            {"a question", 0, [](Test&) { Screen::showChoiceOverlay("Sim?", {"no"}, {"yes"}); },
             [](Test& t) { return t.showsText("Sim?"); }},
        };
    }

    static std::vector<Place> places() {
        using Test = Back;
        return {
            {"the grid", Header | Rating, [](Test&) {}, "areYouSureExit"},
            {"the rooms", Header | Rating | Tour, [](Test& t) { t.openRooms("domino"); }},
            {"the ranking", 0,
             [](Test& t) {
                 t.openRooms("domino");
                 t.press("openRanking");
             }},
            {"the table list", Header | Chat | ErrorBox | SlideMenu, [](Test& t) { t.openRoom("domino", "GALERA"); }},
            {"ranked pro", Header | Chat | ErrorBox, [](Test& t) { t.openRoom("domino", "RANKEADAPRO"); }},
            {"the tournaments", Header, [](Test& t) { t.openRoom("domino", "TORNEIO"); }},
            {"the waiting room", Header | Chat | ErrorBox,
             [](Test& t) {
                 t.openRoom("domino", "TORNEIO");
                 t.press("choice1");
             }},
            {"the round", Header | Chat | ErrorBox, [](Test& t) { t.openRound("domino"); }},
            {"the final standings", Header | Chat | ErrorBox,
             [](Test& t) {
                 t.openRound("domino");
                 t.roomCall("showFinalStandings", Value::List(), Value::List(), Value::List(), nullptr);
             }},
            {"the friends", Header, [](Test&) { activeScreen().push<FriendListScreen>(); }},
            {"a conversation", 0, [](Test&) { FriendListScreen::openConversation("bia"); }},
            {"a player's card", 0, [](Test&) { activeScreen().push<UserInteractionScreen>("bia"); }},
            {"the private table", 0,
             [](Test& t) {
                 t.openRooms("domino");
                 activeScreen().push<FacebookMyTableScreen>();
             }},
            {"the login", 0, [](Test&) { activeScreen().addScreen(LoginScreen::getInstance()); }},
            {"a table", Chat | TableMenu,
             [](Test& t) {
                 t.openRoom("domino", "GALERA");
                 t.seatAt("DOMINO");
             },
             "areYouSureExit"},
            {"a tournament's table", Chat | TableMenu,
             [](Test& t) {
                 t.openRound("domino");
                 t.seatAt("DOMINO");
             },
             "cantLeaveTournament"},
        };
    }
};
INSTANTIATE_TEST_SUITE_P(, Back, testing::Bool(), [](const auto& run) { return run.param ? "Portrait" : "Landscape"; });

TEST_P(Back, ClosesTheUppermostLayerOfEachScreenBeforeItLeaves) {
    boot({.user = "ana", .portrait = GetParam()});
    for (const Place& place : places()) {
        SCOPED_TRACE(place.name);
        place.reach(*this);
        wait(3s);
        // Taken after the wait, when the place has settled. Each layer is measured against this
        // one stack.
        const std::string before = stack();
        // The visible stack alone would not show that the app had told the server it left the
        // room, so these requests are counted too.
        const int exits = server.count("exitRoom");
        for (const Layer& layer : layers()) {
            // All the needed bits must be there. The table list has 1+2+4+8 = 15 and takes the
            // slide menu (8); the grid has 1+32 = 33, and 33 & 8 is 0, so the menu is skipped.
            if ((place.parts & layer.needs) != layer.needs)
                continue;
            layer.lay(*this);
            wait(1s);
            // Without this check a layer that never appeared would pass as one that Back had
            // closed.
            ASSERT_TRUE(layer.lies(*this)) << layer.name;
            pressBack();
            wait(1s);
            EXPECT_FALSE(layer.lies(*this)) << layer.name;
            // A Back that closes the layer and also leaves the screen fails here. It ends the
            // test, as the remaining layers would be laid on the wrong screen.
            ASSERT_EQ(stack(), before) << layer.name;
        }
        EXPECT_EQ(server.count("exitRoom"), exits);
        pressBack();
        wait(1s);
        // This works both ways: a place with an answer must keep its stack, and one without must
        // lose a screen.
        EXPECT_EQ(stack() == before, place.answer != nullptr);
        EXPECT_TRUE(!place.answer || showsText(tr(place.answer)));
        Screen::onCancelCo();
        // Back may have left a question open or some other screen on top, and the next place has
        // to be reached from the choice of games.
        ScreenStack::goBackToScreen<GameChoiceScreen>();
        wait(1s);
        ASSERT_EQ(stack(), "GameChoiceScreen");
        activeScreen().closeOptionDialog();
    }
}

// Two layers at once, which the table above does not try: the page is opened first and the chat
// over it, so they must close in reverse order, one for each press.
TEST_F(PortalTest, BackClosesTheChatInFrontOfAPageAndThenThePage) {
    boot({.user = "ana"});
    openRoom("domino", "RANKEADAPRO");
    activeScreen().currentHeader()->openPerformance();
    activeScreen().openChat();
    wait(1s);
    pressBack();
    wait(1s);
    EXPECT_FALSE(findShowing("chatInput"));
    EXPECT_TRUE(findShowing("stats"));
    pressBack();
    EXPECT_FALSE(findShowing("stats"));
}

} // namespace
} // namespace kelmora::test
