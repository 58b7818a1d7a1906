/*
 * Keeps the record of which disc stands on which tile or in which tray, and makes the slides that
 * bring the drawing into line with it. Setting up hands out each side's clips in order; a move
 * takes the top disc off one stack, enters it elsewhere and returns the slides to the caller.
 * Places are computed from the record, so a disc has to be entered before its place on a tile can
 * be asked for. The player's own color decides which side is white and, with the board's
 * numbering, which way each side travels.
 */
#include "mobile/backgammon/BoardPieces.h"

#include "mobile/backgammon/system/BackgammonView.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/Register.h"
#include "platform/art/SymbolClass.h"
#include "platform/core/Log.h"
#include "platform/time/RandomSource.h"

namespace kelmora::backgammon {

namespace {

const SymbolClass<Disc> pieceSymbol{"BackgammonPiece"};

constexpr const char* COLOR_KEY = "backgammon_color";
/// Between the pieces of one stack, as the board is set up.
constexpr Seconds STAGGER = 0.1s;
/// A hit piece leaves once the hitting one is on its way.
constexpr Seconds HIT_DELAY = 0.5s;
constexpr Seconds LIE_DOWN = 0.2s;
/// A piece's diameter over its thickness.
constexpr double UPRIGHT_SCALE = 4;
constexpr int LANDING_SOUNDS = 3;

} // namespace

BoardPieces::BoardPieces(GameScreen& table)
    : TablePart(table), pieceColors_(Register::getInstance().getValue(COLOR_KEY).toInt() == 1 ? 1 : 0) {
    // The marks must be read before clear() below, which lays the pieces out by them.
    for (std::size_t i = 0; i < geometry_.marks.size(); ++i)
        geometry_.marks[i] = table.obj("piece" + std::to_string(i + 1) + "ref").position();
    for (const Side side : SIDES) {
        for (int number = 1; number <= PIECES_PER_SIDE; ++number)
            setOf(side).clips.push_back(&table.obj<Disc>("pieces.peca_" + positionName(side) + std::to_string(number)));
        table.obj<Disc>("icon_" + positionName(side)).setView(Disc::View::Top);
    }
    clear();
    applyColors();
}

void BoardPieces::showBoardNumbers(bool south) {
    numberedForSouth_ = south;
    table_.obj("numbers").gotoAndStop(south ? "south" : "north");
    table_.obj("numbers").show();
}

// South runs towards the low tiles when it is white on a board numbered for south, or black on one
// numbered for north; north runs the other way.
bool BoardPieces::travelsDownwards() const {
    return isWhite(Side::South) == numberedForSouth_;
}

// A hit piece starts its journey again, so the side that travels downwards waits on the highest
// tile and the other on tile 0.
int BoardPieces::barOf(Side side) const {
    return travelsDownwards() == (side == Side::South) ? NUM_TILES - 1 : 0;
}

Side BoardPieces::ownerOf(const Disc& piece) const {
    return CollectionUtils::contains(of(Side::South), &piece) ? Side::South : Side::North;
}

std::optional<int> BoardPieces::tileOf(const Disc& piece) const {
    for (int tile = 0; tile < NUM_TILES; ++tile)
        if (CollectionUtils::contains(on(tile), &piece))
            return tile;
    return std::nullopt;
}

// The piece must be on a tile: for one in a tray or not yet placed, value() throws.
Point BoardPieces::placeOf(const Disc& piece) const {
    const int tile = tileOf(piece).value();
    return geometry_.onTile(tile, static_cast<int>(std::ranges::find(on(tile), &piece) - on(tile).begin()));
}

// The bottom piece decides the owner of the whole stack, so a tile is counted for one side only.
BoardCounts BoardPieces::counts() const {
    BoardCounts board{.downwards = travelsDownwards()};
    for (int tile = 0; tile < NUM_TILES; ++tile)
        if (!on(tile).empty())
            (ownerOf(*on(tile).front()) == Side::South ? board.own : board.opposing).at(tile) = std::ssize(on(tile));
    return board;
}

void BoardPieces::switchTheme() {
    SoundMananger::playSound("PokerToqueSound");
    pieceColors_ = 1 - pieceColors_;
    applyColors();
    Register::getInstance().saveValueSoon(COLOR_KEY, pieceColors_);
}

void BoardPieces::applyColors() {
    // Frames count from 1: color set 0 shows frame 1, and set 1 shows frame 2.
    table_.obj("botao_cor").gotoAndStop(pieceColors_ + 1);
    for (const Side side : SIDES) {
        // Until the player's color is known, isWhite() has nothing to go by, so neither side is
        // drawn dark.
        const bool dark = !myColor_.empty() && !isWhite(side);
        table_.obj<Disc>("icon_" + positionName(side)).setColor(pieceColors_, dark);
        for (Disc* piece : of(side))
            piece->setColor(pieceColors_, dark);
    }
}

void BoardPieces::createPiece(const std::string& color, int tile, const std::string& myColor) {
    // This must come before sideOf(), which compares with the stored color. A changed color also
    // swaps which clips are dark.
    if (std::exchange(myColor_, myColor) != myColor)
        applyColors();
    const Side side = sideOf(color);
    Set& set = setOf(side);
    const bool off = tile == BackgammonView::BORNE_OFF;
    // The last test keeps the index into the clips in range: once a side's clips are all handed
    // out, further pieces are refused.
    if ((!off && !isTile(tile)) || set.handedOut == set.clips.size())
        return logging::warning("Backgammon: no " + color + " piece can be placed on " + std::to_string(tile));

    for (const Side each : SIDES)
        table_.obj("icon_" + positionName(each)).show();
    Disc& piece = *set.clips[set.handedOut++];
    piece.show();
    // The delay is worked out before the piece is entered, so the first on a tile starts at once
    // and the third after 0.2 s. The slide is kept so that move() can finish it early.
    placings_[&piece] =
        off ? putInTray(piece, side, STAGGER * set.tray.size()) : putOnTile(piece, tile, STAGGER * on(tile).size());
}

std::optional<BoardPieces::Move> BoardPieces::move(int from, int to, std::optional<Side> tray) {
    if (!isTile(from) || on(from).empty() || (!tray && !isPoint(to))) {
        logging::warning("Backgammon: no piece can move from " + std::to_string(from) + " to " + std::to_string(to));
        return std::nullopt;
    }
    Disc& piece = *on(from).back();
    placings_[&piece].finish();
    piecesOnBoard_[from].pop_back();
    Move move{&piece, ownerOf(piece), {}};

    Disc* hit = nullptr;
    // A lone opposing piece leaves the record before the mover enters, which gives the mover index
    // 0 at the bottom of the stack. Own pieces are never hit.
    if (!tray && on(to).size() == 1 && ownerOf(*on(to).front()) != move.side)
        hit = std::exchange(piecesOnBoard_[to], {}).front();
    move.slides.push_back(tray ? putInTray(piece, *tray) : putOnTile(piece, to));
    if (hit)
        move.slides.push_back(putOnTile(*hit, barOf(ownerOf(*hit))));
    // Every slide of the move, the hit piece's included, gets its own randomly picked landing
    // sound.
    for (Tween& landing : move.slides)
        landing.onEnd(
            table_.sound("TrilhaPecaSound" + std::to_string(1 + RandomSource::getInstance().below(LANDING_SOUNDS))));
    return move;
}

Tween BoardPieces::slide(Disc& piece, Point place, Seconds delay) {
    // Raising and turning wait for the slide to start, because the record may be several moves
    // ahead of what is on the screen.
    return tween(piece, SLIDE).to(place).delay(delay).onStart(own([&piece] {
        piece.raise();
        piece.setView(Disc::View::Top);
    }));
}

Tween BoardPieces::putOnTile(Disc& piece, int tile, Seconds delay) {
    // Entered first, since placeOf() finds the piece through the record.
    piecesOnBoard_.at(tile).push_back(&piece);
    if (isPoint(tile))
        return slide(piece, placeOf(piece), delay);
    // Any slide to the bar gets the extra delay and the capture sound, also when a piece is set up
    // there. For a north piece the stars appear where it stands as the slide starts, which for a
    // hit is the point it was hit on.
    Tween toBar = slide(piece, placeOf(piece), delay + HIT_DELAY);
    if (ownerOf(piece) == Side::South)
        return toBar.onStart(table_.sound("ParchisPeaoCapturadoSound"));
    return toBar.onStart(table_.sound("ParchisCapturarPeaoSound")).onStart(own([this, &piece] {
        showStars(piece.position());
    }));
}

Tween BoardPieces::putInTray(Disc& piece, Side tray, Seconds delay) {
    // Taken before the piece is added, so the tray's present size is the index of the next free
    // slot: 0 for the first piece.
    const Point place = geometry_.inTray(tray, std::ssize(borneOff(tray)));
    setOf(tray).tray.push_back(&piece);
    return slide(piece, place, delay).onEnd(own([this, &piece] {
        // The edge view is stretched to the height of a full disc and then shrunk to its own
        // thickness, so the piece seems to tip over flat. Sound and stars follow for south's
        // pieces only.
        piece.setView(Disc::View::Side);
        piece.setScaleY(UPRIGHT_SCALE);
        tween(piece, LIE_DOWN).scaleY(1);
        if (ownerOf(piece) == Side::North)
            return;
        SoundMananger::playSound("ParchisPeaoFinalSound");
        showStars(piece.position());
    }));
}

void BoardPieces::showStars(Point place) {
    Clip& stars = table_.obj("stars");
    stars.setPosition(place);
    stars.gotoAndPlay(2);
}

void BoardPieces::lineUp() {
    for (const Side side : SIDES)
        for (Disc* piece : of(side))
            piece->show();
}

void BoardPieces::clear() {
    piecesOnBoard_ = {};
    placings_.clear();
    for (const Side side : SIDES) {
        setOf(side).tray.clear();
        setOf(side).handedOut = 0;
        table_.obj("icon_" + positionName(side)).hide();
        int fromTheTop = PIECES_PER_SIDE;
        for (Disc* piece : of(side)) {
            // Running slides are stopped before the position is set, or they would carry the piece
            // away again.
            stopTweens(*piece);
            piece->hide();
            piece->setView(Disc::View::Side);
            piece->setScale(1);
            // The first clip gets the highest slot and the last one slot 0. As createPiece() hands
            // clips out in the same order, the column empties from its high end.
            piece->setPosition(geometry_.inTray(side, --fromTheTop));
        }
    }
}

} // namespace kelmora::backgammon
