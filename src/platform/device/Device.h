#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <cstddef>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace kelmora {

struct NetworkInterface {
    std::string name;
    /// "AA:BB:CC:DD:EE:FF", or empty.
    std::string hardwareAddress;
    bool active = true;
};

/// What the app may ask about the device. Tests change the fields; the desktop fills in what it knows.
struct DeviceFacts {
    static constexpr const char* ANDROID = "Android Linux";
    static constexpr const char* IOS = "Apple iOS";

    /// Names the system: one of the two above on a phone.
    std::string manufacturer = "Desktop Linux";
    std::string osName = "Linux";
    /// Preferred first, as "pt-BR".
    std::vector<std::string> languages = {"pt-BR"};
    /// Fixed, so that a search sized by it takes the same time everywhere.
    std::size_t freeMemory = 64 << 20;
    /// From 0 to 1; none when the platform does not tell.
    std::optional<double> systemVolume = 1;
    /// None when the platform cannot list them.
    std::optional<std::vector<NetworkInterface>> networkInterfaces = std::vector<NetworkInterface>();
    std::optional<std::string> imei;
    std::optional<std::string> advertisingId;
    /// Label and value of each property that the Android device-properties service reports, in its order.
    std::vector<std::pair<std::string, std::string>> properties;
};

/// The device the app runs on.
class Device : public Service<Device> {
public:
    DeviceFacts facts;
    Signal<> systemVolumeChanged;

    /// Answers from the loop, and only when the device has such an id.
    void requestAdvertisingId(Callback<const std::string&> done) const;

    virtual void setClipboardText(const std::string& /*text*/) {}

    /// Opens a web page in the system browser. Anything but http and https is logged and refused.
    bool openUrl(const std::string& address);
    /// Opens a store or settings link that the app built itself. Never pass it outside input.
    virtual void openSystemLink(const std::string& /*link*/) {}

protected:
    virtual void openBrowser(const std::string& /*address*/) {}
};

} // namespace kelmora
