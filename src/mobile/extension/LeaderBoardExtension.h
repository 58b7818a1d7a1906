#pragma once

namespace kelmora {

/// The leaderboard service. This base does nothing.
class LeaderBoardExtension {
public:
    virtual ~LeaderBoardExtension() = default;

    virtual bool isSupported();
    virtual void submitScore(int score);
    virtual void showLeaderboard();
};

} // namespace kelmora
