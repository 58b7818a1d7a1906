/*
 * Generates the positions one ply on for the bot's search. expand picks the plays that the mode
 * allows and son makes each on a copy of the node, which leaves the parent as it was and hands
 * myColor_ down unchanged, so evaluate judges the whole tree from the root player's side.
 */
#include "mobile/trilha/system/bot/TrilhaPlayTreeNode.h"

#include "mobile/trilha/system/bot/TrilhaBoardEvaluator.h"

namespace kelmora::trilha {

using enum TrilhaGameMode;

TrilhaPlayTreeNode::TrilhaPlayTreeNode(const TrilhaGame& game)
    : board_(game.board()), myColor_(game.currentPlayer()), color_(myColor_), mode_(game.mode()),
      numOfPlays_(static_cast<std::uint8_t>(game.numberOfPlays())) {}

void TrilhaPlayTreeNode::expand(std::vector<TrilhaPlayTreeNode>& sons) const {
    if (TrilhaBoardEvaluator::isGameOver(board_, mode_))
        return;
    if (mode_ == MOVE_PIECES) {
        forEachPoint(board_.pieces(color_), [&](int origin) {
            forEachPoint(board_.destinations(origin, color_), [&](int to) { sons.push_back(son(origin, to)); });
        });
    } else {
        forEachPoint(mode_ == PLACE_PIECES ? board_.emptyPoints() : board_.removable(color_),
                     [&](int point) { sons.push_back(son(point, point)); });
    }
}

int TrilhaPlayTreeNode::evaluate() const {
    return TrilhaBoardEvaluator::evaluate(board_, myColor_, color_, numOfPlays_, mode_);
}

TrilhaPlayTreeNode TrilhaPlayTreeNode::son(int origin, int destination) const {
    TrilhaPlayTreeNode next = *this;
    next.origPos_ = static_cast<std::uint8_t>(origin);
    next.destPos_ = static_cast<std::uint8_t>(destination);
    ++next.numOfPlays_;
    // Fits all three modes: it lifts a moving piece, takes an opposing one, and does nothing to
    // the empty point of a placement.
    next.board_.clear(origin);
    if (mode_ != REMOVE_PIECES) {
        next.board_.put(destination, color_);
        if (next.board_.didMill(destination, color_)) {
            // Returns before color_ changes, because whoever closed the mill also chooses the
            // piece to take.
            next.mode_ = REMOVE_PIECES;
            return next;
        }
    }
    const int placed = mode_ == REMOVE_PIECES ? numOfPlays_ : next.numOfPlays_;
    next.mode_ = placed < TrilhaGame::ALL_PLACEMENTS ? PLACE_PIECES : MOVE_PIECES;
    next.color_ = opponent(color_);
    return next;
}

} // namespace kelmora::trilha
