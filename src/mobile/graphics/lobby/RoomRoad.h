#pragma once

#include <string>

namespace kelmora {

class RoomChoiceScreen;
class RoomScreen;

/// The one road into a room from wherever the player is: invitations, the search, links, bonuses and resuming take it.
/// All rooms answer to one listener class and the oldest gets the calls, so a room opened over another hears nothing.
class RoomRoad {
public:
    /// The open table's game has begun, whatever lies over it.
    static bool isGameRunning();
    /// This is a single-game edition, and of another game.
    static bool isOutsideEdition(const std::string& game);

    /// Leaves everything that lies over the game's room choice, opening that if need be, and selects the game and the
    /// room. The caller opens the room on the result. Null during a game, whose table then says why.
    static RoomChoiceScreen* toRoomChoice(const std::string& game, const std::string& room);
    /// Leaves everything that lies over the table list of that room. Null when it is not open, or during a game.
    static RoomScreen* backToTableList(const std::string& game, const std::string& room);
};

} // namespace kelmora
