#pragma once

#include <map>
#include <optional>
#include <string>

namespace kelmora {

/// The analytics and crash-report service. This base does nothing.
class AnalyticsExtension {
public:
    using Text = std::optional<std::string>;
    using Extras = std::map<std::string, std::string>;

    virtual ~AnalyticsExtension() = default;

    /// The platform word in the configuration keys.
    static std::string getOS() { return "android"; }

    /// Starts the service, unless some analytics object has done so in this run.
    void init();

    void setUserId(const std::string& userId);
    const Text& getUserId() const { return userId_; }
    virtual void setCrashLyticsUserId(const std::string& userId);

    virtual void trackScreenView(const std::string& screenName);
    virtual void trackEvent(const std::string& category, const std::string& action, const Text& label = {},
                            double value = 0, const Extras& extraParams = {});
    virtual void trackSocialEvent(const std::string& network, const std::string& action, const Text& target = {},
                                  const Extras& extraParams = {});
    virtual void trackTiming(const std::string& category, double intervalMilliseconds, const Text& name = {},
                             const Text& label = {}, const Extras& extraParams = {});
    virtual void trackField(const std::string& field, const std::string& data);

protected:
    virtual bool isSupportedImpl();
    /// Tells whether the service started.
    virtual bool initImpl(const std::string& analyticsId);

private:
    static inline bool started_ = false;

    Text userId_;
};

} // namespace kelmora
