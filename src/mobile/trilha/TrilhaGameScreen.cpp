/*
 * Runs the table of a two-seat board game and carries out the calls named in registerCalls, which
 * come from the local engine that setUp creates against bots or from the peer online. A landing or
 * a removal queues a step on animTimeline and changes the board through pieces_ when that step
 * starts, so calls that arrive in a burst play out in order. input_ works on the same pieces from
 * the user's end: takeSelection hands over the piece last held, and captureTime tells it that a
 * removal is due. setUp must come first, because it makes both parts. A game runs from
 * showPiecesOnDrawer to endGameTrilha, whose delayed step ends in restartScreen.
 */
#include "mobile/trilha/TrilhaGameScreen.h"

#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/trilha/system/TrilhaSystem.h"
#include "mobile/utils/Register.h"
#include "platform/core/Log.h"
#include "platform/device/Device.h"
#include "platform/time/RandomSource.h"

namespace kelmora::trilha {

namespace {

constexpr const char* COLOR_KEY = "trilha_color";

constexpr Point BOTS_BUTTON_PLACE{419, 370};
constexpr Seconds DRAWER_TIME = 1s;
constexpr Seconds PAUSE = 0.1s;
/// The mill has stopped bouncing by then.
constexpr Seconds CAPTURABLE_DELAY = 0.7s;
/// The table is on the stage and its drawers are open by then.
constexpr Seconds RESTORE_DELAY = 5s;
// Begins PAUSE after the restore, so the pieces fade in from 5.1 s to 6.1 s.
constexpr Seconds RESTORE_FADE = 1s;
constexpr Seconds FINAL_SCREEN_DELAY = 3s;
constexpr auto TURN_VIBRATION = 300ms;
constexpr int LANDING_SOUNDS = 3;

// Opening moves each drawer by 73.25, South towards smaller x (265.2 to 191.95) and North towards
// larger x (786.8 to 860.05).
double drawerX(Side side, bool open) {
    if (side == Side::South)
        return open ? 191.95 : 265.2;
    return open ? 860.05 : 786.8;
}

// Any text but SOUTH counts as North, so the caller checks hasSeat first.
Side sideAt(const std::string& position) {
    return position == "SOUTH" ? Side::South : Side::North;
}

} // namespace

TrilhaGameScreen::TrilhaGameScreen(const TableSetup& setup) : GameScreen(setup) {
    // hideIndicators walks this list, so a seat left out here would keep its turn marks showing.
    directions = {"SOUTH", "NORTH"};
    traits.picturesByNick = true;
    traits.playerColorsFelt = false;
}

void TrilhaGameScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard();
    obj("table_big").show();
    // The inner emplace runs first, because the input keeps a reference to the pieces and hooks
    // its handlers to them.
    input_.emplace(*this, pieces_.emplace(*this));
    // The indicator discs are not among pieces_, and layOut never sets their view, so it is set
    // once here.
    for (const Side side : SIDES)
        obj<TrilhaPiece>("icon_" + nameOf(side)).setView(TrilhaPiece::View::Top);
    // Anything stored other than 1 falls back to 0, which keeps the value usable in switchColors.
    pieceColors_ = Register::getInstance().getValue(COLOR_KEY).toInt() == 1 ? 1 : 0;
    applyColors();
    obj("botao_cor").onTap(own(&TrilhaGameScreen::switchColors));
    // Online the set-up ends here and system_ stays null.
    if (!autoBot)
        return;
    // Free memory is passed as a function, so the engine reads the value of the moment it asks.
    system_ = std::make_shared<TrilhaSystem>(*this, appEngineContext(), [] { return Device::get().facts.freeMemory; });
    setLocalEngine(system_);
    system_->onBeginConfirmation();
    SoundMananger::playSound("CompleteWithBotsSound");
}

void TrilhaGameScreen::deInit() {
    // A drag listens on the Stage, which is shared, so its callbacks are cancelled before the base
    // class does its part.
    input_->takeSelection();
    GameScreen::deInit();
}

// The strings are the names that calls arrive under and must keep their spelling when a method is
// renamed.
void TrilhaGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    calls.add("showPiecesOnDrawer", this, &TrilhaGameScreen::showPiecesOnDrawer, false);
    calls.add("refreshCurrentPlayer", this, &TrilhaGameScreen::refreshCurrentPlayer);
    calls.add("showTrilhaPlayTime", this, &TrilhaGameScreen::showTrilhaPlayTime, false);
    calls.add("onPutPieceOnPanel", this, &TrilhaGameScreen::onPutPieceOnPanel);
    calls.add("movePiece", this, &TrilhaGameScreen::movePiece);
    calls.add("playerCanRemovePiece", this, &TrilhaGameScreen::playerCanRemovePiece, true);
    calls.add("opponentMill", this, &TrilhaGameScreen::opponentMill);
    calls.add("removePieceFromBoard", this, &TrilhaGameScreen::removePieceFromBoard);
    calls.add("refreshPiecesOnBoard", this, &TrilhaGameScreen::refreshPiecesOnBoard);
    calls.add("endGameTrilha", this, &TrilhaGameScreen::endGameTrilha, "");
}

void TrilhaGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    if (!hasSeat(position))
        return;
    obj<TextField>(position + "_name").setText(nick);
    GameScreen::enterPlayer(position, nick, avatar);
    // The scoreboard uses other seat names than the table: SOUTH is entered as NORTH, and NORTH as
    // EAST.
    scoreboard->enterPlayerCacheta(position == "SOUTH" ? "NORTH" : "EAST", nick);
}

void TrilhaGameScreen::hideHand(const Position& position) {
    if (hasSeat(position))
        obj<TextField>(position + "_name").setText("");
    // The base class is told even when the position has no seat here.
    GameScreen::hideHand(position);
}

std::string TrilhaGameScreen::getVipMark(const Position& position) const {
    return position == "NORTH" ? "bottom_left" : "bottom_right";
}

void TrilhaGameScreen::addBotsButton(Clip& button) {
    gameScreen->addChild(button).setPosition(BOTS_BUTTON_PLACE);
}

void TrilhaGameScreen::onSelectBotLevel(BotLevel level) {
    // The level travels as its number, so the order of the enum is part of the request.
    propagateMethod("onFillWithBots", {static_cast<int>(level)});
}

// These are the pictures that ride in a drawer while it slides. The pieces that can be played
// belong to pieces_ and replace them once the drawer is open.
std::vector<TrilhaPiece*> TrilhaGameScreen::drawerPieces(Side side) const {
    std::vector<TrilhaPiece*> inside;
    for (int number = 1; number <= PIECES_PER_SIDE; ++number)
        inside.push_back(&drawer(side).child<TrilhaPiece>("peca" + std::to_string(number)));
    return inside;
}

void TrilhaGameScreen::showDrawerPieces(bool shown) {
    for (const Side side : SIDES)
        for (TrilhaPiece* piece : drawerPieces(side))
            piece->setVisible(shown);
}

void TrilhaGameScreen::switchColors() {
    SoundMananger::playSound("PokerToqueSound");
    // Turns 0 into 1 and 1 into 0. Only the colour set changes; which side is dark stays as it was
    // dealt.
    pieceColors_ = 1 - pieceColors_;
    applyColors();
    Register::getInstance().saveValueSoon(COLOR_KEY, pieceColors_);
}

void TrilhaGameScreen::applyColors() {
    // Frames count from 1, so colour set 0 shows frame 1.
    obj("botao_cor").gotoAndStop(pieceColors_ + 1);
    for (const Side side : SIDES) {
        // Exactly one side is dark. With darkPiecesOnSouth_ false, South compares true with false
        // and is light, while North compares false with false and is dark.
        const bool dark = (side == Side::South) == darkPiecesOnSouth_;
        obj<TrilhaPiece>("icon_" + nameOf(side)).setColor(pieceColors_, dark);
        // Drawer pictures and board pieces are coloured together, so the swap between them does
        // not show.
        for (const auto& set : {drawerPieces(side), pieces_->of(side)})
            for (TrilhaPiece* piece : set)
                piece->setColor(pieceColors_, dark);
    }
}

void TrilhaGameScreen::showPiecesOnDrawer(bool darkPiecesOnSouth, bool isRefresh) {
    // Left pending, the old game's ending would run restartScreen in the middle of this one and
    // hide its pieces.
    ending_.finish();
    darkPiecesOnSouth_ = darkPiecesOnSouth;
    input_->takeSelection();
    // The board is emptied at once. Older steps still in the queue may put pieces down again, and
    // layOut clears those when the drawers are open.
    pieces_->forget();
    const auto slide = [this](Side side) { return tween(drawer(side), DRAWER_TIME).x(drawerX(side, true)); };
    // On a refresh the drawers open empty, because refreshPiecesOnBoard brings the pieces later.
    const auto opening = [this, isRefresh] {
        SoundMananger::playSound("TrilhaGavetaSound");
        input_->captureTime = false;
        applyColors();
        showDrawerPieces(!isRefresh);
    };
    // The pictures give way to the playable pieces, which stay hidden on a refresh.
    const auto opened = [this, isRefresh] {
        showDrawerPieces(false);
        pieces_->layOut(!isRefresh);
    };
    // Both drawers slide in one step. The callbacks hang on South alone, so that they run once.
    animTimeline.append({slide(Side::South).onStart(own(opening)).onEnd(own(opened)), slide(Side::North)});
    obj("waitingPanel").hide();
    beginDistribution();
}

// The turn passes in a queued step, after the moves queued before it have been shown.
void TrilhaGameScreen::refreshCurrentPlayer(const Position& position) {
    animTimeline.call(own([this, position] {
                          // The match may have ended while this step was waiting.
                          if (isGameOver())
                              return;
                          giveTurn(position);
                          currentPlayerPosition = position;
                      }),
                      PAUSE);
}

void TrilhaGameScreen::setCurrentPlayer(const Position& position) {
    refreshCurrentPlayer(position);
    // The phase is asked when this step runs, with earlier landings already counted. South's
    // pieces are enabled whoever has the turn, since onPiecePressed checks the turn itself.
    animTimeline.call(own([this] {
        hideIndicators();
        if (pieces_->isMovingTime())
            input_->enableSouthPieces();
    }));
}

void TrilhaGameScreen::hideIndicators() {
    for (const Position& position : directions) {
        obj("current_" + position).hide();
        obj("icon_" + position).hide();
    }
}

void TrilhaGameScreen::showTrilhaPlayTime(int playTime, const std::string& position, bool keep) {
    if (!hasSeat(position))
        return;
    // The old countdown stops on arrival, although the new one waits in the queue.
    if (!keep)
        playTimeTween_.stop();
    // Fixed on arrival, so time spent waiting in the queue counts. With a playTime of 30000 and a
    // step that starts 2 s later, the bar empties in 28 s.
    const Instant deadline = Scheduler::getInstance().now() + std::chrono::milliseconds(playTime);
    const auto show = [this, playTime, position, keep, deadline] {
        // With keep, marks that are already showing stay beside the new ones.
        if (!keep)
            hideIndicators();
        obj("current_" + position).show();
        obj("icon_" + position).show();
        Clip& bar = obj("current_" + position + ".bar");
        // A tween still running would overwrite the full width set next.
        stopTweens(bar);
        bar.setScaleX(1);
        if (position == myPlayerPos) {
            vibrate(TURN_VIBRATION);
            SoundMananger::playSound("MyTurnSound");
        }
        // A step that starts after the deadline gets zero and not a negative duration.
        const Seconds left = std::max<Seconds>(deadline - Scheduler::getInstance().now(), 0s);
        // A negative playTime means no countdown, and the bar stays full.
        if (playTime >= 0)
            playTimeTween_ = tween(bar, left).scaleX(0).ease(Ease::Linear);
    };
    animTimeline.call(own(show), PAUSE);
}

void TrilhaGameScreen::onPutPieceOnPanel(const std::string& position, int tile) {
    if (!hasSeat(position))
        return;
    const Side side = sideAt(position);
    TrilhaPiece* dragged = input_->takeSelection();
    // The opponent's piece arrived while the user held one. The user's goes home, and the exchange
    // leaves null, so the step takes a North piece.
    if (dragged && side == Side::North)
        input_->putBack(*std::exchange(dragged, nullptr));
    // The piece the user dropped is used if it is still unplayed when the step starts; an earlier
    // step may have placed it. Otherwise the first free piece of that side lands.
    queueLanding([this, side, dragged] { return dragged && dragged->isFree() ? dragged : pieces_->firstFree(side); },
                 tile);
}

void TrilhaGameScreen::movePiece(int from, int to, const std::string& /*position*/) {
    // A held piece that is not the one moving goes home. The one that is moving stays where it was
    // dropped and slides on from there.
    if (TrilhaPiece* selected = input_->takeSelection(); selected && selected->tile != from)
        input_->putBack(*selected);
    // The piece is looked up when the step starts. If 1 to 5 and 5 to 4 are queued together, tile
    // 5 is filled only once the first step has begun.
    queueLanding([this, from] { return pieces_->at(from); }, to);
}

void TrilhaGameScreen::queueLanding(std::function<TrilhaPiece*()> choose, int tile) {
    hideLoadingIcon();
    const auto land = [this, choose = std::move(choose), tile] {
        obj("selected").hide();
        TrilhaPiece* piece = choose();
        // An unknown or occupied tile leaves the board as it is, and the step still takes its full
        // time.
        if (!piece || !charPos(tile) || pieces_->at(tile))
            return logging::warning("Trilha: no piece can land on tile " + std::to_string(tile));
        // bounceMill reads this in a later step to find the mill that was closed.
        lastPlaceMoved_ = tile;
        // Keeps the piece from being dragged while it slides; enableSouthPieces releases it at a
        // later turn.
        piece->enabled = false;
        pieces_->land(*piece, tile);
        // Gives 1 to 3, the numbers the sounds carry.
        const int variant = 1 + RandomSource::getInstance().below(LANDING_SOUNDS);
        after(TrilhaPieces::MOVE_TIME, sound("TrilhaPecaSound" + std::to_string(variant)));
    };
    animTimeline.append(tween(TrilhaPieces::MOVE_TIME)).onStart(own(land)).onEnd(own([this] {
        input_->hideTargets();
    }));
}

void TrilhaGameScreen::playerCanRemovePiece(bool mine) {
    // Set before the step runs too, so that a press in the meantime does not start a drag.
    if (mine)
        input_->captureTime = true;
    const auto celebrate = [this, mine] {
        // An earlier removal may have ended since.
        if (mine)
            input_->captureTime = true;
        pieces_->bounceMill(lastPlaceMoved_);
        SoundMananger::playSound("TrilhaMoinhoSound");
    };
    animTimeline.call(own(celebrate), PAUSE);
    const Side loser = mine ? Side::North : Side::South;
    // The removable pieces are worked out when this step runs, from the board as it stands then.
    animTimeline.call(own([this, loser] { pieces_->highlightCapturablePieces(loser); }), CAPTURABLE_DELAY);
}

void TrilhaGameScreen::removePieceFromBoard(int tile) {
    hideLoadingIcon();
    const auto remove = [this, tile] {
        TrilhaPiece* piece = pieces_->at(tile);
        if (!piece)
            logging::warning("Trilha: no piece to remove on tile " + std::to_string(tile));
        else if (pieces_->capture(*piece))
            SoundMananger::playSound(piece->side == Side::South ? "TrilhaCapturaSound2" : "TrilhaCapturaSound1");
    };
    // Capture time ends with the flight of the piece, also when the tile turned out to be empty.
    animTimeline.append(tween(TrilhaPieces::MOVE_TIME)).onStart(own(remove)).onEnd(own([this] {
        input_->captureTime = false;
    }));
}

void TrilhaGameScreen::refreshPiecesOnBoard(const std::vector<int>& southTiles, const std::vector<int>& northTiles,
                                            const Value::List& southCaptured, const Value::List& northCaptured) {
    after(RESTORE_DELAY,
          own([this, southTiles, northTiles, southLost = southCaptured.size(), northLost = northCaptured.size()] {
              // Every piece starts in its drawer, and restore then moves the played and captured
              // ones. Those left over are still to be placed.
              pieces_->layOut(true);
              pieces_->restore(Side::South, southTiles, southLost);
              pieces_->restore(Side::North, northTiles, northLost);
              obj("pieces").setAlpha(0);
          }));
    animTimeline.insert(tween(obj("pieces"), RESTORE_FADE).alpha(1).delay(RESTORE_DELAY + PAUSE));
}

void TrilhaGameScreen::endGameTrilha(int pointsSouth, int pointsNorth, const std::string& winner) {
    // The nicks are read now, since a player may leave before the delayed step runs.
    const MatchResult result{.team1names = {getNickByPosition("SOUTH")},
                             .team2names = {getNickByPosition("NORTH")},
                             .team1points = pointsSouth,
                             .team2points = pointsNorth,
                             .winnerUsername = winner};
    ending_ = delayedStep(FINAL_SCREEN_DELAY, own([this, result] {
                              showFinalScreen(result);
                              endGame({});
                              restartScreen();
                          }));
}

void TrilhaGameScreen::endGame(const Value& gameInfo) {
    // Both the peer and the final screen end a game, and it counts once.
    if (!isGameOver())
        GameScreen::endGame(gameInfo);
}

void TrilhaGameScreen::restartScreen() {
    myTurn = false;
    hideIndicators();
    hideLoadingIcon();
    obj("selected").hide();
    // The piece handed back needs no putBack, because layOut sends every piece home.
    input_->takeSelection();
    input_->hideTargets();
    pieces_->layOut(false);
    // The drawers jump shut without a slide, ready for showPiecesOnDrawer to open them.
    for (const Side side : SIDES)
        drawer(side).setX(drawerX(side, false));
}

} // namespace kelmora::trilha
