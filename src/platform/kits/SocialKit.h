#pragma once

#include "platform/core/Bytes.h"
#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace kelmora {

struct SocialProfile {
    std::string id;
    std::string name;
    std::string firstName;
    std::string gender;
    std::string email;
};

/// The social network's login, graph and dialogs. Every outcome is a `Notice`. This form is not available.
class SocialKit : public Service<SocialKit> {
public:
    using Parameters = std::map<std::string, std::string>;

    struct Notice {
        enum class Kind {
            LoggedIn,
            LoginCancelled,
            LoginFailed,
            LoggedOut,
            DialogFinished,
            DialogCancelled,
            DialogFailed,
            RequestResponse,
            RequestFailed,
            AppInviteOpened,
        };

        Kind kind = Kind::LoggedOut;
        /// Of the graph request that it answers.
        std::string path;
        /// JSON text.
        std::string response;
        std::string error;
        /// The profiles that the kit recognised in the response.
        std::optional<std::vector<SocialProfile>> records;
    };

    struct GraphRequest {
        std::string path;
        std::string method = "GET";
        Parameters parameters;
        std::string permissions;
    };

    struct Story {
        std::string name;
        std::string message;
        std::string link;
        std::string pictureUrl;
        Parameters extra;
    };

    struct GameRequest {
        std::string message;
        std::string title;
        std::string data;
        /// Empty lets the user choose.
        std::string recipients;
    };

    virtual bool isAvailable() const { return false; }
    virtual bool supportsNetwork() const { return false; }
    virtual void initialise(const std::string& /*appId*/, const std::string& /*urlSuffix*/) {}

    virtual bool isLoggedIn() const { return false; }
    virtual void logIn(const std::string& /*permissions*/) {}
    virtual void logOut() {}
    virtual std::string accessToken() const { return {}; }

    /// The own profile is the path "me" and the friend list "me/friends".
    virtual void request(const GraphRequest& /*request*/) {}
    virtual void showShareDialog(const Story& /*story*/) {}
    virtual void showGameRequestDialog(const GameRequest& /*request*/) {}
    /// Answered under the path "me/photos".
    virtual void postPhoto(const std::string& /*message*/, const Bytes& /*jpeg*/) {}

    Signal<const Notice&> noticed;
};

} // namespace kelmora
