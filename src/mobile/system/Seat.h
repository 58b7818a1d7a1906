#pragma once

#include <array>
#include <stdexcept>
#include <string>
#include <string_view>

namespace kelmora {

/// A place at a table of two or four. The user always sits south.
enum class Seat { South, North, East, West };

inline constexpr std::array<std::string_view, 4> SEAT_NAMES{"SOUTH", "NORTH", "EAST", "WEST"};

/// The seat's name in table calls.
inline std::string seatName(Seat seat) {
    return std::string(SEAT_NAMES.at(static_cast<std::size_t>(seat)));
}

inline Seat seatNamed(std::string_view name) {
    for (std::size_t i = 0; i < SEAT_NAMES.size(); ++i)
        if (SEAT_NAMES[i] == name)
            return static_cast<Seat>(i);
    throw std::invalid_argument("Wrong position: " + std::string(name));
}

} // namespace kelmora
