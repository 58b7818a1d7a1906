#pragma once

#include <string>
#include <string_view>

namespace kelmora {

inline constexpr std::string_view TOURNAMENT_ROOM = "TORNEIO";

/// Where an invitation leads.
struct Invitation {
    /// In lower case.
    std::string game;
    std::string room;
    int table = 0;
};

/// Not during a game or a tournament.
bool canOfferInvitation();

/// Selects the invited game and room and goes there, unless a game is running or the user is there already.
void followInvitation(const Invitation& invitation);

/// Closes and opens screens from the active one to the invited table. It stops at a screen that it does not know.
void walkTo(const Invitation& invitation);

} // namespace kelmora
