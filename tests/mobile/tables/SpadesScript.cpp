/*
 * Plays one hand of Spades with a fixed deal: the cards are dealt and sorted, all four seats bid,
 * West leads the first of thirteen tricks, and 510 points go to the winners.
 */
#include "TrickScript.h"

namespace kelmora::test {
namespace {

class SpadesScript : public TrickScript {
    void playHand() override {
        hands = wholeDeck();
        call("updateScoreboard", 0, 0);
        call("beginDistribution");
        call("createDeck", 52);
        call("distributeSpades", hands["SOUTH"], hands["NORTH"], hands["WEST"], hands["EAST"]);
        await("onScreenReady");
        call("sortHand");
        sortHand();
        bid();
        // The hand is sorted by rank on the table only; `hands` keeps its order, so the same cards
        // are played as before.
        sortAgain();
        playTricks(1);
        endTeamHand(510);
    }

    void bid() {
        for (const char* seat : {"WEST", "NORTH", "EAST"}) {
            call("playerBetting", nickAt(seat));
            call("showSpadesPlayTime", 20000, seat);
            call("setBid", seat, 3);
        }
        call("needSetBid", 10);
        call("showSpadesPlayTime", 20000, "SOUTH");
        // Bidding uses look and not userTurn, so it does not count as a turn and no bet is raised
        // during it.
        look();
        tap("see_cards");
        tap("button4");
        EXPECT_EQ(await("onSetBid"), listOf(4));
        call("setBid", "SOUTH", 4);
    }

    void endGame() override { call("endGame", Map()); }

    void reconnect() override {
        std::vector<Steps> marks{step("updateScoreboard", 120, 90)};
        for (const char* seat : CLOCKWISE)
            marks.push_back(step("refreshBid", seat, 2, 3));
        restoreAndPlayOn(anyOrder(marks), step("refreshFirstHand", "NORTH", true));
    }
};

const bool entered =
    TableScript::enter<SpadesScript>({.name = "Spades", .gameType = "SPADES", .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
