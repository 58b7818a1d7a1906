#pragma once

#include "mobile/extension/CoinsManager.h"
#include "platform/anim/Tween.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// The coin balance, 200 x 64 with its origin at the middle of its left edge. It counts up to each new balance.
class UserCredit : public Clip {
public:
    static inline int& userCoinsCache = CoinsManager::userCoinsCache;

    UserCredit() : Clip("UserCredit") {}
    void setUp() override;

    /// A cached balance will do.
    void refreshBalance();
    /// Always asks the server.
    void updateCoins();
    void onGotUserCoins(int value);
    void showScore();

    /// What the widget shows now; fractional while it counts.
    double score = CoinsManager::NO_BALANCE;

private:
    void countTo(int value);
    void showFinal(int value);

    static inline bool firstLoad = true;

    TextStyle defaultText_;
    double coinTfY_ = 0;
    Tween counting_;
};

} // namespace kelmora
