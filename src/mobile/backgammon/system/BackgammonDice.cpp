/*
 * Keeps the unplayed moves of a roll, each with the die that showed it, and removes them one by
 * one as they are played.
 */
#include "mobile/backgammon/system/BackgammonDice.h"

#include <algorithm>

namespace kelmora::backgammon {

BackgammonDice::BackgammonDice(int first, int second) {
    const std::size_t uses = first == second ? 2 : 1;
    // 4-4 becomes four entries with ids 1, 1, 2, 2, so the first die is used up before the second.
    unplayed_.insert(unplayed_.end(), uses, {first, 1});
    unplayed_.insert(unplayed_.end(), uses, {second, 2});
}

std::vector<int> BackgammonDice::getAvailableDiceNumbers() const {
    std::vector<int> numbers;
    for (const Die& die : unplayed_)
        numbers.push_back(die.number);
    return numbers;
}

std::optional<int> BackgammonDice::registerUsedDice(int number) {
    const auto die = std::ranges::find(unplayed_, number, &Die::number);
    if (die == unplayed_.end())
        return std::nullopt;
    const int id = die->id;
    unplayed_.erase(die);
    return id;
}

} // namespace kelmora::backgammon
