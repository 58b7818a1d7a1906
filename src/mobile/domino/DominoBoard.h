#pragma once

#include "mobile/domino/DominoRow.h"
#include "mobile/domino/DominoTable.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora::domino {

/// The 28 tiles of a hand, each in the pool, in a row or on the line. Every operation changes where a tile belongs at
/// once and queues its moves on the table's timeline. A tile that is not where a call says is logged and skipped.
class DominoBoard : TablePart {
public:
    using Ids = std::vector<std::string>;

    /// The boneyard takes the west seat's place at a table of two.
    static constexpr const char* TRASH_POSITION = "WEST";

    explicit DominoBoard(GameScreen& table);

    /// Holds the tiles, below the seats, the scores and the notices.
    const std::shared_ptr<Clip> layer;

    /// Every seat's seventh tile has landed.
    Signal<> dealt;
    Signal<> bought;

    const DominoTable& line() const { return dominoTable_; }
    /// Throws on an empty line.
    DominoPiece& endPiece(int side) const;
    const DominoRow& hand(const Position& position) const { return hands_.at(position); }
    const DominoRow& myHand() const { return hand(table_.myPlayerPos); }
    /// Null for a tile of the pool or the line.
    const DominoRow* rowOf(const DominoPiece& piece) const;
    bool hasBoneyardTiles() const;

    /// Takes every tile away and lays a new pool, face down and as yet transparent.
    void createPiecesOnTable();
    void fadeInPool();
    /// From the boneyard if it lies there, and else from the pool.
    void distribute(const Position& position, const std::string& pieceId);

    /// Plays it from whichever seat holds it.
    void play(const std::string& pieceId, int side, bool saveAnim);
    /// Returns an end tile to the user's hand.
    void takeBack(Tile tile);

    /// Turns the seats' tiles face up and brings them into view. Not queued.
    std::vector<Tween> revealHands() const;
    DominoPieces piecesInHands() const;
    const DominoPieces& piecesOnLine() const { return played_; }
    void clearBoneyard();

    /// Lays out a hand that is under way, all transparent; returns the moves that bring it into view.
    std::vector<Tween> rebuild(const Ids& line, const std::string& openingId, const std::map<Position, Ids>& hands);

private:
    std::shared_ptr<DominoPiece> takeFromPool(const std::string& pieceId);
    Tween flyToHand(const std::shared_ptr<DominoPiece>& piece, const DominoRow& row, Seconds duration);
    void deal(DominoRow& row, const std::shared_ptr<DominoPiece>& piece);
    void buy(DominoRow& row, const std::shared_ptr<DominoPiece>& piece);
    void completeDeal();
    std::vector<Tween> slideRowsOut();
    Tween moveToLine(const PlacedTile& place, Seconds duration) const;
    void rebuildLine(const Ids& line, const std::string& openingId);
    void rebuildRow(DominoRow& row, const Ids& ids);

    const bool hasBoneyard_;
    DominoPieces tablePieces_;
    std::map<Position, DominoRow> hands_;
    DominoTable dominoTable_;
    DominoPieces played_;
    std::size_t playersReady_ = 0;
    DelayedCall boneyardTidy_;
};

} // namespace kelmora::domino
