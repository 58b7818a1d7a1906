#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

/// Where in the portal the player is. The lobby writes it; the shell, the tables and the services read it.
class Selection {
public:
    /// In lower case ("buraco"); empty before the first choice.
    static inline std::string selectedGameType;
    /// As the server names it ("TREINO", "GALERA"); empty before the first choice.
    static inline std::string selectedRoomType;

    /// The games of the grid, in lower case.
    static inline std::vector<std::string> gameTypes;
    /// Game type to its colour as hexadecimal text, as the server sent them.
    static inline Map GAME_COLORS;

    /// The colour that the server gave the game, else the game's own, as 0xRRGGBB.
    static unsigned gameColor(const std::string& gameType);

    /// For the wire, where no choice is null.
    static Value gameOrNull() { return selectedGameType.empty() ? Value() : Value(selectedGameType); }
    static Value roomOrNull() { return selectedRoomType.empty() ? Value() : Value(selectedRoomType); }
};

} // namespace kelmora
