#pragma once

#include "mobile/domino/system/DominoData.h"

#include <bitset>

namespace kelmora::domino {

/// What a bot remembers of one match. A seat that lacked a number is never thought to hold it again, even after a buy.
class DominoMemory {
public:
    DominoMemory() { numbersLeft_.fill(HALVES_PER_NUMBER); }

    void passed(int slot, int leftNumber, int rightNumber) {
        lackedBy_.at(leftNumber).set(slot);
        lackedBy_.at(rightNumber).set(slot);
    }

    void piecePlayed(const PieceData& piece) {
        --numbersLeft_.at(piece.getLeftNumber());
        --numbersLeft_.at(piece.getRightNumber());
    }

    bool playerWillPass(int slot, int number) const { return lackedBy_.at(number).test(slot); }

    /// Whether every piece with either number is on the line.
    bool isGameClosed(int leftNumber, int rightNumber) const {
        return numbersLeft_.at(leftNumber) == 0 && numbersLeft_.at(rightNumber) == 0;
    }

private:
    /// Seven pieces carry a number, its double twice.
    static constexpr int HALVES_PER_NUMBER = 8;

    std::array<std::bitset<4>, MAX_NUMBER + 1> lackedBy_{};
    std::array<int, MAX_NUMBER + 1> numbersLeft_{};
};

} // namespace kelmora::domino
