#pragma once

#include <chrono>

namespace kelmora {

using namespace std::chrono_literals;

/// A span of time as the app writes it: `2s`, `0.3s`, `150ms`, `0.1s * index`.
using Seconds = std::chrono::duration<double>;

/// A moment on the scheduler's steady clock, counted from its start. Whole numbers keep equal deadlines equal.
using Instant = std::chrono::microseconds;

constexpr Instant toInstant(Seconds span) {
    return std::chrono::round<Instant>(span);
}

} // namespace kelmora
