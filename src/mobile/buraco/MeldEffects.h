#pragma once

#include "mobile/buraco/Canastra.h"
#include "platform/anim/Tween.h"

// The short celebrations over a meld. Each lives on the layer that it is given, and takes itself off again.
namespace kelmora::buraco {

/// A card's points, which rise from `place` as the card lands. The tweens are not queued; the first is the rise.
std::vector<Tween> showCardPoints(Clip& layer, Point place, int points);

/// The points of a canastra, rising from `place` at once, with their stars and sound.
void showCanastraEffect(Clip& layer, Point place, const Announcement& announcement);

} // namespace kelmora::buraco
