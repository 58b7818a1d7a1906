/*
 * Ties a lever to a stored setting and to what it controls. The lever's frame is the only record
 * of the state in the icon: `init` sets it from the `Register`, `toggle` reads it, turns it over
 * and stores the result. The derived icons supply `apply` and `demonstrate`.
 */
#include "mobile/graphics/component/SettingIcons.h"

#include "mobile/graphics/screen/Feedback.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/Register.h"
#include "platform/art/SymbolClass.h"
#include "platform/time/Duration.h"

namespace kelmora {
namespace {

const SymbolClass<SoundIcon> soundIcon{"SoundIcon"};
const SymbolClass<VibrationIcon> vibrationIcon{"VibrationIcon"};

constexpr int OFF = 1;

} // namespace

SettingIcon::SettingIcon(std::string_view symbol, std::string lever, std::string disabledKey)
    : Clip(symbol), lever_(std::move(lever)), disabledKey_(std::move(disabledKey)) {}

void SettingIcon::setUp() {
    addedToStage.connect(own(&SettingIcon::init));
    onTap(own(&SettingIcon::toggle));
}

void SettingIcon::init() {
    // Runs once; later returns to the stage leave the lever as it is.
    addedToStage.disconnect(own(&SettingIcon::init));
    showState(!Register::getInstance().getValue(disabledKey_).toBool());
}

void SettingIcon::showState(bool on) {
    if (on)
        child(lever_).gotoAndPlay(OFF + 1);
    else
        child(lever_).gotoAndStop(OFF);
    apply(on);
}

void SettingIcon::toggle() {
    // Any frame but the first counts as on, also while the lever is still playing.
    const bool on = child(lever_).currentFrame() == OFF;
    showState(on);
    // The key holds the opposite of the state: switching on stores false.
    Register::getInstance().saveValue(disabledKey_, !on);
    if (on)
        demonstrate();
}

void SoundIcon::apply(bool on) {
    SoundMananger::setChannelSound(on ? 1 : 0);
}

void SoundIcon::demonstrate() {
    SoundMananger::playSound("ClickSound");
}

void VibrationIcon::apply(bool on) {
    Feedback::vibrationEnabled = on;
}

void VibrationIcon::demonstrate() {
    Feedback::vibrate(300ms);
}

} // namespace kelmora
