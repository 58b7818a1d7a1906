#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

class LoginScreen;

/// Takes a player who has just logged in back to the game that was interrupted, or to its room.
class PlayResumer {
public:
    static void resume(LoginScreen& login);
    /// The server's word on the interrupted game, in the form of `StoredGame`.
    static void updateResumePlayData(const Value& record);
};

} // namespace kelmora
