#pragma once

#include "platform/time/Timer.h"

namespace kelmora {

class DisplayObject;

/// The developers' switch behind the logo: ten quick taps offer the choice of server.
class ServerPicker : private Owner {
public:
    explicit ServerPicker(DisplayObject& logo);

private:
    void onLogoClicked();

    int clickCount_ = 0;
    Timer reset_;
};

} // namespace kelmora
