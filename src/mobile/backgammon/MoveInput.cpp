/*
 * Turns presses, drags and taps on south's pieces into moves to be sent, and shows where a
 * selected piece may go. Selecting a tile fills the target list; a tap on a mark or a drop then
 * picks a target, and the play goes out as single hops. From then on input is off and the hops are
 * counted until onMoved() has been called for each, or reset() ends the wait. The record is only
 * read here, so a dropped piece stays loose until one of those two calls settles it.
 */
#include "mobile/backgammon/MoveInput.h"

#include "mobile/backgammon/system/BackgammonSystem.h"
#include "platform/display/Stage.h"

namespace kelmora::backgammon {

namespace {

using Kind = Target::Kind;

// A target's index also picks its mark, so no more than four targets can be shown at a time.
constexpr std::size_t MARKS = 4;
/// By `Target::Kind`.
constexpr std::array MARK_NAMES{"highlight", "captura", "invalido"};
/// A capture mark stands nearer the middle, so that the piece to be hit shows.
constexpr double CAPTURE_SHIFT = 30;
constexpr Seconds RETURN_SLIDE = 0.3s;
constexpr int TRAY_AREA = 25;

Clip& mark(const GameScreen& table, const char* kind, std::size_t target) {
    return table.obj(kind + std::to_string(target + 1));
}

} // namespace

MoveInput::MoveInput(GameScreen& table, const BoardPieces& pieces, TableDice& dice)
    : TablePart(table), pieces_(pieces), dice_(dice) {
    for (Disc* piece : pieces.of(Side::South))
        piece->onPress(own([this, piece] { onPress(*piece); }));
    // Each kind has its own set of marks, but the handler passes on just the number, which is the
    // index into the targets.
    for (const char* kind : MARK_NAMES)
        for (std::size_t n = 0; n < MARKS; ++n)
            mark(table, kind, n).onTap(own([this, n](PointerEvent& tap) { highlightClicked(n, tap.position); }));
}

Clip& MoveInput::markOf(std::size_t target) const {
    return mark(table_, MARK_NAMES.at(static_cast<int>(targets_.at(target).kind)), target);
}

// Selection

void MoveInput::suggestPiece() {
    // New targets during a drag would replace those the drop is about to be judged by.
    if (isWaiting() || loose_)
        return;
    enabled_ = true;
    const BoardCounts board = pieces_.counts();
    // Stays empty if the last moved piece has gone to the tray.
    const auto lastMoved = lastMovedPiece_ ? pieces_.tileOf(*lastMovedPiece_) : std::nullopt;
    if (const auto tile = suggestTile(board, dice_.state(), lastMoved))
        return selectTile(*tile);
    // The crossed-out marks of the foremost piece say that there is no move.
    hideSelection();
    for (int pips = 1; pips < NUM_TILES; ++pips)
        if (board.own.at(board.pips(pips)) > 0)
            return highlightPossibleMovements(board.pips(pips));
}

// The tile must hold a piece, as the ring is put around the top one.
void MoveInput::selectTile(int tile) {
    Clip& ring = table_.obj("selected");
    ring.setPosition(pieces_.placeOf(*pieces_.on(tile).back()));
    ring.show();
    highlightPossibleMovements(tile);
}

void MoveInput::hideSelection() {
    table_.obj("selected").hide();
}

void MoveInput::highlightPossibleMovements(int tile) {
    // The old marks have to go first: they are found through the old targets, which are replaced
    // below.
    clearHighlights();
    if (engine && !engine->isEqualToCurrentPlayerColor(pieces_.myColor()))
        return;
    const BoardCounts board = pieces_.counts();
    selectedTile_ = tile;
    targets_ = findTargets(board, dice_.state(), tile);
    for (std::size_t n = 0; n < targets_.size(); ++n) {
        const Target& target = targets_[n];
        // The next free slot in the tray serves for bearing off; a point replaces it below.
        Point place = pieces_.geometry().inTray(Side::South, std::ssize(pieces_.borneOff(Side::South)));
        if (isPoint(target.tile)) {
            const bool blot = board.opposing.at(target.tile) == 1;
            // A lone opposing piece will leave, so the mark goes to the bottom slot. Otherwise it
            // takes the next free one: on three pieces, index 3.
            place = pieces_.geometry().onTile(target.tile, blot ? 0 : std::ssize(pieces_.on(target.tile)));
        }
        if (target.kind == Kind::Capture)
            place.y += target.tile > LAST_POINT / 2 ? CAPTURE_SHIFT : -CAPTURE_SHIFT;
        Clip& shown = markOf(n);
        shown.gotoAndStop(1);
        shown.text("numero").setText(target.label);
        shown.setPosition(place);
        shown.setVisible(target.shown);
    }
}

void MoveInput::clearHighlights() {
    // markOf() reads the targets, so the marks are hidden before the list is emptied.
    for (std::size_t n = 0; n < targets_.size(); ++n)
        markOf(n).hide();
    targets_.clear();
    selectedTile_.reset();
}

// Playing

void MoveInput::highlightClicked(std::size_t target, Point finger) {
    // While a piece is dragged, or dropped and waiting for its move, taps on marks do nothing.
    if (loose_)
        return;
    if (targets_.at(target).isPlayable())
        propagatePlay(target, finger);
    else
        refuse(target);
}

void MoveInput::refuse(std::size_t target) {
    markOf(target).gotoAndPlay(2);
    table_.errorMessage("backgammonInvalidPlay");
}

void MoveInput::propagatePlay(std::size_t target, Point finger) {
    // Hops and starting tile are copied out here because clearHighlights() below wipes both the
    // targets and the selection.
    const std::vector<int> hops = hopsTo(targets_, target, dice_.state().isDouble());
    int from = selectedTile_.value();
    // Set before anything is sent, so that even an immediate answer finds the full count to take
    // down.
    waitingMovements_ = std::ssize(hops);
    enabled_ = false;
    table_.showLoadingIcon(finger);
    clearHighlights();
    hideSelection();
    for (const int to : hops) {
        if (isPoint(to))
            table_.propagateMethod("onMoveMobile", {from, to});
        else if (engine)
            table_.propagateMethod("onBearOffPieceMobile", {from, to});
        else
            table_.propagateMethod("onBearOffPieceMobile", {from});
        // Each hop starts where the last one ended: from 13 by way of 10 to 7 goes out as 13 to
        // 10, then 10 to 7.
        from = to;
    }
}

void MoveInput::onMoved(const BoardPieces::Move& move) {
    // If the loose piece is the one that moved, it is not sent back, and its slide can start from
    // where it was dropped.
    if (Disc* piece = takeLoosePiece(); piece && piece != move.piece)
        returnPieceToPlace(*piece);
    // The server may have played for the user, and then the marks are those of a position that is gone.
    clearHighlights();
    hideSelection();
    enabled_ = false;
    // A move by north wipes the memory, so a suggestion never builds on an earlier turn's piece.
    lastMovedPiece_ = move.side == Side::South ? move.piece : nullptr;
    // Until the last of several, the busy icon stays as it is: hidden and shown anew, it would flicker.
    if (!isWaiting() || --waitingMovements_ == 0)
        table_.hideLoadingIcon();
}

// Marks and ring are left as they are; clearHighlights() and hideSelection() take those down.
void MoveInput::reset() {
    if (Disc* piece = takeLoosePiece())
        returnPieceToPlace(*piece);
    enabled_ = false;
    waitingMovements_ = 0;
    lastMovedPiece_ = nullptr;
}

// Dragging

void MoveInput::onPress(Disc& piece) {
    const auto tile = pieces_.tileOf(piece);
    if (!enabled_ || !table_.isMyTurn() || dice_.onSweepstake || !tile)
        return;
    // While south has a piece on the bar, no other piece can be selected.
    if (const int bar = pieces_.barOf(Side::South); *tile != bar && !pieces_.on(bar).empty())
        return;
    selectTile(*tile);
    // Pressing a lower piece selects the tile, but only the top one can be dragged.
    if (&piece != pieces_.on(*tile).back())
        return;
    // Keeps a second piece from being picked up during the drag.
    enabled_ = false;
    loose_ = &piece;
    table_.hideErrorMessage();
    piece.raise();
    piece.startDrag();
    Stage& stage = Stage::getInstance();
    stage.on(Pointer::Move, gesture_.own([this] { checkDrag(); }));
    stage.onRelease(gesture_.own([this](PointerEvent& release) { drop(release.position); }));
}

std::optional<std::size_t> MoveInput::targetUnder(const Disc& piece) const {
    // By its centre: the whole piece would also reach the points next to the one that it is plainly on.
    const auto isUnder = [&](const Clip& area) { return area.stageBounds().contains(piece.localToGlobal({})); };
    // A visible mark counts even if it cannot be played, so that the drop can be refused. The
    // second pass takes in the wider areas, for playable targets only.
    for (std::size_t n = 0; n < targets_.size(); ++n)
        if (targets_[n].shown && isUnder(markOf(n).child("hitbox")))
            return n;
    // The areas are numbered along the way down from point 24.
    for (std::size_t n = 0; n < targets_.size(); ++n) {
        // Point 24 has area 1, point 1 has area 24, and the tray has 25.
        const int area = isPoint(targets_[n].tile) ? TRAY_AREA - targets_[n].tile : TRAY_AREA;
        if (targets_[n].isPlayable() && isUnder(table_.obj("clique" + std::to_string(area))))
            return n;
    }
    return std::nullopt;
}

void MoveInput::checkDrag() {
    hideSelection();
    // The loose piece is there whenever this runs: takeLoosePiece() cancels the drag's callbacks
    // before it lets go of the piece.
    const auto under = targetUnder(*loose_);
    for (std::size_t n = 0; n < targets_.size(); ++n)
        if (targets_[n].isPlayable())
            markOf(n).gotoAndStop(n == under ? "lit" : "unlit");
    loose_->setView(under && targets_[*under].isPlayable() ? Disc::View::Lit : Disc::View::Top);
}

void MoveInput::drop(Point finger) {
    gesture_.cancelCallbacks();
    const auto target = targetUnder(*loose_);
    // The piece stays loose here, lying where it was dropped until its move arrives.
    if (target && targets_[*target].isPlayable())
        return propagatePlay(*target, finger);

    Disc& piece = *takeLoosePiece();
    const auto resume = [this] {
        // By the time the slide ends, the turn may be over or the selection cleared, and then
        // input must stay off.
        if (!table_.isMyTurn() || !selectedTile_)
            return;
        enableSouthPieces();
        table_.obj("selected").show();
    };
    // After a plain tap there is no slide to wait for.
    if (piece.position() == pieces_.placeOf(piece))
        return resume();
    const Tween slide = returnPieceToPlace(piece).onEnd(own(resume));
    if (target)
        refuse(*target);
    else
        table_.animTimeline.append(slide);
}

// Can be called with no drag going on, and then returns null.
Disc* MoveInput::takeLoosePiece() {
    gesture_.cancelCallbacks();
    if (loose_) {
        loose_->stopDrag();
        loose_->setView(Disc::View::Top);
    }
    return std::exchange(loose_, nullptr);
}

Tween MoveInput::returnPieceToPlace(Disc& piece) {
    // The piece must still be on a tile in the record, as placeOf() requires.
    return tween(piece, RETURN_SLIDE).to(pieces_.placeOf(piece));
}

} // namespace kelmora::backgammon
