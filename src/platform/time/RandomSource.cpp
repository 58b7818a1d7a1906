/*
 * Advances a 64-bit state by a fixed step and mixes it into a fraction; the shared instance starts
 * from two system draws.
 */
#include "platform/time/RandomSource.h"

#include <random>

namespace kelmora {

RandomSource& RandomSource::getInstance() {
    static RandomSource instance([] {
        std::random_device device;
        return std::uint64_t{device()} << 32 | device();
    }());
    return instance;
}

double RandomSource::next() {
    // SplitMix64: neighbouring seeds give unrelated sequences.
    std::uint64_t bits = state_ += 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    // The top 53 bits fit a double exactly, so the largest result is 1 - 2^-53.
    return static_cast<double>((bits ^ (bits >> 31)) >> 11) * 0x1p-53;
}

} // namespace kelmora
