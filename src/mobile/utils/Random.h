#pragma once

#include "platform/time/RandomSource.h"

#include <algorithm>
#include <cstdint>

namespace kelmora {

/// The xorshift generator behind reproducible deals. Seed 0 stands for the platform's random source.
class Random {
public:
    static constexpr double MAX_RATIO = 1.0 / 4294967295.0;

    /// A negative seed is taken modulo 2^32.
    explicit Random(std::int64_t seed = 0) : r_(static_cast<std::uint32_t>(seed)) {}

    /// In (0, 1] when seeded, so 1.0 does occur; in [0, 1) otherwise.
    double getNext() {
        if (r_ == 0) {
            return RandomSource::getInstance().next();
        }
        r_ ^= r_ << 21;
        r_ ^= r_ >> 3;
        r_ ^= r_ << 4;
        return r_ * MAX_RATIO;
    }

    /// An index in [0, count).
    int below(int count) { return std::min(static_cast<int>(getNext() * count), count - 1); }

private:
    std::uint32_t r_;
};

} // namespace kelmora
