/*
 * Turns the calls of the peer, the server or the local `DamasSystem`, into changes on the table.
 * `registerCalls` ties call names to handlers, which split the work between `men_`, the holder of
 * the position, and `input_`, which follows the user's selection and drag. `setUp` prepares the
 * board and connects the input, and `setColor` then puts the men out for a match. Handlers that
 * take men away or replace them end the drag first, because `input_` finds the man in hand through
 * its square.
 */
#include "mobile/damas/DamasGameScreen.h"

#include "mobile/damas/system/DamasSystem.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/device/Device.h"
#include "platform/display/Box.h"

namespace kelmora::damas {

namespace {

constexpr Seconds FINAL_SCREEN_DELAY = 1s;
constexpr Seconds FINAL_SCREEN_FADE = 1s;
/// With no clock beneath it, a name goes to the middle of its plate.
constexpr double NAME_DROP = 24;

// A bot table is not enough: the game type must have an offline form too, or `system_` stays null.
bool playsLocally(const TableSetup& setup) {
    return setup.autoBot && GameType::hasOffline(setup.gameType);
}

/// The local engine knows the standard geometry only.
DamasLayout layoutFor(const TableSetup& setup) {
    const bool italian = ResourceBundle::currentLocale == "_it_IT" && !playsLocally(setup);
    return italian ? DamasLayout::Italian : DamasLayout::Standard;
}

} // namespace

DamasGameScreen::DamasGameScreen(const TableSetup& setup)
    : CheckerboardScreen(setup, "gameActionsSmall"), men_(*this, layoutFor(setup)) {
    if (playsLocally(setup))
        system_ = std::make_shared<DamasSystem>(*this, appEngineContext());
}

void DamasGameScreen::setUp() {
    CheckerboardScreen::setUp();
    obj("board").setTouchable(false);
    // Frame 2 goes with the Italian layout and frame 1 with the standard one, so that the picture
    // agrees with the cells that `cellOf` gives to the men.
    obj("board").gotoAndStop(men_.layout == DamasLayout::Italian ? 2 : 1);
    for (const Position& position : directions)
        nameText(position).moveBy(0, NAME_DROP);
    input_.listen();
    if (system_) {
        setLocalEngine(system_);
        system_->onBeginConfirmation();
        SoundMananger::playSound("CompleteWithBotsSound");
    }
    if (!ServerChoice::isONLINE())
        addMovesLogButton();
}

void DamasGameScreen::addMovesLogButton() {
    Box& button = gameScreen->add<Box>(Rect{0, 0, 100, 100}, 0xFF0000, 1);
    button.setName("movesLog");
    // The button depends on `ServerChoice` and not on `system_`, so the tap has to check for an
    // engine; without one it leaves the clipboard alone.
    button.onTap(own([this] {
        if (system_)
            Device::get().setClipboardText(system_->movesStringList());
    }));
}

void DamasGameScreen::registerCalls(CallTable& calls) {
    CheckerboardScreen::registerCalls(calls);
    calls.add("setColor", this, &DamasGameScreen::setColor);
    calls.add("selectPiece", this, &DamasGameScreen::selectPiece, true);
    calls.add("movePieceTo", this, &DamasGameScreen::movePieceTo);
    calls.add("capturePiece", this, &DamasGameScreen::capturePiece);
    calls.add("crownPiece", this, &DamasGameScreen::crownPiece);
    calls.add("showCaptureMoves2", [this](const Value::List& rows) {
        // An absent first row, unlike an empty one, means that there is nothing to mark.
        showCaptureMoves2(rows.empty() || rows.front().isNull() ? CaptureGrid() : Value(rows).to<CaptureGrid>());
    });
    // Goes straight to the men and keeps the marks already shown, whereas `showCaptureMoves2`
    // hides them first.
    calls.add("showCaptureMoves", &men_, &DamasMen::markCaptures);
    calls.add("setBoardPiecesPositions", this, &DamasGameScreen::setBoardPiecesPositions);
    calls.add("onInvalidMove", this, &DamasGameScreen::onInvalidMove, true);
    calls.add("endMatch", this, &DamasGameScreen::endMatch);
}

void DamasGameScreen::setColor(bool myColorIsWhite) {
    input_.endDrag();
    openBoard();
    men_.setUp(myColorIsWhite);
    beginDistribution();
}

// The draw flag is cleared only when the turn comes to the user, so it lasts through the
// opponent's turn. The input is reset for either side's turn.
void DamasGameScreen::setCurrentPlayer(const Position& position) {
    if (position == myPlayerPos)
        askedForDraw = false;
    input_.beginTurn();
    CheckerboardScreen::setCurrentPlayer(position);
}

// Slot 0 is square 31, and a number that is no square clears the mark. A local call, or any call
// in the user's turn, also makes the man the one to move; a server call in the opponent's turn
// changes the mark alone.
void DamasGameScreen::selectPiece(int slot, bool selected, bool fromServer) {
    if (!isSquare(slot))
        men_.markSelected({});
    else if (!fromServer || isMyTurn())
        input_.select(slotOf(slot), selected);
    else
        men_.markSelected(selected ? std::optional(slotOf(slot)) : std::nullopt);
}

void DamasGameScreen::capturePiece(int target, int start, int captured) {
    men_.hideCaptureMarks();
    // Passing `start` keeps the capturing man from sliding back before its hop.
    input_.endDrag(start);
    men_.capture(captured);
    input_.showStep(start, target, true);
}

void DamasGameScreen::showCaptureMoves2(const CaptureGrid& grid) {
    men_.hideCaptureMarks();
    men_.markCaptures(grid);
}

void DamasGameScreen::setBoardPiecesPositions(const std::vector<int>& whitePos, const std::vector<int>& blackPos,
                                              const Value::List& whitePosRemoved, const Value::List& blackPosRemoved) {
    input_.endDrag();
    // The trays are reset before `restore`, which sends the removed men to them again.
    resetTrays();
    men_.restore({whitePos, whitePosRemoved.size()}, {blackPos, blackPosRemoved.size()});
}

void DamasGameScreen::endGame(const Value& gameInfo) {
    endMatch();
    input_.endDrag();
    hideLoadingIcon();
    men_.clear();
    GameFinalScreen& result = showResult(gameInfo.to<Map>().getValue("winner"));
    // The result is invisible and takes no touches during the one-second delay. It can be touched
    // as soon as the fade starts, and is opaque a second later.
    result.setAlpha(0);
    result.setTouchable(false);
    tween(result, FINAL_SCREEN_FADE).alpha(1).delay(FINAL_SCREEN_DELAY).onStart(result.own([&result] {
        result.setTouchable(true);
    }));
    CheckerboardScreen::endGame(gameInfo);
}

void DamasGameScreen::deInit() {
    input_.endDrag();
    CheckerboardScreen::deInit();
}

} // namespace kelmora::damas
