#include "mobile/trilha/system/TrilhaSystem.h"

#include "mobile/trilha/system/bot/TrilhaPlayTree.h"

namespace kelmora::trilha {
namespace {

using enum TrilhaGameMode;

constexpr int NO_TIME_LIMIT = -1;
constexpr int NO_POINT = -1;
/// No rule draws a repetition, so a bot that has penned the user in and keeps preferring the same moves would make
/// the game endless. Once it has faced a board this often after a forced move, it tries something else. A user
/// with a choice gets no such gift, or repeating moves would be a way to make the bot blunder.
constexpr int BOT_PATIENCE = 10;
constexpr Seconds BOT_PAUSE = 1s;
/// Long enough for the table to celebrate the mill.
constexpr Seconds BOT_REMOVAL_PAUSE = 2.5s;
/// Added to the bot's thinking time, which is waited once more so that the animations catch up.
constexpr Seconds SHOW_PAUSE = 0.1s;

std::string positionOf(Side side) {
    return seatName(side == Side::South ? Seat::South : Seat::North);
}

std::string messageKey(Refusal refusal) {
    switch (refusal) {
    case Refusal::NoPieceSelected: return "noPieceSelected";
    case Refusal::CantRemovePiece: return "cantRemovePiece";
    case Refusal::EmptyPlace: return "emptyPlace";
    default: return "invalidPlay";
    }
}

} // namespace

void TrilhaSystem::registerCalls(CallTable& calls) {
    LocalEngine::registerCalls(calls);
    calls.add("onBeginConfirmation", this, &TrilhaSystem::onBeginConfirmation);
    calls.add("onEndGame", this, &TrilhaSystem::onBeginConfirmation);
    calls.add(
        "onPlayMobile",
        [this](int tile, const std::string& player) {
            return player == positionOf(Side::South) ? onPlayMobile(tile) : refuse(Side::South, "notyourturn");
        },
        positionOf(Side::South));
    calls.add("onMoveMobile", this, &TrilhaSystem::onMoveMobile);
    calls.add(
        "onRemoveMobile", [this](int tile, const Value&) { return onPlayMobile(tile); }, nullptr);
    calls.add("onUserMessage", this, &TrilhaSystem::onUserMessage);
}

void TrilhaSystem::onBeginConfirmation() {
    cancelSteps();
    playing_ = false;
    askLevel([this](BotLevel level) { startGame(level); });
}

void TrilhaSystem::startGame(BotLevel level) {
    table().hideBotsButton();
    seatUser();
    botNick_ = seatBot(Seat::North, static_cast<int>(level)).nick;
    game_ = startPosition_.value_or(TrilhaGame(random().below(2) == 0 ? Side::South : Side::North));
    pieceSelected_.reset();
    userIsPenned_ = false;
    timesFaced_.clear();
    playing_ = true;
    table().showPiecesOnDrawer(true, false);
    showCurrentPlayer();
}

void TrilhaSystem::showCurrentPlayer() {
    const std::string position = positionOf(game_.currentPlayer());
    table().setCurrentPlayer(position);
    table().showTrilhaPlayTime(NO_TIME_LIMIT, position, false);
    if (!isUsersTurn())
        later(game_.mode() == REMOVE_PIECES ? BOT_REMOVAL_PAUSE : BOT_PAUSE, [this] { playBot(); });
}

bool TrilhaSystem::onPlayMobile(int tile) {
    return play(Side::South, pieceSelected_, tile);
}

bool TrilhaSystem::onMoveMobile(int origin, int destination) {
    if (!isUsersTurn())
        return refuse(Side::South, "notyourturn");
    const auto point = charPos(origin);
    if (!point || game_.board().at(*point) != Side::South)
        return refuse(Side::South, messageKey(Refusal::NoPieceSelected));
    pieceSelected_ = point;
    return onPlayMobile(destination);
}

void TrilhaSystem::onUserMessage(const std::string& text) {
    table().userMessage(context().user.nick, text, positionOf(Side::South));
}

bool TrilhaSystem::play(Side side, std::optional<int> origin, int tile) {
    const TrilhaGameMode mode = game_.mode();
    context().log("onPlayMobile: " + toString(mode) + " > " + std::to_string(tile) + " PLAYER: " + positionOf(side));
    if (!playing_ || side != game_.currentPlayer())
        return refuse(side, "notyourturn");
    const TrilhaPlay play{origin.value_or(NO_POINT), charPos(tile).value_or(NO_POINT)};
    if (const auto refusal = game_.refusal(play))
        return refuse(side, messageKey(*refusal));

    if (side == Side::South)
        userIsPenned_ = game_.legalPlays().size() == 1;
    game_.play(play);
    pieceSelected_.reset();
    show(mode, side, play);
    if (game_.winner())
        endGame();
    else
        showCurrentPlayer();
    context().log('\n' + game_.board().printBoard());
    return true;
}

bool TrilhaSystem::refuse(Side side, const std::string& key) {
    context().log("errorMessage: " + key + ' ' + positionOf(game_.currentPlayer()));
    if (side == Side::South)
        table().errorMessage(key);
    return false;
}

void TrilhaSystem::show(TrilhaGameMode mode, Side side, TrilhaPlay play) {
    const int tile = translation[play.destPos];
    if (mode == PLACE_PIECES) {
        table().onPutPieceOnPanel(positionOf(side), tile);
    } else if (mode == REMOVE_PIECES) {
        table().removePieceFromBoard(tile);
    } else {
        // The move stands, so the turn has to pass even when the table cannot draw it.
        try {
            table().movePiece(translation[play.origPos], tile, positionOf(side));
        } catch (const std::exception& error) {
            context().logError(error.what());
        }
    }

    if (game_.mode() != REMOVE_PIECES)
        return;
    if (side == Side::South)
        table().playerCanRemovePiece(true);
    else
        table().opponentMill();
}

void TrilhaSystem::playBot() {
    const auto best = think([this] { return chooseBotsPlay(); });
    later(lastThinkingTime() + SHOW_PAUSE, [this, best] {
        // The search gives up on some positions in which the game goes on; then any play will do.
        if (!best)
            context().log("No play found at " + toString(game_.mode()));
        const TrilhaPlay chosen = best ? *best : game_.legalPlays().at(0);
        play(Side::North, chosen.origPos, translation[chosen.destPos]);
    });
}

std::optional<TrilhaPlay> TrilhaSystem::chooseBotsPlay() {
    if (userIsPenned_ && ++timesFaced_[game_.board()] > BOT_PATIENCE) {
        const std::vector<TrilhaPlay> plays = game_.legalPlays();
        return plays.at(random().below(static_cast<int>(plays.size())));
    }
    return TrilhaPlayTree(game_, botLevel(), freeMemory_(), random(), startStopwatch(), context().log)
        .findBestComputerMove();
}

void TrilhaSystem::endGame() {
    playing_ = false;
    const bool userWon = game_.winner() == Side::South;
    table().endGameTrilha(game_.score(Side::South), game_.score(Side::North), userWon ? context().user.nick : botNick_);
    if (userWon)
        table().iWon();
    else
        table().iLost();
    table().endGame(Map());
}

} // namespace kelmora::trilha
