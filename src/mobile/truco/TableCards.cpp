/*
 * Moves the cards from pile to hand to felt and back to the pile, with the turned-up card beside
 * them. The lists deck_, hands_ and discard_ change at once while the movements wait on the
 * timeline, so the lists run ahead of the screen and queued steps carry the values they need. The
 * user's own play is thrown before the server confirms it: its id stays in myLastCardPlayed_ until
 * the server's echo clears it or takeBackPendingPlay returns the card.
 */
#include "mobile/truco/TableCards.h"

#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/truco/TrucoGameScreen.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::truco {

namespace {

using CollectionUtils::contains;

constexpr int PILE_SIZE = 15;
constexpr double PILE_STEP = 2;
constexpr std::size_t HAND_SIZE = 3;
constexpr int TRICKS = 3;
constexpr int CARD_SOUNDS = 5;
/// A thrown card lands up to this many degrees askew.
constexpr double MAX_SKEW = 10;

constexpr Seconds DEAL = 0.15s;
constexpr Seconds FLIGHT = 0.4s;
constexpr Seconds CLOSE_UP = 1s;
constexpr Seconds WINNER_SHOWN = 0.5s;
constexpr Seconds LOSERS_WAIT = 0.3s;

// Partners sit opposite each other, so the user's team is SOUTH and NORTH.
bool hasOurTeam(const std::vector<std::string>& seats) {
    return contains(seats, "SOUTH") || contains(seats, "NORTH");
}

} // namespace

void TableCards::registerCalls(CallTable& calls) {
    calls.add("showVira", this, &TableCards::showVira);
    calls.add("endTurn", [this](const Position& winner) { endTurnTied({winner}, true); });
    calls.add("endTurnTied", this, &TableCards::endTurnTied, true);
    calls.add("endMatch", this, &TableCards::endMatch);

    const auto play = [this](const std::string& id, const Value::List& how, bool fromServer) {
        // The list holds the seat and, optionally, whether the card is covered; without the second
        // entry it is face up.
        playPiece(id, how.at(0).toString(), how.size() > 1 && how[1].toBool(), fromServer);
    };
    calls.add("playPiece", play, true);

    const auto updateScoreLigth = [this](const std::vector<Position>& best, int trick, bool reEntry) {
        setLights(best, trick);
        if (!reEntry)
            return;
        // Tricks count from 0, so after trick 1 the current one is 2, and anything above 3 gives
        // 4. The outer max keeps the count from going back if it is already further on.
        state_.currentTurn = std::max(state_.currentTurn, std::min(trick, TRICKS) + 1);
        table_.hideErrorMessage();
        table_.propagateMethod("onReadyToPlay");
        game_.input.endDealing();
    };
    calls.add("updateScoreLigth", updateScoreLigth, true);
}

CardRef TableCards::makeCard(const std::string& id, bool faceDown) const {
    const auto card = make<Card>("", faceDown);
    card->setGameType(table_.gameType);
    card->setValue(id);
    card->placeLike(table_.obj("deck"));
    return card;
}

const Clip& TableCards::markOf(const Position& seat, std::size_t index) const {
    return seat == table_.myPlayerPos ? game_.hand.mark(index)
                                      : table_.obj("hand_" + seat + "_" + std::to_string(index));
}

Tween TableCards::toMark(const CardRef& card, const Position& seat, std::size_t index, Seconds duration) {
    Tween move = tween(*card, duration);
    // The mark is read when the move starts and not when it is queued, because the hand may have
    // changed its layout in between.
    return move.onStart(own([this, move, seat, index]() mutable {
        const Clip& mark = markOf(seat, index);
        move.like(mark).alpha(mark.alpha());
    }));
}

bool TableCards::isManilha(const Card& card) const {
    return truco::isManilha(game_.variant, card.value(), viraCard_ ? viraCard_->value() : "");
}

void TableCards::fitIndexes(const Position& seat) {
    for (const CardRef& card : of(seat))
        card->fitIndex(Card::SIZE, card != of(seat).back());
}

// The deal

void TableCards::createDeck() {
    // Without this a second call would lay another 15 cards on top of the old pile.
    clearDeck();
    for (int i = 0; i < PILE_SIZE; ++i) {
        const CardRef card = makeCard("o01a01", true);
        // Each card is shifted 2 units further than the one below, so the fifteenth lies 28 to the
        // right of the first.
        card->moveBy(PILE_STEP * i, 0);
        // In a first deal the pile stays hidden until showPile, or card by card until each is
        // dealt.
        card->setVisible(!game_.isFirstDeal());
        card->onTap(own([this] { game_.input.onPlayCardFliped(); }));
        table_.gameScreen->addChild(card);
        deck_.push_back(card);
    }
}

void TableCards::clearDeck() {
    for (const CardRef& card : std::exchange(deck_, {}))
        card->removeFromParent();
}

void TableCards::showPile() {
    for (const CardRef& card : deck_)
        card->show();
}

void TableCards::beginHand() {
    // Normally none is left; those of a trick that was never closed must not stay on the felt.
    for (const Play& play : std::exchange(discard_, {}))
        timeline().append(toPile(play.card));
    state_.currentTurn = 0;
    // Makes the first card of the next deal, and no other, play the dealing sound.
    playDistSound_ = true;
}

void TableCards::distribute(const Position& seat, const std::string& id) {
    // A call for a fourth card is dropped, as is one for an unknown seat or from an empty pile.
    if (!table_.hasSeat(seat) || deck_.empty() || of(seat).size() == HAND_SIZE)
        return;
    const CardRef card = deck_.back();
    deck_.pop_back();
    // As part of the pile the card played the selected card on a tap; in a hand it must not do so
    // any more.
    card->off(Pointer::Tap);
    card->setTouchable(false);
    card->setValue(id);
    table_.lights().pausePlayTimer();

    // The size is read before the card is added, so it is the index of the new card: 0 for the
    // first, 2 for the third.
    Tween move = timeline().append(toMark(card, seat, of(seat).size(), DEAL));
    hands_[seat].push_back(card);
    if (std::exchange(playDistSound_, false))
        move.onStart(table_.sound("DistributeSound"));
    // Left to the start of the move, so that a card in a hidden pile does not show before its
    // turn.
    move.onStart(own([this, seat, card] {
        card->show();
        card->raise();
        fitIndexes(seat);
    }));
    if (seat != table_.myPlayerPos)
        return;
    state_.distributing = true;
    // In an iron hand the user does not see the faces of their own cards.
    move.onStart(own([this, card] { card->setFliped(game_.isInIronHand()); }));
    // Queued behind the third card's flight, so the server hears that the user is ready only when
    // that card has been dealt.
    if (mine().size() == HAND_SIZE)
        timeline().call(own(&TableCards::onMyCardsDealt));
    // After a re-entry the turn may come first, and there may be no third card.
    if (state_.isMe)
        timeline().call(own([this, card] {
            // Such a step is queued for each card dealt, but only the one for the newest card goes
            // on. If another card has come since, its own step takes over; if this card has been
            // played, there is nothing to follow.
            if (mine().empty() || mine().back() != card)
                return;
            game_.input.endDealing();
            game_.followTurn();
        }));
}

void TableCards::onMyCardsDealt() {
    table_.propagateMethod("onReadyToPlay");
    game_.input.endDealing();
    // A question opened during the deal must survive it. Showing the Waiting layout would count as
    // closing it, so the cards just go to their marks.
    if (game_.hand.layout() == HandLayout::Answer)
        game_.hand.gotoMark(UserHand::QUICK);
    else if (table_.currentPlayerPosition != table_.myPlayerPos)
        game_.hand.show(HandLayout::Waiting);
}

void TableCards::showVira(const std::string& id) {
    const Clip& flop = table_.obj("flop");
    dismiss(viraCard_);
    // Stored at once although the flight is queued, so isManilha already judges by the new card.
    viraCard_ = makeCard(id, false);
    viraCard_->setTouchable(false);
    viraCard_->hide();
    // Takes the place of the flop in the drawing order and stays hidden over the pile until its
    // flight starts.
    table_.gameScreen->addChildAt(viraCard_, table_.gameScreen->childIndex(flop));
    table_.goToObject(*viraCard_, flop, FLIGHT).onStart(own([vira = viraCard_] { vira->show(); }));
}

// Plays

void TableCards::playPiece(const std::string& id, const Position& seat, bool faceDown, bool fromServer) {
    if (!table_.hasSeat(seat))
        return;
    SoundMananger::stopLoop();
    std::vector<CardRef>& held = hands_[seat];
    const auto found = std::ranges::find(held, id, &Card::value);
    // Copied out of the hand: takeBackPendingPlay below may add to the same vector, after which
    // found would no longer be valid.
    const CardRef card = found == held.end() ? nullptr : *found;

    // If the user no longer holds the card, this only confirms a play already shown. If it is
    // still held, the server has played for the user, and a different card thrown meanwhile goes
    // back to the hand first.
    if (seat == table_.myPlayerPos && fromServer) {
        if (!card) { // the echo of the user's own play
            if (id == myLastCardPlayed_)
                forgetPendingPlay();
            return;
        }
        if (takeBackPendingPlay())
            table_.errorMessage("automaticPlay");
    } else if (seat == table_.myPlayerPos) {
        // Only one play can wait for the server at a time.
        if (myLastCardPlayed_)
            return table_.errorMessage("youAlreadyPlayed");
        myLastCardPlayed_ = id;
    }

    game_.raises.hideButton();
    // Stays so until the next turn, or until a refusal lets the user play again.
    game_.input.allowPlay(false);
    table_.hideCurrentPlayerLight();
    // The covered flag does not count in an iron hand: the cards lie face down for their owner
    // there, and playing one turns it up.
    if (card)
        throwCard(card, seat, faceDown && !game_.isInIronHand());
}

void TableCards::throwCard(const CardRef& card, const Position& seat, bool faceDown) {
    const bool byUser = seat == table_.myPlayerPos;
    // Comes before the card leaves the hand: it ends a drag still in progress, clears the
    // selection and stops further presses.
    game_.input.disable(*card);
    if (byUser) {
        game_.hand.stopMoving();
        // Tells Raises::playOn that the user has played, though the turn may not have passed on
        // yet.
        state_.isMe = false;
    }
    std::erase(hands_[seat], card);
    discard_.push_back({seat, card});

    // A covered card gets no special sound or effect, whatever it is.
    const bool manilha = !faceDown && isManilha(*card);
    const bool zap = manilha && card->value().starts_with('p');
    if (manilha)
        SoundMananger::playSound("ManilhaSound");

    RandomSource& random = RandomSource::getInstance();
    const Clip& spot = table_.obj("discard_" + seat);
    std::vector<Tween> moves;
    if (zap)
        moves.push_back(zap_.slam(*card));
    // With a zap the flight to the felt waits until the slam is over. The skew maps a random 0 to
    // -10 degrees, 0.5 to none and 0.75 to +5, added to the rotation of the spot.
    moves.push_back(GameScreen::createTween(*card, spot, FLIGHT, zap ? ZapEffect::LENGTH : 0s)
                        .rotation(spot.rotation() + MAX_SKEW * (2 * random.next() - 1)));
    // The first move is the slam if there is one and the flight otherwise, so the card is turned
    // and shown before either begins.
    moves.front()
        .onStart(table_.sound("CardPlaySound" + std::to_string(1 + random.below(CARD_SOUNDS))))
        .onStart(own([this, seat, card, faceDown] {
            card->raise();
            card->fitIndex();
            fitIndexes(seat);
            card->setFliped(faceDown);
            card->show();
            table_.scoreboard->raise();
        }));

    // The remaining cards are numbered anew and close the gap: after the middle one of three is
    // played, the last moves from mark 2 to mark 1.
    std::size_t index = 0;
    for (const CardRef& left : of(seat))
        moves.push_back(toMark(left, seat, index++, byUser ? UserHand::QUICK : CLOSE_UP));
    timeline().append(moves);
}

bool TableCards::takeBackPendingPlay() {
    const auto pending = std::ranges::find_if(discard_, [this](const Play& play) {
        return play.seat == table_.myPlayerPos && play.card->value() == myLastCardPlayed_;
    });
    // Three cards in the hand mean that there is no room for a return, for instance after a new
    // deal. With no play pending, no id matches and the search ends here too.
    if (pending == discard_.end() || mine().size() == HAND_SIZE)
        return false;
    const CardRef card = pending->card;
    discard_.erase(pending);
    forgetPendingPlay();
    // throwCard had cleared it. It comes back only if the turn is still the user's.
    state_.isMe = table_.currentPlayerPosition == table_.myPlayerPos;
    // Otherwise the flight to the felt would go on with a card that is back in the hand.
    stopTweens(*card);
    if (game_.isInIronHand())
        card->setFliped(true, false);
    // The card returns to the last place, not to its old one, and it is left to the caller to move
    // it there.
    hands_[table_.myPlayerPos].push_back(card);
    game_.input.enable(*card);
    return true;
}

// The end of a trick, a hand and a game

Tween TableCards::toPile(const CardRef& card, Seconds delay) {
    // By now the card may be in none of the lists, so the closure keeps it until it is off the
    // screen.
    return GameScreen::createTween(*card, table_.obj("deck"), FLIGHT, delay).onEnd(own([card] {
        card->removeFromParent();
    }));
}

void TableCards::endTurnTied(const std::vector<Position>& best, bool updateLights) {
    // During this half second the winning cards are highlighted in place; the pause is filled with
    // steps further down.
    Tween pause = timeline().append(tween(WINNER_SHOWN));
    std::vector<Tween> losers;
    std::vector<Tween> winners;
    // The trick is captured because currentTurn is raised at the end of this method, before the
    // queued step runs.
    if (updateLights)
        losers.push_back(delayedStep(0.1s, own([this, best, trick = state_.currentTurn] { setLights(best, trick); })));

    // The felt is emptied in the list at once, so plays of the next trick that arrive during the
    // animation do not mix with these.
    for (const Play& play : std::exchange(discard_, {})) {
        const bool won = contains(best, play.seat);
        Tween move = toPile(play.card, won ? 0s : LOSERS_WAIT);
        move.onStart(own([card = play.card] { card->setFliped(true); }));
        (won ? winners : losers).push_back(move);
        if (!won) {
            move.onStart(table_.sound(hasOurTeam(best) ? "TurnWonSound" : "TurnLostSound"));
            continue;
        }
        // The strength is worked out now, since another card may have been turned up by the time
        // the step runs.
        pause.onStart(own([card = play.card, strong = isManilha(*play.card)] {
            card->selected = true;
            strong ? card->setHighlight2(true) : card->setHighlight(true);
        }));
    }
    timeline().append(losers);
    timeline().append(winners);
    table_.hideCurrentPlayerLight();
    ++state_.currentTurn;
}

void TableCards::setLights(const std::vector<Position>& best, int trick) {
    using enum BuracoScoreboard::TrickLight;
    BuracoScoreboard& board = *table_.scoreboard;
    // Several seats share the best card only in a tie, which lights both rows. Otherwise row 0 is
    // our team's and row 1 the opponents', with opposite results.
    if (best.size() > 1)
        return board.updateTurnLigth({0, 1}, trick, Tied);
    board.updateTurnLigth({0}, trick, hasOurTeam(best) ? Won : Lost);
    board.updateTurnLigth({1}, trick, hasOurTeam(best) ? Lost : Won);
}

void TableCards::endMatch() {
    state_.isMe = false;
    game_.input.allowPlay(false);
    std::vector<Tween> moves;
    for (auto& [seat, held] : hands_)
        for (const CardRef& card : std::exchange(held, {})) {
            // Ends a drag or an offered flip before the card starts for the pile.
            game_.input.disable(*card);
            moves.push_back(toPile(card));
        }
    timeline().append(moves);
}

void TableCards::clear() {
    dismiss(viraCard_);
    clearDeck();
    // A play left pending would make playPiece refuse the user's first card in the next game.
    forgetPendingPlay();
    for (const Play& play : std::exchange(discard_, {}))
        play.card->removeFromParent();
    for (auto& [seat, held] : hands_)
        for (const CardRef& card : std::exchange(held, {})) {
            // Cards are taken off at once here, without the flight that endMatch queues, but the
            // input still has to let go of them first.
            game_.input.disable(*card);
            card->removeFromParent();
        }
}

void TableCards::changeCardType(const std::string& cardType) {
    // Goes through the screen and not the lists, because cards on their way back to the pile are
    // in none of them.
    for (const auto& child : table_.gameScreen->children())
        if (auto* card = dynamic_cast<Card*>(child.get()))
            card->changeCardType(cardType);
}

} // namespace kelmora::truco
