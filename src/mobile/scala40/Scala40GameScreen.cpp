/*
 * Runs a Scala 40 table on top of the shared rummy screen. It takes the server's calls, sends the
 * user's plays, and leaves the melds, the counters and the suit question to three helpers that
 * exist once setUp() has run. Much of what a call tells is stored at once while its picture is
 * queued, so buying_ and announcedTurn_ may be ahead of the screen. In the other direction, drags,
 * taps and the button are turned into a kind of play, its cards and a meld index, and go out
 * through requestPlay().
 */
#include "mobile/scala40/Scala40GameScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/graphics/table/rummy/RummyTutorial.h"
#include "mobile/scala40/MeldBoard.h"
#include "mobile/scala40/PileCounters.h"
#include "mobile/scala40/SuitChoice.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::scala40 {
namespace {

constexpr rummy::RummyLayout LAYOUT{.handSize = HAND_SIZE, .southStep = 61, .sideStep = 10, .centred = true};
constexpr int NO_MELD = MeldBoard::NO_MELD;

/// A dragged card counts as over the discard pile left of this, and as over the board above that.
constexpr double DISCARD_REACH = 140;
constexpr double BOARD_REACH = 500;
/// From here on a card dropped on the hand goes after the one under it, or none could become the last.
constexpr double HAND_END = 880;
constexpr double PULSE_SCALE = 1.4;
/// Where the button's caption stands with the points under it, and alone.
constexpr double CAPTION_ABOVE_POINTS = -34;
constexpr double CAPTION_ALONE = -22;
constexpr double REVEAL_SPREAD = 1.66;
constexpr double REVEAL_MARGIN_WEST = -20;
constexpr double REVEAL_MARGIN_EAST = 60;

constexpr int PANEL_OFF_TURN = 5;
constexpr Color ON_TURN_TEXT = 0xFFFFFF;
constexpr std::array<Color, 4> DANGER_TEXT{0x00DB00, 0x2AB6FF, 0xFFAE00, 0xF52514};

constexpr auto STEP = 100ms;
constexpr Seconds DEAL_PAUSE = 0.9s;
constexpr Seconds CARD_MOVE = 0.3s;

} // namespace

Scala40GameScreen::Scala40GameScreen(const TableSetup& setup) : RummyGameScreen(setup, LAYOUT) {}

// Defined here, where the helpers' types are complete and can be destroyed.
Scala40GameScreen::~Scala40GameScreen() = default;

void Scala40GameScreen::setUp() {
    RummyGameScreen::setUp();
    board_ = std::make_unique<MeldBoard>(*this, cards());
    counters_ = std::make_unique<PileCounters>(*this);
    suitChoice_ = std::make_unique<SuitChoice>(*this, cards());
    counters_->hide();
    // Keeps the draw pile's number going down during the deal, when the counters are shown without
    // it.
    cards().dealt.connect(own(counters_.get(), &PileCounters::setDeckSize));
    tutorial().symbol = "TutorialScala40";
    timeBar().setScaleX(0);
    for (const Position& position : directions)
        seats().avatarAt(position)->gotoAndStop("parchis");

    actionButton().onTap(own(&Scala40GameScreen::onGoodClicked));
    obj("discard_area").onTap(own([this](PointerEvent& tap) { onClickedDiscardPile(tap.position); }));
    // Listens on the whole screen, so onClickedMeld() has to sort out the taps that hit no laid
    // card.
    gameScreen->onTap(own(&Scala40GameScreen::onClickedMeld));
    suitChoice_->chosen.connect(own([this](const std::string& suit, Point touch) {
        sendPlay("CHOOSE_SUIT", {suit}, touch);
        orderCards();
    }));
}

void Scala40GameScreen::registerCalls(CallTable& calls) {
    RummyGameScreen::registerCalls(calls);
    calls.add("beginDistributionScala40", this, &Scala40GameScreen::beginDistributionScala40);
    calls.add("distributeCardsScala40", this, &Scala40GameScreen::distributeCardsScala40);
    calls.add("moveFirstCardToTrash", this, &Scala40GameScreen::moveFirstCardToTrash);
    calls.add("moveMeldToBoard", this, &Scala40GameScreen::moveMeldToBoard);
    calls.add("moveJokerToHand", this, &Scala40GameScreen::moveJokerToHand);
    calls.add("showChooseSuitDialog", this, &Scala40GameScreen::showChooseSuitDialog);
    calls.add("setSuitReplace", this, &Scala40GameScreen::setSuitReplace);
    calls.add("showOnGoodBaloon", this, &Scala40GameScreen::showOnGoodBaloon);
    calls.add("updateScore", this, &Scala40GameScreen::updateScore, false);
    calls.add("endMatch", this, &Scala40GameScreen::endMatch);
    calls.add("endGameScala40", this, &Scala40GameScreen::endGameScala40);
}

void Scala40GameScreen::languageChanged() {
    RummyGameScreen::languageChanged();
    // The state is unchanged; setting it again fetches the caption in the new language.
    setOpened(opened_);
}

// The deal

void Scala40GameScreen::beginDistributionScala40(const std::vector<Position>& positions, const Map& nicks, bool refresh,
                                                 int maxPoints) {
    maxPoints_ = maxPoints;
    storeNicks(nicks);
    beginHand(positions, refresh);
}

void Scala40GameScreen::onCardsCleared() {
    // The board and lastBoughtCard_ hold on to cards of their own, and would carry them over into
    // the next hand.
    board_->clear();
    suitChoice_->dropAll();
    lastBoughtCard_.reset();
}

void Scala40GameScreen::createDeck(double deckSize, const Ids& discardPile) {
    RummyGameScreen::createDeck(deckSize, discardPile);
    animTimeline.append(tween(DEAL_PAUSE));
    // Queued behind the pause, so the counters do not appear before the deck has had its moment.
    queue([this] { counters_->show(); });
}

void Scala40GameScreen::distributeCardsScala40(int deckSize, const Ids& discardPile, const Map& hands,
                                               const Position& firstPosition, const std::string& topDeckCard,
                                               bool refresh, const Position& currentPlayer, bool buying) {
    createDeck(deckSize, discardPile);
    dealHands(hands, firstPosition, refresh);
    cards().nameDeckTop(topDeckCard);
    // A hand below HAND_SIZE at this point means that cards have been melded already, so the user
    // has opened.
    setOpened(cards().myHand().size() < HAND_SIZE);
    // The turn may come to the user before the other seat's has been shown.
    buying_ = buying || currentPlayer != myPlayerPos;
    animTimeline.append(tween(DEAL_PAUSE));
    // Set now and cleared by a step queued after finishDeal(). In between, showChooseSuitDialog()
    // knows that the turn has yet to be given.
    dealing_ = true;
    finishDeal(currentPlayer, refresh);
    queue([this] { dealing_ = false; });
}

void Scala40GameScreen::moveFirstCardToTrash(const std::string& cardId, const std::string& topDeckCardId) {
    animTimeline.append(tween(DEAL_PAUSE));
    queue(
        [=, this] {
            // The top of the deck is the back of the list. If another card lies there, or none,
            // this throws before anything has moved.
            if (cards().deckList.empty() || cards().deckList.back()->value() != cardId)
                throw std::runtime_error("Invalid top deck card: " + cardId);
            cards().discardList.push_back(cards().removeCardFromDeck(cardId));
            // Comes after the removal, as the id belongs to the card that now lies on top.
            cards().nameDeckTop(topDeckCardId);
            cards().stackDeck(0s);
            cards().stackDiscards(CARD_MOVE);
            rummy::RummyCards::setTopPlayable(cards().deckList, isUsersTurn());
            rummy::RummyCards::setTopPlayable(cards().discardList, isUsersTurn());
            onPilesChanged();
        },
        CARD_MOVE);
}

// Turns and clocks

void Scala40GameScreen::setCurrentPlayer(const Position& position) {
    // Noted at once, ahead of the queued turn, for showChooseSuitDialog() to compare with.
    announcedTurn_ = position;
    // A question still open when a turn is announced is withdrawn, and the hand is put in order
    // once the queue gets there.
    if (suitChoice_->isShowing()) {
        suitChoice_->dropAll();
        queue([this] { orderCards(); });
    }
    RummyGameScreen::setCurrentPlayer(position);
}

void Scala40GameScreen::onTurnChanged(const Position& previous) {
    // The mark on a taken discard lasts for one turn. The exchange also empties the field, so
    // markTakenCard() cannot bring it back.
    if (const auto taken = std::exchange(lastBoughtCard_, nullptr))
        taken->setHighlight3(false);
    board_->highlight(NO_MELD);
    // The seat before may be nobody's, and then it has no panel to turn off.
    if (hasSeat(previous))
        colourPanel(previous, false);
    colourPanel(currentPlayerPosition, true);
    // While another seat plays, buying_ is raised for the user's next turn, which must begin with
    // a draw. onBought() lowers it again.
    if (isUsersTurn())
        counters_->hintDraw();
    else
        buying_ = true;
}

void Scala40GameScreen::currentPlayerStarted(const Position& position, Clip& light) {
    // The ring of the seat before would otherwise go on stepping the new player's light.
    ringTimer_.stop();
    RummyGameScreen::currentPlayerStarted(position, light);
}

void Scala40GameScreen::createOtherPlayersTimer() {
    // Here the ring takes the whole play time.
    const int frames = lights().otherPlayersLight()->totalFrames();
    // One step for each frame: 30 s over 60 frames makes a step of 0.5 s.
    ringTimer_.start(getDefaultPlaytime() / frames, own([this] { playLightTime(); }), frames);
}

void Scala40GameScreen::displayTimer(int milliseconds, Callback<>) {
    // The bar is emptied at once but starts to fill only when the timeline gets there. A negative
    // time counts as 0.
    stopTweens(timeBar());
    timeBar().setScaleX(0);
    const Seconds span = std::chrono::milliseconds(std::max(milliseconds, 0));
    animTimeline.call(own([this, span] { tween(timeBar(), span).scaleX(1).ease(Ease::Linear); }));
}

void Scala40GameScreen::hidePlayTime() {
    stopTweens(timeBar());
    removePlayerLight(myPlayerPos);
}

// Ends whatever runs by itself during a turn: the ring, the lights, the bar and the blinking
// counters.
void Scala40GameScreen::stopClocks() {
    ringTimer_.stop();
    lights().stopTimers();
    stopTweens(timeBar());
    counters_->resetCountColor();
}

// The piles

void Scala40GameScreen::onBought(const Position& position) {
    // Another seat's draw says nothing about whether the user still has to draw.
    if (position != myPlayerPos)
        return;
    buying_ = false;
    counters_->resetCountColor();
}

void Scala40GameScreen::onTookDiscard(Card& card) {
    // The card is remembered only if it takes the hand past HAND_SIZE, which happens to a user who
    // has not melded yet.
    if (cards().isMine(card) && cards().myHand().size() > HAND_SIZE)
        lastBoughtCard_ = ref(card);
}

void Scala40GameScreen::onPilesChanged() {
    counters_->update();
}

void Scala40GameScreen::onClickedDiscardPile(Point touch) {
    // While the user has to draw, an empty discard pile has nothing to give, so the tap is
    // dropped.
    if (gameBegan && !(buying_ && cards().discardList.empty()))
        RummyGameScreen::onClickedDiscardPile(touch);
}

// The user's hand

bool Scala40GameScreen::isHandPlayable() const {
    return !suitChoice_->isShowing();
}

void Scala40GameScreen::markTakenCard() {
    // The mark gives way while the card is selected and returns when it is let go. A card that has
    // left the hand is no longer touched.
    if (lastBoughtCard_ && cards().isMine(*lastBoughtCard_))
        lastBoughtCard_->setHighlight3(!lastBoughtCard_->selected);
}

void Scala40GameScreen::onSelectCard(Card& card) {
    RummyGameScreen::onSelectCard(card);
    markTakenCard();
    // Before the draw the only hint that applies is the one for drawing, and this must not replace
    // it.
    if (!myTurn || buying_)
        return;
    // One selected card could be the discard, so the wait for that hint starts over. With none or
    // several the blinking stops.
    if (card.selected && cards().getMySelectedCardIds().size() == 1)
        counters_->hintDiscard();
    else
        counters_->resetCountColor();
}

void Scala40GameScreen::showMeldsInHand() {
    // The points count the melds found in the hand as it stands. From OPENING_POINTS on, and only
    // in the user's turn, the button pulses.
    const Melds melds = findMelds(rummy::idsOf(cards().myHand()));
    cards().markMelds(melds);
    const int points = totalPoints(melds);
    actionButton().text("pts").setText(std::to_string(points) + " PTS");
    if (myTurn && points >= OPENING_POINTS)
        pulseActionButton(PULSE_SCALE);
}

void Scala40GameScreen::setOpened(bool opened) {
    opened_ = opened;
    TextField& caption = actionButton().text("txt");
    caption.setText(tr(opened ? "scala40_draw" : "scala40_open"));
    // The points are hidden once the user has opened, and the caption moves down into the room
    // they leave.
    caption.setY(opened ? CAPTION_ALONE : CAPTION_ABOVE_POINTS);
    actionButton().text("pts").setVisible(!opened);
}

// Moves the selected cards next to each other, where the first of them was. With A, B, C, D, E in
// hand and B, D, E selected, order becomes A, C and gathered B, D, E, and the hand ends as A, B,
// D, E, C. Cards marked as part of a meld stay where they are.
Ids Scala40GameScreen::putSelectedCardsTogether() {
    Ids order, gathered;
    std::ptrdiff_t first = 0;
    for (const auto& card : cards().myHand()) {
        // Follows the end of order until the first card is gathered, then stays: in the example it
        // stops at 1.
        if (gathered.empty())
            first = std::ssize(order);
        (card->selected && !card->child("cardMeldMark").visible() ? gathered : order).push_back(card->value());
    }
    // Too few cards for a meld leave the hand as it was, and the empty answer tells the caller so.
    if (gathered.size() < rummy::SMALLEST_MELD)
        return {};
    order.insert(order.begin() + first, gathered.begin(), gathered.end());
    cards().arrangeMyHand(order);
    orderCards();
    return gathered;
}

// Plays

Args Scala40GameScreen::playArguments(const char* kind, const Ids& ids) const {
    // A play that concerns no laid meld still carries an index, as the others do.
    return {kind, ids, NO_MELD};
}

void Scala40GameScreen::onPlayAnswered() {
    // Brings back the button that onGoodClicked() hid, provided it is still the user's turn.
    if (myTurn)
        actionButton().show();
}

bool Scala40GameScreen::isOverDiscardPile(const Card& card) const {
    return card.x() < DISCARD_REACH && RummyGameScreen::isOverDiscardPile(card);
}

bool Scala40GameScreen::isOverBoard(const Card& card) const {
    return card.y() < BOARD_REACH && rummy::dropBox(card).intersects(obj("meldsArea").bounds());
}

bool Scala40GameScreen::isOnMeld(Point touch) const {
    return board_->meldAt(touch) != NO_MELD;
}

bool Scala40GameScreen::checkDrag(Card& card, Point touch) {
    const bool plays = RummyGameScreen::checkDrag(card, touch);
    // highlightUnder() leaves the last meld lit when it finds none, so the light has to be put out
    // here once the card is no longer over the board.
    if (plays && dropPlace(card, touch) == DropPlace::Board)
        board_->highlightUnder(card, touch);
    else
        board_->highlight(NO_MELD);
    return plays;
}

bool Scala40GameScreen::goesAfterTarget(const Card& card) const {
    return card.x() >= HAND_END;
}

void Scala40GameScreen::endDrag(Card& card) {
    RummyGameScreen::endDrag(card);
    // Put out only after the base has dealt with the drop, since playOnBoard() takes its meld from
    // the light.
    board_->highlight(NO_MELD);
    markTakenCard();
}

void Scala40GameScreen::playOnBoard(Card& card, Point touch) {
    // The lit meld is the one the user saw as the target, so it decides here and not a new hit
    // test. With none lit this is a new meld.
    playMeldOrInsert(board_->highlighted(), {card.value()}, touch, &card);
}

void Scala40GameScreen::playMeldOrInsert(int index, const Ids& ids, Point touch, Card* moved) {
    // NO_MELD is ruled out first, because ids() would throw for it. Cards that can stand in for a
    // joker of the meld are an exchange; others are added to it.
    const char* kind = index == NO_MELD                         ? "PLAY_MELD"
                       : replacesJoker(board_->ids(index), ids) ? "CHANGE_CARD"
                                                                : "INSERT_IN_MELD";
    requestPlay({kind, ids, index}, touch, moved);
}

void Scala40GameScreen::onClickedBoard(Point touch) {
    // The selection is brought together before the base handles the tap.
    if (myTurn && isUsersTurn())
        putSelectedCardsTogether();
    RummyGameScreen::onClickedBoard(touch);
}

void Scala40GameScreen::onClickedMeld(PointerEvent& tap) {
    const auto* card = dynamic_cast<Card*>(tap.target);
    // A tap on anything but a card gives a null pointer here, and a card that is not on the board
    // gives NO_MELD.
    const int index = card ? board_->indexOf(*card) : NO_MELD;
    // A hand of HAND_SIZE or more means that the user has not opened, and so cannot add to melds
    // yet.
    if (index == NO_MELD || cards().myHand().size() >= HAND_SIZE)
        return;
    if (buying_)
        errorMessage("mustbuy");
    else
        playMeldOrInsert(index, cards().getMySelectedCardIds(), tap.position);
}

void Scala40GameScreen::onGoodClicked(PointerEvent& tap) {
    if (!myTurn || !isUsersTurn())
        return errorMessage("not_your_turn");
    // Hidden until the answer comes, so that a second tap cannot send the same play again.
    actionButton().hide();
    Melds melds = findMelds(rummy::idsOf(cards().myHand()));
    std::size_t marked = 0;
    for (const Ids& meld : melds)
        marked += meld.size();
    // If the melds found fall short of the opening, the user's own selection goes along as one
    // more, even though findMelds() did not find it.
    if (totalPoints(melds) < OPENING_POINTS)
        if (const Ids gathered = putSelectedCardsTogether(); !gathered.empty())
            melds.push_back(gathered);
    // With nothing to lay down the button works like a tap on the board.
    if (melds.empty())
        return onClickedBoard(tap.position);
    // Melds that use up the whole hand would leave no card for the discard.
    if (marked == cards().myHand().size())
        holdBackDiscard(melds);
    requestPlay({"PLAY_MELDS", melds, NO_MELD}, tap.position);
}

// The board

void Scala40GameScreen::moveMeldToBoard(const Position& position, const Melds& melds, int index) {
    // After a refresh the size of the hand tells whether the user has opened.
    if (index == NO_MELD)
        return afterDeal([=, this] { queue([=, this] { board_->show(melds, true, 0s); }); });
    // The board is laid first, which leaves an exchanged joker among the loose cards for
    // moveJokerToHand() to fetch. Only then is the hand closed up.
    queue(
        [=, this] {
            board_->show(melds, false, CARD_MOVE);
            if (!hasSeat(position))
                return;
            // Other seats only close the gap in their hands. What follows is for the user.
            if (position != myPlayerPos)
                return cards().layOutHand(position, CARD_MOVE);
            // A meld laid by the user is what opening means, so the button changes its caption and
            // drops the points.
            setOpened(true);
            orderCards();
            // Nothing is left to choose, unless an exchanged joker is still to come.
            if (cards().myHand().size() == 1 && !board_->hasLooseCard())
                sendPlay(rummy::DISCARDPILE_CLIKED, rummy::idsOf(cards().myHand()), obj("discard").localToGlobal({}));
        },
        CARD_MOVE);
}

void Scala40GameScreen::moveJokerToHand(const Position& position, int meldIndex, const std::string& joker) {
    if (!hasSeat(position))
        return;
    queue(
        [=, this] {
            // The board gives the joker up only once. If it has none by this id, the call does
            // nothing.
            if (const auto card = board_->takeJoker(meldIndex, joker)) {
                // The suit belonged to the joker's place in the old meld, so it is wiped before
                // the card changes hands.
                showJokerSuit(*card, "");
                giveCard(card, position);
            }
        },
        CARD_MOVE);
}

void Scala40GameScreen::showChooseSuitDialog(const Ids& suits, const Ids& meld) {
    afterDeal([=, this] {
        if (!dealing_)
            return suitChoice_->ask(suits, meld);
        // The deal ends by giving the turn, which would take the question away.
        queue([=, this] {
            // Looked at when the deal is over. If another seat's turn has been announced by then,
            // the question is not asked.
            if (announcedTurn_ == myPlayerPos)
                suitChoice_->ask(suits, meld);
        });
    });
}

void Scala40GameScreen::setSuitReplace(const std::string& joker, const std::string& suit) {
    afterDeal([=, this] {
        queue([=, this] {
            // Looked up when the step runs, as the joker may not exist yet when the call arrives.
            if (const auto card = cards().getCard(joker))
                showJokerSuit(*card, suit);
        });
    });
}

void Scala40GameScreen::showOnGoodBaloon(const Position& position, const Value&) {
    queueDeclaration(position, [this, position] {
        showBalloon(position);
        SoundMananger::playSound("OnGoodSound");
    });
}

// Scores and the end

void Scala40GameScreen::colourPanel(const Position& position, bool onTurn) {
    // A seat without a stored total counts as 0. On turn the danger picks the panel's frame; off
    // turn the panel is plain and the danger colours the text, so a danger of 3 takes
    // DANGER_TEXT[2]. The table has four colours, and at() throws for a danger outside 1 to 4.
    const int points = playersPoints_.contains(position) ? playersPoints_.at(position) : 0;
    const int danger = static_cast<int>(dangerOf(points, maxPoints_));
    Clip& panel = obj(position + "_points");
    panel.gotoAndStop(onTurn ? danger : PANEL_OFF_TURN);
    panel.text("points").setColor(onTurn ? ON_TURN_TEXT : DANGER_TEXT.at(static_cast<std::size_t>(danger - 1)));
}

void Scala40GameScreen::updateScore(const Map& playersPoints, bool refresh) {
    // Stored at once, while the step below shows its own copy of the totals, so a later update
    // cannot change what an earlier one displays.
    storePoints(playersPoints);
    // Tied to the game, not the hand: the totals of one hand are those of the next.
    appendStep(STEP, [this, refresh, totals = playersPoints_, game = gamesEnded_] {
        // clearTable() has been called since, and these totals would appear in the next game.
        if (game != gamesEnded_)
            return;
        for (const auto& [position, points] : totals) {
            scoreboard->updatePlayerPointsCacheta(position, points);
            Clip& panel = obj(position + "_points");
            TextField& shown = panel.text("points");
            // A total that did not change keeps its panel's colours as they are, except 0, which
            // is written each time. With a limit of 100, a refresh does not write a total of 120.
            const bool unchanged = shown.text() == std::to_string(points) && points != 0;
            if (!unchanged && !(refresh && points >= maxPoints_)) {
                shown.setText(points);
                colourPanel(position, false);
            }
            panel.show();
        }
        // A total equal to the limit is not yet a loss; only one above it is.
        if (totals.contains(myPlayerPos) && totals.at(myPlayerPos) > maxPoints_)
            errorMessage("youLost", animTimeline);
    });
}

void Scala40GameScreen::endMatch(const Map& playersPoints) {
    // The clocks stop when the timeline gets here, not when the call arrives, so plays still being
    // shown keep theirs.
    appendStep(STEP, [this] {
        stopClocks();
        acknowledgeEndOfHand();
    });
    queue([this] {
        // The two side hands get margins of their own; the one opposite needs none.
        cards().reveal("NORTH", REVEAL_SPREAD);
        cards().reveal("WEST", REVEAL_SPREAD, REVEAL_MARGIN_WEST);
        cards().reveal("EAST", REVEAL_SPREAD, REVEAL_MARGIN_EAST);
    });
    updateScore(playersPoints, false);
}

void Scala40GameScreen::endGameScala40(const Value&, const Map& nicks) {
    storeNicks(nicks);
    // Built for the log line alone.
    Map points;
    for (const auto& [position, total] : playersPoints_)
        points.putValue(position, total);
    QXMESharedController::log("playerByPosition " + nicks.toString() + " points: " + points.toString());
    finishGame();
}

void Scala40GameScreen::clearTable() {
    RummyGameScreen::clearTable();
    // Score updates still queued compare this number with the one they captured, and drop out.
    ++gamesEnded_;
    stopClocks();
    counters_->hide();
    // An empty text equals no total, so the first score of the next game is sure to be written.
    for (const Position& position : directions)
        obj(position + "_points").text("points").setText("");
}

} // namespace kelmora::scala40
