#pragma once

#include "platform/anim/Timeline.h"
#include "platform/display/Clip.h"
#include "platform/time/Timer.h"

namespace kelmora {

/// Fades a table's message strip in and out, and animates the dots of a waiting text.
class StripAnimator : private Owner {
public:
    /// Queues the message on the timeline, or shows it now. It stays for as long as it takes to read.
    void showMessage(const std::shared_ptr<Clip>& strip, const std::string& text, int charsPerSecond,
                     Timeline* timeline);
    void reveal(const std::shared_ptr<Clip>& strip, const std::string& text, double alpha);
    void hide(Clip& strip);
    /// Drops everything that is still to come.
    void stop();

    static std::string addLittleDots(const std::string& text);

private:
    void fadeOut(const std::shared_ptr<Clip>& strip);

    Timer dots_;
    DelayedCall fadeOut_;
};

} // namespace kelmora
