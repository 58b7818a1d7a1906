/*
 * Turns the server's reports on a poker hand into changes of state and steps on the shared
 * timeline. Pot and cards are told when the report arrives, while the end of a turn and the
 * switching of the user's buttons and boxes hang on the start or end of a step, so that they keep
 * pace with what is seen. Reports on an unknown seat, or a fold by a seat without cards, are
 * dropped.
 */
#include "mobile/poker/BettingRound.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::poker {

namespace {

constexpr Seconds ANTES_COUNT = 1s;
constexpr auto TURN_VIBRATION = 300ms;

enum class Kind { Other, Call, Raise, Blind, Ante };

void add(Steps& steps, const Steps& more) {
    steps.insert(steps.end(), more.begin(), more.end());
}

} // namespace

struct BettingRound::Action {
    std::string_view name;
    Kind kind;
    const char* frame;
    const char* captionKey;
    bool allIn = false;
};

// An unknown name gives OTHER, which has no caption and leaves the boxes as they are. Both results
// have static storage, so a callback that waits on the timeline can keep a reference to one.
const BettingRound::Action& BettingRound::actionNamed(std::string_view name) {
    static constexpr Action OTHER{"", Kind::Other, "", nullptr};
    static constexpr Action ACTIONS[] = {
        {"CALL", Kind::Call, "cobriu", "pokerCalled"},
        {"RAISE", Kind::Raise, "aumentou", "pokerRaised"},
        {"ALL_IN_CALL", Kind::Call, "all_in_call", "allIn", true},
        {"ALL_IN_RAISE", Kind::Raise, "all_in_raise", "allIn", true},
        {"SMALL_BLIND", Kind::Blind, "small", "pokerSmallBlind"},
        {"BIG_BLIND", Kind::Blind, "big", "pokerBigBlind"},
        {"PINGO", Kind::Ante, "ante", "pokerAnte"},
    };
    const auto found = std::ranges::find(ACTIONS, name, &Action::name);
    return found == std::end(ACTIONS) ? OTHER : *found;
}

void BettingRound::setCurrentPlayer(const Position& seat) {
    if (!table_.hasSeat(seat))
        return;
    const auto passTurn = [this, seat] {
        const bool mine = seat == OWN_SEAT;
        seats_.showTurn(seat);
        mine ? bar_.startOwnTurn() : bar_.startOthersTurn();
        // The bar writes myTurn too, and leaves it false after a box has fired or when the user is
        // all in. Setting it last makes it say whose turn it is.
        table_.myTurn = mine;
        if (mine) {
            Screen::vibrate(TURN_VIBRATION);
            SoundMananger::playSound("MyTurnSound");
        }
    };
    Steps steps{delayedStep(BEAT, own(passTurn))};
    if (PokerPlate& plate = seats_.getHand(seat); plate.showsLabel())
        steps.push_back(plate.fadeLabel());
    table_.animTimeline.append(steps);
}

void BettingRound::playerBet(const Position& seat, int value, const std::string& action) {
    if (!table_.hasSeat(seat))
        return;
    table_.hideLoadingIcon();
    Steps steps = pot_.bet(seat, value, endTurn(seat));
    if (actionNamed(action).kind == Kind::Ante)
        pot_.countAsAnte(seat, value);
    steps.push_back(pot_.countTotal(pot_.potCash, pot_.potCash + value));
    showOnPlate(steps, seat, value, actionNamed(action));
    table_.animTimeline.append(steps);
}

// The antes are counted as one sum: 10 from each of 4 seats runs the total from its former figure
// to 40. potCash takes the new sum before the count is played.
void BettingRound::playersPingo(const Positions& seats, int value) {
    const Positions paying = known(seats);
    const Chips total = Chips{value} * std::ssize(paying);
    Steps steps{pot_.countTotal(std::exchange(pot_.potCash, total), total, ANTES_COUNT)};
    for (const Position& seat : paying) {
        add(steps, pot_.ante(seat, value, endTurn(seat)));
        showOnPlate(steps, seat, value, actionNamed("PINGO"));
    }
    table_.animTimeline.append(steps);
    pot_.updatePot(true);
    // The antes are in the pot: they are no part of the first bet that a seat shows.
    pot_.closeRound();
}

// A blind hands the plate an empty amount in place of the running figure. updateControls waits
// until the label starts to drop, so the user's buttons change together with what the seat shows.
void BettingRound::showOnPlate(Steps& steps, const Position& seat, Chips value, const Action& action) {
    PokerPlate& plate = seats_.getHand(seat);
    const bool blind = action.kind == Kind::Blind;
    const auto showAmount = [&plate, blind](Chips amount) {
        plate.showAmount(blind ? std::nullopt : std::optional(amount));
    };
    steps.push_back(seats_.pay(seat, value));
    steps.push_back(count(0, value, showAmount).delay(BEAT));
    steps.push_back(plate.dropLabel(action.frame, action.captionKey ? tr(action.captionKey) : "")
                        .onStart(own([this, seat, &action] { updateControls(seat, action); })));
}

// allInMode is set before the switch because offerBoxes and enableBottomBar both read it. When
// another seat raises, a user still in the hand loses an armed call but keeps an armed fold, and
// sees the boxes at the new price. Another seat's call leaves her choice alone.
void BettingRound::updateControls(const Position& seat, const Action& action) {
    const bool mine = seat == OWN_SEAT;
    if (mine && action.allIn)
        bar_.allInMode = true;
    switch (action.kind) {
    case Kind::Raise:
        SoundMananger::playSound("PokerRaiseSound");
        bar_.disarmCallBox();
        mine ? bar_.withdrawBoxes() : bar_.offerBoxes();
        break;
    case Kind::Call:
        if (mine)
            bar_.withdrawBoxes();
        break;
    case Kind::Blind:
    case Kind::Ante: bar_.offerBoxes(); break;
    case Kind::Other: break;
    }
    bar_.enableBottomBar(false);
}

Callback<> BettingRound::endTurn(const Position& seat) {
    return own([this, seat] { seats_.endTurn(seat); });
}

void BettingRound::run(const Position& seat) {
    if (cards_.handOf(seat).empty())
        return;
    table_.hideLoadingIcon();
    Steps steps = cards_.fold(seat);
    Tween label = seats_.getHand(seat).dropLabel("correu", tr("pokerFolded"));
    steps.push_back(label.onStart(table_.sound("PokerRunSound")).onEnd(endTurn(seat)).onEnd(own([this, seat] {
        seats_.setInHand(seat, false);
        if (seat != OWN_SEAT)
            return;
        bar_.withdrawBoxes();
        bar_.enableBottomBar(false);
        bar_.showSeeCards(true);
    })));
    table_.animTimeline.append(steps);
}

void BettingRound::check(const Position& seat) {
    if (!table_.hasSeat(seat))
        return;
    table_.hideLoadingIcon();
    Tween label = table_.animTimeline.append(seats_.getHand(seat).dropLabel("mesa", tr("pokerChecked")));
    label.onStart(table_.sound("PokerTableSound")).onEnd(endTurn(seat));
    if (seat == OWN_SEAT)
        label.onEnd(own([this] { bar_.withdrawBoxes(); }));
}

// lastChangeMode changes with the message and exchangeMode_ only on the timeline, so a repeat is
// recognised even before the first has played. A first (true, false) opens the cards; a repeated
// one leaves them alone, so an exchange already sent is not reopened. (false, true) opens them and
// (false, false) closes them.
void BettingRound::setPlayerInterfaceChange(bool changeMode, bool justUpdatePot) {
    Steps steps;
    const bool changes = std::exchange(bar_.lastChangeMode, changeMode) != changeMode;
    if (changes || justUpdatePot) {
        pot_.updatePot(true);
        pot_.closeRound();
        steps = seats_.fadeLabels();
    }
    steps.push_back(delayedStep(BEAT, own([=, this] {
                                    bar_.setExchangeMode(changeMode);
                                    if (changes || !changeMode)
                                        cards_.setCardsSelectable(changeMode || justUpdatePot);
                                })));
    table_.animTimeline.append(steps);
}

void BettingRound::changeCards(const Position& seat, int count) {
    if (!table_.hasSeat(seat))
        return;
    table_.hideLoadingIcon();
    Steps steps = cards_.discard(seat, count);
    steps.push_back(seats_.getHand(seat).dropLabel("trocou", tr("changed", count)).onStart(endTurn(seat)));
    table_.animTimeline.append(steps);
}

void BettingRound::endRefresh(int totalPot) {
    cards_.setCardsSelectable(true);
    if (totalPot > 0)
        pot_.showTotal(totalPot);
    // Only now are the cards and the bets all known.
    table_.animTimeline.call(own([this] {
        // Tested when the timeline gets here, since a turn queued earlier sets myTurn only as it
        // plays.
        if (!table_.myTurn)
            bar_.offerBoxes();
    }));
}

void BettingRound::distributeCommunityCard(const std::string& id, bool refresh) {
    if (refresh && std::ranges::count(cards_.communityCards(), id, &CardPoker::value) > 0)
        return;
    Steps steps;
    // Asked before dealCommunityCard raises the number of cards dealt. A redisplay leaves the pot
    // and the round as they stand and offers no boxes, but the labels fade either way.
    if (cards_.nextCardOpensRound()) {
        if (!refresh) {
            pot_.updatePot(false);
            pot_.closeRound();
            steps.push_back(tween(BEAT).onStart(own([this] { bar_.offerBoxes(); })));
        }
        add(steps, seats_.fadeLabels());
    }
    steps.push_back(cards_.dealCommunityCard(id, refresh));
    table_.animTimeline.append(steps);
}

} // namespace kelmora::poker
