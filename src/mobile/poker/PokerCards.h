#pragma once

#include "mobile/poker/CardPoker.h"
#include "mobile/poker/DealerMarks.h"

namespace kelmora::poker {

/// The cards of a hand and their journeys: the deal, the exchange, folding, the board.
class PokerCards : public PokerPart {
public:
    using Hand = std::vector<std::shared_ptr<CardPoker>>;

    PokerCards(GameScreen& table, const DealerMarks& marks) : PokerPart(table), marks_(marks) {}

    /// A dealt or exchanged card sets off.
    Signal<> cardDealt;
    Signal<> selectionChanged;

    /// In the order of their places.
    Hand handOf(const Position& seat) const;
    const Hand& communityCards() const { return community_; }
    /// A hand has begun at this table and the seat has no part in it.
    bool sitsOut(const Position& seat) const { return begun_ && handOf(seat).empty(); }
    /// The user holds cards that she has not folded.
    bool amIEnabled() const;

    /// Forgets the last hand, unless it is being redisplayed, and returns what takes its cards off the table.
    Callback<> startHand(bool refresh);
    void removeHand(const Position& seat);

    /// These queue their animations.
    void deal(const Positions& seats, const CardIds& ownIds, bool texas, bool refresh);
    void replaceDiscards(const Position& seat, const CardIds& ownIds);

    /// These return theirs.
    Steps discard(const Position& seat, int count);
    Steps fold(const Position& seat);
    Tween dealCommunityCard(const std::string& id, bool refresh);
    /// The next board card is the first of the flop, the turn or the river.
    bool nextCardOpensRound() const { return communityDistributed_ == 0 || communityDistributed_ >= 3; }

    void showCardsHand(const Position& seat, const CardIds& ids);
    void showLostCards();

    void setCardsSelectable(bool selectable);
    CardIds selectedIds() const;

private:
    std::shared_ptr<CardPoker> createCard();
    Clip& placeOf(const Position& seat, int slot, bool texas) const;
    Tween flight(const std::shared_ptr<CardPoker>& card, const Clip& place, Seconds duration);
    Tween dealTo(const Position& seat, const std::shared_ptr<CardPoker>& card, bool texas, Seconds duration);
    Tween giveBack(const std::shared_ptr<CardPoker>& card);
    void sortSouthHand();
    void onSelectCard(PointerEvent& press);

    const DealerMarks& marks_;
    std::map<Position, Hand> hands_;
    Hand community_;
    Hand lostCards_;
    int communityDistributed_ = 0;
    bool begun_ = false;
};

} // namespace kelmora::poker
