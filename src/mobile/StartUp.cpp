/*
 * Takes the app from launch to the first connection attempt. begin() sets two independent delays:
 * the short one measures the screen and plays the splash, the long one measures again. The end of
 * the splash leads on to the locale, the bundles and then the services, with the connection as the
 * last step. A bundle that cannot be read ends the app before any service starts.
 */
#include "mobile/StartUp.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/Splash.h"
#include "mobile/graphics/social/NewsLoader.h"
#include "mobile/graphics/social/Tindrel.h"
#include "mobile/graphics/web/NativeSocialUtil.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Log.h"
#include "platform/device/Application.h"
#include "platform/device/Device.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr Seconds SPLASH_DELAY = 10ms;
/// A device reports its final size only once it has finished turning.
constexpr Seconds REMEASURE_DELAY = 2.2s;

void logStageSize() {
    QXMESharedController::log("Stage " + Value(Layout::stageWidth).toString() + " x " +
                              Value(Layout::stageHeight).toString() +
                              (Layout::isLandscape() ? ", landscape" : ", portrait"));
}

/// "pt_br" names "_pt_BR". None for anything that is not one of the app's locales.
std::optional<std::string> localeParameter(const std::string& name) {
    // A name without an underscore, such as "pt", has only one part and gives no locale.
    const auto parts = QXStringUtils::split(Application::get().launchParameter(name).value_or(""), "_");
    if (parts.size() < 2)
        return std::nullopt;
    const std::string locale = "_" + parts[0] + "_" + QXStringUtils::toUpperCase(parts[1]);
    return ResourceBundle::isAvailable(locale) ? std::optional(locale) : std::nullopt;
}

// The order matters when both parameters are given: "locale" clears the user's preferred locale,
// so "userLocale" has to be applied after it. The bundles are reset after each change so that they
// follow the new locale.
void applyLocaleParameters() {
    if (const auto locale = localeParameter("locale")) {
        ResourceBundle::currentLocale = *locale;
        // Drawing the splash has already fallen back on the build's locale.
        ResourceBundle::userPreferredLocale.reset();
        ResourceBundle::resetBundles();
    }
    if (const auto locale = localeParameter("userLocale")) {
        ResourceBundle::userPreferredLocale = locale;
        ResourceBundle::resetBundles();
    }
}

/// The app has neither addresses nor words without these two.
bool loadBundles() {
    for (const ResourceBundle* bundle : {&ResourceBundle::getConfig(), &ResourceBundle::getMessages()}) {
        if (!bundle->isLoaded()) {
            logging::error("Cannot start: " + bundle->fileName() + " cannot be read");
            return false;
        }
    }
    // Fetched here too, but not checked: start-up goes on whether or not the tutorial texts could
    // be loaded.
    ResourceBundle::getTutorialMessages();
    return true;
}

// A single active network without "mobile" in its name settles the answer as false, while inactive
// ones do not count. With "mobile" active and "WiFi" inactive the result is true; with both active
// it is false. No active network, or an unknown list, also gives false.
bool isOnMobileDataOnly() {
    bool mobileData = false;
    for (const NetworkInterface& network :
         Device::get().facts.networkInterfaces.value_or(std::vector<NetworkInterface>())) {
        if (network.active && !QXStringUtils::contains(network.name, "mobile"))
            return false;
        mobileData = mobileData || network.active;
    }
    return mobileData;
}

/// A service that fails does not keep the others from starting.
void step(const std::string& name, const std::function<void()>& start) {
    try {
        start();
    } catch (const std::exception& error) {
        QXMESharedController::log("Error starting " + name + ": " + error.what(), QXMESharedController::ERROR);
    }
}

} // namespace

StartUp::StartUp(Callback<> connect) : connect_(std::move(connect)) {}

StartUp::~StartUp() = default;

void StartUp::begin() {
    after(SPLASH_DELAY, own([this] {
              Layout::initScreenSize();
              logStageSize();
              Splash::getInstance().play(own(&StartUp::onSplashPlayed));
          }));
    // Counted from begin(), not from the end of the splash, so it may run before or after the
    // services have started.
    after(REMEASURE_DELAY, own(&StartUp::remeasure));
}

void StartUp::remeasure() {
    // A loading banner or an open table keeps the size measured before; the splash and the
    // background are scaled again in either case.
    if (!Screen::loadingBanner && !ScreenStack::isTableActive())
        Layout::initScreenSize();
    logStageSize();
    Splash::getInstance().rescale();
    if (const auto& background = ScreenStack::getActiveScreen().background)
        Layout::scaleObj(*background);
}

void StartUp::onSplashPlayed() {
    applyLocaleParameters();
    // The return keeps the code below, which needs the messages, from running after the exit has
    // been asked for.
    if (!loadBundles())
        return Application::get().exit(EXIT_FAILURE);
    DeviceID::initDeviceInfo();
    if (isOnMobileDataOnly())
        Dialogs::showOverlay(tr("isIn3g"))->showIn(Band::Notice);
    else
        startServices();
}

void StartUp::startServices() {
    step("the news", &NewsLoader::init);
    step("the native services", &ExtensionManager::getInstance);
    step("the adverts", [] { ExtensionManager::getAds().loadRewardedVideo(); });
    step("the social network", &NativeSocialUtil::getInstance);
    // Held in a member, so the listener lives as long as this object.
    step("the chat listener", [this] { tindrel_ = std::make_unique<Tindrel>(); });
    step("the push tag", [] {
        ExtensionManager::getInstance().getPushExtension().setTag({{"game", Edition::getAppGameType()}});
    });
    step("the video button", [] {
        Screen::watchVideo = make<WatchVideo>();
        Screen::watchVideo->putOnStage();
    });
    // Comes last, so that each service above has had its turn to start before the server can
    // answer.
    step("the connection", connect_);
}

} // namespace kelmora
