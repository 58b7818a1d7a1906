#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <optional>
#include <string>
#include <vector>

namespace kelmora {

/// Sign-in with a Google account. This form is not supported.
class IdentityKit : public Service<IdentityKit> {
public:
    static constexpr int SIGN_IN_REQUIRED = 4;
    static constexpr int SIGN_IN_CANCELLED = 12501;

    struct User {
        std::string id;
        std::string email;
        std::string givenName;
        std::string familyName;
        std::string photoUrl;
        /// Empty when the user carries no authentication.
        std::string idToken;
    };

    /// Every sign-in asks for the e-mail, the profile and an ID token.
    struct Options {
        bool gamesSignIn = false;
        /// Paths on the provider's API host.
        std::vector<std::string> scopes;
        std::string serverClientId;
    };

    virtual bool isSupported() const { return false; }
    virtual void setUp(const Options& /*options*/) {}
    /// Tells whether the request was started; it then ends in `signedIn` or `failed`.
    virtual bool signIn() { return false; }
    virtual bool signOut() { return false; }
    virtual void disconnect() {}

    Signal<const User&> signedIn;
    Signal<> signedOut;
    /// The status code, and the user when one is known.
    Signal<int, const std::optional<User>&> failed;
    Signal<const User&> tokenUpdated;
    Signal<> tokenFailed;
};

} // namespace kelmora
