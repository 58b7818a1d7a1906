/*
 * Looks up a symbol's frames by label and labels by frame.
 */
#include "platform/art/Symbol.h"

namespace kelmora::art {

std::optional<int> Symbol::frameOf(std::string_view label) const {
    for (const auto& [known, frame] : labels)
        if (known == label)
            return frame;
    return std::nullopt;
}

// With labels on frames 1 and 5, frame 7 gives the second; before the first label it gives "".
std::string Symbol::labelAt(int frame) const {
    const std::pair<std::string, int>* last = nullptr;
    for (const auto& label : labels)
        if (label.second <= frame && (!last || label.second > last->second))
            last = &label;
    return last ? last->first : "";
}

} // namespace kelmora::art
