/*
 * Settles on one id for the device and keeps it in the Register. A request for the id looks in
 * memory first, then in the store, and derives a new one only when both are empty. Off Android the
 * advertising id arrives through a callback that initDeviceInfo sets up, so that call has to come
 * early: an id derived before the answer cannot contain it, and the first id stored stays.
 */
#include "mobile/utils/DeviceID.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "platform/device/Device.h"
#include "platform/time/RandomSource.h"

namespace kelmora {
namespace {

using namespace QXStringUtils;

constexpr const char* DEVICE_ID_KEY = "deviceId";
constexpr const char* MADE_UP_KEY = "_sessionId";
/// What recent Android systems report in place of the real address.
constexpr std::string_view PLACEHOLDER_ADDRESS = "020000000000";

std::string rememberedId;
std::string advertisingId;

std::string logged(const std::string& source, const std::string& id) {
    QXMESharedController::log("USING " + source + ": " + id);
    return id;
}

// Tries the sources in order: a hardware address if the platform lists network interfaces, then
// the IMEI or advertising id, then a made-up id. An address of "02:00:00:00:00:00" is compacted to
// "020000000000", matches the placeholder and is passed over, though it has been logged by then.
std::string deriveId() {
    const DeviceFacts& facts = Device::get().facts;
    if (facts.networkInterfaces) {
        const std::string address = DeviceID::getPCMacAddress();
        const std::string id = logged("PC MAC ADRESS", "MC_" + address);
        if (!address.empty() && address != PLACEHOLDER_ADDRESS) {
            return id;
        }
    }
    const std::string id = DeviceID::isAndroid() ? logged("ANDROID IMEI", "ID_" + facts.imei.value_or(""))
                                                 : logged("IOS MAC ADRESS", "ID_" + DeviceID::getIphoneMacAdress());
    // A bare prefix means that the source had nothing to give.
    return id != "ID_" ? id : logged("fake MAC ADRESS", "FK_" + DeviceID::useFakeMacAddress());
}

} // namespace

void DeviceID::initDeviceInfo() {
    if (isAndroid()) {
        return; // its identifiers and properties can be read at any time
    }
    QXMESharedController::log("TRY TO GET NEW MAC ID");
    Device::get().requestAdvertisingId(appOwner().own([](const std::string& id) {
        QXMESharedController::log("GOT IDFA: " + id);
        advertisingId = id;
    }));
}

std::string DeviceID::getDeviceID() {
    if (rememberedId.empty()) {
        rememberedId = Register::getInstance().getValue(DEVICE_ID_KEY).to<std::string>();
    }
    if (rememberedId.empty()) {
        setDeviceID(deriveId());
    }
    return rememberedId;
}

void DeviceID::setDeviceID(const std::string& id) {
    // The store is read again before anything is written, so an id that is already there wins over
    // the argument.
    rememberedId = Register::getInstance().getValue(DEVICE_ID_KEY).to<std::string>();
    if (rememberedId.empty()) {
        rememberedId = id;
        Register::getInstance().saveValue(DEVICE_ID_KEY, id);
    }
}

bool DeviceID::isUsingBrowserId() {
    // Looks at memory alone, so the answer is false until getDeviceID or setDeviceID has loaded
    // the id.
    return rememberedId.starts_with("FP_");
}

std::string DeviceID::useFakeMacAddress() {
    constexpr std::string_view alphabet = "ABCDEF0123456789";
    constexpr std::size_t idLength = 24;
    std::string id = Register::getInstance().getValue(MADE_UP_KEY).to<std::string>();
    if (id.empty()) {
        while (id.size() < idLength) {
            id += alphabet[static_cast<std::size_t>(RandomSource::getInstance().below(alphabet.size()))];
        }
        // Saved under a key of its own, so later calls return the same made-up id.
        Register::getInstance().saveValue(MADE_UP_KEY, id);
    }
    return id;
}

std::string DeviceID::getPCMacAddress() {
    for (const NetworkInterface& card :
         Device::get().facts.networkInterfaces.value_or(std::vector<NetworkInterface>())) {
        if (!card.hardwareAddress.empty()) {
            const std::string compact = replaceAll(card.hardwareAddress, ":", "");
            // An address made of colons alone would compact to nothing and is returned as it
            // stands.
            return compact.empty() ? card.hardwareAddress : compact;
        }
    }
    return {};
}

std::string DeviceID::getIphoneMacAdress() {
    return replaceAll(advertisingId, "-", "");
}

std::string DeviceID::getDeviceOS() {
    return toLowerCase(Device::get().facts.manufacturer);
}

bool DeviceID::isAndroid() {
    return contains(getDeviceOS(), "android");
}

bool DeviceID::isIOS() {
    return contains(getDeviceOS(), "ios");
}

std::string DeviceID::getDeviceName() {
    return Device::get().facts.manufacturer == DeviceFacts::IOS ? "iPhone" : "Android";
}

std::string DeviceID::getDeviceInfoString() {
    std::vector<std::string> parts;
    for (const auto& [label, value] : Device::get().facts.properties) {
        parts.push_back(label + " - " + value);
    }
    return join(parts, ", ");
}

} // namespace kelmora
