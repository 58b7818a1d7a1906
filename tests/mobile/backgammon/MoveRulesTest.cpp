/*
 * Checks the marks, hop lists, tile suggestions and screen coordinates of the mobile backgammon
 * board against positions worked out by hand. Boards are written as maps of pip distances, which
 * boardOf turns into tile counts for either playing direction, and describe flattens the found
 * targets into one string, so a case compares labels, order and kind at once.
 */
#include "mobile/backgammon/MoveRules.h"

#include "mobile/backgammon/BoardGeometry.h"

#include <gtest/gtest.h>
#include <map>

namespace kelmora::backgammon {
namespace {

/// Pieces by their distance from the user's tray; the opponent's are negative.
using Stacks = std::map<int, int>;

BoardCounts boardOf(const Stacks& stacks, bool downwards = true) {
    BoardCounts board{.downwards = downwards};
    // The sign picks the side and abs then drops it: {8, -1} puts one opposing piece eight pips
    // from the user's tray.
    for (const auto& [pips, count] : stacks)
        (count > 0 ? board.own : board.opposing).at(board.pips(pips)) = std::abs(count);
    return board;
}

TurnDice roll(int first, int second) {
    return {{{{first}, {second}}}};
}

/// "*" follows a hit and "!" an invalid target; a hidden mark is left out.
std::string describe(const std::vector<Target>& targets) {
    std::string text;
    for (const Target& target : targets)
        if (target.shown)
            text += target.label + std::array{" ", "* ", "! "}.at(static_cast<int>(target.kind));
    return text;
}

// In the first case 13 - 5 = 8 holds a single opponent, hence "5*". In the second 11 is blocked,
// but 13 - 5 - 2 = 6 can be reached through 8; in the third both ways are blocked, so the sum is
// invalid too. While a piece waits on 25, moves from 13 are invalid.
TEST(BackgammonMoveRules, MarksEachPlayOfTheDiceInBothDirections) {
    const struct {
        Stacks stacks;
        TurnDice dice;
        int from;
        const char* marks;
    } cases[]{
        {{{13, 1}, {8, -1}}, roll(5, 2), 13, "2 5* 2+5 "},
        {{{13, 1}, {11, -2}}, roll(5, 2), 13, "2! 5 2+5 "},
        {{{13, 1}, {11, -2}, {8, -2}}, roll(5, 2), 13, "2! 5! 2+5! "},
        {{{13, 1}, {7, -2}}, roll(3, 3), 13, "3 3x2! 3x3! 3x4! "},
        {{{13, 1}}, {{{{3, true, false}, {3}}}}, 13, "3 3x2 3x3 "},
        {{{13, 1}}, {{{{5, true, true}, {2}}}}, 13, "2 "},
        {{{25, 1}}, roll(1, 2), 25, "1 2 1+2 "},
        {{{25, 2}}, roll(1, 2), 25, "1 2 1+2! "},
        {{{25, 1}, {13, 1}}, roll(1, 2), 13, "1! 2! 1+2! "},
        {{{2, 1}, {4, 1}}, roll(5, 6), 2, "5! "},
        {{{2, 1}}, roll(5, 6), 2, "5 "},
        {{{2, 1}, {7, 1}}, roll(1, 2), 2, "1 2! "},
        {{{4, 1}}, roll(3, 2), 4, "2 3 2+3! "},
        {{{4, 1}, {0, -2}}, roll(2, 2), 4, "2 2x2 "},
    };
    for (const bool downwards : {true, false})
        for (const auto& each : cases) {
            const BoardCounts board = boardOf(each.stacks, downwards);
            // The start goes through the same conversion as the stacks, so one expected string
            // serves both directions.
            EXPECT_EQ(describe(findTargets(board, each.dice, board.pips(each.from))), each.marks) << downwards;
        }
}

TEST(BackgammonMoveRules, ACompoundPlayGoesRoundABlockedPoint) {
    EXPECT_EQ(hopsTo(findTargets(boardOf({{13, 1}}), roll(5, 2), 13), 2, false), (std::vector{11, 6}));
    EXPECT_EQ(hopsTo(findTargets(boardOf({{13, 1}, {11, -2}}), roll(5, 2), 13), 2, false), (std::vector{8, 6}));
    EXPECT_EQ(hopsTo(findTargets(boardOf({{13, 1}}), roll(3, 3), 13), 2, true), (std::vector{10, 7, 4}));
}

TEST(BackgammonMoveRules, SuggestsByPriority) {
    // The six is spent, which leaves a step of one.
    const TurnDice one{{{{1}, {6, true, true}}}};
    EXPECT_EQ(suggestTile(boardOf({{20, 1}, {10, 1}}), one, {}), 20);
    EXPECT_EQ(suggestTile(boardOf({{20, 1}, {10, 1}}), one, 10), 10);
    // 15 - 1 = 14 joins the user's own stack, and that outranks the tile passed as the preference.
    EXPECT_EQ(suggestTile(boardOf({{20, 1}, {15, 1}, {14, 2}, {10, 1}}), one, 10), 15);
    EXPECT_EQ(suggestTile(boardOf({{15, 1}, {14, 2}, {10, 1}, {9, 1}}), one, {}), 10);
    EXPECT_EQ(suggestTile(boardOf({{10, 1}, {9, 1}, {8, -1}}), one, {}), 9);
    // 1 - 1 = 0 takes a piece off, which is preferred to the hit from 5 on 4.
    EXPECT_EQ(suggestTile(boardOf({{5, 1}, {4, -1}, {1, 1}}), one, {}), 1);
    EXPECT_EQ(suggestTile(boardOf({{25, 1}, {9, 1}, {8, -1}}), one, {}), 25);
    EXPECT_EQ(suggestTile(boardOf({{25, 1}, {24, -2}, {9, 1}}), one, {}), std::nullopt);
}

TEST(BackgammonGeometry, StacksPyramidsAndFacesPointsAcrossTheBoard) {
    const BoardGeometry board{
        {{{0, 10}, {0, 150}, {0, 400}, {0, 540}, {100, 50}, {350, 250}, {450, 350}, {700, 550}, {800, 0}}}};
    EXPECT_EQ(board.onTile(1, 0), (Point{700, 550}));
    EXPECT_EQ(board.onTile(24, 4), (Point{700, 250}));
    // A layer of five takes indexes 0 to 4 at 50 apart; index 5 starts the next layer half a piece
    // further in, 550 - 25 = 525.
    EXPECT_EQ(board.onTile(7, 5), (Point{350, 525}));
    EXPECT_EQ(board.onTile(13, 14), (Point{100, 150}));
    EXPECT_EQ(board.onTile(0, 0), (Point{400, 560}));
    EXPECT_EQ(board.onTile(25, 9), (Point{400, 90}));
    EXPECT_EQ(board.inTray(Side::South, 1), (Point{800, 530}));
    EXPECT_EQ(board.inTray(Side::North, 14), (Point{800, 150}));
}

} // namespace
} // namespace kelmora::backgammon
