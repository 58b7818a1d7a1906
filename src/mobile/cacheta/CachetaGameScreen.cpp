/*
 * Shows a hand of Cacheta or Pif-Paf and turns the user's taps into requests, answered by the
 * local engine in practice or else by the server. Incoming calls change fields at once but put
 * most of what is seen on a queue, so queued steps copy the values they need or look cards up when
 * they run. The action button serves both declaring and knocking, and its label and effect follow
 * isOnGood(). A deal resets the jokers, the vira and the declaration before play goes on.
 */
#include "mobile/cacheta/CachetaGameScreen.h"

#include "mobile/cacheta/system/CachetaSystem.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/graphics/table/rummy/RummyTutorial.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CardId.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/TwoDigits.h"

namespace kelmora::cacheta {
namespace {

using rummy::RummyCards;

constexpr rummy::RummyLayout LAYOUT{.handSize = HAND_SIZE, .southStep = 68, .sideStep = 25, .climbing = true};
constexpr int STARTING_POINTS = 10;
constexpr Color BLACK_JOKER = 0x000000;
constexpr Color RED_JOKER = 0xCC0E00;
constexpr double PULSE_SCALE = 1.5;
constexpr double PILES_DROP = 30;
constexpr double MELD_CARD_SPACE = 48;
constexpr double MELD_SPACE_BETWEEN = 20;
constexpr double REVEAL_SPREAD = 1.33;

constexpr Seconds VIRA_MOVE = 0.4s;
constexpr Seconds PIF_PAF_DEAL_PAUSE = 0.9s;
constexpr Seconds BLINK_DELAY = 1s;
/// Each blink lasts this much longer than the one before.
constexpr Seconds BLINK_SLOWING = 0.2s;
// Odd steps light the card and even ones darken it, so eight steps give four blinks and end dark.
constexpr int BLINK_STEPS = 8;
constexpr Seconds PILES_MOVE = 0.3s;
constexpr Seconds MELD_MOVE = 0.4s;
constexpr Seconds BALL_COLOUR_DELAY = 0.4s;
constexpr Seconds LOSERS_BALL_STAYS = 6s;

// Takes ranks 1 to 13: 12 - 11 = 1 picks Q, while 10 stays a number.
std::string rankText(int rank) {
    return rank == 1 ? "A" : rank > 10 ? std::string(1, "JQK"[rank - 11]) : std::to_string(rank);
}

} // namespace

// The jokers are one rank above the vira, in the two suits of its colour and in both decks. A king
// wraps round: 13 % 13 + 1 = 1, the ace. In practice a card weighs one less than its rank and an
// ace weighs 13, so a vira of rank 7 gives ids like o08a07 there and o08a08 online. The first and
// last ids differ in suit, which showJokers relies on.
std::vector<std::string> jokersOf(const std::string& vira, bool practice) {
    const int rank = cardRank(vira) % SysCard::KING + 1;
    const int weight = !practice ? rank : rank == SysCard::ACE ? SysCard::KING : rank - 1;
    std::vector<std::string> jokers;
    for (const char suit : std::string_view(cardSuit(vira) == 'o' || cardSuit(vira) == 'c' ? "oc" : "ep"))
        for (const char deck : {'a', 'b'})
            jokers.push_back(suit + twoDigits(rank) + deck + twoDigits(weight));
    return jokers;
}

CachetaGameScreen::CachetaGameScreen(const TableSetup& setup) : RummyGameScreen(setup, LAYOUT) {
    if (!isCacheta()) {
        // Set here because setUp() already loops over the seats.
        directions = {"NORTH", "SOUTH"};
        traits.logoWidth = 190;
    }
}

void CachetaGameScreen::setUp() {
    RummyGameScreen::setUp();
    for (const Position& position : directions)
        seats().avatarAt(position)->gotoAndStop("buraco");
    actionButton().onTap(own(&CachetaGameScreen::onGoodClicked));
    updateOnGoodButton();
    if (!isCacheta())
        tutorial().skippedPages = {5, 9, 11, 12};
    tutorial().onGoodShown.connect(own([this] { actionButton().gotoAndPlay(1); }));
    tutorial().changed.connect(own(&CachetaGameScreen::updateOnGoodButton));
    // Practice comes last, when the button and the tutorial are wired for what the engine will
    // call.
    if (autoBot)
        startPractice();
}

void CachetaGameScreen::startPractice() {
    const auto system = std::make_shared<CachetaSystem>(*this, appEngineContext(), gameType);
    setLocalEngine(system);
    // The handlers are connected before onBeginConfirmation() sets the engine going, so no signal
    // it leads to is missed.
    tutorial().introductionRead.connect(own([this] { engine()->continueTutorialMatch(); }));
    tutorial().ended.connect(own([this] { engine()->tutorialEnded(); }));
    system->onBeginConfirmation();
    SoundMananger::playSound("CompleteWithBotsSound");
}

void CachetaGameScreen::registerCalls(CallTable& calls) {
    RummyGameScreen::registerCalls(calls);
    calls.add("beginDistributionCacheta", this, &CachetaGameScreen::beginDistributionCacheta);
    calls.add("distributeCardsCacheta", this, &CachetaGameScreen::distributeCardsCacheta);
    calls.add("showHighlightOnTrashCard", this, &CachetaGameScreen::showHighlightOnTrashCard);
    calls.add("stopHighlightOnTrashCard", this, &CachetaGameScreen::stopHighlightOnTrashCard);
    calls.add("showOnGoodBaloon", this, &CachetaGameScreen::showOnGoodBaloon);
    calls.add("moveHandToBoard", this, &CachetaGameScreen::moveHandToBoard);
    calls.add("endMatch", this, &CachetaGameScreen::endMatch, Value());
}

bool CachetaGameScreen::isCacheta() const {
    return gameType == GameType::CACHETA;
}

bool CachetaGameScreen::isOnGood() const {
    // A discard may hide the page that lends the knock before anybody has read it.
    return declaredOnGood_ || (isCacheta() && RummyGameScreen::isOnGood() && tutorial().framesButton());
}

// Callers use a null result as the sign that no local engine is running.
CachetaSystem* CachetaGameScreen::engine() const {
    return dynamic_cast<CachetaSystem*>(localSystem.get());
}

// In Pif-Paf the user's own points stand in the EAST row; other seats keep their names.
GameScreen::Position CachetaGameScreen::scoreboardRow(const Position& position) const {
    return !isCacheta() && position == myPlayerPos ? "EAST" : position;
}

void CachetaGameScreen::setShowTutorial(bool show) {
    tutorial().enabled = show;
}

void CachetaGameScreen::languageChanged() {
    RummyGameScreen::languageChanged();
    updateOnGoodButton();
}

// The deal

void CachetaGameScreen::beginDistributionCacheta(const std::vector<Position>& positions, const Map& nicks,
                                                 bool refresh) {
    if (refresh)
        storeNicks(nicks);
    beginHand(positions, refresh);
}

void CachetaGameScreen::distributeCardsCacheta(int deckSize, const Ids& discardPile, const Map& hands,
                                               const Position& firstPosition, const std::optional<std::string>& vira,
                                               const std::string& topDeckCard, bool refresh,
                                               const Position& currentPlayer, const Map& playersPoints,
                                               bool playerOnGood) {
    // The deck must exist before hands are dealt from it and the vira is taken out.
    createDeck(deckSize, discardPile);
    actionButton().hide();
    dealHands(hands, firstPosition, refresh);
    // Replaces what the last hand left in the declaration, and restores it when a game is resumed.
    onGoodResult(playerOnGood);
    jokers_.clear();
    // Null without a vira, so that later steps do not move a card of the previous hand. The vira
    // leaves the deck before the top is named, as its removal can change which card is on top.
    viraCard_ = isCacheta() && vira ? cards().removeCardFromDeck(*vira) : nullptr;
    cards().nameDeckTop(topDeckCard);
    if (viraCard_)
        turnUpVira(*vira, refresh);
    else
        animTimeline.append(tween(PIF_PAF_DEAL_PAUSE));
    finishDeal(currentPlayer, refresh);
    if (isCacheta())
        updatePoints(playersPoints, refresh);
}

void CachetaGameScreen::turnUpVira(const std::string& vira, bool refresh) {
    // Set at once, not in the queued step, so that melds sorted meanwhile already count the
    // jokers. The ids must carry the weights of whichever side dealt the cards.
    jokers_ = jokersOf(vira, engine() != nullptr);
    const Seconds duration = refresh ? 0s : VIRA_MOVE;
    queue(
        [this, duration] {
            // Beneath the pile, which lies across it.
            viraCard_->parent()->setChildIndex(*viraCard_, 0);
            viraCard_->setFliped(false, false);
            viraCard_->show();
            // The ids are copied, since another deal may clear jokers_ before the card arrives.
            createTween(*viraCard_, obj("vira"), duration).onEnd(own([this, joker = jokers_] { showJokers(joker); }));
        },
        duration);
}

void CachetaGameScreen::showJokers(const Ids& jokers) {
    Clip& panel = obj("jokers_panel");
    // The first and last of the four ids stand for the two suits; the ids between them repeat
    // these suits from the other deck.
    for (const auto& [name, id] : {std::pair{std::string("joker1"), jokers.front()}, {"joker2", jokers.back()}}) {
        panel.child(name + "_suit").gotoAndStop(id.substr(0, 1));
        panel.text(name + "_value").setText(rankText(cardRank(id)));
        panel.text(name + "_value").setColor(cardSuit(id) == 'p' || cardSuit(id) == 'e' ? BLACK_JOKER : RED_JOKER);
    }
    panel.show();
}

// Turns

void CachetaGameScreen::onTurnChanged(const Position&) {
    // In the user's own turn a hand above the dealt size has already drawn. In another's turn only
    // a user on good may still take a card.
    buying_ = isUsersTurn() ? cards().myHand().size() <= LAYOUT.handSize : isOnGood();
}

// Whoever took a card, the discard is no longer on offer, so its blinking ends.
void CachetaGameScreen::onBought(const Position&) {
    buying_ = false;
    stopBlink();
}

void CachetaGameScreen::boughtFromDrawDeck(const Position& position, const std::string& cardId,
                                           const std::optional<std::string>& topDeckCard) {
    showDraw(position, cardId, topDeckCard.value_or(""));
}

void CachetaGameScreen::showMeldsInHand() {
    const Ids hand = rummy::idsOf(cards().myHand());
    // The jokers are needed both for the order of the hand and for splitting it, so both calls get
    // the same set.
    const Melds melds = rummy::separateMelds(hand, CachetaSystem::getMeldsInHandOrder(hand, jokers_), jokers_,
                                             rummy::ShortMeld::TakesNextCard);
    cards().markMelds(melds);
    // The button pulses once the melds cover a full hand, which means that the user can go out.
    if (myTurn && countCards(melds) >= HAND_SIZE)
        pulseActionButton(PULSE_SCALE);
}

void CachetaGameScreen::showHighlightOnTrashCard(const std::string& topCard) {
    queue([this, topCard] {
        // Looked up when the step runs, because the discard may still be on its way when the call
        // arrives. A card that has gone by then is skipped.
        const auto card = rummy::findCard(cards().discardList, topCard);
        if (!card)
            return;
        // On good, the user may take this card even out of turn.
        if (isOnGood())
            RummyCards::setPlayable(*card, true);
        // blink_ holds a single pending call, so the old run must end before a new one takes its
        // place.
        stopBlink();
        blink_ = after(BLINK_DELAY, own([this, card] { blink(card, 1); }));
    });
}

void CachetaGameScreen::stopHighlightOnTrashCard(const std::string&) {
    queue([this] { stopBlink(); });
}

// Each step schedules the next after 0.2 s times its number: 0.2 s after step 1, 1.4 s after step
// 7. A card that is no longer on top goes dark and the run ends.
void CachetaGameScreen::blink(const std::shared_ptr<Card>& card, int step) {
    const bool onTop = !cards().discardList.empty() && cards().discardList.back() == card;
    card->setHighlight(onTop && step % 2 == 1);
    if (onTop && step < BLINK_STEPS)
        blink_ = after(BLINK_SLOWING * step, own([this, card, step] { blink(card, step + 1); }));
}

// Cancelling may cut a run at a lit step, so the whole pile is darkened as well.
void CachetaGameScreen::stopBlink() {
    blink_.cancel();
    for (const auto& card : cards().discardList)
        card->setHighlight(false);
}

// On good and going out

void CachetaGameScreen::updateOnGoodButton() {
    // The tutorial's pages find the button as they describe it, whatever the user has done with it before.
    const bool declares = isCacheta() && (!isOnGood() || tutorial().isShowingDeclaration());
    actionButton().text("cacheta_na_boa_text").setText(tr(declares ? "cachetaDeclare" : "cachetaKnock"));
    if (tutorial().framesButton())
        actionButton().show();
}

// In the user's turn a tap asks to declare, or to go out if already on good or in Pif-Paf. In
// another's turn it does something only on good, and then asks to jump in.
void CachetaGameScreen::onGoodClicked(PointerEvent& tap) {
    if (!myTurn && !isOnGood())
        return;
    // It is still lighting up with its new label, so that a double click on the old one does not knock.
    if (isOnGood() && actionButton().playing())
        return;
    // On the declaration page the tap just turns the page and sends no request.
    if (isOnGood() && tutorial().isShowingDeclaration())
        return tutorial().nextTutorialFrame();
    showLoadingIcon(tap.position);
    // A failed request is answered with false, so the callback still runs and clears the loading
    // icon.
    const auto ask = [this](const char* request, std::function<void(bool)> answered) {
        propagateMethod(request, {}, own([answered](const Value& result) { answered(result.toBool()); }),
                        plainError(*this, own([answered] { answered(false); })));
    };
    if (!myTurn)
        return ask("onGoOutJump", [this](bool) { hideLoadingIcon(); });
    // Hidden until the answer comes, so that the same request cannot be sent twice; the callbacks
    // decide whether it returns.
    actionButton().hide();
    if (isOnGood() || !isCacheta()) {
        cards().clearDrawnMarks();
        ask("onGoOutPlayMobile", [this](bool wentOut) { onGoOutResult(wentOut); });
    } else {
        ask("onOnGoodClikedMobile", [this](bool onGood) { onGoodResult(onGood); });
    }
}

void CachetaGameScreen::onGoodResult(bool onGood) {
    // Must come before updateOnGoodButton(), which reads it through isOnGood().
    declaredOnGood_ = onGood;
    hideLoadingIcon();
    updateOnGoodButton();
    if (onGood) {
        actionButton().gotoAndPlay(1);
        actionButton().show();
        tutorial().nextTutorialFrame();
    } else if (myTurn && cards().myHand().size() == LAYOUT.handSize) {
        actionButton().show();
    }
}

void CachetaGameScreen::errorMessage(const std::string& text) {
    RummyGameScreen::errorMessage(text);
    if (text != "burned")
        return;
    // A claim that failed ends the declaration, and with it what the user may do in another's turn.
    if (!isUsersTurn()) {
        buying_ = false;
        actionButton().hide();
        RummyCards::setTopPlayable(cards().discardList, false);
    }
    onGoodResult(false);
}

void CachetaGameScreen::onGoOutResult(bool wentOut) {
    hideLoadingIcon();
    // The button comes back after a failed attempt only if the user still has a card to take.
    if (!wentOut && buying_)
        actionButton().show();
    tutorial().nextTutorialFrame();
    // Hiding comes after the page is turned, so that the new page does not stay over the laid-out
    // cards.
    if (wentOut)
        tutorial().hide();
}

void CachetaGameScreen::showOnGoodBaloon(const Position& position, const std::string&) {
    queueDeclaration(position, [this, position] {
        // The balloon is used for the base locale alone; other languages get a translated message
        // with the nick.
        if (ResourceBundle::getUserPreferredLocale() == ResourceBundle::BASE_LOCALE)
            showBalloon(position);
        else
            userMessage(nickAt(position), tr("cachetaReady"), position);
        SoundMananger::playSound("OnGoodSound");
    });
}

// Queues the end of a hand: room is made, the melds are laid one after another, then the other
// hands are shown and the points updated. With 48 per card and 20 between melds, a first meld of
// three puts the second at 3 * 48 + 20 = 164.
void CachetaGameScreen::moveHandToBoard(const Position& position, const std::vector<Ids>& melds,
                                        const Map& playersPoints) {
    queue([this] { makeRoomForMelds(); }, PILES_MOVE);
    double offset = 0;
    for (const Ids& meld : melds) {
        // Comparing addresses finds the last meld by its place, not its content. The meld is
        // copied because the step runs after this call has returned.
        queue([this, meld, offset, last = &meld == &melds.back()] { layDown(meld, offset, last); }, MELD_MOVE);
        offset += MELD_CARD_SPACE * static_cast<double>(meld.size()) + MELD_SPACE_BETWEEN;
    }
    queue([this, position, laidDown = countCards(melds)] {
        obj("jokers_panel").hide();
        // The winner's cards are on the table and the user's own are already face up.
        for (const Position& seat : directions)
            if (seat != position && seat != myPlayerPos)
                cards().reveal(seat, REVEAL_SPREAD);
        errorMessage(tr("playerGooutWith", nickAt(position), laidDown), animTimeline);
    });
    updatePoints(playersPoints, false);
}

void CachetaGameScreen::makeRoomForMelds() {
    lights().stopTimers();
    SoundMananger::stopLoop();
    for (const char* part : {"sort_button", "cacheta_na_boa", "trash_area"})
        obj(part).hide();
    RummyCards::setTopPlayable(cards().deckList, false);
    RummyCards::setTopPlayable(cards().discardList, false);
    cards().lowerPiles(PILES_DROP, PILES_MOVE);
    // The target is worked out from the fixed vira place, so a repeated move would not push the
    // card further down.
    if (viraCard_)
        tween(*viraCard_, PILES_MOVE).y(obj("vira").y() + PILES_DROP);
}

void CachetaGameScreen::layDown(const Ids& meld, double offset, bool last) {
    const Clip& first = obj("firstMeldCard");
    // An id found in no hand is skipped and leaves no gap, as the offset grows only for cards
    // laid.
    for (const std::string& id : meld)
        if (const auto card = cards().takeFromHands(id)) {
            card->raise();
            // The next meld lies across the end of this one.
            card->fitIndex(Card::SIZE, !last || id != meld.back());
            card->setFliped(false);
            createTween(*card, first, MELD_MOVE, first.position() + Point{offset, 0});
            offset += MELD_CARD_SPACE;
        }
    SoundMananger::playSound("CardPlaySound");
}

// Points and the end

void CachetaGameScreen::updatePoints(const Map& points, bool refresh) {
    // Stored at once, while the queued step below shows a copy, so later points cannot change what
    // this step displays.
    storePoints(points);
    queue([this, refresh, shown = playersPoints_] {
        if (isCacheta())
            for (const auto& [position, count] : shown) {
                scoreboard->updatePlayerPointsCacheta(position, count);
                // On a refresh, a player with no points left gets no ball again.
                if (count != 0 || !refresh)
                    showPoints(position, count);
            }
        if (shown.contains(myPlayerPos) && shown.at(myPlayerPos) == 0)
            errorMessage("youLost", animTimeline);
    });
}

void CachetaGameScreen::showPoints(const Position& position, int points) {
    Clip& ball = obj(position + "_points");
    // A ball already showing this number is left alone, except at the starting points, which are
    // shown anew.
    if (ball.text("points").text() == std::to_string(points) && points != STARTING_POINTS)
        return;
    ball.text("points").setText(points);
    ball.show();
    ball.gotoAndPlay(1);
    after(BALL_COLOUR_DELAY, own([&ball, points] {
              // Frame 3 is for one point or none, frame 2 for two, frame 1 for more.
              ball.child("ball_color").gotoAndStop(points <= 1 ? 3 : points == 2 ? 2 : 1);
          }));
    // A hide still pending from an earlier loss would otherwise remove the ball with the new
    // points.
    ballsLeaving_[position].cancel();
    if (points == 0)
        ballsLeaving_[position] = after(LOSERS_BALL_STAYS, own([&ball] { ball.hide(); }));
}

void CachetaGameScreen::endMatch(const Value&) {
    // Queued so that the hand is acknowledged after the animations before it have played.
    queue([this] { acknowledgeEndOfHand(); });
}

void CachetaGameScreen::clearTable() {
    RummyGameScreen::clearTable();
    obj("jokers_panel").hide();
    for (const Position& position : directions) {
        Clip& ball = obj(position + "_points");
        // The text is blanked so that showPoints() does not take an equal number in the next game
        // for one already shown.
        ball.text("points").setText("");
        ball.child("ball_color").gotoAndStop(1);
    }
}

} // namespace kelmora::cacheta
