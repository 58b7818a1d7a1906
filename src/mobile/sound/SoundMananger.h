#pragma once

#include "platform/core/Signal.h"

#include <string>

namespace kelmora {

/// The one sound player: short effects, a few at a time, and one looping piece of music. A sound is named like its
/// file in res/sounds: `SoundMananger::playSound("ClickSound")`.
class SoundMananger {
public:
    /// Off until the shell has looked at the system volume and the user's setting.
    static inline bool enabled = false;
    /// The most effects that may sound at once; the server sets it for the device.
    static inline int MAX_CHANNELS = 2;

    /// On, and not backing off after the platform refused a channel.
    static bool isEnabled();
    /// Switches sound on for exactly 1 and off for anything else. A running loop goes on, at the new volume.
    static void setChannelSound(double factor);
    /// Sound was switched on or off. Who plays music of his own mutes it then.
    static inline Signal<> switched;

    /// Plays the effect a moment later, unless too many are sounding then.
    static void playSound(const std::string& sound, double factor = 1);
    /// The same without the delay.
    static void playSoundTimeline(const std::string& sound, double factor = 1);

    /// Replaces the loop; with sound off it only stops the old one.
    static void playLoop(const std::string& sound, double factor = 1);
    static void stopLoop();

    /// There is no background channel besides the loop.
    static bool isPogRunning() { return false; }
    static void close() { stopLoop(); }
};

} // namespace kelmora
