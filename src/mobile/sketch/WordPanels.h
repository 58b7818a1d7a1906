#pragma once

#include "mobile/graphics/component/Countdown.h"
#include "mobile/graphics/table/TablePart.h"

#include <array>

namespace kelmora::sketch {

/// What belongs to the word in play: its choice, its letters over the board and the bar of its time.
class WordPanels : public TablePart {
public:
    explicit WordPanels(GameScreen& table) : TablePart(table) {}

    void setUp();

    void offerWords(std::array<std::string, 3> words);
    void closeDialog();
    void showTip(const std::string& text);
    void startTime();
    /// No dialog, no letters, and the bar at its start.
    void reset();

private:
    Clip& dialog() const { return table_.obj("overlayWord"); }
    Clip& bar() const { return table_.obj("roundTime.bar"); }
    void choose(int difficulty);
    void pass();
    void stopTime();

    std::array<std::string, 3> words_;
    Countdown wordChooseTimer_;
    Timer timeEnding_;
};

} // namespace kelmora::sketch
