/*
 * Turns cards into ids and back around a single stored byte. Each constructor encodes its input at
 * once, and the getters decode the byte when asked, so no card carries separate fields that could
 * disagree.
 */
#include "mobile/system/SysCard.h"

#include "mobile/utils/TwoDigits.h"

namespace kelmora {

SysCard::SysCard(int value, Suit suit, DeckType deckType)
    : cardEncoded_(static_cast<std::uint8_t>(encodeCard(static_cast<int>(suit), value, static_cast<int>(deckType)))) {}

SysCard::SysCard(std::string_view id) : cardEncoded_(static_cast<std::uint8_t>(encodeCardWithId(id))) {}

SysCard SysCard::fromCode(int code) {
    // Narrowing the int straight to a byte would turn 258 into 2, the ace of hearts.
    const auto [suit, value, deckType] = decodeCard(code);
    return {value, static_cast<Suit>(suit), static_cast<DeckType>(deckType)};
}

std::string SysCard::getCardId() const {
    // The weight follows from the value, so the ace of hearts in deck "a" reads "c01a13".
    return getSuitAsString(getSuitAsInt()) + twoDigits(getValue()) + getDeckTypeAsString(decodeDeckType(cardEncoded_)) +
           twoDigits(getWeight());
}

Cards createCardsWithStringArr(const CardIds& ids) {
    Cards cards;
    // An id that names no card throws here, and the cards read so far are dropped.
    for (const auto& id : ids)
        cards.emplace_back(id);
    return cards;
}

CardIds getIdsFromCards(CardSpan cards) {
    CardIds ids;
    ids.reserve(cards.size());
    for (const SysCard card : cards)
        ids.push_back(card.getCardId());
    return ids;
}

std::string joinCardIds(CardSpan cards) {
    std::string text;
    for (const SysCard card : cards)
        text += (text.empty() ? "" : ",") + card.getCardId();
    return text;
}

} // namespace kelmora
