#include "mobile/graphics/screen/StripAnimator.h"

#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

constexpr Seconds FADE_TIME = 0.4s;
/// Keeps the next message of the same timeline waiting.
constexpr Seconds HOLD_TIME = 1.5s;
constexpr Seconds DOT_INTERVAL = 1s;
/// Added to every text's length: the time it takes to notice the strip.
constexpr double NOTICING_CHARS = 60;
constexpr std::string_view DOTS = "...";

} // namespace

void StripAnimator::showMessage(const std::shared_ptr<Clip>& strip, const std::string& text, int charsPerSecond,
                                Timeline* timeline) {
    const Seconds readingTime{(QXStringUtils::length(text) + NOTICING_CHARS) / charsPerSecond};
    // Driven as a number, since `reveal` sets the start value only as the step begins.
    Tween fadeIn = tween(FADE_TIME).value(0, 1, own([strip](double alpha) { strip->setAlpha(alpha); }));
    fadeIn.onStart(own([this, strip, text, readingTime] {
        reveal(strip, text, 0);
        fadeOut_ = after(readingTime, own([this, strip] { fadeOut(strip); }));
    }));
    if (timeline) {
        timeline->append(fadeIn);
        timeline->append(tween(HOLD_TIME));
    }
}

void StripAnimator::reveal(const std::shared_ptr<Clip>& strip, const std::string& text, double alpha) {
    // The text before must not take this one away with it.
    fadeOut_.cancel();
    stopTweens(*strip);
    strip->show();
    strip->setTouchable(false);
    strip->setAlpha(alpha);
    strip->gotoAndStop(1);
    strip->text("msg").setText(text);
    // A field too low for a second line shrinks its text instead of wrapping it.
    if (strip->text("msg").numLines() > 1 || strip->text("msg").shrinkFactor() < 1) {
        strip->gotoAndStop(2);
        strip->text("msg").setText(text);
    }
    strip->raise();
    dots_.stop();
    if (QXStringUtils::contains(text, DOTS))
        dots_.start(DOT_INTERVAL,
                    own([strip] { strip->text("msg").setText(addLittleDots(strip->text("msg").text())); }));
}

void StripAnimator::fadeOut(const std::shared_ptr<Clip>& strip) {
    tween(*strip, FADE_TIME).alpha(0).onEnd(own([this, strip] {
        hide(*strip);
        strip->setAlpha(1);
    }));
}

void StripAnimator::hide(Clip& strip) {
    strip.hide();
    dots_.stop();
}

void StripAnimator::stop() {
    dots_.stop();
    cancelCallbacks();
}

std::string StripAnimator::addLittleDots(const std::string& text) {
    return QXStringUtils::contains(text, DOTS) ? QXStringUtils::replaceFirst(text, DOTS, "") : text + ".";
}

} // namespace kelmora
