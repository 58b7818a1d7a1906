#pragma once

#include "mobile/graphics/table/tricks/MatchPanel.h"

namespace kelmora::hearts {

/// The end of a Hearts hand: what each player took, and each one's total.
class HeartsGameMatchScreen : public tricks::MatchPanel {
public:
    explicit HeartsGameMatchScreen(const GameScreen& table);

    void updateScore(const std::string& position, int points) { text(position + "Current").setText(points); }
    void updateTotalScore(const std::string& position, int total) { text(position + "Total").setText(total); }
};

} // namespace kelmora::hearts
