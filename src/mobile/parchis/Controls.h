#pragma once

#include "mobile/parchis/MoveMarks.h"
#include "mobile/parchis/SeatDice.h"

namespace kelmora::parchis {

/// The user's side of a turn: the button that throws and then confirms, the arrows, and touches on the die, the pawns
/// and the highlights.
class Controls : public TablePart {
public:
    Controls(GameScreen& table, const Pawns& pawns, MoveMarks& marks, SeatDice& dice);

    bool canRoll = false;
    /// The tiles of the pending move.
    int currentRoll = 6;

    std::optional<PieceId> selectedPiece() const { return selectedPiece_; }

    void setShown(bool shown);
    void offerThrow();
    /// Selects the piece most worth moving by `currentRoll`, if there is one.
    void suggest();
    void disable();
    /// The server has refused a request, so the user may try again.
    void onRefused();

private:
    Clip& go() const { return table_.obj("botao_go"); }
    Clip& arrow(bool right) const { return table_.obj(right ? "botao_seta_right" : "botao_seta_left"); }
    bool isMovePending() const { return table_.isMyTurn() && !canRoll; }
    /// The server has passed the turn on, which may still wait to be drawn.
    bool isTurnOver() const { return table_.currentPlayerPosition != table_.myPlayerPos; }
    /// "up", "down" or "disabled", whether the button stands for the throw or for the move.
    void setGoState(const std::string& state);
    void setArrows(const char* state);
    void enableAllButtons();
    void selectPiece(std::optional<PieceId> piece);

    void onGoPressed();
    void onGoLeft();
    void onGoReleased(PointerEvent& release);
    void onArrowPressed(bool right);
    void onDicePressed();
    void onDiceLetGo(PointerEvent& event);
    void onPawnTapped(PointerEvent& tap);
    void goButtonActivate();

    const Pawns& pawns_;
    MoveMarks& marks_;
    SeatDice& dice_;
    std::optional<PieceId> selectedPiece_;
    bool dicePressed_ = false;
};

} // namespace kelmora::parchis
