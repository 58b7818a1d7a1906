#pragma once

namespace kelmora {
class RandomSource;
}

namespace kelmora::chess {

struct Position;

/// Scores positions for the search: material, piece placement, pawn structure and king safety.
class Eval {
public:
    /// An `easy` evaluator values every piece like a pawn and now and then sees nothing at all.
    Eval(bool easy, RandomSource& random) : easy_(easy), random_(random) {}

    /// Hundredths of a pawn, from the point of view of the side to move.
    int eval(const Position& position) const;

private:
    bool easy_;
    RandomSource& random_;
};

} // namespace kelmora::chess
