/*
 * Plays a hand of Sueca with a fixed deal of ten cards each, dealt three times because two deals
 * are called off, and then played out with the user in the lead.
 */
#include "TrickScript.h"

namespace kelmora::test {
namespace {

class SuecaScript : public TrickScript {
    void playHand() override {
        // Two deals are called off for a poor hand: one before its trump is turned up, and one as it is sorted.
        deal();
        call("onLessThanTenPoints", "WEST");
        giveTrump();
        sortHand();

        deal();
        giveTrump();
        await("onSortBySuit");
        call("handSorted", "SOUTH", hands["SOUTH"]);
        call("onLessThanTenPoints", "WEST");

        deal();
        giveTrump();
        // The second deal moved on without awaiting its report, so this takes that one and
        // sortHand then takes the third. The totals that finish compares depend on this.
        await("onReadyToPlay");
        sortHand();
        playTricks(0);
        endTeamHand(4);
    }

    void deal() {
        hands = {{"SOUTH", ids("p02 p03 p13 o03 o12 e05 e06 c02 c03 c01")},
                 {"WEST", ids("p06 p12 o06 o13 e04 e11 e12 c06 c12 c13")},
                 {"NORTH", ids("p04 p05 o01 o04 o05 e01 e07 e13 c04 c05")},
                 {"EAST", ids("p01 p07 p11 o02 o07 o11 e02 e03 c07 c11")}};
        call("beginDistribution");
        call("createDeck", 40);
        call("setCurrentPlayer", "SOUTH");
        for (const char* seat : {"EAST", "NORTH", "WEST"})
            call("distributeSueca", seat, hands[seat]);
        // The user's cards go out last to first without the final one: c03, c02, e06 and so on to
        // p02. The missing c01 is the trump, which giveTrump sends.
        call("distributeSueca", "SOUTH", Ids(hands["SOUTH"].rbegin() + 1, hands["SOUTH"].rend()));
    }
    void giveTrump() { call("distributeTrunfo", "SOUTH", hands["SOUTH"].back()); }

    void endGame() override { call("endGame", Map()); }

    void reconnect() override {
        restoreAndPlayOn(
            anyOrder({step("refreshTrunfo", "c01"), step("setMatchPointsValue", 1), step("updateScoreboard", 2, 1)}));
    }
};

const bool entered = TableScript::enter<SuecaScript>({.name = "Sueca", .gameType = "SUECA", .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
