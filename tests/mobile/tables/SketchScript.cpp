/*
 * Plays both sides of a drawing game: in each hand the user first guesses the word of seat C, then
 * chooses and draws one. These halves give the two user turns that the suite demands of a hand.
 * Calls to the table alternate with awaits of what it sends back, and the same halves follow a
 * reconnection once the restored score has been checked.
 */
#include "TableScript.h"

namespace kelmora::test {
namespace {

/// A hand of Sketch is a word guessed and a word drawn.
class SketchScript : public TableScript {
public:
    SketchScript() {
        unawaited = {"setMyPaintBoardDimension"};
        // The notice of the turn is gone by the time the last result closes.
        mayDiffer = {"errorMessage"};
    }

private:
    // The winner comes first, so of the scores 10 and 4 the 10 goes to ana in the first game and
    // to the newcomer at seat C in the second.
    Value standings() const { return userWins() ? listOf("ana", nickAt("C")) : listOf(nickAt("C"), "ana"); }

    void userGuesses() {
        wait(0.5s);
        userTurn();
        for (const char* key : {"letters/s", "letters/o", "letters/l", "keyboard/enter"})
            tap(key);
        EXPECT_EQ(await("onUserMessage", 1s), listOf("SOL"));
        call("showAsWinner", "A");
        call("updateScore", standings(), listOf(10, 4));
        call("endMatch", standings(), listOf(10, 4), "sol");
        await("onEndMatch");
    }

    void userDraws() {
        call("setCurrentPlayer", "A");
        await("onReadyToPlay");
        await("setUndoStepSize");
        call("showChooseWordDialog", "lua", "barco", "girafa");
        userTurn();
        tap("word2");
        // The second of the three words is tapped, so the table must report barco with 1, an index
        // counted from zero.
        EXPECT_EQ(await("chooseWordMobile", 1s), listOf("barco", 1));
        call("beginMatch");
        wait(3s);
        tap("drawArea");
        await("onPaintEventsFromGUI", 1s);
        call("endMatch", standings(), listOf(10, 4), "barco");
        await("onEndMatch");
    }

    void playHand() override {
        call("setCurrentPlayer", "C");
        call("beginMatch");
        call("showTip", "S _ _");
        userGuesses();
        userDraws();
    }

    void endGame() override { call("endGameSketch", standings(), listOf(10, 4)); }
    void expectResult() override {
        look();
        EXPECT_EQ(showing<TextField>("resultWord").text(), userWins() ? "ANA" : "ZACARIAS");
    }
    // Unlike the shared version this taps nothing: it only awaits the report, for up to 60 s.
    void closeResult() override { await("onEndGame"); }

    void reconnect() override {
        send(anyOrder({step("setCurrentPlayer", "C"), step("beginMatch"), step("showTip", "S _ _"),
                       step("updateScore", listOf("ana"), listOf(7))}));
        look();
        EXPECT_EQ(showing<TextField>("avatar_box_a/pts").text(), "7");
        wait(3s);
        userGuesses();
        userDraws();
    }
};

const bool entered = TableScript::enter<SketchScript>({.name = "Sketch",
                                                       .gameType = "SKETCH",
                                                       .seats = {"A", "C", "B", "D"},
                                                       .extraArg = listOf(4),
                                                       .raises = false,
                                                       .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
