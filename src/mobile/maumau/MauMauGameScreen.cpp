/*
 * Turns the server's named calls into changes on the Mau-Mau table and sends the user's plays
 * back. registerCalls binds each name to this class or to one of its parts, which share
 * animTimeline so that their animations follow one another. State such as the turn changes at
 * once, while movement is queued. The result_ field tracks a finished match whose end screen is
 * still due or up, because the next deal may arrive before that screen closes.
 */
#include "mobile/maumau/MauMauGameScreen.h"

#include "mobile/game/SeatLetters.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/maumau/MauMauEndScreen.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::maumau {
namespace {

constexpr Seconds CHAIR_DELAY = 1s;
constexpr Seconds CHAIR_SLIDE = 0.5s;
constexpr Seconds MESSAGE_FADE = 0.5s;
constexpr Seconds END_DELAY = 2s;
constexpr Seconds END_FADE = 1s;
constexpr Seconds ZOOM_OUT = 0.8s;
constexpr double WAITING_VOLUME = 0.4;
constexpr auto TURN_VIBRATION = 300ms;

} // namespace

// The parts are members of MauMauGameScreen and are built before its constructor body runs.
// Binding animTimeline is possible here because it belongs to the GameScreen base, which is
// complete by then.
Part::Part(MauMauGameScreen& game) : GamePart(game), timeline_(game.animTimeline) {}

MauMauGameScreen::MauMauGameScreen(const TableSetup& setup) : GameScreen(setup) {
    directions = {"A", "B", "C", "D", "E", "F", "G", "H"};
    myPlayerPos = MY_SEAT;
    traits.crownsUser = false;
    traits.picturesByNick = true;
    traits.listsExtraArgs = true;
    traits.lightsRunDown = false;
}

// The order matters. Piles puts its draw pile into the layer that Hands owns, so hands come first.
// The call to initScreen resets the buttons, turns and effects, so it follows their set-up, and it
// clears the timeline, so the chairs' slides are appended after it.
void MauMauGameScreen::setUp() {
    GameScreen::setUp();
    hands.setUp();
    piles.setUp();
    buttons.setUp();
    effects.setUp();
    initScreen();
    for (const char* name : {"table", "discard"})
        obj(name).onTap(own(&MauMauGameScreen::onPlayCard));
    slideChairsIn();
}

void MauMauGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    registerCardCalls(calls);
    // The size came with the opening call, and the chairs are in by now.
    calls.ignore({"setTableSize"});
    calls.add("initScreen", this, &MauMauGameScreen::initScreen);
    calls.add(
        "beginDistribution2", [this](bool /*refresh*/) { beginDistribution(); }, false);
    calls.add("showMauMauPlayTime", &turns, &Turns::showMauMauPlayTime);
    calls.add("pass", [this] {
        turns.onPlayOrPass();
        animTimeline.call(sound("SoundPass"));
    });

    calls.add("showButtons", &buttons, &Buttons::showButtons);
    calls.add("setPassButtonVisible", [this](bool on) { buttons.queueEnabled(Buttons::PASS, on); });
    calls.add("setDedurateButtonVisible", [this](bool on) { buttons.queueEnabled(Buttons::ACCUSE, on); });
    calls.add("setSortButtonVisible", [this](const Position&, bool on) { buttons.queueEnabled(Buttons::SORT, on); });
    // The call names a seat, and a change for another player must leave the user's button alone.
    calls.add("setMauMauButtonVisible", [this](const Position& seat, bool on) {
        if (seat == MY_SEAT)
            buttons.queueEnabled(Buttons::MAU_MAU, on);
    });

    calls.add("chooseSuit", &effects, &Effects::chooseSuit);
    calls.add("showChosenSuit", &effects, &Effects::showChosenSuit);
    calls.add("showMaumau", &effects, &Effects::showMaumau);
    calls.add("showAnimation7", [this](const Position&, int combo) { effects.showAnimation7(combo); });
    calls.add("showAcusate", [this](const Position& accused, const Position& accuser, const std::string& alias) {
        effects.showAcusate(accused, accuser, !alias.empty());
        turns.onAccusation(!alias.empty());
    });
    calls.add(
        "refreshOrientation", [this](int direction, bool refresh) { effects.showDirection(direction == 1, refresh); },
        true);

    calls.add("mustPayPunishment", &turns, &Turns::mustPayPunishment);
    calls.add("showPunishmentMessage", this, &MauMauGameScreen::showPunishmentMessage);
    calls.add("hidePunishmentMessage", this, &MauMauGameScreen::hidePunishmentMessage);
    calls.add("punishmentComplete", [this] { hideErrorMessage(); });

    calls.add("endMatch", [this](const Map& points) {
        // The result is marked now rather than when the end screen appears. A deal arriving during
        // the END_DELAY wait then finds Pending and knows that it is overtaking the old match.
        result_ = Result::Pending;
        animTimeline.call(own([this, points] { endMatchMauMau(points); }), END_DELAY);
    });
    calls.add("endMatchMauMau", this, &MauMauGameScreen::endMatchMauMau);
    calls.add("onGameEnded", this, &MauMauGameScreen::onGameEnded);
}

void MauMauGameScreen::registerCardCalls(CallTable& calls) {
    calls.add("createDeck", &piles, &Piles::setDeckSize);
    calls.add("resetDeckSize", &piles, &Piles::setDeckSize);
    calls.add("updateTopCard", &piles, &Piles::updateTopCard, false);
    calls.add(
        "distributeMauMau",
        [this](const Position& seat, const std::string& id, const Value& /*deckSize*/, const CardIds& hand,
               const std::string& topCard, bool refresh) {
            hands.deal(seat, id, hand, refresh);
            // A restored card had left the pile before it was counted.
            refresh ? piles.updateTopCard(topCard, true) : piles.takeTopCard(topCard);
        },
        false);
    calls.add("boughtFromDrawDeck", &hands, &Hands::boughtFromDrawDeck);
    calls.add("handSorted", &buttons, &Buttons::handSorted);
    calls.add(
        "adjustCardsOnHand",
        [this](const Position& seat, const CardIds& hand, bool /*sorted*/, const Value& /*moves*/, bool refresh) {
            // Hands::layOut just builds the moves, so they have to be appended here to run in
            // turn.
            animTimeline.append(hands.layOut(seat, hand, refresh));
        },
        false, Value(), false);
    calls.add("sortCardLayers", [this](const Position&, const CardIds& hand) { hands.sortCardLayers(hand); });
    calls.add("removeCardHighlights", &hands, &Hands::removeCardHighlights);
    calls.add("clearCards", this, &MauMauGameScreen::clearCards);

    calls.add("discardCard", this, &MauMauGameScreen::discardCard);
    calls.add("moveCardFromDeckToDiscard", &piles, &Piles::moveCardFromDeckToDiscard);
    calls.add("createCardOnDiscard", &piles, &Piles::createCardOnDiscard);
    calls.add("resetGraphicDiscard", &piles, &Piles::resetGraphicDiscard);
    calls.add("onMoveLastCardToTemp", &piles, &Piles::onMoveLastCardToTemp);
    calls.add("onFaceDownDiscardPile", &piles, &Piles::onFaceDownDiscardPile);
    calls.add("onDiscardToDeck", &piles, &Piles::onDiscardToDeck);
    calls.add("moveLastCardToDiscardPile", &piles, &Piles::moveLastCardToDiscardPile);
}

// Slides in a chair for each seat in use. The table size is taken from the first extra argument,
// except at a tournament table or when there is no such argument; then 0 is passed to
// seatLettersInUse. The slides share one delay and go into the timeline as a single group.
void MauMauGameScreen::slideChairsIn() {
    const bool sized = roomType != "TORNEIO" && extraArgs.isList() && extraArgs.size() > 0;
    std::vector<Tween> slides;
    for (const char letter : seatLettersInUse(sized ? extraArgs.at(0).toInt() : 0, playerId)) {
        const Position seat(1, letter);
        slides.push_back(tween(obj("chair_hide_" + seat), CHAIR_SLIDE)
                             .to(obj("chair_show_" + seat).position())
                             .ease(Ease::Linear)
                             .delay(CHAIR_DELAY)
                             .onStart(sound("ChairInSound")));
    }
    animTimeline.append(slides);
}

// Brings the table back to its state between matches, apart from the cards, which clearCards
// removes. The timeline is emptied first so that steps still queued from the old match cannot act
// on the reset table.
void MauMauGameScreen::initScreen() {
    animTimeline.clear();
    dismiss(endScreen_);
    result_ = Result::None;
    resetPlay();
}

// Holds the part of the reset that is also needed when a new deal overtakes the end screen. It
// therefore leaves the timeline, the end screen and result_ alone.
void MauMauGameScreen::resetPlay() {
    hideErrorMessage();
    obj("discard").hide();
    buttons.hide();
    turns.reset();
    effects.reset();
    currentPlayerPosition.clear();
    myTurn = false;
}

void MauMauGameScreen::clearCards() {
    hands.clear();
    piles.clear();
}

void MauMauGameScreen::enterPlayer(const Position& seat, const std::string& nick, const std::string& avatar) {
    if (!hasSeat(seat))
        return;
    GameScreen::enterPlayer(seat, nick, avatar);
    obj("name_" + seat).text("label").setText(nick);
    obj("name_" + seat).show();
}

void MauMauGameScreen::hideHand(const Position& seat) {
    if (!hasSeat(seat))
        return;
    GameScreen::hideHand(seat);
    obj("name_" + seat).hide();
    // The invitation is offered for an emptied seat just while no match is running.
    if (!gameBegan)
        showFacebookButton();
}

void MauMauGameScreen::beginDistribution() {
    // The old match's onGameEnded will skip its own reset once it is overtaken, so the play state
    // is reset here instead. The timeline is not cleared, and a queued end screen still appears
    // over the new deal.
    if (result_ == Result::Pending) {
        result_ = Result::Overtaken;
        resetPlay();
    }
    GameScreen::beginDistribution();
    hands.clear();
    piles.resetGraphicDiscard("");
    piles.updateTopCard("");
    turns.reset();
    // This has to follow resetPlay, which hides the discard area.
    obj("discard").show();
    animTimeline.append(zoomTableIn());
}

void MauMauGameScreen::setCurrentPlayer(const Position& seat) {
    if (!hasSeat(seat))
        return;
    announceTurn(seat);
    currentPlayerPosition = seat;
    // This method does not set myTurn itself, so the flag is read after giveTurn has run.
    giveTurn(seat);
    if (myTurn) {
        vibrate(TURN_VIBRATION);
        SoundMananger::playSound("MyTurnSound");
    }
    buttons.queueEnabled(Buttons::SORT, myTurn);
}

// Asks the server to play the selected card when the user taps the table or the discard pile.
// Nothing moves yet: the server's discardCard call moves the card and takes the loading icon away.
// A tap is ignored outside the user's turn, while a suit is being chosen, or with no card
// selected.
void MauMauGameScreen::onPlayCard(PointerEvent& tap) {
    if (!gameBegan || !myTurn || effects.showingSuitButtons() || !hands.selected())
        return;
    showLoadingIcon(tap.position);
    propagateMethod("onPlayMobile", {"normal", hands.selected()->value()});
}

// Carries out a play that the server has accepted. `hand` holds the cards left after it, so the
// card is released before the rest are laid out to close the gap. An empty hand means the last
// card went down, and its rank then has no effect.
void MauMauGameScreen::discardCard(const Position& seat, const std::string& id, const CardIds& hand, int direction,
                                   int pileSize) {
    if (!hasSeat(seat))
        return;
    hideLoadingIcon();
    turns.onPlayOrPass();
    hands.removeCardHighlights();
    hands.release(seat, id);
    if (const CardRef card = hands.getCard(id))
        piles.moveCardToDiscard(seat, card, hand, std::max(pileSize, 1) - 1, direction);
    animTimeline.append(hands.layOut(seat, hand));
    if (hand.empty())
        return;
    turns.onEffect(rankOf(id), seat);
    if (rankOf(id) == Rank::Jack && seat != MY_SEAT)
        effects.showJack();
}

void MauMauGameScreen::showPunishmentMessage(const Position& seat) {
    showErrorMessageVisible(
        seat == MY_SEAT ? tr("maumauPunishment") : tr("maumauPlayerPunishment", getNickByPosition(seat)), 1);
}

void MauMauGameScreen::hidePunishmentMessage() {
    // This fade is not appended to the timeline, so it does not wait behind queued card moves.
    if (errorMsg->visible())
        tween(*errorMsg, MESSAGE_FADE).alpha(0);
}

// Puts up the end screen, whether called directly by the server or by the delayed step that
// endMatch queued. An Overtaken result must survive, so just None is changed to Pending. The
// screen starts transparent at the bottom of the GUI layer and fades in.
void MauMauGameScreen::endMatchMauMau(const Map& points) {
    if (result_ == Result::None)
        result_ = Result::Pending;
    dismiss(endScreen_);
    endScreen_ = make<MauMauEndScreen>(points, *this);
    guiLayer->addChildAt(endScreen_, 0).setAlpha(0);
    endScreen_->showInfo();
    animTimeline.append(tween(*endScreen_, END_FADE).alpha(1));
    // The result is checked when this step runs, not when it is queued. If a new deal has come in
    // meanwhile, clearing would remove the new match's cards.
    const auto settle = [this] {
        if (result_ == Result::Overtaken)
            return;
        SoundMananger::playLoop("EndGameMusic");
        clearCards();
    };
    animTimeline.call(own(settle), END_FADE);
}

void MauMauGameScreen::onGameEnded() {
    // Both paths leave result_ at None. After an overtaking deal the table already belongs to the
    // next match, so the end screen goes, the server is told, and the reset and zoom below are
    // skipped.
    if (std::exchange(result_, Result::None) == Result::Overtaken) {
        dismiss(endScreen_);
        return propagateMethod("onEndGame");
    }
    initScreen();
    clearCards();
    goTo(obj("table"), "table_small", ZOOM_OUT).onEnd(sound("ZoomOutSound")).onEnd(own([this] {
        // A match may begin during the zoom, so gameBegan is read at its end.
        if (!gameBegan)
            SoundMananger::playLoop("StartGameMusic", WAITING_VOLUME);
    }));
    GameScreen::onGameEnded();
}

} // namespace kelmora::maumau
