#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// Asks the player to accept a level's entry fee, then opens its waiting room.
class SubscriptionDialog : public Clip, public WideLayout {
public:
    /// Whether the user has accepted the fee of that level and start time of the selected game within the last hours.
    static bool hasAlreadyShownSubscriptionDialog(int selectedLevel, const std::string& selectedHour);

    SubscriptionDialog() : Clip("SubscriptionDialog") {}

    void init(int selectedLevel, const std::string& selectedHour, int inscriptionValue);

private:
    void showFee(int fee);
};

} // namespace kelmora
