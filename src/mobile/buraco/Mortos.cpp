/*
 * Shows the two spare piles and, beside the seats, which one each seat took. firstIsLeft_ is the
 * shared state: showBoth and refreshFoots set it, and takeNext clears it as soon as a move is
 * requested, while the pieces change later, when the timeline reaches that move.
 */
#include "mobile/buraco/Mortos.h"

#include "mobile/buraco/Round.h"

namespace kelmora::buraco {

Mortos::Mortos(Round& round) : RoundPart(round) {
    putAway({"foot1", "foot2", "foot_south1", "foot_south2", "foot_north1", "foot_north2", "foot_east1", "foot_east2",
             "foot_west1", "foot_west2"});
}

Clip& Mortos::foot(int number) const {
    return obj("foot" + std::to_string(number));
}

Clip& Mortos::mark(Seat seat, int number) const {
    return obj("foot_" + seatName(seat) + std::to_string(number));
}

int Mortos::takeNext() {
    // The first call after showBoth gives 1 and clears the flag, so the next gives 2, even if the
    // first flight has not started.
    return std::exchange(firstIsLeft_, false) ? 1 : 2;
}

void Mortos::showBoth() {
    firstIsLeft_ = true;
    foot(1).show();
    foot(2).show();
}

void Mortos::updateFoot(Seat seat, int number) {
    if (number != 1 && number != 2)
        return;
    // Number 2 leaves the flag alone, and number 1 clears it, also when takeNext was not used.
    firstIsLeft_ = firstIsLeft_ && number != 1;
    foot(number).hide();
    mark(seat, 1).setVisible(number == 1);
    mark(seat, 2).setVisible(number == 2);
}

void Mortos::refreshFoots(std::array<bool, SEAT_NAMES.size()> taken, int footsLeft) {
    const auto restore = [](Clip& piece, bool shown) {
        piece.setVisible(shown);
        fadeInRestored(piece);
    };
    // `taken` doesn't tell which morto a seat took, so South and North get mark 1, East and West
    // mark 2.
    for (const Seat seat : {Seat::South, Seat::North, Seat::East, Seat::West})
        restore(mark(seat, seat == Seat::South || seat == Seat::North ? 1 : 2), taken[static_cast<std::size_t>(seat)]);
    // With one left, foot 1 is the one shown, so the flag must point to it.
    firstIsLeft_ = footsLeft >= 1;
    restore(foot(1), footsLeft >= 1);
    restore(foot(2), footsLeft >= 2);

    // A restored hand may be too short to end like a deal, on its eleventh card.
    after(REFRESH_DELAY + 1s, own([this] {
              if (!round_.hands.showsSortButton())
                  round_.deal.finish();
          }));
}

void Mortos::moveFootToHand(Seat seat, const CardIds& hand) {
    const int number = takeNext();
    round_.hands.set(seat, hand);
    // This step of no length heads the flights, so the pile gives way to its mark when they begin
    // and not when they are queued.
    std::vector<Tween> flights{delayedStep(0s, own([this, seat, number] {
                                               updateFoot(seat, number);
                                               playCardSound();
                                           }))};
    for (const std::string& id : hand)
        flights.push_back(round_.hands.moveCardToHand(seat, round_.cards.createCard(id, foot(number)), id));
    timeline().append(flights);
}

void Mortos::moveFootToDeck() {
    Clip& morto = foot(takeNext());
    Card& standIn = round_.cards.labelsLayer->add<Card>();
    standIn.placeLike(morto);
    standIn.hide();
    timeline()
        .append(flight(standIn, obj("deck"), obj("deck").position()).ease(Ease::Linear))
        .onStart(own([this, &morto, &standIn] {
            morto.hide();
            standIn.show();
            round_.drawPile.setSize(HAND_SIZE);
            playCardSound();
        }))
        .onEnd(own([this, &standIn] {
            standIn.removeFromParent();
            obj("deck").show();
            obj("deck2").show();
        }));
}

} // namespace kelmora::buraco
