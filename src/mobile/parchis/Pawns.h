#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/parchis/ServerFrame.h"
#include "mobile/parchis/TileGeometry.h"

namespace kelmora::parchis {

/// The sixteen pawns and the record of where each stands. The record changes when a report arrives, ahead of the hops.
class Pawns : public TablePart {
public:
    /// One pawn's move, not yet queued.
    struct Walk {
        std::vector<Tween> hops{};
        /// When a further hop would start.
        Seconds length{};
    };

    explicit Pawns(GameScreen& table);

    ParchisBoard board;
    ServerFrame frame;
    /// The last one to go from one tile to another.
    std::optional<PieceId> lastMovedPiece;
    Signal<> hopStarted;

    const TileGeometry& geometry() const { return geometry_; }
    Clip& pawn(PieceId piece) const;
    Point homeOf(PieceId piece) const;
    /// The user's pawn, of those still under way, that is nearest to a point of the stage.
    std::optional<PieceId> nearestTo(Point stagePoint) const;

    void setMyPlayerColor(const std::string& serverPlayerId);
    /// Empties the record and puts every pawn at home.
    void clear(bool shown);
    /// Places all at once, from the server's tile ids in the server's order of pieces.
    void restore(const std::vector<std::string>& tileIds);

    /// Where a piece will stand once these, itself among them, are on the tile.
    Point placeAmong(const std::vector<PieceId>& pieces, PieceId piece, int tile) const;
    /// From where the record has the piece.
    Walk walk(PieceId piece, int tile, Point place);
    Tween slideHome(PieceId piece, Seconds delay = 0s);

private:
    void updatePiecesLayers();

    TileGeometry geometry_;
};

} // namespace kelmora::parchis
