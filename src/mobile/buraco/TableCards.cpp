/*
 * Keeps one card object for each id and puts the round's three layers into the table's display
 * tree. Parts ask createCard for a card and place it themselves; the destructor takes the layers,
 * with whatever lies on them, out of the longer-lived table.
 */
#include "mobile/buraco/TableCards.h"

#include "mobile/buraco/Round.h"

namespace kelmora::buraco {

TableCards::TableCards(Round& round) : RoundPart(round) {
    // Taking the index of `tranca_lock` puts the layer directly beneath it.
    table_.gameScreen->addChildAt(cardLayer, table_.gameScreen->childIndex(obj("tranca_lock")));
    table_.guiLayer->addChildAt(labelsLayer, 0);
    table_.guiLayer->addChildAt(effectsLayer, 1);
}

TableCards::~TableCards() {
    for (const auto& layer : {cardLayer, labelsLayer, effectsLayer})
        layer->removeFromParent();
}

Card& TableCards::createCard(const std::string& id, const DisplayObject& place) {
    // A known card keeps its place and its listener; listening again would handle a touch twice.
    if (Card* known = getCard(id))
        return *known;
    const auto card = make<Card>(id, true);
    card->placeLike(place);
    card->setTouchChildren(false);
    round_.selection.listenTo(*card, id);
    cards_.emplace(id, card);
    return *card;
}

Card* TableCards::getCard(const std::string& id) const {
    const auto found = cards_.find(id);
    return found == cards_.end() ? nullptr : found->second.get();
}

std::vector<Card*> TableCards::getCards(const CardIds& ids) const {
    std::vector<Card*> cards;
    for (const std::string& id : ids)
        if (Card* card = getCard(id))
            cards.push_back(card);
    return cards;
}

// onSelected takes no value, so it is called just when the state differs from the one asked for.
void setSelected(Card& card, bool selected) {
    if (card.selected != selected)
        card.onSelected();
}

void clearNewMarks(Card& card) {
    // Setting a mark redraws the face, which would uncover the stacked cards of a meld.
    if (card.highlight3())
        card.setHighlight3(false);
    if (card.highlight4())
        card.setHighlight4(false);
}

} // namespace kelmora::buraco
