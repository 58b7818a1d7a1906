/*
 * Changes a side's melds after a play and works out the movements that bring the table in line
 * with them. `meldPlayed` updates the hand, the selection and the meld's cards first; `layOut`
 * then feeds the melds' shapes to the row or column calculation, and each meld turns its place
 * into tweens. Rows concern one side, while columns lay out both, since the two share a band and a
 * divider. The layout methods return their moves, and the callers decide whether to queue them.
 */
#include "mobile/buraco/MeldArea.h"

#include "mobile/buraco/MeldColumns.h"
#include "mobile/buraco/MeldRows.h"
#include "mobile/buraco/Round.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::buraco {
namespace {

constexpr int NO_MELD = -1;
constexpr Seconds PLAY_DELAY = 0.2s;
/// The share of their anchor's width that the columns' cards take.
constexpr double COLUMN_WIDTH_SHARE = 0.52;

} // namespace

MeldArea::MeldArea(Round& round) : RoundPart(round) {
    putAway({"divisao_central", "divisao_central_vertical"});
    obj("divisao_central_vertical").setX(Layout::WIDE_SIDE / 2);
}

Clip& MeldArea::divider() const {
    return obj(variant_.isMeldsVertical() ? "divisao_central_vertical" : "divisao_central");
}

const Clip& MeldArea::anchor(Team team) const {
    // Columns have one anchor for both sides; the calculation finds the other side's start from
    // it.
    if (variant_.isMeldsVertical())
        return obj("meld_north_base_vertical");
    return obj(team == Team::South ? "meld_south_base" : "meld_north_base");
}

bool MeldArea::holds(Team team, const std::string& id) {
    return std::ranges::any_of(of(team), [&id](const Meld& meld) { return CollectionUtils::contains(meld.ids(), id); });
}

void MeldArea::meldPlayed(Seat seat, int index, const std::optional<CardIds>& meld, const std::optional<CardIds>& hand,
                          bool refresh) {
    table_.hideLoadingIcon();
    const Team team = variant_.teamOf(seat);
    std::deque<Meld>& melds = of(team);
    // An index equal to the number of melds starts a new one: with three melds, 0 to 2 extend, 3
    // appends and 4 is ignored.
    if (index < NO_MELD || index > std::ssize(melds))
        return;
    if (variant_.hasClosedDiscard)
        round_.hands.removeColorFromCards(seat);
    if (hand)
        round_.hands.set(seat, *hand);
    if (seat == Seat::South)
        round_.selection.clear();

    Meld* played = nullptr;
    if (meld && !meld->empty() && index != NO_MELD) {
        played = index == std::ssize(melds) ? &melds.emplace_back(round_, team, index) : &melds[index];
        played->setCards(*meld, refresh);
    }
    // Must follow `setCards`, since the places are calculated from the shape that the meld has
    // now.
    std::vector<Tween> moves = layOut(team, refresh);
    if (played)
        CollectionUtils::addAll(moves, played->showPoints());
    if (meld && hand) {
        CollectionUtils::addAll(moves, round_.hands.adjustCardsOnHand(seat));
        // The hand is copied into the callback, because `hand` refers to the caller's object,
        // which may be gone when the step runs.
        timeline().call(own([this, seat, left = *hand] { round_.hands.settle(seat, left); }), PLAY_DELAY);
    }
    // What is restored does not wait its turn.
    if (!refresh)
        timeline().append(moves);
}

void MeldArea::returnMeldToPlace(Team team) {
    if (team == Team::South)
        round_.selection.clear();
    timeline().append(layOut(team, false));
}

MeldShapes MeldArea::shapesOf(Team team) {
    MeldShapes shapes;
    for (const Meld& meld : of(team))
        shapes.push_back(meld.shape());
    return shapes;
}

std::vector<Tween> MeldArea::layOut(Team team, bool refresh) {
    std::vector<Tween> moves = variant_.isMeldsVertical() ? layOutColumns(refresh) : layOutRows(team, refresh);
    // Added to whatever was laid out, so the result holds this step even when a side has no melds.
    moves.push_back(delayedStep(0s, own([this] { playCardSound(); })));
    return moves;
}

std::vector<Tween> MeldArea::layOutRows(Team team, bool refresh) {
    Side& rows = side(team);
    const RowLayout layout = calculateAllXYs(shapesOf(team), anchor(team).position(), rows.compactMode);
    // The calculation can turn compaction on but not off, so storing its answer keeps the side
    // compact in later plays.
    rows.compactMode = layout.compact;
    const bool threeLines = layout.lines == 3;
    // On three lines the next line covers the lower part of a card, so no more than the line pitch
    // is left showing.
    const Size strip{layout.distance, threeLines ? SQUEEZED_LINE_PITCH : Card::SIZE.height};

    std::vector<Tween> moves;
    for (std::size_t i = 0; i < rows.melds.size(); ++i)
        CollectionUtils::addAll(moves, rows.melds[i].moveTo({layout.melds[i], strip, threeLines}, refresh));
    return moves;
}

std::vector<Tween> MeldArea::layOutColumns(bool refresh) {
    const Clip& base = anchor(Team::South);
    const double cardWidth = base.width() * COLUMN_WIDTH_SHARE;
    const ColumnLayout layout =
        calculateAllXYsVertical(shapesOf(Team::South), shapesOf(Team::North), base.y(), cardWidth);

    std::vector<Tween> moves{tween(divider(), CARD_TIME).x(layout.dividerX)};
    for (const Team team : {Team::South, Team::North}) {
        const std::vector<MeldPlace>& places = team == Team::South ? layout.south : layout.north;
        for (std::size_t i = 0; i < places.size(); ++i)
            CollectionUtils::addAll(
                moves, of(team)[i].moveTo({places[i], {cardWidth, COLUMN_STEP}, false, layout.indexGrowth}, refresh));
    }
    return moves;
}

} // namespace kelmora::buraco
