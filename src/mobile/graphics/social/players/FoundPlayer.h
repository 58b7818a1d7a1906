#pragma once

#include <optional>
#include <string>

namespace kelmora {

/// One result of the player search.
struct FoundPlayer {
    std::string nick;
    /// The game and the room as the server words them; empty when the player is in none.
    std::string game;
    std::string room;
    int table = 0;
    bool online = false;
    bool running = false;
    bool tournament = false;
    /// The game type of the player's table.
    std::string target;

    /// Reads "nick:online:friend" or "nick:game:room:table:online:running:friend:kind:target".
    static FoundPlayer parse(const std::string& record);

    bool seated() const { return table > 0; }
    /// In lower case; none for a game that the app does not know.
    std::optional<std::string> gameType() const;
    /// None for a room that the search cannot lead to.
    std::optional<std::string> roomType() const;
    /// In a known game and room, at no game that is running.
    bool hasOpenTable() const { return seated() && !running && reachable(); }
    bool reachable() const { return gameType() && roomType(); }
    bool sitsAt(const std::string& gameType, int tableNumber) const;
    std::string statusText() const;
};

} // namespace kelmora
