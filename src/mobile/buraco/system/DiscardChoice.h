#pragma once

#include "mobile/buraco/system/BuracoState.h"

namespace kelmora {
class RandomSource;
}

namespace kelmora::buraco {

/// The card a bot discards, at any level; nothing when the hand on turn is empty. It avoids the `forbidden` card while
/// it holds another.
std::optional<SysCard> getLessUsefulCard(const BuracoState& state, std::optional<SysCard> forbidden,
                                         RandomSource& random);

} // namespace kelmora::buraco
