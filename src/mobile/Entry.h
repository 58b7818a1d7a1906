#pragma once

#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/social/IncomingLinks.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/PushAction.h"
#include "mobile/utils/ServerChoice.h"

namespace kelmora {

class ConnectionWatch;
class DeviceEvents;
class StartUp;

/// The application's root: the bottom of the screen stack, and the owner of start-up, the connection's life cycle and
/// the device's events. No screen includes it: what screens ask of the application lives in its static bases.
class Entry : public Screen,
              public AppState,
              public Edition,
              public ServerChoice,
              public IncomingLinks,
              public PushAction {
public:
    /// Makes the root and puts it on the stage. The rest follows from the loop.
    static Entry& start();
    static Entry& getInstance();

    Entry();
    ~Entry() override;

    void goBack() override {}
    static void removeSplashScreen();

private:
    void setUpStage();

    std::unique_ptr<DeviceEvents> deviceEvents_;
    std::unique_ptr<ConnectionWatch> connection_;
    std::unique_ptr<StartUp> startUp_;
};

} // namespace kelmora
