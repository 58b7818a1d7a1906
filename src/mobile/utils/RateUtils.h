#pragma once

#include <string>

namespace kelmora {

/// The ways out of the app to the store and to the device's settings.
class RateUtils {
public:
    /// This app's page in the store.
    static void goToDefaultMarketORStore();
    /// The page of the maker's app with that game word.
    static void goToMarketOrStore(const std::string& game);
    static void goToMoreGames();
    static void openSettings();
};

} // namespace kelmora
