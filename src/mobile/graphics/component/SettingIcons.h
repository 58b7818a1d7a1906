#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// A self-contained switch for one stored setting. Its lever shows off on frame 1 and plays on from frame 2.
class SettingIcon : public Clip {
public:
    void setUp() override;
    /// Brings the icon and what it controls back to the stored choice. It runs by itself at the first display.
    void init();

protected:
    SettingIcon(std::string_view symbol, std::string lever, std::string disabledKey);

    virtual void apply(bool on) = 0;
    /// Lets the player hear or feel that it is on now.
    virtual void demonstrate() = 0;

private:
    void showState(bool on);
    void toggle();

    std::string lever_;
    std::string disabledKey_;
};

class SoundIcon : public SettingIcon {
public:
    SoundIcon() : SettingIcon("SoundIcon", "sound", "soundDisabled") {}

private:
    void apply(bool on) override;
    void demonstrate() override;
};

class VibrationIcon : public SettingIcon {
public:
    VibrationIcon() : SettingIcon("VibrationIcon", "vib", "vibrationDisabled") {}

private:
    void apply(bool on) override;
    void demonstrate() override;
};

} // namespace kelmora
