#pragma once

#include "platform/display/Geometry.h"

#include <optional>

namespace kelmora {

/// Where a game departs from the common table in a fact rather than in a step.
struct TableTraits {
    /// Of the logo on the waiting table.
    double logoWidth = 210;
    /// For a table with no room for the logo: where a shorter waiting text stands alone.
    std::optional<Point> loneWaitingText;
    /// The first ranked-pro level turns the bots button into the owner's.
    bool hasOwnersButton = true;
    bool swipeOpensChat = true;
    /// The social network's mark is the second of a list of `extraArgs`, not all of them.
    bool listsExtraArgs = false;
    /// Otherwise a light stays whole for all of the turn.
    bool lightsRunDown = true;
};

} // namespace kelmora
