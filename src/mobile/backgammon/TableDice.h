#pragma once

#include "mobile/backgammon/BoardPieces.h"

namespace kelmora {
class Die;
class TurnDials;
} // namespace kelmora

namespace kelmora::backgammon {

/// The two dice: the opening roll, the user's throw, the flight, and the counters of the moves left. Dice are 0 and 1
/// here; in the opening roll the first is white's.
class TableDice : public TablePart {
public:
    TableDice(GameScreen& table, const BoardPieces& pieces, TurnDials& dials);

    /// The user's values are on the table.
    Signal<> thrown;
    /// The opening roll runs.
    bool onSweepstake = true;
    /// The opening values are the dice of the turn to come, until its first move.
    bool afterSweepstake = false;

    const TurnDice& state() const { return state_; }
    bool isThrowable() const { return throwable_[0] || throwable_[1]; }

    /// Shows both at their parking places.
    void park();
    void hide();
    void prepareDicesForPlay(Side side);

    void sweepstakePlayer(Side side);
    void playerSweepstaked(Side winner);
    /// The server's word on a throw. A die that was not thrown has no value.
    void showThrow(Side side, std::array<std::optional<int>, 2> values);
    void refresh(Side side, bool wasThrown, const TurnDice& state);

    /// Spends a die and returns the steps that show it.
    std::vector<Tween> spend(int index);

private:
    struct Throw {
        Side side;
        std::array<bool, 2> thrown;
        std::array<int, 2> values{};
        std::array<bool, 2> landed{};
        /// Whether the user had a move when the values came.
        bool playable = false;

        bool ofBoth() const { return thrown[0] && thrown[1]; }
    };

    Die& die(int index) const;
    Clip& counter(int index) const;
    int openingDie(Side side) const { return pieces_.isWhite(side) ? 0 : 1; }
    Point throwMark(Side side) const;
    Point parkingPlace(int index) const;
    Point readyPlace(Side side, int index) const;
    double variation(const Throw& flight, int index) const;

    /// Unless a throw of the die is on its way: the server may have thrown for the user.
    void enableDice(int index);
    /// Has the user's turn marker say what the turn waits for.
    void askForThrow(bool due);
    void disableDie(int index);
    /// Both, wherever they are on their way to a player.
    void disableDice();
    void onPress(int index);
    void onRelease();
    void animateDice(const std::shared_ptr<Throw>& flight);
    void onLanded(Throw& flight, int index);
    void showDiceResult(const Throw& flight, int index);
    void showCounter(int index, int moves);
    void announceDouble(int value);

    const BoardPieces& pieces_;
    TurnDials& dials_;
    TurnDice state_;
    std::array<bool, 2> throwable_{};
    std::array<double, 2> landingX_{};
    /// Each die's throw that was queued last. The user's own starts before its values are known.
    std::array<std::shared_ptr<Throw>, 2> latest_;
    /// The slides that bring the dice to whoever throws next.
    std::array<Tween, 2> readying_;
    Owner gesture_;
};

} // namespace kelmora::backgammon
