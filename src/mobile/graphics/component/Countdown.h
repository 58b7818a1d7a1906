#pragma once

#include "platform/time/Timer.h"

namespace kelmora {

class TextField;

/// Counts whole seconds down in a label and then calls back. It stops when it is destroyed.
///
///     countdown_.start(text("secondsLeft"), "thisWindowWillClose", 12, own(&Panel::next));
class Countdown {
public:
    /// The label shows the message with the seconds left as "{0}", from `seconds` down to 0. Replaces a running count.
    void start(TextField& label, std::string messageKey, int seconds, Callback<> onEnd);
    void stop() { timer_.stop(); }
    bool running() const { return timer_.running(); }

private:
    Owner self_;
    Timer timer_;
};

} // namespace kelmora
