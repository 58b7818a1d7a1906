#pragma once

#include "mobile/extension/PushExtension.h"
#include "platform/kits/PushKit.h"

namespace kelmora {

/// Push notifications over the native kit: it gets the user's permission, reports the device's token to the server and
/// hands the action of each notification to the shell. Neither the token nor a payload is ever logged.
class NativePushExtension : public PushExtension, private Owner {
public:
    NativePushExtension();

    std::string getPushToken() override { return pushToken_; }
    void setTag(const Tags& tags) override;

private:
    void setUp();
    void checkAuthorisation();
    void onRegistered();
    void onNotification(const PushKit::Notification& notification);

    std::string pushToken_;
};

} // namespace kelmora
