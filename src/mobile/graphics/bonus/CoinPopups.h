#pragma once

#include "platform/core/Owner.h"

namespace kelmora {

/// The popups that give or offer coins. They lie on the stage, whichever screen asked for them.
class CoinPopups {
public:
    /// A tap takes it off, runs `onDismissed` and refreshes the active screen's coin display.
    static void showCoinsWon(int coins, Callback<> onDismissed);
    static void showDailyBonus(int value, int streak, const std::vector<int>& next, bool haveNewBonus);
    static void showAncorageBonus(const std::string& gameType, double bonus, const std::string& tableType);
};

} // namespace kelmora
