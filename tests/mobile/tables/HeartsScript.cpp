/*
 * Plays one hand of Hearts over the trick-taking base: deal, sort, pass three cards, play the
 * tricks, then send the points. The inherited hands map is the script's model of the four hands,
 * so the pass has to change it before the tricks are played.
 */
#include "TrickScript.h"

namespace kelmora::test {
namespace {

class HeartsScript : public TrickScript {
    void playHand() override {
        hands = wholeDeck();
        call("updatePoints", listOf(0, 0, 0, 0));
        call("beginDistribution");
        call("createDeck", 52);
        // The user's cards go out back to front, while hands keeps them in order.
        call("distributeHearts", Ids(hands["SOUTH"].rbegin(), hands["SOUTH"].rend()), hands["WEST"], hands["NORTH"],
             hands["EAST"]);
        await("onScreenReady");
        call("sortHand");
        sortHand();
        passCards();
        sortAgain();
        playTricks(0);
        call("updatePoints", points());
        call("endMatch", Map{{"SOUTH", 3}, {"WEST", 17}, {"NORTH", 0}, {"EAST", 6}});
        await("onEndMatch");
    }

    /// Everybody passes the last three cards to the left.
    void passCards() {
        call("needToPassCards");
        for (const char* seat : CLOCKWISE)
            call("showHeartsPlayTime", 20000, seat, true);
        look();
        // These must be the user's last three cards in hands, as the loop below passes the tail of
        // each hand.
        for (const char* id : {"c10", "c11", "c01"})
            tap(card(id));
        tap("pass_cards");
        EXPECT_EQ(await("passCards"), listOf("c10", "c11", "c01"));

        // Each tail is overwritten by the previous seat's, so passing from hands itself would send
        // the first seat's three cards all the way round.
        auto before = hands;
        for (std::size_t i = 0; i < 4; ++i) {
            const Ids passed(before[CLOCKWISE[i]].end() - 3, before[CLOCKWISE[i]].end());
            call("moveCardsToChangePile", passed, CLOCKWISE[i]);
            std::ranges::copy(passed, hands[CLOCKWISE[(i + 1) % 4]].end() - 3);
        }
        call("updateHandAfterPass", hands["SOUTH"], hands["WEST"], hands["NORTH"], hands["EAST"]);
        await("onMustSetFirstPlayer");
    }

    // The low score wins: 40 is below the best rival's 55, and 70 is not.
    Value::List points() const { return listOf(userWins() ? 40 : 70, 102, 55, 61); }
    void endGame() override { call("endGameHearts", Value(), points()); }

    void reconnect() override {
        restoreAndPlayOn(anyOrder({step("refreshBid", "WEST", 1, -1), step("updatePoints", listOf(4, 9, 0, 13))}),
                         step("refreshFirstHand", "NORTH", true));
    }
};

const bool entered =
    TableScript::enter<HeartsScript>({.name = "Hearts", .gameType = "HEARTS", .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
