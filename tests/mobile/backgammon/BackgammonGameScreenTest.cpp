/*
 * Plays the backgammon table through touches and server calls, and checks the drawn pieces, the
 * dice, the suggested moves and the messages sent. Practice tests play a bot on the local engine,
 * whose board is the measure for what is drawn. The online tests start from refresh, which
 * rebuilds a game call by call, and then feed further calls in the order under test. Time moves
 * only as the tests let it: drain lets pending work finish, while a short wait stops in the middle
 * of an animation, where late or early calls do their harm. A throw has to come before marks can
 * be tapped.
 */
#include "mobile/backgammon/BackgammonGameScreen.h"

#include "mobile/backgammon/system/BackgammonSystem.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"

namespace kelmora::backgammon {
namespace {

using namespace test;
using Phase = BackgammonSystem::Phase;
using Stacks = std::map<int, int>;

// The accessors look the table up on each call instead of keeping a reference, so they follow the
// screen that is open. Being static, they also work inside the lambdas without captures that are
// given to waitUntil.
class BackgammonTableTest : public TableTest {
protected:
    static BackgammonGameScreen& game() { return dynamic_cast<BackgammonGameScreen&>(table()); }
    static const BoardPieces& pieces() { return game().pieces(); }
    static const MoveInput& input() { return game().input(); }
    // Needs a table that has an engine; the tests that come here open theirs with openPractice.
    static BackgammonSystem& engine() { return *input().engine; }
    bool isToldThatPassed(const std::string& position) const {
        return showsText(tr("playerPassedTurn2", game().getNick(position)));
    }
    // The tile must hold a piece, since back has no valid result on an empty stack.
    static Disc& top(int tile) { return *pieces().on(tile).back(); }
    static Point pointOf(int tile) { return game().gameScreen->localToGlobal(pieces().geometry().onTile(tile, 3)); }

    void throwDice(const char* die = "dado1") {
        waitUntil([] { return game().dice().isThrowable() && game().isMyTurn(); }, 60s, "the dice");
        tap(game().obj("dice").child(die));
    }

    void awaitMarks() {
        waitUntil([] { return game().isMyTurn() && game().obj("selected").visible(); }, 60s, "a suggestion");
    }

    void tapMark(const std::string& label) {
        const auto& targets = input().targets();
        // The position of the label among the targets is also the index of its mark. The label
        // must be there: if it is not, the index equals the number of targets, one past the last.
        tap(input().markOf(std::ranges::find(targets, label, &Target::label) - targets.begin()));
    }

    // Drains first, because pieces still in flight would not be at their places. A failed ASSERT
    // leaves only this function, so the practice loop wraps the call in ASSERT_NO_FATAL_FAILURE to
    // stop as well.
    void expectEnginesBoard() {
        drain();
        for (const Side side : SIDES) {
            const auto counts = side == Side::South ? pieces().counts().own : pieces().counts().opposing;
            for (int tile = FIRST_POINT; tile <= LAST_POINT; ++tile)
                ASSERT_EQ(counts.at(tile), engine().board().count(side, tile)) << tile;
            // The engine uses BAR for both sides, but the drawn board has a bar tile for each, so
            // the bar is compared apart from the points.
            ASSERT_EQ(counts.at(pieces().barOf(side)), engine().board().count(side, BAR));
            ASSERT_EQ(std::ssize(pieces().borneOff(side)), engine().board().getPoints(side));
            // A piece with a tile must lie exactly at its place; one without a tile is off the
            // board and must show its side.
            for (const Disc* piece : pieces().of(side))
                ASSERT_TRUE(pieces().tileOf(*piece) ? piece->position() == pieces().placeOf(*piece)
                                                    : piece->view() == Disc::View::Side);
        }
    }

    /// Plays the furthest target of the suggested piece.
    void playSuggestion(bool byDrag) {
        // Searches down from the last target to the first playable one. If none is playable the
        // unsigned index wraps below zero and the checked at throws, so the loop cannot run on.
        std::size_t chosen = input().targets().size() - 1;
        while (!input().targets().at(chosen).isPlayable())
            --chosen;
        // This has to be a copy: a reference would change with the move and the comparison below
        // would always find the boards equal.
        const BackgammonTable before = engine().board();
        if (byDrag)
            drag(top(*input().selectedTile()), input().markOf(chosen));
        else
            tap(input().markOf(chosen));
        wait(50ms);
        ASSERT_NE(engine().board(), before);
    }

    /// Reconnects to a game in which the user is to play 5 and 2.
    void refresh(const std::string& mine, const Stacks& own, const Stacks& opposing) {
        openOnline<BackgammonGameScreen>("BACKGAMMON");
        seatPlayers();
        shot("backgammon-waiting");
        call("refreshStuff", false);
        call("showBoardNumbers", true);
        // Each stack becomes one createPiece call per piece, so {13, 2} makes two calls for tile
        // 13. Tile 30 puts a piece among those borne off, as {30, 14} does in the endings below.
        for (const auto& [color, stacks] : {std::pair{mine, own}, {mine == "WHITE" ? "BLACK" : "WHITE", opposing}})
            for (const auto& [tile, count] : stacks)
                for (int n = 0; n < count; ++n)
                    call("createPiece", color, tile, mine);
        // The dice carry the colour of their thrower, here the user's, and SOUTH, the user's seat,
        // is named after them so that they are kept for this turn.
        call("refreshDices", true, 5, 2, false, false, false, false, mine);
        call("setCurrentPlayer", "SOUTH");
        call("showBackgammonPlayTime", 20000, "SOUTH");
        wait(2.5s);
    }
};

TEST_F(BackgammonTableTest, APracticeGameFromTheGridToItsEndAndIntoTheNext) {
    boot();
    openPractice<BackgammonGameScreen>("backgammon");
    chooseLevel(BotLevel::Easy);
    throwDice();
    int entries = 0;
    // Each pass throws, plays or, during the bot's turn, does nothing but let half a second go by.
    for (int plays = 0; engine().phase() != Phase::AwaitingLevel;) {
        if (game().dice().isThrowable() && game().isMyTurn()) {
            throwDice();
        } else if (game().isMyTurn() && input().selectedTile() && game().obj("selected").visible()) {
            ASSERT_NO_FATAL_FAILURE(expectEnginesBoard());
            // Counts the plays that start from the bar; the check after the loop makes sure that
            // the game included at least one entry.
            entries += input().selectedTile() == BackgammonView::SOUTH_BAR;
            if (plays == 12)
                shot("backgammon-midgame");
            // The count is raised first, so odd plays are dragged and even ones tapped, beginning
            // with a drag.
            ASSERT_NO_FATAL_FAILURE(playSuggestion(++plays % 2));
        }
        wait(0.5s);
        // The limit is an hour on the game's own timeline, so a game that never ends fails instead
        // of looping for ever.
        ASSERT_LT(game().animTimeline.time(), 3600s) << "the game has stalled";
    }
    EXPECT_GT(entries, 0);
    expectEnginesBoard();
    waitUntil([] { return game().finalScreen != nullptr; });
    wait(1s);
    shot("backgammon-end");
    EXPECT_EQ(game().finalScreen->result().team2points, engine().board().getPoints(Side::North));
    EXPECT_EQ(Register::getInstance().getValue("rating_playedGames").toInt(), 1);

    passFinalScreen();
    engine().setNextDice({6, 1});
    chooseLevel(BotLevel::Easy);
    throwDice();
    awaitMarks();
    playSuggestion(true);
    expectEnginesBoard();
    leave();
}

TEST_F(BackgammonTableTest, ATieAHitADoubleAndBearingOff) {
    boot();
    openPractice<BackgammonGameScreen>("backgammon");
    // The dice are used in pairs. 3 and 3 tie the opening; 2 and 1 give it to South, who plays 8
    // to 6, hitting, and 6 to 5. The double 5 is the bot's, and the double 6 bears off South's
    // last two pieces, which brings the score to 15.
    engine().setStartPosition({{{8, 1}, {5, 1}}, {{6, 1}, {20, 2}}});
    engine().setNextDice({3, 3, 2, 1, 5, 5, 6, 6});
    chooseLevel(BotLevel::Easy);
    throwDice();
    wait(1s);
    waitUntil([] { return game().dice().isThrowable(); });
    wait(0.2s);
    shot("backgammon-opening");
    // Dragging a die and letting it go throws the dice just as a tap does.
    drag(game().obj("dice.dado1"), {900, 420});
    awaitMarks();
    shot("backgammon-hit");
    tapMark("2");
    expectEnginesBoard();
    // Tile 0 is North's bar, where the piece hit on 6 has gone.
    EXPECT_EQ(pieces().on(0).size(), 1u);
    drag(top(6), pointOf(5));
    expectEnginesBoard();

    // Point 5 is shut, so the bot's double 5 cannot enter.
    waitUntil([this] { return isToldThatPassed("NORTH"); });
    throwDice("dado2");
    awaitMarks();
    wait(0.6s);
    shot("backgammon-double");
    EXPECT_TRUE(showsText("Dados iguais!"));
    tapMark("6");
    wait(0.1s);
    awaitMarks();
    // Dropping the piece on this field instead of on a tile bears it off.
    drag(top(5), game().obj<TextField>("table_big.marca_south"));
    expectEnginesBoard();
    wait(3s);
    EXPECT_EQ(game().finalScreen->result().team1points, 15);
}

TEST_F(BackgammonTableTest, ADoubleThatCannotEnterOnlyPassesTheTurn) {
    boot();
    openPractice<BackgammonGameScreen>("backgammon");
    // North wins the opening with 2 against 1 and can move at most two of its four pieces off 19.
    // Two remain, so 19 is still shut when South needs it to enter with a 6.
    engine().setStartPosition({{{BAR, 1}}, {{19, 4}}});
    engine().setNextDice({1, 2, 6, 6});
    chooseLevel(BotLevel::Easy);
    throwDice();
    wait(1s);
    throwDice();
    // Waits for either text, so that a double announced in place of the pass is caught by the
    // check that follows.
    waitUntil([this] { return showsText("Dados iguais!") || isToldThatPassed("SOUTH"); }, 5s, "a word on the throw");
    EXPECT_TRUE(isToldThatPassed("SOUTH"));
    wait(0.5s);
    shot("backgammon-passed");
    leave();
}

TEST_F(BackgammonTableTest, ATurnThatEndsWithDiceLeftIsSaidToHavePassed) {
    refresh("WHITE", {{13, 2}, {4, 2}}, {{0, 1}, {1, 1}});
    // The last argument is the die spent: 13 to 8 uses the first, the 5, and leaves the 2 unplayed
    // when the turn goes.
    call("movePiece", 13, 8, 1);
    call("setCurrentPlayer", "NORTH");
    wait(2s);
    EXPECT_TRUE(isToldThatPassed("SOUTH")) << "a part-played turn";
    // North has a piece on bar tile 0 and a 4 would bring it to tile 4, which two white pieces
    // hold, so the turn passes without a move.
    call("rollBothDices", 4, 4, "BLACK");
    call("setCurrentPlayer", "SOUTH");
    wait(3s);
    EXPECT_TRUE(isToldThatPassed("NORTH"));

    throwDice();
    call("rollBothDices", 2, 1, "WHITE");
    // These two moves spend both dice, 2 and then 1. The turns that follow have no throw, so no
    // pass may be announced in them.
    call("movePiece", 13, 11, 1);
    call("movePiece", 11, 10, 2);
    for (const char* seat : {"NORTH", "SOUTH", "NORTH"}) {
        call("setCurrentPlayer", seat);
        drain();
        EXPECT_FALSE(isToldThatPassed("SOUTH") || isToldThatPassed("NORTH")) << "nothing left, and nobody has thrown";
    }
}

TEST_F(BackgammonTableTest, TravellingUpwardsPlaysSumsEntersAndBearsOff) {
    refresh("BLACK", {{0, 1}, {20, 7}, {30, 7}}, {{2, 2}, {7, 1}, {12, 10}, {25, 2}});
    EXPECT_EQ(input().selectedTile(), 0);
    shot("backgammon-bar");
    // A piece on the bar has to enter first, so tapping another one leaves the selection at 0.
    tap(top(20));
    EXPECT_EQ(input().selectedTile(), 0);
    tapMark("2");
    wait(0.5s);
    EXPECT_TRUE(showsText("Esta peça não pode ir para lá"));
    // Seven is 5 and 2 together. Tile 2 is held by two opposing pieces, so the only way is through
    // 5, and the move goes out as two messages in that order.
    drag(top(0), pointOf(7));
    EXPECT_EQ(server.calls("BackGammonController.onMoveMobile"), (std::vector{listOf(0, 5), listOf(5, 7)}));
    wait(0.1s);
    call("rescuePiece", "BLACK", 5, 1);
    EXPECT_TRUE(findShowing("LoadingAction")) << "until the second move comes";
    call("movePiece", 5, 7, 2);
    drain();
    // The single piece hit on 7 joins the two already on the opponent's bar, tile 25.
    EXPECT_EQ(pieces().on(25).size(), 3u);

    call("movePiece", 7, 19, 1);
    call("setCurrentPlayer", "SOUTH");
    wait(3s);
    const auto dicePlaces = [] {
        return std::pair(game().obj("dice.dado1").position(), game().obj("dice.dado2").position());
    };
    const auto ready = dicePlaces();
    // A cancelled touch must neither throw the dice nor leave them where the finger was.
    stage.pointers().press(touchPoint(game().obj("dice.dado1")).value());
    stage.pointers().move({400, 300});
    stage.pointers().cancel();
    wait(1s);
    ASSERT_EQ(server.count("rollDices"), 0) << "a touch that the system cancels";
    EXPECT_EQ(dicePlaces(), ready);
    throwDice();
    EXPECT_EQ(server.count("rollDices"), 1);
    wait(2s);
    EXPECT_TRUE(game().isLoadingIconVisible());
    call("rollBothDices", 5, 1, "BLACK");
    EXPECT_FALSE(game().isLoadingIconVisible());
    tap(top(20));
    // Travelling upwards, a piece on 20 needs 25 less 20, a 5, to leave the board.
    tapMark("5");
    EXPECT_EQ(server.last("onBearOffPieceMobile"), listOf(20));
}

TEST_F(BackgammonTableTest, ARefusedOrInterruptedPlayGoesBack) {
    refresh("WHITE", {{13, 2}}, {{1, 2}});
    Disc& piece = top(13);
    const Point place = piece.position();
    drag(piece, pointOf(6));
    call("errorMessage", "invalidPlay");
    drain();
    EXPECT_EQ(piece.position(), place);

    // White travels downwards, so 20 is no target from 13 and the piece returns without any
    // message.
    drag(piece, pointOf(20));
    drain();
    EXPECT_EQ(piece.position(), place);

    stage.pointers().press(piece.localToGlobal({}), 0);
    stage.pointers().move(pointOf(8), 0);
    EXPECT_EQ(piece.view(), Disc::View::Lit);
    // The turn goes while the piece is still held. It must return at once, and the later release
    // must send nothing: the two messages counted below are the steps of the first drag, by 5 and
    // 2.
    call("setCurrentPlayer", "NORTH");
    wait(0.5s);
    stage.pointers().release(pointOf(8), 0);
    EXPECT_EQ(piece.position(), place);
    EXPECT_EQ(server.count("onMoveMobile"), 2);
}

TEST_F(BackgammonTableTest, ARefusalThatComesAfterTheTurnHasPassedOffersNoMove) {
    refresh("WHITE", {{13, 2}}, {{1, 2}});
    // The refusal arrives once in the opponent's turn and once after the turn has come back. In
    // neither case has the user thrown again, so no targets may return.
    for (const bool turnComesBack : {false, true}) {
        drag(top(13), pointOf(8));
        call("setCurrentPlayer", "NORTH");
        if (turnComesBack)
            call("setCurrentPlayer", "SOUTH");
        call("errorMessage", "invalidPlay");
        wait(1s);
        EXPECT_TRUE(input().targets().empty()) << turnComesBack;
        EXPECT_EQ(top(13).position(), pieces().placeOf(top(13)));

        // A fresh throw of 5 and 2 gives the next round a move to make from 13.
        call("setCurrentPlayer", "SOUTH");
        throwDice();
        call("rollBothDices", 5, 2, "WHITE");
        drain();
    }

    // The marks can still be tapped while a late throw is being read.
    call("setCurrentPlayer", "SOUTH");
    throwDice();
    call("rollBothDices", 5, 2, "WHITE");
    wait(1.5s);
    call("setCurrentPlayer", "NORTH");
    tapMark("5");
    call("errorMessage", "invalidPlay");
    wait(4s);
    EXPECT_TRUE(input().targets().empty());
}

TEST_F(BackgammonTableTest, TheLastMovedPieceIsForgottenWhenTheTurnPasses) {
    refresh("WHITE", {{24, 1}, {13, 1}}, {{1, 2}});
    call("movePiece", 13, 8, 1);
    drain();
    // Within a turn the suggestion follows the piece moved last, here to 8; after the next throw
    // it starts again from the piece on 24.
    EXPECT_EQ(input().selectedTile(), 8);
    call("setCurrentPlayer", "SOUTH");
    throwDice();
    call("rollBothDices", 1, 2, "WHITE");
    drain();
    EXPECT_EQ(input().selectedTile(), 24);
}

TEST_F(BackgammonTableTest, TheDiceOfAnOpponentWhoCannotMoveAreNotOfferedToTheUser) {
    refresh("WHITE", {{13, 2}, {4, 2}}, {{0, 1}});
    // Both dice are spent, so South's turn is complete. North cannot enter with a 4, as tile 4 is
    // held, and South gets the turn back with the double 4 still the last throw.
    call("movePiece", 13, 8, 1);
    call("movePiece", 8, 6, 2);
    call("setCurrentPlayer", "NORTH");
    call("rollBothDices", 4, 4, "BLACK");
    call("setCurrentPlayer", "SOUTH");
    wait(10s);
    EXPECT_TRUE(game().dice().isThrowable());
    EXPECT_TRUE(input().targets().empty());
    call("showBackgammonPlayTime", 60000, "SOUTH");
    wait(1s);
    shot("backgammon-throw");
    EXPECT_TRUE(showsText(tr("throwDice")));
    throwDice();
    EXPECT_TRUE(showsText(tr("yourTurn")));
}

TEST_F(BackgammonTableTest, DiceThatAreThrownOnTheirWayToAPlayerNeitherStopNorJump) {
    refresh("WHITE", {{13, 2}}, {{1, 2}});
    const Clip& die = game().obj("dice.dado1");
    for (const auto& [seat, color] : {std::pair{"NORTH", "BLACK"}, {"SOUTH", "WHITE"}, {"NORTH", "BLACK"}}) {
        call("setCurrentPlayer", seat);
        // After 0.3 seconds the dice are still on their way to the seat, which is when the throw
        // has to catch them.
        wait(0.3s);
        call("rollBothDices", 4, 4, color);
        Point last = die.position();
        for (Instant passed{}; passed < 2s; passed += Scheduler::FRAME) {
            wait(Scheduler::FRAME);
            // Sampled at every frame: a step of 50 or more would be a jump, and a step of zero is
            // allowed only in the first 0.1 seconds.
            const double step = (die.position() - last).length();
            EXPECT_LT(step, 50) << seat << Seconds(passed).count();
            EXPECT_TRUE(step > 0 || passed > 0.1s) << seat << Seconds(passed).count();
            last = die.position();
        }
        drain();
    }
}

TEST_F(BackgammonTableTest, TheOpeningDiceEndWithTheTurnOfAWinnerWhoPlaysNone) {
    refresh("WHITE", {{13, 2}}, {{1, 2}});
    for (const char* winner : {"SOUTH", "NORTH"}) {
        // Clears the recorded calls for each winner. Of the two throws that follow, the opening
        // one is not sent as rollDices, so exactly one is expected.
        server.forget();
        call("refreshStuff", true);
        call("sweepstakePlayer", "SOUTH");
        throwDice();
        call("rollDiceSweepstake", 5, 1, "WHITE");
        call("rollDiceSweepstake", 2, 2, "BLACK");
        call("playerSweepstaked", winner);
        for (const char* seat : {winner, "NORTH", "SOUTH"}) {
            call("setCurrentPlayer", seat);
            drain();
        }
        throwDice();
        EXPECT_EQ(server.count("rollDices"), 1) << winner;
    }
}

TEST_F(BackgammonTableTest, AQuickPlayIsDrawnOnceTheThrowHasHadItsTime) {
    refresh("WHITE", {{24, 1}}, {{1, 2}});
    call("setCurrentPlayer", "SOUTH");
    throwDice();
    call("rollBothDices", 1, 2, "WHITE");
    wait(1.5s);
    const Disc& piece = top(24);
    const Point place = piece.position();
    tapMark("1");
    call("movePiece", 24, 23, 1);
    wait(1.5s);
    // Three seconds after the throw the piece must still be waiting, although its move has already
    // come; two seconds later it must have arrived.
    EXPECT_EQ(piece.position(), place);
    wait(2s);
    EXPECT_EQ(piece.position(), pieces().placeOf(piece));
}

TEST_F(BackgammonTableTest, AMoveRightAfterTheBoardIsRestoredIsNotTakenBack) {
    refresh("WHITE", {{13, 5}}, {{1, 2}});
    call("refreshStuff", false);
    for (int n = 0; n < 5; ++n)
        call("createPiece", "WHITE", 13, "WHITE");
    call("refreshDices", true, 5, 2, false, false, false, false, "WHITE");
    // The move comes while the restored pieces are still being set out, and that work must not put
    // the moved piece back on 13.
    call("movePiece", 13, 8, 1);
    wait(3s);
    for (const int tile : {13, 8})
        for (const Disc* piece : pieces().on(tile))
            EXPECT_EQ(piece->position(), pieces().placeOf(*piece)) << tile;
}

TEST_F(BackgammonTableTest, APieceChosenAfterSeveralMovesStaysChosen) {
    refresh("WHITE", {{13, 2}, {8, 1}}, {{1, 2}});
    call("setCurrentPlayer", "SOUTH");
    throwDice();
    call("rollBothDices", 1, 1, "WHITE");
    drain();
    tap(top(8));
    // The label is the die and the number of steps: three steps of 1 take 8 to 5. In a double each
    // die serves twice, so the third step spends the second die.
    tapMark("1x3");
    for (const int from : {8, 7, 6})
        call("movePiece", from, from - 1, from == 6 ? 2 : 1);
    awaitMarks();
    EXPECT_EQ(input().selectedTile(), 5);
    tap(top(13));
    wait(1s);
    EXPECT_EQ(input().selectedTile(), 13);
}

TEST_F(BackgammonTableTest, ADieThatIsSpentInFlightKeepsNoCounter) {
    refresh("WHITE", {{24, 1}}, {{1, 2}});
    call("setCurrentPlayer", "NORTH");
    call("rollBothDices", 3, 4, "BLACK");
    // Black's 4 is spent first and the 3 next, both before the dice have landed, so neither
    // counter may be left showing.
    call("movePiece", 1, 5, 2);
    call("movePiece", 1, 4, 1);
    drain();
    wait(0.5s);
    for (const char* counter : {"dice_uses_1", "dice_uses_2"})
        EXPECT_EQ(game().obj(counter).scaleX(), 0) << counter;
}

TEST_F(BackgammonTableTest, NothingOfAQuickLastPlayIsDrawnOverTheResult) {
    refresh("WHITE", {{4, 1}, {30, 14}}, {{12, 15}});
    call("setCurrentPlayer", "SOUTH");
    throwDice();
    call("rollBothDices", 1, 1, "WHITE");
    wait(1.5s);
    tapMark("1x4");
    for (const int from : {4, 3, 2})
        call("movePiece", from, from - 1, from == 2 ? 2 : 1);
    // The fourth step of 1 takes the piece from 1 off the board, and the result follows with the
    // whole play still to be drawn.
    call("bearOffPiece", "WHITE", 1, 2);
    call("endGameBackgammon", 15, 0);
    wait(10s);
    ASSERT_TRUE(game().isFinalScreenUp());
    EXPECT_FALSE(game().isLoadingIconVisible());
    for (const char* hidden : {"dice_uses_1", "dice_uses_2", "dice.dado1", "dice.dado2"})
        EXPECT_FALSE(game().obj(hidden).showing()) << hidden;
}

TEST_F(BackgammonTableTest, TheRingRunsOutOnTimeTheThemeIsKeptAndStrayCallsAreSkipped) {
    refresh("WHITE", {{13, 16}, {26, 1}}, {{-1, 1}, {30, 1}});
    // Neither these moves nor the throw of 7 and 0 may take effect: the dice stay 5 and 2, listed
    // with their sum 7. Of the sixteen pieces asked for on 13, fifteen are kept.
    call("movePiece", 13, 26, 1);
    call("movePiece", 3, 2, 1);
    call("rollBothDices", 7, 0, "WHITE");
    EXPECT_EQ(pieces().on(13).size(), 15u);
    EXPECT_EQ(game().dice().state().getUnusedDices(), (std::vector{2, 5, 7}));

    const Clip& ring = game().obj("current_south.ring");
    // The time to play is 20 seconds and refresh has used 2.5 of them. After 17 more, 19.5 have
    // passed and the ring still runs; after another 0.6 it is full.
    wait(17s);
    EXPECT_LT(ring.currentFrame(), ring.totalFrames());
    wait(0.6s);
    EXPECT_EQ(ring.currentFrame(), ring.totalFrames());

    tap("botao_cor");
    // The colour has to change on pieces already borne off as well as on those lying on the
    // points.
    EXPECT_EQ(top(13).currentLabel(), "bege_cima");
    EXPECT_EQ(pieces().borneOff(Side::North).at(0)->currentLabel(), "marrom_lado");
    wait(1s);
    EXPECT_EQ(Register().getValue("backgammon_color"), 1);
    leave();
}

TEST_F(BackgammonTableTest, TheTurnNamedAfterARefreshKeepsTheDiceOnlyOfTheSameSeat) {
    refresh("WHITE", {{13, 2}}, {{1, 2}});
    for (const auto& [thrower, kept] : {std::pair{"WHITE", true}, {"BLACK", false}}) {
        call("refreshStuff", false);
        call("refreshDices", true, 5, 2, true, false, true, false, thrower);
        call("createPiece", "WHITE", 13, "WHITE");
        call("setCurrentPlayer", "SOUTH");
        wait(1s);
        // Dice thrown by the user's colour stay in play with one target left. Those of the other
        // colour are dropped, and the user has to throw.
        EXPECT_EQ(game().dice().isThrowable(), !kept);
        EXPECT_EQ(input().targets().size(), kept ? 1u : 0u);
    }
}

TEST_F(BackgammonTableTest, OpeningThrowsThatCrossLandOnceEach) {
    refresh("WHITE", {{13, 2}}, {{1, 2}});
    call("refreshStuff", true);
    call("sweepstakePlayer", "SOUTH");
    throwDice();
    // The opponent's result overtakes the user's own. Each must settle its own throw, or the
    // loading icon would stay.
    call("rollDiceSweepstake", 2, 2, "BLACK");
    call("rollDiceSweepstake", 5, 1, "WHITE");
    drain();
    EXPECT_FALSE(game().isLoadingIconVisible());
}

TEST_F(BackgammonTableTest, AGameThatStartsBeforeTheLastResultShowsIsKept) {
    refresh("WHITE", {{2, 1}, {30, 14}}, {{12, 15}});
    // The 2 is spent and the 5 is left over, but the game is finished, so this must not be told as
    // a passed turn.
    call("bearOffPiece", "WHITE", 2, 2);
    call("endGameBackgammon", 15, 0);
    call("createPiece", "WHITE", 24, "WHITE");
    call("setCurrentPlayer", "NORTH");
    call("beginDistribution2");
    wait(1s);
    EXPECT_FALSE(isToldThatPassed("SOUTH")) << "the die that the last play has left";
    wait(6s);
    passFinalScreen();
    // The piece on 24 belongs to the next game and came before the result was shown; closing the
    // result must not clear it away.
    ASSERT_EQ(pieces().on(24).size(), 1u);
    EXPECT_EQ(top(24).position(), pieces().placeOf(top(24)));
}

} // namespace
} // namespace kelmora::backgammon
