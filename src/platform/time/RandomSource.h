#pragma once

#include <cstdint>
#include <iterator>
#include <utility>

namespace kelmora {

/// Uniform random numbers for play and looks, not for secrets. A seed gives the same sequence on every machine.
class RandomSource {
public:
    explicit RandomSource(std::uint64_t seed) : state_(seed) {}
    virtual ~RandomSource() = default;

    /// The app's source, seeded by the system unless a test seeds it.
    static RandomSource& getInstance();

    void seed(std::uint64_t seed) { state_ = seed; }

    /// In [0, 1).
    virtual double next();

    /// In [0, count).
    int below(int count) { return static_cast<int>(next() * count); }

    template <class List>
    void shuffle(List& list) {
        using std::swap;
        for (int i = static_cast<int>(std::size(list)) - 1; i > 0; --i)
            swap(list[i], list[below(i + 1)]);
    }

private:
    std::uint64_t state_;
};

} // namespace kelmora
