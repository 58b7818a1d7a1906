#pragma once

#include "mobile/backgammon/BoardGeometry.h"
#include "mobile/backgammon/MoveRules.h"
#include "mobile/graphics/table/Disc.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora::backgammon {

inline constexpr std::array SIDES{Side::South, Side::North};

inline std::string positionName(Side side) {
    return side == Side::South ? "SOUTH" : "NORTH";
}

/// The thirty pieces and the record of where each stands. The record changes when a call arrives, ahead of the slides.
class BoardPieces : public TablePart {
public:
    static constexpr Seconds SLIDE = 0.75s;

    /// A move that is in the record and has yet to be drawn.
    struct Move {
        Disc* piece;
        Side side;
        /// The moving piece's comes first.
        std::vector<Tween> slides;
    };

    explicit BoardPieces(GameScreen& table);

    /// "WHITE" or "BLACK"; empty until a piece has been placed.
    const std::string& myColor() const { return myColor_; }
    Side sideOf(const std::string& color) const { return color == myColor_ ? Side::South : Side::North; }
    bool isWhite(Side side) const { return (myColor_ == "WHITE") == (side == Side::South); }
    void showBoardNumbers(bool south);
    int barOf(Side side) const;

    /// All of the side's clips, placed or not.
    const std::vector<Disc*>& of(Side side) const { return sets_.at(static_cast<int>(side)).clips; }
    /// Bottom piece first.
    const std::vector<Disc*>& on(int tile) const { return piecesOnBoard_.at(tile); }
    const std::vector<Disc*>& borneOff(Side side) const { return sets_.at(static_cast<int>(side)).tray; }
    /// None for a piece in a tray.
    std::optional<int> tileOf(const Disc& piece) const;
    /// Where the record has a piece that is on a tile.
    Point placeOf(const Disc& piece) const;
    BoardCounts counts() const;
    const BoardGeometry& geometry() const { return geometry_; }

    void createPiece(const std::string& color, int tile, const std::string& myColor);
    /// Moves the top piece, to that side's tray if one is given, and hits a lone opposing piece. None for a move that
    /// does not fit the board.
    std::optional<Move> move(int from, int to, std::optional<Side> tray);
    /// Shows the pieces that are still to be placed, in the starting column.
    void lineUp();
    /// Empties the record and hides the pieces.
    void clear();
    void switchTheme();

private:
    struct Set {
        std::vector<Disc*> clips;
        std::vector<Disc*> tray;
        std::size_t handedOut = 0;
    };

    Set& setOf(Side side) { return sets_.at(static_cast<int>(side)); }
    Side ownerOf(const Disc& piece) const;
    bool travelsDownwards() const;
    void applyColors();
    /// Both enter the piece in the record and return its slide.
    Tween putOnTile(Disc& piece, int tile, Seconds delay = 0s);
    Tween putInTray(Disc& piece, Side tray, Seconds delay = 0s);
    Tween slide(Disc& piece, Point place, Seconds delay);
    void showStars(Point place);

    BoardGeometry geometry_;
    std::array<std::vector<Disc*>, NUM_TILES> piecesOnBoard_;
    std::array<Set, 2> sets_;
    /// The slides that set the board up. One that has yet to start would take a moved piece back.
    std::map<const Disc*, Tween> placings_;
    std::string myColor_;
    bool numberedForSouth_ = true;
    int pieceColors_;
};

} // namespace kelmora::backgammon
