#pragma once

#include "mobile/chess/ChessClock.h"
#include "mobile/chess/ChessInput.h"
#include "mobile/chess/MovesBox.h"
#include "mobile/chess/system/ChessTable.h"

namespace kelmora::chess {

class ChessSystem;

/// The chess table. It reports the squares that the player touches and draws what the server or the engine decides.
/// Squares are in the viewer's frame: 0 is the bottom left corner, whichever colour the player has.
class ChessGameScreen : public CheckerboardScreen, public ChessTable {
public:
    explicit ChessGameScreen(const TableSetup& setup) : CheckerboardScreen(setup, "gameActions") {
        traits.hasOwnersButton = false;
    }

    void setUp() override;
    void deInit() override;
    std::string getRealName() const override { return "Xadrez"; }

    /// Null for an empty square.
    ChessPiece* getPieceAt(int square) const { return pieces_.at(square); }
    /// Null online.
    ChessSystem* engine() const { return system_.get(); }

    void setColor(bool myColorIsWhite) override;
    void setCurrentPlayer2(const std::string& position, double playTime) override;
    void selectPiece(int square, bool selected) override;
    void showValidMoves(const std::vector<int>& squares) override { pieces_.showValidMoves(squares); }
    void onInvalidMove(bool showErrorMsg) override { input_.onInvalidMove(showErrorMsg); }
    void movePiece(int from, int to, bool capture) override;
    void capturePiece(int square);
    void piecePromotion(const std::string& color, int square) override;
    void promovePiece(int square, const std::string& pieceType) override { pieces_.promote(square, pieceType); }
    void check(bool mate) override { errorMessage(mate ? "checkMate" : "kingOnCheck"); }
    void endMatch(const Value& gameInfo) override;
    void endGame(const Value& gameInfo) override;

    void onGameEnded() override;
    void onAskForDraw() override { askOnMyTurn("considerDraw", "offerDraw"); }
    /// The clocks tell the time here, so the opponent's light does not run down.
    void playLightTime() override {}

protected:
    void registerCalls(CallTable& calls) override;
    void createShared() override;
    void onSeated() override;

private:
    void askOnMyTurn(const char* questionKey, const char* request);
    void showTime(const Position& position, int secondsLeft);
    void dropClocks();

    ChessPieces pieces_{*this};
    ChessInput input_{*this, pieces_};
    std::optional<MovesBox> moves_;
    std::optional<ChessClock> northClock_;
    std::optional<ChessClock> southClock_;
    std::shared_ptr<Clip> promotion_;
    std::shared_ptr<Clip> endMatchMc_;
    std::shared_ptr<ChessSystem> system_;
};

} // namespace kelmora::chess
