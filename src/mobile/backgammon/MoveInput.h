#pragma once

#include "mobile/backgammon/TableDice.h"

namespace kelmora::backgammon {

class BackgammonSystem;

/// The user's move: selecting a piece, the marks on its targets, and playing one by a tap or a drop. A move is only
/// sent from here; it is drawn when the answer comes.
class MoveInput : public TablePart {
public:
    MoveInput(GameScreen& table, const BoardPieces& pieces, TableDice& dice);

    /// Null online.
    std::shared_ptr<BackgammonSystem> engine;

    /// The tile of the selected piece, while its marks are up.
    std::optional<int> selectedTile() const { return selectedTile_; }
    const std::vector<Target>& targets() const { return targets_; }
    Clip& markOf(std::size_t target) const;
    /// A play has been sent and not all its single moves have come back.
    bool isWaiting() const { return waitingMovements_ > 0; }

    /// Selects the piece most worth moving and lets the user at the pieces.
    void suggestPiece();
    void enableSouthPieces() { enabled_ = !isWaiting(); }
    void clearHighlights();
    void hideSelection();

    /// A move has been entered in the record.
    void onMoved(const BoardPieces::Move& move);
    /// Ends the drag, the wait and the memory of this turn; a piece that is out of its place slides back.
    void reset();

private:
    void selectTile(int tile);
    void highlightPossibleMovements(int tile);
    void highlightClicked(std::size_t target, Point finger);
    void refuse(std::size_t target);
    void propagatePlay(std::size_t target, Point finger);

    void onPress(Disc& piece);
    void checkDrag();
    void drop(Point finger);
    std::optional<std::size_t> targetUnder(const Disc& piece) const;
    /// Ends a drag and gives up the piece that is out of its place, if any.
    Disc* takeLoosePiece();
    Tween returnPieceToPlace(Disc& piece);

    const BoardPieces& pieces_;
    TableDice& dice_;
    std::optional<int> selectedTile_;
    std::vector<Target> targets_;
    /// Being dragged, or dropped on a target and waiting for its move.
    Disc* loose_ = nullptr;
    Disc* lastMovedPiece_ = nullptr;
    int waitingMovements_ = 0;
    bool enabled_ = false;
    Owner gesture_;
};

} // namespace kelmora::backgammon
