#pragma once

#include <cstdint>
#include <string>

namespace kelmora::trilha {

enum class TrilhaGameMode : std::uint8_t {
    PLACE_PIECES,
    MOVE_PIECES,
    REMOVE_PIECES, ///< Whoever has just closed a mill takes an opposing piece.
};

inline std::string toString(TrilhaGameMode mode) {
    if (mode == TrilhaGameMode::PLACE_PIECES)
        return "PLACE_PIECES";
    return mode == TrilhaGameMode::MOVE_PIECES ? "MOVE_PIECES" : "REMOVE_PIECES";
}

} // namespace kelmora::trilha
