#pragma once

namespace kelmora {

/// The ways in which the player's session ends.
class Session {
public:
    /// After a logout: the first screen with the login over it, and no trace of the user.
    static void returnToLogin();
    /// The server will not have this device back: forgets the user and every remembered credential.
    static void signOutLocally();
};

} // namespace kelmora
