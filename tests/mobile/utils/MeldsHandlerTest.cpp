/*
 * Drives the static functions of MeldsHandler with tables of hands, from the test of a single run
 * or set up to the choice of melds for a whole hand. Hands and expected melds are written as card
 * names separated by blanks, which two helpers turn into the lists the functions take. Which cards
 * are jokers is told by a separate list, not by the name of a card. The last test checks the
 * combination generator by itself.
 */
#include "mobile/utils/MeldsHandler.h"

#include "mobile/utils/CombinationGenerator.h"

#include <gtest/gtest.h>

#include <iterator>
#include <sstream>

namespace kelmora {
namespace {

using Cards = MeldsHandler::Cards;
using Melds = MeldsHandler::Melds;

// Splits at white space. The empty braces make the end-of-stream iterator, so the list ends where
// the words run out.
Cards cards(const std::string& ids) {
    std::istringstream words(ids);
    return {std::istream_iterator<std::string>(words), {}};
}

Melds meldsOf(std::initializer_list<const char*> melds) {
    Melds result;
    for (const char* meld : melds)
        result.push_back(cards(meld));
    return result;
}

TEST(MeldsHandler, TestsAndOrdersRuns) {
    // The ace c01a13 may close a run after c13a12 or open one before c02a01, but c13a12 c01a13
    // c02a01, with the ace in the middle, is refused. A second six, c06b05 beside c06a05, spoils a
    // run as well.
    const struct {
        const char *list, *jokers;
        const char* ordered; // Null when the cards are no run.
    } cases[] = {
        {"c05a04 c07a06 o08a07", "o08a07", "c05a04 o08a07 c07a06"},
        {"c01a13 c12a11 c13a12", "", "c12a11 c13a12 c01a13"},
        {"c01a13 c02a01 c03a02", "", "c01a13 c02a01 c03a02"},
        {"c01a13 c12a11 o08a07", "o08a07", "c12a11 o08a07 c01a13"},
        {"c05a04 c06a05 o08a07", "o08a07", "c05a04 c06a05 o08a07"},
        {"c05a04 c07a06 c06a05", "c06a05", "c05a04 c07a06 c06a05"},
        {"c05a04 c07a06 c09a08 c06a05 o06a05", "c06a05 o06a05", "c05a04 c07a06 c09a08 o06a05 c06a05"},
        {"c13a12 c01a13 c02a01", "", nullptr},
        {"c05a04 c06a05 c07a06 c06b05", "", nullptr},
        {"c05a04 c06a05 o08a07 o09a08", "o08a07 o09a08", nullptr},
        {"c03a02 c05a04 c07a06 o08a07 o08b07", "o08a07 o08b07", nullptr},
        {"c05a04 c06a05", "", nullptr},
    };
    for (const auto& c : cases) {
        // isValidSeq puts the run in order inside the list it is given, so the list needs a name
        // to be looked at afterwards.
        Cards list = cards(c.list);
        EXPECT_EQ(MeldsHandler::isValidSeq(list, cards(c.jokers), 'c'), c.ordered != nullptr) << c.list;
        // A refused list must come back in the order it had.
        EXPECT_EQ(list, cards(c.ordered ? c.ordered : c.list));
    }
}

TEST(MeldsHandler, TestsSets) {
    const Cards jokers = cards("o08a07 c08a07");
    // maxSuits counts suits, not cards: c, o, p and p again pass with 3, while c, o, p and e need
    // 4. The repeated p passes only when doubled cards are allowed. Two jokers in one set are
    // refused, and so is a pair of one suit filled up by a joker.
    const struct {
        const char* list;
        bool usingDoubled;
        int maxSuits;
        bool isSet;
    } cases[] = {
        {"c07a06 o07a06 p07a06 e07a06", true, 3, false}, {"c07a06 o07a06 p07a06 e07a06", true, 4, true},
        {"c07a06 o07a06 p07a06 p07b06", true, 3, true},  {"c07a06 o07a06 p07a06 p07b06", false, 3, false},
        {"c07a06 o08a07 o07a06", true, 3, true},         {"c07a06 o08a07 o07a06 c08a07", true, 3, false},
        {"c07a06 c07b06 o08a07", true, 3, false},        {"c07a06 o07a06 p09a08", true, 3, false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MeldsHandler::isTOK(cards(c.list), jokers, c.usingDoubled, 3, c.maxSuits), c.isSet) << c.list;
}

TEST(MeldsHandler, ListsCandidatesShortestFirst) {
    // Three sevens and a joker give one natural set, three pairs with the joker and one set of
    // four. The sevens come out in suit order although the hand starts with p, the joker stands
    // last, and e02a01 fits nowhere.
    EXPECT_EQ(MeldsHandler::getTOKs(cards("p07a06 c07a06 e02a01 o07a06"), cards("o08a07"), 3, 3),
              meldsOf({"c07a06 o07a06 p07a06", "c07a06 o07a06 o08a07", "c07a06 p07a06 o08a07", "o07a06 p07a06 o08a07",
                       "c07a06 o07a06 p07a06 o08a07"}));
    // The one joker cannot serve both melds.
    EXPECT_EQ(MeldsHandler::getAllPossibleMelds(cards("c07a06 o07a06 e02a01 e03a02"), cards("o11a10"), 3, 3),
              (std::vector{meldsOf({"c07a06 o07a06 o11a10"}), meldsOf({"e02a01 e03a02 o11a10"})}));
}

TEST(MeldsHandler, BestMeldsPreferAHandOnGoodToALargerOne) {
    // In the second hand p05 to p09 and the three tens would hold eight cards, yet the best melds
    // are two runs of three. In the third, four twos and o03 to o07 would hold nine. A hand
    // without a meld gives an empty list and a count of 0.
    const struct {
        const char* hand;
        Melds best;
        std::size_t largest;
    } cases[] = {
        {"c07a06 o07a06 p07a06 p07b06 o08a07 o09a08 o10a09 e11a10 e13a12",
         meldsOf({"c07a06 o07a06 p07a06 p07b06", "o08a07 o09a08 o10a09"}), 7},
        {"p05a04 p06a05 p07a06 o08a07 p08a07 p09a08 e10b09 o10b09 p10b09",
         meldsOf({"p05a04 p06a05 p07a06", "p08a07 p09a08 p10b09"}), 8},
        {"c02a01 c02b01 e02a01 o02b01 o03b02 e04a03 o04b03 o05a04 o06a05 o07a06",
         meldsOf({"o02b01 o03b02 o04b03", "o05a04 o06a05 o07a06"}), 9},
        {"c02a01 e05a04 o09a08", {}, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(MeldsHandler::getBestMelds(cards(c.hand), {}, 3, 3), c.best);
        // Only the number of cards is compared, so the test does not fix which melds make up the
        // largest choice.
        std::size_t held = 0;
        for (const Cards& meld : MeldsHandler::getLargestMelds(cards(c.hand), {}, 3, 3))
            held += meld.size();
        EXPECT_EQ(held, c.largest) << c.hand;
    }
}

TEST(MeldsHandler, FindsMeldsAmongNeighbours) {
    // The first two rows hold the same nine cards. Once the sevens lie apart, only the run of
    // neighbours is found. Melds may overlap: in c02 to c10 they start three cards apart, at c02,
    // c05 and c08, and the first ends after seven cards. A joker is moved into the gap it fills.
    const struct {
        const char* hand;
        Melds found;
    } cases[] = {
        {"c07a06 o07a06 p07a06 p07b06 o08a07 o09a08 o10a09 e11a10 e13a12",
         meldsOf({"c07a06 o07a06 p07a06 p07b06", "o08a07 o09a08 o10a09"})},
        {"c07a06 e11a10 e13a12 o07a06 o08a07 o09a08 o10a09 p07a06 p07b06", meldsOf({"o07a06 o08a07 o09a08 o10a09"})},
        {"c02 c03 c04 c05 c06 c07", meldsOf({"c02 c03 c04 c05 c06 c07", "c05 c06 c07"})},
        {"c02 c03 c04 c05 c06 c07 c08 c09 c10",
         meldsOf({"c02 c03 c04 c05 c06 c07 c08", "c05 c06 c07 c08 c09 c10", "c08 c09 c10"})},
        {"x00 c05 c07", meldsOf({"c05 x00 c07"})},
        {"x00", {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MeldsHandler::getMeldsInHandOrder(cards(c.hand), {"x00"}), c.found) << c.hand;
}

TEST(CombinationGenerator, EnumeratesInLexicographicOrder) {
    using Lists = std::vector<std::vector<int>>;
    // Sizes run from 3 to 4, the smaller first.
    EXPECT_EQ(CombinationGenerator::compute(std::vector{1, 2, 3, 4}, 3, 4),
              (Lists{{1, 2, 3}, {1, 2, 4}, {1, 3, 4}, {2, 3, 4}, {1, 2, 3, 4}}));
    // With fewer items than the smallest size, the whole list is the one result, even though the
    // callback returns false.
    EXPECT_EQ(CombinationGenerator::compute(std::vector{7}, 3, 4, [](auto&) { return false; }), Lists{{7}});
    // 40 * 39 * 38 * 37 * 36 / 120 = 658008.
    EXPECT_EQ(CombinationGenerator(40, 5).getTotal(), 658008U);
    EXPECT_THROW(CombinationGenerator(2, 3), std::invalid_argument);
}

} // namespace
} // namespace kelmora
