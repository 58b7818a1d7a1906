#pragma once

#include <array>
#include <optional>
#include <vector>

namespace kelmora::domino {

inline constexpr int MAX_NUMBER = 6;
inline constexpr int NUM_PIECES = 28;

/// A piece's index in the order 0-0, 0-1, ... 0-6, 1-1, ... 6-6.
using PieceId = int;
using PieceIds = std::vector<PieceId>;

/// An end of the line of play.
enum class Side { Left = -1, Right = 1 };

/// Which numbers of a piece are open: both off the line and while it lies there alone, none inside it.
enum class FreeSide { None = -1, Both = 0, First = 1, Second = 2 };

struct PieceData {
    PieceId id = 0;
    /// The two numbers as a decimal numeral, the smaller first. It also ranks the pieces.
    int value = 0;
    FreeSide freeSide = FreeSide::Both;
    /// Meaningful for the pieces on the line only.
    int slotWhoPlayed = -1;

    int getLeftNumber() const { return value / 10; }
    int getRightNumber() const { return value % 10; }
    /// Throws unless exactly one number is open.
    int getFreeNumber() const;
    int pips() const { return getLeftNumber() + getRightNumber(); }
    bool isDouble() const { return getLeftNumber() == getRightNumber(); }
    bool holds(int number) const { return getLeftNumber() == number || getRightNumber() == number; }
};

/// A seat. The user's is 0, and the even seats are one team.
struct DominoSlot {
    int id = 0;
    /// In the order received.
    PieceIds hand;

    int team() const { return id % 2; }
};

struct DominoTeam {
    int score = 0;
};

/// One deal played out, with the totals of the game after it.
struct DominoMatch {
    /// None while it runs, and after a tied block.
    std::optional<int> winnerTeam;
    int scoreTeam0 = 0;
    int scoreTeam1 = 0;
};

/// The whole state of one game. During a match each piece lies in exactly one of the stock, a hand and the line.
struct DominoData {
    /// For two or four seats, with nothing dealt.
    explicit DominoData(int numPlayers);

    bool started = false;
    bool ended = false;
    /// From the end of a match until the next deal.
    bool matchOver = false;
    int startingSlot = 0;
    int currentSlot = 0;
    /// The boneyard of the two-seat game; a buy takes its first piece.
    PieceIds deck;
    /// The line of play from its left end.
    PieceIds table;
    std::array<PieceData, NUM_PIECES> pieces;
    std::array<DominoTeam, 2> teams;
    /// The current one last.
    std::vector<DominoMatch> matches{1};
    std::vector<DominoSlot> slots;

    int getNumPlayers() const { return static_cast<int>(slots.size()); }
    bool isManoAMano() const { return slots.size() == 2; }
    bool isFirstMatch() const { return matches.size() == 1; }
    int slotAfter(int slot) const { return (slot + 1) % getNumPlayers(); }
    const PieceIds& hand(int slot) const { return slots.at(slot).hand; }
    const PieceData& getPiece(PieceId id) const { return pieces.at(id); }
    /// Throws on an empty line.
    const PieceData& endPiece(Side side) const { return getPiece(table.at(side == Side::Left ? 0 : table.size() - 1)); }
};

/// What a seat does on its turn.
struct DominoMove {
    enum class Kind { Piece, Pass, Buy };

    Kind kind = Kind::Pass;
    PieceId piece = -1;
    Side side = Side::Left;

    static DominoMove play(PieceId piece, Side side) { return {Kind::Piece, piece, side}; }
    static DominoMove pass() { return {Kind::Pass}; }
    static DominoMove buy() { return {Kind::Buy}; }

    bool operator==(const DominoMove&) const = default;
};

enum class DominoPlayResult {
    domino_cannot_pass = 1,
    domino_not_your_turn = 3,
    domino_piece_doesnt_combine = 4,
    domino_piece_not_in_hands = 5,
    domino_play_ok = 7,
    domino_cannot_buy = 8,
};

} // namespace kelmora::domino
