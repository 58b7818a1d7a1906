/*
 * Runs games between the user, who plays white, and a bot, with `Board` as judge of the rules. The
 * table's requests enter through the call table; a user's move goes through `onPlay` and
 * `playUser`, a bot's through the delayed `playBot`. Both change the board first, then call
 * `showMove` and `nextPlayer`, which charges the clock and either ends the game or begins the next
 * turn. `finish` stores the closing record in `result_`, where it stays for `onNeedEndGame` until
 * another game is asked for.
 */
#include "mobile/chess/system/ChessSystem.h"

#include "mobile/utils/QXStringUtils.h"
#include "platform/core/Resources.h"
#include "platform/time/RandomSource.h"

namespace kelmora::chess {
namespace {

constexpr int BOTS_TO_CHOOSE_FROM = 8;
/// Lets the user's move finish sliding before the search holds the thread.
constexpr Seconds BOT_PAUSE = 1s;
/// Added to the bot's thinking time, which is waited once more so that the animations catch up.
constexpr Seconds SHOW_PAUSE = 0.1s;
/// Leaves the final position in view.
constexpr Seconds END_PAUSE = 2s;

bool isTableSquare(int square) {
    return square >= 0 && square < 64;
}

Piece pieceNamed(const std::string& name) {
    return name == "ROOK" ? ROOK : name == "BISHOP" ? BISHOP : name == "KNIGHT" ? KNIGHT : QUEEN;
}

std::string tableLetter(Piece piece) {
    return piece == ROOK ? "R" : piece == BISHOP ? "B" : piece == KNIGHT ? "C" : "Q";
}

// Meant for the three draws only: any status other than the first two comes out as "fiftyMoves".
std::string drawCause(Status status) {
    return status == Status::StaleMate ? "staleMate" : status == Status::Repetition ? "thirdMove" : "fiftyMoves";
}

} // namespace

ChessSystem::ChessSystem(ChessTable& gui, EngineContext context)
    : LocalEngineFor(gui, std::move(context)), botIndex_(random().below(BOTS_TO_CHOOSE_FROM)) {}

void ChessSystem::registerCalls(CallTable& calls) {
    LocalEngine::registerCalls(calls);
    calls.add(
        "onBeginConfirmation", [this](bool, bool) { onBeginConfirmation(); }, true, true);
    calls.add("selectPiece", this, &ChessSystem::selectPiece);
    calls.add("onPlay", this, &ChessSystem::onPlay);
    calls.add("piecePromoved2", [this](const std::string& piece, int) { piecePromoved2(piece); });
    calls.add("offerDraw", this, &ChessSystem::offerDraw);
    calls.add("fallenKing", this, &ChessSystem::fallenKing);
    calls.add("onNeedEndGame", this, &ChessSystem::onNeedEndGame);
    calls.add("onEndGame", this, &ChessSystem::onBeginConfirmation);
    calls.add("playerInitTime", this, &ChessSystem::playerInitTime);
    // An "onEndGame" wrapped in this call does the same as the direct one, asking for the level of
    // a next game; other actions go on to the inherited handler.
    calls.add(
        "onPropagableAction",
        [this](const std::string& action, const Value& other) {
            if (action == "onEndGame")
                onBeginConfirmation();
            else
                onPropagableAction(action, other);
        },
        nullptr);
    calls.ignore({"onPlayerEndTime"});
}

// Steps of the old game are cancelled first, so that a waiting bot move cannot land on the new
// board. With `playing_` false, moves are refused until a level is chosen.
void ChessSystem::onBeginConfirmation() {
    cancelSteps();
    playing_ = false;
    result_.reset();
    askLevel([this](BotLevel level) { startGame(level); });
}

void ChessSystem::startGame(BotLevel level) {
    table().hideBotsButton();
    board_ = Board(startPosition_);
    miniMaxBot_.emplace(level, Book(resources::read("book.txt").value_or("")), random());
    timerPerPlayer_ = {};
    currentSelectedPosition_.reset();
    pendingPlay_.reset();
    // Must precede `beginTurn`, which asks `isUsersTurn`: with this still false, white's first
    // turn would be handed to the bot.
    playing_ = true;
    // Only the first game seats the players; later ones keep the same names.
    if (!std::exchange(seated_, true))
        nickPerColor_ = {seatUser().nick, seatBot(Seat::North, botIndex_).nick};
    beginTurn();
    table().setColor(true);
}

// Outside a game this is false without any message.
bool ChessSystem::mayUserAct() {
    if (playing_ && !isUsersTurn())
        table().errorMessage("notyourturn");
    return isUsersTurn();
}

// Whether the square holds a white piece is not checked here; a wrong choice surfaces in
// `playUser`, where no move is found for it.
void ChessSystem::selectPiece(int square) {
    if (!mayUserAct() || !isTableSquare(square))
        return;
    if (currentSelectedPosition_ && currentSelectedPosition_ != square)
        table().selectPiece(*currentSelectedPosition_, false);
    currentSelectedPosition_ = square;
    table().selectPiece(square, true);
}

bool ChessSystem::onPlay(const Value& info) {
    if (playing_ && !mayUserAct())
        return false;
    const auto target =
        info.isList() && info.size() > 0 ? QXStringUtils::parseInt(info.at(0).toString()) : std::nullopt;
    if (playing_ && target && isTableSquare(*target))
        return playUser(*target, std::nullopt);
    // The table leaves a dropped piece where it fell until it hears back.
    table().onInvalidMove(false);
    return false;
}

void ChessSystem::piecePromoved2(const std::string& piece) {
    if (pendingPlay_ && mayUserAct())
        playUser(*std::exchange(pendingPlay_, std::nullopt), pieceNamed(piece));
}

bool ChessSystem::playUser(int target, std::optional<Piece> promoteTo) {
    // With nothing selected, the target counts as the selection and no move is tried.
    if (!currentSelectedPosition_) {
        selectPiece(target);
        return false;
    }
    // A queen stands in while the piece is unknown, just to learn whether the move promotes. For
    // a7 to a8, table squares 48 and 56 become board squares 8 and 0; the target is then kept, the
    // board stays as it is, and `piecePromoved2` calls again with the chosen piece.
    const auto move =
        board_.getMove(convertPosition(*currentSelectedPosition_), convertPosition(target), promoteTo.value_or(QUEEN));
    if (move && move->is(Move::PROMOTION) && !promoteTo) {
        pendingPlay_ = target;
        table().piecePromotion("WHITE", target);
        return false;
    }
    if (!move || !board_.makemove(*move)) {
        refuseMove();
        return false;
    }
    showMove(*move);
    nextPlayer();
    return true;
}

// The selection is kept, so the user can try another target at once. A promotion is generated once
// per piece, and counting only the queen's lists its square once.
void ChessSystem::refuseMove() {
    std::vector<int> targets;
    for (const Move move : board_.legalMoves())
        if (convertPosition(move.from) == currentSelectedPosition_ &&
            (!move.is(Move::PROMOTION) || move.promote == QUEEN))
            targets.push_back(convertPosition(move.to));
    table().showValidMoves(targets);
    table().onInvalidMove(false);
}

void ChessSystem::playBot() {
    const Move move = think([this] { return miniMaxBot_->think(board_); }).value();
    // The board changes only after the wait. Until then `side()` still names the bot, so the
    // user's attempts to move are turned away.
    later(lastThinkingTime() + SHOW_PAUSE, [this, move] {
        board_.makemove(move);
        table().selectPiece(convertPosition(move.from), true);
        showMove(move);
        nextPlayer();
    });
}

// Expects a move already made on the board. Clearing the selection and the pending promotion here
// keeps either from leaking into the next turn.
void ChessSystem::showMove(Move move) {
    const int target = convertPosition(move.to);
    table().movePiece(convertPosition(move.from), target, move.is(Move::CAPTURE));
    if (move.is(Move::CASTLING)) {
        // White's king-side castling moves the king from table square 4 to 6, then the rook from 7
        // to 5.
        const Move rook = castlingRook(move);
        table().movePiece(convertPosition(rook.from), convertPosition(rook.to), false);
    }
    if (move.is(Move::PROMOTION))
        table().promovePiece(target, tableLetter(move.promote));
    table().selectPiece(target, false);
    currentSelectedPosition_.reset();
    pendingPlay_.reset();
}

void ChessSystem::nextPlayer() {
    // `makemove` has already passed the turn, so the opponent of `side()` is the one who just
    // moved: after white's move `side()` is `DARK` and the time goes to `LIGHT`.
    timerPerPlayer_[opponent(board_.side())] += Scheduler::getInstance().now() - initPlayTime_;
    if (checkEndGame())
        return;
    if (board_.in_check(board_.side()))
        table().check(false);
    beginTurn();
}

void ChessSystem::beginTurn() {
    table().setCurrentPlayer2(seatName(isUsersTurn() ? Seat::South : Seat::North),
                              std::max(timeLeft(board_.side()), 0.0));
    // The clock starts before the bot's pause, so its waiting is charged to it along with its
    // thinking.
    playerInitTime();
    if (!isUsersTurn())
        later(BOT_PAUSE, [this] { playBot(); });
}

// Also callable by the table; a call in mid-turn drops the time used so far, since `nextPlayer`
// counts from the latest start.
void ChessSystem::playerInitTime() {
    initPlayTime_ = Scheduler::getInstance().now();
}

bool ChessSystem::checkEndGame() {
    const Status status = board_.getStatus();
    if (status == Status::Playing)
        return false;
    // The side to move is the one that is mated, so its opponent wins.
    if (status == Status::WhiteMates || status == Status::BlackMates)
        finish({{"WINNER", nickPerColor_[opponent(board_.side())]}, {"END_TYPE", "MATE"}});
    else
        finish({{"WINNER", ""}, {"LOOSER", ""}, {"END_TYPE", "DRAW"}, {"CAUSE", drawCause(status)}});

    if (status == Status::WhiteMates)
        table().iWon();
    else
        table().iLost();
    // Has to come after `finish`, which calls `cancelSteps`.
    later(END_PAUSE, [this] { table().endMatch(*result_); });
    return true;
}

// The bot turns down every offer, whatever the position.
void ChessSystem::offerDraw() {
    if (playing_)
        table().errorMessage(context().text("drawRejected", nickPerColor_[DARK]));
}

void ChessSystem::fallenKing() {
    if (!playing_)
        return;
    finish(resignation());
    table().endMatch(*result_);
}

// During a game this counts as the user's resignation. Afterwards it hands over the stored record,
// and with no record it does nothing.
void ChessSystem::onNeedEndGame() {
    if (playing_)
        finish(resignation());
    if (result_)
        table().endGame(*result_);
}

// The times hold completed turns only, because `nextPlayer` alone adds to them; a resignation
// leaves out the turn in progress.
void ChessSystem::finish(Map record) {
    cancelSteps();
    playing_ = false;
    record.putValue("WHITE_TIME", timeLeft(LIGHT));
    record.putValue("BLACK_TIME", timeLeft(DARK));
    result_ = std::move(record);
}

Map ChessSystem::resignation() const {
    return {{"WINNER", nickPerColor_[DARK]},
            {"LOOSER", nickPerColor_[LIGHT]},
            {"END_TYPE", "ABANDON"},
            {"CAUSE", "abandon"}};
}

// In milliseconds: 90 seconds used of the 30 minutes leave 1710000. Beyond the limit the result is
// negative, which `beginTurn` shows as zero.
double ChessSystem::timeLeft(Color color) const {
    return static_cast<double>((PLAYER_MAX_TIME - timerPerPlayer_[color]) / 1ms);
}

} // namespace kelmora::chess
