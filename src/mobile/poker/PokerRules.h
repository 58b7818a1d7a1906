#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace kelmora::poker {

/// Wider than the wire's numbers, so that their sums and products cannot overflow.
using Chips = std::int64_t;

/// Seats are the letters "A" to "H", clockwise from the user's.
using Position = std::string;
using Positions = std::vector<Position>;
inline constexpr const char* OWN_SEAT = "A";

using CardIds = std::vector<std::string>;

Positions allSeats();
/// Which six of the eight seats a table of six uses depends on the chair from which the user sees it.
Positions seatsInUse(int tableSize, const std::string& playerId);

/// By rank with the aces last, then by suit letter.
bool orderCard(const std::string& firstId, const std::string& secondId);

/// What the server lets the user bet. A raise is stated as all that she adds now, the call included.
struct RaiseRange {
    static constexpr Chips NO_CAP = -1;
    /// The length of the slider's track.
    static constexpr int TRACK = 177;

    Chips callValue = 0;
    Chips minBet = 0;
    Chips maxRaiseValue = NO_CAP;

    Chips low() const { return callValue + minBet; }
    Chips high(Chips cash) const { return maxRaiseValue > 0 && maxRaiseValue < cash ? maxRaiseValue : cash; }

    bool callIsAllIn(Chips cash) const { return callValue > 0 && callValue >= cash; }
    bool callReachesCap() const { return callValue > 0 && maxRaiseValue != NO_CAP && callValue >= maxRaiseValue; }

    /// The raise at a distance along the track: a multiple of the step, but for the smallest raise and all the cash.
    Chips amountAt(int distance, Chips cash) const;
    int distanceOf(Chips amount, Chips cash) const;
    Chips stepUp(Chips amount, Chips cash) const;
    Chips stepDown(Chips amount) const;
};

struct ChipStack {
    Chips denomination = 0;
    Chips count = 0;

    bool operator==(const ChipStack&) const = default;
};

/// The picture of an amount: at most three stacks, the most valuable first.
std::vector<ChipStack> chipStacks(Chips value);

} // namespace kelmora::poker
