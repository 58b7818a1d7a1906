#pragma once

#include "mobile/system/Seat.h"
#include "mobile/utils/CardId.h"

#include <optional>
#include <vector>

namespace kelmora::tricks {

using Ids = std::vector<std::string>;

/// The message key that says why a card may not be played; none when it may.
using Refusal = std::optional<std::string_view>;

inline constexpr char HEARTS = 'c';
inline constexpr char SPADES = 'e';

inline constexpr int FULL_HAND = 13;
inline constexpr std::array SEATS{Seat::South, Seat::North, Seat::East, Seat::West};

/// One value for each seat.
template <class T>
struct PerSeat {
    std::array<T, SEATS.size()> values{};

    T& operator[](Seat seat) { return values.at(static_cast<std::size_t>(seat)); }
    const T& operator[](Seat seat) const { return values.at(static_cast<std::size_t>(seat)); }
};

/// What the play rules need to know on the player's turn.
struct Situation {
    Ids hand{};
    bool leading = false;
    char firstSuit = NO_SUIT;
    /// Of a game of thirteen cards.
    bool firstTrick = false;

    int count(char suit) const;
    bool holdsOnly(char suit) const { return count(suit) == std::ssize(hand); }
};

/// South and north, against east and west.
inline bool isOurSide(Seat seat) {
    return seat == Seat::South || seat == Seat::North;
}

/// The rule that all three games end with.
Refusal followSuit(std::string_view id, const Situation& situation);

} // namespace kelmora::tricks
