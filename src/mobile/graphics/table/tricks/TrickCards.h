#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/graphics/table/tricks/TrickCard.h"
#include "mobile/graphics/table/tricks/TrickLayout.h"
#include "mobile/graphics/table/tricks/TrickRules.h"

namespace kelmora::tricks {

using Moves = std::vector<Tween>;

/// Where every card of the hand is, and the moves between deck, hands, trick and piles. The lists change as the
/// server's calls arrive; the picture follows on the table's timeline. All cards lie in one layer under the widgets.
class TrickCards : public TablePart {
public:
    TrickCards(GameScreen& table, Fan fan) : TablePart(table), fan_(fan) {}

    /// Once the table has its clip.
    void setUp();
    Clip& layer() const { return *layer_; }

    const CardList& deck() const { return deck_; }
    /// South's is in the order shown, from the left.
    const CardList& hand(Seat seat) const { return hands_[seat]; }
    const CardList& captured(Seat seat) const { return captured_[seat]; }
    /// Null while the seat has not played to this trick.
    const CardRef& played(Seat seat) const { return trick_[seat]; }
    /// Null for a card that no hand holds.
    CardRef inHands(const std::string& id) const;
    Situation situation() const;
    void setFirstSuit(char suit) { firstSuit_ = suit; }

    /// Every card leaves the felt when the timeline gets there, and stays in its list.
    void takeOffFelt();
    /// The same, and forgets the hand.
    void clearLists();
    void createDeck(int size);
    /// Face down, hidden, and yet to be placed.
    CardRef createCard();

    /// Gives the top card that id and puts it into the seat's hand; null when the deck is empty.
    CardRef draw(Seat seat, const std::string& id);
    /// Draws a card for each id, leaving `kept` in the deck. One move for each card dealt; not queued.
    Moves deal(Seat seat, const Ids& ids, bool showSouth, std::size_t kept = 0);
    /// The card's flight to that place of a freshly dealt hand, on top of the others and with its sound. Not queued.
    Tween flyToHand(const CardRef& card, Seat seat, int index, Seconds duration, bool faceUp);

    void takeOut(const CardRef& card);
    void setHand(Seat seat, CardList cards);
    /// The hand's cards to their places, or those of `order` to places in that order, stacked to match. Not queued.
    Moves layOut(Seat seat) { return layOut(seat, hands_[seat]); }
    Moves layOut(Seat seat, const CardList& order);
    Tween slideToSlot(TrickCard& card, Seat seat, int index, Seconds duration) const;

    void play(Seat seat, const CardRef& card);
    /// Shows the winning card, with `onShown`, and then carries the trick to the winner's pile.
    void capture(Seat winner, Callback<> onShown);

    // After a reconnection

    void restoreHand(Seat seat, const Ids& ids);
    void restorePlayed(Seat seat, const std::string& id);
    void restoreCaptured(Seat seat, const Ids& ids);
    /// Transparent now, fading in with all else that is restored.
    Tween fadeIn(DisplayObject& restored);

private:
    Clip& marker(const std::string& prefix, Seat seat) const { return table_.obj(prefix + seatName(seat)); }
    bool handsAreEven() const;
    void giveTo(Seat seat, const CardRef& card);
    CardRef restoreCard(const std::string& id, bool faceUp);
    Tween flyToPile(const CardRef& card, Seat winner);

    const Fan fan_;
    const std::shared_ptr<Clip> layer_ = make<Clip>();
    CardList created_;
    CardList deck_;
    PerSeat<CardList> hands_;
    PerSeat<CardList> captured_;
    PerSeat<CardRef> trick_;
    char firstSuit_ = NO_SUIT;
};

} // namespace kelmora::tricks
