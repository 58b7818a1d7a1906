#pragma once

#include "mobile/trilha/TrilhaPieces.h"

namespace kelmora::trilha {

/// The user's taps and drags, with the marks that guide them. A move is checked against the edges before it is sent,
/// and no piece takes its new place until the peer says so.
class TrilhaInput : TablePart {
public:
    TrilhaInput(GameScreen& table, TrilhaPieces& pieces);

    /// The user has closed a mill and must remove a piece.
    bool captureTime = false;

    /// Ends any drag and hands over the selected piece, if there is one.
    TrilhaPiece* takeSelection();
    /// Queues the piece's way back to its tile or its drawer.
    void putBack(TrilhaPiece& piece);
    /// At a turn change of the moving phase: every piece on the board is on its tile and may be dragged.
    void enableSouthPieces();
    void hideTargets();

private:
    void onTileReleased(int tile, Point finger);
    void onClickedOppPiece(const TrilhaPiece& piece, Point finger);
    void onPiecePressed(TrilhaPiece& piece);
    void onSelectPiece(TrilhaPiece& piece);
    void checkDrag();
    void drop(Point finger);
    /// The first tile under the piece that it may take.
    std::optional<int> targetUnder(const TrilhaPiece& piece) const;
    void send(const char* request, const Args& args, Point finger);
    Clip& markOf(int tile) const { return table_.obj("highlight" + std::to_string(tile)); }

    TrilhaPieces& pieces_;
    TrilhaPiece* selectedPiece_ = nullptr;
    TrilhaPiece* dragged_ = nullptr;
    /// Lies where it was dropped until the peer answers.
    TrilhaPiece* unanswered_ = nullptr;
    Owner gesture_;
};

} // namespace kelmora::trilha
