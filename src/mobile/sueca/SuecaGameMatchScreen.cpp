/*
 * Fills the panel at the end of a hand and closes the gaps that absent rows would leave. The match
 * points are worked out for each team from the hand's card points, and written before the layout
 * is chosen. The layout then runs from top to bottom, so every position follows from the rows
 * shown above it, and the background is sized last.
 */
#include "mobile/sueca/SuecaGameMatchScreen.h"

#include "mobile/sueca/SuecaPoints.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::sueca {
namespace {

constexpr double COLUMN_TOP = 70;
constexpr double ROW = 38.05;
constexpr double TO_DIVIDER = 1.75;
constexpr double DIVIDER_TO_SUM = 13.8;
constexpr double SUM_TO_TOTALS = 51.7;
constexpr double TO_TOTALS = 20;
/// From the top of the totals row to the panel's edge.
constexpr double FOOT = 72;

} // namespace

void SuecaGameMatchScreen::updateScore(const tricks::TeamScores& scores, int accumulatedPoints, bool bandeirada) {
    Clip& rows = child("rows");
    writeTeamScores(scores, rows.child("totals"));
    const auto [ours, theirs] = scores.hand;
    // Equal points read as a draw, but a bandeirada takes precedence over that.
    rows.text("victory.victoryText").setText(tr(bandeirada ? "bandeirada" : ours == theirs ? "drawed" : "victory"));

    const HandScore first = HandScore::of(ours, theirs, accumulatedPoints);
    const HandScore second = HandScore::of(theirs, ours, accumulatedPoints);
    for (const auto& [team, score] : {std::pair{std::string("t1"), first}, {"t2", second}}) {
        const std::string star = score.victory ? "*" : "";
        // In a bandeirada the winner gets a star instead of a number, and the loser an empty text.
        rows.text("victory." + team + "Victory").setText(bandeirada ? star : std::to_string(score.victory));
        rows.text("p90." + team + "p90").setText(score.over90);
        rows.text("acumulados." + team + "Acumulados").setText(score.accumulated);
        rows.text("rodada." + team + "Rodada").setText(std::to_string(score.sum()));
    }
    // A bandeirada decides the game by itself.
    layOutRows(!bandeirada && (first.over90 || second.over90),
               !bandeirada && (first.accumulated || second.accumulated));
}

void SuecaGameMatchScreen::layOutRows(bool over90, bool accumulated) {
    Clip& rows = child("rows");
    double column = COLUMN_TOP;
    for (const auto& [name, shown] : {std::pair{"p90", over90}, {"acumulados", accumulated}}) {
        rows.child(name).setVisible(shown);
        rows.child(name).setY(column);
        // A hidden row is placed as well but adds no height: with accumulated points alone, that
        // row stands at 70 and the column goes on at 108.05.
        column += shown ? ROW : 0;
    }
    const bool needsSum = over90 || accumulated;
    Clip& sum = rows.child("rodada");
    Clip& totals = rows.child("totals");
    rows.child("divider").setVisible(needsSum);
    rows.child("divider").setY(column + TO_DIVIDER);
    sum.setVisible(needsSum);
    sum.setY(column + TO_DIVIDER + DIVIDER_TO_SUM);
    // With both optional rows the column reaches 146.1, the sum 161.65 and the totals 213.35; with
    // neither, the totals stand at 90.
    totals.setY(needsSum ? sum.y() + SUM_TO_TOTALS : column + TO_TOTALS);

    Clip& ground = child("bg");
    // A background that starts at x = -150 becomes 300 wide, symmetrical about the origin. Its
    // height is counted from its own top, hence the subtraction.
    ground.resize(-2 * ground.x(), rows.y() + totals.y() + FOOT - ground.y());
}

} // namespace kelmora::sueca
