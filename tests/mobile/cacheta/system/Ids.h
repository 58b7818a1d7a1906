#pragma once

#include "mobile/system/SysCard.h"

#include <sstream>

namespace kelmora::cacheta {

/// The full ids of cards written like "c07 p07b": of deck "a" unless it says otherwise.
inline CardIds ids(const std::string& cards) {
    CardIds result;
    std::istringstream words(cards);
    for (std::string word; words >> word;)
        result.push_back(SysCard(word + "a").getCardId());
    return result;
}

} // namespace kelmora::cacheta
