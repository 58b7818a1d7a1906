/*
 * Checks a bingo card's shape and its marks against the winning patterns, and names its fields for
 * serialization. Patterns hold cell numbers, which valueAt turns into a row and column of the
 * grid. That lookup throws on a grid that is too small, so isWellFormed has to pass before a win
 * is checked.
 */
#include "mobile/serialization/BingoCard.h"

#include "mobile/utils/CollectionUtils.h"

namespace kelmora {

using CollectionUtils::contains;
using std::ranges::all_of;

const std::vector<std::vector<int>>& BingoCard::patterns() {
    static const auto all = [] {
        std::vector<std::vector<int>> list{{1, 7, 13, 19, 25}, {5, 9, 13, 17, 21}, {1, 5, 21, 25}};
        for (int i = 0; i < SIDE; ++i) {
            const int top = i * SIDE + 1;
            // Cells run down the columns, so a row steps by 5: for i = 1 this is 2, 7, 12, 17, 22,
            // while the column below is 6 to 10.
            list.push_back({i + 1, i + 6, i + 11, i + 16, i + 21});
            list.push_back({top, top + 1, top + 2, top + 3, top + 4});
        }
        return list;
    }();
    return all;
}

bool BingoCard::isWellFormed() const {
    const auto isValue = [](int value) { return value >= JOKER && value <= BALLS; };
    return numbers.size() == SIDE &&
           all_of(numbers, [&](const auto& row) { return row.size() == SIDE && all_of(row, isValue); });
}

bool BingoCard::holds(int ball) const {
    return std::ranges::any_of(numbers, [ball](const auto& row) { return contains(row, ball); });
}

bool BingoCard::alreadyBingoCheck(const std::vector<int>& openBalls) const {
    const auto allAmong = [this](const std::vector<int>& pattern, const std::vector<int>& balls) {
        // Free cells and jokers count as met in both lists, as they have no ball to mark or call.
        return all_of(pattern, [&](int cell) { return !isBall(valueAt(cell)) || contains(balls, valueAt(cell)); });
    };
    bool won = false;
    for (const auto& pattern : patterns()) {
        if (!allAmong(pattern, numbersMarked))
            continue;
        // One completed pattern with an uncalled number rejects the whole card, even if another
        // pattern was won properly. Uncalled marks in unfinished patterns do no harm.
        if (!allAmong(pattern, openBalls))
            return false;
        won = true;
    }
    return won;
}

std::string BingoCard::toString() const {
    return "bingoCardId: " + std::to_string(bingoCardId) + " numbers: " + Value(numbers).toString();
}

void BingoCard::describe(RecordFields& fields) {
    fields.add("bingoCardId", bingoCardId);
    fields.add("bingoGameId", bingoGameId);
    fields.add("playerId", playerId);
    fields.add("numbers", numbers);
    fields.add("numbersMarked", numbersMarked);
    fields.add("bingo", bingo);
    fields.add("special", special);
}

} // namespace kelmora
