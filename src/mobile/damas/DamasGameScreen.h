#pragma once

#include "mobile/damas/DamasInput.h"

namespace kelmora::damas {

class DamasSystem;

/// The draughts table. It sends the man and the target that the player picks and draws what the peer decides.
class DamasGameScreen : public CheckerboardScreen, public DamasTable {
public:
    explicit DamasGameScreen(const TableSetup& setup);

    void setUp() override;
    void deInit() override;
    std::string getRealName() const override { return "Damas"; }
    Seconds getDefaultPlaytime() const override { return 90s; }
    Seconds onPayDelay() const override { return 4s; }

    const DamasMen& men() const { return men_; }
    /// Null when the server runs the match.
    DamasSystem* engine() const { return system_.get(); }

    void setColor(bool myColorIsWhite) override;
    void setCurrentPlayer(const Position& position) override;
    void selectPiece(int slot, bool selected, bool fromServer) override;
    void movePieceTo(int target, int start) override { input_.showStep(start, target, false); }
    void capturePiece(int target, int start, int captured) override;
    void crownPiece(int square) override { men_.crown(square); }
    void showCaptureMoves2(const CaptureGrid& grid) override;
    /// Of the removed men only the number counts.
    void setBoardPiecesPositions(const std::vector<int>& whitePos, const std::vector<int>& blackPos,
                                 const Value::List& whitePosRemoved, const Value::List& blackPosRemoved);
    void onInvalidMove(bool showMsg) override { input_.onInvalidMove(showMsg); }
    void endMatch() override { resetTrays(); }
    void endGame(const Value& gameInfo) override;

protected:
    void registerCalls(CallTable& calls) override;

private:
    void addMovesLogButton();

    DamasMen men_;
    DamasInput input_{*this, men_};
    std::shared_ptr<DamasSystem> system_;
};

} // namespace kelmora::damas
