/*
 * Runs the user's row of buttons, with each button's frame label as its on/off state: setEnabled
 * writes it and the touch handlers read it back. Taps send calls through the table, while changes
 * that must follow card movements are queued on the timeline. Sorting is a round trip:
 * toggleSortMode sends a request and blocks further ones, then handSorted lays out the answer and
 * lifts the block once the user's cards have moved.
 */
#include "mobile/maumau/Buttons.h"

#include "mobile/maumau/MauMauGameScreen.h"

namespace kelmora::maumau {
namespace {

constexpr std::array ALL{Buttons::PASS, Buttons::MAU_MAU, Buttons::ACCUSE, Buttons::SORT};
constexpr std::size_t MOST_CARDS_FOR_MAU_MAU = 5;
constexpr double INACTIVE_CAPTION = 0.5;

} // namespace

void Buttons::setUp() {
    wire(PASS, own([this] {
             if (!table_.myTurn)
                 return;
             table_.propagateMethod("onPlayMobile", {"pass", Value()});
             game_.hands.removeCardHighlights();
         }));
    wire(MAU_MAU, own([this] { table_.propagateMethod("onPlayMobile", {"maumau"}); }));
    wire(ACCUSE, own([this] {
             table_.propagateMethod("onPlayMobile", {"dedurate", table_.currentPlayerPosition});
             // Switched off at once, so a second tap can't repeat the accusation.
             setEnabled(ACCUSE, false);
         }));
    wire(SORT, own(&Buttons::toggleSortMode));
}

// The handlers keep name as a bare pointer, so it must outlive them, as the class constants do.
void Buttons::wire(const char* name, Callback<> action) {
    Clip& button = table_.obj(name);
    button.setTouchChildren(false);
    const auto look = [this, name](const char* frame) {
        return own([this, name, frame] {
            if (isEnabled(name))
                table_.obj(name).gotoAndStop(frame);
        });
    };
    button.onPress(look("down"));
    button.onRelease(look("normal"));
    button.on(Pointer::Leave, look("normal"));
    button.onTap(own([this, name, action] {
        if (table_.gameBegan && isEnabled(name))
            action();
    }));
}

void Buttons::hide() {
    for (const char* name : ALL)
        table_.obj(name).hide();
    waitingForHandSort_ = false;
}

void Buttons::bringIntoPlay() {
    for (const char* name : ALL)
        table_.obj(name).show();
    for (const char* name : {PASS, MAU_MAU, ACCUSE})
        setEnabled(name, false);
    waitingForHandSort_ = false;
    // toggleSortMode flips this first, so starting from true makes it ask for the order by number.
    // The waiting flag must already be clear, or the call would return without asking.
    sortBySuit_ = true;
    if (isEnabled(SORT))
        toggleSortMode();
}

void Buttons::showButtons() {
    for (const char* name : ALL)
        GameScreen::fadeInRestored(table_.obj(name), REFRESH_DELAY);
    // After the restored cards have arrived, since the fifth of them switches the buttons off.
    timeline_.call(own([this] {
        for (const char* name : ALL)
            table_.obj(name).show();
        setEnabled(SORT, table_.myTurn);
        setEnabled(PASS, table_.myTurn);
        // With five cards the button works on the user's turn; with six it stays inactive.
        setEnabled(MAU_MAU, table_.myTurn && game_.hands.count(MY_SEAT) <= MOST_CARDS_FOR_MAU_MAU);
        setEnabled(ACCUSE, true);
        waitingForHandSort_ = false;
    }));
}

void Buttons::queueEnabled(const char* name, bool enabled) {
    timeline_.call(own([=, this] { setEnabled(name, enabled); }));
}

void Buttons::setEnabled(const char* name, bool enabled) {
    table_.obj(name).gotoAndStop(enabled ? "normal" : "inactive");
    table_.obj(name).child("caption").setAlpha(enabled ? 1 : INACTIVE_CAPTION);
    // The second face lasts only until the button is next switched, whatever the order of the hand.
    if (name == std::string_view(SORT))
        table_.obj(SORT).child("caption.order").gotoAndStop("number");
}

bool Buttons::isEnabled(const char* name) const {
    // The "down" frame counts as enabled, so a button stays usable while it is held.
    return table_.obj(name).currentLabel() != "inactive";
}

void Buttons::toggleSortMode() {
    // Sets the flag and tests its old value in one step: a tap made while an answer is awaited is
    // dropped.
    if (std::exchange(waitingForHandSort_, true))
        return;
    sortBySuit_ = !sortBySuit_;
    table_.obj(SORT).child("caption.order").gotoAndStop(sortBySuit_ ? "suit" : "number");
    table_.propagateMethod(sortBySuit_ ? "sortBySuit" : "sortbyNumber", {MY_SEAT});
}

void Buttons::handSorted(const Position& seat, const CardIds& hand) {
    if (!waitingForHandSort_)
        return;
    timeline_.append(game_.hands.layOut(seat, hand));
    // Queued behind the layout, so the next sort can't begin while these cards are still moving.
    if (seat == MY_SEAT)
        timeline_.call(own([this] { waitingForHandSort_ = false; }));
}

} // namespace kelmora::maumau
