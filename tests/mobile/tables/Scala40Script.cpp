/*
 * Plays Scala 40 from fixed hands: one turn of draw and discard, then one in which the user opens
 * and adds a card to EAST's run. A fresh hand and a reconnection both end in playTurns, so both
 * must leave the user with the same cards and the turn. With the refresh flag set, EAST's run
 * already lies on the board.
 */
#include "RummyScript.h"

namespace kelmora::test {
namespace {

const std::string JOKER = "x00a00";

class Scala40Script : public RummyScript {
    // The joker stands for the six, between e05 and e07.
    const CardIds theirRun{"e05b05", JOKER, "e07b07"};

    static Map points(int mine, int theirs) {
        return {{"SOUTH", mine}, {"NORTH", theirs}, {"WEST", theirs}, {"EAST", theirs}};
    }

    Steps begin(bool refresh) { return step("beginDistributionScala40", facts().seats, nicks(), refresh, 101); }

    Steps deal(const char* current, bool refresh) {
        // On a refresh the three cards of the run are on the board, so EAST holds ten cards and
        // not thirteen.
        const Map hands{{"SOUTH", buracoCards("p02a e04a o06a p08a e08a c09-13a o02a o04a p06a")},
                        {"NORTH", buracoCards("o01-13b")},
                        {"WEST", buracoCards("p01-13b")},
                        {"EAST", buracoCards(refresh ? "c02-11b" : "c02-11b e05b x00a e07b")}};
        return step("distributeCardsScala40", 108, listOf(), hands, "SOUTH", "e13b13", refresh, current, !refresh);
    }

    void playTurns() {
        userDraws("e13b13");
        userDiscards("e13b13");
        eastPlays("e13b13");
        userDraws("c01b01");
        look();
        wait(0.6s);
        tap("sort_button");
        wait(0.6s);
        // The user can open with c09 to c13, worth 9 + 10 + 10 + 10 + 10 = 49, above the 40
        // needed.
        tap("scala40_open");
        EXPECT_EQ(await("onPlayMobile", 1s).at(0), "PLAY_MELDS");
        call("moveMeldToBoard", "EAST", listOf(theirRun), 0);
        // The list holds both melds on the board, and 1 picks the one just laid.
        call("moveMeldToBoard", "SOUTH", listOf(theirRun, buracoCards("c09-13a")), 1);
        look();
        wait(0.6s);
        tap(*cards().getCard("e08a08"));
        tap(*cards().getCard("e07b07"));
        // e08 extends the run of five, joker and seven, and the third value is the index of that
        // run.
        EXPECT_EQ(expectPlay("INSERT_IN_MELD", listOf("e08a08")).at(2), 0);
        // The second game sorts as the first did.
        tap("sort_button");
    }

    void playHand() override {
        send(inOrder({begin(false), deal("SOUTH", false)}));
        call("updateScore", points(0, 0));
        await("onReadyToPlay");
        playTurns();
        // Low points win, so the loser is given 120.
        call("endMatch", userWins() ? points(20, 120) : points(120, 20));
        await("onEndMatch");
    }

    void endGame() override { call("endGameScala40", Map(), nicks()); }

    void reconnect() override {
        // The turn has passed on since the deal was made out.
        const Steps board =
            inOrder({step("moveMeldToBoard", "EAST", listOf(theirRun), -1), step("setSuitReplace", JOKER, "e")});
        // The joker must lie on the board before it is given a suit, and beginRefresh and
        // endRefresh must enclose the restored cards. The score and the turn may fall anywhere,
        // even between those two.
        send(anyOrder(
            {inOrder({step("beginRefresh"), anyOrder({begin(true), deal("EAST", true), board}), step("endRefresh")}),
             step("updateScore", points(12, 34), true), step("setCurrentPlayer", "SOUTH")}));
        await("onReadyToPlay");
        look();
        wait(0.6s);
        const auto joker = cards().getCard(JOKER);
        // Ends the reconnection here, as the lines below dereference the joker.
        ASSERT_TRUE(joker) << "the board";
        expectTouchable(*joker);
        EXPECT_EQ(joker->child("joker.suit").currentFrame(), 4);
        EXPECT_EQ(showing<TextField>("north_points/points").text(), "34");
        playTurns();
    }
};

const bool entered =
    TableScript::enter<Scala40Script>({.name = "Scala40", .gameType = "SCALA40", .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
