/*
 * Turns presses, drags and the two buttons into a raise, and keeps the coin, the bar and the text
 * in step with it. The buttons start from an amount and work out the distance; the track and the
 * coin start from a distance and work out the amount. Both ways end in show(), which stores,
 * redraws and emits changed. A drag is under way just as long as grip_ holds a value.
 */
#include "mobile/poker/RaiseSlider.h"

#include "mobile/sound/SoundMananger.h"

namespace kelmora::poker {

namespace {

constexpr double DIMMED = 0.4;

} // namespace

RaiseSlider::RaiseSlider(GameScreen& table, const PokerSeats& seats)
    : PokerPart(table), seats_(seats), track_(table.obj("bet_slider")), coin_(table.obj("coin")) {
    table_.obj("button_minus").onPress(own([this] { step(range_.stepDown(amount_)); }));
    table_.obj("button_plus").onPress(own([this] { step(range_.stepUp(amount_, cash())); }));
    // The coin has just been sent to the finger, so the drag starts without an offset.
    track_.onPress(own([this](PointerEvent& press) {
        slideTo(distanceOf(press));
        grab(0);
    }));
    // With the coin 100 along the track and the finger at 107 the grip is 7. Moves subtract it
    // again, so the coin does not jump.
    coin_.onPress(own([this](PointerEvent& press) { grab(distanceOf(press) - (coin_.x() - track_.x())); }));
    table_.on(Pointer::Move, own([this](PointerEvent& move) {
                  if (grip_)
                      slideTo(distanceOf(move) - *grip_);
              }));
    table_.onRelease(own([this] { grip_.reset(); }));
    // A finger lifted outside must end the drag as well, or the coin would follow the next move.
    for (Clip* part : {&track_, &coin_})
        part->on(Pointer::ReleaseOutside, own([this] { grip_.reset(); }));
    enableSlider(false);
    resetBetSlider();
}

void RaiseSlider::setRange(const RaiseRange& range) {
    range_ = range;
    amount_ = range.low();
}

Chips RaiseSlider::cash() const {
    return seats_.getHand(OWN_SEAT).cash();
}

void RaiseSlider::enableSlider(bool on) {
    // Moves are heard on the whole table, so making the coin untouchable would not end a drag by
    // itself.
    grip_.reset();
    track_.setTouchable(on);
    track_.child("bar").setVisible(on);
    for (const char* name : {"coin", "button_minus", "button_plus"}) {
        table_.obj(name).gotoAndStop(on ? "on" : "off");
        table_.obj(name).setTouchable(on);
    }
    for (const char* name : {"bet_field", "bet_cifrao"})
        table_.obj<DisplayObject>(name).setAlpha(on ? 1 : DIMMED);
}

void RaiseSlider::step(Chips amount) {
    show(amount, range_.distanceOf(amount, cash()));
    SoundMananger::playSound("PokerToqueSound");
}

void RaiseSlider::slideTo(double distance) {
    // A finger past either end counts as being at that end. The amount comes from whole units
    // while the coin keeps the exact place: at 57.8 it is the amount for 57.
    distance = std::clamp<double>(distance, 0, RaiseRange::TRACK);
    show(range_.amountAt(static_cast<int>(distance), cash()), distance);
}

void RaiseSlider::show(Chips amount, double distance) {
    amount_ = amount;
    coin_.setX(track_.x() + distance);
    track_.child("bar").setScaleX(distance / RaiseRange::TRACK);
    table_.obj<TextField>("bet_field").setText("+" + std::to_string(amount));
    changed.emit();
}

double RaiseSlider::distanceOf(const PointerEvent& touch) const {
    return track_.globalToLocal(touch.position).x;
}

void RaiseSlider::grab(double offset) {
    grip_ = offset;
    SoundMananger::playSound("PokerToqueSound");
}

} // namespace kelmora::poker
