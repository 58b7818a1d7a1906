/*
 * Drives the marks on the felt through clips that it looks up by name on the table. The trump
 * reaches its plate either by a flight or at once, and both ways prepare the clips in showSuit.
 * The setters for points only write texts; showPoints sizes the plate from the stored accumulated
 * points and reveals it.
 */
#include "mobile/sueca/SuecaMarks.h"

#include "mobile/graphics/table/tricks/TrickRules.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::sueca {
namespace {

constexpr Seconds TRUMP_FLIGHT = 1.5s;
constexpr Seconds HINT_SHOWN = 4s;
/// The room of the accumulated points, above the teams' rows.
constexpr double ACCUMULATED_LINE = 24;
constexpr Size POINTS_PLATE{164, 64};

} // namespace

void SuecaMarks::showSuit(char suit, const DisplayObject& place) {
    Clip& mark = table_.obj("trunfo_moving");
    // A suit without a label leaves the mark on its current frame, yet the mark is still placed
    // and shown.
    if (const std::string letter(1, suit); mark.hasLabel(letter))
        mark.gotoAndStop(letter);
    mark.placeLike(place);
    mark.show();
    table_.obj("trunfo_back").show();
}

Tween SuecaMarks::flyTrump(char suit) {
    return tween(TRUMP_FLIGHT).onStart(own([this, suit] {
        // The mark is placed when the flight starts, since the returned tween may wait in a queue.
        // The inner tween does the moving, over the same 1.5 seconds as the outer one.
        showSuit(suit, table_.obj("trunfo_center"));
        tween(table_.obj("trunfo_moving"), TRUMP_FLIGHT).like(table_.obj("trunfo_match"));
        showPoints();
    }));
}

std::array<Clip*, 2> SuecaMarks::restoreTrump(char suit) {
    showSuit(suit, table_.obj("trunfo_match"));
    return {&table_.obj("trunfo_moving"), &table_.obj("trunfo_back")};
}

void SuecaMarks::showPointsOnHand(int points, bool tooFew) {
    table_.obj("hand_points").text("label").setText(tr("pointsInHand", points));
    table_.obj("hand_points").show();
    table_.obj("hand_points_msg").setVisible(tooFew);
    ptsTimer_.startOnce(HINT_SHOWN, own(&SuecaMarks::hideHint));
}

void SuecaMarks::hideHint() {
    table_.obj("hand_points").hide();
    table_.obj("hand_points_msg").hide();
}

void SuecaMarks::setMatchPointsValue(int points) {
    // Kept for the layout in showPoints and for the match panel; a plate already on view keeps its
    // size until showPoints runs again.
    accumulatedPoints_ = points;
    table_.obj("points").text("valendo_txt").setText(tr("accumulatedPoints", points));
}

void SuecaMarks::setTeamPoints(Seat member, int points) {
    table_.obj("points.rows").text(tricks::isOurSide(member) ? "nos_pts" : "eles_pts").setText(points);
}

void SuecaMarks::showPoints() {
    Clip& plate = table_.obj("points");
    // Accumulated points push the rows down by 24 and make the plate 88 high instead of 64. Zero
    // or less hides the line.
    const double room = accumulatedPoints_ > 0 ? ACCUMULATED_LINE : 0;
    plate.text("valendo_txt").setVisible(accumulatedPoints_ > 0);
    plate.child("rows").setY(room);
    plate.child("bg").resize(POINTS_PLATE.width, POINTS_PLATE.height + room);
    plate.show();
}

void SuecaMarks::hideAll() {
    hideHint();
    for (const char* name : {"trunfo_moving", "trunfo_back", "points"})
        table_.obj(name).hide();
}

} // namespace kelmora::sueca
