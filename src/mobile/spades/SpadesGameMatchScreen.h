#pragma once

#include "mobile/graphics/table/tricks/MatchPanel.h"

namespace kelmora::spades {

/// The end of a Spades hand: who won it, and both teams' points and totals.
class SpadesGameMatchScreen : public tricks::MatchPanel {
public:
    explicit SpadesGameMatchScreen(const GameScreen& table) : MatchPanel("SpadesMatchScreen", table) {}

    void updateScore(const tricks::TeamScores& scores) { writeTeamScores(scores, child("totals")); }
};

} // namespace kelmora::spades
