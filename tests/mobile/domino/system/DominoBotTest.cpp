/*
 * Checks which move a bot picks at each level, how it scores its pieces and what it remembers
 * about the other seats. Each test deals fixed hands through Position, plays some moves through
 * the game, and then questions the driver of a seat or a DominoBot built on the same data. The
 * moves must go through the game, because what the drivers know about passes comes from there.
 */
#include "Position.h"

#include <gtest/gtest.h>

namespace kelmora::domino {
namespace {

using enum BotLevel;

TEST(DominoBot, ChoosesByItsLevel) {
    const DominoMove pass = DominoMove::pass();
    // The last four rows share a line with 2 open on the left, where seat 0 played, and 6 open on
    // the right, where seat 1 played. Seat 2 is the partner of seat 0, so at Hard it prefers 16 on
    // the right, while Medium takes the double 22 on the left.
    const struct {
        const char* what;
        DominoData deal;
        std::vector<DominoMove> before;
        BotLevel level;
        DominoMove choice;
    } cases[] = {
        {"opens with the double six", dealt({"12 66", "", "", ""}, "", true), {}, Easy, right("66")},
        {"opens with the highest code", dealt({"06 12", ""}, "", true), {}, Hard, right("12")},
        {"opens with its first piece", dealt({"33 35 15", ""}), {}, Easy, left("33")},
        {"opens with its commonest numbers", dealt({"33 35 15", ""}), {}, Medium, left("35")},
        {"first piece for either number", dealt({"25 00", "56 23"}), {left("25")}, Easy, right("56")},
        {"left end first", dealt({"25 46 13 23", "56 00"}), {left("25"), right("56")}, Easy, left("23")},
        {"more pips at equal scores", dealt({"25 00", "12 56"}), {left("25")}, Medium, right("56")},
        {"a double first", dealt({"25 00", "56 22"}), {left("25")}, Medium, left("22")},
        {"buys", dealt({"25 00", "33"}, "11"), {left("25")}, Hard, DominoMove::buy()},
        {"passes", dealt({"25 56", "33"}), {left("25")}, Hard, pass},
        {"any end", dealt({"25 00", "56 11", "22 16", "33"}), {left("25"), right("56")}, Medium, left("22")},
        {"the opponents' end", dealt({"25 00", "56 11", "22 16", "33"}), {left("25"), right("56")}, Hard, right("16")},
        {"left when both fit", dealt({"25 00", "56 11", "22 26", "33"}), {left("25"), right("56")}, Hard, left("26")},
        {"its own end if need be",
         dealt({"25 00", "56 11", "22 13", "33"}),
         {left("25"), right("56")},
         Hard,
         left("22")},
    };
    for (const auto& c : cases) {
        Position p(c.deal);
        for (const DominoMove& move : c.before)
            ASSERT_EQ(p.play(move), DominoPlayResult::domino_play_ok) << c.what;
        EXPECT_EQ(p.ais.at(p.data.currentSlot).act(c.level), c.choice) << c.what;
    }
}

// Seat 3 holds 12, 46 and 66 and faces the ends 2 and 6. Both pieces scored start from 2, and 66
// gains 9 for being a double.
TEST(DominoBot, ScoresCountsDoublesAndWhatOthersLack) {
    Position p(dealt({"25 00", "56 11", "33", "12 46 66"}));
    for (const DominoMove& move : {left("25"), right("56"), DominoMove::pass()})
        p.play(move);
    // This is a copy, so the pass added below stays out of the driver's own memory. The lambda
    // holds it by reference and builds a new bot per call, so later scores do see that pass.
    DominoMemory memory = p.ais[3].getDominoMemory();
    const auto score = [&](const char* piece) {
        return DominoBot(p.data, 3, memory).getPiecesScore()[pieces(piece)[0]];
    };
    // Seat 2 has passed on both ends, which costs 6 whoever asks.
    EXPECT_EQ(score("12"), 2 - 6);
    EXPECT_EQ(score("66"), 2 + 9 - 6);
    memory.passed(0, 2, 2);
    EXPECT_EQ(score("12"), 2 - 6 + 6);

    // With fewer pieces than seat 2, a bot favours what the user played; a lone piece counts as both ends.
    Position lone(dealt({"25 00", "56 11", "33 34 44", "12"}));
    lone.play(left("25"));
    EXPECT_EQ(DominoBot(lone.data, 1, DominoMemory()).getPiecesScore()[pieces("56")[0]], 2 + 3 + 3);
}

TEST(DominoMemory, EverySeatRemembersPassesUntilTheNextMatch) {
    Position p(dealt({"25 56", "33"}));
    p.play(left("25"));
    // Seat 1 holds just 33, which fits neither 2 nor 5, and both gaps are already known before its
    // pass is played.
    const DominoMemory& memory = p.ais[0].getDominoMemory();
    EXPECT_TRUE(memory.playerWillPass(1, 2) && memory.playerWillPass(1, 5));
    EXPECT_FALSE(memory.playerWillPass(1, 3) || memory.playerWillPass(0, 2));
    p.play(DominoMove::pass());
    // This empties the hand of seat 0 and so ends the match, which lets the next one start.
    p.play(right("56"));
    p.game.startMatch();
    EXPECT_FALSE(memory.playerWillPass(1, 2));

    // Seven pieces carry a 4, and a line with 4 at both ends counts as closed once the seventh has
    // been played, not before.
    DominoMemory fours;
    for (const PieceId piece : pieces("44 04 14 24 34 45 46")) {
        EXPECT_FALSE(fours.isGameClosed(4, 4));
        fours.piecePlayed(p.data.getPiece(piece));
    }
    EXPECT_TRUE(fours.isGameClosed(4, 4));
}

} // namespace
} // namespace kelmora::domino
