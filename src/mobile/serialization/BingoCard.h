#pragma once

#include "mobile/serialization/SerializationBase.h"

namespace kelmora {

/// One card of a bingo round, as the server sends it. Its cells are numbered 1 to 25, column by column.
class BingoCard : public SerializationBase {
public:
    static constexpr std::string_view CLASS_NAME = "com.vorlune.mobile.bingo.system.BingoCard";
    static constexpr int SIDE = 5;
    static constexpr int CELLS = SIDE * SIDE;
    static constexpr int CENTRE = 13;
    static constexpr int BALLS = 75;
    /// The two values of a cell that are no number.
    static constexpr int FREE = 0;
    static constexpr int JOKER = -1;

    int bingoCardId = 0;
    int bingoGameId = 0;
    int playerId = 0;
    /// Row by row.
    std::vector<std::vector<int>> numbers;
    /// The marks that the server has been told of.
    std::vector<int> numbersMarked;
    /// A claim on it was accepted.
    bool bingo = false;
    bool special = false;

    static bool isBall(int number) { return number >= 1 && number <= BALLS; }
    /// 0 for B to 4 for O.
    static int columnOf(int ball) { return (ball - 1) / (BALLS / SIDE); }
    /// The cells of every row, column and diagonal, and the four corners.
    static const std::vector<std::vector<int>>& patterns();

    /// Five rows of five values that a cell can have. Nothing below may be asked of any other card.
    bool isWellFormed() const;
    int valueAt(int cell) const { return numbers.at((cell - 1) % SIDE).at((cell - 1) / SIDE); }
    void putJoker(int cell) { numbers.at((cell - 1) % SIDE).at((cell - 1) / SIDE) = JOKER; }
    bool holds(int ball) const;
    /// Whether the marks complete a pattern, and no complete pattern has a number that was not called.
    bool alreadyBingoCheck(const std::vector<int>& openBalls) const;

    std::string toString() const;
    std::string getClassName() const override { return std::string(CLASS_NAME); }

protected:
    void describe(RecordFields& fields) override;
};

} // namespace kelmora
