#pragma once

#include <chrono>
#include <functional>

namespace kelmora {

/// Tells a search how long it has been running, so that the search itself needs no clock.
using Stopwatch = std::function<std::chrono::milliseconds()>;

} // namespace kelmora
