/*
 * Declares the interface to the platform's games service with defaults that do nothing: queries
 * answer false or none, and requests return without emitting a signal. No request returns its
 * outcome, so an override has to report through the signals, and listeners should be attached
 * before the request is made. Callers ask the `supports` queries first, because a request made to
 * this form is never answered.
 */
#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"
#include "platform/net/Json.h"

#include <optional>
#include <string>
#include <vector>

namespace kelmora {

/// The platform's games player, achievements and leaderboards. This form is not supported.
class GameServicesKit : public Service<GameServicesKit> {
public:
    enum class Provider { PlayGames, GameCenter };

    struct Player {
        std::string alias;
        std::string imageUrl;
    };

    struct Leaderboard {
        std::string id;
        std::string displayName;
    };

    virtual bool supports(Provider /*provider*/) const { return false; }
    /// Ends in `initialised`.
    virtual void initialise(Provider /*provider*/, const std::string& /*projectNumber*/) {}
    // None is the constant answer here, so a caller must test the optional before it reads the
    // alias or the image.
    virtual std::optional<Player> player() const { return std::nullopt; }
    virtual void registerPlayer() {}
    virtual bool supportsAuthToken() const { return false; }
    virtual void requestAuthToken() {}

    virtual bool supportsAchievements() const { return false; }
    virtual void unlockAchievement(const std::string& /*id*/) {}
    virtual void incrementAchievement(const std::string& /*id*/, int /*steps*/) {}
    /// Ends in `achievementsLoaded` or `achievementsFailed`.
    virtual void loadAchievements() {}
    virtual void showAchievements() {}

    // Answered apart from `supportsAchievements`: neither result may be inferred from the other.
    virtual bool supportsLeaderboards() const { return false; }
    virtual void submitScore(const std::string& /*leaderboardId*/, int /*score*/) {}
    virtual void showLeaderboard(const std::string& /*leaderboardId*/) {}

    Signal<> initialised;
    Signal<> signedIn;
    Signal<> signInFailed;
    Signal<const Json&> authTokenReceived;
    Signal<> achievementsLoaded;
    Signal<const std::string&> achievementsFailed;
    Signal<const std::vector<Leaderboard>&> leaderboardsLoaded;
    Signal<const std::string&> leaderboardsFailed;
};

} // namespace kelmora
