/*
 * Checks the rules of the Parchis board without a screen: translation between server ids and the
 * user's view, roads and barriers, captures, piece suggestions and drawing positions. Each seat
 * sees the board turned so that its own start is tile 5 and its corridor runs from 93 to the goal
 * at 100. The board tests place pieces directly and ask for a path, a permission or a piece.
 */
#include "mobile/parchis/ServerFrame.h"
#include "mobile/parchis/TileGeometry.h"

#include <gtest/gtest.h>

namespace kelmora::parchis {
namespace {

using Tiles = std::vector<int>;

/// The user's pieces stand on these tiles.
ParchisBoard boardWith(const Tiles& tiles) {
    // A piece's number is its index in the list, and HOME entries are not placed. Pieces already
    // on the tile are read first and placed again with the new one, so {68, 94, 94} makes a pair
    // on 94.
    ParchisBoard board;
    for (int number = 0; number < std::ssize(tiles); ++number)
        if (tiles[number] != HOME) {
            auto pieces = board.on(tiles[number]);
            pieces.push_back({USER, number});
            board.place(pieces, tiles[number]);
        }
    return board;
}

TEST(ParchisServerFrame, TurnsIdsBothWays) {
    // For P2 a shared tile is the server's number minus 51, with 68 added when the result is below
    // 1: 56 becomes 5 and 51 becomes 68.
    const struct {
        const char* me;
        const char* id;
        int tile;
    } cases[]{{"P1", "68h", 100}, {"P1", "12", 12}, {"P9", "17a", 69}, {"P2", "51c", 95}, {"P2", "56", 5},
              {"P2", "60", 9},    {"P2", "51", 68}, {"P3", "34a", 93}, {"P4", "22", 5},   {"P4", "17h", 100}};
    for (const auto& [me, id, tile] : cases) {
        EXPECT_EQ(ServerFrame(me).translateTileId(id), tile) << me << ' ' << id;
        EXPECT_EQ(ServerFrame(me).translateTileIdForServer(tile), id) << me;
    }
    const ServerFrame yellow("P2");
    EXPECT_EQ(yellow.translatePieceId("P13"), (PieceId{3, 2}));
    EXPECT_EQ(yellow.translatePieceIdForServer({USER, 0}), "P21");
    EXPECT_EQ(yellow.translateTileId("P1"), HOME);
    // An unreadable piece gives no value, while a tile may give no value or HOME; both are
    // accepted here.
    for (const char* bad : {"", "0", "101", "-3", "x", "99999999999", "P51"})
        EXPECT_TRUE(!yellow.translatePieceId(bad) && yellow.translateTileId(bad).value_or(HOME) == HOME) << bad;
}

TEST(ParchisBoard, RoadsWrapRoundAndTurnIntoTheOwnCorridor) {
    const struct {
        // Player 0 turns off after 68 and player 1 after 51. A throw past the goal, such as 3 from
        // 98, leaves a road with just the present tile; from HOME the road is the start tile.
        int player, from, roll;
        Tiles road;
    } cases[]{{0, 66, 4, {67, 68, 93, 94}}, {0, 68, 1, {93}},  {0, 98, 3, {98}},
              {0, 98, 2, {99, 100}},        {0, HOME, 3, {5}}, {1, 50, 3, {51, 85, 86}},
              {1, 66, 4, {67, 68, 1, 2}},   {3, 16, 20, {16}}, {2, HOME, 5, {39}}};
    for (const auto& [player, from, roll, road] : cases) {
        ParchisBoard board;
        const PieceId piece{player, 0};
        if (from != HOME)
            board.place({piece}, from);
        EXPECT_EQ(board.getPieceMovementPath(piece, board.getMoveDestinyTile(piece, roll)).tiles, road);
    }
}

TEST(ParchisBoard, BarriersShutARoadButAFillingGoalDoesNot) {
    ParchisBoard board = boardWith({28});
    board.place({{1, 0}, {1, 1}}, 30);
    board.place({{2, 0}, {2, 1}}, 33);
    // Both 30 and 33 are blocked on the way from 28 to 35, and the farther one is reported. The
    // user's own pair on 94 blocks as well.
    EXPECT_EQ(board.getPieceMovementPath({}, 35).barrierOnTile, 33);
    EXPECT_FALSE(board.mayMove({}, 7));
    EXPECT_FALSE(boardWith({68, 94, 94}).mayMove({}, 3));

    const ParchisBoard nearlyDone = boardWith({99, 100, 100, 66});
    // From 66 ten steps end exactly on 100, where two pieces already stand without forming a
    // barrier. From 99 a 2 is too many.
    EXPECT_TRUE(nearlyDone.mayMove({USER, 3}, 10));
    EXPECT_FALSE(nearlyDone.mayMove({}, 2));
    EXPECT_TRUE(boardWith({99, 100, 100}).checkIfCanMovePieces(USER, 1));
    EXPECT_FALSE(boardWith({99, 100, 100}).checkIfCanMovePieces(USER, 2));
}

TEST(ParchisBoard, OnlyAPieceThatTheReportLeavesOutIsCaptured) {
    const PieceId mover{}, first{1, 0}, second{2, 0};
    ParchisBoard board;
    board.place({first}, 23);
    // The report lists who stands on the tile after the move, so whoever the board has there and
    // the report lacks was captured.
    EXPECT_EQ(board.capturedBy({mover}, 23), first);
    board.place({first}, 22);
    EXPECT_EQ(board.capturedBy({first, mover}, 22), std::nullopt);
    board.place({first, second}, 22);
    EXPECT_EQ(board.capturedBy({first, mover}, 22), second);
    EXPECT_EQ(board.capturedBy({mover, second}, 22), first);
}

TEST(ParchisBoard, SuggestsAndStepsThroughTheUsersPieces) {
    EXPECT_EQ(boardWith({10, HOME, 12, HOME}).getSuggestedPieceForSelection(5)->number, 1);
    EXPECT_EQ(boardWith({97, 66, 51, 51}).getSuggestedPieceForSelection(4)->number, 1);
    // A six must open the user's own pair on 20, so piece 1 may not move although its road is
    // free. Stepping still reaches it and ignores that rule.
    const ParchisBoard barrier = boardWith({20, 40, 20, 100});
    EXPECT_EQ(barrier.getSuggestedPieceForSelection(6)->number, 2);
    EXPECT_FALSE(barrier.mayMove({USER, 1}, 6));
    EXPECT_EQ(barrier.nextPiece({USER, 1}, true)->number, 2);
    EXPECT_EQ(barrier.nextPiece({USER, 1}, false)->number, 0);
    EXPECT_EQ(boardWith({100, 100, 100, 100}).nextPiece({}, true), std::nullopt);
}

TEST(ParchisGeometry, LaysOutLanesAndGoals) {
    TileGeometry geometry{
        {{{10, 390}, {150, 370}, {200, 450}, {220, 590}, {360, 20}, {380, 160}, {430, 230}, {570, 210}}}};
    geometry.goals[USER] = {{{240, 400}, {330, 400}, {270, 400}, {300, 400}}};
    const struct {
        int tile, place;
        Point at;
    } cases[]{{1, 0, {370, 590}},  {8, 1, {360, 450}},  {9, 2, {430, 390}},  {17, 0, {570, 300}}, {25, 1, {430, 210}},
              {33, 0, {370, 20}},  {42, 2, {220, 160}}, {43, 0, {150, 220}}, {52, 1, {10, 370}},  {60, 0, {210, 450}},
              {68, 1, {280, 590}}, {75, 0, {430, 300}}, {91, 2, {150, 310}}, {99, 3, {290, 450}}, {100, 0, {285, 400}}};
    for (const auto& [tile, place, at] : cases)
        EXPECT_EQ(geometry.onTile(tile, place), at) << tile;
    // A lone piece sits at x 285, the mean of the four goal places; the second of two stands 15 to
    // its right, the third of three 30.
    EXPECT_EQ(geometry.inGoal(100, 1, 2).x, 300);
    EXPECT_EQ(geometry.inGoal(100, 2, 3).x, 315);
    EXPECT_EQ(geometry.inGoal(100, 3, 4).x, 240);
}

} // namespace
} // namespace kelmora::parchis
