#pragma once

#include "mobile/maumau/MauMauRules.h"
#include "mobile/maumau/Part.h"

#include <set>

namespace kelmora::maumau {

/// The turn rings, and the punishments that turn them red and put a ball with the cards owed beside the seat.
class Turns : public Part {
public:
    using Part::Part;

    void reset();

    /// A negative time leaves the ring full.
    void showMauMauPlayTime(int milliseconds, const Position& seat);
    void mustPayPunishment(const Position& seat);

    // What the plays do to a punishment
    void onPlayOrPass();
    void onEffect(Rank rank, const Position& seat);
    void onAccusation(bool wrong);
    void onPurchaseAnnounced();
    /// A bought card sets off for the seat.
    void updateBolaPunishment(const Position& seat);
    void onCardArrived();
    void dismissBall(const Position& seat);

private:
    enum class Payment { None, Announced, Timed };

    Clip& light(const Position& seat) const { return table_.obj("current_player_" + seat); }
    Clip& ball(const Position& seat) const { return table_.obj("bola_" + seat); }
    void lightOnly(const Position& seat);
    void startTurn(const Position& seat, std::optional<Seconds> timeLeft);
    void showPunishment(const Position& seat);
    void clearPunishment(const Position& seat);
    void bounceBall(const Position& seat, double fromScale);

    Payment payment_ = Payment::None;
    int punishmentCards_ = 0;
    Position justPlayedSeven_;
    bool wrongAccusation_ = false;
    /// Without those that are leaving.
    std::set<Position> balls_;
    Tween playTime_;
};

} // namespace kelmora::maumau
