#pragma once

#include "mobile/extension/GoogleSignInExtension.h"
#include "platform/kits/GameServicesKit.h"
#include "platform/kits/IdentityKit.h"

namespace kelmora {

/// Signs the player in with a Google account and registers that identity on the game server. The game services add the
/// player's alias and picture. Every registration ends in one of its two callbacks; no token is ever logged.
class NativeGoogleSignInExtension : public GoogleSignInExtension, private Owner {
public:
    /// `signInCallback` is told true after each sign-in, and false when the game services refuse theirs.
    explicit NativeGoogleSignInExtension(Callback<bool> signInCallback);

    bool isSignIn() override { return signedIn_; }
    std::string getGoogleUserId() override { return user_.id; }
    std::string getGoogleEmail() override { return user_.email; }
    std::string getPlayerName() override { return player_.alias; }
    std::string getAvatar() override { return player_.imageUrl; }
    const std::string& getAuthUtilToken() const { return authUtilToken_; }

    bool signinSilently() override;
    bool logout() override;
    void resetVariables() override;
    void registerUser(ProfileCallback profileCreated, ErrorCallback errorCallback) override;
    void registerGoogleGamesGuestUser(ProfileCallback profileCreated, ErrorCallback errorCallback) override;

private:
    void setUpGameServices();
    void setUpIdentity(bool withGames);
    void startSignIn();
    void onSignedIn(const IdentityKit::User& user);
    void onSignInError(int status, const std::optional<IdentityKit::User>& user);
    void onGamesSignedIn();
    void sendRegistration();
    void giveUp(const std::string& error);

    Callback<bool> signInCallback_;
    ProfileCallback profileCreated_;
    ErrorCallback errorCallback_;
    IdentityKit::User user_;
    GameServicesKit::Player player_;
    std::string authUtilToken_;
    bool signedIn_ = false;
    bool retriedWithoutGames_ = false;
};

} // namespace kelmora
