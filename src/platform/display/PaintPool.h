#pragma once

// For the platform's own .cpp files.

#include <functional>

namespace kelmora {

/// Runs one dear call of a painter on a thread of Qt's global pool while this thread waits.
/// Asked on any other thread, Qt hands every hundred spans of a fill to that pool and waits for them, which takes up to
/// ten times as long as the fill. `paint` must not draw text, as fonts belong to the thread that uses them.
void paintInPool(const std::function<void()>& paint);

} // namespace kelmora
