#pragma once

#include "mobile/domino/DominoBoard.h"

namespace kelmora::domino {

class DominoGameScreen;

/// The user's way to play: dragging a tile to an end, or selecting it and tapping the felt there. It also shows the
/// outlines of where the selected tile may go.
class DominoInput : public GamePart<DominoGameScreen> {
public:
    DominoInput(DominoGameScreen& screen, const DominoBoard& board);

    /// Whether the hand takes touches.
    void setEnabled(bool enabled);
    /// A tile that is being dragged goes back to the hand.
    void cancelDrag();
    void setHelpInvisible();

private:
    void onPress(PointerEvent& press);
    void onMove();
    void onRelease(PointerEvent& release);
    void onFeltTap(PointerEvent& tap);
    std::shared_ptr<DominoPiece> endDrag();

    void onPieceSelected(DominoPiece& piece);
    void selectOpeningTile();
    void drawHelp(Tile tile);
    /// `point` decides the end; `touch` only the side that is reported for an opening tile.
    void handlePlay(DominoPiece& piece, Point point, Point touch);
    std::optional<int> chooseEnd(Tile tile, Point point) const;
    void sendPlay(const DominoPiece& piece, int side);
    void returnToSlot(DominoPiece& piece, double raisedBy = 0);

    const DominoBoard& board_;
    /// For the left end and the right.
    std::array<std::shared_ptr<Clip>, 2> helps_;
    std::shared_ptr<DominoPiece> dragPiece_;
    int dragTouch_ = 0;
    Tween currentSelection_;
    bool enabled_ = false;
};

} // namespace kelmora::domino
