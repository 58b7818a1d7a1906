#pragma once

#include "mobile/serialization/Value.h"
#include "platform/display/Geometry.h"

/// What the table works out without a display. The rules of play are the server's.
namespace kelmora::maumau {

enum class Rank { Other, Ace, Seven, Nine, Jack, Queen };

/// The ranks that have an effect.
Rank rankOf(const std::string& cardId);

/// The distance between two cards of the user's row.
double getHandSpace(std::size_t handSize);

struct Pose {
    Point position;
    double rotation = 0;
};

/// A card's place in another player's fan, which bends at `middle`.
Pose fanPose(const Pose& first, const Pose& middle, const Pose& last, std::size_t index, std::size_t handSize);

/// The discard pile shows its top nine cards and every tenth below them.
bool showsInPile(std::size_t index, std::size_t pileSize);

struct Standing {
    std::string seat;
    int points = 0;
};

/// Fewest points first; of equals, the later seat.
std::vector<Standing> getOrderedPlayers(const Map& pointsBySeat);

} // namespace kelmora::maumau
