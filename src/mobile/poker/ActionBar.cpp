/*
 * Turns taps on the poker buttons and on the boxes that choose in advance into messages to the
 * table. On the user's betting turn a button sends its action at once. On another seat's turn a
 * box only arms a choice, which startOwnTurn sends when the turn arrives. Sending locks the bar
 * before the message goes out. Controls that lie on the same spot share a Place, which drops a tap
 * that comes just after the price rose. What is visible and what it costs is worked out again from
 * the flags in redraw.
 */
#include "mobile/poker/ActionBar.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/Scheduler.h"

namespace kelmora::poker {

namespace {

constexpr Color CAPTION = 0xFFFFFF;
constexpr Color ALL_IN_CAPTION = 0xFCF064;
constexpr double DIMMED = 0.45;
// An action fired by a box has no touch position, so its loading icon goes to one of these fixed
// points.
constexpr Point BUSY_AT_FOLD{45, 550};
constexpr Point BUSY_AT_CALL{185, 550};
constexpr Instant READING_TIME = 500ms;

std::string plus(Chips amount) {
    return "+" + std::to_string(amount);
}

} // namespace

ActionBar::ActionBar(GameScreen& table, const PokerSeats& seats, PokerCards& cards, const PokerPot& pot)
    : PokerPart(table), slider(table, seats), cards_(cards), pot_(pot) {
    wireButton(
        "button_run", [this](Point at) { play("RUN", 0, at); }, &foldPlace_);
    wireButton(
        "button_check", [this](Point at) { play("CHECK", 0, at); }, &callPlace_);
    wireButton(
        "button_call", [this](Point at) { play("CALL", 0, at); }, &callPlace_);
    wireButton(
        "button_raise", [this](Point at) { play("RAISE", slider.amount(), at); }, &raisePlace_);
    wireButton("button_change", [this](Point at) { sendChange(at); });
    wireButton("button_see_cards", [this](Point) {
        showSeeCards(false);
        cards_.showLostCards();
    });
    wireBox("checkbox_run", Box::Fold, foldPlace_);
    wireBox("checkbox_call", Box::Call, callPlace_);

    slider.changed.connect(own(&ActionBar::redraw));
    cards_.selectionChanged.connect(own(&ActionBar::redraw));
    // A card dealt to any seat emits this, so the user's own cards are checked. The boxes only
    // become due here; startOthersTurn puts them up.
    cards_.cardDealt.connect(own([this] {
        if (!cards_.amIEnabled())
            return;
        boxesInForce_ = true;
        redraw();
    }));
    redraw();
}

// Only a rise restarts the reading time. Going from 20 to 50 stamps the clock; going back to 20,
// or to 50 again, leaves the old stamp, so a redraw at the same price does not hold up a tap.
void ActionBar::Place::setPrice(Chips price) {
    if (std::exchange(price_, price) < price)
        raisedAt_ = Scheduler::getInstance().now();
}

bool ActionBar::Place::isRead() const {
    return Scheduler::getInstance().now() - raisedAt_ >= READING_TIME;
}

// The action runs on release, and only if the finger came down on this button and has not left it
// since. Drawing the button disabled clears pressed_, so a press held through a lock does nothing
// when it ends.
void ActionBar::wireButton(const char* name, std::function<void(Point)> action, const Place* place) {
    Clip& button = table_.obj(name);
    const auto letGo = [this, &button] {
        if (pressed_ != &button)
            return false;
        pressed_ = nullptr;
        if (button.currentLabel() != "pressed")
            return false;
        button.gotoAndStop("on");
        return true;
    };
    button.setHandCursor(true);
    button.onPress(own([this, &button] {
        pressed_ = &button;
        button.gotoAndStop("pressed");
        SoundMananger::playSound("PokerToqueSound");
    }));
    button.on(Pointer::Leave, own(letGo));
    button.onRelease(own([letGo, action = std::move(action), place](PointerEvent& release) {
        // letGo comes first: the button must return to its normal frame even when the price is too
        // new for the tap to count.
        if (letGo() && (!place || place->isRead()))
            action(release.position);
    }));
}

void ActionBar::wireBox(const char* name, Box box, const Place& place) {
    Clip& clip = table_.obj(name);
    clip.setHandCursor(true);
    clip.onPress(own([this, &clip] {
        pressed_ = &clip;
        SoundMananger::playSound("PokerToqueSound");
    }));
    clip.on(Pointer::Leave, own([this] { pressed_ = nullptr; }));
    clip.onRelease(own([this, &clip, box, &place] {
        // pressed_ is cleared whatever the outcome. On the user's own turn a choice would come too
        // late, since fireArmedBox has already run.
        if (std::exchange(pressed_, nullptr) != &clip || table_.myTurn)
            return;
        // To take a choice back costs nothing.
        if (armed_ != box && !place.isRead())
            return;
        armed_ = armed_ == box ? Box::None : box;
        redraw();
    }));
}

void ActionBar::play(const char* action, Chips amount, Point busyAt) {
    table_.showLoadingIcon(busyAt);
    enableBottomBar(false);
    table_.propagateMethod("onPlayMobile", {action, static_cast<int>(amount)});
}

void ActionBar::sendChange(Point busyAt) {
    table_.showLoadingIcon(busyAt);
    enableBottomBar(false);
    cards_.setCardsSelectable(false);
    const CardIds ids = cards_.selectedIds();
    table_.propagateMethod("onChangeMobile", {Value(Value::List(ids.begin(), ids.end()))});
}

// The all-in lock yields to the exchange: with allInMode set, the bar can be enabled in exchange
// mode only. That mode leaves myTurn alone, because it is no turn to bet.
void ActionBar::enableBottomBar(bool on) {
    enabled_ = on && (exchangeMode_ || !allInMode);
    if (!exchangeMode_)
        table_.myTurn = enabled_;
    const bool betting = enabled_ && !exchangeMode_;
    if (betting)
        withdrawBoxes();
    // In hold'em the slider also needs a table without a fixed limit and room to raise: with 300
    // in cash and 300 on the slider, there is nothing left to drag.
    slider.enableSlider(betting && (!isTexas() || (maxBet <= 0 && slider.amount() < slider.cash())));
    redraw();
}

void ActionBar::updateBetButtons() {
    if (!exchangeMode_) {
        offer_ = slider.range();
        callIsAllIn_ = offer_.callIsAllIn(slider.cash());
        boxesShown_ = false;
        if (callIsAllIn_ || offer_.callReachesCap())
            slider.enableSlider(false);
    }
    redraw();
}

void ActionBar::setExchangeMode(bool on) {
    // A turn to bet is not a turn to exchange, nor the other way round.
    if (std::exchange(exchangeMode_, on) != on)
        enableBottomBar(false);
}

void ActionBar::showSeeCards(bool shown) {
    Clip& button = table_.obj("button_see_cards");
    button.text("texto").setText(tr("seeCards"));
    button.setVisible(shown);
}

void ActionBar::offerBoxes() {
    if (exchangeMode_)
        return;
    if (allInMode || !cards_.amIEnabled())
        return withdrawBoxes();
    boxesInForce_ = boxesShown_ = foldHidden_ = true;
    redraw();
}

void ActionBar::withdrawBoxes() {
    boxesInForce_ = boxesShown_ = foldHidden_ = false;
    armed_ = Box::None;
    redraw();
}

void ActionBar::disarmCallBox() {
    if (armed_ == Box::Call)
        armed_ = Box::None;
}

// Suppose the box showed 50 and offer_ still held 0. The first redraw with buttons would drop
// callPlace_ to 0, and the next one would raise it to 50 and restart the reading time.
void ActionBar::startOwnTurn() {
    slider.resetBetSlider();
    table_.propagateMethod("startCurrentPlayerTimer");
    // Before the buttons take the boxes' place, so that a price that stays the same does not seem to change.
    if (!exchangeMode_)
        offer_ = slider.range();
    if (!fireArmedBox())
        enableBottomBar(true);
    updateBetButtons();
}

void ActionBar::startOthersTurn() {
    if (boxesInForce_)
        offerBoxes();
    enableBottomBar(false);
}

Chips ActionBar::toCall() const {
    return pot_.toCall(OWN_SEAT);
}

// The choice is cleared as it is read, so it fires at most once, and an exchange turn discards it.
// With nothing to call even the fold box checks; with 40 to call it folds.
bool ActionBar::fireArmedBox() {
    const Box box = std::exchange(armed_, Box::None);
    if (box == Box::None || exchangeMode_)
        return false;
    if (toCall() == 0)
        play("CHECK", 0, BUSY_AT_CALL);
    else if (box == Box::Fold)
        play("RUN", 0, BUSY_AT_FOLD);
    else
        play("CALL", 0, BUSY_AT_CALL);
    return true;
}

// The exchange button, the boxes and the betting buttons exclude one another, in that order of
// precedence. The prices follow the same flags, or a tap would be judged by a price that is not on
// screen.
void ActionBar::redraw() {
    const bool buttons = !exchangeMode_ && !boxesShown_;
    const bool raiseIsAllIn = slider.amount() > 0 && slider.amount() == slider.cash();
    drawButton("button_run", tr("run"), buttons && !foldHidden_);
    drawButton("button_check", tr("check"), buttons && offer_.callValue <= 0);
    drawButton("button_call", tr("call"), buttons && offer_.callValue > 0, callIsAllIn_);
    drawButton("button_raise", tr("raise"), buttons && !callIsAllIn_ && !offer_.callReachesCap(), raiseIsAllIn);
    drawButton("button_change", tr("change"), exchangeMode_);
    table_.obj<TextField>("button_call.value").setText(plus(offer_.callValue));
    table_.obj<TextField>("button_raise.value").setText(plus(slider.amount()));
    table_.obj<TextField>("button_change.value").setText(static_cast<int>(cards_.selectedIds().size()));

    const bool check = toCall() == 0;
    // The fold box gives up nothing while there is nothing to call; the button gives up the hand.
    foldPlace_.setPrice(boxesShown_ && check ? 0 : 1);
    callPlace_.setPrice(boxesShown_ ? toCall() : offer_.callValue);
    // The exchange, which lies across it, is free.
    raisePlace_.setPrice(exchangeMode_ ? 0 : 1);
    drawBox("checkbox_run", Box::Fold, check ? tr("check") + " /\n" + tr("run") : tr("run"));
    drawBox("checkbox_call", Box::Call, tr(check ? "check" : "call"));
    table_.obj<TextField>("checkbox_call.value1").setText(check ? "" : plus(toCall()));
}

void ActionBar::drawButton(const char* name, const std::string& caption, bool shown, bool allIn) {
    Clip& button = table_.obj(name);
    button.setVisible(shown);
    button.setTouchable(enabled_);
    button.gotoAndStop(!enabled_ ? "off" : pressed_ == &button ? "pressed" : "on");
    button.text("texto").setText(allIn ? tr("allIn") : caption);
    button.text("texto").setColor(allIn && enabled_ ? ALL_IN_CAPTION : CAPTION);
    for (const char* part : {"texto", "value"})
        if (auto* text = button.find<TextField>(part))
            text->setAlpha(enabled_ ? 1 : DIMMED);
    if (!enabled_ && pressed_ == &button)
        pressed_ = nullptr;
}

void ActionBar::drawBox(const char* name, Box box, const std::string& caption) {
    Clip& clip = table_.obj(name);
    clip.setVisible(boxesShown_ && !exchangeMode_);
    clip.gotoAndStop(armed_ == box ? "pressed" : "on");
    clip.text("texto").setText(caption);
}

} // namespace kelmora::poker
