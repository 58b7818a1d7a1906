#pragma once

#include "mobile/graphics/table/rummy/RummyCards.h"

#include <deque>

namespace kelmora::scala40 {

/// Asks which of two suits a joker stands for. Questions that arrive meanwhile wait their turn.
class SuitChoice : public TablePart {
public:
    SuitChoice(GameScreen& table, rummy::RummyCards& cards);

    /// The suit's letter, and where on the stage it was tapped.
    Signal<const std::string&, Point> chosen;

    /// Throws unless two suits are on offer.
    void ask(const rummy::Ids& suits, const rummy::Ids& meld);
    bool isShowing() const { return !questions_.empty(); }
    void dropAll();

private:
    struct Question {
        rummy::Ids suits;
        rummy::Ids meld;
    };

    void showFirst();
    void answer(std::size_t option, Point touch);

    rummy::RummyCards& cards_;
    Clip& dialog_;
    std::deque<Question> questions_;
};

} // namespace kelmora::scala40
