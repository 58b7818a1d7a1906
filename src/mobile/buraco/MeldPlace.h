#pragma once

#include "platform/display/Geometry.h"

#include <array>
#include <optional>
#include <vector>

namespace kelmora::buraco {

/// What a layout needs to know of a meld. It has at least one card.
struct MeldShape {
    int size = 1;
    /// The index of the card that acts as a wild.
    std::optional<int> wild{};
};

using MeldShapes = std::vector<MeldShape>;

/// Where a layout puts one meld.
struct MeldPlace {
    std::vector<Point> cards{};
    /// By card: the next one leaves too little of it to be read.
    std::vector<bool> covered{};
    /// The marks on the stacks in which a compacted meld hides its plain runs.
    std::array<std::optional<Point>, 2> arrows{};
    /// Holding it spreads it out.
    bool compacted = false;
};

/// A meld along one axis, measured from its first card.
struct MeldPattern {
    std::vector<double> cards{};
    std::array<std::optional<double>, 2> marks{};

    template <class Offset>
    static MeldPattern of(int size, Offset offset, std::array<std::optional<double>, 2> marks = {}) {
        MeldPattern pattern{.marks = marks};
        for (int card = 0; card < size; ++card)
            pattern.cards.push_back(offset(card));
        return pattern;
    }
};

} // namespace kelmora::buraco
