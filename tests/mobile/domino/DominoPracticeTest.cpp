/*
 * Plays whole practice games by touch against the real engine and compares the screen with the
 * engine's data at every turn of the user. The main loop waits for the user's turn, makes a legal
 * play by tap or drag, and notes which situations have come up. Further games follow until the
 * rare ones have been seen too. The suite runs for the table of four and for the table of two.
 */
#include "DominoFixture.h"
#include "mobile/domino/system/DominoSystem.h"
#include "mobile/domino/system/DominoUtils.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/RandomSource.h"

#include <set>

namespace kelmora::domino {
namespace {

class DominoPractice : public DominoFixture, public testing::WithParamInterface<std::string> {
protected:
    const DominoData& data() const { return screen->engine()->data(); }
    // The engine may be ahead of the picture, so the animations must have finished as well before
    // the two are compared.
    bool awaitsUser() const { return screen->engine()->isUserOnTurn() && screen->animTimeline.idle(); }

    Ids idsOf(const PieceIds& pieces) const {
        Ids ids;
        for (const PieceId id : pieces)
            ids.push_back(idOstrevanToKelMobile(data(), id));
        return ids;
    }

    void expectEnginesPicture() {
        EXPECT_EQ(line(), idsOf(data().table));
        for (const DominoSlot& slot : data().slots)
            EXPECT_EQ(hand(seatName(screen->engine()->positions().at(slot.id))), idsOf(slot.hand));
        if (screen->isDominoMano()) {
            // The order of the boneyard does not matter, only that the same tiles lie in it.
            EXPECT_TRUE(std::ranges::is_permutation(hand("WEST"), idsOf(data().deck)));
        }
        EXPECT_EQ(screen->scoreboard->getScores(), (std::array{data().teams[0].score, data().teams[1].score}));
        expectTidyPicture();
    }

    // Makes one move for the user, who must be on turn with the animations at rest. The first
    // playable tile in the hand is taken, left end before right, and drags and taps alternate,
    // starting with a drag.
    void takeTurn() {
        expectEnginesPicture();
        if (line().size() >= 12)
            shotOnce("play");
        if (board().line().pieceScale() < 1)
            seen.insert("shrunken line");
        const bool byTap = ++turns % 2 == 0;
        for (const PieceId id : data().hand(0))
            for (const Side side : {Side::Left, Side::Right})
                if (isValidPlay(data(), 0, id, side)) {
                    const std::string name = idOstrevanToKelMobile(data(), id);
                    const int end = sideSideOstrevanToKelMobile(side);
                    // Beside a single tile the side dropped on need not be the side played, so
                    // such a play proves nothing about left or right.
                    if (line().size() > 1)
                        seen.insert(std::string(byTap ? "tap" : "drag") + (end == LEFT_SIDE ? " left" : " right"));
                    byTap ? tapTo(name, end) : dragTo(name, end);
                    wait(0.1s);
                    // The tile has to be on the line right after the gesture. A failed ASSERT
                    // leaves just this method, and the caller's loop then stops through
                    // HasFailure.
                    ASSERT_TRUE(board().line().holds(piece(name).tile())) << name;
                    return;
                }
        // No tile fits. If there is a boneyard, a tap turn buys its last tile by touch and a drag
        // turn buys with the button.
        seen.insert(board().hasBoneyardTiles() ? "buy" : "pass");
        if (byTap && board().hasBoneyardTiles())
            tap(*board().hand("WEST").pieces().back());
        else
            tap("dominoPassButton");
        wait(0.1s);
    }

    // Steps through the game half a second at a time until the final screen is on the stage. The
    // limit of ten hours on the timeline ends a game that has got stuck.
    void playToTheFinalScreen() {
        while (!(screen->finalScreen && screen->finalScreen->parent()) && !HasFailure()) {
            const Clip* panel = screen->getObj("matchScreen");
            if (awaitsUser())
                takeTurn();
            else if (panel && panel->alpha() == 1)
                shotOnce("panel");
            else if (data().matchOver && !seen.contains("blocked hand") && showsText(tr("dominoTrancado")))
                seen.insert("blocked hand");
            wait(0.5s);
            ASSERT_LT(screen->animTimeline.time(), 10h);
        }
        EXPECT_EQ(screen->scoreboard->getScores(), (std::array{data().teams[0].score, data().teams[1].score}));
        EXPECT_GE(std::ranges::max(screen->scoreboard->getScores()), 50);
    }

    void startNextGame() {
        waitUntil([&] { return findShowing("levelDialog"); });
        chooseLevel(BotLevel::Easy);
        waitUntil([&] { return awaitsUser(); });
    }

    // insert reports whether the name is new, so a picture is taken the first time only.
    void shotOnce(const std::string& what) {
        if (shots.insert(what).second)
            shot(GetParam() + "-" + what);
    }

    std::set<std::string> shots;
    std::set<std::string> seen;
    int turns = 0;
};

TEST_P(DominoPractice, PlaysByTouchToFiftyAndIntoASecondGame) {
    boot();
    // A fixed seed makes the deals repeatable, and with them the number of games needed below.
    RandomSource::getInstance().seed(3);
    screen = &openPractice<DominoGameScreen>(GetParam());
    chooseLevel(BotLevel::Easy);

    playToTheFinalScreen();
    wait(2s);
    shotOnce("end");

    startNextGame();
    shotOnce("second-game");
    EXPECT_EQ(screen->obj("table").scaleX(), screen->obj("table_big").scaleX());
    for (const std::string& position : screen->directions) {
        EXPECT_EQ(screen->obj("avatar_hide_" + position).position(), screen->obj("avatar_mini_" + position).position());
        EXPECT_EQ(screen->obj("avatar_hide_" + position).alpha(), 1);
    }

    // A block and a line long enough to shrink are rare, so play goes on until the deals have brought both.
    std::set<std::string> wanted{"tap left", "tap right",    "drag left",    "drag right",
                                 "pass",     "blocked hand", "shrunken line"};
    if (screen->isDominoMano())
        wanted.insert("buy");
    // Each round ends with the user on turn in a fresh game, which is what takeTurn needs after
    // the loop.
    for (int game = 2; game <= 20 && seen != wanted && !HasFailure(); ++game) {
        playToTheFinalScreen();
        startNextGame();
    }
    EXPECT_EQ(seen, wanted);
    takeTurn();
    leave();
}

TEST_P(DominoPractice, AfterARefusedOpeningATapOnTheFeltPlaysTheTileThatOpens) {
    boot();
    // Opens new tables until the deal gives the user the first play.
    do {
        if (screen)
            leave();
        screen = &openPractice<DominoGameScreen>(GetParam());
        chooseLevel(BotLevel::Easy);
        drain();
    } while (!screen->engine()->isUserOnTurn() || !line().empty());

    const PieceId opener = getFirstPlay(data(), 0);
    const std::string opening = idOstrevanToKelMobile(data(), opener);
    const Ids held = hand("SOUTH");
    // Any tile but the opener will do: the first one held, or the second if the first is the
    // opener.
    const std::string wrong = held[held[0] == opening ? 1 : 0];
    for (const bool byTap : {false, true}) {
        byTap ? tapTo(wrong, RIGHT_SIDE) : dragTo(wrong, RIGHT_SIDE);
        drain();
        EXPECT_TRUE(line().empty());
        EXPECT_EQ(piece(wrong).position(), piece(wrong).slot);
        EXPECT_EQ(piece(opening).y(), piece(opening).slot.y - DominoRow::RAISE) << byTap;
        EXPECT_TRUE(findShowing("rightHelp")) << byTap;
    }
    shot(GetParam() + "-opening");
    // The refusal has left the opener selected, so a tap at its outline is enough and the tile
    // itself need not be touched.
    tapAt(dropPoint(opening, RIGHT_SIDE));
    wait(0.1s);
    EXPECT_EQ(line(), Ids{opening});
    EXPECT_EQ(data().table, PieceIds{opener});
    leave();
}

// The parameter is the game to open and also the test's name, so it may hold only letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Games, DominoPractice, testing::Values("domino", "dominomano"),
                         [](const auto& game) { return game.param; });

} // namespace
} // namespace kelmora::domino
