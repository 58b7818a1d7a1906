/*
 * Runs a backgammon table from the calls that registerCalls() enters. The pieces, the dice and the
 * input each keep their own state, while this class orders what they do. Much of it goes through
 * animTimeline, so turns, dials and notices wait for the animations queued before them. State is
 * therefore either read when a call arrives and captured, or checked again when the queued step
 * runs. Three members tie the calls together: thrower_ is the side whose throw is being played,
 * playsTold_ outdates old suggestions, and refresh_ holds a restored game until it is played on.
 */
#include "mobile/backgammon/BackgammonGameScreen.h"

#include "mobile/backgammon/system/BackgammonSystem.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/Die.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Log.h"

namespace kelmora::backgammon {

namespace {

// Takes the place of a tile number in movePiece() when the piece leaves the board.
constexpr int TO_TRAY = -1;
constexpr Point BOTS_BUTTON_PLACE{419, 370};
constexpr Point WAITING_FOR_TURN_PLACE{567, 316};
constexpr Seconds PAUSE = 0.1s;
constexpr Seconds WAITING_FOR_TURN_DELAY = 0.5s;
constexpr Seconds SUGGESTION_DELAY = 0.3s;
constexpr Seconds WIN_DELAY = 3s;
/// The opponent's last moves may still be on their way.
constexpr Seconds LOSS_DELAY = 6s;
constexpr auto TURN_VIBRATION = 300ms;

// Any name but "SOUTH" counts as North, so an unknown position has to be caught before, as
// hasSeat() does for several of the calls.
Side sideAt(const std::string& position) {
    return position == "SOUTH" ? Side::South : Side::North;
}

} // namespace

BackgammonGameScreen::BackgammonGameScreen(const TableSetup& setup) : GameScreen(setup) {
    directions = {"SOUTH", "NORTH"};
    traits.picturesByNick = true;
    traits.swipeOpensChat = false;
    traits.playerColorsFelt = false;
}

void BackgammonGameScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard();
    obj("table_big").show();
    // The order is fixed: the dice are given the pieces, and the input is given both.
    pieces_.emplace(*this);
    dice_.emplace(*this, *pieces_, dials_);
    input_.emplace(*this, *pieces_, *dice_);
    dice_->thrown.connect(own(&*input_, &MoveInput::suggestPiece));
    obj("botao_cor").onTap(own(&*pieces_, &BoardPieces::switchTheme));
    // The rest is only for play against bots on the device. The input and the table then share one
    // engine, which must be in place before play is confirmed.
    if (!autoBot || !GameType::hasOffline(gameType))
        return;
    SoundMananger::playSound("CompleteWithBotsSound");
    input_->engine = std::make_shared<BackgammonSystem>(*this, appEngineContext());
    setLocalEngine(input_->engine);
    input_->engine->onBeginConfirmation();
}

void BackgammonGameScreen::deInit() {
    input_->reset();
    dice_->hide();
    GameScreen::deInit();
}

void BackgammonGameScreen::registerCalls(CallTable& calls) {
    using Table = BackgammonGameScreen;
    // The strings are the keys of the calls, so a method can be renamed alone, but its string has
    // to stay.
    GameScreen::registerCalls(calls);
    calls.add("beginDistribution2", this, &Table::beginDistribution2);
    calls.add("createPiece", this, &Table::createPiece);
    calls.add("showBoardNumbers", this, &Table::showBoardNumbers);
    calls.add("showBackgammonPlayTime", this, &Table::showBackgammonPlayTime);
    calls.add("clearHighlights", this, &Table::clearHighlights);
    calls.add("sweepstakePlayer", this, &Table::sweepstakePlayer);
    calls.add("rollDiceSweepstake", this, &Table::rollDiceSweepstake, true);
    calls.add("playerSweepstaked", this, &Table::playerSweepstaked);
    calls.add("rollBothDices", this, &Table::rollBothDices, true);
    calls.add("capturePiece", this, &Table::capturePiece);
    // The values at the end stand for the last parameters, here `bearOffPosition` and the unnamed
    // flag.
    calls.add("movePiece", this, &Table::movePiece, "", true);
    calls.add("rescuePiece", this, &Table::rescuePiece);
    calls.add("bearOffPiece", this, &Table::bearOffPiece, true);
    calls.add("refreshStuff", this, &Table::refreshStuff);
    calls.add("refreshDices", this, &Table::refreshDices);
    calls.add("refreshCurrentPlayer", this, &Table::refreshCurrentPlayer);
    calls.add("endGameBackgammon", this, &Table::endGameBackgammon);
}

// Seats and start

void BackgammonGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    GameScreen::enterPlayer(position, nick, avatar);
    showNick(position, nick);
}

void BackgammonGameScreen::hideHand(const Position& position) {
    GameScreen::hideHand(position);
    showNick(position, "");
}

void BackgammonGameScreen::showNick(const Position& position, const std::string& nick) {
    if (!hasSeat(position))
        return;
    obj<TextField>("player_name_" + position).setText(nick);
    // On the scoreboard the south player sits at "EAST"; "NORTH" keeps its name.
    scoreboard->enterPlayerCacheta(position == "SOUTH" ? "EAST" : position, nick);
}

void BackgammonGameScreen::addBotsButton(Clip& button) {
    gameScreen->addChild(button).setPosition(BOTS_BUTTON_PLACE);
}

void BackgammonGameScreen::onSelectBotLevel(BotLevel level) {
    propagateMethod("onFillWithBots", {static_cast<int>(level)});
}

void BackgammonGameScreen::beginDistribution2() {
    ending_.finish();
    beginDistribution();
    obj("waitingPanel").hide();
    pieces_->lineUp();
    dice_->park();
    // While this is set, startTurn() does not prepare the dice and movePiece() suggests no further
    // move.
    dice_->onSweepstake = true;
}

void BackgammonGameScreen::createPiece(const std::string& color, int tile, const std::string& myColor) {
    ending_.finish();
    pieces_->createPiece(color, tile, myColor);
    // Restored dice may have been told before the user's colour was known, so each piece gives
    // them another chance.
    showRestoredDice();
}

void BackgammonGameScreen::showBoardNumbers(bool south) {
    pieces_->showBoardNumbers(south);
    showRestoredDice();
}

// Turns

void BackgammonGameScreen::queueTurnOf(const Position& position) {
    const auto takeTurn = [this, position] {
        giveTurn(position);
        currentPlayerPosition = position;
    };
    // The turn changes only when the timeline gets here. Until then currentPlayerPosition names
    // the former player, so a step that needs the new one has to be queued after this.
    animTimeline.call(own(takeTurn), PAUSE);
}

// Closes the turn of the side that threw last. If South threw 3 and 5 and has played only the 3
// when North is named, the 5 is still unused and a notice says that South passed; with both played
// there is no notice.
void BackgammonGameScreen::endTurnBefore(Side next) {
    // The winner of the opening roll, and a turn that was restored, begin with their dice out.
    if (!thrower_ || thrower_ == next)
        return;
    // Who won the opening roll may have let his time run out, or had no move.
    dice_->afterSweepstake = false;
    // Taking the thrower out here keeps a repeated call from announcing the same pass twice.
    const std::string nick = getNickByPosition(positionName(*std::exchange(thrower_, std::nullopt)));
    if (!dice_->state().getUnusedDices().empty())
        animTimeline.call(own([this, notice = tr("playerPassedTurn2", nick)] { showMessage(notice); }));
}

void BackgammonGameScreen::setCurrentPlayer(const Position& position) {
    if (!hasSeat(position))
        return;
    endTurnBefore(sideAt(position));
    // Outdates the suggestions that earlier moves have left in the timeline.
    ++playsTold_;
    // A play that has no answer yet will not be drawn, and its refusal must not offer it again.
    input_->reset();
    // Read now, because a throw may drop the restored state before the queued startTurn() runs.
    // resumesRestoredTurn() also marks the turn as named, so it must stay on the left of the ||,
    // where it is always called.
    const bool diceAreOut = resumesRestoredTurn(position) || dice_->afterSweepstake;
    queueTurnOf(position);
    animTimeline.call(own([this, diceAreOut] { startTurn(diceAreOut); }));
}

void BackgammonGameScreen::startTurn(bool diceAreOut) {
    hideLoadingIcon();
    dials_.hideAll();
    // The input may have been used between the arrival of the call and this queued step, so it is
    // reset once more.
    input_->reset();
    if (myTurn) {
        vibrate(TURN_VIBRATION);
        SoundMananger::playSound("MyTurnSound");
    } else {
        clearHighlights();
        hideSelection();
    }

    // Dice that are not out are prepared, except during the opening roll. Dice that are out only
    // free the pieces if it is the user's turn; otherwise there is nothing to do.
    if (!diceAreOut && !dice_->onSweepstake)
        dice_->prepareDicesForPlay(sideAt(currentPlayerPosition));
    else if (diceAreOut && myTurn)
        input_->enableSouthPieces();
}

void BackgammonGameScreen::showBackgammonPlayTime(int playTime, const std::string& position) {
    if (!hasSeat(position))
        return;
    dials_.stopTimers();
    // Fixed on arrival, so time spent waiting in the timeline does not lengthen the turn on the
    // dial.
    const auto deadline = TurnDials::deadlineOf(playTime);
    animTimeline.call(own([this, position, deadline] { dials_.start(position, deadline); }), PAUSE);
}

// Dice

void BackgammonGameScreen::sweepstakePlayer(const std::string& position) {
    dice_->sweepstakePlayer(sideAt(position));
}

void BackgammonGameScreen::playerSweepstaked(const std::string& position) {
    // The winner counts as the thrower, so that naming him next opens his turn and does not
    // announce a pass.
    thrower_ = sideAt(position);
    dice_->playerSweepstaked(*thrower_);
}

void BackgammonGameScreen::rollDiceSweepstake(int numberRolled, int diceId, const std::string& color, bool) {
    if (!Die::isFace(numberRolled))
        return logging::warning("Backgammon: a die cannot show " + std::to_string(numberRolled));
    // A new throw makes the restored dice obsolete.
    refresh_.reset();
    std::array<std::optional<int>, 2> values;
    // Only one die is told here and the other stays empty. Id 1 fills the first place, any other
    // id the second.
    values[diceId == 1 ? 0 : 1] = numberRolled;
    dice_->showThrow(pieces_->sideOf(color), values);
}

void BackgammonGameScreen::rollBothDices(int numberRolled1, int numberRolled2, const std::string& color, bool) {
    if (!Die::isFace(numberRolled1) || !Die::isFace(numberRolled2))
        return logging::warning("Backgammon: dice cannot show " + std::to_string(numberRolled1) + " and " +
                                std::to_string(numberRolled2));
    refresh_.reset();
    thrower_ = pieces_->sideOf(color);
    dice_->showThrow(*thrower_, {numberRolled1, numberRolled2});
}

// Moves

void BackgammonGameScreen::movePiece(int piecePos, int newTile, int diceId, const std::string& bearOffPosition, bool) {
    const auto tray = newTile == TO_TRAY ? std::optional(sideAt(bearOffPosition)) : std::nullopt;
    auto move = pieces_->move(piecePos, newTile, tray);
    // A move that cannot be made leaves the dice and the restored state as they are.
    if (!move)
        return hideLoadingIcon();
    refresh_.reset();
    input_->onMoved(*move);
    // Spent before the checks below, so that they ask for the dice left after this move.
    std::vector<Tween> steps = dice_->spend(diceId == 1 ? 0 : 1);
    steps.insert(steps.end(), move->slides.begin(), move->slides.end());

    // By the time of the suggestion the turn may have passed for lack of a move, and even have come back. Only the last
    // of several moves suggests: the others would take the selection from a piece that the user has chosen since.
    const auto suggest = [this, play = ++playsTold_] {
        if (myTurn && play == playsTold_)
            input_->suggestPiece();
    };
    // Must be defined after `suggest`, which raises playsTold_ in its capture; both then hold the
    // same number. If two moves raise it from 4 to 5 and 6, the first finds 6 instead of its 5
    // when its slide ends and stays silent, and the second goes on.
    const auto goOn = [this, suggest, play = playsTold_] {
        if (play == playsTold_ && !dice_->onSweepstake && !dice_->state().getUnusedDices().empty())
            animTimeline.call(own(suggest), SUGGESTION_DELAY);
    };
    const auto waitForTurn = [this] { showLoadingIcon(gameScreen->localToGlobal(WAITING_FOR_TURN_PLACE)); };
    // A step of the piece, so that a board that is cleared takes it along.
    if (move->side == Side::South && dice_->state().getUnusedDices().empty())
        steps.push_back(tween(*move->piece, 0s).delay(WAITING_FOR_TURN_DELAY).onEnd(own(waitForTurn)));
    else if (move->side == Side::South)
        move->slides.front().onEnd(own(goOn));
    animTimeline.append(steps);
}

void BackgammonGameScreen::rescuePiece(const std::string& color, int newPos, int diceId) {
    // Coming back into play is an ordinary move whose starting place is the bar of that side.
    movePiece(pieces_->barOf(pieces_->sideOf(color)), newPos, diceId, "", true);
}

void BackgammonGameScreen::bearOffPiece(const std::string& color, int oldPiecePos, int diceId, bool fromServer) {
    movePiece(oldPiecePos, TO_TRAY, diceId, positionName(pieces_->sideOf(color)), fromServer);
}

void BackgammonGameScreen::errorMessage(const std::string& text) {
    GameScreen::errorMessage(text);
    // A message that comes while no play awaits its answer is only shown.
    if (!input_->isWaiting())
        return;
    // The play was refused: take it back and offer the move again, unless the turn passes first.
    input_->reset();
    const auto offer = [this] {
        if (myTurn)
            input_->suggestPiece();
    };
    animTimeline.call(own(offer), SUGGESTION_DELAY);
}

// Refresh and end

void BackgammonGameScreen::refreshStuff(bool sweepstake) {
    ending_.finish();
    restartScreen();
    beginDistribution2();
    // These two lines have to come last: restartScreen() drops refresh_, and beginDistribution2()
    // sets onSweepstake to true.
    dice_->onSweepstake = sweepstake;
    refresh_.emplace();
}

void BackgammonGameScreen::refreshCurrentPlayer(const Position& position) {
    if (!hasSeat(position))
        return;
    if (refresh_)
        refresh_->side = sideAt(position);
    queueTurnOf(position);
}

void BackgammonGameScreen::refreshDices(bool thrownDices, int diceValue1, int diceValue2, bool halfUsed1,
                                        bool halfUsed2, bool used1, bool used2, const std::string& currentColor) {
    if (!refresh_)
        refresh_.emplace();
    refresh_->dice = {currentColor, thrownDices, {{{{diceValue1, halfUsed1, used1}, {diceValue2, halfUsed2, used2}}}}};
    showRestoredDice();
}

// Waits until both the dice and the user's colour are known. refreshDices(), createPiece() and
// showBoardNumbers() each call it, so the order in which they arrive does not matter.
void BackgammonGameScreen::showRestoredDice() {
    if (!refresh_ || !refresh_->dice || pieces_->myColor().empty())
        return;
    const auto& [color, thrown, state] = *refresh_->dice;
    refresh_->side = pieces_->sideOf(color);
    // Without a throw there is no thrower, so the next change of turn announces no pass.
    thrower_ = thrown ? refresh_->side : std::nullopt;
    dice_->refresh(*refresh_->side, thrown, state);
    if (thrown && refresh_->side == Side::South)
        input_->suggestPiece();
}

// True only for the first turn named after a refresh, and only if it belongs to the restored side
// or that side is unknown. With South restored, a first "SOUTH" gives true; a second one, or a
// first "NORTH", drops the restored state and gives false.
bool BackgammonGameScreen::resumesRestoredTurn(const Position& position) {
    if (refresh_ &&
        (std::exchange(refresh_->turnNamed, true) || (refresh_->side && refresh_->side != sideAt(position))))
        refresh_.reset();
    return refresh_.has_value();
}

void BackgammonGameScreen::endGameBackgammon(int pointsSouth, int pointsNorth) {
    // Names and points are captured now, since the final screen comes seconds later and a player
    // may have left by then.
    const MatchResult result{{getNick("SOUTH")}, {getNick("NORTH")}, pointsSouth, pointsNorth};
    const auto finish = [this, result] {
        showFinalScreen(result);
        endGame({});
        restartScreen();
    };
    // A score of 3 to 1 for South waits 3 s, while 1 to 3 or a tie waits 6 s. The step is kept in
    // ending_, so that a new distribution or a refresh can finish it first.
    ending_ = delayedStep(pointsSouth > pointsNorth ? WIN_DELAY : LOSS_DELAY, own(finish));
}

void BackgammonGameScreen::endGame(const Value& gameInfo) {
    // Both the peer and the final screen end a game, and it counts once.
    if (!isGameOver())
        GameScreen::endGame(gameInfo);
}

// Leaves ending_ alone, because the delayed end of a match itself calls this.
void BackgammonGameScreen::restartScreen() {
    hideLoadingIcon();
    dials_.stopTimers();
    dials_.hideAll();
    clearHighlights();
    hideSelection();
    input_->reset();
    dice_->hide();
    pieces_->clear();
    refresh_.reset();
    thrower_.reset();
}

} // namespace kelmora::backgammon
