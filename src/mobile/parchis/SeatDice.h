#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {
class Die;
}

namespace kelmora::parchis {

/// The big die, and what lies in the middle of each seat's home: the die that waits to be thrown, or a bonus, and the
/// "+1" of a seven. Everything here happens at once; the table queues it.
class SeatDice : public TablePart {
public:
    explicit SeatDice(GameScreen& table) : TablePart(table) {}

    void clear();

    /// The seat's own die comes up with this face, glowing if it is the user's to throw.
    void showDie(const Position& seat, int face, bool inviting);
    /// The user's finger is on the die.
    void shake();
    void stopShaking();
    /// The big die takes the place of the seat's and tumbles.
    void roll(const Position& seat);
    void land(int face);
    /// The big die turns upright. Not queued.
    Tween straighten() const;
    void showBonus(const Position& seat, int tiles);
    void showPlus(const Position& seat);
    void hidePlusAnimation(const Position& seat);
    /// Takes away the big die and the seat's die or bonus.
    void animateHideDice(const Position& seat);

private:
    Die& bigDie() const;
    Clip& display(const Position& seat) const { return table_.obj("animacao_dado_" + seat); }
    Die& dieOf(const Position& seat) const;
    Clip& plus(const Position& seat) const { return table_.obj("animacao_mais1_" + seat); }
    void popOut(Clip& clip);

    int waitingFace_ = 1;
};

} // namespace kelmora::parchis
