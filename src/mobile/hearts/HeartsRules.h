#pragma once

#include "mobile/graphics/table/tricks/TrickRules.h"

namespace kelmora::hearts {

/// How far a hand has come.
struct Progress {
    /// No card has been played yet.
    bool firstCardPlay = true;
    bool heartsLiberated = false;
};

tricks::Refusal refusal(std::string_view id, const tricks::Situation& situation, Progress progress);

} // namespace kelmora::hearts
