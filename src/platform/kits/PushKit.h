#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <map>
#include <string>

namespace kelmora {

/// Push notifications through the OneSignal service. This form is not supported.
class PushKit : public Service<PushKit> {
public:
    enum class Authorisation { Authorised, NotDetermined, Denied, Restricted };

    struct Settings {
        std::string appId;
        bool showInForeground = false;
        bool sandbox = false;
    };

    struct Notification {
        /// Tapped by the user, rather than received while the app ran.
        bool selected = false;
        std::string applicationState;
        bool startedApp = false;
        /// JSON text.
        std::string payload;
    };

    virtual bool isSupported() const { return false; }
    virtual bool isServiceSupported() const { return false; }
    /// Tells whether the settings were accepted.
    virtual bool setUp(const Settings& /*settings*/) { return false; }

    virtual Authorisation authorisation() const { return Authorisation::Restricted; }
    virtual void requestAuthorisation() {}
    virtual bool canOpenDeviceSettings() const { return false; }
    virtual void openDeviceSettings() {}

    /// Ends in `registered` or `registrationFailed`.
    virtual void registerDevice() {}
    virtual std::string serviceToken() const { return {}; }

    virtual bool canSendTags() const { return false; }
    virtual void sendTags(const std::map<std::string, std::string>& /*tags*/) {}

    Signal<> authorisationChanged;
    Signal<> registered;
    Signal<const std::string&> registrationFailed;
    Signal<const Notification&> notified;
};

} // namespace kelmora
