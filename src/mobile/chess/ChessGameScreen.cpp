/*
 * Shows a chess match and links the player with the peer that runs it, which is a local
 * ChessSystem when autoBot is set. Decisions come in through the methods listed in registerCalls
 * and change the pieces, clocks and dialogs, while the player's choices go out through
 * propagateMethod. setColor lays out a match, setCurrentPlayer2 passes the turn, endMatch puts up
 * the closing panel and endGame clears the table. Whatever replaces or removes pieces ends the
 * player's drag first, because the drag is remembered by square.
 */
#include "mobile/chess/ChessGameScreen.h"

#include "mobile/chess/ChessEndMatch.h"
#include "mobile/chess/system/ChessSystem.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::chess {

namespace {

/// The board takes about this long to be set up.
constexpr Seconds FIRST_TURN_GRACE = 5.5s;
constexpr Seconds PROMOTION_DELAY = 1.5s;
constexpr Seconds PROMOTION_FADE = 0.2s;
/// Leaves the final position in view.
constexpr Seconds END_PANEL_DELAY = 1.6s;
constexpr Seconds END_PANEL_FADE = 0.4s;
constexpr Point END_PANEL_PLACE{34, 147};

// The first name finds the button inside the dialog, so its spelling has to match the clip; the
// second is what "piecePromoved2" sends.
constexpr std::array<std::pair<const char*, const char*>, 4> PROMOTIONS{
    {{"queenSelect", "QUEEN"}, {"rookSelect", "ROOK"}, {"bishopSelect", "BISHOP"}, {"knigthSelect", "KNIGHT"}}};

/// Until it starts to show, the dialog swallows touches: nobody presses a button that they cannot see.
Tween fadeInLater(Clip& dialog, Seconds delay, Seconds duration) {
    dialog.setAlpha(0);
    dialog.setTouchChildren(false);
    return tween(dialog, duration).alpha(1).delay(delay).onStart(dialog.own([&dialog] {
        dialog.setTouchChildren(true);
    }));
}

} // namespace

void ChessGameScreen::setUp() {
    CheckerboardScreen::setUp();
    input_.listen();
    // MovesBox looks up its clips while it is constructed, so it is made here and not together
    // with the screen. onSeated, endGame and the notation call use it without a test.
    moves_.emplace(*this);
    actionPanel().child("abandon").onPress(own([this] { askOnMyTurn("wannaAbandon", "fallenKing"); }));
    if (!autoBot)
        return;
    system_ = std::make_shared<ChessSystem>(*this, appEngineContext());
    setLocalEngine(system_);
    system_->onBeginConfirmation();
    SoundMananger::playSound("CompleteWithBotsSound");
}

// With autoBot the base step is left out, and setUp installs a ChessSystem as the local engine
// instead.
void ChessGameScreen::createShared() {
    if (!autoBot)
        CheckerboardScreen::createShared();
}

void ChessGameScreen::registerCalls(CallTable& calls) {
    CheckerboardScreen::registerCalls(calls);
    calls.add("setColor", this, &ChessGameScreen::setColor);
    calls.add("setCurrentPlayer2", this, &ChessGameScreen::setCurrentPlayer2);
    calls.add("selectPiece", this, &ChessGameScreen::selectPiece);
    calls.add("showValidMoves", this, &ChessGameScreen::showValidMoves);
    calls.add("onInvalidMove", this, &ChessGameScreen::onInvalidMove, true);
    calls.add("movePiece", this, &ChessGameScreen::movePiece);
    calls.add("capturePiece", this, &ChessGameScreen::capturePiece);
    calls.add("piecePromotion", this, &ChessGameScreen::piecePromotion);
    calls.add("promovePiece", this, &ChessGameScreen::promovePiece);
    calls.add("check", this, &ChessGameScreen::check);
    calls.add("fallTheKing", &pieces_, &ChessPieces::topple);
    calls.add("onMoveNotation", [this](const std::string& move) { moves_->append(move); });
    calls.add("endMatch", this, &ChessGameScreen::endMatch);
    // A piece has no form on the wire.
    calls.ignore({"drawPersonalTime", "getPieceAt"});
}

void ChessGameScreen::setColor(bool myColorIsWhite) {
    // This must precede the new set-up: afterwards the remembered square would belong to a
    // different piece.
    input_.endDrag();
    openBoard();
    pieces_.setUp(myColorIsWhite);
    beginDistribution();
    // Sent last, when the pieces are already in the map.
    propagateMethod("onReadyToPlay");
}

void ChessGameScreen::onSeated() {
    CheckerboardScreen::onSeated();
    moves_->setVisible(roomType != "TREINO");
}

// Works like a chess clock: the side that waits is paused and keeps its time. A clock is created
// on its side's first turn, and only then does `playTime` count. Whatever is not "NORTH" is
// treated as south.
void ChessGameScreen::setCurrentPlayer2(const std::string& position, double playTime) {
    input_.endDrag();
    propagateMethod("playerInitTime");
    setCurrentPlayer(position);

    const bool north = position == "NORTH";
    if (auto& waiting = north ? southClock_ : northClock_)
        waiting->pause();
    auto& clock = north ? northClock_ : southClock_;
    const bool first = !clock;
    if (first)
        clock.emplace(playTime,
                      own([this, north](int secondsLeft) { showTime(north ? "NORTH" : "SOUTH", secondsLeft); }));
    // Only south's first turn gets the grace of 5.5 s. North's first turn and later turns of
    // either side start with 0 s.
    clock->resume(first && !north ? FIRST_TURN_GRACE : 0s);
}

// When the viewer's own time reaches zero, the peer is told and the field keeps its last text. The
// opponent's zero is merely displayed.
void ChessGameScreen::showTime(const Position& position, int secondsLeft) {
    if (position == myPlayerPos && secondsLeft == 0)
        propagateMethod("onPlayerEndTime");
    else
        obj<TextField>("time_" + position).setText(convertToHHMMSS(secondsLeft));
}

void ChessGameScreen::dropClocks() {
    northClock_.reset();
    southClock_.reset();
    for (const Position& position : directions)
        obj<TextField>("time_" + position).setText("");
}

void ChessGameScreen::selectPiece(int square, bool selected) {
    if (ChessPiece* piece = pieces_.at(square))
        piece->setSelected(selected);
}

void ChessGameScreen::movePiece(int from, int to, bool capture) {
    // Naming `from` keeps a piece in hand where it was dropped, so that its move starts there.
    // With the piece of square 12 in hand, a move from 12 just stops the drag, but a move from 52
    // also sends that piece back to 12.
    input_.endDrag(from);
    pieces_.move(from, to, capture);
}

void ChessGameScreen::capturePiece(int square) {
    input_.endDrag();
    pieces_.capture(square);
}

// A dialog still open is replaced. The choice only sends a request; the pawn changes when
// promovePiece is called.
void ChessGameScreen::piecePromotion(const std::string& color, int square) {
    dismiss(promotion_);
    promotion_ = makeClip("PromovePiece");
    promotion_->setName("PromovePiece");
    for (const auto& [buttonName, pieceName] : PROMOTIONS) {
        Clip& button = promotion_->child(buttonName);
        // White is frame 1 on these buttons, the reverse of ChessPiece::become, where white is
        // frame 2.
        button.gotoAndStop(color == "WHITE" ? 1 : 2);
        button.onPress(own([this, piece = pieceName, square] {
            dismiss(promotion_);
            SoundMananger::playSound("PromoveSound");
            propagateMethod("piecePromoved2", {piece, square});
        }));
    }
    // This fade runs on its own and not on animTimeline, so its delay counts from now.
    fadeInLater(gameScreen->addChild(promotion_), PROMOTION_DELAY, PROMOTION_FADE);
}

void ChessGameScreen::askOnMyTurn(const char* questionKey, const char* request) {
    if (isMyTurn())
        showConfirmDialog(tr(questionKey), {tr("no")}, {tr("yes"), own([this, request] { propagateMethod(request); })});
    else
        errorMessage("notyourturn");
}

void ChessGameScreen::endMatch(const Value& gameInfo) {
    resetTrays();
    input_.endDrag();
    dismiss(promotion_);
    dismiss(endMatchMc_);
    // A side that never had a turn has no clock and is reported with 0 seconds.
    const auto player = [this](const Position& position, const std::optional<ChessClock>& clock) {
        return ChessEndMatch::Player{nameText(position).text(), clock ? clock->usedSeconds() : 0};
    };
    const auto goOn = [this] {
        dismiss(endMatchMc_);
        propagateMethod("onNeedEndGame");
    };
    endMatchMc_ = make<ChessEndMatch>(gameInfo, player("SOUTH", southClock_), player("NORTH", northClock_), own(goOn));
    // The panel has taken the used seconds by now; dropping the clocks any earlier would make both
    // sides show 0.
    dropClocks();
    gameScreen->addChild(endMatchMc_).setPosition(END_PANEL_PLACE);
    // On the timeline the panel waits for the moves queued before it, and its delay follows them.
    animTimeline.append(fadeInLater(*endMatchMc_, END_PANEL_DELAY, END_PANEL_FADE));
}

void ChessGameScreen::endGame(const Value& gameInfo) {
    dismiss(endMatchMc_);
    // gameBegan is cleared at the end, so a second call only removes the panel.
    if (!gameBegan)
        return;
    input_.endDrag();
    dismiss(promotion_);
    dropClocks();
    pieces_.clear();
    showResult(gameInfo.to<Map>().getValue("WINNER")).hideScore();
    CheckerboardScreen::endGame(gameInfo);
    moves_->clear();
    gameBegan = false;
}

void ChessGameScreen::onGameEnded() {
    // While a game is on, the table is left as it is and endGame does the clearing.
    if (gameBegan)
        return;
    dropClocks();
    dismiss(endMatchMc_);
    moves_->setVisible(false);
    CheckerboardScreen::onGameEnded();
}

void ChessGameScreen::deInit() {
    input_.endDrag();
    northClock_.reset();
    southClock_.reset();
    dismiss(endMatchMc_);
    CheckerboardScreen::deInit();
}

} // namespace kelmora::chess
