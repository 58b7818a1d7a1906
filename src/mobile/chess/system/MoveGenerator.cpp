/*
 * Lists the pseudo-legal moves of the side to move and scores each for the search's ordering. One
 * pass over the 64 squares applies the pawn rules or the stepping rules, then castlings and en
 * passant follow from the position's own fields. Each move ends in `push`, which splits promotions
 * and sets the score. Whether a move leaves the king in check is not tested here.
 */
#include "mobile/chess/system/MoveGenerator.h"

#include "mobile/chess/system/Board.h"
#include "mobile/chess/system/Mailbox.h"

namespace kelmora::chess {
namespace {

/// Lifts captures and promotions above every quiet move in the search's ordering.
constexpr int TACTICAL_SCORE = 1'000'000;

class Generator {
public:
    Generator(const Position& position, MoveKinds kinds, MoveList& moves)
        : position_(position), side_(position.side), enemy_(opponent(side_)), quiet_(kinds == MoveKinds::All),
          moves_(moves) {}

    void run() {
        for (int square = 0; square < 64; ++square) {
            if (position_.color[square] != side_)
                continue;
            if (position_.piece[square] == PAWN)
                pawnMoves(square);
            else
                pieceMoves(square);
        }
        if (quiet_)
            castlings();
        if (position_.ep != Position::NO_SQUARE)
            enPassant();
    }

private:
    void pawnMoves(int from) {
        for (const int to : pawnTargets(from, side_))
            if (to != OFF_BOARD && position_.color[to] == enemy_)
                push(from, to, Move::PAWN_MOVE | Move::CAPTURE);

        // Relies on no pawn standing on its last rank, as the square ahead is read at once.
        // Without quiet moves only a step onto the last rank gets past the test, and such a pawn
        // is never on its starting row, so no double step follows.
        const int to = from + forward(side_);
        if (position_.piece[to] != EMPTY || !(quiet_ || onLastRank(to)))
            return;
        push(from, to, Move::PAWN_MOVE);
        if (ROW(from) == (side_ == LIGHT ? 6 : 1) && position_.piece[to + forward(side_)] == EMPTY)
            push(from, to + forward(side_), Move::PAWN_MOVE | Move::DOUBLE_STEP);
    }

    void pieceMoves(int from) {
        const Piece piece = position_.piece[from];
        for (const int step : offset(piece)) {
            // Steps are taken on the mailbox, where leaving the board reads as `OFF_BOARD`. On
            // plain squares, one step right from h8 (7) would land on a8's neighbour rank at 8.
            for (int cell = mailbox64(from) + step; mailbox[cell] != OFF_BOARD; cell += step) {
                const int to = mailbox[cell];
                if (position_.piece[to] != EMPTY) {
                    if (position_.color[to] == enemy_)
                        push(from, to, Move::CAPTURE);
                    break;
                }
                if (quiet_)
                    push(from, to, 0);
                if (!slide(piece))
                    break;
            }
        }
    }

    void castlings() {
        const int king = side_ == LIGHT ? E1 : E8;
        if (position_.castle & (side_ == LIGHT ? LIGHT_KING_SIDE : DARK_KING_SIDE))
            push(king, king + 2, Move::CASTLING);
        if (position_.castle & (side_ == LIGHT ? LIGHT_QUEEN_SIDE : DARK_QUEEN_SIDE))
            push(king, king - 2, Move::CASTLING);
    }

    void enPassant() {
        // Looks backwards: an enemy pawn on the target would attack just the squares our capturing
        // pawns can come from. For white with e6 (20) as target, these are d5 (27) and f5 (29).
        for (const int from : pawnTargets(position_.ep, enemy_))
            if (from != OFF_BOARD && position_.color[from] == side_ && position_.piece[from] == PAWN)
                push(from, position_.ep, Move::PAWN_MOVE | Move::CAPTURE | Move::EN_PASSANT);
    }

    static bool onLastRank(int square) { return ROW(square) == 0 || ROW(square) == 7; }

    void push(int from, int to, int bits) {
        Move move{static_cast<std::uint8_t>(from), static_cast<std::uint8_t>(to), PAWN,
                  static_cast<std::uint8_t>(bits)};
        if (move.is(Move::PAWN_MOVE) && onLastRank(to)) {
            move.bits |= Move::PROMOTION;
            for (const Piece piece : {KNIGHT, BISHOP, ROOK, QUEEN}) {
                move.promote = piece;
                moves_.push({move, TACTICAL_SCORE + 10 * piece});
            }
            return;
        }
        const Piece victim = position_.piece[to];
        // The dearest victim comes first, then the cheapest attacker: pawn takes queen gives
        // 1000040, queen takes pawn 999996.
        moves_.push({move, victim == EMPTY ? 0 : TACTICAL_SCORE + 10 * victim - position_.piece[from]});
    }

    const Position& position_;
    // Must stay declared before `enemy_`, which is initialised from it.
    const Color side_;
    const Color enemy_;
    const bool quiet_;
    MoveList& moves_;
};

} // namespace

MoveList generateMoves(const Position& position, MoveKinds kinds) {
    MoveList moves;
    Generator(position, kinds, moves).run();
    return moves;
}

} // namespace kelmora::chess
