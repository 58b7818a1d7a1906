/*
 * Shows a rummy table's hand as the server reports it, and turns the user's taps and drops into
 * plays. A reported draw, take or discard becomes a step at the end of animTimeline; when that
 * step runs it changes the card lists first and then has the picture follow. Plays go the other
 * way: the drop place picks the kind and the ids, the request goes out, and the lists stay as they
 * are until the server reports the move. A hand runs through beginHand, dealHands and finishDeal
 * in that order, and dealt_ tells whether it has got that far. Clearing the cards starts a new
 * generation, which voids the steps still queued for the old hand.
 */
#include "mobile/graphics/table/rummy/RummyGameScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/graphics/table/rummy/RummyInput.h"
#include "mobile/graphics/table/rummy/RummyTutorial.h"
#include "mobile/sound/SoundMananger.h"
#include "platform/display/PointerRouter.h"
#include "platform/time/Scheduler.h"

namespace kelmora::rummy {
namespace {

/// Well above two decks with their jokers.
constexpr std::size_t LARGEST_PILE = 160;

// Gap before a queued step, and also the length of the opening animations when a hand is restored:
// 0.1 s replaces the 0.8 s zoom and the 1 s avatar move.
constexpr Seconds STEP = 0.1s;
constexpr Seconds TABLE_ZOOM = 0.8s;
constexpr Seconds AVATAR_MOVE = 1s;
// Used both for the card's movement and for the step that holds it. A draw thus takes 0.1 + 0.35 =
// 0.45 s of the timeline, and the next step starts once the card has landed.
constexpr Seconds FLIGHT = 0.35s;
constexpr Seconds CARD_MOVE = 0.5s;
constexpr Seconds BALLOON_STAYS = 3.5s;
constexpr Seconds BALLOON_FADE = 0.5s;
constexpr Seconds PULSE = 0.3s;
constexpr Seconds END_OF_HAND_PAUSE = 7s;
/// Stands in for a final screen that could not be built.
constexpr Seconds FAILED_END_PAUSE = 3s;

} // namespace

// The cards, the input and the tutorial stay null until setUp, so cards() and tutorial() must not
// be called before it.
RummyGameScreen::RummyGameScreen(const TableSetup& setup, RummyLayout layout) : GameScreen(setup), layout_(layout) {}

// Defined here because the header only declares RummyInput and RummyTutorial, and their
// unique_ptrs need the complete types to delete them.
RummyGameScreen::~RummyGameScreen() = default;

void RummyGameScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard();
    // Built before the input, which is handed a reference to it.
    cards_ = std::make_unique<RummyCards>(*this, layout_);
    input_ = std::make_unique<RummyInput>(*this, *cards_);
    tutorial_ = std::make_unique<RummyTutorial>(*this);
    obj("table").onTap(own([this](PointerEvent& tap) {
        // The second click may slip off the pile; further away the felt is tapped on purpose.
        const Rect pile = obj("discard").stageBounds().grown(PointerRouter::DOUBLE_CLICK_SLOP);
        // A tap near the pile is swallowed only while it may repeat the take; at any other time it
        // counts as a tap on the board.
        if (!hasJustTaken() || !pile.contains(tap.position))
            onClickedBoard(tap.position);
    }));
    obj("sort_button").onPress(own(&RummyGameScreen::toggleSortMode));
    makeChairsAnimations();
}

void RummyGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    // The size arrives as a double and is checked in createDeck before it becomes an int.
    calls.add(
        "createDeck", [this](double size, const Ids& discardPile, bool) { createDeck(size, discardPile); }, false);
    calls.add("handSorted", this, &RummyGameScreen::handSorted);
    calls.add("boughtFromDrawDeck", this, &RummyGameScreen::showDraw);
    // The second argument is ignored: showTake moves whatever lies on top of the local discard
    // list.
    calls.add("boughtDiscardPile", [this](const Position& position, const Value&) { showTake(position); });
    calls.add("discardCard",
              [this](const Position& position, const std::string& id, int) { showDiscard(position, id); });
    calls.add("moveTrashToDrawDeck", this, &RummyGameScreen::showTurnOver);
    calls.add("beginRefresh", this, &RummyGameScreen::beginRefresh);
    calls.add("endRefresh", this, &RummyGameScreen::endRefresh);
    calls.add("setShowTutorial", [this](bool show) { tutorial_->enabled = show; });
}

bool RummyGameScreen::isOnGood() const {
    return tutorial_->isShowingOnGood();
}

// The generation is read when the step is queued and compared when it starts. A step queued in
// generation 3 does nothing once clearLists has made it 4, though it still takes up its time.
void RummyGameScreen::queue(std::function<void()> show, Seconds duration) {
    animTimeline.append(tween(duration).delay(STEP).onStart(own([this, show, hand = cards_->generation()] {
        if (hand == cards_->generation())
            show();
    })));
}

// Stored calls run in finishDeal, and only for a restored hand; a fresh deal discards them.
void RummyGameScreen::afterDeal(std::function<void()> call) {
    dealt_ ? call() : awaitingDeal_.push_back(std::move(call));
}

// Seats

void RummyGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    // A position without a seat gets no scoreboard row and no nick, but the base class is still
    // told.
    if (hasSeat(position)) {
        scoreboard->enterPlayerCacheta(scoreboardRow(position), nick);
        nicks_[position] = nick;
    }
    GameScreen::enterPlayer(position, nick, avatar);
}

void RummyGameScreen::hideHand(const Position& position) {
    nicks_.erase(position);
    GameScreen::hideHand(position);
}

// Replaces all the nicks, so a seat missing from the map ends up without one.
void RummyGameScreen::storeNicks(const Map& nicks) {
    nicks_.clear();
    for (const auto& [position, nick] : nicks)
        if (hasSeat(position))
            nicks_[position] = nick.to<std::string>();
}

std::string RummyGameScreen::nickAt(const Position& position) const {
    return nicks_.contains(position) ? nicks_.at(position) : "";
}

void RummyGameScreen::storePoints(const Map& points) {
    playersPoints_.clear();
    for (const auto& [position, count] : points)
        if (hasSeat(position))
            playersPoints_[position] = count.toInt();
}

// The deal

void RummyGameScreen::beginRefresh() {
    beginDistribution();
    // From here until finishDeal, calls made through afterDeal are kept back, as the table is
    // about to be filled anew.
    dealt_ = false;
    cards_->clearLists();
    onCardsCleared();
}

void RummyGameScreen::beginHand(const std::vector<Position>& positions, bool refresh) {
    isCardsSelectable_ = false;
    animTimeline.append(zoomTableIn(refresh ? STEP : TABLE_ZOOM));
    std::vector<Tween> moves;
    // Goes through the table's directions rather than the given positions, so a position named
    // twice still moves its avatar once.
    for (const Position& position : directions)
        if (Avatar* avatar = seats().avatarAt(position); avatar && std::ranges::count(positions, position) > 0)
            moves.push_back(createTween(*avatar, obj(getBeganAvatarEnter(position)), refresh ? STEP : AVATAR_MOVE)
                                .onStart(own([avatar] { avatar->show(); })));
    animTimeline.append(moves);
    beginDistribution();
}

void RummyGameScreen::createDeck(double deckSize, const Ids& discardPile) {
    // Written as a negated range so that NaN, which fails both comparisons, is refused too. This
    // must precede the cast, which is undefined for a double outside int's range.
    if (!(deckSize >= 0 && deckSize <= LARGEST_PILE) || discardPile.size() > LARGEST_PILE)
        throw std::invalid_argument("Impossible piles: " + Value(deckSize).toString() + " and " +
                                    std::to_string(discardPile.size()));
    cards_->createDeck(static_cast<int>(deckSize), discardPile);
    onCardsCleared();
}

void RummyGameScreen::dealHands(const Map& hands, const Position& firstPosition, bool refresh) {
    // Emptied so that endDistribution can tell whether a turn has been announced since this deal
    // began.
    lastCurrentPlayerAlreadyReceived_.clear();
    isCardsSelectable_ = false;
    myTurn = false;
    obj("sort_button").hide();
    animTimeline.append(cards_->deal(hands, firstPosition, refresh));
}

void RummyGameScreen::finishDeal(const Position& currentPlayer, bool refresh) {
    queue([this, currentPlayer] { endDistribution(currentPlayer); });
    // Set before the waiting calls run, or setCurrentPlayer would put itself back on the list. It
    // means that the deal is queued, not that the cards have landed.
    dealt_ = true;
    // The list is emptied before the loop, so nothing called from it can change what is being
    // iterated. The steps these calls queue fall behind endDistribution.
    for (const auto& call : std::exchange(awaitingDeal_, {}))
        if (refresh)
            call();
}

void RummyGameScreen::endDistribution(const Position& currentPlayer) {
    cards_->sortMyHand();
    orderCards();
    isCardsSelectable_ = true;
    propagateMethod("onReadyToPlay");
    obj("sort_button").show();
    // If the deal names EAST but another seat's turn has been announced since, EAST is skipped
    // here, as it would otherwise be queued behind the newer turn and override it.
    if (lastCurrentPlayerAlreadyReceived_.empty() || lastCurrentPlayerAlreadyReceived_ == currentPlayer)
        setCurrentPlayer(currentPlayer);
}

// Turns

void RummyGameScreen::setCurrentPlayer(const Position& position) {
    // Noted on arrival, not when shown, and even for a position without a seat, because
    // endDistribution compares it with the turn that the deal named.
    lastCurrentPlayerAlreadyReceived_ = position;
    if (hasSeat(position))
        queue([this, position] { setCurrentPlayerTimeline(position); });
    // A deal takes the turn away, and a restored one may name an older turn.
    if (!dealt_)
        afterDeal([this, position] { setCurrentPlayer(position); });
}

void RummyGameScreen::setCurrentPlayerTimeline(const Position& position) {
    // Read before the base call changes the current player, since onTurnChanged needs both.
    const Position previous = currentPlayerPosition;
    GameScreen::setCurrentPlayer(position);
    onTurnChanged(previous);
    RummyCards::setTopPlayable(cards_->deckList, isUsersTurn());
    RummyCards::setTopPlayable(cards_->discardList, isUsersTurn() || isOnGood());
    if (!isUsersTurn()) {
        actionButton().setVisible(isOnGood());
        if (tutorial_->page() == 0)
            tutorial_->showTutorial();
        return;
    }
    queue([this] {
        // This runs a step later: by then the turn may have moved on, or a new deal may have
        // hidden the sort button.
        if (!isUsersTurn() || !obj("sort_button").visible())
            return;
        actionButton().show();
        tutorial_->showTutorial();
    });
}

// Runs as the call arrives, ahead of the queued animation. Since the step calls onBought again,
// overrides must bear being told twice of one buy.
void RummyGameScreen::onBuyAnnounced(const Position& position) {
    hideLoadingIcon();
    onBought(position);
    if (position == myPlayerPos)
        tutorial_->nextTutorialFrame();
}

// The card must already be off its pile: this adds it to the hand and does not look where it came
// from.
void RummyGameScreen::giveCard(const std::shared_ptr<Card>& card, const Position& position) {
    cards_->moveCardToHand(card, position);
    layOutHand(position, FLIGHT);
    onPilesChanged();
}

void RummyGameScreen::showDraw(const Position& position, const std::string& cardId, const std::string& topDeckCard) {
    if (!hasSeat(position))
        return;
    onBuyAnnounced(position);
    queue(
        [=, this] {
            const auto card = cards_->removeCardFromDeck(cardId);
            // With no card to give, the step ends here, leaving the hands and the rest of the pile
            // alone.
            if (!card)
                return;
            cards_->nameDeckTop(topDeckCard);
            cards_->stackDeck(0s);
            // Taking a card uncovers another, whose playable state has to be set anew.
            RummyCards::setTopPlayable(cards_->deckList, isUsersTurn());
            onBought(position);
            giveCard(card, position);
        },
        FLIGHT);
}

void RummyGameScreen::showTake(const Position& position) {
    if (!hasSeat(position))
        return;
    onBuyAnnounced(position);
    // Estimates when the take will show, and must be read before its own step is queued. With 0.9
    // s left on the timeline at 10.0 s it gives 10.9 s.
    if (position == myPlayerPos)
        takeShownAt_ = Scheduler::getInstance().now() + toInstant(animTimeline.remaining());
    queue(
        [this, position] {
            CardList& pile = cards_->discardList;
            if (pile.empty())
                return;
            // The card is kept in a pointer of its own before it leaves the list, and the pile is
            // restacked before the hand receives it.
            const auto card = pile.back();
            pile.pop_back();
            cards_->stackDiscards(0s);
            RummyCards::setTopPlayable(pile, isUsersTurn());
            onBought(position);
            giveCard(card, position);
            onTookDiscard(*card);
        },
        FLIGHT);
}

void RummyGameScreen::showDiscard(const Position& position, const std::string& cardId) {
    if (!hasSeat(position))
        return;
    queue(
        [=, this] {
            hideLoadingIcon();
            if (position == myPlayerPos) {
                if (tutorial_->page() > 1) {
                    tutorial_->nextTutorialFrame();
                    tutorial_->hide();
                }
                SoundMananger::stopLoop();
            }
            const auto card = cards_->takeFromHands(cardId);
            if (!card)
                return;
            CardList& pile = cards_->discardList;
            // The new discard is about to cover the card being dragged from this pile. The drag is
            // cleared first because no layout moves the dragged card, and stackDiscards below has
            // to bring it back.
            if (cards_->dragged && rummy::holds(pile, *cards_->dragged))
                std::exchange(cards_->dragged, nullptr)->stopDrag();
            pile.push_back(card);
            // East's discard is the one that the user may take.
            RummyCards::setTopPlayable(pile, isOnGood() || position == "EAST");
            layOutHand(position, CARD_MOVE);
            cards_->stackDiscards(CARD_MOVE);
            SoundMananger::playSound("CardPlaySound");
            onPilesChanged();
        },
        CARD_MOVE);
}

void RummyGameScreen::showTurnOver(const Ids& topFirst) {
    queue(
        [this, topFirst] {
            // The lists must change before the two stack calls, which place the cards by them.
            cards_->turnOver(topFirst);
            cards_->stackDiscards(CARD_MOVE);
            cards_->stackDeck(CARD_MOVE);
            RummyCards::setTopPlayable(cards_->deckList, isUsersTurn());
            onPilesChanged();
        },
        CARD_MOVE);
}

// The user's hand

void RummyGameScreen::layOutHand(const Position& position, Seconds duration) {
    // Steps here go through this method rather than straight to the cards, so that the user's
    // melds are marked again after each change of the hand.
    cards_->layOutHand(position, duration);
    if (position == myPlayerPos)
        showMeldsInHand();
}

void RummyGameScreen::orderCards() {
    // When the hand is not playable, a new order stays in the list without moving the cards.
    if (isHandPlayable())
        layOutHand(myPlayerPos, CARD_MOVE);
}

void RummyGameScreen::toggleSortMode() {
    cards_->orderBySuit = !cards_->orderBySuit;
    obj("sort_button").gotoAndPlay(2);
    cards_->sortMyHand();
    orderCards();
}

void RummyGameScreen::handSorted(const Position& position, const Ids& hand) {
    if (position != myPlayerPos)
        return;
    // Queued so that draws and discards announced earlier are in the hand before it is arranged.
    queue(
        [this, hand] {
            cards_->arrangeMyHand(hand);
            orderCards();
        },
        CARD_MOVE);
}

void RummyGameScreen::onSelectCard(Card& card) {
    if (!isCardsSelectable_)
        return;
    // The card just taken may fly past under a further click.
    if (!card.highlight3())
        touchedHandSincePlay_ = true;
    // Kept below the highlight3 test, which needs the card's marks as they were when it was
    // pressed.
    cards_->clearDrawnMarks();
    card.onSelected();
    SoundMananger::playSound("CardPlaySound");
}

// Plays

bool RummyGameScreen::isOverDiscardPile(const Card& card) const {
    // One that is held by its upper edge leaves the hand later than the finger.
    return card.getHitBox().overlaps(obj("discard")) && !obj("myPlayerArea").bounds().contains(card.position());
}

// Tests run from the surest sign to the weakest: first the finger on the hand, a pile or a meld,
// then what the card itself covers. With the finger on bare felt, a hand card that overlaps the
// discard pile and whose position is outside the player's area still counts as Pile.
RummyGameScreen::DropPlace RummyGameScreen::dropPlace(const Card& card, Point touch) const {
    const auto isOn = [&](const char* part) { return obj(part).stageBounds().contains(touch); };
    const bool mine = cards_->isMine(card);
    if (isOn("myPlayerArea") || isOn("hand_south"))
        return DropPlace::Hand;
    // The draw pile counts only for a card that came from a pile; a hand card there goes on to the
    // later tests.
    if (isOn("discard") || (!mine && isOn("deck")))
        return DropPlace::Pile;
    if (isOnMeld(touch))
        return DropPlace::Board;
    if (!mine)
        return card.overlaps(obj("myPlayerArea")) ? DropPlace::Hand : DropPlace::Nowhere;
    return isOverDiscardPile(card) ? DropPlace::Pile : isOverBoard(card) ? DropPlace::Board : DropPlace::Nowhere;
}

bool RummyGameScreen::checkDrag(Card& card, Point touch) {
    const DropPlace place = dropPlace(card, touch);
    // A hand card plays only after the draw, on a pile or the board; a pile card plays only while
    // buying, on the hand. A hand card dropped on the discard pile while buying_ is set gives
    // false, the case that refuseEarlyDiscard explains to the user.
    const bool plays = cards_->isMine(card) ? !buying_ && myTurn && isUsersTurn() &&
                                                  (place == DropPlace::Pile || place == DropPlace::Board)
                                            : buying_ && (isUsersTurn() || isOnGood()) && place == DropPlace::Hand;
    card.setHighlight(plays);
    return plays;
}

// Relies on checkDrag having approved the drop, since any place but the pile is sent on as a board
// play. Taking and discarding share DISCARDPILE_CLIKED: without ids it takes the top card, with an
// id it throws that card away.
void RummyGameScreen::playDrop(Card& card, Point touch) {
    if (!cards_->isMine(card))
        sendPlay(rummy::holds(cards_->discardList, card) ? DISCARDPILE_CLIKED : BUYPILE_CLIKED, {}, touch, &card);
    else if (dropPlace(card, touch) == DropPlace::Pile)
        sendPlay(DISCARDPILE_CLIKED, {card.value()}, touch, &card);
    else
        playOnBoard(card, touch);
}

bool RummyGameScreen::refuseEarlyDiscard(const Card& card, Point touch) {
    if (!buying_ || !myTurn || !isUsersTurn() || dropPlace(card, touch) != DropPlace::Pile)
        return false;
    errorMessage("mustbuy");
    return true;
}

bool RummyGameScreen::hasJustTaken() const {
    // While the take still waits in the queue, takeShownAt_ lies ahead and the difference is
    // negative, so the test holds then too. For a take shown at 10.9 s it holds until 10.9 s plus
    // the double-click time.
    return !touchedHandSincePlay_ && Scheduler::getInstance().now() - takeShownAt_ < PointerRouter::DOUBLE_CLICK_TIME;
}

void RummyGameScreen::onClickedDiscardPile(Point touch) {
    // While buying, selected cards are left out, so the tap asks for the discard and throws
    // nothing away.
    if (buying_ || !hasJustTaken())
        sendPlay(DISCARDPILE_CLIKED, buying_ ? Ids() : cards_->getMySelectedCardIds(), touch);
}

void RummyGameScreen::onClickedBoard(Point touch) {
    if (myTurn && isUsersTurn())
        sendPlay(BOARD_CLIKED, cards_->getMySelectedCardIds(), touch);
}

void RummyGameScreen::sendPlay(const char* kind, const Ids& ids, Point touch, Card* moved) {
    requestPlay(playArguments(kind, ids), touch, moved);
}

void RummyGameScreen::requestPlay(const Args& play, Point touch, Card* moved) {
    // Starts the watch for a repeated tap afresh; selecting a card of the hand ends it.
    touchedHandSincePlay_ = false;
    showLoadingIcon(touch);
    const auto answered = [this, card = moved ? ref(*moved) : nullptr](bool accepted) {
        // An accepted card stays where it was dropped, until the server's own call moves it.
        if (!accepted && card)
            cards_->restoreDraggedCard(*card);
        hideLoadingIcon();
        onPlayAnswered();
    };
    // Only an explicit false is a refusal: an empty answer counts as accepted. An error is handled
    // as a refusal, so the card goes back and the busy icon goes away.
    propagateMethod("onPlayMobile", play, own([answered](const Value& valid) { answered(valid != Value(false)); }),
                    plainError(*this, own([answered] { answered(false); })));
}

// Declarations

void RummyGameScreen::queueDeclaration(const Position& position, std::function<void()> show) {
    // The user's own declaration waits 0.1 s outside the timeline and then joins its end. For
    // another seat, the first step merely queues the second, so steps added in between are shown
    // before it.
    if (position == myPlayerPos)
        after(STEP, own([this, show] { queue(show); }));
    else if (hasSeat(position))
        queue([this, show] { queue(show); });
}

void RummyGameScreen::showBalloon(const Position& position) {
    Clip& balloon = obj("na_boa_ballon_" + position);
    // An earlier fade would cut the new showing short: shown again after 2 s, the balloon would
    // begin to fade 1.5 s later instead of 3.5 s.
    stopTweens(balloon);
    balloon.setAlpha(1);
    balloon.show();
    balloon.raise();
    balloon.gotoAndPlay(1);
    tween(balloon, BALLOON_FADE).alpha(0).delay(BALLOON_STAYS).onEnd(own([&balloon] { balloon.hide(); }));
}

void RummyGameScreen::pulseActionButton(double scale) {
    Clip& button = actionButton();
    stopTweens(button);
    // A pulse stopped halfway leaves the button between sizes, and the next would start from
    // there.
    button.setScale(1);
    for (const Seconds delay : {0.5s, 2.0s})
        tween(button, PULSE).scale(scale).delay(delay).repeat(1, true);
}

// The end

void RummyGameScreen::acknowledgeEndOfHand() {
    after(END_OF_HAND_PAUSE, own([this] { propagateMethod("onEndMatch"); }));
}

// Clears the points as well, so whatever needs them must read them first.
void RummyGameScreen::clearTable() {
    dealt_ = false;
    awaitingDeal_.clear();
    playersPoints_.clear();
    cards_->clearLists();
    onCardsCleared();
    tutorial_->hide();
    hideLoadingIcon();
    for (const char* part : {"trash_area", "sort_button"})
        obj(part).hide();
    actionButton().hide();
    for (const Position& position : directions)
        obj(position + "_points").hide();
    toggleCurrentPlayerLights(false);
    myTurn = false;
}

void RummyGameScreen::finishGame() {
    // The result is built before clearTable empties the points. If that throws, the error is
    // logged and a timer ends the game after 3 s, so a failed screen does not hold the user at the
    // table.
    try {
        showFinalScreen(MatchResult::singleGameFinal(nicks_, playersPoints_, gameType));
    } catch (const std::exception& error) {
        QXMESharedController::log(error.what());
        after(FAILED_END_PAUSE, own([this] { onGameEnded(); }));
    }
    clearTable();
    GameScreen::endGame({});
}

void RummyGameScreen::onGameEnded() {
    // Once the next game has begun, the avatars and the zoom belong to it and must not be sent
    // back.
    if (hasNextGameBegun())
        return GameScreen::onGameEnded();
    for (const auto& [position, nick] : getPlayersByPosition())
        seats().avatarAt(position)->show();
    GameScreen::onGameEnded();
    // The base call may have closed the screen, and then there is no table left to animate.
    if (isClosed())
        return;
    // Queued, so that the next game's zoom cannot start beneath it.
    std::vector<Tween> moves = moveAvatars("avatar_show_", AVATAR_MOVE);
    moves.push_back(zoomTableOut());
    animTimeline.append(moves);
}

} // namespace kelmora::rummy
