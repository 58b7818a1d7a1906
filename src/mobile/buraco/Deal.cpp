/*
 * Plays the opening of a hand on the shared timeline. `begin` queues the zoom of the table and
 * works out when everything will be in place, and `distribute`, called once for each card, sets
 * its flight after that time, so `begin` has to come first. The last card dealt to South ends the
 * deal. A restored hand skips the waiting and the flights, and its cards fade in.
 */
#include "mobile/buraco/Deal.h"

#include "mobile/buraco/HandLayout.h"
#include "mobile/buraco/Round.h"

namespace kelmora::buraco {
namespace {

/// The deal starts no earlier than this on the timeline, which leaves a new table time to open.
constexpr Seconds LEAD_TIME = 8s;
constexpr Seconds STAGGER = 0.1s;
constexpr Seconds ZOOM_DELAY = 0.1s;
constexpr Seconds AVATAR_DELAY = 1s;
constexpr Seconds AVATAR_SLIDE = 0.5s;

} // namespace

Deal::Deal(Round& round) : RoundPart(round) {
    putAway({"hand_south_base", "points"});
}

void Deal::begin(bool refresh) {
    if (refresh)
        fadeInRestored(obj("hand_south_base"));
    timeline().append(tween(ZOOM_DELAY));
    timeline().append(table_.zoomTableIn()).onEnd(own([this, refresh] { onTableCompleted(refresh); }));
    // The avatars slide only from `onTableCompleted`, outside this timeline, so their delay and
    // slide, 1.5 s together, are added to what is already queued.
    tableReady_ = timeline().time() + timeline().remaining() + AVATAR_DELAY + AVATAR_SLIDE;
    round_.hands.holdSort();
}

void Deal::onTableCompleted(bool refresh) {
    for (Tween& slide : table_.moveAvatars("avatar_off_", AVATAR_SLIDE))
        slide.ease(Ease::Linear).delay(AVATAR_DELAY);
    // The turn of a restored hand may have been named already.
    if (!refresh)
        table_.toggleCurrentPlayerLights(false);

    obj("hand_south_base").show();
    round_.melds.divider().show();
    round_.discardPile.show();
    round_.drawPile.show();
    round_.drawPile.updateTopCard(initTopCard_, initRefresh_);
}

void Deal::distribute(Seat seat, const std::string& id, int deckSize, const CardIds& hand, const std::string& topCard,
                      bool refresh) {
    // Counts from 0 for each seat, so cards with the same index leave together.
    const int index = dealt_.at(static_cast<std::size_t>(seat))++;
    const Clip& anchor = round_.hands.anchor(seat);
    Card& card = round_.cards.createCard(id, obj("deck"));
    card.setScale(anchor.scaleX());
    round_.hands.set(seat, hand);
    // Kept for `onTableCompleted`, which passes both to the draw pile when the zoom ends; each
    // further card overwrites them.
    initTopCard_ = topCard;
    initRefresh_ = refresh;

    const Point place = dealtPlace(seat, anchor.position(), index, static_cast<int>(hand.size()));
    Tween move = round_.hands.arrival(flight(card, anchor, place, refresh ? 0s : CARD_TIME), seat, hand);
    move.onStart(own([this, &card, seat, index, deckSize, refresh] {
        round_.drawPile.setSize(deckSize);
        round_.cards.cardLayer->addChild(card);
        if (seat == Seat::South)
            card.setFliped(false, !refresh);
        // The seats take turns, so that only one of the cards that fly together sounds.
        if (index % std::ssize(SEAT_NAMES) == static_cast<int>(seat))
            playCardSound();
    }));
    if (seat == Seat::South && index == HAND_SIZE - 1)
        move.onEnd(own([this] {
            table_.propagateMethod("onReadyToPlay");
            finish();
        }));

    if (!refresh) {
        // With the table ready at 5 s, the card of index 10 leaves at 8 + 0.1 * 10 = 9 s.
        timeline().insert(move, std::max(LEAD_TIME, tableReady_) + STAGGER * index);
        return;
    }
    timeline().insert(move);
    fadeInRestored(card);
    if (Clip& counter = obj("count_back"); counter.visible())
        fadeInRestored(counter);
}

void Deal::finish() {
    obj("points").show();
    round_.hands.offerSort();
}

} // namespace kelmora::buraco
