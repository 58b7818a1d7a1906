#pragma once

#include "platform/core/Owner.h"

namespace kelmora {

inline constexpr const char* DAILY_BONUS_CATEGORY = "DAILYBONUS";

/// A further way to earn coins, shown with the daily bonus. What it starts goes on after the popup has closed.
struct SecondOffer {
    /// The first that suits the user.
    static const SecondOffer& present();

    void reportShown() const;
    /// Reports the tap and starts the offer, which calls `closePopup` when it no longer needs the popup.
    void take(const Callback<>& closePopup) const;

    /// A message key.
    const char* label;
    /// What the analytics events call it: in their action, and in their labels for the showing and the tap.
    const char* action;
    const char* shownAs;
    const char* takenAs;
    bool (*applies)();
    void (*start)(const Callback<>& closePopup);
};

} // namespace kelmora
