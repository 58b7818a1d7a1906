#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/time/Duration.h"

namespace kelmora {

class Choice2Overlay;
class ConfirmOverlay2;

/// The dialogs and the spinner that belong to no one screen.
class Dialogs {
public:
    static constexpr Seconds SPINNER_TIMEOUT = 45s;
    /// For so long after a question has come up by itself, a touch was meant for what lay there before.
    static constexpr Seconds NOTICE_TIME = 0.8s;

    /// An answer to a question. Every question takes its answers as they stand, from left to right.
    struct Button {
        std::string label; ///< without one on the left, the right button stands alone in the middle
        PointerListener onTap;
        /// A press before this does nothing, and the question stays.
        Instant earliest{};
    };

    /// The `earliest` of an answer that costs something, if its question comes up now without the player's asking.
    static Instant onceNoticed();
    /// For a button whose question is not made of `Button`s.
    static void ignoreBefore(Instant earliest, DisplayObject& button);

    /// The shared confirmation slot: the message box or question shown through it last, or null.
    static inline std::shared_ptr<Clip> co;

    /// A message with one button, as a panel of the active screen. It is in front of all screens outside tables with
    /// `forceStage`, and while a table that costs coins is awaited.
    static std::shared_ptr<ConfirmOverlay2> showOverlay(const std::string& msg, bool forceStage = false);

    /// A question on the stage; null while another is up.
    static std::shared_ptr<Choice2Overlay> showChoiceOverlay(const std::string& alertMsg, Button left, Button right);
    /// Tells whether there was one to close.
    static bool closeChoiceOverlay();

    /// Takes off whatever the shared slot holds.
    static void onCancelCo();

    /// Blocks the stage with a spinner, which goes by itself after `timeout` and with a change of screen. Back takes it
    /// off too, and then runs `onAbandoned`.
    static void showSimpleLoading(Seconds timeout = SPINNER_TIMEOUT, Callback<> onAbandoned = {});
    /// The same while a table that costs coins is awaited. The late answers to other requests leave it up.
    static void showEntryLoading();
    static bool hasSimpleLoading();
    static void removeSimpleLoading();
    /// Takes it off whatever it waits for.
    static void endLoading();
};

} // namespace kelmora
