/*
 * Plays the user's seat against bots: it answers the table's calls, changes the CachetaState and
 * tells the table what happened. User requests are checked against turn and phase, and most moves
 * of user and bots meet in play(). A discard leads through nextPlayer() to the next turn, which
 * may open with a dispute window. Going out ends in goOutPlay(), after which onEndMatch() starts
 * another hand or ends the game. Waits are delayed steps, which dropPendingSteps() clears before
 * the state is replaced by another hand.
 */
#include "mobile/cacheta/system/CachetaSystem.h"

#include "mobile/utils/CollectionUtils.h"

namespace kelmora::cacheta {
namespace {

using CollectionUtils::contains;

constexpr Seat USER = Seat::South;
constexpr int DECK_SIZE = 104;
constexpr int LOSS_WITH_DISCARD = 1;
constexpr int LOSS_WITH_TEN_MELDED = 2;

const CardIds TUTORIAL_HAND{"c07a06", "o07a06", "p07a06", "p07b06", "o08a07", "o09a08", "o10a09", "e11a10", "e13a12"};

constexpr Seconds DISPUTE_WINDOW = 3.5s;
/// Lets the last card of the draw pile reach its hand first.
constexpr Seconds RESHUFFLE_NOTICE = 0.6s;
constexpr Seconds BOT_PAUSE_AFTER_DEAL = 3s;
constexpr Seconds BOT_PAUSE_AFTER_TUTORIAL = 0.3s;
constexpr Seconds BOT_PAUSE_AFTER_TAKE = 0.6s;
constexpr Seconds BOT_PAUSE = 1s;
/// Added for each bot that has moved since the user, whose cards are still flying.
constexpr Seconds BOT_PAUSE_STAGGER = 0.3s;

// With more than two seats left, West waits 1 s, North 1.3 s and East 1.6 s.
Seconds botPause(const CachetaState& state) {
    if (state.positions.size() == 2 || state.currentPlayer == Seat::West)
        return BOT_PAUSE;
    return BOT_PAUSE + BOT_PAUSE_STAGGER * (state.currentPlayer == Seat::North ? 1 : 2);
}

} // namespace

CachetaSystem::CachetaSystem(CachetaTable& table, EngineContext context, std::string gameType)
    : LocalEngineFor(table, std::move(context)), tutorialKey_("tutorial" + gameType),
      state_(gameType == "PIFPAF" ? Variant::PifPaf : Variant::Cacheta) {}

void CachetaSystem::registerCalls(CallTable& calls) {
    LocalEngine::registerCalls(calls);
    calls.add("onBeginConfirmation", this, &CachetaSystem::onBeginConfirmation);
    calls.add("onFillWithBots", this, &CachetaSystem::onFillWithBots);
    calls.add("onPlayMobile", this, &CachetaSystem::onPlayMobile);
    calls.add("onOnGoodClikedMobile", this, &CachetaSystem::onOnGoodClikedMobile);
    calls.add("onGoOutPlayMobile", this, &CachetaSystem::onGoOutPlayMobile);
    calls.add("onGoOutJump", this, &CachetaSystem::onGoOutJump);
    calls.add("onEndMatch", this, &CachetaSystem::onEndMatch);
    calls.add("onEndGame", this, &CachetaSystem::onEndGame);
    calls.add("needShowTutorial", this, &CachetaSystem::needShowTutorial);
}

// Games and hands

void CachetaSystem::onBeginConfirmation() {
    askLevel([this](BotLevel) { startGame(); });
}

void CachetaSystem::onFillWithBots(int level) {
    setBotLevel(toBotLevel(level));
    startGame();
}

void CachetaSystem::startGame() {
    table().hideBotsButton();
    state_ = CachetaState(state_.variant);
    int botIndex = static_cast<int>(botLevel());
    for (const Seat seat : state_.positions)
        nickPerPosition_.putValue(seatName(seat), (seat == USER ? seatUser() : seatBot(seat, botIndex++)).nick);
    startMatch();
}

void CachetaSystem::startMatch() {
    dropPendingSteps();
    SysContainer cards = createDoubleDeck();
    cards.randomizeCards(random());
    botsWaitForTutorial_ = needShowTutorial();
    if (botsWaitForTutorial_) {
        // The hand is arranged after the shuffle, which would scatter it, and before deal() takes
        // the cards. Index 0 is the user, who is in front of positions whenever a hand starts.
        cards.preparePlayerHand(TUTORIAL_HAND, static_cast<int>(state_.positions.size()), 0);
        table().setShowTutorial(true);
    }
    state_.deal(std::move(cards));
    // deal() has already chosen a player. The tutorial replaces that choice with the seat after
    // the user, whose move then waits for continueTutorialMatch().
    if (botsWaitForTutorial_)
        state_.beginTurn(1);

    announceDeal();
    table().setCurrentPlayer(currentName());
    if (!botsWaitForTutorial_)
        scheduleBot(BOT_PAUSE_AFTER_DEAL);
}

void CachetaSystem::announceDeal() {
    std::vector<std::string> seats;
    Map hands;
    for (const Seat seat : state_.positions) {
        seats.push_back(seatName(seat));
        hands.putValue(seats.back(), state_.handIds(seat));
    }
    const std::optional<SysCard>& vira = state_.rules.vira();
    table().beginDistributionCacheta(seats, nickPerPosition_, false);
    table().distributeCardsCacheta(DECK_SIZE, {}, hands, seats.front(),
                                   vira ? std::optional(vira->getCardId()) : std::nullopt,
                                   state_.deck.getTopCard().getCardId(), false, currentName(), pointsBySeat(), false);
}

void CachetaSystem::resumeFrom(CachetaState state) {
    dropPendingSteps();
    state_ = std::move(state);
    if (state_.phase == Phase::Buying)
        scheduleBot(botPause(state_));
}

void CachetaSystem::dropPendingSteps() {
    // Steps and dispute go together: a leftover endTrashCardDispute() would call value() on an
    // empty optional, which throws.
    cancelSteps();
    dispute_.reset();
    botsWaitForTutorial_ = false;
}

void CachetaSystem::onEndMatch() {
    // Once a request has been handled the phase is no longer MatchEnded, so a repeated one does
    // nothing.
    if (state_.phase != Phase::MatchEnded)
        return;
    // The flag is set before startMatch() asks needShowTutorial(), or the next hand would be the
    // tutorial's again.
    tutorialEnded();
    // The user starts in front and removals keep the order, so the front seat tells whether the
    // user is still in.
    const bool userIsIn = state_.positions.front() == USER;
    if (userIsIn && state_.positions.size() > 1) {
        startMatch();
        return;
    }
    state_.phase = Phase::Idle;
    table().endGame({});
    if (userIsIn)
        table().iWon();
    else
        table().iLost();
}

void CachetaSystem::onEndGame() {
    table().drawBotsButton();
}

Map CachetaSystem::pointsBySeat() const {
    Map points;
    for (const auto& [seat, count] : state_.playersPoints)
        points.putValue(seatName(seat), count);
    return points;
}

// The tutorial

bool CachetaSystem::needShowTutorial() const {
    return !context().hasFlag(tutorialKey_);
}

void CachetaSystem::continueTutorialMatch() {
    // Clearing the flag as it is read keeps a repeated call from scheduling a second move.
    if (std::exchange(botsWaitForTutorial_, false))
        scheduleBot(BOT_PAUSE_AFTER_TUTORIAL);
}

void CachetaSystem::tutorialEnded() {
    context().setFlag(tutorialKey_);
}

// The user's requests

bool CachetaSystem::isUserOnTurn() const {
    // The phase matters too: after a discard the user's seat stays current until nextPlayer() runs
    // a frame later, and TurnOver keeps a second play out.
    return state_.currentPlayer == USER && (state_.phase == Phase::Buying || state_.phase == Phase::Discarding);
}

bool CachetaSystem::onPlayMobile(const std::string& kind, const CardIds& cardIds) {
    if (!isHandInPlay())
        return false;
    if (!isUserOnTurn() && !(dispute_ && state_.playerOnGood.contains(USER)))
        return refuse("notyourturn");
    return dispute_ ? playInDispute(kind) : play(kind, cardIds);
}

bool CachetaSystem::playInDispute(const std::string& kind) {
    // For a user on good, a play on the discard pile is a claim. The phase is Buying for the whole
    // window, so a board play ends in the mustbuy refusal of play().
    if (state_.playerOnGood.contains(USER) && kind != BUYPILE_CLIKED) {
        if (kind == DISCARDPILE_CLIKED)
            return onGoOutJump();
        refuse("notyourturn");
        return kind == BOARD_CLIKED && play(kind);
    }
    // The wish is only noted here. A user on good but not on turn can also arrive with
    // BUYPILE_CLIKED, and leaves no wish.
    if (isUserOnTurn()) {
        dispute_->wantsToBuyDeck |= kind == BUYPILE_CLIKED;
        dispute_->wantsToBuyDiscard |= kind == DISCARDPILE_CLIKED;
    }
    return refuse("watingPlayerOnGood");
}

bool CachetaSystem::onOnGoodClikedMobile() {
    if (!isUserOnTurn())
        return refuse("notyourturn");
    return addOnGood() || refuse("youAreNotOnGood");
}

bool CachetaSystem::onGoOutPlayMobile() {
    if (!isHandInPlay())
        return false;
    if (!isUserOnTurn())
        return refuse("notyourturn");
    if (state_.phase == Phase::Discarding)
        return goOut(state_.handIds(USER));
    // Before a take, the user can go out only with the discard and only as the one seat on good.
    // With others on good, the discard is settled in the dispute window through onGoOutJump().
    if (dispute_ || state_.playerOnGood != std::set{USER} || !canGoOutWithTrashCard(USER))
        return refuse("mustBuyBeforeGoOut");
    goOutWithDiscard();
    return true;
}

bool CachetaSystem::onGoOutJump() {
    if (!dispute_ || !state_.playerOnGood.contains(USER) || dispute_->claimants.contains(USER))
        return false;
    // A claim that the discard doesn't bear out costs the user the on-good standing until it is
    // declared again.
    if (!canGoOutWithTrashCard(USER)) {
        state_.playerOnGood.erase(USER);
        return refuse("burned");
    }
    dispute_->claimants.insert(USER);
    return true;
}

bool CachetaSystem::refuse(const std::string& messageKey) {
    table().errorMessage(messageKey);
    return false;
}

// The moves of the current player, user or bot

bool CachetaSystem::play(const std::string& kind, const CardIds& cardIds) {
    logPlay(kind, cardIds);
    const bool buying = state_.phase == Phase::Buying;
    if (kind == BUYPILE_CLIKED) {
        if (!buying)
            return refuse("alreadybuy");
        buyFromDeck();
        return true;
    }
    if (kind != DISCARDPILE_CLIKED && kind != BOARD_CLIKED)
        return false;
    // DISCARDPILE_CLIKED has two meanings: while Buying it takes the top discard, afterwards it
    // puts a card there. An empty pile makes buyDiscard() false and so ends in mustbuy.
    if (buying)
        return (kind == DISCARDPILE_CLIKED && buyDiscard()) || refuse("mustbuy");
    if (cardIds.empty())
        return refuse("noselected");
    if (cardIds.size() == 1)
        return discardAndPassTurn(cardIds.front());
    return std::ssize(cardIds) >= HAND_SIZE ? goOut(cardIds) : refuse("discard1");
}

void CachetaSystem::logPlay(const std::string& kind, const CardIds& cardIds) const {
    const SysContainer& hand = state_.hands.at(state_.currentPlayer);
    context().log("play: " + kind + " player: " + currentName() + " -> " + Value(cardIds).toString() +
                  " currentHand: " + joinCardIds(hand.getCards()) + " handSize: " + std::to_string(hand.getLenght()));
}

void CachetaSystem::buyFromDeck() {
    SysContainer& deck = state_.deck;
    const SysCard card = deck.removeTopCard();
    state_.hands.at(state_.currentPlayer).addCard(card);
    state_.phase = Phase::Discarding;
    table().boughtFromDrawDeck(currentName(), card.getCardId(),
                               deck.isEmpty() ? std::nullopt : std::optional(deck.getTopCard().getCardId()));
    if (!deck.isEmpty())
        return;
    // The empty draw pile and the discards change places, so the discard pile starts again empty.
    // The state is ready at once; only the table's notice is delayed.
    std::swap(deck, state_.discard);
    deck.randomizeCards(random());
    later(RESHUFFLE_NOTICE, [this] {
        const CardIds bottomFirst = state_.deck.getCardsId();
        table().moveTrashToDrawDeck({bottomFirst.rbegin(), bottomFirst.rend()});
    });
}

bool CachetaSystem::buyDiscard() {
    if (state_.discard.isEmpty())
        return false;
    const SysCard card = state_.discard.removeTopCard();
    state_.hands.at(state_.currentPlayer).addCard(card);
    state_.phase = Phase::Discarding;
    table().boughtDiscardPile(currentName(), card.getCardId());
    return true;
}

bool CachetaSystem::discardAndPassTurn(const std::string& cardId) {
    if (!contains(state_.handIds(state_.currentPlayer), cardId))
        return false;
    // The phase changes before the table hears of the discard, so a request made in answer to it
    // already finds the turn over.
    state_.phase = Phase::TurnOver;
    discardPlay(cardId);
    later(Scheduler::FRAME, [this] { nextPlayer(); });
    return true;
}

void CachetaSystem::discardPlay(const std::string& cardId) {
    const SysCard card(cardId);
    state_.hands.at(state_.currentPlayer).removeCard(card);
    state_.discard.addCard(card);
    table().discardCard(currentName(), cardId, state_.discard.getLenght());
}

bool CachetaSystem::addOnGood() {
    if (!state_.rules.isOnGood(state_.handIds(state_.currentPlayer)))
        return false;
    state_.playerOnGood.insert(state_.currentPlayer);
    table().showOnGoodBaloon(currentName(), "");
    return true;
}

bool CachetaSystem::goOut(const CardIds& cardIds) {
    // Only cards that are in the hand count, in the hand's order, whatever ids were passed in.
    CardIds held = state_.handIds(state_.currentPlayer);
    std::erase_if(held, [&](const std::string& card) { return !contains(cardIds, card); });
    const std::optional<Melds> melds = state_.rules.findGoingOut(held);
    if (!melds)
        return refuse("cantGoOut");
    goOutPlay(*melds);
    return true;
}

void CachetaSystem::goOutWithDiscard() {
    // Callers have made sure that the phase is Buying and that the discard completes the hand, so
    // the take succeeds and goOut() finds its melds.
    play(DISCARDPILE_CLIKED);
    goOut(state_.handIds(state_.currentPlayer));
}

void CachetaSystem::goOutPlay(const Melds& melds) {
    // When a claimant goes out at the end of the dispute window, the move of a bot on turn is
    // still due 1 s later and must not run.
    botMove_.cancel();
    state_.phase = Phase::MatchEnded;
    const CardIds leftOver = removeMelds(state_.handIds(state_.currentPlayer), melds);
    if (!leftOver.empty())
        discardPlay(leftOver.front());
    // Of the ten cards held, nine melded leave one to discard and cost the others 1 point each;
    // ten melded leave none and cost 2. Charging comes before pointsBySeat(), so the table gets
    // the new points.
    state_.chargeOthers(leftOver.empty() ? LOSS_WITH_TEN_MELDED : LOSS_WITH_DISCARD);
    table().moveHandToBoard(currentName(), melds, pointsBySeat());
    table().endMatch({});
}

// Turns and the dispute window

void CachetaSystem::nextPlayer() {
    state_.beginNextTurn();
    table().setCurrentPlayer(currentName());
    // True when a seat other than the current one is on good: with just the current seat in the
    // set 1 > 1 fails, with just another seat 1 > 0 holds.
    if (state_.playerOnGood.size() > state_.playerOnGood.count(state_.currentPlayer))
        openTrashCardDispute();
    // With a dispute the bot moves after 3.5 s + 1 s = 4.5 s, when the window has closed.
    scheduleBot(dispute_ ? DISPUTE_WINDOW + BOT_PAUSE : botPause(state_));
}

void CachetaSystem::openTrashCardDispute() {
    dispute_ = Dispute();
    // Bots on good decide at once, the user through onGoOutJump() during the window. The current
    // seat may be among the claimants.
    for (const Seat seat : state_.playerOnGood)
        if (seat != USER && think([&] { return canGoOutWithTrashCard(seat); }))
            dispute_->claimants.insert(seat);
    table().showHighlightOnTrashCard(topDiscard());
    later(DISPUTE_WINDOW, [this] { endTrashCardDispute(); });
}

void CachetaSystem::endTrashCardDispute() {
    const Dispute dispute = std::exchange(dispute_, std::nullopt).value();
    table().stopHighlightOnTrashCard(topDiscard());

    const int seats = static_cast<int>(state_.positions.size());
    // Claims are tried in turn order from the current player: with four seats and index 2 that is
    // 2, 3, 0, 1. The first claimant found takes over the turn, so chargeOthers() spares that
    // seat.
    for (int i = 0; i < seats; ++i) {
        const int index = (state_.currentPlayerIndex + i) % seats;
        if (dispute.claimants.contains(state_.positions.at(index))) {
            state_.beginTurn(index);
            table().setCurrentPlayer(currentName());
            goOutWithDiscard();
            return;
        }
    }
    // Wishes are noted only for a user on turn, so play() acts for the user here. The draw pile
    // wins if both were asked for.
    if (dispute.wantsToBuyDeck)
        play(BUYPILE_CLIKED);
    else if (dispute.wantsToBuyDiscard)
        play(DISCARDPILE_CLIKED);
}

bool CachetaSystem::canGoOutWithTrashCard(Seat seat) const {
    if (state_.discard.isEmpty())
        return false;
    CardIds cards = state_.handIds(seat);
    cards.push_back(topDiscard());
    // The discard itself must be in the melds; nine cards melded without it don't count.
    return state_.rules.findGoingOut(cards, seat == USER ? Runs::Counted : bot().runs(), topDiscard()).has_value();
}

// The bots

void CachetaSystem::scheduleBot(Seconds delay) {
    if (state_.currentPlayer != USER)
        botMove_ = later(delay, [this] { playBot(); });
}

void CachetaSystem::playBot() {
    const auto hand = [this] { return state_.handIds(state_.currentPlayer); };
    std::optional<CachetaBot::Plan> plan;
    // The bot weighs the discard before taking it. Without a plan it draws, and the plan is made
    // after the pause, when hand() reads all ten cards.
    if (!state_.discard.isEmpty())
        plan = think([&] { return bot().planWithDiscard(hand(), topDiscard()); });
    play(plan ? DISCARDPILE_CLIKED : BUYPILE_CLIKED);
    later(BOT_PAUSE_AFTER_TAKE,
          [this, plan, hand] { finishBotTurn(plan ? *plan : think([&] { return bot().planAfterDraw(hand()); })); });
}

void CachetaSystem::finishBotTurn(const CachetaBot::Plan& plan) {
    if (plan.goOut) {
        goOutPlay(*plan.goOut);
        return;
    }
    // The declaration comes before the discard, so isOnGood() judges ten cards while the bot is
    // still the current player.
    if (plan.declares && !state_.playerOnGood.contains(state_.currentPlayer))
        addOnGood();
    play(DISCARDPILE_CLIKED, {plan.discard});
}

} // namespace kelmora::cacheta
