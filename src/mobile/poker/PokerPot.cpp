/*
 * Keeps the bets and the pot of a hand and animates their chips. The amounts in bets_, antes_ and
 * potCash change as soon as a call arrives, while the texts, the piles and shownPot_ follow when
 * the timeline gets to them. Visible coin clips, not bets_, tell the sweep which bets lie on the
 * felt, so closeRound can clear the amounts before the sweep has run. Some methods append their
 * animation to the timeline; those that return a Tween or Steps leave that to the caller.
 */
#include "mobile/poker/PokerPot.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/ResourceBundle.h"

#include <cmath>

namespace kelmora::poker {

namespace {

constexpr Seconds BET_FLIGHT = 0.25s;
constexpr Seconds SWEEP = 0.5s;
constexpr Seconds SWEEP_DELAY = 0.5s;
constexpr Seconds PAY_OUT = 1s;
constexpr int CHIPS_IN_STACK = 4;
/// With no board to make room for, the pot of five-card draw lies in the middle.
constexpr Point DRAW_POT{565.5, 275};
constexpr Point DRAW_POT_VALUE{507.5, 306};

/// Draws a pile for the value, or hides it.
void updateFichas(Clip& pile, Chips value) {
    const auto stacks = chipStacks(value);
    pile.setVisible(!stacks.empty());
    // The frame number equals the number of stacks, and each stack shows at most four chips. 3000
    // makes one chip of 2000 and two of 500, so frame 2 with one chip and two.
    pile.gotoAndStop(static_cast<int>(stacks.size()));
    for (std::size_t i = 0; i < stacks.size(); ++i)
        for (int n = 1; n <= CHIPS_IN_STACK; ++n) {
            Clip& chip = pile.child("pilha" + std::to_string(i + 1)).child("ficha" + std::to_string(n));
            chip.gotoAndStop("v" + std::to_string(stacks[i].denomination));
            chip.setVisible(n <= stacks[i].count);
        }
}

} // namespace

PokerPot::PokerPot(GameScreen& table) : PokerPart(table) {
    if (!isTexas()) {
        table_.obj("pot").setPosition(DRAW_POT);
        table_.obj<TextField>("pot_value").setPosition(DRAW_POT_VALUE);
    }
}

Chips PokerPot::betOf(const Position& seat) const {
    return CollectionUtils::valueOr(bets_, seat);
}

// Antes are left out on both sides. If one seat has 60 down and another 30, each with an ante of
// 10, the second owes 50 - 20 = 30. The seat with the highest stake owes 0.
Chips PokerPot::toCall(const Position& seat) const {
    const auto staked = [this](const Position& by) { return betOf(by) - CollectionUtils::valueOr(antes_, by); };
    Chips highest = 0;
    for (const Position& other : table_.directions)
        highest = std::max(highest, staked(other));
    return highest - staked(seat);
}

void PokerPot::closeRound() {
    bets_.clear();
    antes_.clear();
}

Steps PokerPot::bet(const Position& seat, Chips value, Callback<> landed) {
    // The new bet is stored now, so a second bet that arrives before the first has been animated
    // counts on from the right sum: 20 to 50, then 50 to 80.
    const Chips before = std::exchange(bets_[seat], betOf(seat) + value);
    Clip& place = table_.obj("coin_bet_" + seat);
    return {count(before, before + value, [this, seat](Chips bet) { showBet(seat, bet); }),
            fly(chipAt(avatarPlace(seat)), place.position(), BET_FLIGHT, [value] { return value > 0; })
                .onEnd(own([&place] { place.show(); }))
                .onEnd(std::move(landed))};
}

Steps PokerPot::ante(const Position& seat, Chips value, Callback<> landed) {
    // Without an old bet the count starts from 0. The amount is not entered in antes_; countAsAnte
    // does that.
    bets_.erase(seat);
    return bet(seat, value, std::move(landed));
}

Tween PokerPot::countTotal(Chips from, Chips to, Seconds duration) {
    return count(
        from, to, [this](Chips total) { showTotal(total); }, duration);
}

// Counts the caption up from the last known amount. The pile in the middle waits for updatePot,
// except in a refresh, which draws it at once and leaves the caption alone.
void PokerPot::updatePotCash(int value, bool refresh) {
    const Chips before = std::exchange(potCash, value);
    if (refresh)
        showPot(value);
    else
        table_.animTimeline.append(countTotal(before, value));
}

void PokerPot::updateTotalPot(int value) {
    table_.obj("total_pot").show();
    table_.obj<TextField>("total_pot.texto").setText(value);
}

void PokerPot::showTotal(Chips total) {
    table_.obj("total_pot").show();
    table_.obj<TextField>("total_pot.texto").setText(tr("pote") + ": " + std::to_string(total));
}

void PokerPot::hideTotal() {
    table_.obj("total_pot").hide();
}

// Replaces the bet instead of adding to it and shows it without animation. Amounts of 0 or less
// and unknown seats change nothing.
void PokerPot::refreshPlayerBet(const Position& seat, int bet) {
    if (bet <= 0 || !table_.hasSeat(seat))
        return;
    bets_[seat] = bet;
    showBet(seat, bet);
    table_.obj("coin_bet_" + seat).show();
}

void PokerPot::updatePot(bool force) {
    const auto hasBet = [this](const Position& seat) { return table_.obj("coin_bet_" + seat).visible(); };
    // Counted when the sweep begins: the bet that closed the round may still be on its way.
    const auto sweeps = std::make_shared<bool>(force);
    // Shared, because the steps run long after this method has returned and have to see what the
    // first of them finds out.
    const auto counted = std::make_shared<Chips>();
    // One step decides for all seats. Each launch hides its bet, so if the launches counted for
    // themselves, the last of them would find a single bet and leave it lying.
    Steps steps{tween(0s).onStart(own([=, this] {
        *sweeps = force || std::ranges::count_if(table_.directions, hasBet) > 1;
        *counted = shownPot_;
    }))};
    for (const Position& seat : table_.directions) {
        const auto launch = [=, this] {
            if (!*sweeps || !hasBet(seat))
                return false;
            hideBet(seat);
            return true;
        };
        const auto chip = chipAt(table_.obj("coin_bet_" + seat).position());
        steps.push_back(fly(chip, table_.obj("pot").position(), SWEEP, launch).delay(SWEEP_DELAY));
    }
    // The target is fixed at the time of the call, so a later updatePotCash doesn't bend this
    // count. From 100 to 260, half way shows 180. The start comes from counted because
    // showPotValue overwrites shownPot_ at every step.
    const auto grow = [this, counted, to = potCash](double progress) {
        showPotValue(*counted + std::llround(static_cast<double>(to - *counted) * progress));
    };
    // While the number grows the pile keeps its old look; showPot redraws it at the end.
    steps.push_back(
        tween(SWEEP).delay(SWEEP_DELAY).value(0, 1, own(grow)).onEnd(own([this, to = potCash] { showPot(to); })));
    table_.animTimeline.append(steps);
}

Tween PokerPot::payOut(const Position& seat, int shares) {
    const auto pile = makeClip("PokerPilha");
    pile->placeLike(table_.obj("pot"));
    const auto launch = [this, pile, shares] {
        // Clears what is shown but not potCash, so that the piles of further winners are still
        // worked out from the full pot. The division drops the remainder, 100 among three giving
        // 33, and shares must not be 0.
        updateFichas(*pile, potCash / shares);
        resetPot();
        return true;
    };
    return fly(pile, avatarPlace(seat), PAY_OUT, launch).ease(Ease::QuartOut);
}

Tween PokerPot::returnBet(const Position& seat) {
    const auto launch = [this, seat] {
        // The bet disappears as the chip sets off, so that it isn't seen twice.
        hideBet(seat);
        return true;
    };
    const auto chip = chipAt(table_.obj("coin_bet_" + seat).position());
    return fly(chip, avatarPlace(seat), PAY_OUT, launch).ease(Ease::QuartOut);
}

void PokerPot::hideBets() {
    for (const Position& seat : table_.directions)
        hideBet(seat);
}

// Shows the number alone; the coin beside it appears when the chip has landed.
void PokerPot::showBet(const Position& seat, Chips bet) {
    auto& text = table_.obj<TextField>("bet_value_" + seat);
    text.setText(std::to_string(bet));
    text.show();
}

void PokerPot::hideBet(const Position& seat) {
    table_.obj<TextField>("bet_value_" + seat).hide();
    table_.obj("coin_bet_" + seat).hide();
}

void PokerPot::showPot(Chips value) {
    showPotValue(value);
    updateFichas(table_.obj("pot"), value);
}

// Keeps shownPot_ equal to the text, as updatePot starts its count from there.
void PokerPot::showPotValue(Chips value) {
    shownPot_ = value;
    auto& text = table_.obj<TextField>("pot_value");
    text.setText(std::to_string(value));
    text.setVisible(value > 0);
}

std::shared_ptr<Clip> PokerPot::chipAt(Point place) const {
    const auto chip = makeClip("PokerCoin");
    chip->setPosition(place);
    return chip;
}

// The lambdas share ownership of the clip, which keeps it alive until the tween is done. If launch
// returns false the clip never gets a parent, and the end takes that as the sign to stay silent.
Tween PokerPot::fly(const std::shared_ptr<Clip>& chips, Point to, Seconds duration, std::function<bool()> launch) {
    return tween(*chips, duration)
        .to(to)
        .onStart(own([this, chips, launch = std::move(launch)] {
            if (launch())
                table_.gameScreen->addChild(chips).setTouchable(false);
        }))
        .onEnd(own([chips] {
            if (chips->parent())
                SoundMananger::playSound("PokerCoinSound1");
            chips->removeFromParent();
        }));
}

} // namespace kelmora::poker
