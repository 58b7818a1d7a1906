/*
 * Runs a practice game between the user and one bot as a small state machine, with phase_ deciding
 * which requests count. A step changes game_ first and the table after it, at once for the user
 * and a pause later for the bot. While the piece that moved must capture again, the turn stays
 * with its side; otherwise nextPlayer ends the game, opens the user's turn or queues the bot.
 * After the end, onEndGame swaps the colours and waits for a level again.
 */
#include "mobile/damas/system/DamasSystem.h"

#include "mobile/damas/system/CheckersBot.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora::damas {
namespace {

constexpr int BOT_INDEX = 1;
/// Before the bot searches, and again before its step is shown, so that each step can be followed.
constexpr Seconds BOT_PAUSE = 1s;
/// Leaves the final position in view.
constexpr Seconds END_PAUSE = 2s;

} // namespace

void DamasSystem::registerCalls(CallTable& calls) {
    LocalEngine::registerCalls(calls);
    calls.add(
        "onBeginConfirmation", [this](bool, bool) { onBeginConfirmation(); }, true, true);
    calls.add("onFillWithBots", [this](int level) { onFillWithBots(toBotLevel(level)); });
    calls.add(
        "onPieceSelection", [this](const std::string& pieceId, int, bool) { onPieceSelection(pieceId); }, 1, false);
    calls.add("onPlay", this, &DamasSystem::onPlay);
    calls.add("offerDraw", this, &DamasSystem::offerDraw);
    calls.add("onEndGame", this, &DamasSystem::onEndGame);
}

void DamasSystem::onBeginConfirmation() {
    askLevel([this](BotLevel level) { onFillWithBots(level); });
}

void DamasSystem::onFillWithBots(BotLevel level) {
    if (phase_ != Phase::AwaitingLevel)
        return;
    setBotLevel(level);
    game_ = Checkers(startPosition_, myPlayerIsWhite_ ? Player::One : Player::Two);
    phase_ = myPlayerIsWhite_ ? Phase::UserToMove : Phase::BotToMove;
    // A square picked in the game before must not become the start of this game's first step.
    lastPosition_ = NO_SQUARE;

    // Playing black, the user is still seated from the game before.
    if (myPlayerIsWhite_)
        seatUser();
    else
        playBot();
    botNick_ = seatBot(Seat::North, BOT_INDEX).nick;
    table().setCurrentPlayer(seatName(myPlayerIsWhite_ ? Seat::South : Seat::North));
    table().setColor(myPlayerIsWhite_);
}

void DamasSystem::onPieceSelection(const std::string& pieceId) {
    // Text that is no number clears the earlier selection instead of leaving it in force.
    lastPosition_ = QXStringUtils::parseInt(pieceId).value_or(NO_SQUARE);
}

bool DamasSystem::onPlay(const std::string& info) {
    if (phase_ == Phase::BotToMove) {
        table().errorMessage("notyourturn");
        return false;
    }
    // "s21" gives 21. Without the leading s, or without a number behind it, the target is
    // NO_SQUARE, which lies outside the squares 0 to 31.
    const int target = info.starts_with('s') ? QXStringUtils::parseInt(info.substr(1)).value_or(NO_SQUARE) : NO_SQUARE;
    const auto move = isUsersTurn() ? game_.findMove(lastPosition_, target) : std::nullopt;
    if (!move) {
        // Between games the piece only goes back: there is nothing to scold.
        table().onInvalidMove(isUsersTurn());
        return false;
    }

    apply(*move);
    show(*move);
    // In a chain the piece that has just landed must go on, so its square becomes the next start
    // without a new selection, and the phase stays UserToMove.
    if (game_.pieceMustPerformJump()) {
        lastPosition_ = target;
        showCaptureHints();
    } else {
        nextPlayer();
    }
    return true;
}

void DamasSystem::offerDraw() {
    if (phase_ == Phase::UserToMove || phase_ == Phase::BotToMove)
        table().errorMessage(context().text("drawRejected", botNick_));
}

void DamasSystem::onEndGame() {
    if (phase_ != Phase::Over)
        return;
    cancelSteps();
    phase_ = Phase::AwaitingLevel;
    myPlayerIsWhite_ = !myPlayerIsWhite_;
    table().drawBotsButton();
}

// Changes the game and the record but not the table. In a chain each capture is an entry of its
// own, closed by a semicolon.
void DamasSystem::apply(const Move& move) {
    game_.makeMove(move);
    movesStringList_ += move.toStringShort() + ';';
}

void DamasSystem::show(const Move& move) {
    const int start = move.coordBegin.square();
    const int target = move.coordEnd.square();
    if (move.jumpOver)
        table().capturePiece(target, start, move.jumpOver->square());
    else
        table().movePieceTo(target, start);
    // Reads the cell where the piece has landed, so apply must have run before show.
    if (game_.getCell(move.coordEnd).king)
        table().crownPiece(target);
}

void DamasSystem::showCaptureHints() {
    CaptureGrid grid(8, CaptureGrid::value_type(8));
    // Columns are mirrored: a landing at row 2, column 1 goes to grid[2][6]. Without captures the
    // grid is still sent, with nothing marked.
    for (const Coordinate landing : game_.getCaptureMoves())
        grid[landing.row][7 - landing.col] = landing.square();
    table().showCaptureMoves2(grid);
}

void DamasSystem::playBot() {
    // The step is chosen and applied now, and only its display waits. The callback keeps its own
    // copy of the move, and calls playBot again for each further capture of a chain.
    const Move move = think([this] { return CheckersBot(botLevel()).chooseMove(game_, startStopwatch()); });
    apply(move);
    later(BOT_PAUSE, [this, move] {
        table().selectPiece(move.coordBegin.toKelmoraPos(), true, true);
        show(move);
        table().selectPiece(move.coordEnd.toKelmoraPos(), false, true);
        if (game_.pieceMustPerformJump())
            playBot();
        else
            nextPlayer();
    });
}

void DamasSystem::nextPlayer() {
    if (const auto outcome = game_.checkGameOver()) {
        endGame(*outcome);
        return;
    }
    phase_ = game_.player() == Player::One ? Phase::UserToMove : Phase::BotToMove;
    table().setCurrentPlayer(seatName(isUsersTurn() ? Seat::South : Seat::North));
    if (isUsersTurn())
        showCaptureHints();
    else
        later(BOT_PAUSE, [this] { playBot(); });
}

void DamasSystem::endGame(GameOver outcome) {
    // Set before the pause, so that no step or draw offer is taken while the final position is in
    // view.
    phase_ = Phase::Over;
    Map result;
    if (outcome.victor != Player::None)
        result = {{"winner", outcome.victor == Player::One ? context().user.nick : botNick_}, {"END_TYPE", "MATE"}};

    if (outcome.victor == Player::One)
        table().iWon();
    else
        table().iLost();
    later(END_PAUSE, [this, result] {
        table().endMatch();
        movesStringList_.clear();
        table().endGame(result);
    });
}

} // namespace kelmora::damas
