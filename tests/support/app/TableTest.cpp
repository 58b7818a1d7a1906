/*
 * Drives a table inside the running app, from login through dialogs and server calls to leaving.
 * The helpers look the open table up afresh through table(), which throws when there is none, so
 * seating, draining and leaving need one open. Both ways of closing end in expectFreed, which
 * looks for leaks.
 */
#include "support/app/TableTest.h"

#include "mobile/game/Selection.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/table/BotDificultyDialog.h"
#include "mobile/graphics/table/PracticeProgress.h"
#include "mobile/utils/Register.h"

namespace kelmora::test {

void TableTest::bootOnline() {
    if (AppState::splashOnScreen)
        boot({.user = "ana"});
}

void TableTest::passFinalScreen() {
    // With no next button showing this returns at once; otherwise each tap gets a second for the
    // following page to appear.
    while (findShowing("footer/nextBtn")) {
        tap("footer/nextBtn");
        wait(1s);
    }
}

GameScreen& TableTest::table() {
    const auto open = GameFactory::currentGame();
    if (!open)
        throw std::runtime_error("No table is open on " + stack());
    return *open;
}

std::string TableTest::listenerClass() {
    // The tables that serve several games answer to the name of one.
    for (const std::string& game : {table().getGameName(), std::string("Cacheta"), std::string("Poker")})
        if (table().hasClassAvailableForInvocation(game + "ScreenUserInterface"))
            return game + "ScreenUserInterface";
    throw std::runtime_error("The table does not answer to its game's name");
}

void TableTest::unlockLevels(const std::string& game) {
    Register::getInstance().setValue("bot_easy_" + game, true);
    Register::getInstance().setValue("bot_medium_" + game, true);
}

void TableTest::chooseLevel(BotLevel level) {
    waitUntil([this] { return findShowing("levelDialog") != nullptr; }, 10s, "the level dialog");
    if (!PracticeProgress::isOpen(level))
        unlockLevels(Selection::selectedGameType);
    // The dialog was already up when the levels were unlocked, so showLevels has to come after
    // that and before the tap.
    showing<BotDificultyDialog>("levelDialog").showLevels();
    tap(level == BotLevel::Easy     ? "levelDialog/easy"
        : level == BotLevel::Medium ? "levelDialog/medium"
                                    : "levelDialog/hard");
    wait(0.1s);
}

void TableTest::seatPlayers() {
    for (const auto& [position, nick] :
         {std::pair{"SOUTH", "ana"}, {"NORTH", "bia"}, {"WEST", "caio"}, {"EAST", "duda"}})
        if (table().hasSeat(position))
            call("enterPlayer", position, nick, "av01");
    wait(1.5s);
    drain();
}

void TableTest::drain(Seconds limit) {
    // Sharing ownership keeps the timeline valid if the app closes the table during the wait.
    const auto open = ref(table());
    // A call to the local engine may be on its way.
    wait(20ms);
    waitUntil([&] { return open->animTimeline.idle(); }, limit, "the table's timeline to drain");
}

void TableTest::leave() {
    // Taken before the table closes, as table() would throw afterwards, and weak so that the test
    // itself does not keep it alive.
    const std::weak_ptr<GameScreen> left = ref(table());
    // Earlier presses close the menu, the chat or a message.
    for (int presses = 0; presses < 4 && !findShowing("confirmation"); ++presses)
        pressBack();
    tap("confirmation/option2");
    expectFreed(left);
}

void TableTest::expectFreed(const std::weak_ptr<GameScreen>& closed) {
    wait(1.1s);
    EXPECT_FALSE(ScreenStack::isTableActive());
    EXPECT_EQ(closed.use_count(), 0) << "something still holds the table";
}

} // namespace kelmora::test
