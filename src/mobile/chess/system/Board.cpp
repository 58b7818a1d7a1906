/*
 * Holds a chess position with its undo history, finds the legal moves and tells how the match
 * stands. Squares run from 0 for a8 to 63 for h1. Generated moves may still leave the king in
 * check: makemove plays one, tests the king and takes the move back if it fails. Pieces are set
 * and removed through put and lift, which keep the hash in step, and makemove adds the changes of
 * side and en passant square. reps compares these hashes with the history to find repeated
 * positions.
 */
#include "mobile/chess/system/Board.h"

#include "mobile/chess/system/Mailbox.h"
#include "mobile/chess/system/MoveGenerator.h"

#include <algorithm>
#include <stdexcept>

namespace kelmora::chess {
namespace {

// Indexed by colour and then by piece, so the letters must keep the order of both enums.
constexpr std::array<std::string_view, 2> PIECE_LETTERS{"PNBRQK", "pnbrqk"};
constexpr int ALL_RIGHTS = LIGHT_KING_SIDE | LIGHT_QUEEN_SIDE | DARK_KING_SIDE | DARK_QUEEN_SIDE;
/// House rule: the draw comes when a position stands for the fourth time.
constexpr int EARLIER_OCCURRENCES_TO_DRAW = 3;
// Fifty moves by each side.
constexpr int QUIET_HALF_MOVES_TO_DRAW = 100;

/// The rights that survive a move from or to each square.
constexpr auto castle_mask = [] {
    std::array<int, 64> mask{};
    mask.fill(ALL_RIGHTS);
    mask[A8] &= ~DARK_QUEEN_SIDE;
    mask[E8] &= ~(DARK_KING_SIDE | DARK_QUEEN_SIDE);
    mask[H8] &= ~DARK_KING_SIDE;
    mask[A1] &= ~LIGHT_QUEEN_SIDE;
    mask[E1] &= ~(LIGHT_KING_SIDE | LIGHT_QUEEN_SIDE);
    mask[H1] &= ~LIGHT_KING_SIDE;
    return mask;
}();

/// Zobrist keys. They only have to look unrelated, so they are drawn at compile time.
constexpr struct HashKeys {
    std::uint32_t piece[2][6][64]{};
    std::uint32_t ep[64]{};
    std::uint32_t side = 0;

    constexpr HashKeys() {
        std::uint64_t state = 1;
        const auto next = [&state] {
            state = state * 6364136223846793005U + 1442695040888963407U;
            // The low bits of such a generator repeat in short cycles, so the key is taken from
            // the upper half.
            return static_cast<std::uint32_t>(state >> 32);
        };
        for (auto& ofColor : piece)
            for (auto& ofPiece : ofColor)
                for (auto& key : ofPiece)
                    key = next();
        for (auto& key : ep)
            key = next();
        side = next();
    }
} KEYS;

constexpr std::uint32_t epKey(int square) {
    // Zero leaves the hash unchanged when it is combined by exclusive or.
    return square == Position::NO_SQUARE ? 0 : KEYS.ep[square];
}

// Accepts OFF_BOARD, so that a mailbox entry can be passed without a test.
bool holds(const Position& position, int square, Color color, Piece piece) {
    return square != OFF_BOARD && position.piece[square] == piece && position.color[square] == color;
}

// Asks for exactly one king, no pawn on the first or last row and at most 16 pieces.
bool hasSoundArmy(const Position& position, Color color) {
    int kings = 0;
    for (int square = 0; square < 64; ++square) {
        kings += holds(position, square, color, KING);
        if (holds(position, square, color, PAWN) && (ROW(square) == 0 || ROW(square) == 7))
            return false;
    }
    return kings == 1 && std::ranges::count(position.color, color) <= 16;
}

bool hasSoundRights(const Position& position) {
    const Position start = Position::initial();
    // A right needs its king and rook at home. LIGHT_KING_SIDE, for example, is missing from the
    // masks of E1 and H1, so both squares must hold their initial pieces.
    for (const int square : {A8, E8, H8, A1, E1, H1})
        if ((position.castle & ~castle_mask[square]) &&
            !holds(position, square, start.color[square], start.piece[square]))
            return false;
    // The en passant square is the empty one that a pawn has just jumped over. With light to move
    // it lies in row 2: for square 20 a dark pawn has to stand on 28.
    const int ep = position.ep;
    return ep == Position::NO_SQUARE || (ROW(ep) == (position.side == LIGHT ? 2 : 5) && position.piece[ep] == EMPTY &&
                                         holds(position, ep - forward(position.side), opponent(position.side), PAWN));
}

std::optional<int> parseSquare(char file, char rank) {
    if (file < 'a' || file > 'h' || rank < '1' || rank > '8')
        return std::nullopt;
    // For "e4" this gives 4 + 8 * (8 - 4) = 36.
    return file - 'a' + 8 * ('8' - rank);
}

} // namespace

Position::Position() {
    color.fill(NO_COLOR);
    piece.fill(EMPTY);
}

Position Position::initial() {
    constexpr std::array BACK_RANK{ROOK, KNIGHT, BISHOP, QUEEN, KING, BISHOP, KNIGHT, ROOK};
    Position position;
    for (int square = 0; square < 16; ++square) {
        // Both armies are filled in one pass: square 4 gets the dark king, and its mirror, 60, the
        // light one.
        position.piece[square] = position.piece[flip(square)] = ROW(square) == 0 ? BACK_RANK[COL(square)] : PAWN;
        position.color[square] = DARK;
        position.color[flip(square)] = LIGHT;
    }
    position.castle = ALL_RIGHTS;
    return position;
}

Board::Board(const Position& position) : position_(position) {
    if (!hasSoundArmy(position, LIGHT) || !hasSoundArmy(position, DARK) || !hasSoundRights(position))
        throw std::invalid_argument("Impossible chess position");
    for (int square = 0; square < 64; ++square)
        if (position.piece[square] != EMPTY)
            put(square, position.color[square], position.piece[square]);
    hash_ ^= epKey(position.ep) ^ (side() == DARK ? KEYS.side : 0);
    if (in_check(opponent(side())))
        throw std::invalid_argument("The side that has just moved is in check");
}

// A square outside the board throws, as at() does.
std::optional<char> Board::getPieceAt(int square) const {
    if (position_.piece.at(square) == EMPTY)
        return std::nullopt;
    return PIECE_LETTERS[position_.color[square]][position_.piece[square]];
}

MoveList Board::gen() const {
    return generateMoves(position_, MoveKinds::All);
}

MoveList Board::gen_caps() const {
    return generateMoves(position_, MoveKinds::CapturesAndPromotions);
}

std::vector<Move> Board::legalMoves() const {
    std::vector<Move> moves;
    // Moves are tried on a copy because makemove changes the board. A refused move has already
    // undone itself, so only accepted ones are taken back.
    Board trial(position_);
    for (const GenT& entry : gen()) {
        if (trial.makemove(entry.m)) {
            trial.takeback();
            moves.push_back(entry.m);
        }
    }
    return moves;
}

// Promotions to different pieces share both squares and differ only in `promote`; for other moves
// `promoteTo` is ignored. The result may still be refused by makemove.
std::optional<Move> Board::getMove(int from, int to, Piece promoteTo) const {
    for (const auto& [move, score] : gen())
        if (move.from == from && move.to == to && (!move.is(Move::PROMOTION) || move.promote == promoteTo))
            return move;
    return std::nullopt;
}

std::optional<Move> Board::parse_move(std::string_view text) const {
    if (text.size() < 4)
        return std::nullopt;
    const auto from = parseSquare(text[0], text[1]);
    const auto to = parseSquare(text[2], text[3]);
    if (!from || !to)
        return std::nullopt;
    Piece promoteTo = QUEEN;
    for (const Piece piece : {KNIGHT, BISHOP, ROOK})
        if (text.size() > 4 && text[4] == PIECE_LETTERS[LIGHT][piece])
            promoteTo = piece;
    return getMove(*from, *to, promoteTo);
}

std::string Board::move_str(Move move) {
    std::string text;
    for (const int square : {move.from, move.to}) {
        text += static_cast<char>('a' + COL(square));
        text += static_cast<char>('8' - ROW(square));
    }
    if (move.is(Move::PROMOTION))
        text += PIECE_LETTERS[DARK][move.promote];
    return text;
}

// Returns false and leaves the board as it was if the move is illegal. The move has to come from
// gen() for this very position, because its flags are not checked again.
bool Board::makemove(Move move) {
    if (move.is(Move::CASTLING) && !mayCastle(move))
        return false;

    const Color mover = side();
    const Piece moving = position_.piece[move.from];
    const Piece captured = position_.piece[move.to];
    // Saved before anything changes, so the entry holds the hash and rights of the position that
    // the move leaves. For en passant `captured` is EMPTY, and takeback knows that the victim was
    // a pawn.
    history_.push_back({move, captured, position_.castle, position_.ep, position_.fifty, hash_});

    if (move.is(Move::CASTLING)) {
        const Move rook = castlingRook(move);
        lift(rook.from);
        put(rook.to, mover, ROOK);
    } else if (move.is(Move::EN_PASSANT)) {
        lift(move.to - forward(mover));
    } else if (captured != EMPTY) {
        lift(move.to);
    }
    lift(move.from);
    put(move.to, mover, move.is(Move::PROMOTION) ? move.promote : moving);

    // A light pawn going from 52 to 36 passes over 44, which becomes the en passant square.
    const int ep = move.is(Move::DOUBLE_STEP) ? move.to - forward(mover) : Position::NO_SQUARE;
    hash_ ^= epKey(position_.ep) ^ epKey(ep) ^ KEYS.side;
    position_.ep = ep;
    // Both squares count: a rook's right ends when it leaves its corner and also when it is
    // captured there.
    position_.castle &= castle_mask[move.from] & castle_mask[move.to];
    position_.fifty = move.is(Move::CAPTURE) || move.is(Move::PAWN_MOVE) ? 0 : position_.fifty + 1;
    position_.side = opponent(mover);

    if (!in_check(mover))
        return true;
    takeback();
    return false;
}

// Needs a move in the history. The side to move now is the one that the last move was played
// against, hence `victim`.
void Board::takeback() {
    const HistT last = history_.back();
    history_.pop_back();
    const Move move = last.m;
    const Color victim = side();
    const Color mover = opponent(victim);

    put(move.from, mover, move.is(Move::PROMOTION) ? PAWN : position_.piece[move.to]);
    lift(move.to);
    if (move.is(Move::CASTLING)) {
        const Move rook = castlingRook(move);
        lift(rook.to);
        put(rook.from, mover, ROOK);
    } else if (move.is(Move::EN_PASSANT)) {
        put(move.to - forward(mover), victim, PAWN);
    } else if (last.capture != EMPTY) {
        put(move.to, victim, last.capture);
    }

    position_.side = mover;
    position_.castle = last.castle;
    position_.ep = last.ep;
    position_.fifty = last.fifty;
    // put and lift have altered the hash on the way; the saved value replaces it whole.
    hash_ = last.hash;
}

// Looks outwards from the square, which is far cheaper than trying every piece of the attacker.
bool Board::attack(int square, Color by) const {
    const int origin = mailbox64(square);
    const auto attackedAlong = [&](const auto& steps, Piece slider) {
        for (const int step : steps) {
            int cell = origin + step;
            // The border of the mailbox reads OFF_BOARD, which ends the walk at the edge.
            while (mailbox[cell] != OFF_BOARD && position_.piece[mailbox[cell]] == EMPTY)
                cell += step;
            if (mailbox[cell] == OFF_BOARD || position_.color[mailbox[cell]] != by)
                continue;
            const Piece piece = position_.piece[mailbox[cell]];
            // A king reaches only the first cell of a line.
            if (piece == slider || piece == QUEEN || (piece == KING && cell == origin + step))
                return true;
        }
        return false;
    };

    // Pawn attacks are mirrored: a light pawn on 36 would hit 27 and 29, and those are the squares
    // from which a dark pawn hits 36.
    for (const int from : pawnTargets(square, opponent(by)))
        if (holds(position_, from, by, PAWN))
            return true;
    for (const int step : KNIGHT_STEPS)
        if (holds(position_, mailbox[origin + step], by, KNIGHT))
            return true;
    return attackedAlong(BISHOP_STEPS, BISHOP) || attackedAlong(ROOK_STEPS, ROOK);
}

int Board::reps() const {
    // No position from before the last capture or pawn move can return, so only the entries since
    // then are compared. The history can be shorter than `fifty` if the board started from a
    // position with a count.
    const int reversible = std::min(position_.fifty, static_cast<int>(history_.size()));
    // The present position is not in the history and is not counted. When both sides move a knight
    // out and back, the result is 1 after four half-moves and 3 after twelve, which is the fourth
    // occurrence.
    return static_cast<int>(std::ranges::count(history_.end() - reversible, history_.end(), hash_, &HistT::hash));
}

Status Board::getStatus() const {
    // Tested before the draws, so a mate on the hundredth quiet half-move still wins.
    if (legalMoves().empty()) {
        if (!in_check(side()))
            return Status::StaleMate;
        return side() == LIGHT ? Status::BlackMates : Status::WhiteMates;
    }
    if (reps() >= EARLIER_OCCURRENCES_TO_DRAW)
        return Status::Repetition;
    return position_.fifty >= QUIET_HALF_MOVES_TO_DRAW ? Status::FiftyMoves : Status::Playing;
}

// The square the king lands on is tested afterwards, as for any move.
bool Board::mayCastle(Move move) const {
    const Move rook = castlingRook(move);
    // All squares between king and rook must be empty: 57, 58 and 59 for light's queen side.
    for (int square = std::min(move.from, rook.from) + 1; square < std::max(move.from, rook.from); ++square)
        if (position_.piece[square] != EMPTY)
            return false;
    // The rook lands on the square that the king crosses, so that one must not be attacked. The
    // others next to the rook may be.
    return !in_check(side()) && !attack(rook.to, opponent(side()));
}

// The square must be empty, or already hold this same piece as in the constructor, because the key
// of a former occupant is not removed from the hash.
void Board::put(int square, Color color, Piece piece) {
    position_.color[square] = color;
    position_.piece[square] = piece;
    hash_ ^= KEYS.piece[color][piece][square];
    if (piece == KING)
        king_[color] = square;
}

void Board::lift(int square) {
    // Applying the same key again removes it. The square must be occupied, since there is no key
    // for EMPTY, and the key has to be found before the square is cleared.
    hash_ ^= KEYS.piece[position_.color[square]][position_.piece[square]][square];
    position_.color[square] = NO_COLOR;
    position_.piece[square] = EMPTY;
}

} // namespace kelmora::chess
