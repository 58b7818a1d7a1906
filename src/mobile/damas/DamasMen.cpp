/*
 * Keeps the position twice: `men_` owns the pieces of both sides, and `pieces_` points from each
 * square to the man on it. A captured man leaves `pieces_` but stays in `men_`, so `restore` can
 * put it back later. `setUp` must come first, as it creates the men and touch squares that the
 * other methods work on. Presses go out through the two signals, and nothing here judges whether a
 * move is legal.
 */
#include "mobile/damas/DamasMen.h"

#include "mobile/sound/SoundMananger.h"
#include "platform/core/Log.h"

namespace kelmora::damas {

namespace {

constexpr int MEN_PER_SIDE = 12;
enum MarkFrame { MAN = 1, LANDING };

} // namespace

// Touch squares are added before the men, so that the men lie above them. The opponent gets slots
// 0 to 11, which are squares 31 to 20, and the user squares 11 to 0. Men of each colour thus stand
// in `men_` by rising slot, the order in which `restoreSide` hands out places.
void DamasMen::setUp(bool myColorIsWhite) {
    clear();
    for (int square = 0; square < NUM_SQUARES; ++square) {
        Clip& area = game_.piecesLayer().addChild(touchSquares_.emplace_back(makeClip("SelectSquare")));
        area.setPosition(spotOf(square));
        area.onPress(area.own([this, square](PointerEvent& press) { squarePressed.emit(square, press.position); }));
    }
    for (int slot = 0; slot < MEN_PER_SIDE; ++slot)
        addMan(slotOf(slot), !myColorIsWhite, false);
    for (int square = MEN_PER_SIDE - 1; square >= 0; --square)
        addMan(square, myColorIsWhite, true);
}

void DamasMen::addMan(int square, bool white, bool mine) {
    // The vector may grow, but the man itself stays where it was allocated, so the reference and
    // the pointer in `pieces_` remain valid.
    DamasPiece& man = game_.piecesLayer().addChild(men_.emplace_back(make<DamasPiece>(white, mine)));
    put(man, square);
    man.setPosition(spotOf(square));
    man.onPress(man.own([this, &man] { manPressed.emit(man); }));
}

void DamasMen::clear() {
    game_.piecesLayer().removeChildren();
    // These are plain pointers and must go before `men_` releases the men.
    pieces_ = {};
    men_.clear();
    touchSquares_.clear();
}

DamasPiece* DamasMen::at(int square) const {
    return isSquare(square) ? pieces_[square] : nullptr;
}

DamasPiece* DamasMen::require(int square) const {
    if (!at(square))
        logging::warning("Damas: no man on square " + std::to_string(square));
    return at(square);
}

// Does not empty the square the man came from; the caller has to do that.
void DamasMen::put(DamasPiece& man, int square) {
    stopTweens(man);
    man.square = square;
    pieces_.at(square) = &man;
}

void DamasMen::move(int start, int target) {
    DamasPiece* man = require(start);
    if (!man)
        return;
    if (!isSquare(target) || (at(target) && target != start))
        return logging::warning("Damas: no move to square " + std::to_string(target));
    // Emptied before `put`: when a man slides back, start and target are the same, and the other
    // order would wipe it from the board.
    pieces_[start] = nullptr;
    put(*man, target);
    man->raise();
    SoundMananger::playSound("DominoPieceSound");
    tween(*man, CheckerboardScreen::MOVE_TIME).to(spotOf(target));
}

void DamasMen::capture(int square) {
    if (DamasPiece* man = require(square)) {
        pieces_[square] = nullptr;
        sendToTray(*man);
    }
}

void DamasMen::sendToTray(DamasPiece& man) {
    stopTweens(man);
    man.child("selected").hide();
    game_.moveToTray(man, man.myPiece);
}

void DamasMen::crown(int square) {
    DamasPiece* man = require(square);
    // A second call for the same man does nothing, so the sound is not repeated.
    if (!man || man->crowned())
        return;
    SoundMananger::playSound("PromoveSound");
    man->child("crown").show();
}

void DamasMen::markSelected(std::optional<int> square) {
    // An empty square gives null, which matches no man, so all marks go out.
    const DamasPiece* selected = square ? at(*square) : nullptr;
    for (const auto& man : men_)
        man->child("selected").setVisible(man.get() == selected);
}

void DamasMen::markCaptures(const CaptureGrid& grid) {
    for (const auto& row : grid)
        for (const std::optional<int> square : row) {
            if (!square || !isSquare(*square) || touchSquares_.empty())
                continue;
            Clip& mark = *touchSquares_[*square];
            // The frame depends on whether a man stands there now, so the marks must be set before
            // the men move.
            mark.gotoAndStop(at(*square) ? MAN : LANDING);
            mark.child("path").gotoAndStop(LANDING);
            CheckerboardScreen::lightMark(mark);
        }
}

void DamasMen::hideCaptureMarks() {
    for (const auto& mark : touchSquares_)
        mark->child("path").hide();
}

void DamasMen::restore(const Side& white, const Side& black) {
    // Both colours are lifted before either is placed. If both lists name a square, white gets it
    // and the black man is hidden.
    pieces_ = {};
    restoreSide(white, true);
    restoreSide(black, false);
}

// The first `removed` men of the colour go to the tray, the next ones take the listed squares, and
// the rest are hidden. With 2 removed and squares 5 and 9, men 0 and 1 go to the tray, 2 and 3 to
// the squares, and 4 to 11 vanish.
void DamasMen::restoreSide(const Side& side, bool white) {
    if (side.removed + side.squares.size() > MEN_PER_SIDE)
        logging::warning("Damas: a saved position has too many men");
    std::size_t index = 0;
    for (const auto& man : men_) {
        if (man->white != white)
            continue;
        const std::size_t number = index++;
        if (number < side.removed) {
            // An earlier restore may have hidden this man.
            man->show();
            sendToTray(*man);
            continue;
        }
        const bool listed = number - side.removed < side.squares.size();
        const int square = listed ? side.squares[number - side.removed] : -1;
        // A man with no place must not stay in the picture.
        man->setVisible(isSquare(square) && !at(square));
        if (man->visible()) {
            put(*man, square);
            man->setPosition(spotOf(square));
            man->setScale(1);
        } else if (listed) {
            logging::warning("Damas: no man can be put on square " + std::to_string(square));
        }
    }
}

} // namespace kelmora::damas
