/*
 * Decides whether a meld or a discard is allowed, giving the reason for a refusal or nothing when
 * the play may go ahead. The checks read the seat on turn from the state and change nothing; whose
 * turn it is and whether it has bought must be settled by the caller beforehand.
 */
#include "mobile/buraco/system/BuracoRules.h"

#include "mobile/buraco/system/CardLists.h"
#include "mobile/buraco/system/MeldOrder.h"

#include <algorithm>

namespace kelmora::buraco {
namespace {

bool holdsAll(const BuracoState& state, CardSpan cards) {
    // A card named twice is held only once.
    SysContainer hand(state.getCurrentHandCards());
    // Removes from a copy, so naming one card twice fails at the second removal.
    return std::ranges::all_of(cards, [&](SysCard card) { return hand.removeCard(card); });
}

} // namespace

std::string messageKeyOf(Refusal refusal) {
    switch (refusal) {
    case Refusal::NotYourTurn: return "notyourturn";
    case Refusal::AlreadyBought: return "alreadybuy";
    case Refusal::MustBuy: return "mustbuy";
    case Refusal::NoCardSelected: return "noselected";
    case Refusal::MoreThanOneCard: return "discard1";
    case Refusal::CardJustTaken: return "discard2";
    case Refusal::NeedsCleanCanastra: return "mustdopurecanasta";
    case Refusal::InvalidPlay: break;
    }
    return "invalidPlay";
}

std::optional<Refusal> checkMeldPlay(const BuracoState& state, CardSpan cards, std::optional<int> meldIdx) {
    const Melds& melds = state.currentMelds();
    // Tested before the index is used below.
    if (meldIdx && (*meldIdx < 0 || *meldIdx >= std::ssize(melds)))
        return Refusal::InvalidPlay;
    const CardSpan meld = meldIdx ? melds[static_cast<std::size_t>(*meldIdx)].getCards() : CardSpan();
    if (cards.empty() || !holdsAll(state, cards) || !isMeld(meld, cards))
        return Refusal::InvalidPlay;

    // One card left counts as going out, since the discard will take it: melding 4 of 5 cards
    // leaves none after the turn. A morto still to be had lifts the demand.
    const bool isGoingOut = state.getCurrentHandCards().size() <= cards.size() + 1 && !state.canTakeMorto();
    // The meld being extended is left out of the count, as the new cards may spoil it; it counts
    // again below if it is clean with them.
    const bool hasOtherCleanCanastra = getNumCleanCanastras(melds) > (isCleanCanastra(meld) ? 1 : 0);
    if (isGoingOut && !hasOtherCleanCanastra && !isCleanCanastra(joinCardsList(meld, cards)))
        return Refusal::NeedsCleanCanastra;
    return std::nullopt;
}

std::optional<Refusal> checkDiscard(const BuracoState& state, CardSpan cards, std::optional<SysCard> lastDiscard) {
    if (cards.empty())
        return Refusal::NoCardSelected;
    if (cards.size() > 1)
        return Refusal::MoreThanOneCard;
    // Without a `lastDiscard` the comparison is false, so any single card passes on.
    if (cards.front() == lastDiscard && state.getCurrentHandCards().size() > 1)
        return Refusal::CardJustTaken;
    if (!holdsAll(state, cards))
        return Refusal::InvalidPlay;
    return std::nullopt;
}

} // namespace kelmora::buraco
