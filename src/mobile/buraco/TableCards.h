#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// The round's one `Card` for each id, and the layers that it shows them on.
class TableCards : public RoundPart {
public:
    explicit TableCards(Round& round);
    ~TableCards() override;

    /// Cards at rest and meld labels: over the felt, under the counters and the seats.
    const std::shared_ptr<Clip> cardLayer = make<Clip>();
    /// Cards on their way to a hand or the discard pile, and that pile while it is fanned out: over the whole layout.
    const std::shared_ptr<Clip> labelsLayer = make<Clip>();
    /// The touch areas of the melds and the discard pile, and effects: over the cards, under the scoreboard, menus and
    /// dialogs.
    const std::shared_ptr<Clip> effectsLayer = make<Clip>();

    /// A new card lies face down like `place` and is on no layer yet. One that exists is returned as it is.
    Card& createCard(const std::string& id, const DisplayObject& place);
    /// Null for an id that is not on the table.
    Card* getCard(const std::string& id) const;
    /// In that order, without the unknown ones.
    std::vector<Card*> getCards(const CardIds& ids) const;
    bool empty() const { return cards_.empty(); }

private:
    std::map<std::string, std::shared_ptr<Card>> cards_;
};

void setSelected(Card& card, bool selected);
/// Takes off the marks of a card that has just been bought.
void clearNewMarks(Card& card);

} // namespace kelmora::buraco
