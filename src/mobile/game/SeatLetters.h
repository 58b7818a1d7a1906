#pragma once

#include <string_view>

namespace kelmora {

/// The seats of a table for up to eight, clockwise from the user's.
inline constexpr std::string_view SEAT_LETTERS = "ABCDEFGH";

/// The seats that a table of that size has, as the player with that id sees them.
constexpr std::string_view seatLettersInUse(int tableSize, std::string_view playerId) {
    if (tableSize == 4)
        return "ACEG";
    if (tableSize != 6)
        return SEAT_LETTERS;
    // Six seats are the server's eight without P4 and P8.
    if (playerId == "P1" || playerId == "P5")
        return "ABCEFG";
    if (playerId == "P2" || playerId == "P6")
        return "ABDEFH";
    return playerId == "P3" || playerId == "P7" ? "ACDEGH" : SEAT_LETTERS;
}

} // namespace kelmora
