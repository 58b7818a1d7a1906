#pragma once

#include <string>

namespace kelmora {

/// The device's identity for the server, derived once and then kept for good, and which system it runs.
class DeviceID {
public:
    /// Called once at start-up; asks for the identifiers that take a while to arrive.
    static void initDeviceInfo();

    /// "MC_" and a hardware address, "ID_" and the IMEI or advertising id, or "FK_" and a made-up id.
    static std::string getDeviceID();
    /// Has no effect once an id is stored.
    static void setDeviceID(const std::string& id);
    /// The id in use is a browser fingerprint ("FP_").
    static bool isUsingBrowserId();

    static std::string useFakeMacAddress();
    static std::string getPCMacAddress();
    static std::string getIphoneMacAdress();

    /// The platform's manufacturer text in lower case.
    static std::string getDeviceOS();
    static bool isAndroid();
    static bool isIOS();
    static bool isPC() { return !isAndroid() && !isIOS(); }
    /// "iPhone" on iOS, "Android" everywhere else.
    static std::string getDeviceName();
    /// "label - value, label - value, ..." for problem reports.
    static std::string getDeviceInfoString();
};

} // namespace kelmora
