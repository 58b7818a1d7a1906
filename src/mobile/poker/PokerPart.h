#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/poker/PokerRules.h"

namespace kelmora::poker {

using Steps = std::vector<Tween>;

/// The base of the Poker table's collaborators. What they know changes when a call arrives and what they show when the
/// timeline gets there, so a burst of calls ends just as the same calls would one by one.
class PokerPart : public TablePart {
protected:
    /// The length of a step that only changes something.
    static constexpr Seconds BEAT = 0.1s;
    static constexpr Seconds COUNT = 0.5s;

    using TablePart::TablePart;

    bool isTexas() const;
    /// The seats of the list that the table has, each once.
    Positions known(const Positions& seats) const;
    Point avatarPlace(const Position& seat) const;
    /// Runs through the whole numbers between two amounts.
    Tween count(Chips from, Chips to, std::function<void(Chips)> show, Seconds duration = COUNT);
};

} // namespace kelmora::poker
