#pragma once

#include "mobile/extension/LeaderBoardExtension.h"
#include "platform/core/Owner.h"

namespace kelmora {

/// The coin leaderboard over the game-services kit. Its listeners end with it, when a new sign-in replaces it.
class NativeLeaderBoardExtension : public LeaderBoardExtension, private Owner {
public:
    NativeLeaderBoardExtension();

    bool isSupported() override;
    void submitScore(int score) override;
    void showLeaderboard() override;
};

} // namespace kelmora
