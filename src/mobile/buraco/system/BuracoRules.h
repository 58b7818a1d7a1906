#pragma once

#include "mobile/buraco/system/BuracoState.h"

// Which plays the seat on turn may make once it has bought.
namespace kelmora::buraco {

enum class Refusal {
    NotYourTurn,
    AlreadyBought,
    MustBuy,
    InvalidPlay,
    NoCardSelected,
    MoreThanOneCard,
    CardJustTaken,
    NeedsCleanCanastra,
};

std::string messageKeyOf(Refusal refusal);

/// A new meld, or an addition to the team's meld of that number.
std::optional<Refusal> checkMeldPlay(const BuracoState& state, CardSpan cards, std::optional<int> meldIdx = {});

/// `lastDiscard` was taken as a pile of one card, and may go back only when the hand holds nothing else.
std::optional<Refusal> checkDiscard(const BuracoState& state, CardSpan cards, std::optional<SysCard> lastDiscard);

} // namespace kelmora::buraco
