#pragma once

#include "platform/core/Owner.h"
#include "platform/display/Events.h"

namespace kelmora {

/// Answers what the device sends to the application as a whole: keys, activation, the window's close button,
/// the volume and notification links.
class DeviceEvents : public Owner {
public:
    DeviceEvents();

private:
    void onKeyPress(Key key);
    void handleActivate();
    void handleDeactivate();
    void onVolumeChanged();

    bool inFront_ = false;
};

} // namespace kelmora
