#pragma once

#include "mobile/graphics/table/rummy/RummyCards.h"

namespace kelmora::scala40 {

/// Shows the suit that a joker stands for, or none for the empty text. Other cards are left alone.
void showJokerSuit(Card& card, const std::string& suit);

/// The melds that lie on the table. A meld's place in the list is its index on the wire.
class MeldBoard : public TablePart {
public:
    static constexpr int NO_MELD = -1;

    MeldBoard(GameScreen& table, rummy::RummyCards& cards) : TablePart(table), cards_(cards) {}

    void clear();
    /// Lays the whole board out again, fetching each card from wherever it is. A card that is nowhere is made on a
    /// refresh; otherwise that throws, and nothing changes.
    void show(const rummy::Melds& melds, bool refresh, Seconds duration);
    /// Null when that meld neither holds the joker nor has just given it up.
    std::shared_ptr<Card> takeJoker(int index, const std::string& id);
    /// A joker has left its meld and has yet to be handed to somebody.
    bool hasLooseCard() const { return !loose_.empty(); }

    rummy::Ids ids(int index) const { return rummy::idsOf(melds_.at(static_cast<std::size_t>(index))); }
    int indexOf(const Card& card) const;

    int meldAt(Point touch) const;

    /// Lights the meld under the finger, or else the first that the card lies over. With neither, the last stays lit.
    void highlightUnder(const Card& card, Point touch);
    void highlight(int index);
    int highlighted() const { return highlighted_; }

private:
    std::shared_ptr<Card> fetch(const std::string& id);
    void layOut(bool refresh, Seconds duration);

    rummy::RummyCards& cards_;
    std::vector<rummy::CardList> melds_;
    rummy::CardList loose_;
    int highlighted_ = NO_MELD;
};

} // namespace kelmora::scala40
