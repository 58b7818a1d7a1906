#pragma once

#include "mobile/graphics/table/tricks/MatchPanel.h"

namespace kelmora::sueca {

/// The end of a Sueca hand: the card points, the match points that they bring, and the totals. Rows with nothing to
/// say take no room.
class SuecaGameMatchScreen : public tricks::MatchPanel {
public:
    explicit SuecaGameMatchScreen(const GameScreen& table) : MatchPanel("SuecaMatchScreen", table) {
        sharesSeatPictures = false;
    }

    void updateScore(const tricks::TeamScores& scores, int accumulatedPoints, bool bandeirada);

private:
    void layOutRows(bool over90, bool accumulated);
};

} // namespace kelmora::sueca
