/*
 * Checks how Buraco melds are laid out, scored and read, with cards written as short texts that
 * cards() turns into lists. expectGroup hands one group to sortGroup in shuffled order and in two
 * parts, so the result must depend on the cards alone and not on how they arrive. The layout and
 * refusal tables pin single cases, while fitsOnPlaces restates the rule on its own so that every
 * subset of a pool can be held against it. The later tests cover canastra classes, points and the
 * helpers for card lists.
 */
#include "mobile/buraco/system/CardLists.h"
#include "mobile/buraco/system/MeldOrder.h"
#include "platform/time/RandomSource.h"
#include "support/wire/CardText.h"

#include <gtest/gtest.h>

namespace kelmora::buraco {
namespace {

using test::cards;

/// Each group is tried in several orders, split anywhere between the two lists.
void expectGroup(const char* text, const std::optional<Cards>& expected) {
    // The fixed seed brings a failing order up again on the next run.
    RandomSource random(1);
    Cards group = cards(text);
    // Split 0 leaves the first list empty and the last split the second one, so both edges are
    // tried, each with a new order.
    for (std::size_t split = 0; split <= group.size(); ++split) {
        random.shuffle(group);
        EXPECT_EQ(sortGroup(CardSpan(group).first(split), CardSpan(group).subspan(split)), expected) << text;
    }
}

// The text is input and expected layout at once. A wild fills a gap, as in c4 e2 c6 c7; without a
// gap, e2 c3-5 has it in front and c1-3 e2, where an ace comes first, behind.
TEST(SortGroup, LaysMeldsOutInThisOrder) {
    for (const char* run : {"c3-5",
                            "c1-3",
                            "c12 c13 c1",
                            "c4 e2 c6 c7",
                            "e2 c3-5",
                            "c1-3 e2",
                            "e2 c2 c3",
                            "c1 e2 c3 c4",
                            "c2-5",
                            "c4 c2 c6 c7",
                            "c2 c5-7",
                            "c3 c2 c5",
                            "c2b c3-5 c2",
                            "c1 c2b c3 c2",
                            "c2 c3 c2b c5",
                            "c2 e2 c4-6",
                            "c11 c12 e2 c1",
                            "c11 c12 c2 c1",
                            "c2 c13 c1",
                            "c11 e2 c13 c1",
                            "e2 c3-13 c1",
                            "c1-13 e2",
                            "c1b c2-13 c1",
                            "c1b c2-6 e2 c8-13 c1",
                            "c1b c2b c3-12 c2 c1",
                            "p2 o10-13 o1",
                            "e2b e12 e13 e1b",
                            "p2 p9-13 p1",
                            "p3 p4b p2 p6"})
        expectGroup(run, cards(run));
}

// One wild closes one gap at most: c10 c12 c1 c2 lacks both 11 and 13, so the c2 is not enough.
TEST(SortGroup, RefusesWhatIsNoMeld) {
    for (const char* group : {"c1 c1b c3-13 e2", "c1 c1b c2-12", "c4 c8 e2", "c4 c6 c8 e2", "c3 c5 c7 e2 o2",
                              "c5 c6 c2 c2b e2", "c3 c3b c4", "c3 c4 c4b", "c3 c4 o5", "c1-3 c13", "c10 c12 c1 c2",
                              "e2 c2 c5", "o5 o6 o2 p2", "c3 c4", "c1-13 c1b e2", "e4-11 e13"})
        expectGroup(group, std::nullopt);
}

/// The rule itself: the cards stand on consecutive places from 1 to 14, with at most one wild.
bool fitsOnPlaces(const Cards& group) {
    const int size = static_cast<int>(group.size());
    // The last place is first + size - 1, so this bound keeps it at 14, where the ace stands after
    // the king.
    for (int first = 1; first + size <= 15; ++first) {
        SysContainer left(group);
        for (int place = first; place < first + size; ++place)
            if (const auto card = left.getFirstCard(Suit::Hearts, place == 14 ? 1 : place))
                left.removeCard(*card);
        // There are as many places as cards, so one card left over means that one place found
        // none. For c4 c6 e2 from place 4, c4 and c6 go, place 5 stays open and the remaining e2
        // fills it.
        if (left.isEmpty() || (left.getLenght() == 1 && isCuringa(left.getTopCard())))
            return true;
    }
    return false;
}

TEST(SortGroup, AcceptsExactlyTheGroupsThatFitOnConsecutivePlaces) {
    const Cards pool = cards("c1-13 c1b c2b e2");
    // This group fits places 1 to 14 with e2 for the missing two, yet sortGroup refuses it. It is
    // written in the order of the pool because the comparison with a built group depends on order.
    const Cards theException = cards("c1 c3-13 c1b e2");
    // Sixteen cards give 65536 subsets, with one bit for each card.
    for (unsigned subset = 0; subset < 1u << pool.size(); ++subset) {
        Cards group;
        for (std::size_t i = 0; i < pool.size(); ++i)
            if (subset >> i & 1)
                group.push_back(pool[i]);
        const auto run = sortGroup(group);
        // The size is tested separately because fitsOnPlaces also accepts groups of fewer than
        // three cards, even an empty one.
        EXPECT_EQ(run.has_value(), group.size() >= 3 && group != theException && fitsOnPlaces(group))
            << joinCardIds(group);
        ASSERT_TRUE(!run || std::ranges::is_permutation(*run, group)) << joinCardIds(group);
    }
}

TEST(SortGroup, OnlyARunWithoutAWildIsSequential) {
    EXPECT_TRUE(isSequential(cards("c5 c3 c4")));
    EXPECT_TRUE(isSequential(cards("c1 c12 c13")));
    EXPECT_FALSE(isSequential(cards("c4 c6 c2")));
    EXPECT_FALSE(isSequential(cards("c3 c4 e2")));
    EXPECT_TRUE(isSequential(cards("c3 c4 e2"), false));
}

TEST(Canastras, ClassAndPoints) {
    using enum CanastraState;
    // The columns are bonus and raw points. In the raw points 3 to 7 count 5, a two and 8 to 13
    // count 10 and an ace 15, so c3-8 gives 5 * 5 + 10 = 35.
    const std::tuple<const char*, CanastraState, int, int> cases[] = {
        {"c3-8", NoCanastra, 0, 35},
        {"c3-9", Clean, 200, 45},
        {"c1-7", Clean, 200, 50},
        {"c8-13 c1", Clean, 200, 75},
        {"o3-9 o2b", Clean, 200, 55},
        {"c3-8 e2", DirtyDiffSuit, 100, 45},
        {"c4-9 c2", DirtySameSuit, 100, 50},
        {"o2b o9-13 o1b", DirtySameSuit, 100, 75},
        {"o1-13", Clean, 500, 110},
        {"o1-13 o1b", Clean, 1000, 125},
        {"o3-13 o1b p2", DirtyDiffSuit, 100, 110},
        {"c1-12 c1b c2b", DirtySameSuit, 100, 125},
    };
    for (const auto& [meld, state, bonus, raw] : cases) {
        EXPECT_EQ(getCanastraStateFromASequence(cards(meld)), state) << meld << " is " << getCanastraStateStr(state);
        EXPECT_EQ(getPointsFromCanastras(cards(meld)), bonus) << meld;
        EXPECT_EQ(getRawPointsFromCards(cards(meld)), raw) << meld;
    }
    EXPECT_EQ(getNumCleanCanastras(test::melds({"c3-10", "o1-13", "c3-8 e2"})), 2);
}

TEST(CardTests, TrincasAndWilds) {
    // Suits are not compared here: c5 c6 o7 counts as three in a row.
    for (const char* pile : {"c7 e5 c5 c6", "c1 c12 c13", "c3 c3b c4 c5", "c12 c13 o1 o2", "c5 c6 o7"})
        EXPECT_TRUE(hasTrincaOnSequence(cards(pile))) << pile;
    for (const char* pile : {"", "c4 c3 c9 c8", "o1 o3 o12 o13"})
        EXPECT_FALSE(hasTrincaOnSequence(cards(pile))) << pile;

    EXPECT_TRUE(is123Sequence(cards("c3 c1 c2")));
    EXPECT_FALSE(is123Sequence(cards("c1 e2 c3")));

    // The index counts from zero in the order given. In c2-4 the two stands in its own place, so
    // there is no wild to report.
    const std::pair<const char*, std::optional<std::size_t>> wilds[] = {
        {"c3-5 c2", 3}, {"c2-4", {}}, {"e2 c3 c4", 0}, {"c4-7 c2 c9", 4}, {"c4 c2 c6", {}}};
    for (const auto& [meld, index] : wilds)
        EXPECT_EQ(hasCuringaOnSequenceComplete(cards(meld)), index) << meld;
    EXPECT_EQ(hasCuringaOfSuitOnSequence(cards("c3 c2b e2"), Suit::Spades), 2u);
}

TEST(CardLists, CompareFacesAndReadWildsRoughly) {
    // The first list must be found in the second, and the two copies of a face count as the same
    // card.
    EXPECT_TRUE(containsAll(cards("o5"), cards("o5b o6")));
    EXPECT_FALSE(containsAll(cards("o5b o6"), cards("o5")));
    EXPECT_EQ(getUncontainedCards(cards("c3 c3b o9"), cards("c3b")), cards("o9"));
    // Twos are exempt, so both copies stay.
    EXPECT_EQ(getNoDuplicatedCards(cards("c3 c3b c2 c2b")), cards("c3 c2 c2b"));
    // A wild inside the run becomes the card of the gap; one in front takes the value of its right
    // neighbour, and one at the end is dropped.
    EXPECT_EQ(createSequenceWithoutCuringas(cards("o11b c2b o13b o1")), cards("o11b o12 o13b o1"));
    EXPECT_EQ(createSequenceWithoutCuringas(cards("c2b o5b o6")), cards("o5 o5b o6"));
    EXPECT_EQ(createSequenceWithoutCuringas(cards("o12 o13b c2b")), cards("o12 o13b"));
    EXPECT_EQ(getLastNonCuringaValueFromASequence(cards("c12 c13 c1")), 13);
}

} // namespace
} // namespace kelmora::buraco
