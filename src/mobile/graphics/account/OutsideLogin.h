#pragma once

#include "platform/core/Owner.h"
#include "platform/time/Duration.h"
#include <optional>

namespace kelmora {

class LoginScreen;
class QXMEUser;

/// The way in through the social network.
class SocialLogin : private Owner {
public:
    explicit SocialLogin(LoginScreen& screen) : screen_(screen) {}

    void start();
    /// The server does not know the social account: joins it to the user who is logged in, or asks the player.
    void askIfIsOrbiskUser();

    /// The site's page that joins the social account to an existing one.
    static std::string associationPage();

private:
    LoginScreen& screen_;
};

/// The way in through Google. One sign-in runs at a time.
class GoogleLogin : private Owner {
public:
    explicit GoogleLogin(LoginScreen& screen) : screen_(screen) {}

    void start();

private:
    void onGoogleResponse(const std::shared_ptr<QXMEUser>& user);
    void onGoogleCancel() { startedAt_.reset(); }
    void onGoogleError(const std::string& error);

    LoginScreen& screen_;
    /// Set while a sign-in is under way.
    std::optional<Instant> startedAt_;
};

} // namespace kelmora
