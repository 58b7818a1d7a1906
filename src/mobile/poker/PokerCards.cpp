/*
 * Keeps the cards of the seats and of the board, and builds the flights that deal, fold, exchange
 * and show them. The lists change as soon as a method is called and the pictures follow on the
 * timeline, so the next call can rely on the lists although nothing has moved yet. A card's slot
 * ties the two together: it names the place on the table and tells which places an exchange has
 * left free. Some methods append their steps themselves, others return them for the caller to
 * combine with its own.
 */
#include "mobile/poker/PokerCards.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/Random.h"

#include <array>

namespace kelmora::poker {

namespace {

using CollectionUtils::contains;

constexpr int TEXAS_CARDS = 2;
constexpr int DRAW_CARDS = 5;
constexpr Seconds FLIGHT = 0.3s;
constexpr Seconds REFRESH_FLIGHT = 0.1s;
constexpr Seconds CARD_INTERVAL = 0.1s;
constexpr Seconds RETURN_FLIGHT = 0.5s;
/// Just after the cards have gathered.
constexpr Seconds SPREAD_DELAY = 0.31s;
constexpr double LOST_CARDS_RISE = 200;
constexpr std::array BOARD{"flop1", "flop2", "flop3", "turn", "river"};

void playOneOf(std::initializer_list<const char*> sounds) {
    SoundMananger::playSound(std::data(sounds)[Random().below(static_cast<int>(sounds.size()))]);
}

void playDealSound() {
    playOneOf({"PokerCardSound1", "PokerCardSound3", "PokerCardSound5"});
}

void playTurnOverSound() {
    playOneOf({"PokerCardSound2", "PokerCardSound4"});
}

void takeOff(const PokerCards::Hand& cards) {
    for (const auto& card : cards)
        card->removeFromParent();
}

} // namespace

PokerCards::Hand PokerCards::handOf(const Position& seat) const {
    return CollectionUtils::valueOr(hands_, seat);
}

// A folded hand stays in the list, so being there is not enough. giveBack hides its cards, and
// showLostCards veils them before they come back; either way they no longer count.
bool PokerCards::amIEnabled() const {
    const Hand mine = handOf(OWN_SEAT);
    return std::ranges::any_of(mine, [](const auto& card) { return card->visible() && !card->veiled(); });
}

// The lists are emptied now, so a deal that follows starts from nothing, but the old cards stay on
// the table until the returned callback runs. For a refresh the cards are kept and the callback
// has nothing to take off.
Callback<> PokerCards::startHand(bool refresh) {
    begun_ = true;
    Hand old;
    if (!refresh) {
        communityDistributed_ = 0;
        old = std::exchange(community_, {});
        lostCards_.clear();
        for (const auto& [seat, hand] : std::exchange(hands_, {}))
            old.insert(old.end(), hand.begin(), hand.end());
    }
    return own([old] { takeOff(old); });
}

void PokerCards::removeHand(const Position& seat) {
    takeOff(std::exchange(hands_[seat], {}));
}

std::shared_ptr<CardPoker> PokerCards::createCard() {
    // On the table from the start, unseen: one that is taken off before its flight then stays off.
    auto& card = table_.obj("cards").add<CardPoker>();
    card.placeLike(table_.obj("deck"));
    card.setPosition(marks_.dealingPoint());
    return ref(card);
}

// Slots count from 0 and places from 1: slot 0 of seat "b" is "cardt1b" in hold'em and "card1b"
// otherwise.
Clip& PokerCards::placeOf(const Position& seat, int slot, bool texas) const {
    return table_.obj((texas ? "cardt" : "card") + std::to_string(slot + 1) + seat);
}

Tween PokerCards::flight(const std::shared_ptr<CardPoker>& card, const Clip& place, Seconds duration) {
    return tween(*card, duration).like(place).onStart(own([card] {
        card->raise();
        card->show();
    }));
}

// cardDealt goes out when the flight starts, not when the card is listed: the action bar answers
// it with amIEnabled, which counts visible cards only. The last card lies uncovered, slot 1 in
// hold'em and slot 4 in draw.
Tween PokerCards::dealTo(const Position& seat, const std::shared_ptr<CardPoker>& card, bool texas, Seconds duration) {
    hands_[seat].push_back(card);
    return flight(card, placeOf(seat, card->slot, texas), duration)
        .onStart(own([this, card, covered = card->slot + 1 < (texas ? TEXAS_CARDS : DRAW_CARDS)] {
            card->fitIndex(Card::SIZE, covered);
            cardDealt.emit();
        }))
        .onEnd(own(playDealSound));
}

Tween PokerCards::giveBack(const std::shared_ptr<CardPoker>& card) {
    return tween(*card, RETURN_FLIGHT).to(marks_.dealingPoint()).scale(table_.obj("deck").scaleX()).onEnd(own([card] {
        card->hide();
    }));
}

// A card without an id stays on its back, as the hands of other seats do. In a fresh deal the
// slots leave 0.1 s apart, so slot 4 waits 0.4 s; a redisplay has no such delay.
void PokerCards::deal(const Positions& seats, const CardIds& ownIds, bool texas, bool refresh) {
    begun_ = true;
    const Seconds duration = !refresh ? FLIGHT : texas ? REFRESH_FLIGHT : 0s;
    Steps steps;
    for (const Position& seat : known(seats)) {
        // A redisplay of everybody's backs must not cover the user's own cards.
        if (seat == OWN_SEAT && ownIds.empty() && !handOf(seat).empty())
            continue;
        removeHand(seat);
        for (int slot = 0; slot < (texas ? TEXAS_CARDS : DRAW_CARDS); ++slot) {
            const auto card = createCard();
            card->slot = slot;
            if (seat == OWN_SEAT && slot < std::ssize(ownIds))
                card->reveal(ownIds[slot]);
            steps.push_back(dealTo(seat, card, texas, duration).delay(refresh ? 0s : CARD_INTERVAL * slot));
        }
    }
    table_.animTimeline.append(steps);
    if (!texas && !refresh && contains(seats, Position(OWN_SEAT)))
        sortSouthHand();
}

// Slots are renumbered without gaps. The cards gather on the third place in 0.3 s and spread from
// 0.31 s on. Raising them in sorted order puts each above the one before it.
void PokerCards::sortSouthHand() {
    Hand& hand = hands_[OWN_SEAT];
    std::ranges::stable_sort(hand, orderCard, [](const auto& card) { return card->value(); });
    Steps steps;
    for (int slot = 0; const auto& card : hand) {
        card->slot = slot++;
        steps.push_back(
            tween(*card, FLIGHT).like(table_.obj("card3a")).onEnd(own([card, covered = card != hand.back()] {
                card->raise();
                card->fitIndex(Card::SIZE, covered);
            })));
        steps.push_back(tween(*card, FLIGHT).like(placeOf(OWN_SEAT, card->slot, false)).delay(SPREAD_DELAY));
    }
    table_.animTimeline.append(steps);
}

// The user gives back the cards she selected. For another seat the last slots go: a count of 2
// takes slots 3 and 4. The cards that are kept hold on to their slots, so replaceDiscards can find
// the gaps.
Steps PokerCards::discard(const Position& seat, int count) {
    Steps steps;
    Hand kept;
    for (const auto& card : handOf(seat)) {
        if (count > 0 && (seat == OWN_SEAT ? card->selected : card->slot >= DRAW_CARDS - count))
            steps.push_back(giveBack(card).onEnd(own([card] { card->removeFromParent(); })));
        else
            kept.push_back(card);
    }
    if (!steps.empty())
        hands_[seat] = kept;
    return steps;
}

// ownIds is the user's whole new hand. If three of five ids match cards she holds, the other two
// stay in fresh and fill the two free slots, and the loop ends when fresh runs out. Another seat
// gets a face-down card in each free slot.
void PokerCards::replaceDiscards(const Position& seat, const CardIds& ownIds) {
    const bool mine = seat == OWN_SEAT;
    if (isTexas() || !hands_.contains(seat) || (mine && ownIds.empty()))
        return;
    Hand& hand = hands_[seat];
    CardIds fresh = ownIds;
    if (mine) {
        // The server's word holds, also when it has exchanged other cards than those selected.
        Hand gone;
        for (const auto& card : std::exchange(hand, {})) {
            card->setMarked(false);
            (std::erase(fresh, card->value()) ? hand : gone).push_back(card);
        }
        table_.animTimeline.call(own([gone] { takeOff(gone); }));
    }

    Steps steps;
    for (int slot = 0; slot < DRAW_CARDS && !(mine && fresh.empty()); ++slot) {
        if (std::ranges::any_of(hand, [slot](const auto& card) { return card->slot == slot; }))
            continue;
        const auto card = createCard();
        card->slot = slot;
        if (mine) {
            card->reveal(fresh.back());
            fresh.pop_back();
        }
        steps.push_back(dealTo(seat, card, false, FLIGHT).delay(CARD_INTERVAL * slot));
    }
    table_.animTimeline.append(steps);
    if (mine)
        sortSouthHand();
}

Steps PokerCards::fold(const Position& seat) {
    if (seat == OWN_SEAT)
        lostCards_ = handOf(seat);
    Steps steps;
    for (const auto& card : handOf(seat))
        steps.push_back(giveBack(card));
    return steps;
}

void PokerCards::showLostCards() {
    for (const auto& card : lostCards_) {
        const Clip& place = placeOf(OWN_SEAT, card->slot, isTexas());
        card->placeLike(place);
        card->moveBy(0, LOST_CARDS_RISE);
        card->veil();
        table_.animTimeline.insert(flight(card, place, RETURN_FLIGHT));
    }
}

Tween PokerCards::dealCommunityCard(const std::string& id, bool refresh) {
    // The index stops at the last place, so a card beyond the fifth would land on the river too.
    const char* place = BOARD[std::min<std::size_t>(communityDistributed_++, BOARD.size() - 1)];
    const auto& card = community_.emplace_back(createCard());
    card->reveal(id);
    return flight(card, table_.obj(place), refresh ? REFRESH_FLIGHT : FLIGHT).onStart(own(playTurnOverSound));
}

void PokerCards::showCardsHand(const Position& seat, const CardIds& ids) {
    for (const auto& card : handOf(seat))
        if (card->slot < TEXAS_CARDS && card->slot < std::ssize(ids))
            card->reveal(ids[card->slot]);
}

void PokerCards::setCardsSelectable(bool selectable) {
    for (const auto& card : handOf(OWN_SEAT)) {
        card->setTouchEnabled(selectable && !isTexas());
        card->onPress(own(&PokerCards::onSelectCard));
    }
}

void PokerCards::onSelectCard(PointerEvent& press) {
    auto& card = dynamic_cast<CardPoker&>(*press.currentTarget);
    card.setMarked(!card.selected);
    playTurnOverSound();
    // Makes the action bar redraw the number of cards to be exchanged.
    selectionChanged.emit();
}

CardIds PokerCards::selectedIds() const {
    CardIds ids;
    for (const auto& card : handOf(OWN_SEAT))
        if (card->selected)
            ids.push_back(card->value());
    return ids;
}

} // namespace kelmora::poker
