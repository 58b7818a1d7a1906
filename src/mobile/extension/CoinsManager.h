#pragma once

#include "mobile/connection/Reply.h"
#include "platform/core/Signal.h"

#include <cstdint>

namespace kelmora {

/// Asks the server for the coin balance and credits the prizes of practice games.
class CoinsManager {
public:
    using CoinsCallback = Callback<int>;

    static constexpr Seconds CACHE_TIME = 60s;
    static constexpr int NO_BALANCE = -1;

    /// The next `getCoins` bypasses the cache.
    static inline bool forceUpdate = false;
    /// The last known balance, which dialogs read without waiting. The coin widgets keep it up to date.
    static inline int userCoinsCache = NO_BALANCE;
    /// A coin widget has put another balance there.
    static inline Signal<> balanceChanged;
    /// When the last prize was credited, by the device's clock.
    static inline std::int64_t lastIncrement = 0;

    /// May call back before it returns. Nobody logged in gives 0; a server exception gives the last known balance.
    static void getCoins(CoinsCallback callback, bool ignoreCache = false);

    /// `callback` gets the coins credited. A credit within ten seconds of the last one is dropped silently.
    static void incrementUserCash(CoinsCallback callback, int prize, const std::string& gameType,
                                  const std::string& roomType);
    /// `parameters` is prize, game type and room type. With `retry` the credit waits for a lost link to return.
    static void incrementUserCashWithErrorCallback(CoinsCallback callback, Reply errorCallback, const Args& parameters,
                                                   bool retry = false);
    /// Drops the credits that wait for the link: they are not the next user's.
    static void forgetCredits();
};

} // namespace kelmora
