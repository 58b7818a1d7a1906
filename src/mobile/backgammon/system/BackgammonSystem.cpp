/*
 * Runs a game against the bot as a chain of phases: a chosen level seats both sides and lays out
 * the pieces, each side throws an opening die, then goOn, play and passTurn carry the turns until
 * endGame. The user's requests are checked against the phase or the legal moves, while the bot's
 * steps follow after pauses. The game lives in board_, availableDices_ and currentPlayer_; the
 * table is told what to show.
 */
#include "mobile/backgammon/system/BackgammonSystem.h"

#include "mobile/backgammon/system/BackGammonLogger.h"
#include "mobile/backgammon/system/BackgammonBot.h"
#include "platform/time/RandomSource.h"

namespace kelmora::backgammon {
namespace {

constexpr Side USER = Side::South;
constexpr Side BOT = Side::North;
constexpr int BOT_INDEX = 1;
constexpr int NO_TIME_LIMIT = -1;
/// The table takes 2 s to bring the bot its opening die.
constexpr Seconds BOT_OPENING_PAUSE = 3s;
constexpr Seconds BOT_ROLL_PAUSE = 1s;
/// Time for the dice, or the piece moved before, to come to rest.
constexpr Seconds BOT_MOVE_PAUSE = 3s;
constexpr Seconds END_PAUSE = 0.1s;

std::string positionOf(Side side) {
    return seatName(side == USER ? Seat::South : Seat::North);
}
std::string getColorWithPosition(Side side) {
    return side == USER ? "WHITE" : "BLACK";
}

// Translates a board index into the table's numbering. The two overlap: south's tray is 0, the
// table's number for north's bar, and north's tray is 25, its number for south's bar, so an
// untranslated tray would put a piece on the wrong bar.
int tileOf(Side side, int index) {
    if (index == BAR)
        return side == USER ? BackgammonView::SOUTH_BAR : BackgammonView::NORTH_BAR;
    return index == tray(side) ? BackgammonView::BORNE_OFF : index;
}

} // namespace

void BackgammonSystem::registerCalls(CallTable& calls) {
    LocalEngine::registerCalls(calls);
    calls.add("onBeginConfirmation", this, &BackgammonSystem::onBeginConfirmation);
    calls.add("onFillWithBots", [this](int level) { onFillWithBots(toBotLevel(level)); });
    calls.add("rollSweepstakeDice", this, &BackgammonSystem::rollSweepstakeDice);
    calls.add("rollDices", this, &BackgammonSystem::rollDices);
    calls.add("onMoveMobile", this, &BackgammonSystem::onMoveMobile);
    calls.add("onBearOffPieceMobile", this, &BackgammonSystem::onBearOffPieceMobile);
    calls.add("onEndGame", [this] { table().drawBotsButton(); });
}

void BackgammonSystem::onBeginConfirmation() {
    askLevel([this](BotLevel level) { onFillWithBots(level); });
}

void BackgammonSystem::onFillWithBots(BotLevel level) {
    if (phase_ != Phase::AwaitingLevel)
        return;
    setBotLevel(level);
    seatUser();
    seatBot(Seat::North, BOT_INDEX);
    // A copy, so this game's moves leave the start position intact for the next. createPieces
    // reads board_ and has to come after.
    board_ = startPosition_;
    createPieces();
    offerOpeningDie(USER);
    table().showBoardNumbers(true);
    table().showBackgammonPlayTime(NO_TIME_LIMIT, positionOf(USER));
    table().beginDistribution2();
}

void BackgammonSystem::createPieces() {
    for (const Side side : {USER, BOT})
        for (const int index : board_.getPieces(side))
            table().createPiece(getColorWithPosition(side), tileOf(side, index), getColorWithPosition(USER));
}

void BackgammonSystem::offerOpeningDie(Side side) {
    phase_ = side == USER ? Phase::UserOpening : Phase::BotOpening;
    table().sweepstakePlayer(positionOf(side));
    table().clearHighlights();
    table().setCurrentPlayer(positionOf(side));
}

void BackgammonSystem::rollSweepstakeDice() {
    if (phase_ != Phase::UserOpening)
        return;
    const int die = randomDice();
    table().rollDiceSweepstake(die, 1, getColorWithPosition(USER), true);
    // Leaves the user's phase before the pause, so a second request in the meantime is refused.
    offerOpeningDie(BOT);
    table().showBackgammonPlayTime(NO_TIME_LIMIT, positionOf(BOT));
    later(BOT_OPENING_PAUSE, [this, die] { throwBotsOpeningDie(die); });
}

// Settles who begins. Equal dice, say 4 and 4, send the user back to throw again; with 5 for the
// user and 2 for the bot, the user begins and plays that 5 and 2 without a new roll.
void BackgammonSystem::throwBotsOpeningDie(int usersDie) {
    const int die = randomDice();
    table().rollDiceSweepstake(die, 2, getColorWithPosition(BOT), true);
    if (die == usersDie) {
        offerOpeningDie(USER);
        return;
    }
    currentPlayer_ = usersDie > die ? USER : BOT;
    beginMoving(usersDie, die);
    const std::string position = positionOf(currentPlayer_);
    table().playerSweepstaked(position);
    table().clearHighlights();
    table().setCurrentPlayer(position);
    table().showBackgammonPlayTime(NO_TIME_LIMIT, position);
    goOn();
}

// Uses up the values of setNextDice from the front, one per die, before turning to random ones.
// With 5, 2 and 6 queued, the opening takes 5 and 2, and the next roll is a 6 and a random die.
int BackgammonSystem::randomDice() {
    if (nextDice_.empty())
        return 1 + random().below(6);
    const int value = nextDice_.front();
    nextDice_.pop_front();
    return value;
}

void BackgammonSystem::rollDices() {
    if (phase_ == Phase::Rolling && currentPlayer_ == USER)
        roll();
}

void BackgammonSystem::roll() {
    // Two statements fix the order of the throws; as arguments of one call they could be evaluated
    // in either order.
    const int first = randomDice();
    const int second = randomDice();
    beginMoving(first, second);
    table().rollBothDices(first, second, getColorWithPosition(currentPlayer_), true);
    goOn();
}

void BackgammonSystem::beginMoving(int first, int second) {
    BackGammonLogger::log(positionOf(currentPlayer_) + " has " + std::to_string(first) + " and " +
                          std::to_string(second));
    phase_ = Phase::Moving;
    availableDices_ = BackgammonDice(first, second);
}

std::vector<BackgammonMove> BackgammonSystem::legalMoves() const {
    std::vector<BackgammonMove> moves;
    for (const int die : availableDices_.getAvailableDiceNumbers())
        std::ranges::copy(board_.getPossibleMoves(currentPlayer_, die), std::back_inserter(moves));
    return moves;
}

// Follows each roll and each piece played. Without a legal move, whether the dice are spent or the
// points blocked, the turn passes. The bot picks one move at a time, and play leads back here for
// its next. For the user nothing happens until onMoveMobile.
void BackgammonSystem::goOn() {
    if (legalMoves().empty()) {
        passTurn();
    } else if (currentPlayer_ == BOT) {
        const auto move = think(
            [this] { return chooseMove(botLevel(), board_, availableDices_.getAvailableDiceNumbers(), random()); });
        later(BOT_MOVE_PAUSE, [this, move] { play(move.value()); });
    }
}

// The die is worked out from the two points, and the resulting move must be among the legal ones.
// With dice 4 and 2, going from 13 straight to 7 means a die of 6 and is refused. The comparison
// includes the side, so the user cannot move in the bot's turn.
void BackgammonSystem::onMoveMobile(int from, int to) {
    const auto move = board_.playPiece(USER, from == BackgammonView::SOUTH_BAR ? BAR : from, to);
    if (const auto legal = legalMoves(); move && std::ranges::find(legal, *move) != legal.end())
        play(*move);
    else
        BackGammonLogger::log("refused the move from " + std::to_string(from) + " to " + std::to_string(to));
}

void BackgammonSystem::onBearOffPieceMobile(int from, int to) {
    if (phase_ != Phase::AwaitingLevel && from > HOME_POINTS)
        throw std::invalid_argument("wrong bear off piece pos:" + std::to_string(from) + ' ' + positionOf(USER));
    onMoveMobile(from, to);
}

bool BackgammonSystem::isEqualToCurrentPlayerColor(const std::string& color) const {
    // currentPlayer_ is south between games, so without the phase white would match then.
    return phase_ != Phase::AwaitingLevel && color == getColorWithPosition(currentPlayer_);
}

void BackgammonSystem::play(const BackgammonMove& move) {
    const int diceId = availableDices_.registerUsedDice(move.numDice).value();
    board_.doMove(move);

    if (move.isCapture)
        table().capturePiece(move.to);
    // The bar and the tray are dealt with first, so movePiece gets points from 1 to 24 only, which
    // need no tileOf.
    if (move.isRescue())
        table().rescuePiece(getColorWithPosition(move.side), move.to, diceId);
    else if (move.isBearOff())
        table().bearOffPiece(getColorWithPosition(move.side), move.from, diceId, true);
    else
        table().movePiece(move.from, move.to, diceId, "", true);

    // Comes before goOn, which would find no move for a side with an empty board and pass the
    // turn.
    if (board_.isGameEnded()) {
        endGame();
        return;
    }
    if (!legalMoves().empty())
        table().showBackgammonPlayTime(NO_TIME_LIMIT, positionOf(currentPlayer_));
    goOn();
}

void BackgammonSystem::passTurn() {
    phase_ = Phase::Rolling;
    currentPlayer_ = opponent(currentPlayer_);
    availableDices_ = {};
    table().clearHighlights();
    table().hideSelection();
    table().setCurrentPlayer(positionOf(currentPlayer_));
    table().showBackgammonPlayTime(NO_TIME_LIMIT, positionOf(currentPlayer_));
    if (currentPlayer_ == BOT)
        later(BOT_ROLL_PAUSE, [this] { roll(); });
}

void BackgammonSystem::endGame() {
    // Lets onFillWithBots start the next game. board_ is kept for the points below and for
    // board().
    phase_ = Phase::AwaitingLevel;
    currentPlayer_ = USER;
    availableDices_ = {};
    afterAnimations(END_PAUSE, [this] { table().endGame(nullptr); });
    table().endGameBackgammon(board_.getPoints(USER), board_.getPoints(BOT));
    if (board_.getPoints(USER) > board_.getPoints(BOT))
        table().iWon();
    else
        table().iLost();
}

} // namespace kelmora::backgammon
