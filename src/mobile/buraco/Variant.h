#pragma once

#include "mobile/buraco/system/BuracoState.h"

namespace kelmora::buraco {

/// All that the table asks to tell the nine game types of the family apart.
struct Variant {
    bool isFourPlayers = true;
    /// The discard pile cannot be looked through.
    bool hasClosedDiscard = false;
    /// Cards of one rank make a meld too.
    bool hasTrinca = false;
    bool isTranca = false;
    bool isKelBuraco = false;
    bool hasLocalEngine = false;

    static Variant of(std::string_view gameType);

    bool isMeldsVertical() const { return isKelBuraco; }
    bool hasSortButton() const { return isTranca || isKelBuraco; }
    bool isMyTeam(Seat seat) const { return seat == Seat::South || (seat == Seat::North && isFourPlayers); }
    Team teamOf(Seat seat) const { return isMyTeam(seat) ? Team::South : Team::North; }
};

} // namespace kelmora::buraco
