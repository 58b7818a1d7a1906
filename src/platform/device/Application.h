#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace kelmora {

/// What one build of the app is, from res/application.properties.
struct AppDescriptor {
    /// Country, ".com.", the game or brand word, ".mobile".
    std::string id;
    std::string version;
    std::string fileName;
    /// As "_pt_BR".
    std::string buildLocale;
};

/// Why the app was started or called up, and with what.
struct Invocation {
    /// "standard", or "notification" when a link came with it.
    std::string reason;
    std::vector<std::string> arguments;
};

/// The running app as the system sees it: its identity, how it was launched and its lifecycle.
class Application : public Service<Application> {
public:
    /// Read on first use; throws when the file is missing or its id does not fit its locale.
    const AppDescriptor& descriptor();
    void setDescriptor(AppDescriptor descriptor) { descriptor_ = std::move(descriptor); }

    std::optional<std::string> launchParameter(const std::string& name) const;
    void setLaunchParameter(const std::string& name, std::string value) { parameters_[name] = std::move(value); }
    void dropLaunchParameter(const std::string& name) { parameters_.erase(name); }

    /// Sends the events of a start, once the root listens: `invoked` with the link, if any, then `activated`.
    void announceLaunch(const std::string& link = {});

    /// The user closes the window. Ends the app, unless a listener of `closing` keeps it to ask first.
    void close();
    /// Ends the app in good order: `exiting` fires, once, and the loop stops.
    void exit(int status = 0);
    int exitStatus() const { return exitStatus_; }
    bool hasExited() const { return exited_; }

    /// The screen stays lit while the app is in front.
    virtual void setKeepAwake(bool /*keep*/) {}

    Signal<> activated;
    Signal<> deactivated;
    Signal<const Invocation&> invoked;
    Signal<bool&> closing;
    /// The last moment to save: the app asked to exit, its window was closed or the system told it to end.
    Signal<> exiting;

protected:
    virtual void stopLoop() {}

private:
    std::optional<AppDescriptor> descriptor_;
    std::map<std::string, std::string> parameters_;
    bool exited_ = false;
    int exitStatus_ = 0;
};

} // namespace kelmora
