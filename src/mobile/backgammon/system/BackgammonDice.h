#pragma once

#include <optional>
#include <vector>

namespace kelmora::backgammon {

/// What is left to play of a roll. A double is four moves, two for each die.
class BackgammonDice {
public:
    BackgammonDice() = default;
    BackgammonDice(int first, int second);

    /// The unplayed values, in the order rolled.
    std::vector<int> getAvailableDiceNumbers() const;
    /// Plays a value and tells which of the table's dice (1 or 2) showed it; none when no such value is left.
    std::optional<int> registerUsedDice(int number);

private:
    struct Die {
        int number;
        int id;
    };

    std::vector<Die> unplayed_;
};

} // namespace kelmora::backgammon
