#pragma once

#include "mobile/buraco/MeldPlace.h"

#include <string>

// What a meld's label says of it, and what is announced when that changes.
namespace kelmora::buraco {

enum class MeldKind { Plain, Clean, Dirty, Thousand };

struct Announcement {
    int points = 0;
    bool stars = false;
    /// Empty for silence.
    std::string sound{};
    /// It is taken away before it has faded.
    bool brief = false;

    bool operator==(const Announcement&) const = default;
};

MeldKind kindOf(MeldShape meld);
/// The frame of the label and of its extension.
std::string frameOf(MeldKind kind);

/// `before` has no cards for a new meld. `ours` tells whether it belongs to the player's side.
std::optional<Announcement> announcementFor(MeldShape before, MeldShape now, bool ours);

} // namespace kelmora::buraco
