#pragma once

#include "mobile/damas/DamasMen.h"

namespace kelmora::damas {

/// The user's side of a turn: the selected man, the drag, and the move that awaits its answer.
class DamasInput : public TablePart {
public:
    DamasInput(GameScreen& table, DamasMen& men) : TablePart(table), men_(men) {}

    void listen();
    void beginTurn();
    /// Marks the user's man on that square, or unmarks it, and makes it the one to move.
    void select(int square, bool shown);
    void onInvalidMove(bool showMsg);
    /// Shows a step that the peer has decided, by either side. After a hop the peer knows which man goes on.
    void showStep(int start, int target, bool isHop);
    /// Ends the drag. Its man slides back, unless it is the one about to move from `movingFrom`.
    void endDrag(std::optional<int> movingFrom = {});

private:
    void onSquarePressed(int square, Point finger);
    void onManPressed(DamasPiece& man);
    void drop(Point finger);
    void sendMove(int target);
    void acceptPressesAfter(Seconds delay);

    DamasMen& men_;
    std::optional<int> lastSelectSpot_;
    /// Where the user's man stands that has captured in this turn. It stays selected, since it may have to go on.
    std::optional<int> chainSquare_;
    /// The square of the man in hand. It stays set after a drop, until the peer has answered.
    std::optional<int> dragStart_;
    /// The next move has to say which man makes it.
    bool firstPlay_ = true;
    bool waitingPlayResponse_ = false;
    DelayedCall answered_;
    Owner gesture_;
};

} // namespace kelmora::damas
