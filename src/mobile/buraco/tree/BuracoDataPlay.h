#pragma once

#include "mobile/system/SysCard.h"

#include <optional>

namespace kelmora::buraco {

/// One step of a plan: a new meld of three cards, or one card added to a meld.
class BuracoDataPlay {
public:
    static BuracoDataPlay newMeld(std::array<SysCard, 3> cards) { return {cards, std::nullopt}; }
    static BuracoDataPlay addition(SysCard card, int meldIdx) { return {{card}, meldIdx}; }

    CardSpan cards() const { return CardSpan(cards_).first(meldIdx_ ? 1 : 3); }
    /// Nothing for a new meld.
    std::optional<int> meldIdx() const { return meldIdx_; }

private:
    BuracoDataPlay(std::array<SysCard, 3> cards, std::optional<int> meldIdx) : cards_(cards), meldIdx_(meldIdx) {}

    std::array<SysCard, 3> cards_;
    std::optional<int> meldIdx_;
};

} // namespace kelmora::buraco
