/*
 * Judges the hands of one deal. Each search first divides the cards into jokers and naturals by
 * the vira and leaves the grouping to MeldsHandler. Results are compared by how many cards they
 * meld, not by how many melds there are. Going out needs HAND_SIZE melded cards, and being on good
 * means that a hand comes close to that.
 */
#include "mobile/cacheta/system/CachetaRules.h"

namespace kelmora::cacheta {
namespace {

constexpr int SET_SUITS = 3;
constexpr int PAIR_SUITS = 2;
constexpr int TWO_MELDS = 6;
constexpr int FEWEST_MELDED_ON_GOOD = 4;

bool isRed(SysCard card) {
    return card.getSuit() == Suit::Hearts || card.getSuit() == Suit::Diamonds;
}

} // namespace

bool CachetaRules::isJoker(const std::string& cardId) const {
    const SysCard card(cardId);
    // The modulo wraps the top value round: a vira of value KING gives KING % KING + 1 = 1.
    // Without a vira no card is a joker.
    return vira_ && card.getValue() == vira_->getValue() % SysCard::KING + 1 && isRed(card) == isRed(*vira_);
}

CachetaRules::Split CachetaRules::split(const CardIds& cards) const {
    Split result;
    for (const std::string& card : cards)
        (isJoker(card) ? result.jokers : result.naturals).push_back(card);
    return result;
}

Melds CachetaRules::getBestMelds(const CardIds& cards, Runs runs) const {
    const auto [naturals, jokers] = split(cards);
    return MeldsHandler::getBestMelds(naturals, jokers, SET_SUITS, SET_SUITS, runs == Runs::Counted);
}

Melds CachetaRules::getBestPairs(const CardIds& cards) const {
    const auto [naturals, jokers] = split(cards);
    return MeldsHandler::getBestMelds(naturals, jokers, PAIR_SUITS, SET_SUITS, false);
}

std::optional<Melds> CachetaRules::findGoingOut(const CardIds& cards, Runs runs,
                                                const std::optional<std::string>& required) const {
    const auto [naturals, jokers] = split(cards);
    Melds melds =
        MeldsHandler::getLargestMelds(naturals, jokers, SET_SUITS, SET_SUITS, runs == Runs::Counted, required);
    if (countCards(melds) < HAND_SIZE)
        return std::nullopt;
    return melds;
}

bool CachetaRules::isOnGood(const CardIds& hand) const {
    const Melds melds = getBestMelds(hand);
    const int melded = countCards(melds);
    if (melded > TWO_MELDS)
        return true;
    if (melded < FEWEST_MELDED_ON_GOOD)
        return false;
    // With nine cards, three are loose here; a pair among them leaves one, which is enough.
    if (melded == TWO_MELDS) {
        const CardIds loose = removeMelds(hand, melds);
        if (removeMelds(loose, getBestPairs(loose)).size() <= 1)
            return true;
    }
    // Otherwise one extra joker stands for a card to come, and the hand passes if nine cards can
    // then be melded.
    auto [naturals, jokers] = split(hand);
    jokers.emplace_back(MeldsHandler::VIRTUAL_JOKER);
    return countCards(MeldsHandler::getBestMelds(naturals, jokers, SET_SUITS, SET_SUITS)) >= HAND_SIZE;
}

int countCards(const Melds& melds) {
    std::size_t count = 0;
    for (const CardIds& meld : melds)
        count += meld.size();
    return static_cast<int>(count);
}

CardIds removeMelds(CardIds cards, const Melds& melds) {
    // Removal goes by id and takes out each equal id, so the cards passed in need distinct ids.
    for (const CardIds& meld : melds)
        for (const std::string& card : meld)
            std::erase(cards, card);
    return cards;
}

} // namespace kelmora::cacheta
