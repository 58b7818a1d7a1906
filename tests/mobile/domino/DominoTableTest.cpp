/*
 * Pins where DominoTable puts each tile, how it is rotated and which number it leaves open at an
 * end. Play goes in two steps: addPiece lays the tile, then reorganizeTable, given the same side,
 * fits the line to the board and returns true if it had to change it. Sides are 0 for left and 1
 * for right, so 1 - side names the opposite end.
 */
#include "mobile/domino/DominoTable.h"

#include <gtest/gtest.h>

namespace kelmora::domino {
namespace {

Tile tile(const char* id) {
    return Tile::parse(id).value();
}

/// All 28 tiles, each joining the one before.
constexpr std::array CHAIN{"66", "06", "00", "01", "11", "12", "22", "23", "33", "34", "44", "45", "55", "56",
                           "16", "13", "35", "05", "02", "24", "46", "26", "25", "15", "14", "04", "03", "36"};

// Centres of two lengthwise tiles are 94 apart, but 69 when one of them is a double lying across:
// 66 is at x 568, 56 at 637 and 15 at 731. A turn moves both axes, as from 24 at (919, 265) to 34
// at (939, 196), which is 20 along and 69 up.
TEST(DominoTable, RunsOutTurnsTwiceAndLaysDoublesAcross) {
    const struct {
        const char* id;
        int side, x, y, rotation, freeNumber;
    } plays[] = {
        {"66", -1, 568, 265, 0, 6},  {"56", 1, 637, 265, 90, 5},  {"15", 1, 731, 265, 90, 1},
        {"12", 1, 825, 265, -90, 2}, {"24", 1, 919, 265, -90, 4}, {"34", 1, 939, 196, 0, 3},
        {"33", 1, 939, 127, 90, 3},  {"23", 1, 845, 127, -90, 2}, {"02", 1, 751, 127, -90, 0},
        {"00", 1, 682, 127, 0, 0},   {"46", 0, 499, 265, -90, 4}, {"45", 0, 405, 265, 90, 5},
        {"35", 0, 311, 265, -90, 3}, {"13", 0, 217, 265, -90, 1}, {"11", 0, 197, 334, 0, 1},
        {"16", 0, 197, 428, 0, 6},   {"26", 0, 266, 448, 90, 2},  {"22", 0, 335, 448, 0, 2},
    };
    DominoTable line;
    for (const auto& play : plays) {
        SCOPED_TRACE(play.id);
        const PlacedTile expected{tile(play.id), play.x, play.y, play.rotation};
        // The preview is asked for first and has to match the real placement, so it must not alter
        // the line.
        EXPECT_EQ(line.getNextPosition(expected.tile, play.side), expected);
        EXPECT_EQ(line.addPiece(expected.tile, play.side), expected);
        EXPECT_EQ(line.getLastPieceFreeNumber(play.side), play.freeNumber);
        EXPECT_FALSE(line.reorganizeTable(play.side));
    }
}

TEST(DominoTable, ALoneTileShowsItsFirstNumberOnTheLeft) {
    DominoTable line;
    EXPECT_EQ(line.addPiece(tile("35"), RIGHT_SIDE).rotation, 270);
    EXPECT_EQ(line.getLastPieceFreeNumber(LEFT_SIDE), 3);
    EXPECT_EQ(line.getLastPieceFreeNumber(RIGHT_SIDE), 5);
    EXPECT_TRUE(line.removePiece(tile("35")));
    EXPECT_TRUE(line.isEmpty());
}

TEST(DominoTable, AnUndonePlayLeavesNoTurnBehindAndNeverComesBack) {
    DominoTable undone;
    DominoTable plain;
    for (const char* id : CHAIN) {
        // The trial tile is the last of the chain, so the trial is skipped when that tile's own
        // turn comes. It is laid whether or not it matches the open number.
        if (!undone.isEmpty() && id != CHAIN.back()) {
            undone.addPiece(tile("36"), RIGHT_SIDE);
            ASSERT_TRUE(undone.removePiece(tile("36")));
        }
        for (DominoTable* line : {&undone, &plain}) {
            line->addPiece(tile(id), RIGHT_SIDE);
            line->reorganizeTable(RIGHT_SIDE);
        }
        ASSERT_EQ(undone.getPieces(), plain.getPieces()) << id;
    }
    // By now 33 has neighbours on both sides, and a tile inside the line cannot be taken back.
    EXPECT_FALSE(undone.removePiece(tile("33")));
}

TEST(DominoTable, AnEndThatComesBackTooFarShrinksOrShiftsTheLine) {
    int shifts = 0;
    for (const int side : {LEFT_SIDE, RIGHT_SIDE}) {
        DominoTable line;
        for (const char* id : CHAIN) {
            SCOPED_TRACE(std::to_string(side) + " " + id);
            line.addPiece(tile(id), side);
            const double scale = line.pieceScale();
            // With every tile going to one side, the last piece at the other end stays the opening
            // tile. Its x therefore tells a shift of the line from a shrink in place.
            const int openingX = line.getLastPiece(1 - side).x;
            if (!line.reorganizeTable(side))
                continue;
            const int moved = line.getLastPiece(1 - side).x - openingX;
            if (moved == 0) {
                EXPECT_DOUBLE_EQ(line.pieceScale(), scale * 0.9);
            } else {
                ++shifts;
                // Away from the end's first turn, so that its first stretch takes more tiles.
                EXPECT_NEAR(moved, (side == LEFT_SIDE ? 100 : -100) * line.pieceScale(), 1);
            }
            for (const PlacedTile& placed : line.getPieces())
                EXPECT_TRUE((Rect{0, 0, 1137, 500}.contains(placed.position())));
        }
        EXPECT_LT(line.pieceScale(), 1);
    }
    EXPECT_GT(shifts, 0);
}

TEST(DominoTile, OnlyTheIdsOfTheSetAreTiles) {
    for (const char* id : {"", "6", "666", "53", "07", "-1", "ab"})
        EXPECT_FALSE(Tile::parse(id)) << id;
}

} // namespace
} // namespace kelmora::domino
