#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

/// What the table offers the user; the server or the engine decides what is played. Tiles are the server's: the points
/// 1 to 24 and the bars 0 and 25.
namespace kelmora::backgammon {

inline constexpr int NUM_TILES = 26;

constexpr bool isTile(int tile) {
    return tile >= 0 && tile < NUM_TILES;
}
constexpr bool isPoint(int tile) {
    return tile > 0 && tile < NUM_TILES - 1;
}

struct DieState {
    /// 0 while it is not known.
    int value = 0;
    /// A die of a double serves twice.
    bool halfUsed = false;
    bool used = false;
};

struct TurnDice {
    std::array<DieState, 2> dice{};

    bool isDouble() const { return dice[0].value == dice[1].value; }
    /// How far one piece can go: the smaller die, the larger and their sum, or the multiples of a double.
    std::vector<int> getUnusedDices() const;
};

/// The number of pieces on each tile.
struct BoardCounts {
    std::array<int, NUM_TILES> own{};
    std::array<int, NUM_TILES> opposing{};
    /// The user travels from 24 towards 1.
    bool downwards = true;

    int ownBar() const { return downwards ? NUM_TILES - 1 : 0; }
    /// How far a tile is from the user's tray. The mapping is its own inverse.
    int pips(int tile) const { return downwards ? tile : NUM_TILES - 1 - tile; }
    bool canSouthBearOff() const;
};

/// Where one play of the dice takes a piece.
struct Target {
    enum class Kind { Move, Capture, Invalid };
    enum class Tag { None, Bear, Safe, Protect };

    /// Not a point for a bear-off.
    int tile = 0;
    Kind kind = Kind::Move;
    Tag tag = Tag::None;
    /// "5", "2+5" or "3x2".
    std::string label{};
    /// The tray has room for one mark only.
    bool shown = true;

    bool isPlayable() const { return shown && kind != Kind::Invalid; }
};

/// One target for each of `getUnusedDices`.
std::vector<Target> findTargets(const BoardCounts& board, const TurnDice& dice, int tile);

/// The tiles that a piece stops on, one die at a time, on its way to the playable `targets[chosen]`.
std::vector<int> hopsTo(const std::vector<Target>& targets, std::size_t chosen, bool isDouble);

/// The tile of the piece that is most worth moving; none when no piece can move.
std::optional<int> suggestTile(const BoardCounts& board, const TurnDice& dice, std::optional<int> lastMoved);

} // namespace kelmora::backgammon
