/*
 * Splits a card in two layers: the outer clip is moved and stacked, while the face inside it
 * carries the value, the selection and the lift. The free functions search and stack lists of such
 * cards.
 */
#include "mobile/graphics/table/tricks/TrickCard.h"

namespace kelmora::tricks {
namespace {

constexpr double LIFT = 30;

} // namespace

TrickCard::TrickCard() : face_(make<Card>("", true)) {
    addChild(face_);
    hide();
    setTouchable(false);
    setHandCursor(true);
}

void TrickCard::setId(const std::string& id) {
    id_ = id;
    face_->setValue(id);
}

void TrickCard::setRaised(bool raised) {
    // onSelected is called just on a change, so repeating a state does not flip it. The height is
    // set outright and cannot add up.
    if (raised != face_->selected)
        face_->onSelected();
    face_->setY(raised ? -LIFT : 0);
}

Tween TrickCard::moveTo(const DisplayObject& marker, Seconds duration, Point offset) {
    return tween(*this, duration).like(marker).to(marker.position() + offset);
}

void TrickCard::placeAt(const DisplayObject& marker, Point offset) {
    placeLike(marker);
    moveBy(offset.x, offset.y);
}

CardRef findCard(const CardList& cards, const std::string& id) {
    const auto found = std::ranges::find(cards, id, &TrickCard::id);
    return found == cards.end() ? nullptr : *found;
}

std::vector<std::string> idsOf(const CardList& cards) {
    std::vector<std::string> ids;
    for (const CardRef& card : cards)
        ids.push_back(card->id());
    return ids;
}

void restack(const CardList& cards) {
    const auto height = [](const CardRef& card) { return card->parent() ? card->parent()->childIndex(*card) : -1; };
    // Raising the cards in list order leaves the last on top. A card without a parent counts as
    // -1, below those on the felt.
    if (!std::ranges::is_sorted(cards, {}, height))
        for (const CardRef& card : cards)
            card->raise();
    for (const CardRef& card : cards)
        card->face().fitIndex(Card::SIZE, card != cards.back());
}

} // namespace kelmora::tricks
