#pragma once

#include "platform/core/Owner.h"

namespace kelmora {

class QXMEUser;

/// The Google sign-in service. This base does nothing, and never calls back.
class GoogleSignInExtension {
public:
    using ProfileCallback = Callback<std::shared_ptr<QXMEUser>>;
    using ErrorCallback = Callback<const std::string&>;

    /// The error of a device that has no identity kit.
    static constexpr const char* UNSUPPORTED_ERROR = "registerUserWithCallback(), google play games error: false";

    virtual ~GoogleSignInExtension() = default;

    virtual bool isSignIn();
    virtual std::string getGoogleUserId();
    virtual std::string getGoogleEmail();
    virtual std::string getPlayerName();
    virtual bool signinSilently();
    virtual bool logout();
    virtual void resetVariables();
    /// The address of the Google user's photo.
    virtual std::string getAvatar();
    virtual void registerUser(ProfileCallback profileCreated, ErrorCallback errorCallback);
    virtual void registerGoogleGamesGuestUser(ProfileCallback profileCreated, ErrorCallback errorCallback);

protected:
    bool initialized = false;
};

} // namespace kelmora
