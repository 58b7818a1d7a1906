/*
 * Connects the table to the game, with the user on slot 0 and bots on the others. Table requests
 * arrive through the calls set up in `registerCalls` and become moves for `playPredefined`; the
 * game answers with events, which turn into table calls and timed steps. Each `slotTurn` either
 * schedules a bot or leaves the engine waiting for the user. `inPlay_` keeps the user's moves out
 * from the end of a match until the next deal has been sent to the table.
 */
#include "mobile/domino/system/DominoSystem.h"

#include "mobile/domino/system/DominoAIQX.h"
#include "mobile/domino/system/DominoUtils.h"

#include <deque>

namespace kelmora::domino {
namespace {

constexpr int USER_SLOT = 0;

constexpr Seconds TIMELINE_STEP = 0.1s;
constexpr Seconds TIMELINE_HOP = 0.01s;
constexpr Seconds TURN_HANDOVER = 0.2s;
/// Long enough for the user to see whose turn it is.
constexpr Seconds BOT_PAUSE = 1s;
/// Long enough for the bought piece to reach the hand.
constexpr Seconds BOT_PAUSE_AFTER_BUY = 2s;

} // namespace

/// One game and the drivers of its seats.
struct DominoSystem::DominoContainer {
    DominoContainer(DominoEvents& events, RandomSource& random, int numPlayers)
        : game(events, random, DominoData(numPlayers)) {
        for (int slot = 0; slot < numPlayers; ++slot)
            ais.emplace_back(game, slot);
    }

    DominoGame game;
    // A deque keeps its elements in place as `emplace_back` grows it, so a bot's address given to
    // `addAI` stays valid. The index is the slot, which is why the user's slot has an entry too.
    std::deque<DominoAIQX> ais;
};

DominoSystem::DominoSystem(DominoView& table, EngineContext context, int numPlayers)
    : LocalEngineFor(table, std::move(context)),
      positions_(numPlayers == 2 ? std::vector{Seat::South, Seat::North}
                                 : std::vector{Seat::South, Seat::East, Seat::North, Seat::West}),
      container_(new DominoContainer(*this, random(), numPlayers)) {}

// Defined here because `unique_ptr` needs the complete `DominoContainer` to delete it.
DominoSystem::~DominoSystem() = default;

void DominoSystem::registerCalls(CallTable& calls) {
    LocalEngine::registerCalls(calls);
    calls.add("onBeginConfirmation", this, &DominoSystem::onBeginConfirmation);
    calls.add("onFillWithBots", this, &DominoSystem::onFillWithBots);
    calls.add("onPlay", this, &DominoSystem::onPlay);
    // `matchEnded` gives the table this name to request, so the two strings have to agree.
    calls.add("onEndMatch", this, &DominoSystem::onEndMatch);
    calls.add("onEndGame", this, &DominoSystem::onEndGame);
    // The mouse button, the shift key, the user's alias and the tapped boneyard piece make no difference here.
    calls.add(
        "onPieceSelection", [this](const std::string& pieceId, int, bool) { onPieceSelection(pieceId); }, 1, false);
    calls.add(
        "onPass", [this](const Value&) { onPass(); }, nullptr);
    calls.add(
        "onBuyOrPass", [this](const Value&) { return onBuyOrPass(); }, nullptr);
}

const DominoData& DominoSystem::data() const {
    return container_->game.data();
}

bool DominoSystem::isUserOnTurn() const {
    return inPlay_ && data().currentSlot == USER_SLOT;
}

void DominoSystem::onBeginConfirmation() {
    askLevel([this](BotLevel) { startGame(); });
}

void DominoSystem::onFillWithBots(int level) {
    setBotLevel(toBotLevel(level));
    startGame();
}

void DominoSystem::startGame() {
    // Steps look up `container_` only when they run, so a bot turn left over from the old game
    // would act on the new one.
    cancelSteps();
    inPlay_ = false;
    const int numPlayers = data().getNumPlayers();
    nicks_ = {seatUser().nick};
    for (int slot = 1; slot < numPlayers; ++slot)
        nicks_.push_back(seatBot(positions_.at(slot), slot).nick);
    container_.reset(new DominoContainer(*this, random(), numPlayers));
    container_->game.start();
}

void DominoSystem::onPieceSelection(const std::string& pieceId) {
    lastPieceId_ = pieceId;
}

void DominoSystem::onPlay(const std::string& side) {
    if (isUserOnTurn())
        container_->game.playPredefined(USER_SLOT, DominoMove::play(idKelMobileToOstrevan(data(), lastPieceId_),
                                                                    sideKelMobileToSideOstrevan(side)));
}

void DominoSystem::onPass() {
    if (!isUserOnTurn())
        return;
    // With four seats the deal empties the deck, so this branch is always taken there and `check`
    // gets no buy from here, for which it would throw.
    if (data().deck.empty()) {
        container_->game.playPredefined(USER_SLOT, DominoMove::pass());
        return;
    }
    container_->game.playPredefined(USER_SLOT, DominoMove::buy());
    table().changePassButtonVisibility(true, true);
    table().setOnPassPropagating(false);
}

bool DominoSystem::onBuyOrPass() {
    onPass();
    // After a buy the turn is still the user's, which gives true. An accepted pass moves the turn
    // on, or ends a blocked match and so clears `inPlay_`, and gives false.
    return isUserOnTurn();
}

void DominoSystem::onEndMatch() {
    container_->game.startMatch();
}

void DominoSystem::onEndGame() {
    table().drawBotsButton();
}

void DominoSystem::matchStarted() {
    afterAnimations(TIMELINE_STEP, [this] { distributePieces(); });
}

void DominoSystem::distributePieces() {
    table().beginDistribution();
    for (const DominoSlot& slot : data().slots)
        for (const PieceId piece : slot.hand)
            table().distribute(seatName(positions_.at(slot.id)), idOstrevanToKelMobile(data(), piece));
    // The game raises no `slotTurn` for the opener of a match, so it is called here, after
    // `inPlay_` has opened the way for the user's moves.
    inPlay_ = true;
    slotTurn();
}

void DominoSystem::slotTurn() {
    table().setCurrentPlayer(seatName(positions_.at(data().currentSlot)));
    // Nothing is scheduled for the user, whose turn goes on with `onPlay` or `onPass`. A bot waits
    // for the handover of 0.2 s and then for its pause of 1 s.
    afterAnimations(TURN_HANDOVER, [this, slot = data().currentSlot] {
        if (slot != USER_SLOT)
            later(BOT_PAUSE, [this] { playBotTurn(); });
    });
}

void DominoSystem::playBotTurn() {
    const DominoMove move = think([this] { return container_->ais.at(data().currentSlot).act(botLevel()); });
    // A buy keeps the turn and raises no `slotTurn`, so the same bot has to be called again here,
    // until it returns something other than a buy.
    if (move.kind == DominoMove::Kind::Buy)
        later(BOT_PAUSE_AFTER_BUY, [this] { playBotTurn(); });
}

void DominoSystem::slotPlayed(int slot, const DominoMove& move) {
    switch (move.kind) {
    case DominoMove::Kind::Piece:
        table().playPiece(idOstrevanToKelMobile(data(), move.piece), sideSideOstrevanToKelMobile(move.side), true);
        break;
    case DominoMove::Kind::Pass:
        table().onPass();
        table().showMessageWithoutSound(context().text("playerPassedTurn2", nicks_.at(slot)));
        break;
    case DominoMove::Kind::Buy:
        table().distribute(seatName(positions_.at(slot)), idOstrevanToKelMobile(data(), move.piece));
        table().onBuy("");
        break;
    }
}

void DominoSystem::jogoTrancado() {
    table().errorMessage(context().text("dominoTrancado", ""));
}

void DominoSystem::matchEnded(int totalTeam0, int totalTeam1) {
    inPlay_ = false;
    table().updateScore(totalTeam0, totalTeam1, true, "onEndMatch");
    afterNextAnimations([this] { table().endMatch(); });
}

void DominoSystem::gameEnded() {
    // The game reports this right after `matchEnded`. Taking the same detour through the queue
    // puts the end of the game behind the table's `endMatch`.
    afterNextAnimations([this] { endGame(); });
}

void DominoSystem::endGame() {
    const int total0 = data().teams[0].score;
    const int total1 = data().teams[1].score;
    std::array<Value::List, 2> teamNicks;
    for (const DominoSlot& slot : data().slots)
        teamNicks.at(slot.team()).emplace_back(nicks_.at(slot.id));
    const Value gameInfo = Map{{"T1", Map{{"TOTAL_POINTS", total0}}},
                               {"T2", Map{{"TOTAL_POINTS", total1}}},
                               {"team1", teamNicks[0]},
                               {"team2", teamNicks[1]}};

    // The step runs after this method has returned, so it holds its own copy of `gameInfo`.
    afterAnimations(TIMELINE_STEP, [this, gameInfo] { table().endGame(gameInfo); });
    // The totals cannot be equal here: at most one team scores in a match, and the game ends as
    // soon as one reaches 50. Team 0 counts as the user's.
    if (total0 > total1)
        table().iWon();
    else
        table().iLost();
}

/// The table's steps queue further steps when they run; going to the back of the queue twice waits for those too.
void DominoSystem::afterNextAnimations(Step step) {
    afterAnimations(TIMELINE_HOP, [this, step = std::move(step)] { afterAnimations(TIMELINE_STEP, step); });
}

} // namespace kelmora::domino
