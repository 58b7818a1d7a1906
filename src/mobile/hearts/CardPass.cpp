/*
 * Carries a Hearts pass from the player's choice to the new hands, while the screen follows later
 * on the table's timeline. A queued call opens the dialog and routes presses on the south hand to
 * this class, and the button sends off the three raised cards. Cards named for a seat then leave
 * its hand for changePileCards_, where they wait until the four new hands are built from that pile
 * and the old hands together.
 */
#include "mobile/hearts/CardPass.h"

namespace kelmora::hearts {

using namespace tricks;

namespace {

constexpr std::size_t PASSED = 3;
constexpr Seconds PAUSE = 0.1s;
constexpr Seconds TO_SLOT = 0.5s;
constexpr Seconds EXCHANGE = 1s;

enum ButtonFrame { ARMED = 1, DISARMED };

} // namespace

void CardPass::setUp() {
    dialog().child("pass_cards").onPress(own(&CardPass::passCardsClicked));
}

void CardPass::reset() {
    changePileCards_.clear();
    dialog().hide();
    game_.southHand.chooser = {};
}

void CardPass::needToPassCards() {
    // Queued, so that choosing starts after the moves already on the timeline rather than in the
    // middle of them.
    table_.animTimeline.call(own([this] {
                                 game_.southHand.chooser = own(&CardPass::choose);
                                 game_.southHand.setEnabled(true);
                                 updateButton();
                                 dialog().show();
                             }),
                             PAUSE);
}

void CardPass::choose(TrickCard& card) {
    if (!isDialogShown())
        return;
    // A raised card goes back down, and a lowered one rises only while fewer than three are up.
    // With three raised, pressing a fourth leaves it where it is.
    card.setRaised(!card.raised() && game_.southHand.raisedCards().size() < PASSED);
    updateButton();
}

void CardPass::updateButton() {
    dialog().child("pass_cards").gotoAndStop(game_.southHand.raisedCards().size() == PASSED ? ARMED : DISARMED);
}

void CardPass::passCardsClicked() {
    const Ids ids = idsOf(game_.southHand.raisedCards());
    // Checked again because updateButton changes only the button's frame, and a press on the
    // disarmed face still comes here.
    if (ids.size() != PASSED)
        return;
    // Once the dialog is hidden, choose ignores presses, so the choice just sent can't change.
    dialog().hide();
    table_.propagateMethod("passCards", {ids[0], ids[1], ids[2]});
}

void CardPass::moveCardsToChangePile(const Ids& ids, const Position& position) {
    const Seat seat = seatNamed(position);
    Moves flights;
    for (std::size_t k = 0; k < std::min(ids.size(), PASSED); ++k) {
        const CardRef card = game_.cards.inHands(ids[k]);
        if (!card)
            continue;
        game_.cards.takeOut(card);
        changePileCards_.push_back(card);
        // The slot number follows the place in ids, so the second card of "SOUTH" goes to
        // change_card_S2 even if the first was not found.
        const Clip& slot = table_.obj("change_card_" + position.substr(0, 1) + std::to_string(k + 1));
        flights.push_back(card->moveTo(slot, TO_SLOT).onStart(table_.sound("CardPlaySound")).onStart(own([card] {
            card->raise();
            card->setRaised(false);
            card->face().setFliped(true);
        })));
    }
    // Laid out after takeOut, so the cards that stay behind close the gaps.
    Moves moves = game_.cards.layOut(seat);
    moves.insert(moves.end(), flights.begin(), flights.end());
    moves.push_back(delayedStep(0s, own([this, seat] {
                                    game_.clocks.hide(seat);
                                    // The server passes for a player who takes too long.
                                    if (seat == Seat::South)
                                        dialog().hide();
                                })));
    table_.animTimeline.append(moves);
}

void CardPass::updateHandAfterPass(const Ids& south, const Ids& west, const Ids& north, const Ids& east) {
    // Gathered before any hand is replaced: a card going from south to west must still be found
    // after south has its new hand.
    CardList all = std::exchange(changePileCards_, {});
    for (const Seat seat : SEATS)
        std::ranges::copy(game_.cards.hand(seat), std::back_inserter(all));

    Moves moves{delayedStep(0s, own([this] { dialog().hide(); }))};
    for (const auto& [seat, ids] :
         {std::pair{Seat::South, &south}, {Seat::West, &west}, {Seat::North, &north}, {Seat::East, &east}}) {
        CardList hand;
        for (const std::string& id : *ids) {
            CardRef card = findCard(all, id);
            // A reconnection brings back the hands, but not what they had passed before.
            if (!card && std::ssize(hand) < FULL_HAND) {
                card = game_.cards.createCard();
                card->setId(id);
                card->placeAt(table_.obj("deck"));
            }
            if (!card)
                continue;
            // The hand's size before the card is added is its index, so a skipped id leaves no
            // gap.
            moves.push_back(
                game_.cards.flyToHand(card, seat, static_cast<int>(hand.size()), EXCHANGE, seat == Seat::South));
            hand.push_back(card);
        }
        // The hand is recorded at once, while the flights to it still wait on the timeline.
        game_.cards.setHand(seat, std::move(hand));
    }
    table_.animTimeline.append(moves);
    table_.animTimeline.call(own([this] {
        game_.southHand.chooser = {};
        game_.southHand.setEnabled(true);
        table_.propagateMethod("onMustSetFirstPlayer");
    }));
}

} // namespace kelmora::hearts
