#pragma once

#include "mobile/parchis/ParchisBoard.h"

#include <string>
#include <string_view>

namespace kelmora::parchis {

/// The server numbers the players by colour; the table turns the board so that the user is player 0. This translates
/// between the two. An id that names nothing gives none.
class ServerFrame {
public:
    /// "P1" (red) to "P4"; anything else counts as "P1".
    explicit ServerFrame(std::string_view myPlayerId = {});

    /// "red", "yellow", "green" or "blue".
    const char* colorOf(int player) const;
    int localPlayer(int serverPlayer) const { return (serverPlayer - rotation_ + PLAYERS) % PLAYERS; }

    /// From "12", "51c" or a home ("P2"), which gives HOME.
    std::optional<int> translateTileId(std::string_view id) const;
    /// From "P" and the digits of the player and the piece.
    std::optional<PieceId> translatePieceId(std::string_view id) const;
    std::string translateTileIdForServer(int tile) const;
    std::string translatePieceIdForServer(PieceId piece) const;

private:
    int rotation_ = 0;
};

} // namespace kelmora::parchis
