/*
 * Plays a Cacheta hand on top of the shared rummy moves: the user draws, discards, announces,
 * takes the discard pile and goes out. A new hand and a reconnection share the deal and the turns,
 * and differ in the refresh flag and in how the calls are ordered. The card e13b13 passes from
 * hand to hand throughout, so the order of the turns matters.
 */
#include "RummyScript.h"

namespace kelmora::test {
namespace {

class CachetaScript : public RummyScript {
    static Map points(int mine, int theirs) {
        return {{"SOUTH", mine}, {"NORTH", theirs}, {"WEST", theirs}, {"EAST", theirs}};
    }

    Steps deal(const char* current, bool refresh) {
        const Map hands{{"SOUTH", buracoCards("c01-09a")},
                        {"NORTH", buracoCards("o01-09a")},
                        {"WEST", buracoCards("p01-09a")},
                        {"EAST", buracoCards("e01-09a")}};
        return step("distributeCardsCacheta", 104, listOf("p13b13"), hands, "SOUTH", "c13b13", "e13b13", refresh,
                    current, points(10, 10), false);
    }

    void playTurns() {
        userDraws("e13b13");
        userDiscards("e13b13");
        eastPlays("e13b13");
        userTurn();
        // The reply has to be in place before the tap, because the tap sends the request that it
        // answers.
        server.reply("onOnGoodClikedMobile", true);
        tap("cacheta_na_boa");
        await("onOnGoodClikedMobile", 1s);
        call("showOnGoodBaloon", "SOUTH", "ana");
        look();
        tapAt(table().obj("discard").localToGlobal({}));
        expectPlay("DISCARDPILE_CLIKED", listOf());
        // The user now holds e13b13 again, which playHand relies on when it discards that card to
        // go out.
        call("boughtDiscardPile", "SOUTH", "e13b13");
    }

    void playHand() override {
        call("beginDistributionCacheta", facts().seats, nicks(), false);
        send(deal("SOUTH", false));
        await("onReadyToPlay");
        playTurns();
        look();
        server.reply("onGoOutPlayMobile", true);
        // The same button as in playTurns, but now it must send the request to go out.
        tap("cacheta_na_boa");
        await("onGoOutPlayMobile", 1s);
        call("discardCard", "SOUTH", "e13b13", 1);
        // With e13b13 gone, the nine dealt cards go down as runs of four and five. The points
        // start at 10 each; a win leaves 2 to 0, a loss 0 to 1.
        call("moveHandToBoard", "SOUTH", listOf(buracoCards("c01-04a"), buracoCards("c05-09a")),
             userWins() ? points(2, 0) : points(0, 1));
        call("endMatch", Value());
        await("onEndMatch");
    }

    void endGame() override { call("endGame", Value()); }

    void reconnect() override {
        // The deal must fall between beginRefresh and endRefresh, while the current player may
        // arrive before, between or after them.
        send(anyOrder(
            {step("setCurrentPlayer", "SOUTH"),
             inOrder({step("beginRefresh"),
                      anyOrder({step("beginDistributionCacheta", facts().seats, nicks(), true), deal("SOUTH", true)}),
                      step("endRefresh")})}));
        await("onReadyToPlay");
        playTurns();
        EXPECT_TRUE(findShowing("north_points") && findShowing("jokers_panel"));
    }
};

const bool entered =
    TableScript::enter<CachetaScript>({.name = "Cacheta", .gameType = "CACHETA", .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
