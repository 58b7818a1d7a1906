#pragma once

#include "mobile/graphics/component/Card.h"
#include "mobile/graphics/table/TablePart.h"
#include "mobile/graphics/table/rummy/RummyHand.h"

namespace kelmora::rummy {

using CardList = std::vector<std::shared_ptr<Card>>;

Ids idsOf(const CardList& cards);
bool holds(const CardList& cards, const Card& card);
/// Null when none has that id.
std::shared_ptr<Card> findCard(const CardList& cards, const std::string& id);
/// Takes the card out of the list; null when none has that id.
std::shared_ptr<Card> takeCard(CardList& cards, const std::string& id);
/// What counts of a card that is dropped among others, on the table: only its middle, as the whole covers several.
Rect dropBox(const Card& card);

/// How a game spaces its cards. Where they lie is drawn: the markers "deck", "discard" and "hand_<seat>".
struct RummyLayout {
    std::size_t handSize = 0;
    double southStep = 0;
    double sideStep = 0;
    /// The other seats' hands stay centred as they shrink.
    bool centred = false;
    /// A pile climbs up and to the left as it grows.
    bool climbing = false;
};

/// The cards of a hand in play: both piles and every seat's cards. Change the lists, then have the picture follow with
/// a `layOut` or `stack` operation. These start at once and go by the lists as they are, so a later one always wins.
class RummyCards : public TablePart {
public:
    RummyCards(GameScreen& table, RummyLayout layout);

    const RummyLayout layout;
    /// Bottom card first.
    CardList deckList;
    CardList discardList;
    /// The card under the finger, which no layout moves.
    std::shared_ptr<Card> dragged;
    bool orderBySuit = false;
    /// A playable card was pressed.
    Signal<Card&, PointerEvent&> pressed;
    /// A card of the deal takes off, and leaves so many in the draw pile.
    Signal<std::size_t> dealt;

    /// In display order. An unknown seat stands for the user's.
    CardList& getHandList(const Position& seat);
    CardList& myHand() { return getHandList(table_.myPlayerPos); }
    bool isMine(const Card& card) { return holds(myHand(), card); }
    Ids getMySelectedCardIds();
    /// Takes the card out of whichever hand holds it, and out of the user's control; null when none does.
    std::shared_ptr<Card> takeFromHands(const std::string& id);
    /// Any card of this hand, wherever it is.
    std::shared_ptr<Card> getCard(const std::string& id) const { return findCard(cards_, id); }

    /// Face down, hidden and on the draw pile's place, but in no list.
    std::shared_ptr<Card> createCard(const std::string& id);
    /// Empties every list now; the cards leave the table after what is queued.
    void clearLists();
    /// Counts the calls of `clearLists`, so that a step can tell that its hand is gone.
    int generation() const { return generation_; }

    /// Builds both piles, which appear after what is queued.
    void createDeck(int deckSize, const Ids& discardPile);
    /// Takes the top card and tells it its id. An empty pile or a bad id is logged, and gives null.
    std::shared_ptr<Card> removeCardFromDeck(const std::string& id);
    /// The top card's id decides the colour of its back.
    void nameDeckTop(const std::string& id);
    /// Fills the hands now and returns the flights, a round at a time. A restored hand may hold a drawn card too.
    std::vector<Tween> deal(const Map& hands, const Position& firstPosition, bool refresh);
    /// The named cards of the discard pile become the draw pile, the first on top.
    void turnOver(const Ids& topFirst);

    /// The user's drawn card goes where it is sorted and is marked; any other goes last.
    void moveCardToHand(const std::shared_ptr<Card>& card, const Position& seat);
    void sortMyHand();
    /// Cards that are not named follow the others.
    void arrangeMyHand(const Ids& order);
    void markMelds(const Melds& melds);
    void clearDrawnMarks();

    void layOutHand(const Position& seat, Seconds duration);
    /// Turns another seat's cards up and spreads them.
    void reveal(const Position& seat, double spread, double marginY = 0);
    void stackDeck(Seconds duration);
    void stackDiscards(Seconds duration);
    /// Both piles make room above them.
    void lowerPiles(double by, Seconds duration);
    /// Sends a card back to its place in a hand or a pile, at once.
    void putBack(Card& card);
    /// The same after what is queued; only the discard pile is stacked at once.
    void restoreDraggedCard(Card& card);

    static void setPlayable(Card& card, bool playable);
    /// Only the top card of a pile is ever playable.
    static void setTopPlayable(const CardList& pile, bool playable);

private:
    Point slotOffset(const Position& seat, std::size_t index, std::size_t count) const;
    void stack(const CardList& pile, const DisplayObject& marker, bool faceDown, Seconds duration);
    void moveTo(Card& card, const DisplayObject& marker, Point position, Seconds duration);
    void raiseDragged();

    const std::shared_ptr<Clip> layer_;
    CardList cards_;
    std::map<Position, CardList> hands_;
    double pileDrop_ = 0;
    int generation_ = 0;
};

} // namespace kelmora::rummy
