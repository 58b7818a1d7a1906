/*
 * Moves the two dice through a turn: they slide to the thrower, are dragged and let go, fly, show
 * their values and are parked once spent. A throw by the user takes off with values of 0 while the
 * table is told of it; showThrow later writes the values into that same Throw, which the landing
 * callbacks share. Whichever comes last for a die, its landing or its value, shows the result.
 * state_ holds what can still be played and changes at once, while the display follows on the
 * animation timeline.
 */
#include "mobile/backgammon/TableDice.h"

#include "mobile/graphics/table/Die.h"
#include "mobile/graphics/table/TurnDials.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"
#include "platform/time/RandomSource.h"

namespace kelmora::backgammon {

namespace {

constexpr std::array BOTH{0, 1};

// Offsets for the first and the second die.
constexpr std::array<Point, 2> PARKED{{{-10, 25}, {10, -25}}};
constexpr std::array<Point, 2> READY_SOUTH{{{-15, 10}, {25, -40}}};
constexpr std::array<Point, 2> READY_NORTH{{{-15, 40}, {25, -10}}};
constexpr std::array<Point, 2> RESTORED{{{-50, 0}, {50, 0}}};
constexpr std::array<Point, 2> BESIDE_THE_DRAGGED{{{-40, 50}, {40, -50}}};
// Indexed by the die that joins, so die 0 ends left of the winner's die and die 1 right of it.
constexpr std::array<double, 2> BESIDE_THE_WINNER{-80, 80};
/// South's; north's are mirrored.
constexpr std::array<double, 2> LANDING{-120, 80};
constexpr Point COUNTER{24, 21};
/// An opening die lands anywhere on a stretch this long, which lies further left the further right it was let go.
constexpr double SCATTER = 180;
constexpr double LEFTMOST_RELEASE = 567, RIGHTMOST_RELEASE = 972;

constexpr Seconds SLIDE = 0.5s;
constexpr Seconds OPENING_DELAY = 2s;
constexpr Seconds FLIGHT = 0.8s;
constexpr Seconds WIND_UP = 0.1s;
constexpr Seconds SECOND_DIE_LAG = 0.2s;
constexpr Seconds NORTH_LAG = 0.7s;
constexpr Seconds NORTH_SOUND_LAG = 0.3s;
/// The user's throw holds the timeline this long, so that it can be read even in a turn with no move.
constexpr Seconds READING_TIME = 3.6s;
constexpr Seconds DOUBLE_SHOWN = 2.2s;
constexpr Seconds POP = 0.3s;
constexpr int FIRST_SOUND = 9, SOUNDS = 3;

} // namespace

TableDice::TableDice(GameScreen& table, const BoardPieces& pieces, TurnDials& dials)
    : TablePart(table), pieces_(pieces), dials_(dials) {
    for (const int index : BOTH)
        die(index).onPress(own([this, index] { onPress(index); }));
    disableDice();
}

Die& TableDice::die(int index) const {
    return table_.obj<Die>("dice.dado" + std::to_string(index + 1));
}

Clip& TableDice::counter(int index) const {
    return table_.obj("dice_uses_" + std::to_string(index + 1));
}

Point TableDice::throwMark(Side side) const {
    return table_.obj("dado_ref_" + positionName(side)).position();
}

Point TableDice::parkingPlace(int index) const {
    return table_.obj("dado_ref").position() + PARKED.at(index);
}

Point TableDice::readyPlace(Side side, int index) const {
    return throwMark(side) + (side == Side::South ? READY_SOUTH : READY_NORTH).at(index);
}

void TableDice::park() {
    for (const int index : BOTH) {
        die(index).setPosition(parkingPlace(index));
        die(index).show();
    }
}

// Dropping latest_ also silences a flight still in the air: its die can land and show a face, but
// showDiceResult no longer finds it current and emits nothing.
void TableDice::hide() {
    disableDice();
    latest_ = {};
    afterSweepstake = false;
    for (const int index : BOTH) {
        die(index).showFace(Die::FACES);
        die(index).hide();
        stopTweens(counter(index));
        counter(index).hide();
    }
}

void TableDice::askForThrow(bool due) {
    table_.obj("current_south").text("due").setText(tr(due ? "throwDice" : "yourTurn"));
}

void TableDice::prepareDicesForPlay(Side side) {
    disableDice();
    // Must follow disableDice, which sets the marker back once neither die can be thrown.
    askForThrow(side == Side::South);
    for (const int index : BOTH) {
        counter(index).hide();
        die(index).show();
        // These slides run outside the table's timeline and are kept in readying_, so that
        // disableDice or a throw can stop them midway.
        readying_.at(index) = tween(die(index), SLIDE).to(readyPlace(side, index));
        if (side == Side::South)
            readying_.at(index).onEnd(own([this, index] { enableDice(index); }));
    }
}

// The user's throw

void TableDice::enableDice(int index) {
    // A flight that has landed, such as that of an earlier turn, does not hold the die back.
    if (const auto& flight = latest_.at(index); flight && !flight->landed.at(index))
        return;
    throwable_.at(index) = true;
    askForThrow(true);
    die(index).setInviting(true);
    die(index).setTouchable(true);
}

void TableDice::disableDie(int index) {
    throwable_.at(index) = false;
    die(index).stopDrag();
    die(index).setInviting(false);
    die(index).setTouchable(false);
    // The marker and the gesture serve both dice, so they are reset only when the second one is
    // disabled too.
    if (isThrowable())
        return;
    askForThrow(false);
    gesture_.cancelCallbacks();
}

void TableDice::disableDice() {
    for (const int index : BOTH) {
        readying_.at(index).stop();
        disableDie(index);
    }
}

// Follows the pointer until release. In a normal turn the other die trails beside the dragged one,
// and a cancelled gesture returns it to the place noted here. In the opening roll the other die is
// the opponent's and stays where it is.
void TableDice::onPress(int index) {
    table_.hideErrorMessage();
    die(index).startDrag();
    gesture_.cancelCallbacks();
    Stage& stage = Stage::getInstance();
    const int other = 1 - index;
    stage.onRelease(gesture_.own([this, other, place = die(other).position()](PointerEvent& release) {
        if (!release.cancelled)
            return onRelease();
        gesture_.cancelCallbacks();
        if (!onSweepstake)
            die(other).setPosition(place);
    }));
    if (!onSweepstake)
        stage.on(Pointer::Move, gesture_.own([this, index, other] {
            die(other).setPosition(die(index).position() + BESIDE_THE_DRAGGED.at(other));
        }));
}

// Starts the flight without waiting for the values. A normal turn throws both dice, the opening
// roll only the user's own.
void TableDice::onRelease() {
    gesture_.cancelCallbacks();
    if (!table_.isMyTurn())
        return;
    const bool opening = onSweepstake || afterSweepstake;
    // Both flags are false in the opening roll, and the next line sets the user's own die;
    // otherwise both are already true.
    Throw flight{Side::South, {!opening, !opening}};
    flight.thrown.at(openingDie(Side::South)) = true;
    for (const int index : BOTH)
        if (flight.thrown.at(index))
            state_.dice.at(index) = {};
    // Queued before the table is told, so that the answer finds this flight in latest_ however
    // soon it comes.
    animateDice(std::make_shared<Throw>(flight));
    table_.propagateMethod(opening ? "rollSweepstakeDice" : "rollDices");
}

// Throws

void TableDice::showThrow(Side side, std::array<std::optional<int>, 2> values) {
    // Either completes the throw the user has already started or, for the opponent or a throw made
    // on the user's behalf, starts a new flight with the values known.
    table_.hideLoadingIcon();
    Throw told{side, {values[0].has_value(), values[1].has_value()}, {values[0].value_or(0), values[1].value_or(0)}};
    for (const int index : BOTH)
        if (values.at(index))
            state_.dice.at(index) = {*values.at(index)};
    // Needs the new values in state_. With one die still unknown, as after the first opening
    // throw, there are no plays and this is false.
    told.playable = suggestTile(pieces_.counts(), state_, std::nullopt).has_value();

    const auto flight = latest_.at(told.thrown[0] ? 0 : 1);
    // A flight still waiting for its values is known by its two zeros; once they are filled in, a
    // further message starts a new flight.
    const bool awaited =
        flight && flight->side == side && flight->thrown == told.thrown && flight->values == std::array{0, 0};
    if (!awaited)
        return animateDice(std::make_shared<Throw>(told));
    // Dice still in the air find the values in onLanded; those already down are shown here.
    flight->values = told.values;
    flight->playable = told.playable;
    for (const int index : BOTH)
        if (flight->landed.at(index))
            showDiceResult(*flight, index);
}

// A pair lands at fixed offsets. A single opening die gets a random one, shifted for the user by
// where it was let go: a draw of 0.75 gives 180 * (0.75 - 1/3) = 75 at the leftmost release and
// 180 * (0.75 - 2/3) = 15 at the rightmost.
double TableDice::variation(const Throw& flight, int index) const {
    if (flight.ofBoth())
        return flight.side == Side::South ? LANDING.at(index) : -LANDING.at(index);
    const double across = (die(index).x() - LEFTMOST_RELEASE) / (RIGHTMOST_RELEASE - LEFTMOST_RELEASE);
    const double thirdsToTheLeft = flight.side == Side::South ? 1 + std::clamp(across, 0.0, 1.0) : 1;
    return std::trunc(SCATTER * (RandomSource::getInstance().next() - thirdsToTheLeft / 3));
}

// Queues the whole flight in one go, each step with its own delay. For the user the first die
// takes off at 0.1 s and tumbles from 0.2 s, and the second takes off at 0.3 s and lands at 1.1 s.
// The opponent's dice start 0.7 s later.
void TableDice::animateDice(const std::shared_ptr<Throw>& flight) {
    const bool north = flight->side == Side::North;
    std::vector<Tween> steps;
    Seconds start = WIND_UP + (north ? NORTH_LAG : 0s);
    for (const int index : BOTH) {
        // The opponent's opening throw leaves the user's die alone.
        if (!north || flight->thrown.at(index))
            disableDie(index);
        if (!flight->thrown.at(index))
            continue;
        latest_.at(index) = flight;
        const Point mark = throwMark(flight->side);
        // Worked out now, while the die still lies where the user let it go, and kept for
        // playerSweepstaked.
        landingX_.at(index) = mark.x + variation(*flight, index);
        const auto pickUp = [this, index, north, from = flight->ofBoth() ? readyPlace(Side::North, index) : mark] {
            // Not before: a die that is told to fly while it still slides to the thrower gets there first.
            readying_.at(index).stop();
            disableDie(index);
            counter(index).hide();
            die(index).show();
            if (north)
                die(index).setPosition(from);
        };
        const auto tumble = [this, index] {
            dials_.stopTimers();
            die(index).turnAtRandom();
            die(index).roll();
        };
        const int sound = FIRST_SOUND + RandomSource::getInstance().below(SOUNDS);
        steps.push_back(delayedStep(start, own(pickUp)));
        steps.push_back(tween(die(index), FLIGHT)
                            .to(landingX_.at(index), mark.y)
                            .ease(Ease::Linear)
                            .delay(start)
                            .onEnd(own([this, flight, index] { onLanded(*flight, index); })));
        steps.push_back(delayedStep(start + WIND_UP, own(tumble)));
        steps.push_back(delayedStep(start + WIND_UP + (north ? NORTH_SOUND_LAG : 0s),
                                    table_.sound("ParchisDadoSound" + std::to_string(sound))));
        start += SECOND_DIE_LAG;
    }
    // The user's own throw still has both values at 0 here, so it counts as equal and is held. One
    // that arrives with its values is held only for a double.
    if (!north && flight->ofBoth() && flight->values[0] == flight->values[1])
        steps.push_back(tween(READING_TIME));
    table_.animTimeline.append(steps);
}

void TableDice::onLanded(Throw& flight, int index) {
    flight.landed.at(index) = true;
    if (flight.values.at(index) > 0)
        return showDiceResult(flight, index);
    // The loading icon waits until each thrown die is down, and then appears midway between the
    // two or at the single die.
    if (flight.landed != flight.thrown)
        return;
    const double x = flight.ofBoth() ? (die(0).x() + die(1).x()) / 2 : die(index).x();
    table_.showLoadingIcon(table_.gameScreen->localToGlobal({x, die(index).y()}));
}

void TableDice::showDiceResult(const Throw& flight, int index) {
    die(index).showFace(flight.values.at(index));
    // Opening dice get no counters yet; playerSweepstaked adds them once the winner is known.
    if (!flight.ofBoth())
        return;
    const bool isDouble = flight.values[0] == flight.values[1];
    showCounter(index, isDouble ? 2 : 1);
    if (flight.side == Side::North)
        return;
    // Tied to the second die, which lands last, so the message comes once for a throw, and not at
    // all when the user has no move.
    if (isDouble && index == 1 && flight.playable)
        announceDouble(flight.values[1]);
    // A flight that a newer throw of this die has replaced still shows its face but must not
    // report values.
    if (!onSweepstake && &flight == latest_.at(index).get())
        thrown.emit();
}

void TableDice::showCounter(int index, int moves) {
    Clip& ball = counter(index);
    ball.text("label").setText(std::to_string(moves));
    ball.setPosition(die(index).position() + COUNTER);
    ball.show();
    ball.setScale(0);
    tween(ball, POP).scale(1).ease(Ease::BackOut);
}

void TableDice::announceDouble(int value) {
    Clip& message = table_.obj("equal_dice_message");
    for (const char* small : {"dadinho1", "dadinho2"})
        message.child<Die>(small).showFace(value);
    // The shrinking step of an earlier message may still be pending and would close this one too
    // soon.
    stopTweens(message);
    message.show();
    message.setScale(0);
    tween(message, POP).scale(1).alpha(1).ease(Ease::BackOut);
    tween(message, POP).scale(0).alpha(0).delay(DOUBLE_SHOWN);
    SoundMananger::playSound("ParchisAndarMaisSound");
}

std::vector<Tween> TableDice::spend(int index) {
    DieState& spent = state_.dice.at(index);
    afterSweepstake = false;
    // The first use of a double only sets halfUsed and the second sets used; any other die is used
    // up at once. For 4-4 the counter of a die goes from 2 to 1 and then shrinks away.
    spent.used = std::exchange(spent.halfUsed, true) || !state_.isDouble();
    // Shrinks only then, or a counter that is just popping up would grow back.
    const auto count = [this, index, used = spent.used] {
        if (used)
            tween(counter(index), POP).scale(0);
        else
            showCounter(index, 1);
    };
    // state_ has already changed, but the counter waits for this empty step. It takes its own copy
    // of used, because the die may be spent again before the step runs.
    std::vector<Tween> steps{tween(counter(index), 0s).onEnd(own(count))};
    if (spent.used)
        steps.push_back(tween(die(index), BoardPieces::SLIDE).to(parkingPlace(index)));
    return steps;
}

// The opening roll

void TableDice::sweepstakePlayer(Side side) {
    const int index = openingDie(side);
    // The callbacks go on the queued slide, so the die appears only when its turn on the timeline
    // comes and is throwable only when it arrives.
    Tween slide = table_.animTimeline.append(tween(die(index), SLIDE).to(throwMark(side)).delay(OPENING_DELAY));
    slide.onStart(own([this, index] { die(index).show(); }));
    if (side == Side::North)
        return;
    slide.onEnd(own([this, index] { enableDice(index); }));
    table_.propagateMethod("onReadyToPlay");
}

// The loser's die slides over to the winner's, and the pair serves as the first roll. The signal
// comes from here because showDiceResult emits nothing for a single die.
void TableDice::playerSweepstaked(Side winner) {
    afterSweepstake = true;
    const int joining = 1 - openingDie(winner);
    // Uses the planned landing place, since the winner's die may not have come down when this is
    // queued.
    const double x = landingX_.at(openingDie(winner)) + BESIDE_THE_WINNER.at(joining);
    table_.animTimeline.append(tween(die(joining), SLIDE).x(x).delay(SLIDE))
        .onStart(own([this] { onSweepstake = false; }))
        .onEnd(own([this, winner] {
            for (const int index : BOTH)
                showCounter(index, 1);
            if (winner == Side::South)
                thrown.emit();
        }));
}

void TableDice::refresh(Side side, bool wasThrown, const TurnDice& state) {
    state_ = state;
    disableDice();
    for (const int index : BOTH) {
        DieState& restored = state_.dice.at(index);
        if (Die::isFace(restored.value))
            die(index).showFace(restored.value);
        // An old face may stay visible on a die waiting to be thrown, but its value must read as
        // unknown.
        if (!wasThrown || !Die::isFace(restored.value))
            restored.value = 0;
        die(index).show();
        counter(index).hide();
        if (!wasThrown) {
            die(index).setPosition(readyPlace(side, index));
            if (side == Side::South)
                enableDice(index);
        } else if (restored.used) {
            die(index).setPosition(parkingPlace(index));
        } else {
            die(index).setPosition(throwMark(side) + RESTORED.at(index));
            showCounter(index, state.isDouble() && !restored.halfUsed ? 2 : 1);
        }
    }
}

} // namespace kelmora::backgammon
