#pragma once

#include "platform/core/Owner.h"

namespace kelmora {

/// Picks the player's session up again after a connection: the interrupted game and the login.
class AutoLogin : public Owner {
public:
    /// Selects the game and room of a recent interrupted game, and drops the record of an old one.
    void recallInterruptedGame();
    /// Logs in by the link that opened the app, the launch parameters or the remembered credentials.
    void logIn();

private:
    bool wantsAutomaticLogin() const;
    void logInWithCredentials();
    void onKeychainOpened();
    void logInThroughSocialNetwork();

    bool hadGameRecord_ = false;
    int successConnectionCount_ = 0;
};

} // namespace kelmora
