/*
 * Checks the choices of the bots on small positions written as card text, without an engine or a
 * table. One half asks buyDecision where to buy and which melds to plan, the other asks
 * getLessUsefulCard what to throw away.
 */
#include "mobile/buraco/system/BuyDecision.h"
#include "mobile/buraco/system/DiscardChoice.h"
#include "platform/time/RandomSource.h"
#include "support/wire/CardText.h"

#include <gtest/gtest.h>

namespace kelmora::buraco {
namespace {

using test::cards;
using test::position;

// The state is a copy, so the pile added here does not leak into the caller's next decision.
Decision decide(BuracoState state, const std::string& pile) {
    state.discard.addCards(cards(pile));
    return buyDecision(state, BotLevel::Hard, [] { return Seconds(); });
}

TEST(BuyDecision, TakesThePileByTheseRules) {
    const char* const loose = "c4 c7 c10 o5 p9";
    // Each row holds seats, deck size, hand, pile and expected buy. With 38 cards left, two stray
    // cards stay and three are taken; with 5 left it takes five. A single c6 is still taken there,
    // because it completes c4 c5.
    const std::tuple<int, int, const char*, const char*, Buy> cases[] = {
        {4, 38, loose, "", Buy::Deck},
        {4, 38, loose, "e4 e8", Buy::Deck},
        {4, 38, loose, "e4 e8 o12", Buy::Discard},
        {4, 5, loose, "e4 e8 o12", Buy::Deck},
        {4, 5, loose, "e4 e8 o12 p4 p13", Buy::Discard},
        {4, 5, loose, "e2", Buy::Discard},
        {4, 5, loose, "o11 o12 p13", Buy::Discard},
        {4, 5, "c4 c5 p9", "c6", Buy::Discard},
        {2, 40, loose, "e4 e8 o12 p4", Buy::Deck},
        {2, 40, loose, "e4 e8 o12 p4 p13", Buy::Discard},
        // At the start of Buraco mano no plan scores, and only a pile with a twin and the strongest suit is taken.
        {2, 60, loose, "e2", Buy::Deck},
        {2, 60, loose, "c13 p9b", Buy::Discard},
        {2, 60, loose, "o13 p9b", Buy::Deck},
    };
    for (const auto& [seats, deckSize, hand, pile, buy] : cases)
        EXPECT_EQ(decide(position(hand, {}, deckSize, seats), pile).buy, buy) << seats << " seats, pile " << pile;
}

TEST(BuyDecision, PlansWithTheCardToBeDrawnAndOnIntoTheMorto) {
    // The next card drawn is e13b. The o6 goes onto o3-5 and e11 e12 e13b form a new meld, which
    // empties the hand, so the plan continues with p5-7 from the morto.
    BuracoState state = position("o6 e11 e12", {"o3-5"}, 20);
    state.morto[1].addCards(cards("p5-7 c9"));
    const Decision decision = decide(state, "c13");
    ASSERT_EQ(decision.plays.size(), 2u);
    EXPECT_FALSE(decision.plays[0].hasToCreateNewMeld());
    EXPECT_EQ(decision.plays[0].getCardsToAddOnMeld(), cards("o6"));
    EXPECT_EQ(decision.plays[1].getCardsToAddOnMeld(), cards("e11 e12 e13b"));
    ASSERT_EQ(decision.playsAfterMorto.size(), 1u);
    EXPECT_EQ(decision.playsAfterMorto[0].sequence, cards("p5-7"));

    EXPECT_TRUE(decide(state, "e11b").playsAfterMorto.empty());
}

TEST(DiscardChoice, GivesUpTheLeastUsefulCard) {
    struct Case {
        int seats;
        const char* hand;
        std::vector<std::string> melds;
        const char* expected;
        std::optional<SysCard> forbidden = {};
    };
    // The lone o9 goes before the pairs and runs. If it is forbidden, c5 goes instead, but a
    // forbidden card is still given up when it is the only one.
    const Case cases[] = {
        {4, "c5 c6 o9 p3-5", {}, "o9"},
        {4, "c5 c6 o9 p3-5", {}, "c5", SysCard("o09a")},
        {4, "o9", {}, "o9", SysCard("o09a")},
        {4, "c2-4 o7 o8", {}, "o7"},
        {4, "c2 o5 o6", {}, "o5"},
        {4, "c2 o2", {}, "c2"},
        {4, "c7b c10b c11b o2b o7 p9b e8b e12b", {"o3-6", "e3-7", "p3-8", "c3-6"}, "e12b"},
        {4, "c7b o2b o6 p9b e8b", {"o3-5", "c3-6", "e3-7", "p3-8"}, "o6"},
        {4, "c1b p13 p13b", {"c10-13"}, "p13"},
        {2, "c4 e12 e12b", {}, "e12"},
        {2, "c4 e7 e12", {"e6-8b"}, "e7"},
        {2, "c5 c11 o3 o7 o12 p9", {}, "p9"},
        {2, "c5 c11 o3 o7 o12 p2", {}, "c5"},
    };
    RandomSource random(1);
    for (const auto& [seats, hand, melds, expected, forbidden] : cases) {
        BuracoState state = position(hand, melds, 0, seats);
        EXPECT_EQ(getLessUsefulCard(state, forbidden, random), cards(expected).front()) << hand;
        // The same melds now belong to the other team, and the answer must not change: a card that
        // fits an opponent's meld is held back just like one that fits an own meld.
        std::swap(state.teams[0], state.teams[1]);
        EXPECT_EQ(getLessUsefulCard(state, forbidden, random), cards(expected).front()) << "opponents' melds: " << hand;
    }
}

} // namespace
} // namespace kelmora::buraco
