/*
 * Turns touches into requests to the server and shows what the user may do next. canRoll splits
 * the turn: while it is true, the button and the die ask for a throw; afterwards a piece is
 * selected, the arrows and pawns change the selection, and the button or a highlight sends the
 * move. A request changes nothing on the board by itself, and onRefused() gives the buttons back
 * if the server turns it down.
 */
#include "mobile/parchis/Controls.h"

#include "mobile/sound/SoundMananger.h"

namespace kelmora::parchis {

namespace {

// Matches the end of the label, so "dice_up", "go_up" and an arrow's "up" are all in the state
// "up".
bool isIn(const Clip& button, std::string_view state) {
    return button.currentLabel().ends_with(state);
}

} // namespace

Controls::Controls(GameScreen& table, const Pawns& pawns, MoveMarks& marks, SeatDice& dice)
    : TablePart(table), pawns_(pawns), marks_(marks), dice_(dice) {
    go().onPress(own(&Controls::onGoPressed));
    go().on(Pointer::Leave, own(&Controls::onGoLeft));
    go().onRelease(own(&Controls::onGoReleased));
    for (const bool right : {false, true}) {
        arrow(right).onPress(own([this, right] { onArrowPressed(right); }));
        // Tested for "down" first, because an arrow disabled while it is held must stay disabled.
        for (const Pointer end : {Pointer::Leave, Pointer::Release})
            arrow(right).on(end, own([&button = arrow(right)] {
                                if (isIn(button, "down"))
                                    button.gotoAndStop("up");
                            }));
    }
    Clip& die = table.obj("dado_event");
    die.onPress(own(&Controls::onDicePressed));
    die.on(Pointer::Leave, own(&Controls::onDiceLetGo));
    die.onRelease(own(&Controls::onDiceLetGo));
    for (const PieceId piece : piecesOf(USER))
        pawns.pawn(piece).onTap(own(&Controls::onPawnTapped));
    for (const char* highlight : MoveMarks::HIGHLIGHTS)
        table.obj(highlight).onPress(own(&Controls::goButtonActivate));
    setShown(false);
}

void Controls::setShown(bool shown) {
    for (Clip* button : {&go(), &arrow(false), &arrow(true)})
        button->setVisible(shown);
    // Goes before disable(), which keeps the face that the button has, throw or move.
    go().gotoAndStop("dice_disabled");
    disable();
}

void Controls::setGoState(const std::string& state) {
    go().gotoAndStop((go().currentLabel().starts_with("dice") ? "dice_" : "go_") + state);
}

void Controls::setArrows(const char* state) {
    for (const bool right : {false, true})
        arrow(right).gotoAndStop(state);
}

void Controls::enableAllButtons() {
    go().gotoAndStop("go_up");
    setArrows("up");
}

void Controls::disable() {
    setGoState("disabled");
    setArrows("disabled");
    selectedPiece_.reset();
    marks_.hideSelection();
    marks_.hideRoad();
}

void Controls::offerThrow() {
    disable();
    canRoll = true;
    go().gotoAndStop("dice_up");
}

void Controls::suggest() {
    const auto piece = pawns_.board.getSuggestedPieceForSelection(currentRoll);
    if (!piece)
        return;
    if (currentRoll == LEAVES_HOME && pawns_.board.getTileOfPiece(*piece) == HOME)
        SoundMananger::playSound("Parchis5DadoSound");
    enableAllButtons();
    selectPiece(piece);
}

void Controls::onRefused() {
    // The marks stay up while a move awaits its answer, whereas disable() hides them, so they tell
    // a refused move from a refused throw.
    if (marks_.isSelectionShown())
        enableAllButtons();
    else if (table_.isMyTurn() && canRoll)
        offerThrow();
}

void Controls::selectPiece(std::optional<PieceId> piece) {
    if (!piece)
        return;
    selectedPiece_ = piece;
    marks_.show(*piece, currentRoll);
}

void Controls::onGoPressed() {
    if (isIn(go(), "disabled"))
        return;
    SoundMananger::playSound("ParchisToqueSound");
    setGoState("down");
}

void Controls::onGoLeft() {
    if (isIn(go(), "down"))
        setGoState("up");
}

void Controls::onGoReleased(PointerEvent& release) {
    if (!isIn(go(), "down"))
        return;
    // The buttons go dead before the request, so a second tap cannot repeat it. selectedPiece_ is
    // kept, which lets a refused move be sent again.
    setGoState("disabled");
    setArrows("disabled");
    // The server may have thrown for the user meanwhile, and then there is nothing to ask it.
    if (isTurnOver() || (!canRoll && !selectedPiece_))
        return;
    table_.showLoadingIcon(release.position);
    if (canRoll)
        table_.propagateMethod("diceClicked");
    else
        goButtonActivate();
}

void Controls::onArrowPressed(bool right) {
    if (!table_.isMyTurn() || isIn(arrow(right), "disabled"))
        return;
    SoundMananger::playSound("ParchisToqueSound");
    arrow(right).gotoAndStop("down");
    if (selectedPiece_ && isMovePending())
        selectPiece(pawns_.board.nextPiece(*selectedPiece_, right));
}

void Controls::onDicePressed() {
    // Remembers that the press began with a throw on offer. Leaving and releasing share one
    // handler, and whichever comes first uses the press up, so one press asks for at most one
    // throw.
    dicePressed_ = table_.isMyTurn() && canRoll;
    if (dicePressed_)
        dice_.shake();
}

void Controls::onDiceLetGo(PointerEvent& event) {
    if (!std::exchange(dicePressed_, false) || isTurnOver() || !canRoll)
        return;
    if (event.cancelled)
        return dice_.stopShaking();
    table_.showLoadingIcon(event.position);
    table_.propagateMethod("diceClicked");
}

void Controls::onPawnTapped(PointerEvent& tap) {
    // The touch point decides, not the pawn that received the tap; an empty answer leaves the
    // selection alone.
    if (isMovePending())
        selectPiece(pawns_.nearestTo(tap.position));
}

void Controls::goButtonActivate() {
    if (!selectedPiece_)
        return;
    // The board is in the user's frame, so both ids are translated back for the server.
    const int destination = pawns_.board.getMoveDestinyTile(*selectedPiece_, currentRoll);
    table_.propagateMethod("onPlayMobile", {pawns_.frame.translatePieceIdForServer(*selectedPiece_),
                                            pawns_.frame.translateTileIdForServer(destination)});
}

} // namespace kelmora::parchis
