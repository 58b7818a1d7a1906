/*
 * Chooses between the discard pile and the draw pile for a bot, together with the melds to lay
 * afterwards. buyDecision first plans as if the pile were in hand, then asks whether that plan, or
 * hoarding, justifies taking it; otherwise it plans again with the draw pile's top card. All
 * planning works on copies, so the caller's state stays unchanged, and the same clock goes to
 * every search.
 */
#include "mobile/buraco/system/BuyDecision.h"

#include "mobile/buraco/system/CardLists.h"

#include <algorithm>

namespace kelmora::buraco {
namespace {

struct Plan {
    std::vector<Combination> plays;
    BuracoState finalState;
};

/// The best melds for the hand with these cards added, if any are worth laying.
std::optional<Plan> planWith(BuracoState state, CardSpan bought, BotLevel level, const SearchClock& clock) {
    state.currentHand().addCards(bought);
    auto best = getBestCombination(state, level, clock);
    if (!best)
        return std::nullopt;
    // Braces evaluate left to right, so the plays are worked out before `finalState` is moved
    // away.
    return Plan{generateCombinationsWithFinalState(state, best->finalState), std::move(best->finalState)};
}

bool containsCardFromDiscardOnMeld(const BuracoState& state, const Plan& plan) {
    return std::ranges::any_of(plan.plays, [&](const Combination& play) {
        return containsAny(play.getCardsToAddOnMeld(), state.discard.getCards());
    });
}

bool containsCardsFromHandOnDiscard(const BuracoState& state) {
    return containsAny(state.getCurrentHandCards(), state.discard.getCards());
}

bool isPileWorthTaking(const BuracoState& state, const Plan& plan) {
    const Cards& pile = state.discard.getCards();
    const double progress = state.getGameFinishPercentage();
    // Late on, a pile of 7 or more is not taken just because a meld uses it; a trinca or a 2 in it
    // still decides for it.
    const bool isTooLateForABigPile = progress > 0.95 && pile.size() > 6;
    if (containsCardFromDiscardOnMeld(state, plan) && !isTooLateForABigPile)
        return true;
    if (hasTrincaOnSequence(pile) || hasCuringaOnSequence(pile))
        return true;
    if (state.manoAmano())
        return progress < 0.4 && pile.size() > 4;
    // At progress 0.6 a pile of 4 is left and a pile of 5 is taken.
    return state.getCurrentHandCards().size() + pile.size() > 3 &&
           ((progress < 0.5 && pile.size() > 2) || (progress < 0.85 && pile.size() > 4));
}

/// Early in Buraco mano a bot with nothing to lay hoards a pile that holds its strongest suit and one of its twins.
bool isPileWorthHoarding(const BuracoState& state) {
    const Cards& hand = state.getCurrentHandCards();
    const Suit strongest = std::ranges::max(ALL_SUITS, {}, [&](Suit suit) { return countOfSuit(hand, suit); });
    return state.manoAmano() && hand.size() > 4 && state.getGameFinishPercentage() < 0.5 &&
           countOfSuit(state.discard.getCards(), strongest) > 0 && containsCardsFromHandOnDiscard(state);
}

} // namespace

Decision buyDecision(const BuracoState& state, BotLevel level, const SearchClock& clock) {
    Decision decision;
    auto plan = planWith(state, state.discard.getCards(), level, clock);
    if (plan ? isPileWorthTaking(state, *plan) : isPileWorthHoarding(state))
        decision.buy = Buy::Discard;
    else
        plan = planWith(state, state.deck.isEmpty() ? Cards{} : Cards{state.deck.getTopCard()}, level, clock);
    // A hoarded pile has no plan, so the decision then carries only the buy.
    if (!plan || plan->plays.empty())
        return decision;

    decision.plays = std::move(plan->plays);
    BuracoState& after = plan->finalState;
    // Laying the whole hand brings in the morto, so a second search plans from those cards with
    // nothing bought.
    if (after.getCurrentHandCards().empty() && after.hasMorto() && !containsCardsFromHandOnDiscard(state)) {
        after.moveFootToPlayerHand();
        if (auto withMorto = planWith(after, {}, level, clock))
            decision.playsAfterMorto = std::move(withMorto->plays);
    }
    return decision;
}

} // namespace kelmora::buraco
