#pragma once

#include "mobile/maumau/Part.h"

namespace kelmora::maumau {

/// The announcements of special cards, accusations and calls, the direction arrow, and the choice of a suit.
class Effects : public Part {
public:
    using Part::Part;

    void setUp();
    void reset();

    void showAnimation7(int combo);
    void showJack();
    /// A wrong accusation stops in the middle of the table; a right one goes on to the accused.
    void showAcusate(const Position& accused, const Position& accuser, bool wrong);
    void showMaumau(const Position& seat);
    void showDirection(bool clockwise, bool refresh);

    void chooseSuit();
    bool showingSuitButtons() const { return showingSuitButtons_; }
    /// A suit letter shows its mark and " " hides it. Anything at all closes the chooser.
    void showChosenSuit(const std::string& suit);
    void hideChosenSuit();

private:
    Clip& chooser() const { return table_.obj("animacaoJ_A"); }
    Point centre() const { return table_.obj("animacaoPlaceholder").position(); }
    Point placeOf(const Position& seat) const { return table_.obj("avatar_hide_" + seat).position(); }
    /// Queues a new clip that pops up at `from`, flies to the centre, then drifts to `to` for `stay` and goes.
    void announce(std::string_view symbol, const std::string& sound, Point from, Point to, Seconds stay);
    void endAnimationJ();

    std::shared_ptr<Clip> layer_;
    Tween opening_;
    bool showingSuitButtons_ = false;
};

} // namespace kelmora::maumau
