#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <optional>
#include <string>

namespace kelmora::trilha {

// The points have two numberings. The table and the server speak of tiles 1 to 24; the rules and the bot of board
// indexes, which run clockwise round each square from its left middle:
//
//       tiles                     board indexes
//     1 .  .  5  .  .  4        1 .  .  2  .  .  3
//     . 9  .  13 .  12 .        . 9  .  10 .  11 .
//     . .  17 21 20 .  .        . .  17 18 19 .  .
//     7 15 23 .  24 16 8        0 8  16 .  20 12 4
//     . .  19 22 18 .  .        . .  23 22 21 .  .
//     . 11 .  14 .  10 .        . 15 .  14 .  13 .
//     3 .  .  6  .  .  2        7 .  .  6  .  .  5

inline constexpr int NUM_POINTS = 24;
inline constexpr int PIECES_PER_SIDE = 9;
/// A side that is down to this many pieces may move to any empty point; with fewer it has lost.
inline constexpr int FLYING_PIECES = 3;

/// Board index to tile.
inline constexpr std::array<int, NUM_POINTS> translation{7,  1,  5,  4,  8,  2,  6,  3,  15, 9,  13, 12,
                                                         16, 10, 14, 11, 23, 17, 21, 20, 24, 18, 22, 19};

/// Tile to board index; none for a number that is no tile.
constexpr std::optional<int> charPos(int tile) {
    for (int point = 0; point < NUM_POINTS; ++point)
        if (translation[point] == tile)
            return point;
    return std::nullopt;
}

/// A set of points: one bit for each board index.
using Points = std::uint32_t;

constexpr Points bit(int point) {
    return Points{1} << point;
}

/// Calls `visit` with each point of the set, lowest index first.
template <class Visit>
constexpr void forEachPoint(Points points, Visit visit) {
    for (; points != 0; points &= points - 1)
        visit(std::countr_zero(points));
}

/// The sixteen lines, each with its middle point second.
inline constexpr auto LINES = [] {
    std::array<std::array<int, 3>, 16> lines{};
    for (int side = 0; side < 4; ++side) {
        const int middle = 2 * side;
        for (int square = 0; square < 3; ++square)
            lines[4 * square + side] = {8 * square + (middle + 7) % 8, 8 * square + middle, 8 * square + middle + 1};
        lines[12 + side] = {middle, middle + 8, middle + 16};
    }
    return lines;
}();

/// The same lines as sets.
inline constexpr auto mills = [] {
    std::array<Points, LINES.size()> sets{};
    for (std::size_t i = 0; i < LINES.size(); ++i)
        sets[i] = bit(LINES[i][0]) | bit(LINES[i][1]) | bit(LINES[i][2]);
    return sets;
}();

/// The neighbours of each point.
inline constexpr auto connections = [] {
    std::array<Points, NUM_POINTS> neighbours{};
    for (const auto& [first, middle, last] : LINES) {
        neighbours[middle] |= bit(first) | bit(last);
        neighbours[first] |= bit(middle);
        neighbours[last] |= bit(middle);
    }
    return neighbours;
}();

enum class Side : std::uint8_t { South, North };

constexpr Side opponent(Side side) {
    return side == Side::South ? Side::North : Side::South;
}

/// Who stands where, and the rules that follow from that alone. Eight bytes, as the bot keeps half a million.
class TrilhaBoard {
public:
    Points pieces(Side side) const { return pieces_[static_cast<int>(side)]; }
    Points emptyPoints() const { return (bit(NUM_POINTS) - 1) & ~(pieces_[0] | pieces_[1]); }
    int count(Side side) const { return std::popcount(pieces(side)); }
    std::optional<Side> at(int point) const;

    void put(int point, Side side) { pieces_[static_cast<int>(side)] |= bit(point); }
    void clear(int point) { pieces_ = {pieces_[0] & ~bit(point), pieces_[1] & ~bit(point)}; }

    /// The side's pieces that are part of a mill.
    Points inMills(Side side) const;
    bool didMill(int point, Side side) const { return (inMills(side) & bit(point)) != 0; }
    /// What `remover` may take: a piece in a mill only when the opponent has no other.
    Points removable(Side remover) const;
    /// Where the side's piece on `point` may move or fly.
    Points destinations(int point, Side side) const;
    /// The pairs of a piece and an empty neighbour. Flying does not count.
    int mobility(Side side) const;

    /// A picture for the log: 0 empty, 1 south, 2 north.
    std::string printBoard() const;

    auto operator<=>(const TrilhaBoard&) const = default;

private:
    std::array<Points, 2> pieces_{};
};

} // namespace kelmora::trilha
