/*
 * Calculates one side's melds as rows, without keeping any state. `calculateAllXYs` tries whole
 * layouts from the widest card distance to the narrowest and takes the first that needs fewer than
 * three lines. If spread melds do not fit, it tries again with compacted ones, and at last accepts
 * three lines at a smaller pitch.
 */
#include "mobile/buraco/MeldRows.h"

namespace kelmora::buraco {
namespace {

// Must run from wide to narrow, as the first distance that fits is taken.
constexpr std::array DISTANCES{50.0, 45.0, 40.0, 35.0, 30.0, 25.0, 20.0};
/// The share of the distance that shows of a stack.
constexpr double REDUCED = 3.0 / 8;
/// From the last card of a meld to the first of the next.
constexpr double MELD_GAP = 95;
constexpr double LINE_PITCH = 110;
constexpr int MAX_LINES = 3;
constexpr double ARROW_RISE = 15;
constexpr double PEEK_STEP = 40;
constexpr double PEEK_RISE = 30;

double arrowOffset(double distance) {
    return distance == 20 ? 42 : distance == 30 ? 45 : 49;
}

MeldPattern spread(int size, double d) {
    return MeldPattern::of(size, [d](int card) { return card * d; });
}

/// Keeps the ends of the meld, its wild and the wild's neighbours in sight, and stacks the rest.
MeldPattern compacted(MeldShape meld, double d) {
    const double r = d * REDUCED;
    const int last = meld.size - 1;
    // With a distance of 40, `r` is 15 and five cards without a wild lie at 0, 40, 55, 55 and 55.
    if (!meld.wild)
        return MeldPattern::of(meld.size, [=](int card) { return card < 2 ? card * d : d + r; },
                               {last >= 2 ? std::optional(d + r) : std::nullopt});

    const int wild = *meld.wild;
    // A meld this short has nothing to stack, so it is spread even on a compact side.
    if (meld.size <= (wild < 2 ? 3 : 4))
        return spread(meld.size, d);
    // The cards up to the one after the wild keep the full distance. At 40, six cards with the
    // wild at 2 lie at 0, 40, 80, 120, 120 and 135.
    if (wild <= 2) {
        const int stack = std::max(wild + 1, 2);
        return MeldPattern::of(meld.size, [=](int card) { return std::min(card, stack) * d + (card == last ? r : 0); },
                               {stack * d + r});
    }
    // Stacks the cards before the wild's left neighbour, and those after its right one if there
    // are any. At 40, eight cards with the wild at 4 lie at 0, 40, 40, 55, 95, 135, 135 and 150.
    const bool secondStack = wild < last - 1;
    const auto offset = [=](int card) {
        if (card < wild - 1)
            return std::min(card, 1) * d;
        if (card <= wild)
            return (card - wild + 2) * d + r;
        return 3 * d + (secondStack && card == last ? 2 * r : r);
    };
    return MeldPattern::of(meld.size, offset, {d + r, secondStack ? std::optional(3 * d + 2 * r) : std::nullopt});
}

MeldPlace placed(const MeldPattern& pattern, Point start, double d, bool compact) {
    MeldPlace place{.compacted = compact};
    for (std::size_t i = 0; i < pattern.cards.size(); ++i) {
        place.cards.push_back({start.x + pattern.cards[i], start.y});
        // Eighths of a whole number are exact.
        place.covered.push_back(i + 1 < pattern.cards.size() && pattern.cards[i + 1] - pattern.cards[i] == d * REDUCED);
    }
    for (std::size_t slot = 0; slot < pattern.marks.size(); ++slot)
        if (const auto mark = pattern.marks[slot])
            place.arrows[slot] = Point{start.x + *mark - arrowOffset(d), start.y - ARROW_RISE};
    return place;
}

RowLayout layOut(const MeldShapes& melds, Point base, double d, bool compact, double pitch) {
    RowLayout layout{.distance = d, .compact = compact};
    Point start = base;
    for (const MeldShape meld : melds) {
        const MeldPattern pattern = compact ? compacted(meld, d) : spread(meld.size, d);
        // A meld whose last card would pass the limit moves to a new line as a whole. On the third
        // line nothing wraps any more, and melds may run past the limit.
        if (start.x + pattern.cards.back() > MELD_LIMIT_HORIZONTAL && layout.lines < MAX_LINES)
            start = {base.x, base.y + pitch * layout.lines++};
        layout.melds.push_back(placed(pattern, start, d, compact));
        start.x += pattern.cards.back() + MELD_GAP;
    }
    return layout;
}

} // namespace

RowLayout calculateAllXYs(const MeldShapes& melds, Point base, bool compact) {
    for (const double distance : DISTANCES)
        if (RowLayout layout = layOut(melds, base, distance, compact, LINE_PITCH); layout.lines < MAX_LINES)
            return layout;
    // The retry happens at most once, since a compact call ends in the squeezed layout. That one
    // uses the last distance, 20, at which three lines were already needed.
    return compact ? layOut(melds, base, DISTANCES.back(), true, SQUEEZED_LINE_PITCH)
                   : calculateAllXYs(melds, base, true);
}

std::vector<Point> peekedRow(const MeldPlace& meld) {
    const Point first = meld.cards.front();
    const double length = PEEK_STEP * static_cast<double>(meld.cards.size() - 1);
    // A meld near the right edge shifts left so that its last card stays within the limit: seven
    // cards need 6 * 40 = 240.
    const double left = std::min(first.x, MELD_LIMIT_HORIZONTAL - length);
    std::vector<Point> places;
    for (int i = 0; i < std::ssize(meld.cards); ++i)
        places.push_back({left + PEEK_STEP * i, first.y - PEEK_RISE});
    return places;
}

Rect rowTouchArea(const MeldPlace& meld) {
    const Point first = meld.cards.front();
    // Reaches 35 left of the first card's point and 40 right of the last one's, so it grows with
    // the meld.
    return {first.x - 35, first.y - 50, meld.cards.back().x - first.x + 75, 105};
}

} // namespace kelmora::buraco
