#include "mobile/utils/DeviceID.h"

#include "mobile/utils/Register.h"
#include "platform/device/Device.h"
#include "platform/time/Scheduler.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

TEST(DeviceID, TheFirstHardwareAddressIsKeptForGood) {
    Device::get().facts.networkInterfaces = {{"lo", ""}, {"eth0", "AA:BB:CC:00:11:22"}, {"eth1", "01:02:03:04:05:06"}};
    EXPECT_EQ(DeviceID::getDeviceID(), "MC_AABBCC001122");
    DeviceID::setDeviceID("FP_OTHER");
    EXPECT_EQ(DeviceID::getDeviceID(), "MC_AABBCC001122");
    EXPECT_FALSE(DeviceID::isUsingBrowserId());
    EXPECT_EQ(Register().getValue("deviceId"), "MC_AABBCC001122");
}

TEST(DeviceID, AndroidsPlaceholderAddressGivesWayToTheImei) {
    DeviceFacts& facts = Device::get().facts;
    facts.manufacturer = DeviceFacts::ANDROID;
    facts.networkInterfaces = std::vector{NetworkInterface{"wlan0", "02:00:00:00:00:00"}};
    facts.imei = "3520990";
    EXPECT_EQ(DeviceID::getDeviceID(), "ID_3520990");
}

TEST(DeviceID, IosUsesTheAdvertisingIdOnceItHasArrived) {
    Device::get().facts.manufacturer = DeviceFacts::IOS;
    Device::get().facts.advertisingId = "AB-CD-EF";
    DeviceID::initDeviceInfo();
    Scheduler::getInstance().advance(1s);
    EXPECT_EQ(DeviceID::getDeviceID(), "ID_ABCDEF");
    EXPECT_EQ(DeviceID::getDeviceName(), "iPhone");
}

TEST(DeviceID, WithNoIdentifierOneIsMadeUpAndStored) {
    const std::string id = DeviceID::getDeviceID();
    EXPECT_THAT(id, testing::MatchesRegex("FK_[A-F0-9]{24}"));
    EXPECT_EQ("FK_" + DeviceID::useFakeMacAddress(), id);
    EXPECT_EQ(Register().getValue("_sessionId"), id.substr(3));
}

} // namespace
} // namespace kelmora
