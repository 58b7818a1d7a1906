#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

/// The modal waiting screen. Push it with `keepParent`; it closes itself when nobody else does.
class LoadingScreen : public Screen {
public:
    explicit LoadingScreen(Seconds delay = 45s) : delay_(delay) {}

    /// Every later loading screen takes the landscape layout of the social network.
    static void setFacebookMode(bool on) { facebookMode_ = on; }

    void init() override;
    void reinit() override;
    /// Only signals `cancelled`: closing is up to whoever waits.
    void goBack() override { cancelled.emit(); }

    /// The player asked to go back, or the delay ran out.
    Signal<> cancelled;

private:
    static inline bool facebookMode_ = false;

    Seconds delay_;
};

} // namespace kelmora
