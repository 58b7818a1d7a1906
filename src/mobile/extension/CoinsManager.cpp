/*
 * Fetches the coin balance and credits prizes through remote calls, with static state shared
 * between the two paths. A credit sets `forceUpdate`, so the next balance request asks for a cache
 * time of 1 ms instead of 60 s. Credit replies have an owner of their own, so pending credits can
 * be cancelled without touching a balance request.
 */
#include "mobile/extension/CoinsManager.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "platform/core/Log.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

constexpr Seconds FORCED_CACHE_TIME = 1ms;
constexpr std::chrono::milliseconds CREDIT_SPACING = 10s;

/// Owns the credits that the server has yet to confirm.
Owner& credits() {
    static auto* const owner = new Owner;
    return *owner;
}

} // namespace

void CoinsManager::getCoins(CoinsCallback callback, bool ignoreCache) {
    if (QXMEUser::isNotLogged()) {
        callback(0);
        return;
    }
    // The exchange stands first so that the flag is used up even when `ignoreCache` is true; with
    // the operands swapped it would stay set for another call.
    const bool forced = std::exchange(forceUpdate, false) || ignoreCache;
    const auto onReply = [callback](const Value& balance) {
        // After a failure the next request must pass the older balance in the cache by.
        forceUpdate = forceUpdate || balance.isNull();
        callback(balance.isNull() ? userCoinsCache : balance.toInt());
    };
    QXMESharedController::getInstance().get("MobileLoginHandler.getUserCoins", appOwner().own(onReply),
                                            forced ? FORCED_CACHE_TIME : CACHE_TIME, {ignoreCache}, true);
}

void CoinsManager::incrementUserCash(CoinsCallback callback, int prize, const std::string& gameType,
                                     const std::string& roomType) {
    incrementUserCashWithErrorCallback(std::move(callback), {}, {prize, gameType, roomType});
}

void CoinsManager::incrementUserCashWithErrorCallback(CoinsCallback callback, Reply errorCallback,
                                                      const Args& parameters, bool retry) {
    // With the last credit at 50000, a call at 59999 is dropped and one at 60000 passes. A dropped
    // call runs neither callback.
    const std::int64_t now = Scheduler::getInstance().wallClock();
    // The user may have set the clock back.
    if (now >= lastIncrement && now - lastIncrement < CREDIT_SPACING.count()) {
        logging::debug("incrementUserCash dropped: too soon after the last one");
        return;
    }
    // Set before the server answers, so a second call made meanwhile is already held back.
    lastIncrement = now;
    forceUpdate = true;
    const auto onReply = [callback](const Value& credited) {
        if (!credited.isNull())
            callback(credited.toInt());
    };
    QXMESharedController::getInstance().propagateMethodWithErrorCallback(
        "MobileLoginHandler.incrementUserCash", credits().own(onReply), std::move(errorCallback), parameters, retry);
}

void CoinsManager::forgetCredits() {
    credits().cancelCallbacks();
}

} // namespace kelmora
