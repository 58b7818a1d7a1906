#pragma once

#include "mobile/extension/AnalyticsExtension.h"

namespace kelmora {

/// Analytics and crash reports over the native kit. Tracking never fails its caller, whether or not the kit started.
class NativeAnalyticsExtension : public AnalyticsExtension {
public:
    void setCrashLyticsUserId(const std::string& userId) override;
    void trackScreenView(const std::string& screenName) override;
    void trackEvent(const std::string& category, const std::string& action, const Text& label, double value,
                    const Extras& extraParams) override;
    void trackSocialEvent(const std::string& network, const std::string& action, const Text& target,
                          const Extras& extraParams) override;
    void trackTiming(const std::string& category, double intervalMilliseconds, const Text& name, const Text& label,
                     const Extras& extraParams) override;
    void trackField(const std::string& field, const std::string& data) override;

protected:
    bool isSupportedImpl() override;
    bool initImpl(const std::string& analyticsId) override;
};

} // namespace kelmora
