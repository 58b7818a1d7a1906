#include "mobile/chess/system/Eval.h"

#include "mobile/chess/system/Board.h"
#include "platform/time/RandomSource.h"

#include <algorithm>

namespace kelmora::chess {
namespace {

constexpr int DOUBLED_PAWN_PENALTY = 10;
constexpr int ISOLATED_PAWN_PENALTY = 20;
constexpr int BACKWARDS_PAWN_PENALTY = 8;
constexpr int PASSED_PAWN_BONUS = 20;
constexpr int ROOK_SEMI_OPEN_FILE_BONUS = 10;
constexpr int ROOK_OPEN_FILE_BONUS = 15;
constexpr int ROOK_ON_SEVENTH_BONUS = 20;
constexpr int OPEN_FILE_BY_KING_PENALTY = 10;
/// Against no more than this, the king leaves its shelter for the centre.
constexpr int ENDGAME_MATERIAL = 1200;
/// The pieces of a whole army, pawns aside: king safety counts in full against it.
constexpr int FULL_MATERIAL = 3100;
/// The share of positions that the easy bot bothers to look at.
constexpr double EASY_ATTENTION = 0.85;

constexpr std::array piece_value{100, 300, 300, 500, 900, 0};

using SquareTable = std::array<int, 64>;

// clang-format off
constexpr SquareTable pawn_pcsq{
      0,   0,   0,   0,   0,   0,   0,   0,
      5,  10,  15,  20,  20,  15,  10,   5,
      4,   8,  12,  16,  16,  12,   8,   4,
      3,   6,   9,  12,  12,   9,   6,   3,
      2,   4,   6,   8,   8,   6,   4,   2,
      1,   2,   3, -10, -10,   3,   2,   1,
      0,   0,   0, -40, -40,   0,   0,   0,
      0,   0,   0,   0,   0,   0,   0,   0};

/// Knights and bishops differ only in which squares of the back rank they are urged to leave.
constexpr SquareTable minorPieceTable(Square left, Square right, int atHome) {
    SquareTable table{
        -10, -10, -10, -10, -10, -10, -10, -10,
        -10,   0,   0,   0,   0,   0,   0, -10,
        -10,   0,   5,   5,   5,   5,   0, -10,
        -10,   0,   5,  10,  10,   5,   0, -10,
        -10,   0,   5,  10,  10,   5,   0, -10,
        -10,   0,   5,   5,   5,   5,   0, -10,
        -10,   0,   0,   0,   0,   0,   0, -10,
        -10, -10, -10, -10, -10, -10, -10, -10};
    table[left] = table[right] = atHome;
    return table;
}
constexpr SquareTable knight_pcsq = minorPieceTable(B1, G1, -30);
constexpr SquareTable bishop_pcsq = minorPieceTable(C1, F1, -20);

constexpr SquareTable king_pcsq{
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -20, -20, -20, -20, -20, -20, -20, -20,
      0,  20,  40, -20,   0, -20,  40,  20};

constexpr SquareTable king_endgame_pcsq{
      0,  10,  20,  30,  30,  20,  10,   0,
     10,  20,  30,  40,  40,  30,  20,  10,
     20,  30,  40,  50,  50,  40,  30,  20,
     30,  40,  50,  60,  60,  50,  40,  30,
     30,  40,  50,  60,  60,  50,  40,  30,
     20,  30,  40,  50,  50,  40,  30,  20,
     10,  20,  30,  40,  40,  30,  20,  10,
      0,  10,  20,  30,  30,  20,  10,   0};
// clang-format on

/// One side's pieces, on a board turned so that this side plays up the rows like white.
struct Army {
    static constexpr int NO_PAWN = 0;

    struct Member {
        Piece piece;
        int square;
    };

    std::array<Member, 16> members;
    int size = 0;
    /// The row of the rearmost pawn by file; files a to h are 1 to 8, between two empty ones.
    std::array<int, 10> pawn_rank{};
    int piece_mat = 0;
    int pawn_mat = 0;

    bool hasPawn(int file) const { return pawn_rank[file] != NO_PAWN; }
    /// The rearmost pawn's row as the other side counts rows; 7 for none.
    int facingRank(int file) const { return 7 - pawn_rank[file]; }
};

int fileOf(int square) {
    return COL(square) + 1;
}

int pawnScore(const Army& own, const Army& enemy, int square) {
    const int file = fileOf(square);
    const int row = ROW(square);
    int score = pawn_pcsq[square];
    if (own.pawn_rank[file] > row)
        score -= DOUBLED_PAWN_PENALTY;
    if (!own.hasPawn(file - 1) && !own.hasPawn(file + 1))
        score -= ISOLATED_PAWN_PENALTY;
    else if (own.pawn_rank[file - 1] < row && own.pawn_rank[file + 1] < row)
        score -= BACKWARDS_PAWN_PENALTY;
    if (std::min({enemy.facingRank(file - 1), enemy.facingRank(file), enemy.facingRank(file + 1)}) >= row)
        score += (7 - row) * PASSED_PAWN_BONUS;
    return score;
}

int rookScore(const Army& own, const Army& enemy, int square) {
    int score = ROW(square) == 1 ? ROOK_ON_SEVENTH_BONUS : 0;
    if (!own.hasPawn(fileOf(square)))
        score += enemy.hasPawn(fileOf(square)) ? ROOK_SEMI_OPEN_FILE_BONUS : ROOK_OPEN_FILE_BONUS;
    return score;
}

int shieldScore(const Army& own, const Army& enemy, int file) {
    // Both by the row of the file's rearmost pawn: the own one should be home, the enemy's far off.
    constexpr std::array OWN_PAWN{-25, -20, -20, -20, -20, -10, 0, 0};
    constexpr std::array ENEMY_PAWN{0, 0, 0, 0, -5, -10, 0, -15};
    return OWN_PAWN[own.pawn_rank[file]] + ENEMY_PAWN[enemy.facingRank(file)];
}

int kingScore(const Army& own, const Army& enemy, int square) {
    if (enemy.piece_mat <= ENDGAME_MATERIAL)
        return king_endgame_pcsq[square];

    int score = king_pcsq[square];
    const auto shelter = [&](int rookFile, int knightFile, int bishopFile) {
        score += shieldScore(own, enemy, rookFile) + shieldScore(own, enemy, knightFile);
        // The bishop's file counts half, and the fraction is cut after the addition.
        score = (2 * score + shieldScore(own, enemy, bishopFile)) / 2;
    };
    if (COL(square) < 3) {
        shelter(1, 2, 3);
    } else if (COL(square) > 4) {
        shelter(8, 7, 6);
    } else {
        for (int file = fileOf(square) - 1; file <= fileOf(square) + 1; ++file)
            if (!own.hasPawn(file) && !enemy.hasPawn(file))
                score -= OPEN_FILE_BY_KING_PENALTY;
    }
    return score * enemy.piece_mat / FULL_MATERIAL;
}

int armyScore(const Army& own, const Army& enemy) {
    int score = own.piece_mat + own.pawn_mat;
    for (int i = 0; i < own.size; ++i) {
        const auto [piece, square] = own.members[i];
        switch (piece) {
        case PAWN: score += pawnScore(own, enemy, square); break;
        case KNIGHT: score += knight_pcsq[square]; break;
        case BISHOP: score += bishop_pcsq[square]; break;
        case ROOK: score += rookScore(own, enemy, square); break;
        case KING: score += kingScore(own, enemy, square); break;
        default: break;
        }
    }
    return score;
}

} // namespace

int Eval::eval(const Position& position) const {
    if (easy_ && random_.next() >= EASY_ATTENTION)
        return 0;

    std::array<Army, 2> armies;
    for (int square = 0; square < 64; ++square) {
        const Piece piece = position.piece[square];
        if (piece == EMPTY)
            continue;
        Army& army = armies[position.color[square]];
        const int seen = position.color[square] == LIGHT ? square : flip(square);
        army.members[army.size++] = {piece, seen};
        if (piece == PAWN) {
            army.pawn_mat += piece_value[PAWN];
            army.pawn_rank[fileOf(seen)] = std::max(army.pawn_rank[fileOf(seen)], ROW(seen));
        } else {
            army.piece_mat += piece_value[easy_ ? PAWN : piece];
        }
    }
    const Army& own = armies[position.side];
    const Army& enemy = armies[opponent(position.side)];
    return armyScore(own, enemy) - armyScore(enemy, own);
}

} // namespace kelmora::chess
