#include "mobile/buraco/system/Combination.h"

#include "mobile/buraco/system/CardLists.h"

namespace kelmora::buraco {

Cards Combination::getCardsToAddOnMeld() const {
    SysContainer added(sequence);
    added.removeCards(cardsFromMeld);
    return added.getCards();
}

std::vector<Combination> generateCombinationsWithFinalState(const BuracoState& start, const BuracoState& finalState) {
    const Melds& before = start.currentMelds();
    const Melds& after = finalState.currentMelds();
    std::vector<Combination> plays;
    for (std::size_t i = 0; i < after.size(); ++i) {
        Combination play{after[i].getCards(), {}, static_cast<int>(i)};
        // Matching by face takes a meld's second ace for an old card, so a bot keeps that ace in its hand.
        if (i < before.size())
            play.cardsFromMeld =
                cardsWhere(play.sequence, [&](SysCard card) { return contains(card, before[i].getCards()); });
        if (play.sequence.size() > play.cardsFromMeld.size())
            plays.push_back(std::move(play));
    }
    return plays;
}

} // namespace kelmora::buraco
