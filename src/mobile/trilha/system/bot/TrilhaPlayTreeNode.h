#pragma once

#include "mobile/trilha/system/TrilhaGame.h"

namespace kelmora::trilha {

/// A position in the bot's play tree.
class TrilhaPlayTreeNode {
public:
    /// The root: the game as it stands, searched for the side to play.
    explicit TrilhaPlayTreeNode(const TrilhaGame& game);

    bool isMyTurn() const { return color_ == myColor_; }
    void expand(std::vector<TrilhaPlayTreeNode>& sons) const;
    int evaluate() const;
    TrilhaPlay getPlay() const { return {origPos_, destPos_}; }

private:
    TrilhaPlayTreeNode son(int origin, int destination) const;

    TrilhaBoard board_;
    Side myColor_;
    Side color_; ///< The side to act.
    TrilhaGameMode mode_;
    std::uint8_t origPos_ = 0;
    std::uint8_t destPos_ = 0;
    /// The placements made before the search, plus every ply of it, removals too.
    std::uint8_t numOfPlays_;
};

} // namespace kelmora::trilha
