/*
 * Pins down how cards are encoded, parsed, printed, searched, shuffled and dealt. Ids are strings
 * such as c01a13, made of suit, value, deck letter and weight, and each maps to an integer code
 * that ignores the weight. The container tests build on that mapping, since sorting follows the
 * code. The last element of a container is its top card.
 */
#include "mobile/system/SysContainer.h"
#include "platform/time/RandomSource.h"

#include <algorithm>
#include <functional>
#include <gtest/gtest.h>

namespace kelmora {
namespace {

SysContainer containerOf(const CardIds& ids) {
    return SysContainer(createCardsWithStringArr(ids));
}

TEST(CardKernel, IdsAndCodesNameTheSameCardWhateverTheWeightSays) {
    // The codes follow 32 * suit + 2 * value + deck, with c, o, p, e as 0 to 3 and deck b adding
    // 1: o07b is 32 + 14 + 1 = 47. Printing derives the weight afresh, so c01b02 comes back as
    // c01b13 and p10b00 as p10b09.
    const std::tuple<const char*, int, const char*> cases[] = {
        {"c01a13", 2, "c01a13"}, {"c01b02", 3, "c01b13"},   {"o07b06", 47, "o07b06"},
        {"o02a", 36, "o02a01"},  {"e13b12", 123, "e13b12"}, {"p10b00", 85, "p10b09"},
    };
    for (const auto& [id, code, printed] : cases) {
        EXPECT_EQ(SysCard(id).getCardAsInt(), code) << id;
        EXPECT_EQ(SysCard::fromCode(code).getCardId(), printed);
    }
}

TEST(CardKernel, RefusalsNameTheOffendingValue) {
    // Suit 5 comes with value 0, which is wrong too, so the suit must be checked first. Suit 4 can
    // be encoded and fails only when its id is printed.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[] { encodeCard(0, 0, 0); }, "Wrong value: 0"},
        {[] { encodeCard(5, 0, 0); }, "Wrong suit: 5"},
        {[] { encodeCard(0, 1, 2); }, "Wrong deck type: 2"},
        {[] { SysCard::fromCode(encodeCard(4, 1, 0)).getCardId(); }, "Invalid suit: 4"},
        {[] { SysCard("x01a13"); }, "Invalid suit: x"},
        {[] { SysCard(""); }, "Invalid suit: "},
        {[] { SysCard("c1xa13"); }, "Wrong value: 0"},
        {[] { SysCard("c01z13"); }, "Deck type not valid: z"},
    };
    for (const auto& [action, message] : cases) {
        try {
            action();
            ADD_FAILURE() << message;
        } catch (const std::invalid_argument& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(CardKernel, DoubleDeckIsSearchedFromTheTopAndSortsByCode) {
    SysContainer deck = createDoubleDeck();
    ASSERT_EQ(deck.getLenght(), 104);
    EXPECT_EQ(deck.getCardsId().front(), "o01a13");
    EXPECT_EQ(deck.getTopCard().getCardId(), "p13b12");
    // Both copies of each 2 match here, and p02b wins because it lies nearest the top.
    EXPECT_EQ(deck.getFirstCard({}, 2), SysCard("p02b01"));
    EXPECT_EQ(deck.getFirstCard(Suit::Hearts, {}), SysCard("c13b12"));

    SysContainer hand = containerOf({"e05a04", "c13b12", "c01a13", "c13a12"});
    hand.sortByOrderAndSuit();
    EXPECT_EQ(joinCardIds(hand.getCards()), "c01a13,c13a12,c13b12,e05a04");
    EXPECT_FALSE(hand.getFirstCard({}, 2));
    EXPECT_FALSE(hand.removeCardWithId("e05b04"));
    // An empty container does not throw but hands back a card of value 0.
    EXPECT_EQ(SysContainer().removeTopCard().getCardId(), "c00a13");
}

TEST(CardKernel, ShuffleDrawsFromTheRemainingCardsInTheirOrder) {
    struct Draws : RandomSource {
        Draws() : RandomSource(0) {}
        double next() override { return values.at(used++); }
        // Of four cards 1.0 takes the last, c06a; of the remaining three 0.5 takes c04a, of two
        // c05a, and 0.0 takes c03a. A fifth draw would make at() throw.
        std::vector<double> values{1.0, 0.5, 0.5, 0.0};
        std::size_t used = 0;
    } draws;
    SysContainer pile = containerOf({"c03a", "c04a", "c05a", "c06a"});
    pile.randomizeCards(draws);
    EXPECT_EQ(pile, containerOf({"c06a", "c04a", "c05a", "c03a"}));
}

TEST(CardKernel, RiggedDeckDealsTheWantedHand) {
    const CardIds wanted{"p13b12", "o01a13", "p12b11"};
    SysContainer deck = createDoubleDeck();
    deck.preparePlayerHand(wanted, 4, 1);
    // Dealing starts at the top, index 103. With four players the hand at offset 1 gets 103 - 1 =
    // 102, then every fourth card down: 98 and 94.
    EXPECT_EQ((CardIds{deck.getCardsId()[102], deck.getCardsId()[98], deck.getCardsId()[94]}), wanted);
    EXPECT_TRUE(std::ranges::is_permutation(deck.getCards(), createDoubleDeck().getCards()));
    EXPECT_THROW(containerOf({"c03a"}).preparePlayerHand({"c04a"}, 1, 0), std::invalid_argument);
}

} // namespace
} // namespace kelmora
