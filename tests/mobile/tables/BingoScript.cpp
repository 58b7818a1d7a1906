/*
 * Runs a bingo round with one card: numbers are called, the user marks the first column and claims
 * it, and the final screen shows who won. A fresh round and a reconnection differ in how the card
 * and the first two numbers arrive, then share the same marking and claiming. The replies to the
 * client's questions are set in the constructor, before any step can trigger them.
 */
#include "TableScript.h"
#include "mobile/bingo/CardView.h"

namespace kelmora::test {
namespace {

/// A game of Bingo is one round of a lounge, where nobody has a seat or a turn.
class BingoScript : public TableScript {
public:
    BingoScript() {
        unawaited = {"getCardPrice", "getTimeLeftToStart", "saveGiftLevel", "markNumberService"};
        // The chat keeps the results of earlier rounds.
        mayDiffer = {"bingoChat"};
        server.reply("getTimeLeftToStart", -5000);
        server.reply("callBingo", true);
    }

private:
    static bingo::CardView& view() { return table().obj<bingo::CardView>("cardA"); }

    /// Its first column is 1 to 5.
    BingoCard card() const {
        BingoCard made;
        // The second game gets another id, so a claim that still names the first game's card fails
        // the check.
        made.bingoCardId = isSecondGame() ? 2 : 1;
        // Each column starts 15 above the one before: row 2 reads 2, 17, 32, 47, 62. The middle
        // cell is free.
        for (int row = 1; row <= 5; ++row)
            made.numbers.push_back({row, row + 15, row == 3 ? BingoCard::FREE : row + 30, row + 45, row + 60});
        return made;
    }

    void sitDown(const std::string&) override {}
    void confirmStart() override { call("bingoScheduled", 0); }

    // Expects 1 and 2 to have been called already. Together with 3, 4 and 5 they fill the first
    // column, which makes the claim a complete line.
    void markAndClaim() {
        for (const int number : {3, 4, 5})
            call("numberCalled", number);
        userTurn();
        // Every cell must react to touch, including those whose number has not been called.
        for (int index = 1; index <= BingoCard::CELLS; ++index)
            expectTouchable(view().cell(index));
        EXPECT_EQ(view().text("tipDown.tipNumber").text(), "5");
        for (int index = 1; index <= 5; ++index)
            tap(view().cell(index));
        tap("cardA/bingoButton");
        // The claim carries the card's id, the five marks and an empty second list.
        EXPECT_EQ(await("callBingo", 1s), listOf(card().bingoCardId, listOf(1, 2, 3, 4, 5), listOf()));
    }

    void playHand() override {
        call("bingoGameInfo", 42, 17, 0, 3, 2500);
        call("setBingoCards", listOf(card()));
        call("bingoStarted", 77);
        for (const int number : {1, 2})
            call("numberCalled", number);
        wait(1.3s);
        userTurn();
        markAndClaim();
        call("bingo", "ana", 1, 1200);
    }

    void endGame() override { call("bingoEnded", listOf(userWins() ? "ana" : "caio"), listOf(1200), listOf()); }
    void expectResult() override { EXPECT_EQ(showing("bingoFinalScreen").currentLabel(), userWins() ? "won" : "over"); }
    void closeResult() override {
        // Nothing is tapped here: the screen has to go away by itself within 11 seconds.
        waitUntil([this] { return !findShowing("bingoFinalScreen"); }, 11s);
    }

    void reconnect() override {
        // The card, the numbers called so far and the gifts may come in different orders. Here
        // gameInRunning delivers 1 and 2, which playHand sends as separate numberCalled calls.
        send(anyOrder({step("setBingoCards", listOf(card())), step("gameInRunning", listOf(1, 2)),
                       step("showGiftLoaded", listOf("BINGO_PU_TIME"), listOf(8)), step("currentGiftLevel", 30),
                       step("bingoGameInfo", 42, 17, 0, 3, 2500)}));
        look();
        wait(0.5s);
        // Someone who already holds a card in a running round must see neither the waiting message
        // nor the buy button.
        EXPECT_FALSE(findShowing("waitMsg") || findShowing("lobbyBuyBtn"));
        expectTouchable(showing("BINGO_PU_TIME"));
        markAndClaim();
    }
};

const bool entered = TableScript::enter<BingoScript>({.name = "Bingo",
                                                      .gameType = "BINGO",
                                                      .seats = {"A"},
                                                      .extraArg = listOf(true, true),
                                                      .room = "bingo_level_1",
                                                      .raises = false,
                                                      .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
