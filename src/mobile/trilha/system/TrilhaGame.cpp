/*
 * Carries a game through placing, moving and removing. play refuses an illegal play before
 * touching anything, changes the board through put and lift, and then looks for a mill: if one was
 * closed the turn stays, otherwise the side that just played has won or the turn passes. put and
 * lift change the bit sets and the lists of pieces together, and legalPlays relies on the two
 * agreeing.
 */
#include "mobile/trilha/system/TrilhaGame.h"

#include <stdexcept>

namespace kelmora::trilha {
namespace {

constexpr int MOVE_LIMIT = 10;

bool contains(Points points, int point) {
    return point >= 0 && point < NUM_POINTS && (points & bit(point)) != 0;
}

} // namespace

TrilhaGame::TrilhaGame(const TrilhaBoard& board, Side toPlay, int numberOfPlays)
    : currentPlayer_(toPlay), numberOfPlays_(numberOfPlays) {
    for (const Side side : {Side::South, Side::North})
        forEachPoint(board.pieces(side), [&](int point) { put(point, side); });
    if (numberOfPlays_ == ALL_PLACEMENTS)
        checkDrawCounter();
}

TrilhaGameMode TrilhaGame::mode() const {
    // Asked first because the eighteenth placement can close a mill: the count is already full,
    // yet a removal is due before moving starts.
    if (removing_)
        return TrilhaGameMode::REMOVE_PIECES;
    return numberOfPlays_ < ALL_PLACEMENTS ? TrilhaGameMode::PLACE_PIECES : TrilhaGameMode::MOVE_PIECES;
}

std::optional<Refusal> TrilhaGame::refusal(TrilhaPlay play) const {
    // The range test has to precede the rest, since the removal branch shifts by destPos in
    // board_.at.
    if (winner_ || play.destPos < 0 || play.destPos >= NUM_POINTS)
        return Refusal::InvalidPlay;
    const auto requireOneOf = [&](Points allowed, Refusal otherwise) {
        return contains(allowed, play.destPos) ? std::nullopt : std::optional(otherwise);
    };
    if (mode() == TrilhaGameMode::PLACE_PIECES)
        return requireOneOf(board_.emptyPoints(), Refusal::InvalidPlay);
    if (mode() == TrilhaGameMode::REMOVE_PIECES)
        return requireOneOf(board_.removable(currentPlayer_),
                            board_.at(play.destPos) ? Refusal::CantRemovePiece : Refusal::EmptyPlace);
    // Also turns away an origin off the board, such as -1 for no selection, before it can index
    // the neighbour table.
    if (!contains(board_.pieces(currentPlayer_), play.origPos))
        return Refusal::NoPieceSelected;
    return requireOneOf(board_.destinations(play.origPos, currentPlayer_), Refusal::InvalidPlay);
}

std::vector<TrilhaPlay> TrilhaGame::legalPlays() const {
    std::vector<TrilhaPlay> plays;
    if (winner_)
        return plays;
    if (mode() == TrilhaGameMode::MOVE_PIECES) {
        for (const int origin : playerPieces_[static_cast<int>(currentPlayer_)])
            forEachPoint(board_.destinations(origin, currentPlayer_), [&](int to) { plays.push_back({origin, to}); });
    } else {
        forEachPoint(removing_ ? board_.removable(currentPlayer_) : board_.emptyPoints(), [&](int point) {
            plays.push_back({point, point});
        });
    }
    return plays;
}

void TrilhaGame::play(TrilhaPlay play) {
    if (refusal(play))
        throw std::invalid_argument("Illegal Trilha play");

    switch (mode()) {
    case TrilhaGameMode::PLACE_PIECES:
        put(play.destPos, currentPlayer_);
        if (++numberOfPlays_ == ALL_PLACEMENTS)
            checkDrawCounter();
        break;
    case TrilhaGameMode::MOVE_PIECES:
        lift(play.origPos, currentPlayer_);
        put(play.destPos, currentPlayer_);
        if (drawMatchCounter_)
            ++*drawMatchCounter_;
        break;
    case TrilhaGameMode::REMOVE_PIECES:
        lift(play.destPos, opponent(currentPlayer_));
        checkDrawCounter();
        break;
    }

    // A removal leaves its point empty, so this turns the flag off again. Closing two mills at
    // once still earns one removal.
    removing_ = board_.didMill(play.destPos, currentPlayer_);
    if (removing_)
        return;
    if (checkEndMatch())
        winner_ = currentPlayer_;
    else
        currentPlayer_ = opponent(currentPlayer_);
}

void TrilhaGame::put(int point, Side side) {
    board_.put(point, side);
    piecesOf(side).push_back(point);
}

void TrilhaGame::lift(int point, Side side) {
    board_.clear(point);
    std::erase(piecesOf(side), point);
}

void TrilhaGame::checkDrawCounter() {
    if (!drawMatchCounter_ && board_.count(Side::South) == FLYING_PIECES && board_.count(Side::North) == FLYING_PIECES)
        drawMatchCounter_ = 0;
}

bool TrilhaGame::checkEndMatch() const {
    // An empty optional compares less than a number, so nothing ends here before the count has
    // started. Going from 9 to 10 gives the game to whoever made that move.
    if (drawMatchCounter_ >= MOVE_LIMIT)
        return true;
    if (mode() != TrilhaGameMode::MOVE_PIECES)
        return false;
    const Side next = opponent(currentPlayer_);
    // Three pieces can fly, so only a side with four or more loses by being shut in.
    return board_.count(next) < FLYING_PIECES || (board_.count(next) > FLYING_PIECES && board_.mobility(next) == 0);
}

} // namespace kelmora::trilha
