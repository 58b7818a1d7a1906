#pragma once

#include "mobile/system/LocalTable.h"

namespace kelmora::trilha {

/// What the Trilha engine needs of its table, in the server's own terms. Tiles run from 1 to 24.
class TrilhaTable : public virtual LocalTable {
public:
    virtual void showPiecesOnDrawer(bool darkPieces, bool isRefresh) = 0;
    /// `playTime` is in milliseconds; -1 shows the turn without a countdown.
    virtual void showTrilhaPlayTime(int playTime, const std::string& position, bool keep) = 0;
    virtual void onPutPieceOnPanel(const std::string& position, int tileId) = 0;
    virtual void movePiece(int originId, int endId, const std::string& position) = 0;
    virtual void playerCanRemovePiece(bool myPlayer) = 0;
    virtual void opponentMill() = 0;
    virtual void removePieceFromBoard(int tileId) = 0;
    /// The points are the pieces each seat has taken, which need not say who won: `winner` is a nick.
    virtual void endGameTrilha(int pointsSouth, int pointsNorth, const std::string& winner) = 0;
};

} // namespace kelmora::trilha
