/*
 * Runs a local game against bots: it deals, checks and applies plays, moves the turn on and
 * scores. The user's calls and the bots' decisions go through the same player methods, which
 * change state_ first and then tell the table. phase_ guards them: Dealt until the table is ready,
 * InTurn while a seat may play, BetweenTurns after its discard, Idle once the hand is over. A
 * finished hand waits for onEndMatch, which deals again or ends the game.
 */
#include "mobile/buraco/system/BuracoSystem.h"

#include "mobile/buraco/system/BuyDecision.h"
#include "mobile/buraco/system/DiscardChoice.h"
#include "mobile/buraco/system/MeldOrder.h"
#include "mobile/buraco/system/StateText.h"

#include <algorithm>

namespace kelmora::buraco {
namespace {

/// Pauses that let the user follow the game.
constexpr Seconds TURN_START_DELAY = 0.2s;
constexpr Seconds BOT_BUY_DELAY = 1s;
constexpr Seconds BOT_DISCARD_DELAY = 0.2s;
constexpr Seconds AFTER_MORTO_DELAY = 1s;
constexpr Seconds NEW_GAME_DELAY = 2s;

constexpr int USER_SEAT_NUMBER = 0;
constexpr int PARTNER_SEAT_NUMBER = 2;

/// An id that names no card reads as the blank card, which no hand holds.
Cards readCards(const CardIds& ids) {
    try {
        return createCardsWithStringArr(ids);
    } catch (const std::invalid_argument&) {
        // One bad id blanks the whole list, but its length is kept, so two bad ids for a discard
        // are still refused as more than one card.
        return Cards(ids.size(), SysCard::blank());
    }
}

std::string deckLetterOf(SysCard card) {
    return getDeckTypeAsString(static_cast<int>(card.getDecktype()));
}

} // namespace

// BURACOMANO gets two seats, and any other name four.
BuracoSystem::BuracoSystem(BuracoTable& table, std::string_view gameType, EngineContext context, BuracoReplay& replay)
    : LocalEngineFor(table, std::move(context)), replay_(replay), state_(gameType == "BURACOMANO" ? 2 : 4) {}

void BuracoSystem::registerCalls(CallTable& calls) {
    LocalEngine::registerCalls(calls);
    calls.add("onMatchesChoice", this, &BuracoSystem::onMatchesChoice);
    calls.add("onReadyToPlay", this, &BuracoSystem::onReadyToPlay);
    // Whatever the call carries is ignored; it stands for the user drawing from the deck.
    calls.add(
        "onPlay", [this](const Value&) { playerBuyDeckCard(Seat::South); }, nullptr);
    calls.add("selectCardsAndPlay", this, &BuracoSystem::selectCardsAndPlay);
    calls.add("onEndMatch", this, &BuracoSystem::onEndMatch);
    calls.add("onEndGame", this, &BuracoSystem::onEndGame);
    calls.ignore({"onSortBySuit", "onSortByNumber"});
}

// Logs the error and returns normally, so the caller carries on; what the step had changed before
// it threw stays changed.
void BuracoSystem::attempt(const std::function<void()>& step) const {
    try {
        step();
    } catch (const std::exception& error) {
        context().logError(std::string("BuracoSystem: ") + error.what());
    }
}

template <class Method, class... Arguments>
void BuracoSystem::tell(Method method, const Arguments&... arguments) const {
    // While detached the message is dropped, but the game state moves on as usual.
    if (!isDetached())
        attempt([&] { (table().*method)(arguments...); });
}

const SysContainer& BuracoSystem::getHand(Seat seat) const {
    for (int number = 0; number < state_.seatCount(); ++number)
        if (state_.seatAt(number) == seat)
            return state_.hand(number);
    // Reached for East and West in a game of two, whose seats are South and North.
    throw std::invalid_argument("Wrong position: " + seatName(seat));
}

const BuracoPlayer& BuracoSystem::currentPlayer() const {
    return players_.at(static_cast<std::size_t>(state_.currHandPos));
}

std::optional<Seat> BuracoSystem::seatOnTurn() const {
    // Outside InTurn no seat matches, which is how checkTurn refuses every play then.
    return phase_ == Phase::InTurn ? std::optional(currentPlayer().position) : std::nullopt;
}

// The start of a game, a hand and a turn

void BuracoSystem::init() {
    // Players and totals are set up inside the callback, because the bots need the chosen level.
    askLevel([this](BotLevel) {
        tell(&BuracoTable::hideBotsButton);
        startPlayersConfig();
        handTotals_ = {};
        tell(&BuracoTable::beginConfirmation);
    });
}

void BuracoSystem::startPlayersConfig() {
    // The user goes in first and the bots by rising number, since players_ is indexed by seat
    // number.
    players_ = {{Seat::South, seatUser().nick, botLevel()}};
    for (int number = 1; number < state_.seatCount(); ++number) {
        const Seat seat = state_.seatAt(number);
        players_.push_back(
            {seat, seatBot(seat, number).nick, number == PARTNER_SEAT_NUMBER ? BotLevel::Hard : botLevel()});
    }
}

void BuracoSystem::onMatchesChoice(int mode) {
    currentGameMode_ = mode;
    startMatch();
}

void BuracoSystem::startMatch() {
    // Until a level has been chosen there is nobody to deal to.
    if (players_.empty())
        return;
    // Dealt into a local value, so state_ stays whole until setUpHand takes the new hand over.
    BuracoState dealt(state_.seatCount());
    dealt.deck = createDoubleDeck();
    dealt.deck.randomizeCards(random());
    replay_.setDeck(dealt.deck.getCards());
    tell(&BuracoTable::createDeck, dealt.deck.getLenght());
    tell(&BuracoTable::beginDistribution);
    tell(&BuracoTable::updateFoot, std::string(), 0);

    // The mortos are filled before the hands, and the counter ends at 2, one for each pile.
    for (SysContainer& morto : dealt.morto) {
        while (morto.getLenght() < HAND_SIZE)
            morto.addCard(dealt.deck.removeTopCard());
        ++dealt.mortoCounter;
    }
    for (int number = 0; number < dealt.seatCount(); ++number) {
        SysContainer& hand = dealt.hand(number);
        while (hand.getLenght() < HAND_SIZE) {
            const SysCard card = dealt.deck.removeTopCard();
            // Added before the message, so the ids sent include this card, in dealt order; sorting
            // follows in setUpHand.
            hand.addCard(card);
            tell(&BuracoTable::distributeBuraco, seatName(dealt.seatAt(number)), card.getCardId(),
                 dealt.deck.getLenght(), hand.getCardsId(), deckLetterOf(card), false);
        }
    }
    // Each hand begins one seat further on.
    for (std::size_t played = 0; played < handTotals(Team::South).size(); ++played)
        dealt.currHandPos = dealt.nextPosition(dealt.currHandPos);
    setUpHand(std::move(dealt));
}

void BuracoSystem::setUpHand(BuracoState dealt) {
    // A step still waiting from the hand before, such as a bot's play, would otherwise act on the
    // new cards.
    cancelSteps();
    state_ = std::move(dealt);
    for (SysContainer& hand : state_.hands)
        hand.sortByOrderAndSuit();
    // No seat is on turn yet, so plays are refused until onReadyToPlay.
    phase_ = Phase::Dealt;
    turn_ = {};
    lastDiscard_.reset();
    unplayedMortos_.clear();
}

void BuracoSystem::onReadyToPlay() {
    // A repeated call would otherwise start the turn over and forget that the seat has bought.
    if (phase_ != Phase::Dealt)
        return;
    tell(&BuracoTable::handSorted, seatName(Seat::South), state_.hand(USER_SEAT_NUMBER).getCardsId());
    beginTurn(state_.currHandPos);
}

void BuracoSystem::nextCurrentPlayer() {
    beginTurn(state_.nextPosition(state_.currHandPos));
}

void BuracoSystem::beginTurn(int seatNumber) {
    state_.currHandPos = seatNumber;
    phase_ = Phase::InTurn;
    turn_ = {};
    // A seat that begins another turn has its morto counted as taken from here on.
    unplayedMortos_.erase(seatNumber);
    replay_.startCurrentPlayer();
    tell(&BuracoTable::setCurrentPlayer, seatName(currentPlayer().position));
    // For the user nothing is started; the turn waits for the calls from the table.
    if (currentPlayer().isIA())
        afterAnimations(TURN_START_DELAY, [this] { startIA(); });
}

// The plays

void BuracoSystem::selectCardsAndPlay(const std::string& kind, std::optional<int> meldIdx, const CardIds& ids) {
    // The same kind means two things: before buying it takes the discard pile, whatever ids come
    // along, and afterwards it discards the card named. An INSERT_MELD without a number goes to
    // meld 0.
    if (kind == "DISCARD" && !hasBought())
        playerBuyDiscardPile(Seat::South);
    else if (kind == "DISCARD")
        playerDiscardCard(Seat::South, readCards(ids));
    else if (kind == "PLAY_MELD")
        playerMeld(Seat::South, readCards(ids), std::nullopt);
    else if (kind == "INSERT_MELD")
        playerMeld(Seat::South, readCards(ids), meldIdx.value_or(0));
}

std::optional<Refusal> BuracoSystem::checkTurn(Seat seat, bool mustHaveBought) const {
    // The turn is tested first, so a seat out of turn hears that and not that it must buy.
    if (seatOnTurn() != seat)
        return Refusal::NotYourTurn;
    if (hasBought() != mustHaveBought)
        return mustHaveBought ? Refusal::MustBuy : Refusal::AlreadyBought;
    return std::nullopt;
}

// Refusals are shown to the user alone; a bot's play is dropped silently.
bool BuracoSystem::isRefused(Seat seat, std::optional<Refusal> refusal) {
    if (refusal && seat == Seat::South)
        tell(&BuracoTable::errorMessage, messageKeyOf(*refusal));
    return refusal.has_value();
}

void BuracoSystem::playerBuyDeckCard(Seat seat) {
    if (isRefused(seat, checkTurn(seat, false)))
        return;
    turn_.stateComprou = true;
    const SysCard card = state_.deck.removeTopCard();
    SysContainer& hand = state_.currentHand();
    hand.addCard(card);
    hand.sortByOrderAndSuit();
    replay_.setReplayFirstBuyOrDiscard(false);
    // The back shown next says nothing of the real top card.
    tell(&BuracoTable::boughtFromDrawDeck, seatName(seat), card.getCardId(), hand.getCardsId(),
         state_.deck.isEmpty() ? std::string() : deckLetterOf(hand.getCards().front()));

    // Refilled at once, so the next turn finds a card to draw. With no morto left the deck stays
    // empty and the discard of this turn ends the hand.
    if (state_.deck.isEmpty() && state_.hasMorto()) {
        state_.moveFootToDeck();
        tell(&BuracoTable::moveFootToDeck);
    }
}

void BuracoSystem::playerBuyDiscardPile(Seat seat) {
    if (isRefused(seat, checkTurn(seat, false)))
        return;
    turn_.stateComprou = true;
    // Empties the pile in the state while keeping its cards for the hand and the message.
    const SysContainer pile = std::exchange(state_.discard, {});
    // A pile of several cards clears the memory, so checkDiscard then lets any of them go back.
    lastDiscard_ = pile.getLenght() == 1 ? std::optional(pile.getTopCard()) : std::nullopt;
    SysContainer& hand = state_.currentHand();
    hand.addCards(pile.getCards());
    hand.sortByOrderAndSuit();
    replay_.setReplayFirstBuyOrDiscard(true);
    tell(&BuracoTable::boughtDiscardPile, seatName(seat), hand.getCardsId(), pile.getCardsId());
}

void BuracoSystem::playerMeld(Seat seat, CardSpan cards, std::optional<int> meldIdx) {
    // The turn must be checked first: checkMeldPlay looks at the hand of the seat on turn, which
    // need not be this seat's.
    if (isRefused(seat, checkTurn(seat, true)) || isRefused(seat, checkMeldPlay(state_, cards, meldIdx)))
        return;
    // Read before the cards move, when the number of melds is the index a new one will get: with
    // three melds it is 3.
    const int index = meldIdx.value_or(static_cast<int>(state_.currentMelds().size()));
    state_.cardsFromHandToMeld(cards, meldIdx);
    // Has to come before playerHasNoCardsLeft, which may enter a fresh morto for this seat that
    // this meld hasn't played.
    unplayedMortos_.erase(state_.currHandPos);

    const CardSpan meld = state_.currentMelds()[static_cast<std::size_t>(index)].getCards();
    // New cards lie at the end, so the front part is the old meld: 3 cards added to 4 make 7, and
    // the first 4 are recorded. For a new meld that part is empty.
    replay_.addCombination(turn_.broughtMorto, cards, meld.first(meld.size() - cards.size()), index);
    tell(&BuracoTable::meldPlayed, seatName(seat), index, getIdsFromCards(sortGroup(meld).value()),
         state_.currentHand().getCardsId(), false);
    // Either a morto refills the hand and the turn goes on, or the hand ends here.
    if (state_.currentHand().isEmpty())
        playerHasNoCardsLeft();
    tell(&BuracoTable::updateScore, getMeldPoints(state_.team(Team::South).melds).total(),
         getMeldPoints(state_.team(Team::North).melds).total());
}

void BuracoSystem::playerDiscardCard(Seat seat, CardSpan cards) {
    if (isRefused(seat, checkTurn(seat, true)) || isRefused(seat, checkDiscard(state_, cards, lastDiscard_)))
        return;
    const SysCard card = cards.front();
    SysContainer& hand = state_.currentHand();
    hand.removeCard(card);
    state_.discard.addCard(card);
    // From now on no seat is on turn, so a second discard is refused during the pause before the
    // next turn.
    phase_ = Phase::BetweenTurns;
    replay_.finishCurrentPlayer(card);
    tell(&BuracoTable::discardCard, seatName(seat), card.getCardId(), hand.getCardsId(), state_.discard.getLenght());

    // May give the seat a morto for its next turn, or end the hand and set the phase to Idle.
    if (hand.isEmpty())
        playerHasNoCardsLeft();
    // The Idle test keeps the hand from being scored twice when the empty hand has just ended it.
    // Taking the last morto with an empty deck also ends the hand here.
    if (phase_ != Phase::Idle && state_.deck.isEmpty() && !state_.hasMorto())
        endMatch();
    if (phase_ == Phase::Idle)
        return;

    // `hand` refers to the state, so after a morto was taken this sends the new cards.
    tell(&BuracoTable::adjustCardsOnHand, seatName(seat), hand.getCardsId());
    // A morto taken in this turn, by melding or by the discard, gets its flight time and one more
    // second before the next seat plays. With the table detached there is nothing to wait for.
    if (turn_.broughtMorto && !isDetached())
        later(table().getCardTime(false) + AFTER_MORTO_DELAY, [this] { nextCurrentPlayer(); });
    else
        nextCurrentPlayer();
}

void BuracoSystem::playerHasNoCardsLeft() {
    // Without a morto to take, the empty hand ends the round of play, whatever the others still
    // hold.
    if (!state_.canTakeMorto()) {
        endMatch();
        return;
    }
    turn_.broughtMorto = true;
    state_.moveFootToPlayerHand();
    SysContainer& hand = state_.currentHand();
    hand.sortByOrderAndSuit();
    // The hand was empty before, so this copy is exactly the morto. scoreHand uses it if the hand
    // ends before the seat melds or begins another turn.
    unplayedMortos_[state_.currHandPos] = hand.getCards();
    tell(&BuracoTable::moveFootToHand, seatName(currentPlayer().position), hand.getCardsId());
}

// A bot's turn. Should its thinking fail, it buys from the draw pile and discards any card it may.

void BuracoSystem::startIA() {
    // Keeps its default value if the thinking throws, and the turn then runs on that.
    Decision decision;
    attempt([&] {
        decision = think([this] { return buyDecision(state_, currentPlayer().botLevel, context().stopwatch); });
    });
    // The decision is captured by copy because it is carried out after this method has returned.
    later(lastThinkingTime() + BOT_BUY_DELAY, [this, decision] {
        // Has its own guard, so an error in a play still lets the bot go on to its discard.
        attempt([&] { carryOut(decision); });
        discardACardOnDiscard();
    });
}

// Buys first, as melds are refused before that. The second stage follows the first because its
// cards come from the morto, which reaches the hand once the first has emptied it. If a play ends
// the hand, checkTurn refuses the rest.
void BuracoSystem::carryOut(const Decision& decision) {
    const Seat seat = currentPlayer().position;
    if (decision.buy == Buy::Discard)
        playerBuyDiscardPile(seat);
    else
        playerBuyDeckCard(seat);
    // A play that the rules refuse is passed over.
    for (const auto* stage : {&decision.plays, &decision.playsAfterMorto})
        for (const Combination& play : *stage)
            playerMeld(seat, play.getCardsToAddOnMeld(),
                       play.hasToCreateNewMeld() ? std::nullopt : std::optional(play.meldIdx));
}

void BuracoSystem::discardACardOnDiscard() {
    // The bot's melds may already have ended the hand.
    if (phase_ != Phase::InTurn)
        return;
    const Cards& hand = state_.getCurrentHandCards();
    // A fallback that checkDiscard accepts: the first card, or the last if the first was just
    // taken. When both are the same single card, it may go back.
    SysCard card = hand.front() == lastDiscard_ ? hand.back() : hand.front();
    Seconds choosingTime{};
    attempt([&] {
        const Seconds start = context().stopwatch();
        // If there is no choice, value() throws before the assignment, so the fallback card stays
        // and the choosing time remains zero.
        card = getLessUsefulCard(state_, lastDiscard_, random()).value();
        choosingTime = context().stopwatch() - start;
    });
    // The span points at the lambda's own copy of the card, which lives through the call.
    later(choosingTime + BOT_DISCARD_DELAY, [this, card] { playerDiscardCard(currentPlayer().position, {&card, 1}); });
}

// The end of a hand and of the game

Map BuracoSystem::getGameInfo() const {
    Map info;
    for (const auto& [team, number] : {std::pair{Team::South, "1"}, std::pair{Team::North, "2"}}) {
        std::vector<std::string> nicks;
        // Seats 0 and 2 go under team1, 1 and 3 under team2; in a game of two each list has one
        // nick.
        for (int seat = 0; seat < std::ssize(players_); ++seat)
            if (teamOfSeat(seat) == team)
                nicks.push_back(players_[static_cast<std::size_t>(seat)].nick);
        info.putValue(std::string("team") + number, nicks);
        info.putValue(std::string("T") + number, Map{{"TOTAL_POINTS", getTotalPointsGame(team)}});
    }
    return info;
}

void BuracoSystem::endMatch() {
    // Set first, so playerDiscardCard sees on return that no next turn may begin.
    phase_ = Phase::Idle;
    const HandScore ours = scoreHand(state_, Team::South, unplayedMortos_);
    const HandScore theirs = scoreHand(state_, Team::North, unplayedMortos_);
    // Both totals are stored before getGameInfo runs, so the points it reports include this hand.
    // Their number also decides which seat begins the next one.
    handTotals_[0].push_back(ours.total());
    handTotals_[1].push_back(theirs.total());

    Map info = getGameInfo();
    info.putValue("scores1", ours.toMap());
    info.putValue("scores2", theirs.toMap());
    tell(&BuracoTable::endMatch, Value(std::move(info)));
}

void BuracoSystem::onEndMatch() {
    const int best = std::max(getTotalPointsGame(Team::South), getTotalPointsGame(Team::North));
    // Apart from the single-match mode, the mode is the score to reach: at 1500, totals of 1490
    // and 900 lead to another hand, while 1500 ends the game.
    if (currentGameMode_ == MODE_BURACO_1_MATCH || best >= currentGameMode_)
        endGame();
    else
        startMatch();
}

void BuracoSystem::endGame() {
    cancelSteps();
    phase_ = Phase::Idle;
    tell(&BuracoTable::endGame, Value(getGameInfo()));
    // Needs strictly more points for iWon; equal totals are told as iLost.
    tell(getTotalPointsGame(Team::South) > getTotalPointsGame(Team::North) ? &BuracoTable::iWon : &BuracoTable::iLost);
}

void BuracoSystem::onEndGame() {
    cancelSteps();
    phase_ = Phase::Idle;
    // Starts over from the choice of level, which builds new players and clears the totals.
    later(NEW_GAME_DELAY, [this] { init(); });
}

std::string BuracoSystem::getGameStateAsString() const {
    return describeGame(state_, hasBought(), handTotals_);
}

void BuracoSystem::logProblemReport() const {
    // Prefixed to each piece and state line, but not to the BEGIN and END markers.
    const std::string alias = BuracoReplay::getAliasString(context().user.nick);
    context().log("BEGIN_BURACOREAPLAY");
    for (const std::string& piece : replay_.getPieces())
        context().log(alias + piece);
    context().log("END_BURACOREAPLAY");
    const std::string state = getGameStateAsString();
    // Cuts after each newline: "ab\nc\n" gives the ranges 0 to 3 and 3 to 5. The text has to end
    // in a newline, because a failed find plus 1 wraps to 0 and the loop would start again.
    for (std::size_t from = 0, to = 0; from < state.size(); from = to) {
        to = state.find('\n', from) + 1;
        context().log(alias + state.substr(from, to - from));
    }
}

} // namespace kelmora::buraco
