#pragma once

#include <array>

/// The player's chat status as the frames of the symbol `ChatStatusLabel`: 1 online, 2 offline, 3 invisible.
namespace kelmora::chatStatus {

int currentFrame();
/// The two statuses that can be chosen instead.
std::array<int, 2> otherFrames();
/// Applies and stores the status, and tells the server.
void choose(int frame);

} // namespace kelmora::chatStatus
