/*
 * Turns tracking calls into named kit events, each with an object of parameters. The event methods
 * go through `logEvent`, which wraps the kit in `callKit`, so a failure is logged and the caller
 * carries on. The user id stored in the base class is read at the moment of the call, so it has to
 * be set before the events that should carry it.
 */
#include "mobile/extension/NativeAnalyticsExtension.h"

#include "mobile/extension/KitCall.h"
#include "mobile/extension/NativeExtensionConfig.h"
#include "platform/kits/AnalyticsKit.h"

namespace kelmora {
namespace {

Json toJson(const AnalyticsExtension::Extras& extras) {
    return extras.empty() ? Json() : Json(Json::Object(extras.begin(), extras.end()));
}

void logEvent(const std::string& name, const Json::Object& parameters) {
    // Capturing by reference works because `callKit` runs the function before it returns.
    callKit("Tracking " + name, [&] { AnalyticsKit::get().logEvent(name, parameters); });
}

} // namespace

bool NativeAnalyticsExtension::isSupportedImpl() {
    return AnalyticsKit::get().isSupported();
}

bool NativeAnalyticsExtension::initImpl(const std::string&) {
    bool started = false;
    callKit("Starting the analytics", [&] {
        NativeExtensionConfig::initNativeExtensions();
        // Leaves only the lambda; the method then returns false.
        if (!isSupportedImpl())
            return;
        // Assigned before crash reports are enabled, so an exception from that second step does
        // not undo a successful start.
        started = AnalyticsKit::get().start();
        AnalyticsKit::get().enableCrashReports();
    });
    return started;
}

void NativeAnalyticsExtension::setCrashLyticsUserId(const std::string& userId) {
    callKit("Naming the crash reports' user", [&] { AnalyticsKit::get().setCrashUserId(userId); });
}

void NativeAnalyticsExtension::trackScreenView(const std::string& screenName) {
    // The kit takes two strings here, and the one screen name fills both.
    callKit("Tracking a screen", [&] { AnalyticsKit::get().setCurrentScreen(screenName, screenName); });
}

void NativeAnalyticsExtension::trackEvent(const std::string& category, const std::string& action, const Text& label,
                                          double value, const Extras& extraParams) {
    // The extras sit under a key of their own, so an extra called "label" cannot overwrite the
    // event's label.
    logEvent("trackEvent", {{"userId", getUserId()},
                            {"category", category},
                            {"action", action},
                            {"label", label},
                            {AnalyticsKit::VALUE, value},
                            {"extraParams", toJson(extraParams)}});
}

void NativeAnalyticsExtension::trackSocialEvent(const std::string& network, const std::string& action,
                                                const Text& target, const Extras& extraParams) {
    // The event's name and the keys for network and target are the kit's own constants, while the
    // other keys are the app's.
    logEvent(AnalyticsKit::SHARE_EVENT, {{"userId", getUserId()},
                                         {AnalyticsKit::ORIGIN, network},
                                         {"action", action},
                                         {AnalyticsKit::DESTINATION, target},
                                         {"extraParams", toJson(extraParams)}});
}

void NativeAnalyticsExtension::trackTiming(const std::string& category, double intervalMilliseconds, const Text& name,
                                           const Text& label, const Extras& extraParams) {
    // The interval is passed on in milliseconds without conversion: 1.5 seconds is sent as 1500.
    logEvent("trackTiming", {{"userId", getUserId()},
                             {"category", category},
                             {"intervalMilliseconds", intervalMilliseconds},
                             {"name", name},
                             {"label", label},
                             {"extraParams", toJson(extraParams)}});
}

void NativeAnalyticsExtension::trackField(const std::string& field, const std::string& data) {
    // The field's name becomes the key itself, so `trackField("level", "3")` sends "level" with
    // the value "3". No user id goes along.
    logEvent("trackField", {{field, data}});
}

} // namespace kelmora
