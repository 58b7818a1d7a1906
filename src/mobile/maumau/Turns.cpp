/*
 * Plays out turns and punishments on the seats' lights. What a play does to the debt is booked at
 * once, while showMauMauPlayTime() and mustPayPunishment() put their drawing on the timeline,
 * behind the animations already queued. payment_ links the two: a punishment is announced, the
 * next clock belongs to its payment, and the clock after that finds the ring already running.
 */
#include "mobile/maumau/Turns.h"

namespace kelmora::maumau {
namespace {

constexpr Seconds TURN_DELAY = 0.4s;
constexpr Seconds BALL_TIME = 0.35s;
constexpr Color PUNISHED = 0xFF2A1F;
/// Less than all, so that the time left still shows.
constexpr double PUNISHED_TINT = 0.65;
constexpr int SEVEN_CARDS = 2;
constexpr int NINE_CARDS = 1;
constexpr int ACCUSATION_CARDS = 5;

} // namespace

void Turns::reset() {
    playTime_.stop();
    table_.toggleCurrentPlayerLights(false);
    for (const Position& seat : table_.directions)
        clearPunishment(seat);
    payment_ = Payment::None;
    punishmentCards_ = 0;
    justPlayedSeven_.clear();
    wrongAccusation_ = false;
}

void Turns::lightOnly(const Position& seat) {
    table_.toggleCurrentPlayerLights(false);
    light(seat).show();
}

void Turns::showMauMauPlayTime(int milliseconds, const Position& seat) {
    // The seat that just played a seven gets no clock until the mark moves on or is cleared.
    if (seat == justPlayedSeven_ || !table_.hasSeat(seat))
        return;
    // Fixed now, because the step may wait in the timeline: 10000 ms that start 0.4 s late leave
    // 9.6 s, and a wait beyond the deadline leaves zero.
    const Instant deadline = Scheduler::getInstance().now() + std::chrono::milliseconds(milliseconds);
    const auto start = [=, this] {
        const Seconds left = std::max<Seconds>(deadline - Scheduler::getInstance().now(), 0s);
        startTurn(seat, milliseconds < 0 ? std::nullopt : std::optional(left));
    };
    timeline_.call(own(start), TURN_DELAY);
}

void Turns::startTurn(const Position& seat, std::optional<Seconds> timeLeft) {
    // Announced becomes Timed, and anything else becomes None. The first clock after an
    // announcement thus paints the punishment and starts the ring, while the second returns early
    // and leaves that ring running.
    const Payment before = std::exchange(payment_, payment_ == Payment::Announced ? Payment::Timed : Payment::None);
    if (before == Payment::Announced)
        showPunishment(seat);
    else if (!light(seat).visible())
        clearPunishment(seat);
    if (before == Payment::Timed)
        return;

    lightOnly(seat);
    playTime_.stop();
    Clip& ring = light(seat).child("ring");
    ring.gotoAndStop(1);
    if (timeLeft) {
        const auto runDown = [&ring](double frame) { ring.gotoAndStop(static_cast<int>(frame)); };
        playTime_ = tween(*timeLeft).ease(Ease::Linear).value(1, ring.totalFrames(), own(runDown));
    }
}

void Turns::mustPayPunishment(const Position& seat) {
    if (!table_.hasSeat(seat))
        return;
    timeline_.call(own([this, seat] {
        payment_ = Payment::Announced;
        lightOnly(seat);
        showPunishment(seat);
    }));
}

void Turns::showPunishment(const Position& seat) {
    light(seat).setTint(PUNISHED, PUNISHED_TINT);
    ball(seat).text("numero").setText("+" + std::to_string(punishmentCards_));
    // insert() fails for a ball already out, so a repeated call changes its number without
    // bouncing it again.
    if (punishmentCards_ > 0 && balls_.insert(seat).second)
        bounceBall(seat, 0);
}

void Turns::clearPunishment(const Position& seat) {
    light(seat).clearTint();
    ball(seat).hide();
    balls_.erase(seat);
}

void Turns::bounceBall(const Position& seat, double fromScale) {
    Clip& shown = ball(seat);
    stopTweens(shown);
    shown.show();
    shown.setScale(fromScale);
    tween(shown, BALL_TIME).scale(1).ease(Ease::BackOut);
}

void Turns::dismissBall(const Position& seat) {
    // Erased at once, so that a new punishment can bring the ball back before it has shrunk away.
    if (balls_.erase(seat) == 0)
        return;
    Clip& leaving = ball(seat);
    tween(leaving, BALL_TIME).scale(0).ease(Ease::BackIn).onEnd(own([&leaving] { leaving.hide(); }));
}

void Turns::onPlayOrPass() {
    payment_ = Payment::None;
}

void Turns::onEffect(Rank rank, const Position& seat) {
    if (rank == Rank::Seven) {
        // Sevens add up, so two in a row make 2 + 2 = 4 cards, but a nine sets the debt to 1
        // whatever it was.
        punishmentCards_ += SEVEN_CARDS;
        justPlayedSeven_ = seat;
    } else if (rank == Rank::Nine) {
        punishmentCards_ = NINE_CARDS;
    }
}

void Turns::onAccusation(bool wrong) {
    wrongAccusation_ = wrong;
    punishmentCards_ = ACCUSATION_CARDS;
}

void Turns::onPurchaseAnnounced() {
    if (!std::exchange(justPlayedSeven_, {}).empty())
        payment_ = Payment::None;
}

void Turns::updateBolaPunishment(const Position& seat) {
    if (!balls_.contains(seat))
        return;
    // With 2 owed, the first card shows +1 and shrinks the ball back from 1.4, and the second
    // dismisses it.
    punishmentCards_ = std::max(punishmentCards_ - 1, 0);
    if (punishmentCards_ == 0)
        return dismissBall(seat);
    ball(seat).text("numero").setText("+" + std::to_string(punishmentCards_));
    bounceBall(seat, 1.4);
}

void Turns::onCardArrived() {
    const Position& current = table_.currentPlayerPosition;
    if (current.empty())
        return;
    if (std::exchange(wrongAccusation_, false))
        clearPunishment(current);
    lightOnly(current);
}

} // namespace kelmora::maumau
