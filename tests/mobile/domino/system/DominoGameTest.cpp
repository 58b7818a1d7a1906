/*
 * Covers the rules of the match: who opens, what fits, what is refused, and how buying, blocking
 * and scoring work. Moves go in through Position::play, which acts for whichever seat is on turn,
 * and results are read from the returned code, the live data and the string of event names. A
 * finished match stays finished until startMatch is called, so the tests that look at the next
 * match call it themselves.
 */
#include "Position.h"

#include <gmock/gmock.h>

namespace kelmora::domino {
namespace {

using enum DominoPlayResult;
using testing::EndsWith;

TEST(DominoUtils, ConvertsPiecesAndSides) {
    const DominoData data(4);
    // Ids count the pieces in rising order with the smaller number first: 00 to 06 take 0 to 6, 11
    // to 16 take 7 to 12, and so on up to 66 at 27.
    for (const auto& [tableId, id] : {std::pair("00", 0), {"05", 5}, {"11", 7}, {"36", 21}, {"66", 27}}) {
        EXPECT_EQ(idKelMobileToOstrevan(data, tableId), id);
        EXPECT_EQ(idOstrevanToKelMobile(data, id), tableId);
    }
    EXPECT_EQ(sideKelMobileToSideOstrevan("0"), Side::Left);
    EXPECT_THROW(sideKelMobileToSideOstrevan("2"), std::invalid_argument);
    EXPECT_THROW(idKelMobileToOstrevan(data, "52"), std::invalid_argument);
    EXPECT_THROW(idKelMobileToOstrevan(data, ""), std::invalid_argument);
    EXPECT_THROW(data.getPiece(0).getFreeNumber(), std::logic_error);
}

TEST(DominoGame, TheGreatestPieceOpensTheFirstMatch) {
    for (const int seats : {2, 4}) {
        for (std::uint64_t seed = 1; seed <= 20; ++seed) {
            Position p(DominoData(seats), seed);
            p.game.start();
            const int opener = p.data.currentSlot;
            const PieceData& greatest = getGreaterPiece(p.data, opener);
            // Each seat gets 7 of the 28 pieces, which leaves 14 with two seats and none with
            // four. With everything dealt somebody must hold 66, hence the bound of 65.
            EXPECT_EQ(std::ssize(p.data.deck), seats == 2 ? 14 : 0);
            EXPECT_GT(greatest.value, seats == 2 ? getGreaterPiece(p.data, 1 - opener).value : 65);
            for (const PieceId piece : p.data.hand(opener))
                EXPECT_EQ(isValidPlay(p.data, opener, piece, Side::Left), piece == greatest.id);
            EXPECT_THROW(p.game.start(), std::logic_error);
        }
    }
    // A double outranks a piece that is not one, so 55 beats 56. Otherwise the two digits are read
    // as a number, so 23 beats 16 although it has fewer pips.
    EXPECT_EQ(getGreaterPiece(dealt({"11 56 55", ""}), 0).value, 55);
    EXPECT_EQ(getGreaterPiece(dealt({"16 23", ""}), 0).value, 23);
}

TEST(DominoGame, ALonePieceTakesEachNumberAtItsOwnEnd) {
    const struct {
        const char *lone, *piece;
        bool fitsLeft, fitsRight;
    } cases[] = {{"25", "56", false, true},
                 {"25", "12", true, false},
                 {"25", "22", true, false},
                 {"44", "14", true, true},
                 {"25", "13", false, false}};
    for (const auto& c : cases) {
        for (const auto& [move, fits] : {std::pair(left(c.piece), c.fitsLeft), {right(c.piece), c.fitsRight}}) {
            // The spare 00 and 33 keep both hands from running empty, since playing the last piece
            // would end the match.
            Position p(dealt({std::string(c.lone) + " 00", std::string(c.piece) + " 33"}));
            p.play(left(c.lone));
            EXPECT_EQ(p.play(move), fits ? domino_play_ok : domino_piece_doesnt_combine) << c.lone << c.piece;
        }
    }
}

TEST(DominoGame, RefusesWithoutChangingAnything) {
    Position p(dealt({"25 00", "56 33"}, "11"));
    EXPECT_EQ(p.play(DominoMove::pass()), domino_cannot_pass);
    EXPECT_EQ(p.play(DominoMove::buy()), domino_cannot_buy);
    EXPECT_EQ(p.play(left("56")), domino_piece_not_in_hands);
    EXPECT_EQ(p.game.playPredefined(1, left("56")), domino_not_your_turn);
    p.play(left("25"));
    // Seat 1 could play 56 on the 5, so it may neither pass nor buy, even with a piece in the
    // boneyard.
    EXPECT_EQ(p.play(DominoMove::pass()), domino_cannot_pass);
    EXPECT_EQ(p.play(DominoMove::buy()), domino_cannot_buy);
    EXPECT_EQ(p.events, "slotPlayed slotTurn ");
    // With four seats, asking to buy is an error that throws, not a refusal code.
    EXPECT_THROW(Position(dealt({"00", "11", "22", "33"})).play(DominoMove::buy()), std::logic_error);
}

TEST(DominoGame, ABuyTakesTheFirstPieceAndKeepsTheTurn) {
    Position p(dealt({"25 00", "33"}, "11 44"));
    p.play(left("25"));
    // Neither 00 nor 33 fits 2 or 5, yet the match is not stopped while pieces can still be
    // bought.
    EXPECT_FALSE(p.game.dominoStopped());
    EXPECT_EQ(p.play(DominoMove::buy()), domino_play_ok);
    EXPECT_EQ(p.data.hand(1), pieces("33 11"));
    EXPECT_EQ(p.play(DominoMove::buy()), domino_play_ok);
    EXPECT_EQ(p.play(DominoMove::buy()), domino_cannot_buy);
    EXPECT_EQ(p.data.currentSlot, 1);
    EXPECT_TRUE(p.game.dominoStopped());
}

TEST(DominoGame, ABlockedMatchGoesToTheFewerPips) {
    // The side with fewer pips scores the other side's total. In the first row seats 0 and 2 hold
    // 10 + 12 = 22 and seats 1 and 3 hold 9 + 15 = 24, so the first team gets 24. The last row
    // ties at 22 and nobody scores.
    const struct {
        std::vector<std::string> hands;
        const char* totals;
    } cases[] = {{{"00 46", "45", "66", "56 13"}, "24:0"},
                 {{"00 46", "11", "66", "13"}, "0:22"},
                 {{"00 46", "55", "66", "15 24"}, "0:0"}};
    for (const auto& c : cases) {
        Position p(dealt(c.hands));
        p.play(left("00"));
        p.play(DominoMove::pass());
        EXPECT_EQ(p.events, "slotPlayed slotTurn jogoTrancado matchEnded " + std::string(c.totals) + " ");
        EXPECT_EQ(p.play(DominoMove::pass()), domino_not_your_turn);
        p.game.startMatch();
        // The opening passes to the next seat, whichever side won the match.
        EXPECT_EQ(p.data.currentSlot, 1);
    }
}

TEST(DominoGame, EndsAtFiftyPointsCountingTheOpponentsOnly) {
    // Seat 0 goes out and scores 02 and 12, 2 + 3 = 5 pips; the 66 of its partner does not count.
    // From 44 that gives 49 and a new match, while from 45 it reaches 50, after which startMatch
    // starts nothing.
    for (const auto& [before, ending] : {std::pair(44, "matchEnded 49:0 "), {45, "matchEnded 50:0 gameEnded "}}) {
        DominoData data = dealt({"00", "02", "66", "12"});
        data.teams[0].score = before;
        Position p(data);
        p.play(left("00"));
        p.game.startMatch();
        EXPECT_THAT(p.events, EndsWith(ending + std::string(p.data.ended ? "" : "matchStarted ")));
    }
}

} // namespace
} // namespace kelmora::domino
