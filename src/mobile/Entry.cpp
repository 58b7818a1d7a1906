/*
 * Builds the application's root in two stages. The constructor prepares the locale, the
 * controller, the areas, the service hosts and the tables, and then makes the device events, the
 * connection watch and start-up. setUpStage() shows the root and lets start-up begin, which gets
 * the first connection attempt as a callback.
 */
#include "mobile/Entry.h"

#include "mobile/AppAreas.h"
#include "mobile/ConnectionWatch.h"
#include "mobile/DeviceEvents.h"
#include "mobile/ServiceHosts.h"
#include "mobile/StartUp.h"
#include "mobile/Tables.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/screen/Splash.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "platform/display/Stage.h"

namespace kelmora {

Entry& Entry::start() {
    const auto entry = make<Entry>();
    setRoot(entry);
    // Kept out of the constructor, so that the root is already set when the stage work runs.
    entry->setUpStage();
    return *entry;
}

Entry& Entry::getInstance() {
    return dynamic_cast<Entry&>(root());
}

Entry::Entry() {
    ResourceBundle::currentLocale = Application::get().descriptor().buildLocale;
    ResourceBundle::resetBundles();
    QXMESharedController::initInstance();
    setUncaughtHandler(&QXMESharedController::logError);
    installAreas();
    installServiceHosts();
    registerTables();
    // Whether sound is on is decided when the app is activated.
    SoundMananger::setChannelSound(0);
    loadVibrationSetting();

    deviceEvents_ = std::make_unique<DeviceEvents>();
    connection_ = std::make_unique<ConnectionWatch>();
    // The callback is bound to the raw pointer, so connection_ must be made first.
    startUp_ = std::make_unique<StartUp>(own(connection_.get(), &ConnectionWatch::connect));
}

Entry::~Entry() = default;

void Entry::setUpStage() {
    StageBands::showScreen(*this);
    stage().resized.connect(own(&Rotation::fitActiveScreen));
    stage().objectAdded.connect(own(&somethingAdded));
    loadPreferredOrientation();
    startUp_->begin();
}

void Entry::removeSplashScreen() {
    Splash::getInstance().removeSplashScreen();
}

} // namespace kelmora
