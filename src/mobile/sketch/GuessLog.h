#pragma once

#include "mobile/graphics/table/TablePart.h"

#include <deque>

namespace kelmora::sketch {

/// The last lines of the table's talk, under the board, with the newest always in view.
class GuessLog : public TablePart {
public:
    explicit GuessLog(GameScreen& table) : TablePart(table) {}

    void addPlayerLine(const std::string& nick, const std::string& text);
    void addSystemLine(const std::string& text, bool special);
    void setHeight(double height);

private:
    struct Line {
        std::string coloured;
        Color color;
        std::string plain;
    };

    void add(Line line);
    void scrollToEnd();

    std::deque<Line> lines_;
    double height_ = 0;
};

} // namespace kelmora::sketch
