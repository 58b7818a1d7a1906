/*
 * Pins down the rules under the poker table with fixed inputs: which seats a table uses, how cards
 * sort, what a slider position is worth as a raise, and which chips stand for an amount. Nothing
 * here opens a screen, so a failure points at the rule itself.
 */
#include "mobile/poker/PokerRules.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace kelmora::poker {
namespace {

TEST(PokerRules, SeatsFollowTheSizeAndTheUsersChair) {
    EXPECT_EQ(seatsInUse(4, "P3"), (Positions{"A", "C", "E", "G"}));
    EXPECT_EQ(seatsInUse(6, "P7"), (Positions{"A", "C", "D", "E", "G", "H"}));
    EXPECT_EQ(seatsInUse(6, "P4"), allSeats());
    EXPECT_EQ(seatsInUse(5, "P1"), allSeats());
}

TEST(PokerRules, CardsSortByRankWithAcesLast) {
    CardIds hand{"c02a", "p13a", "e01a", "c01b", "o10a", "e10b"};
    std::ranges::sort(hand, orderCard);
    EXPECT_EQ(hand, (CardIds{"c02a", "e10b", "o10a", "p13a", "c01b", "e01a"}));
}

TEST(PokerRules, ARaiseMovesInStepsWithinCashAndCap) {
    const RaiseRange open{30, 20};
    EXPECT_EQ(open.amountAt(1, 1000), 50);
    EXPECT_EQ(open.amountAt(2, 1000), 60);
    // The end of the track is the whole cash, 1005, even though no number of steps of 20 from 30
    // reaches it.
    EXPECT_EQ(open.amountAt(RaiseRange::TRACK, 1005), 1005);
    EXPECT_EQ(open.stepDown(60), 50);
    EXPECT_EQ(open.stepUp(990, 1000), 1000);

    const RaiseRange capped{30, 20, 200};
    EXPECT_EQ(capped.amountAt(RaiseRange::TRACK, 1000), 200);
    EXPECT_EQ(capped.stepUp(190, 1000), 200);
    EXPECT_EQ(capped.distanceOf(200, 1000), RaiseRange::TRACK);

    // Short of the smallest raise, and with no step at all.
    EXPECT_EQ(open.amountAt(100, 40), 50);
    EXPECT_EQ(open.stepUp(50, 40), 40);
    EXPECT_EQ(open.distanceOf(50, 50), 0);
    EXPECT_EQ(RaiseRange{}.amountAt(100, 177), 100);
}

TEST(PokerRules, AnAmountIsDrawnAsUpToThreeStacks) {
    // At most three stacks are drawn: 1234 gives 2x500, 2x100 and 1x25, which is 1225, and the
    // last 9 is not shown.
    const std::pair<Chips, std::vector<ChipStack>> cases[] = {
        {0, {}},
        {-5, {}},
        {1, {{1, 1}}},
        {25, {{5, 5}}},
        {100, {{25, 4}}},
        {101, {{100, 1}, {1, 1}}},
        {1234, {{500, 2}, {100, 2}, {25, 1}}},
    };
    for (const auto& [value, stacks] : cases)
        EXPECT_EQ(chipStacks(value), stacks) << value;
}

} // namespace
} // namespace kelmora::poker
