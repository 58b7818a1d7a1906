#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {
class ScrollPane;
}

namespace kelmora::chess {

/// The moves of the match in the server's notation, with a button that copies them.
class MovesBox : public TablePart {
public:
    explicit MovesBox(GameScreen& table);

    void setVisible(bool visible) { box_.setVisible(visible); }
    void append(const std::string& move);
    void clear() { setText(""); }

private:
    void setText(std::string moves);
    void copy();

    Clip& box_;
    ScrollPane& scroller_;
    TextField& textFieldPlays_;
    Tween nudge_;
};

} // namespace kelmora::chess
