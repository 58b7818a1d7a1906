/*
 * Runs the wait before a game: logo and text with moving dots, then one button whose meaning
 * changes from offering bots to starting the game. Its tap action is held in one slot that is
 * emptied before a new question is put, so an old answer cannot serve a new question. The start
 * button fades in through the table's timeline and takes taps once the fade is over. Confirming,
 * by tap or by timeout, ends in begin, which tells the table.
 */
#include "mobile/graphics/table/TableStart.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

// The button's frames, as passed to gotoAndStop; showToOwner also reads the frame to tell whether
// there is a bar to run.
enum ButtonFace { BOTS = 1, START };

constexpr Seconds DOT_INTERVAL = 800ms;
constexpr Seconds BUTTON_FADE = 0.5s;
constexpr Seconds CONFIRMATION_TIME = 10s;
constexpr Seconds OWNER_WAIT = 60s;
/// From the middle of the felt up to the middle of the logo.
constexpr double LOGO_RISE = 100;

} // namespace

TableStart::TableStart(GameScreen& table) : TablePart(table), button_(makeClip("CompleteWithBotsButton")) {
    button_->setName("botsButton");
    button_->setHandCursor(true);
    button_->hide();
}

void TableStart::showWaiting() {
    const std::optional<Point>& lonePlace = table_.traits.loneWaitingText;
    waitingText_ = makeClip("WaitingForPlayersText");
    waitingText_->setName("waitingText");
    waitingText_->setTouchable(false);
    // Hidden rather than left out, so that keepStripClear, which tests the pointer, still counts
    // the table as waiting.
    waitingText_->setVisible(table_.roomType != "TREINO");
    if (lonePlace) {
        waitingText_->setPosition(*lonePlace);
    } else {
        logo_ = table_.getGameLogo();
        logo_->setName("gameLogo");
        logo_->setTouchable(false);
        const double width = table_.traits.logoWidth;
        logo_->setScale(width / logo_->localBounds().width);
        const Point felt = table_.obj("table").position();
        // With the felt at (480, 320) and a logo 200 wide and 80 high, the logo goes to (380,
        // 180). Its middle is then at y 220, 100 above the felt's, and the text lands at (360,
        // 265).
        logo_->setPosition(felt.x - width / 2, felt.y - logo_->height() / 2 - LOGO_RISE);
        table_.gameScreen->addChild(logo_);
        waitingText_->setPosition(logo_->x() - 20, logo_->y() + logo_->height() + 5);
    }
    table_.gameScreen->addChild(waitingText_);

    TextField& label = waitingText_->text("text");
    const char* key = lonePlace ? "waitingPlayers" : "waitingOtherPlayers";
    label.setText(tr(key));
    // The language may change while the table waits.
    dotsTimer_.start(DOT_INTERVAL, own([&label, key, dots = std::make_shared<std::string>()] {
                         *dots = GameScreen::addLittleDots(*dots);
                         // The string is shared so that each tick goes on from the dots of the
                         // last one.
                         label.setText(tr(key) + *dots);
                     }));
}

void TableStart::removeWaiting() {
    // The timer's step refers to the label inside waitingText_, so it has to stop before that clip
    // is let go.
    dotsTimer_.stop();
    dismiss(logo_);
    dismiss(waitingText_);
    retireButton();
    if (const auto home = std::exchange(stripHome_, std::nullopt))
        table_.guiLayer->child("errorMessage").setPosition(*home);
}

void TableStart::keepStripClear() {
    const Clip* place = table_.getObj("waiting_message_place");
    if (!place || !(waitingText_ || button_->visible()))
        return;
    Clip& strip = table_.guiLayer->child("errorMessage");
    // Only the first call notes the home. A later one would find the strip already moved and take
    // that place for its home.
    stripHome_ = stripHome_.value_or(strip.position());
    strip.setPosition(place->position());
}

void TableStart::dress(std::string_view labelKey) {
    button_->text("text").setText(tr(labelKey));
    if (Clip* picture = button_->find("robot"))
        picture->gotoAndStop(labelKey == "initMatch" ? "start" : "bots");
    table_.addBotsButton(*button_);
}

void TableStart::setAction(Callback<> action) {
    // Follows the action, but prepareOwnersButton sets it with no action at all, so it does not
    // prove that a tap is handled.
    hasUse_ = static_cast<bool>(action);
    button_->off(Pointer::Tap);
    if (action)
        button_->onTap(own([this, action](PointerEvent& tap) {
            // The felt beneath has taps of its own.
            tap.stopPropagation();
            // Emptied first, so that a second tap does nothing and an action that sets a new one
            // does not have it wiped.
            setAction({});
            action();
        }));
}

// Without this, a confirmation timer left from an earlier question could begin the game under the
// new one.
void TableStart::endQuestion() {
    setAction({});
    stopTweens(*button_);
    confirmationTimer_.stop();
}

void TableStart::offerBots() {
    endQuestion();
    setAction(own([this] { table_.onBeginWithBots(); }));
    button_->gotoAndStop(BOTS);
    dress("completeWithBots");
    button_->show();
    button_->setAlpha(0);
    tween(*button_, BUTTON_FADE).alpha(1);
    if (table_.autoBot)
        table_.onBeginWithBots();
}

void TableStart::retireButton() {
    setAction({});
    button_->hide();
}

void TableStart::fadeInStartButton(Callback<> onShown) {
    // The start takes the place of the offer of bots, also where that is a dialog.
    table_.hideBotsButton();
    endQuestion();
    button_->setAlpha(0);
    button_->show();
    dress("initMatch");
    // The fade waits its turn behind what the timeline already holds, and the button has no tap
    // action until onShown sets one.
    startFade_ = table_.animTimeline.append(tween(*button_, BUTTON_FADE).alpha(1).delay(0.1s));
    startFade_.onEnd(own([this, onShown] {
        // Before the game begins the button is shown even if something hid it during the fade.
        // Once it has begun, a hidden button stays hidden.
        button_->setVisible(!table_.gameBegan || button_->visible());
        table_.addBotsButton(*button_);
        onShown();
    }));
}

void TableStart::askConfirmation() {
    if (table_.autoBot)
        return begin();
    fadeInStartButton(own([this] {
        // Started after the fade, so the user gets the full 10 seconds with a button that works.
        confirmationTimer_.startOnce(CONFIRMATION_TIME, own(&TableStart::begin));
        setAction(own(&TableStart::begin));
    }));
}

// Unlike askConfirmation this sets no timer: the table waits until the user taps.
void TableStart::askPayment(Callback<> onTap) {
    if (table_.autoBot)
        return begin();
    button_->gotoAndStop(START);
    button_->child("bar").hide();
    fadeInStartButton(own([this, onTap] { setAction(onTap); }));
}

void TableStart::begin() {
    // After a tap at 4 seconds the timer still has 6 to run and would begin the game a second
    // time.
    confirmationTimer_.stop();
    retireButton();
    SoundMananger::playSound("ClickSound");
    table_.propagateMethod("onBeginConfirmation");
}

void TableStart::prepareOwnersButton() {
    button_->hide();
    button_->gotoAndStop(START);
    dress("completeWithBots");
    hasUse_ = true;
}

void TableStart::showToOwner(bool isOwner) {
    // During the start fade hasUse_ is still false, because endQuestion cleared it, so the running
    // fade counts as a reason to show the button too.
    button_->setVisible(isOwner && (hasUse_ || startFade_.active()));
    if (!button_->visible() || button_->currentFrame() != START)
        return;
    Clip& bar = button_->child("bar");
    bar.show();
    bar.setScaleX(0);
    tween(bar, OWNER_WAIT).scaleX(1).ease(Ease::Linear);
}

void TableStart::stopTimers() {
    dotsTimer_.stop();
    confirmationTimer_.stop();
}

} // namespace kelmora
