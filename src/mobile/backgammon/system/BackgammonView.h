#pragma once

#include "mobile/system/LocalTable.h"

namespace kelmora::backgammon {

/// What the backgammon engine needs of its table (`BackgammonTable` being the board), in the server's own terms.
/// Colours are "WHITE" and "BLACK", dice are 1 and 2.
class BackgammonView : public virtual LocalTable {
public:
    // The table's places besides the points 1 to 24.
    static constexpr int NORTH_BAR = 0;
    static constexpr int SOUTH_BAR = 25;
    static constexpr int BORNE_OFF = 30;

    virtual void createPiece(const std::string& color, int tile, const std::string& myColor) = 0;
    virtual void beginDistribution2() = 0;
    virtual void showBoardNumbers(bool south) = 0;

    virtual void sweepstakePlayer(const std::string& position) = 0;
    virtual void rollDiceSweepstake(int numberRolled, int diceId, const std::string& color, bool fromServer) = 0;
    virtual void playerSweepstaked(const std::string& position) = 0;
    virtual void rollBothDices(int numberRolled1, int numberRolled2, const std::string& color, bool fromServer) = 0;

    /// `playTime` is in milliseconds; -1 shows the turn without a countdown.
    virtual void showBackgammonPlayTime(int playTime, const std::string& position) = 0;
    virtual void clearHighlights() = 0;
    /// Hides the mark of the selected piece. Only the local engine asks for this.
    virtual void hideSelection() = 0;

    /// Announces a hit; the move that follows draws it.
    virtual void capturePiece(int piecePos) = 0;
    virtual void movePiece(int piecePos, int newTile, int diceId, const std::string& bearOffPosition,
                           bool fromServer) = 0;
    virtual void rescuePiece(const std::string& color, int newPos, int diceId) = 0;
    virtual void bearOffPiece(const std::string& color, int oldPiecePos, int diceId, bool fromServer) = 0;
    /// The points are the pieces each seat has borne off.
    virtual void endGameBackgammon(int pointsSouth, int pointsNorth) = 0;
};

} // namespace kelmora::backgammon
