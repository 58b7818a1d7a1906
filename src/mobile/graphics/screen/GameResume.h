#pragma once

#include <optional>
#include <string>

namespace kelmora {

/// The way back to a seat in a game that was interrupted.
struct GameResume {
    std::string remoteClass;
    std::string alias;
    int table = 0;
    int seat = 0;
    std::string seed;
    std::string playerId;

    /// The stored game, if it is the logged user's and belongs to the selected game and room.
    static std::optional<GameResume> stored(const std::string& remoteClass);
    /// A request is on its way.
    static bool waiting();
    /// No answer will come to it.
    static void stopWaiting();

    /// Sends it behind the spinner, and offers to try again when it fails.
    void request() const;
};

} // namespace kelmora
