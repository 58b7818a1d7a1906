#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace kelmora {

class Value;

/// The game that the player was in last, for the way back to it. On disk and on the wire it is the same list.
struct StoredGame {
    std::string seed; ///< empty when a push names the game
    std::string playerId;
    int seat = -1;
    int table = -1;
    std::string roomType;
    std::string gameType;
    std::int64_t startTime = 0; ///< in milliseconds since 1970
    std::string alias;
    std::optional<std::string> tournament; ///< the index of its level

    static std::optional<StoredGame> read();
    /// Older lists, and those of the server, may end after the game type.
    static std::optional<StoredGame> fromList(const Value& list);
    void save() const;
    static void clear();
};

} // namespace kelmora
