/*
 * Guides a new player through the lobby with numbered cards, each a series of messages. curCard
 * and curMsg hold the position, and the texts looked up under those numbers decide how long a card
 * is and which buttons it offers. Arrows step through the messages until the last one, where
 * choice buttons may take over and pick the next card. Changing cards can also change the lobby's
 * view, so that the card matches what is on screen. Closing the tour is recorded per player in the
 * register.
 */
#include "mobile/graphics/social/network/TutorialCard.h"

#include "mobile/graphics/social/network/FacebookRoomScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Tween.h"

namespace kelmora {
namespace {

constexpr Seconds FADE = 0.3s;
constexpr Seconds BOB = 0.4s;
constexpr double BOB_DISTANCE = 10;
constexpr int BOBS = 5;

std::string endedKey() {
    return "TUTORIAL_" + QXMEUser::currentAlias();
}

/// Empty when the tour has no such text.
std::string tourText(const std::string& key) {
    const ResourceBundle& texts = ResourceBundle::getTutorialMessages();
    // The placeholder "NO HAVS" counts as a missing text, just like an absent key.
    return texts.has(key) && texts.getString(key) != "NO HAVS" ? texts.getString(key) : "";
}

// Card 2, message 3 is looked up as "tutorialc2m3". The first empty number ends the card, so
// messages must be numbered without gaps.
std::string messageText(int card, int message) {
    return tourText("tutorialc" + std::to_string(card) + "m" + std::to_string(message));
}

std::string buttonText(int card, int button) {
    return tourText("buttonc" + std::to_string(card) + "b" + std::to_string(button));
}

} // namespace

bool TutorialCard::hasEnded() {
    return Register::getInstance().getValue(endedKey()).toBool();
}

void TutorialCard::resetCard() {
    curCard = Overview;
    curMsg = 1;
    Register::getInstance().setValue(endedKey(), false);
}

void TutorialCard::setUp() {
    child("close").onTap(own(&TutorialCard::end));
    child("btnPlay.previous").onTap(own([this] { step(-1); }));
    child("btnPlay.next").onTap(own([this] { step(1); }));
    child("tourButton.btn1").onTap(own([this] { choose(true); }));
    child("tourButton.btn2").onTap(own([this] { choose(false); }));
    setAlpha(0);
    open();
}

// Undoes what fadeOut did, so it serves both the first showing and each change of card.
void TutorialCard::open() {
    raise();
    setTouchable(true);
    tween(*this, FADE).alpha(1);
    if (curCard == Overview)
        showIntroduction();
    else
        showMessage();
}

void TutorialCard::showIntroduction() {
    // Tells choose that the buttons now mean "start" or "leave", not the choices of the Overview
    // card. This text is message 0, which step cannot reach.
    introducing_ = true;
    text("txt").setText(messageText(Overview, 0));
    child("arrows").hide();
    showChoices(buttonText(Overview, 0), buttonText(AfterPortal, 1));
}

void TutorialCard::showMessage() {
    TextField& message = text("txt");
    message.setText(messageText(curCard, curMsg));
    message.setAlpha(0);
    tween(message, FADE).alpha(1);
    pointAtSubject();

    // The choice buttons appear only on a card's last message. If that card has no button texts,
    // the arrows stay and "next" leads to the following card.
    const bool last = messageText(curCard, curMsg + 1).empty();
    showChoices(last ? buttonText(curCard, 1) : "", last ? buttonText(curCard, 2) : "");
    // Once the OwnTable card has been read to its end, the second button of AfterPortal leads to
    // Calling instead of showing that card again.
    frame5OK = frame5OK || (last && curCard == OwnTable);
}

/// The art has a frame for each message that points at something, and for each at which the guide changes pose.
void TutorialCard::pointAtSubject() {
    const std::string place = "c" + std::to_string(curCard) + "m" + std::to_string(curMsg);
    Clip& arrows = child("arrows");
    arrows.setVisible(arrows.hasLabel(place));
    stopTweens(arrows);
    arrows.setY(BOB_DISTANCE);
    tween(arrows, BOB).y(0).repeat(BOBS, true);
    // A part without a label for this message keeps its present frame, so a pose lasts until the
    // next labelled message.
    for (Clip* part : {&arrows, &child("zelador")})
        if (part->hasLabel(place))
            part->gotoAndStop(place);
}

// An empty first text means no choice: the arrows and the choice buttons are never shown together.
void TutorialCard::showChoices(const std::string& first, const std::string& second) {
    Clip& bar = child("tourButton");
    bar.setVisible(!first.empty());
    bar.text("btn1.label").setText(QXStringUtils::toUpperCase(first));
    bar.text("btn2.label").setText(QXStringUtils::toUpperCase(second));
    bar.child("btn2").setVisible(!second.empty());
    child("btnPlay").setVisible(first.empty());
}

void TutorialCard::step(int by) {
    if (curMsg + by < 1)
        return;
    // Stepping past the last message opens the next card at message 1. Farewell is the upper
    // limit, so stepping on from there starts it over.
    if (messageText(curCard, curMsg + by).empty())
        return changeCard(static_cast<Card>(std::min<int>(curCard + 1, Farewell)));
    curMsg += by;
    showMessage();
}

void TutorialCard::choose(bool first) {
    // The exchange clears the flag, so the next press is read as a choice of the current card.
    if (std::exchange(introducing_, false))
        return first ? showMessage() : end();
    switch (curCard) {
    // Remembers the route for the OwnTable card. A player who goes there directly is offered
    // Tables by its second button, while one who saw Tables first goes on to Calling.
    case Overview: cameFromFrame2_ = !first; return changeCard(first ? Tables : OwnTable);
    case AfterPortal: return changeCard(first ? Farewell : frame5OK ? Calling : OwnTable);
    case OwnTable: return changeCard(first ? Farewell : cameFromFrame2_ ? Tables : Calling);
    default: return end();
    }
}

void TutorialCard::changeCard(Card card) {
    curCard = card;
    curMsg = 1;
    // This call replaces the lobby, so the card neither fades nor reopens here. The OwnTable view
    // is shown within the same lobby, and there the card continues below.
    if (card == Tables && FacebookRoomScreen::selectedFrame != FacebookRoomScreen::PortalRoom)
        return lobby_.initKelmoraFrame();
    if ((card == OwnTable || card == Calling) && FacebookRoomScreen::selectedFrame != FacebookRoomScreen::OwnTable)
        lobby_.initFacebookFrame();
    // The new text is set by open after the fade, while the card is invisible.
    fadeOut(own(&TutorialCard::open));
}

void TutorialCard::fadeOut(Callback<> then) {
    // Blocks taps during the fade, which could otherwise change the card a second time.
    setTouchable(false);
    stopTweens(*this);
    tween(*this, FADE).alpha(0).onEnd(std::move(then));
}

bool TutorialCard::goBack() {
    end();
    return true;
}

void TutorialCard::end() {
    // Stored before the fade, so the tour counts as ended even if the card goes away before the
    // animation finishes.
    Register::getInstance().setValue(endedKey(), true);
    fadeOut(own([this] { removeFromParent(); }));
}

} // namespace kelmora
