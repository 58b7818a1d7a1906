/*
 * Plays spades at a demo table: the bid, made blind or after seeing the cards, then tricks, a
 * restored game and the final totals. A bid is open until the player or the server makes it or its
 * time runs out, and each way out must stop the others. Scores arrive through the same queue as
 * the animations, yet the final screen needs them before that queue is done.
 */
#include "TrickTest.h"
#include "mobile/graphics/table/GameFinalScreen.h"

namespace kelmora::test {
namespace {

class SpadesTable : public TrickTest {
protected:
    void deal() {
        open("SPADES");
        call("beginDistribution");
        call("createDeck", 52);
        // The hands go in the order south, north, west, east, unlike in hearts.
        call("distributeSpades", south, north, west, east);
        call("handSorted", "SOUTH", south);
        drain();
    }
    void ask(int limit) {
        call("needSetBid", limit);
        call("showSpadesPlayTime", 10000, "SOUTH");
        drain();
    }
};

TEST_F(SpadesTable, BidsWithinTheLimitAndCountsTricks) {
    deal();
    call("setBid", "WEST", -1);
    call("setBid", "NORTH", 9);
    call("setBid", "EAST", 0);
    call("playerBetting", "ana está apostando");
    // NORTH's bid of 9 leaves 4 of the 13 tricks, so button5 below must do nothing.
    ask(4);
    // Cards stay face down until the player asks to see them, which ends the chance to bid blind.
    EXPECT_TRUE(card("p02").face().fliped());
    shot("spades-blind");
    tap("see_cards");
    wait(0.5s);
    EXPECT_FALSE(card("p02").face().fliped());
    shot("spades-bid");
    tap("button5");
    tap("button4");
    EXPECT_EQ(server.calls("SpadesController.onSetBid"), std::vector<Value::List>{listOf(4)});
    call("setBid", "SOUTH", 4);

    turn("SOUTH");
    // Spades may not be led before one has been played. WEST's e02 changes that, so the same card
    // is accepted in the next trick.
    expectPlay("e04", "cantPlaySpades");
    expectPlay("p02");
    play("SOUTH p02 WEST e02 NORTH p06 EAST p10");
    call("endTurn", "WEST");
    wait(0.8s);
    shot("spades-trick");
    turn("SOUTH");
    // Tricks won stand before the slash and the bid after it. A bid of -1 is written 00, to tell
    // it from EAST's plain 0.
    EXPECT_EQ(label(Seat::West), "1/00");
    EXPECT_EQ(label(Seat::East), "0/0");
    expectPlay("e04");
    leave();
}

TEST_F(SpadesTable, AnswersForAPlayerWhoRunsOutOfTime) {
    deal();
    ask(13);
    wait(10s);
    // Time ran out with the cards unseen, so the blind bid is sent and the cards are turned up.
    EXPECT_EQ(server.count("onDoubleNil"), 1);
    EXPECT_FALSE(card("p02").face().fliped());

    ask(13);
    tap("see_cards");
    tap("buttonNil");
    // The tap alone sends nothing. The bid of 0 goes out when the time is up.
    EXPECT_EQ(server.count("onSetBid"), 0);
    wait(10s);
    EXPECT_EQ(server.last("onSetBid"), listOf(0));

    ask(13);
    // The server's bid must stop the countdown, or a second answer would follow.
    call("setBid", "SOUTH", 2);
    wait(11s);
    EXPECT_EQ(server.count("onDoubleNil"), 1) << "the server had bid for the player";
}

TEST_F(SpadesTable, ARefreshReopensThePlayersBid) {
    open("SPADES");
    call("beginRefresh");
    for (const auto& [position, cards] : {std::pair{"SOUTH", south}, {"WEST", west}, {"NORTH", north}, {"EAST", east}})
        call("refreshHand", position, cards);
    call("refreshBid", "EAST", 0, 3);
    call("refreshBid", "NORTH", 0, 4);
    // A bid of -2 means that South has yet to bid, so the bidding opens again.
    call("refreshBid", "SOUTH", 0, -2);
    call("endRefresh");
    drain();
    EXPECT_EQ(card("p02").alpha(), 1);
    tap("see_cards");
    // No limit was sent, so it follows from NORTH's 4: 13 - 4 = 9, which rules out 10 and allows
    // 9.
    tap("button10");
    tap("button9");
    EXPECT_EQ(server.calls("onSetBid"), std::vector<Value::List>{listOf(9)});
}

TEST_F(SpadesTable, TheFinalScreenHasTheTotalsOfAPanelStillQueued) {
    deal();
    call("endMatch", Map{{"TEAM1", 80}, {"TEAM2", 120}, {"TOTAL1", 310}, {"TOTAL2", 420}});
    wait(2s);
    EXPECT_TRUE(showsText(tr("youLose") + "\n" + tr("thisTurn")));
    shot("spades-score");
    // Queued behind the first panel, which is still showing 310 and 420.
    call("endMatch", Map{{"TOTAL1", 510}, {"TOTAL2", 430}});
    call("endGame", Map());
    // Read before the queue is drained: the result has to take the newest totals, not those on
    // screen.
    EXPECT_EQ(table().finalScreen->result().team1points, 510);
    drain();
    // Both panels still report their end, though the game is already over.
    EXPECT_EQ(server.count("onEndMatch"), 2);
}

} // namespace
} // namespace kelmora::test
