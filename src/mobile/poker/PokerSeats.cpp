/*
 * Keeps each seat's plate, cash, tint and turn light in step with who sits there. Arrivals and the
 * play-time bar wait on the table's animation timeline, while a leave acts at once, so what was
 * queued may come up after its player has gone. The arrival and the cash count therefore compare
 * the visit number they captured with the seat's present one before they draw. Cash is stored at
 * its final value as soon as a count is made, and the plate catches up while the count runs.
 */
#include "mobile/poker/PokerSeats.h"

#include "mobile/graphics/table/TableSeats.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::poker {

namespace {

constexpr Seconds AVATAR_SLIDE = 0.2s;
constexpr Seconds PLATE_FADE = 1s;
/// The plate comes in with the avatar.
constexpr Seconds PLATE_DELAY = 1s;
constexpr Tint OUT_OF_HAND{0x10161B, 0.6};

// The size is the second of the extra arguments. A shorter list, or no list, gives 0.
int tableSizeOf(const Value& extraArgs) {
    return extraArgs.isList() && extraArgs.asList().size() > 1 ? extraArgs.asList()[1].to<int>() : 0;
}

} // namespace

PokerSeats::PokerSeats(GameScreen& table)
    : PokerPart(table), inUse_(seatsInUse(tableSizeOf(table.extraArgs), table.playerId)) {
    table_.seats().enterDuration = AVATAR_SLIDE;
    for (const Position& seat : table_.directions)
        showEmptyMark(seat, true);
}

PokerPlate& PokerSeats::getHand(const Position& seat) const {
    return table_.obj<PokerPlate>("hand_" + seat);
}

void PokerSeats::showEmptyMark(const Position& seat, bool shown) {
    if (Clip* mark = table_.getObj("empty_chair_" + seat))
        mark->setVisible(shown && CollectionUtils::contains(inUse_, seat));
}

// The nick is recorded at once and the rest waits. If visit 3 was captured and a leave has since
// made it 4, nothing is drawn. The nick is compared too, because one name replacing another
// without a leave keeps the visit number.
void PokerSeats::enter(const Position& seat, const std::string& nick, bool inHand, std::function<void()> seatAvatar) {
    table_.seats().record(seat, nick);
    const auto sitDown = [=, this, visit = players_[seat].visit] {
        Player& player = players_[seat];
        if (player.visit != visit || table_.getNick(seat) != nick)
            return;
        PokerPlate& plate = getHand(seat);
        plate.text("nick").setText(nick);
        plate.clearAction();
        // Cash told while the arrival was waiting is on the plate already and must not be blanked.
        if (!player.cash)
            plate.showCash({});
        plate.setAlpha(0);
        plate.show();
        // The fade-out of the player before may still be running and would pull the same alpha to
        // 0.
        player.fade.stop();
        player.fade = tween(plate, PLATE_FADE).alpha(1).delay(PLATE_DELAY);
        showEmptyMark(seat, false);
        seatAvatar();
        setInHand(seat, inHand);
    };
    table_.animTimeline.call(own(sitDown), BEAT);
}

void PokerSeats::leave(const Position& seat) {
    Player& player = players_[seat];
    // From here on an arrival still queued for this player, or a count still running, no longer
    // draws.
    ++player.visit;
    player.cash.reset();
    player.fade.stop();
    player.fade = tween(getHand(seat), PLATE_FADE).alpha(0).onEnd(own([this, seat] {
        // The number goes only once the plate has faded, and stays if cash for a newcomer was
        // stored meanwhile.
        if (!players_[seat].cash)
            getHand(seat).showCash({});
    }));
    endTurn(seat);
    showEmptyMark(seat, true);
}

bool PokerSeats::allOthersGone() const {
    const auto& seated = table_.getPlayersByPosition();
    // Comparing inUse_ with all the directions rules out tables that leave some seats unused.
    return inUse_ == table_.directions && seated.size() == 1 && seated.contains(OWN_SEAT);
}

void PokerSeats::updatePlayerCash(const Position& seat, int cash) {
    if (!table_.hasSeat(seat))
        return;
    Player& player = players_[seat];
    // The first amount of a visit is written straight away, later ones are counted. From 500 to
    // 450 the drop is 50, and it has to be worked out before countCash() overwrites the cash.
    if (player.cash) {
        player.drop = *player.cash - cash;
        player.update = table_.animTimeline.append(countCash(seat, cash));
    } else {
        player.cash = cash;
        getHand(seat).showCash(cash);
    }
}

// If cash of 500 was just told as 450 and that count is still active, a bet of 50 is already in
// it, and the new count runs from 450 to 450. Otherwise the bet comes off here. The drop is
// cleared either way, so one update covers one bet.
Tween PokerSeats::pay(const Position& seat, Chips value) {
    Player& player = players_[seat];
    // The cash left after a bet may be told just ahead of the bet itself.
    const bool taken = std::exchange(player.drop, 0) == value && player.update.active();
    return countCash(seat, player.cash.value_or(0) - (taken ? 0 : value));
}

// The goal is stored before the count starts, so the next caller reckons from it. With no cash
// known the count starts at 0.
Tween PokerSeats::countCash(const Position& seat, Chips to) {
    Player& player = players_[seat];
    return count(std::exchange(player.cash, to).value_or(0), to, [this, seat, visit = player.visit](Chips cash) {
        if (players_[seat].visit == visit)
            getHand(seat).showCash(cash);
    });
}

void PokerSeats::setInHand(const Position& seat, bool inHand) {
    getHand(seat).gotoAndStop(inHand ? "on" : "off");
    table_.obj(table_.getAvatarName(seat)).setTint(OUT_OF_HAND.color, inHand ? 0 : OUT_OF_HAND.amount);
}

void PokerSeats::light(const Position& seat, std::string_view background, std::string_view halo) {
    getHand(seat).child("background").gotoAndStop(background);
    Clip& back = table_.obj("avatar_back_" + seat);
    back.gotoAndStop(halo);
    // Nothing shines behind a seat without a name, and "off" hides the back even where somebody
    // sits.
    back.setVisible(background != "off" && !table_.getNick(seat).empty());
}

void PokerSeats::showTurn(const Position& seat) {
    // Leaves one seat lit at a time, and also takes away the timers and a winner's light.
    endAllTurns();
    getHand(seat).clearAction();
    light(seat, "on", "turn");
}

void PokerSeats::endTurn(const Position& seat) {
    light(seat, "off", "turn");
    table_.obj("current_" + seat).hide();
}

void PokerSeats::endAllTurns() {
    for (const Position& seat : table_.directions)
        endTurn(seat);
}

void PokerSeats::showWinner(const Position& seat) {
    light(seat, "showdown", "winner");
}

void PokerSeats::showPokerPlayTime(int milliseconds, const Position& seat) {
    if (!table_.hasSeat(seat))
        return;
    playTimeTween_.stop();
    // The server's clock runs while the call waits for its turn on the timeline.
    const Seconds deadline = table_.animTimeline.time() + std::chrono::milliseconds(milliseconds);
    const auto runDown = [this, seat, deadline] {
        Clip& timer = table_.obj("current_" + seat);
        timer.show();
        timer.child("bar").setScaleX(1);
        // Another call queued earlier may have started the bar since this one was made.
        playTimeTween_.stop();
        // With 10 s told and 2 s spent waiting, the bar runs down in 8 s. A call that comes up too
        // late gets 0 s, not a negative length.
        const Seconds left = std::max<Seconds>(deadline - table_.animTimeline.time(), 0s);
        playTimeTween_ = tween(timer.child("bar"), left).scaleX(0).ease(Ease::Linear);
    };
    table_.animTimeline.call(own(runDown), BEAT);
}

Steps PokerSeats::fadeLabels() {
    Steps fades;
    for (const Position& seat : table_.directions)
        fades.push_back(getHand(seat).fadeLabel());
    return fades;
}

} // namespace kelmora::poker
