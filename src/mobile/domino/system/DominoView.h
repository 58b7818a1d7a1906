#pragma once

#include "mobile/system/LocalTable.h"

namespace kelmora::domino {

/// What the Domino engine needs of its table. A piece id is its two digits, "00" to "66".
class DominoView : public virtual LocalTable {
public:
    virtual void beginDistribution() = 0;
    /// A piece of the deal, or one bought from the boneyard.
    virtual void distribute(const std::string& position, const std::string& pieceId) = 0;
    /// `side` is `LEFT_SIDE` or `RIGHT_SIDE`. The user's own plays are echoed too.
    virtual void playPiece(const std::string& pieceId, int side, bool echo) = 0;
    virtual void onPass() = 0;
    virtual void onBuy(const std::string& position) = 0;
    virtual void showMessageWithoutSound(const std::string& text) = 0;
    virtual void changePassButtonVisibility(bool visible, bool force) = 0;
    virtual void setOnPassPropagating(bool propagating) = 0;
    /// The table requests `methodToPropagate` once it has shown the end of the match.
    virtual void updateScore(int total1, int total2, bool showScoreboard, const std::string& methodToPropagate) = 0;
    virtual void endMatch() = 0;
};

} // namespace kelmora::domino
