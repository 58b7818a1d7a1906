/*
 * Hands score submissions and the request to show the leaderboard to the game-services kit, both
 * under the one Android leaderboard id that ExtensionManager supplies. Construction prepares the
 * native extensions first and then listens for the kit's load results, which are only logged.
 */
#include "mobile/extension/NativeLeaderBoardExtension.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/extension/NativeExtensionConfig.h"
#include "mobile/extension/ServiceHost.h"
#include "platform/kits/GameServicesKit.h"

namespace kelmora {

NativeLeaderBoardExtension::NativeLeaderBoardExtension() {
    NativeExtensionConfig::initNativeExtensions();
    GameServicesKit& kit = GameServicesKit::get();
    // Without leaderboard support no listener is connected, and isSupported() gives callers the
    // same answer.
    if (!kit.supportsLeaderboards())
        return;
    kit.leaderboardsLoaded.connect(own([](const std::vector<GameServicesKit::Leaderboard>& boards) {
        for (const auto& board : boards)
            ExtensionManager::log("Leaderboard " + board.id + ": " + board.displayName);
        ServiceHost::get().removeLoading();
    }));
    kit.leaderboardsFailed.connect(own([](const std::string& error) {
        ExtensionManager::log("Leaderboards error: " + error);
        // A failed load has to take the loading indicator down as well, or it would stay over the
        // screen.
        ServiceHost::get().removeLoading();
    }));
}

bool NativeLeaderBoardExtension::isSupported() {
    return GameServicesKit::get().supportsLeaderboards();
}

void NativeLeaderBoardExtension::submitScore(int score) {
    GameServicesKit::get().submitScore(ExtensionManager::getAndroidLeaderboardId(), score);
}

void NativeLeaderBoardExtension::showLeaderboard() {
    GameServicesKit::get().showLeaderboard(ExtensionManager::getAndroidLeaderboardId());
}

} // namespace kelmora
