/*
 * Takes the player's bid through two dialogs and shows the bids that the server reports.
 * needSetBid opens the first, where the player bids double nil or goes on to the number buttons;
 * either answer is sent and ends in finish. Calls that report or request a bid are queued on the
 * table's animation timeline, so they take effect in their order of arrival.
 */
#include "mobile/spades/Bidding.h"

#include "mobile/utils/ResourceBundle.h"

namespace kelmora::spades {

using namespace tricks;

namespace {

constexpr int NIL = 0;
constexpr Seconds STEP = 0.1s;

} // namespace

void Bidding::setUp() {
    firstDialog().child("double_nil").onPress(own(&Bidding::doubleNilSelected));
    firstDialog().child("see_cards").onPress(own(&Bidding::seeCardsSelected));
    for (int bid = NIL; bid <= FULL_HAND; ++bid)
        button(bid).onTap(own([this, bid] {
            // Tested at the tap, since the limit can change after the buttons are wired.
            if (isAllowed(bid))
                onBetButtonClicked(bid);
        }));
    game_.clocks.ranOut.connect(own(&Bidding::onTimeOut));
}

Clip& Bidding::button(int bid) const {
    return secondDialog().child(bid == NIL ? "buttonNil" : "button" + std::to_string(bid));
}

bool Bidding::isAllowed(int bid) const {
    // A limit of FULL_HAND rules out nil. reopen passes it when North has no bid or none above
    // nil.
    return bid == NIL ? bidLimit_ < FULL_HAND : bid <= bidLimit_;
}

void Bidding::playerBetting(const std::string& line) {
    table_.animTimeline.append(tween(STEP)).onStart(own([this, line] {
        table_.obj("betting_msg").show();
        table_.obj("betting_msg").text("label").setText(line);
    }));
}

void Bidding::needSetBid(int limit) {
    table_.animTimeline.append(tween(STEP)).onStart(own([this, limit] {
        bidLimit_ = limit;
        secondDialog().hide();
        firstDialog().show();
    }));
}

void Bidding::setBid(const Position& position, int bid) {
    table_.animTimeline.append(tween(STEP)).onStart(own([this, seat = seatNamed(position), bid] {
        table_.obj("betting_msg").hide();
        game_.labels.set(seat, 0, bid);
        game_.labels.label(seat).show();
        // The server bids for a player who is away.
        if (seat == Seat::South)
            finish();
    }));
}

void Bidding::reopen() {
    const auto east = game_.labels.bid(Seat::East);
    const auto south = game_.labels.bid(Seat::South);
    // Asks only if East has bid and South has not; a value below DOUBLE_NIL counts as no bid. A 4
    // from North leaves FULL_HAND - 4, and a value below NIL is raised to it, or the limit would
    // pass FULL_HAND.
    if (east && *east >= DOUBLE_NIL && south && *south < DOUBLE_NIL)
        needSetBid(FULL_HAND - std::max(game_.labels.bid(Seat::North).value_or(NIL), NIL));
}

void Bidding::doubleNilSelected() {
    table_.propagateMethod("onDoubleNil");
    finish();
}

void Bidding::seeCardsSelected() {
    firstDialog().hide();
    secondDialog().show();
    for (int bid = NIL; bid <= FULL_HAND; ++bid) {
        button(bid).gotoAndStop(isAllowed(bid) ? "on" : "off");
        button(bid).text("value").setText(bid == NIL ? tr("nil") : std::to_string(bid));
    }
    faceUpSouthCards();
}

void Bidding::onBetButtonClicked(int bid) {
    table_.propagateMethod("onSetBid", {bid});
    finish();
}

// Answers for the dialog that is open. With neither open it sends nothing.
void Bidding::onTimeOut() {
    if (firstDialog().visible())
        doubleNilSelected();
    else if (secondDialog().visible())
        onBetButtonClicked(NIL);
}

void Bidding::faceUpSouthCards() {
    for (const CardRef& card : game_.cards.hand(Seat::South))
        card->face().setFliped(false);
}

// Runs at the player's answer and again when the server reports South's bid. It only sets fixed
// states, so the repeat changes nothing.
void Bidding::finish() {
    firstDialog().hide();
    secondDialog().hide();
    faceUpSouthCards();
    game_.southHand.setEnabled(true);
}

void Bidding::close() {
    for (const char* name : {"bet_dialog_1", "bet_dialog_2", "betting_msg"})
        table_.obj(name).hide();
}

} // namespace kelmora::spades
