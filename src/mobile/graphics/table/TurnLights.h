#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "platform/time/Timer.h"

namespace kelmora {

/// The light of the seat whose turn it is, which runs down with the time left, and the mark on a player who takes far
/// too long. Lights change on the table's timeline, so they wait for the animations queued before them.
class TurnLights : public TablePart {
public:
    explicit TurnLights(GameScreen& table) : TablePart(table) {}

    /// Null for a seat without one.
    Clip* light(const Position& position) const;
    /// The light of the other player whose turn runs or ran last.
    Clip* otherPlayersLight() const { return otherPlayersLight_; }

    void passTurnTo(const Position& position);
    void fadeOut(const Position& position);
    void showAll(bool shown);

    // The base behaviour of the table's hooks
    void onLightStarted(const Position& position, Clip& lit);
    void onLightShown(const Position& position, bool forceShowLight);
    void startOtherPlayersTimer();
    void stepOtherPlayersLight();
    void startPlayTimer(int milliseconds, Callback<> onRunOut);
    void hidePlayTime();

    void showPlayTime(int milliseconds);
    void stopOtherPlayersTimer() { otherPlayersTimer_.stop(); }
    /// Whether the user's timer has ever been started.
    bool hasPlayTimer() const { return hasPlayTimer_; }
    void pausePlayTimer();
    void resumePlayTimer();

    /// From now on the current player is marked every so often, until the turn passes.
    void watchConnection();
    void activatePlayerBadConnection();
    void resetPlayerBadConnection();

    void stopTimers();

private:
    Clip* ownLight() const;
    void fadeIn(const Position& position, Clip& lit);
    /// The user's counts as lit while it still waits on the timeline.
    bool isLit(const Clip& lit) const;
    /// Shows the light after so many steps; false when it has run out.
    bool runDown(Clip& lit, int ticks) const;

    Clip* otherPlayersLight_ = nullptr;
    Avatar* playerBadCon_ = nullptr;
    std::shared_ptr<Clip> checkCon_;
    Tween ownFadeIn_;
    /// What the user's turn has done to the light. At tables that light their seats by themselves it stays at None.
    enum class OwnTurn { None, Lit, PutOut } ownTurn_ = OwnTurn::None;
    Timer otherPlayersTimer_;
    Timer playTimer_;
    Timer badConnectionTimer_;
    bool hasPlayTimer_ = false;
    bool playTimerPaused_ = false;
};

} // namespace kelmora
