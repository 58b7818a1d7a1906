/*
 * Closes one hand and prepares the next across the seats, cards, pot and action bar. What later
 * calls depend on changes at once, while what the user sees waits on the timeline. showdown()
 * builds one list of steps whose first carries what happens as the hands open: the bets go, the
 * winners light up, the hands get their names and the cards their marks. showdownCalled_ ties the
 * calls together: beginHand() clears it, showdown() sets it, and endMatch() shows the result
 * itself if it is still unset.
 */
#include "mobile/poker/Showdown.h"

#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora::poker {

namespace {

using CollectionUtils::contains;

constexpr Seconds REVEAL = 1s;
constexpr Seconds REVEAL_DELAY = 0.5s;
/// Time to read the hands before the pot moves.
constexpr Seconds PAY_OUT_DELAY = 3s;
constexpr Color SHOWN_NAME = 0xF5F7F2;
constexpr Color WINNING_NAME = 0x1B2730;

} // namespace

void Showdown::beginHand(bool refresh) {
    table_.announceDeal();
    // At once, as bots may be offered again before the timeline gets to the deal.
    table_.hideBotsButton();
    showdownCalled_ = false;
    // On a refresh the pot and the betting controls are left as they stand, both here and in the
    // queued part.
    if (!refresh) {
        pot_.potCash = 0;
        pot_.closeRound();
        bar_.lastChangeMode = false;
    }
    // startHand() is called now, as the lambda is made. Only the callback that it returns waits
    // for the timeline.
    const auto prepare = [this, refresh, takeCardsOff = cards_.startHand(refresh)] {
        takeCardsOff();
        table_.obj("table_decoration").show();
        for (const Position& seat : table_.directions) {
            table_.obj("show_game_" + seat).hide();
            seats_.setInHand(seat, true);
        }
        if (!refresh) {
            clearBetting();
            pot_.resetPot();
            bar_.slider.resetBetSlider();
            bar_.allInMode = false;
            bar_.setExchangeMode(false);
        }
        table_.beginDistribution();
    };
    table_.animTimeline.call(own(prepare), BEAT);
}

void Showdown::clearBetting() {
    // A box left armed would act in the next hand.
    bar_.withdrawBoxes();
    bar_.enableBottomBar(false);
    bar_.showSeeCards(false);
    seats_.endAllTurns();
    for (const Position& seat : table_.directions)
        seats_.getHand(seat).clearAction();
    pot_.hideBets();
    pot_.hideTotal();
}

void Showdown::showdown(const HandResult& result) {
    showdownCalled_ = true;
    // A winner named by nick is paid alone. With no position for one, those of result.winners that
    // known() returns are paid instead.
    const Position named = result.nick.empty() ? Position() : table_.getPosition(result.nick);
    const Positions paid = named.empty() ? known(result.winners) : Positions{named};
    pot_.updatePot(false);
    pot_.closeRound();

    // This step has no picture of its own. It gives the callbacks a common start, and showHand()
    // adds to it through front(), so it has to stay first.
    Steps steps{tween(result.lastWinner ? BEAT : REVEAL).onStart(own([this, paid] {
        clearBetting();
        for (const Position& seat : paid)
            seats_.showWinner(seat);
    }))};
    if (named == OWN_SEAT)
        steps.front().onStart(table_.sound("PokerWinSound"));
    if (!result.lastWinner) {
        // A seat without cards in the result is not opened. A named winner counts as having won
        // even if missing from the list of winners.
        for (const Position& seat : table_.directions)
            if (result.handCards.hasValue(seat))
                showHand(steps, seat, result, seat == named || contains(result.winners, seat));
        // The community cards stay where they are and only get their marks.
        for (const auto& card : cards_.communityCards())
            steps.front().onStart(mark(card, result));
    } else if (!named.empty()) {
        steps.push_back(pot_.returnBet(named));
    }
    // Each call is told how many are paid: three winners make three calls with 3. There are no
    // hands to read after a last winner, so that payment does not wait.
    for (const Position& seat : paid)
        steps.push_back(pot_.payOut(seat, static_cast<int>(paid.size())).delay(result.lastWinner ? 0s : PAY_OUT_DELAY));
    table_.animTimeline.append(steps);
    table_.incrementPlayedGames();
}

void Showdown::showHand(Steps& steps, const Position& seat, const HandResult& result, bool won) {
    const std::string name = QXStringUtils::toUpperCase(result.handTypes.getValue(seat).to<std::string>());
    steps.front().onStart(own([this, seat, name, won] {
        Clip& label = table_.obj("show_game_" + seat);
        label.gotoAndStop(won ? "winner" : "shown");
        label.text("texto").setText(name);
        label.text("texto").setColor(won ? WINNING_NAME : SHOWN_NAME);
        // A seat for which no hand name came keeps its label hidden.
        label.setVisible(!name.empty());
        showOrderLabel(false);
    }));

    const Value& listed = result.handCards.getValue(seat);
    // Anything but a list gives no ids, and then no card passes the slot test below.
    const CardIds ids = listed.isList() ? listed.to<CardIds>() : CardIds();
    for (const auto& card : cards_.handOf(seat)) {
        // Slots count from 0 and places from 1, so slot 0 looks for "show1" plus the seat, or
        // "showt1" in Texas. A card without such a place is skipped.
        const Clip* place = table_.getObj((isTexas() ? "showt" : "show") + std::to_string(card->slot + 1) + seat);
        if (!place)
            continue;
        Tween move = tween(*card, REVEAL).like(*place).delay(REVEAL_DELAY);
        // Side by side; the user's stay one upon the other.
        if (isTexas() && seat != OWN_SEAT)
            move.onStart(own([card] { card->fitIndex(); }));
        // The user's own cards are known, and sorted otherwise than the server lists them.
        if ((seat != OWN_SEAT || card->fliped()) && card->slot < std::ssize(ids))
            move.onStart(own([card, id = ids[card->slot]] { card->reveal(id); }));
        // Added after reveal(), as the mark reads the card's value and passes over a card that is
        // still flipped.
        steps.push_back(move.onStart(mark(card, result)));
    }
}

// The ids are copied into the callback, since the result may be gone by the time it runs.
Callback<> Showdown::mark(const std::shared_ptr<CardPoker>& card, const HandResult& result) {
    return own([card, hand = result.winnerHand, kickers = result.winnerKickers] {
        if (card->fliped())
            return;
        card->setHighlight2(false);
        card->setMarked(contains(hand, card->value()));
        if (!card->selected && contains(kickers, card->value()))
            card->markAsKicker();
    });
}

void Showdown::endMatch(const HandResult& result) {
    // Without this a result that arrives with no showdown before it would never be shown. The
    // closing call is then queued behind those steps.
    if (!showdownCalled_)
        showdown(result);
    table_.animTimeline.call(own([this] { table_.onMatchEnded(); }), BEAT);
}

void Showdown::showHandsOrder(int lowestRank, const std::string& best, const std::string& second,
                              const std::string& third) {
    table_.obj<TextField>("order_label")
        .setText("Cartas: " + std::to_string(lowestRank) + " ao Ás\n" + best + " > " + second + " > " + third);
    showOrderLabel(true);
}

// The label and the "kellogo" clip take turns: one of them is visible at a time. showHand() brings
// the clip back.
void Showdown::showOrderLabel(bool shown) {
    table_.obj<TextField>("order_label").setVisible(shown);
    table_.obj("kellogo").setVisible(!shown);
}

} // namespace kelmora::poker
