#pragma once

#include "mobile/graphics/component/Card.h"

namespace kelmora::poker {

/// A card of the Poker table. It is made face down, hidden and blind to touches, and turns over without animation.
class CardPoker : public Card {
public:
    /// Stands for a card whose face the user may not see.
    static constexpr const char* UNKNOWN = "o01";

    CardPoker() : Card(UNKNOWN, true) {}
    void setUp() override;

    void reveal(const std::string& id);
    /// Chosen for the exchange, or part of the winning combination.
    void setMarked(bool marked);
    void markAsKicker() { setHighlight2(true); }
    /// Dims a folded card.
    void veil() { child("hidden").show(); }
    bool veiled() const { return child("hidden").visible(); }

    /// Its place in the hand, from 0.
    int slot = 0;
};

} // namespace kelmora::poker
