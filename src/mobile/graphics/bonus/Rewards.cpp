#include "mobile/graphics/bonus/Rewards.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

void claimCoins(const std::string& method, const Args& args, Callback<> then) {
    // An exception arrives as null.
    const auto onReply = [then](const Value& coins) {
        if (!coins.isNull())
            Screen::getActiveScreen().onGotCoins(coins.toInt(), then);
    };
    QXMESharedController::getInstance().propagateMethodCallbackArgs("MobileLoginHandler." + method,
                                                                    appOwner().own(onReply), args);
}

void trackOffer(const std::string& category, const std::string& action, const std::string& deed, double value) {
    ExtensionManager::getAnalytics().trackEvent(category, action, QXMEUser::currentAlias() + deed, value);
}

} // namespace kelmora
