/*
 * Plans the rest of a bot's turn: it goes out when the melds cover a full hand, and otherwise
 * picks a discard from the cards outside them. Both public methods end in plan() and change
 * nothing.
 */
#include "mobile/cacheta/system/CachetaBot.h"

namespace kelmora::cacheta {
namespace {

constexpr std::size_t MOST_BAD_CARDS_TO_DECLARE = 2;

} // namespace

std::optional<CachetaBot::Plan> CachetaBot::planWithDiscard(const CardIds& hand, const std::string& discard) const {
    CardIds withDiscard = hand;
    withDiscard.push_back(discard);
    const Melds melds = rules_.getBestMelds(withDiscard, runs());
    // A tie declines the discard, and the bot draws instead.
    if (countCards(melds) <= countCards(rules_.getBestMelds(hand, runs())))
        return std::nullopt;
    // Planning on the hand as it was keeps the bot from throwing back the card it took.
    return plan(hand, melds);
}

CachetaBot::Plan CachetaBot::planAfterDraw(const CardIds& hand) const {
    return plan(hand, rules_.getBestMelds(hand, runs()));
}

CachetaBot::Plan CachetaBot::plan(const CardIds& hand, const Melds& melds) const {
    if (countCards(melds) >= HAND_SIZE)
        return {.goOut = melds};
    return getBestCardToDiscard(removeMelds(hand, melds));
}

CachetaBot::Plan CachetaBot::getBestCardToDiscard(const CardIds& loose) const {
    // Some card is loose here, since the melds hold fewer than HAND_SIZE cards.
    if (level_ != BotLevel::Hard)
        return {.discard = loose.at(0)};
    const CardIds bad = removeMelds(loose, rules_.getBestPairs(loose));
    // When every loose card is paired, the first pair is broken.
    return {.discard = bad.empty() ? loose.at(0) : bad.front(),
            .declares = bad.size() <= MOST_BAD_CARDS_TO_DECLARE && rules_.vira().has_value()};
}

} // namespace kelmora::cacheta
