#pragma once

#include "platform/kits/AdvertKit.h"
#include "platform/kits/AnalyticsKit.h"
#include "platform/kits/GameServicesKit.h"
#include "platform/kits/IdentityKit.h"
#include "platform/kits/PushKit.h"
#include "platform/kits/SocialKit.h"
#include "platform/kits/VibrationKit.h"
#include "support/platform/ScriptedDevice.h"

// Supported kits that record what they are asked and answer from the loop as their fields say. Get one with
// `scripted<ScriptedAdvertKit>()`; emit its signals for anything it does not do by itself.

namespace kelmora::test {

struct ScriptedVibrationKit : VibrationKit {
    std::vector<std::chrono::milliseconds> vibrations;

    bool isSupported() const override { return true; }
    void vibrate(std::chrono::milliseconds duration) override { vibrations.push_back(duration); }
};

struct ScriptedAdvertKit : AdvertKit, Owner {
    bool hasVideos = true;
    bool videoLoaded = false;
    std::vector<std::string> requestedUnits;
    int timesShown = 0;

    /// Ends the video on show, with a reward or without.
    void finishVideo(std::optional<double> reward) {
        if (reward)
            rewarded.emit(*reward, "coins");
        closed.emit();
    }

    bool isPlatformSupported() const override { return true; }
    bool isRewardedSupported() const override { return true; }
    bool isVideoLoaded() const override { return videoLoaded; }

    void loadVideo(const std::string& unitId) override {
        requestedUnits.push_back(unitId);
        post(own([this] {
            videoLoaded = hasVideos;
            hasVideos ? loaded.emit() : failed.emit(3);
        }));
    }

    void showVideo() override {
        ++timesShown;
        videoLoaded = false;
        post(own([this] {
            opened.emit();
            started.emit();
        }));
    }
};

struct ScriptedAnalyticsKit : AnalyticsKit {
    struct Event {
        std::string name;
        Json parameters;
    };

    std::vector<Event> events;
    std::vector<std::string> screens;
    std::string crashUserId;
    bool crashReports = false;

    /// The "action" of each event of one category.
    std::vector<std::string> actions(const std::string& category) const {
        std::vector<std::string> found;
        for (const Event& event : events)
            if (event.parameters["category"].text() == category)
                found.push_back(event.parameters["action"].text());
        return found;
    }

    bool isSupported() const override { return true; }
    bool start() override { return true; }
    void enableCrashReports() override { crashReports = true; }
    void setCrashUserId(const std::string& userId) override { crashUserId = userId; }
    void setCurrentScreen(const std::string& name, const std::string&) override { screens.push_back(name); }
    void logEvent(const std::string& name, const Json::Object& values) override { events.push_back({name, values}); }
};

struct ScriptedPushKit : PushKit, Owner {
    Authorisation status = Authorisation::Authorised;
    /// What the user answers when asked.
    Authorisation answer = Authorisation::Authorised;
    std::string token = "push-token";
    Settings settings;
    std::map<std::string, std::string> tags;
    int settingsOpened = 0;

    bool isSupported() const override { return true; }
    bool isServiceSupported() const override { return true; }
    Authorisation authorisation() const override { return status; }
    bool canOpenDeviceSettings() const override { return true; }
    void openDeviceSettings() override { ++settingsOpened; }
    std::string serviceToken() const override { return token; }
    bool canSendTags() const override { return true; }

    bool setUp(const Settings& given) override {
        settings = given;
        return true;
    }

    void requestAuthorisation() override {
        post(own([this] {
            status = answer;
            authorisationChanged.emit();
        }));
    }

    void registerDevice() override {
        post(own([this] { registered.emit(); }));
    }

    void sendTags(const std::map<std::string, std::string>& given) override {
        for (const auto& [key, value] : given)
            tags[key] = value;
    }
};

struct ScriptedIdentityKit : IdentityKit, Owner {
    User user{"g-1", "ana@mail.example", "Ana", "Lima", "https://photos.example/ana.jpg", "secret-id-token"};
    /// The status codes with which the next sign-ins fail.
    std::deque<int> failures;
    std::vector<Options> setUps;

    bool isSupported() const override { return true; }
    void setUp(const Options& options) override { setUps.push_back(options); }

    bool signIn() override {
        post(own([this] {
            if (failures.empty())
                return signedIn.emit(user);
            const int code = failures.front();
            failures.pop_front();
            failed.emit(code, std::nullopt);
        }));
        return true;
    }

    bool signOut() override {
        post(own([this] { signedOut.emit(); }));
        return true;
    }
};

struct ScriptedGameServicesKit : GameServicesKit, Owner {
    std::optional<Player> currentPlayer;
    std::vector<std::string> unlocked;
    std::map<std::string, int> steps;
    std::vector<int> scores;
    int achievementsShown = 0;
    std::vector<std::string> leaderboardsShown;

    bool supports(Provider provider) const override { return provider == Provider::PlayGames; }
    std::optional<Player> player() const override { return currentPlayer; }
    bool supportsAchievements() const override { return true; }
    void unlockAchievement(const std::string& id) override { unlocked.push_back(id); }
    void incrementAchievement(const std::string& id, int count) override { steps[id] += count; }
    void showAchievements() override { ++achievementsShown; }
    bool supportsLeaderboards() const override { return true; }
    void submitScore(const std::string&, int score) override { scores.push_back(score); }
    void showLeaderboard(const std::string& id) override { leaderboardsShown.push_back(id); }

    void initialise(Provider, const std::string&) override {
        post(own([this] { initialised.emit(); }));
    }

    void loadAchievements() override {
        post(own([this] { achievementsLoaded.emit(); }));
    }
};

/// Answers a login and the own profile by itself; dialogs and other requests wait for `noticed.emit`.
struct ScriptedSocialKit : SocialKit, Owner {
    /// Cleared before the launch, the app finds no kit, as on the desktop.
    bool available = true;
    Notice::Kind loginOutcome = Notice::Kind::LoggedIn;
    SocialProfile profile{"1001", "Ana Lima", "Ana", "female", "ana@mail.example"};
    bool loggedIn = false;
    std::string appId;
    std::vector<GraphRequest> requests;
    std::vector<Story> stories;
    std::vector<GameRequest> gameRequests;
    std::vector<Bytes> photos;

    bool isAvailable() const override { return available; }
    bool supportsNetwork() const override { return available; }
    void initialise(const std::string& id, const std::string&) override { appId = id; }
    bool isLoggedIn() const override { return loggedIn; }
    void logOut() override { loggedIn = false; }
    std::string accessToken() const override { return loggedIn ? "secret-access-token" : ""; }
    void showShareDialog(const Story& story) override { stories.push_back(story); }
    void showGameRequestDialog(const GameRequest& request) override { gameRequests.push_back(request); }
    void postPhoto(const std::string&, const Bytes& jpeg) override { photos.push_back(jpeg); }

    void logIn(const std::string&) override {
        post(own([this] {
            loggedIn = loginOutcome == Notice::Kind::LoggedIn;
            noticed.emit({.kind = loginOutcome});
        }));
    }

    void request(const GraphRequest& request) override {
        requests.push_back(request);
        if (request.path == "me")
            post(own([this] { noticed.emit({Notice::Kind::RequestResponse, "me", "{}", "", std::vector{profile}}); }));
    }
};

} // namespace kelmora::test
