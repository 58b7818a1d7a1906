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
    /// The bots button shows only to the table's owner, and at the first ranked-pro level with a running bar.
    bool hasOwnersButton = true;
    /// The user's avatar gets the VIP mark on sitting down.
    bool crownsUser = true;
    /// Pictures are asked for by nick alone, whatever avatar id comes with the player.
    bool picturesByNick = false;
    bool swipeOpensChat = true;
    /// The social network's mark is the second of a list of `extraArgs`, not all of them.
    bool listsExtraArgs = false;
    /// Otherwise a light stays whole for all of the turn.
    bool lightsRunDown = true;
    /// Otherwise no felt shows during the game, or its colour says something.
    bool playerColorsFelt = true;
};

} // namespace kelmora
