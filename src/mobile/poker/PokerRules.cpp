/*
 * Holds the arithmetic of the table, free of any screen: seat lists, card order, raise amounts
 * along the slider and the split of an amount into chip stacks.
 */
#include "mobile/poker/PokerRules.h"

#include "mobile/game/SeatLetters.h"
#include "mobile/utils/CardId.h"

#include <algorithm>
#include <tuple>

namespace kelmora::poker {

namespace {

// Must stay in descending order, as chipStacks takes the largest chips first.
constexpr Chips DENOMINATIONS[] = {25000000, 5000000, 1000000, 250000, 50000, 10000, 2000, 500, 100, 25, 5, 1};
constexpr std::size_t MAX_STACKS = 3;

// False sorts before true, so rank 1 comes after all other ranks.
auto sortKey(const std::string& id) {
    return std::tuple(cardRank(id) == 1, cardRank(id), cardSuit(id));
}

Positions seatsOf(std::string_view letters) {
    Positions seats;
    for (const char letter : letters)
        seats.emplace_back(1, letter);
    return seats;
}

} // namespace

Positions allSeats() {
    return seatsOf(SEAT_LETTERS);
}

Positions seatsInUse(int tableSize, const std::string& playerId) {
    return seatsOf(seatLettersInUse(tableSize, playerId));
}

bool orderCard(const std::string& firstId, const std::string& secondId) {
    return sortKey(firstId) < sortKey(secondId);
}

Chips RaiseRange::amountAt(int distance, Chips cash) const {
    // With a call of 10, a step of 20 and 1000 in cash, distance 88 gives 512, rounded down to
    // 500. Distance 0 gives 30, which rounding makes 20 and the last line lifts back to 30.
    Chips amount = distance * (high(cash) - low()) / TRACK + low();
    if (amount < cash && minBet > 0)
        amount -= amount % minBet;
    return std::max(amount, low());
}

int RaiseRange::distanceOf(Chips amount, Chips cash) const {
    const Chips span = high(cash) - low();
    // Without a span there is nothing to divide by, and the knob stays at 0.
    return span <= 0 ? 0 : static_cast<int>(std::clamp<Chips>((amount - low()) * TRACK / span, 0, TRACK));
}

Chips RaiseRange::stepUp(Chips amount, Chips cash) const {
    return std::min({amount + minBet, cash, maxRaiseValue >= 0 ? maxRaiseValue : cash});
}

Chips RaiseRange::stepDown(Chips amount) const {
    return std::max(amount - minBet, low());
}

std::vector<ChipStack> chipStacks(Chips value) {
    std::vector<ChipStack> stacks;
    for (const Chips denomination : DENOMINATIONS) {
        // A round amount looks better as a stack of the next smaller chip than as a single one.
        const bool used = denomination <= 5 ? value >= denomination : value > denomination;
        // After three stacks the rest is dropped: 768 becomes 1 x 500, 2 x 100 and 2 x 25, without
        // the last 18. An amount of 0 gives no stacks.
        if (used && stacks.size() < MAX_STACKS) {
            stacks.push_back({denomination, value / denomination});
            value %= denomination;
        }
    }
    return stacks;
}

} // namespace kelmora::poker
