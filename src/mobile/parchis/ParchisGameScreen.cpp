/*
 * Runs the game at the table from the server's calls. The calls of play update the state at once,
 * such as the board, the current seat and the roll, and put what the user sees on animTimeline, so
 * the state is often ahead of the picture. Steps therefore keep values from the time of the call,
 * and some check whose turn it is when they run. A turn goes from showParchisPlayTime() and
 * mustRoll() through onDiceRoll(), which offers a move, to updatePiecesInHouse(), which walks the
 * pawns.
 */
#include "mobile/parchis/ParchisGameScreen.h"

#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/Die.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CollectionUtils.h"
#include "platform/core/Log.h"
#include "platform/time/RandomSource.h"

namespace kelmora::parchis {

namespace {

/// What the scoreboard and the final screen call the players.
constexpr std::array<const char*, PLAYERS> COMPASS{"SOUTH", "WEST", "NORTH", "EAST"};
constexpr Point BOTS_BUTTON_PLACE{418.5, 283};
constexpr int SIXES_TO_GO_HOME = 3;
constexpr int FIRST_DICE_SOUND = 9, DICE_SOUNDS = 4;
constexpr auto TURN_VIBRATION = 300ms;

// Moments of a step, from its start.
constexpr Seconds SOON = 0.1s;
constexpr Seconds DICE_AWAY = 0.4s;
constexpr Seconds THROW_AGAIN = 0.7s;
constexpr Seconds DIE_SETTLES = 0.2s;
constexpr Seconds DIE_RATTLES = 0.8s;
constexpr Seconds DIE_LANDS = 1.7s;
constexpr Seconds GOAL_BONUS_SHOWS = 0.6s;
constexpr Seconds GOAL_BONUS_LOST = 1s;
constexpr Seconds CAPTURE_DICE_AWAY = 0.7s;
constexpr Seconds CAPTURE_BONUS_SHOWS = 0.8s;
constexpr Seconds CAPTURE_ENDS = 0.9s;
constexpr Seconds FINAL_SCREEN_DELAY = 2s;
constexpr Seconds FINAL_SCREEN_FADE = 1s;

} // namespace

ParchisGameScreen::ParchisGameScreen(const TableSetup& setup) : GameScreen(setup) {
    // The order of the seats gives the players' numbers: playerAt() counts from 'A', and the user,
    // who is player 0 on the board, therefore sits at A.
    directions = {"A", "B", "C", "D"};
    myPlayerPos = "A";
    traits.crownsUser = false;
    traits.picturesByNick = true;
    traits.loneWaitingText = Point{655, 405};
    traits.playerColorsFelt = false;
}

void ParchisGameScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard();
    obj("table_big").show();
    // In this order, because the marks refer to the pawns, and the controls to both.
    pawns_.emplace(*this);
    marks_.emplace(*this, *pawns_);
    controls_.emplace(*this, *pawns_, *marks_, dice_);
    pawns_->hopStarted.connect(own([this] {
        dials_.stopTimers();
        marks_->hideRoad();
    }));
}

void ParchisGameScreen::registerCalls(CallTable& calls) {
    using Table = ParchisGameScreen;
    GameScreen::registerCalls(calls);
    calls.add("setMyPlayerColor", &*pawns_, &Pawns::setMyPlayerColor);
    calls.add(
        "onCreateDice", [this](const Value&) { onCreateDice(); }, Value());
    calls.add("showParchisPlayTime", this, &Table::showParchisPlayTime);
    calls.add("mustRoll", this, &Table::mustRoll);
    calls.add("onDiceRoll", this, &Table::onDiceRoll);
    calls.add("updatePiecesInHouse", this, &Table::updatePiecesInHouse);
    calls.add("refreshPieces", this, &Table::refreshPieces);
    calls.add("refreshRolledDice", this, &Table::refreshRolledDice);
    calls.add("endGameParchis", this, &Table::endGameParchis);
    calls.ignore({"onNoMoves"});
    registerInnerCalls(calls);
}

void ParchisGameScreen::registerInnerCalls(CallTable& calls) {
    const auto localPiece = [](const std::string& id) { return ServerFrame().translatePieceId(id); };
    calls.add("initScreen", [this] {
        animTimeline.clear();
        clearBoard(false);
    });
    calls.add("playerHasPiece", [this, localPiece](const Position& seat, const std::string& id) {
        return localPiece(id) && localPiece(id)->player == playerAt(seat);
    });
    calls.add("checkIfCanMovePieces", [this] {
        const auto player = playerAt(currentPlayerPosition);
        return player && pawns_->board.checkIfCanMovePieces(*player, controls_->currentRoll);
    });
    calls.add("movePieceToDestination", [this, localPiece](const std::string& pawn, int tile, int place) {
        // Keeps what follows the last 'p', so a name ending in "p21" is looked up as "P21". A name
        // with no 'p' is taken whole, as npos + 1 is 0.
        const auto piece = localPiece('P' + pawn.substr(pawn.rfind('p') + 1));
        if (piece && tile >= 1 && tile <= LAST_TILE)
            animTimeline.append(pawns_->walk(*piece, tile, pawns_->geometry().onTile(tile, place)).hops);
    });
    calls.add("consecutiveSixes", [this](const Position& seat) {
        if (const auto piece = consecutiveSixes(seat))
            animTimeline.append(pawns_->slideHome(*piece));
    });
}

// Seats and start

std::optional<int> ParchisGameScreen::playerAt(const Position& seat) const {
    return hasSeat(seat) ? std::optional(seat.front() - 'A') : std::nullopt;
}

void ParchisGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    GameScreen::enterPlayer(position, nick, avatar);
    showNick(position, nick);
}

void ParchisGameScreen::hideHand(const Position& position) {
    GameScreen::hideHand(position);
    showNick(position, "");
}

void ParchisGameScreen::showNick(const Position& seat, const std::string& nick) {
    if (const auto player = playerAt(seat)) {
        obj<TextField>("player_name_" + seat).setText(nick);
        scoreboard->enterPlayerCacheta(COMPASS.at(*player), nick);
    }
}

void ParchisGameScreen::addBotsButton(Clip& button) {
    gameScreen->addChild(button).setPosition(BOTS_BUTTON_PLACE);
}

void ParchisGameScreen::errorMessage(const std::string& text) {
    GameScreen::errorMessage(text);
    controls_->onRefused();
}

void ParchisGameScreen::clearBoard(bool forPlay) {
    obj("waitingPanel").hide();
    hideLoadingIcon();
    pawns_->clear(forPlay);
    controls_->setShown(forPlay);
    dice_.clear();
    dials_.stopTimers();
    dials_.hideAll();
    // A new game must not inherit sixes, nor a thrower who would make its first mustRoll() look
    // like another throw in the same turn.
    rolled6Count_ = 0;
    thrower_.clear();
}

void ParchisGameScreen::onCreateDice() {
    // Comes first, because the ending's own steps clear the board and end the game, which must not
    // happen once the new board is laid out.
    ending_.finish();
    clearBoard(true);
    propagateMethod("onReadyToPlay");
    beginDistribution();
}

// Turns

void ParchisGameScreen::setCurrentPlayer(const Position& position) {
    announceTurn(position);
    obj("waitingPanel").hide();
}

void ParchisGameScreen::vibrateAndSound() {
    vibrate(TURN_VIBRATION);
    SoundMananger::playSound("MyTurnSound");
}

std::vector<Tween> ParchisGameScreen::putDiceAway(const Position& seat) {
    const auto putAway = [this, seat] {
        dice_.animateHideDice(seat);
        dice_.hidePlusAnimation(seat);
    };
    return {dice_.straighten(), delayedStep(DICE_AWAY, own(putAway))};
}

void ParchisGameScreen::showParchisPlayTime(int playTime, const Position& seat) {
    if (!hasSeat(seat))
        return;
    std::vector<Tween> steps;
    if (const Position previous = std::exchange(currentPlayerPosition, seat); hasSeat(previous) && previous != seat) {
        // A new seat has yet to throw. Set here and not in the step, so that an onDiceRoll()
        // arriving before the step can turn it off again and no throw is offered for a turn
        // already thrown.
        controls_->canRoll = true;
        if (thrower_ == previous)
            thrower_.clear();
        steps = putDiceAway(previous);
    }
    // The deadline is taken now, so that time spent waiting in the timeline is not given back to
    // the player.
    const auto handOver = [this, seat, deadline = TurnDials::deadlineOf(playTime)] {
        // A turn that has passed on meanwhile is nobody's.
        giveTurn(seat == currentPlayerPosition ? seat : Position());
        if (!myTurn)
            controls_->disable();
        else if (controls_->canRoll)
            controls_->offerThrow();
        dials_.hideAll();
        dials_.start(seat, deadline);
    };
    steps.push_back(delayedStep(DICE_AWAY, own(handOver)));
    animTimeline.append(steps);
}

// Dice

void ParchisGameScreen::mustRoll(const Position& seat) {
    if (!hasSeat(seat))
        return;
    // The same seat asked again within its turn throws once more: its old die is put away first,
    // and the new one comes at 0.7 s instead of 0.1 s. The face is copied below, since
    // currentDice_ may change before the step runs.
    const bool again = std::exchange(thrower_, seat) == seat;
    const auto handOver = [this, seat, again, face = currentDice_] {
        const bool mine = seat == myPlayerPos;
        dice_.hidePlusAnimation(seat);
        dice_.showDie(seat, face, mine);
        if (again)
            SoundMananger::playSound("ParchisDiceAgainSound");
        if (!mine)
            return controls_->disable();
        controls_->offerThrow();
        if (again)
            vibrate(TURN_VIBRATION);
        else
            vibrateAndSound();
    };
    std::vector<Tween> steps = again ? putDiceAway(seat) : std::vector<Tween>();
    // The work is done as the tween starts; its 0.2 s then hold back later steps while the die
    // settles.
    steps.push_back(tween(DIE_SETTLES).delay(again ? THROW_AGAIN : SOON).onStart(own(handOver)));
    animTimeline.append(steps);
}

// Checks a throw and books it at once, for onDiceRoll() and refreshRolledDice(). On false no state
// has changed, and the caller must stop.
bool ParchisGameScreen::takeThrow(int roll) {
    if (!isThrow(roll) || !hasSeat(currentPlayerPosition)) {
        logging::warning("Parchis: nobody can have thrown " + std::to_string(roll));
        return false;
    }
    controls_->canRoll = false;
    controls_->currentRoll = roll;
    // A bonus has no face, so the die keeps its last one. A 7 is capped to the highest face, and
    // animateThrow() adds the plus.
    if (!isBonus(roll))
        currentDice_ = std::min(roll, Die::FACES);
    return true;
}

// Runs inside queued steps, so it asks again whether the turn is still the user's.
void ParchisGameScreen::offerMove(const Position& seat) {
    if (seat == myPlayerPos && currentPlayerPosition == myPlayerPos)
        controls_->suggest();
}

void ParchisGameScreen::onDiceRoll(int roll) {
    hideLoadingIcon();
    if (!takeThrow(roll))
        return;
    const Position seat = currentPlayerPosition;
    const bool canMove = pawns_->board.checkIfCanMovePieces(*playerAt(seat), roll);
    std::vector<Tween> steps;
    // The capture bonus gets no step to show it here, because concludeMove() queues that together
    // with the capture; all it can add is the quack when nothing can move.
    if (roll == GOAL_BONUS) {
        steps = {delayedStep(DICE_AWAY, own([this, seat] {
                                 dials_.stopTimers();
                                 dice_.animateHideDice(seat);
                             })),
                 bonusStep(seat, roll, GOAL_BONUS_SHOWS)};
    } else if (!isBonus(roll)) {
        steps = animateThrow(seat, roll);
        // Counts 1, 2, 0 over three sixes in a row; another number sets it to 0, and a bonus
        // leaves it alone. A six that ends on 0 is thus the third: it sends the last moved pawn
        // home and offers no move.
        rolled6Count_ = isSix(roll) ? (rolled6Count_ + 1) % SIXES_TO_GO_HOME : 0;
        if (isSix(roll) && rolled6Count_ == 0) {
            if (const auto piece = consecutiveSixes(seat))
                steps.push_back(pawns_->slideHome(*piece, DIE_LANDS));
        } else if (canMove) {
            steps.push_back(delayedStep(DIE_LANDS, own([this, seat] { offerMove(seat); })));
        }
    }
    if (!canMove) {
        const Seconds delay = !isBonus(roll) ? DIE_LANDS : roll == GOAL_BONUS ? GOAL_BONUS_LOST : SOON;
        steps.push_back(delayedStep(delay, sound("ParchisQuackSound")));
    }
    animTimeline.append(steps);
}

std::vector<Tween> ParchisGameScreen::animateThrow(const Position& seat, int roll) {
    const auto tumble = [this, seat] {
        // The server may have thrown for the user before the step that offers the throw had its turn.
        if (seat == myPlayerPos)
            controls_->canRoll = false;
        controls_->disable();
        dials_.stopTimers();
        dice_.roll(seat);
    };
    const auto land = [this, seat, roll, face = currentDice_] {
        dice_.land(face);
        if (roll != SIX_AS_SEVEN)
            return;
        dice_.showPlus(seat);
        SoundMananger::playSound("ParchisAndarMaisUmSound");
    };
    const int rattle = FIRST_DICE_SOUND + RandomSource::getInstance().below(DICE_SOUNDS);
    return {delayedStep(SOON, own(tumble)),
            delayedStep(DIE_RATTLES, sound("ParchisDadoSound" + std::to_string(rattle))),
            delayedStep(DIE_LANDS, own(land))};
}

// Takes the piece off the board at once and returns it, leaving the slide to the caller. A piece
// in the goal is spared, and emptying lastMovedPiece keeps the same move from being punished
// twice.
std::optional<PieceId> ParchisGameScreen::consecutiveSixes(const Position& seat) {
    const auto piece = pawns_->lastMovedPiece;
    if (!piece || piece->player != playerAt(seat) || isGoal(pawns_->board.getTileOfPiece(*piece)))
        return std::nullopt;
    pawns_->board.sendHome(*piece);
    return std::exchange(pawns_->lastMovedPiece, std::nullopt);
}

// offerMove() reads currentRoll when the step runs, so the caller must have set it to the bonus.
Tween ParchisGameScreen::bonusStep(const Position& seat, int tiles, Seconds delay) {
    const auto award = [this, seat, tiles] {
        dice_.showBonus(seat, tiles);
        SoundMananger::playSound("ParchisAndarMaisSound");
        offerMove(seat);
    };
    return delayedStep(delay, own(award));
}

// Moves

void ParchisGameScreen::updatePiecesInHouse(const std::vector<std::string>& pieceIds, const std::string& tileId) {
    hideLoadingIcon();
    marks_->hideSelection();
    const auto tile = pawns_->frame.translateTileId(tileId);
    if (tile == HOME)
        return;
    std::vector<PieceId> pieces;
    // Unknown ids and repeats are left out, so the sizes differ and the whole report is refused
    // before the board changes.
    for (const std::string& id : pieceIds)
        if (const auto piece = pawns_->frame.translatePieceId(id); piece && !CollectionUtils::contains(pieces, *piece))
            pieces.push_back(*piece);
    if (!tile || pieces.size() != pieceIds.size())
        return logging::warning("Parchis: the report on tile " + tileId + " does not fit the board");

    controls_->disable();
    // Needs the old occupants, so it comes before place(). The captured pawn is not in the list
    // and leaves the board with that call.
    const auto captured = pawns_->board.capturedBy(pieces, *tile);
    for (const PieceId piece : pieces) {
        Pawns::Walk walk = pawns_->walk(piece, *tile, pawns_->placeAmong(pieces, piece, *tile));
        // The ending joins the steps of the last pawn, so it is played once and its times count
        // from that walk.
        if (piece == pieces.back())
            std::ranges::copy(concludeMove(captured, walk.length), std::back_inserter(walk.hops));
        animTimeline.append(walk.hops);
    }
    pawns_->board.place(pieces, *tile);
}

std::vector<Tween> ParchisGameScreen::concludeMove(std::optional<PieceId> captured, Seconds walked) {
    std::vector<Tween> steps;
    // Times count from the end of the walk. After a walk of 1 s, the captured pawn slides home at
    // 1.1 s, the dice go at 1.7 s, the bonus shows at 1.8 s, and the last step follows at 1.9 s.
    if (captured)
        steps.push_back(pawns_->slideHome(*captured, walked + SOON));
    const Position seat = currentPlayerPosition;
    if (!hasSeat(seat))
        return steps;
    if (captured) {
        controls_->currentRoll = CAPTURE_BONUS;
        steps.push_back(delayedStep(walked + CAPTURE_DICE_AWAY, own([this, seat] { dice_.animateHideDice(seat); })));
        steps.push_back(bonusStep(seat, CAPTURE_BONUS, walked + CAPTURE_BONUS_SHOWS));
        walked += CAPTURE_ENDS;
    }
    steps.push_back(delayedStep(walked, own([this, seat] { dice_.hidePlusAnimation(seat); })));
    return steps;
}

// Refresh and end

void ParchisGameScreen::refreshPieces(const std::vector<std::string>& tileIds, const Position& seat) {
    obj("waitingPanel").hide();
    beginDistribution();
    // This disables the controls too, so a throw offered earlier is offered again below.
    controls_->setShown(true);
    pawns_->restore(tileIds);
    // Needed before a kept throw is replayed, since takeThrow() refuses one while no seat has the
    // turn.
    currentPlayerPosition = seat;
    giveTurn(seat);
    // What was told of the throw before there were pieces to move.
    if (const auto roll = std::exchange(earlyRoll_, std::nullopt))
        refreshRolledDice(*roll);
    else if (myTurn && thrower_ == seat && controls_->canRoll)
        controls_->offerThrow();
}

void ParchisGameScreen::refreshRolledDice(int roll) {
    if (!gameBegan) {
        earlyRoll_ = roll;
        return;
    }
    if (!takeThrow(roll))
        return;
    // Lets a mustRoll() that follows count as another throw by the same seat.
    thrower_ = currentPlayerPosition;
    const auto show = [this, roll, seat = thrower_, face = currentDice_] {
        if (isBonus(roll))
            dice_.showBonus(seat, roll);
        else
            dice_.showDie(seat, face, false);
        if (seat != myPlayerPos)
            return;
        // Cleared once more, because a mustRoll() step queued earlier may have offered the throw
        // after takeThrow() ran.
        controls_->canRoll = false;
        vibrateAndSound();
        offerMove(seat);
    };
    animTimeline.call(own(show), SOON);
}

void ParchisGameScreen::endGameParchis(int pointsA, int pointsB, int pointsC, int pointsD) {
    // Not with the board, which may be cleared after the next game's first turn has been named.
    currentPlayerPosition.clear();
    myTurn = false;
    std::map<std::string, std::string> nicks;
    std::map<std::string, int> points;
    for (int player = 0; player < PLAYERS; ++player) {
        nicks[COMPASS[player]] = getNick(directions.at(player));
        points[COMPASS[player]] = std::array{pointsA, pointsB, pointsC, pointsD}[player];
    }
    const auto show = [this, result = MatchResult::singleGameFinal(nicks, points, gameType)] {
        clearBoard(false);
        showFinalScreen(result).setAlpha(0);
        tween(*finalScreen, FINAL_SCREEN_FADE).alpha(1);
    };
    // Shows the final screen after 2 s and holds the timeline for the 1 s of its fade, so the game
    // ends at 3 s. ending_ is kept so that onCreateDice() can finish it early.
    ending_ = animTimeline.append(tween(FINAL_SCREEN_FADE).delay(FINAL_SCREEN_DELAY));
    ending_.onStart(own(show)).onEnd(own([this] { endGame({}); }));
}

} // namespace kelmora::parchis
