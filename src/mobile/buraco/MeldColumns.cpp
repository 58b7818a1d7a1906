/*
 * Calculates where the cards of both sides lie when melds are columns, without keeping any state.
 * The numbers of melds decide how many columns each side gets, and these give the spacing across
 * the band. Each meld then gets a pattern of offsets in column steps, either spread or compacted,
 * which `layOut` turns into points, covered flags and arrows. The split is calculated twice, since
 * a second, smaller column count decides which melds can be peeked at.
 */
#include "mobile/buraco/MeldColumns.h"

namespace kelmora::buraco {
namespace {

constexpr int COLUMNS_A_SIDE = 6;
/// A meld can be peeked at a little earlier than it is compacted: as if a side had only this many columns.
constexpr int PEEK_COLUMNS_A_SIDE = 5;
constexpr double BAND_WIDTH = 975;
constexpr double BAND_LEFT = 77;
constexpr double COLUMN_SHIFT = 37;
constexpr double SECOND_ROW = 232;
constexpr double SECOND_ARROW_ROW = 235;
constexpr double ARROW_RISE = 46;
constexpr int SHORTEST_COMPACTED = 5;
constexpr int LONGEST_PLAIN = 10;
constexpr double READABLE_HEIGHT = 19;
constexpr double PEEK_STEP = 40;
constexpr double PEEK_BOTTOM = 590;
/// The cards' index grows with each meld beyond this many.
constexpr int CROWD = 20;
constexpr double GROWTH_PER_MELD = 5;

/// One side's part of the band.
struct Columns {
    int count;
    int countForPeek;
    double left;
    double pitch;
    double top;
};

// Gives `own` at least its full share, unless the other side has outgrown its own. With six a
// side, 3 melds against 8 get max(3, 12 - 8) = 4 columns, but 5 against 8 keep 5.
int balanced(int own, int other, int perSide) {
    if (own >= perSide)
        return own;
    return other <= perSide ? perSide : std::max(own, 2 * perSide - other);
}

ColumnSplit balanced(ColumnSplit split, int perSide) {
    // South is settled first and north is measured against the result, so the two together come to
    // at least twice `perSide`.
    const int south = balanced(split.south, split.north, perSide);
    return {south, balanced(split.north, south, perSide)};
}

/// A meld that shares its column has only half the height.
bool isMeldCompact(const MeldShapes& melds, int index, int columns) {
    // The first test finds melds in the second row, the other those with a meld beneath them. With
    // 8 melds on 6 columns these are 6 and 7, and 0 and 1.
    return melds[index].size >= SHORTEST_COMPACTED && (index >= columns || index < std::ssize(melds) - columns);
}

// The patterns count in steps of a column.

MeldPattern compacted(MeldShape meld) {
    // Expects at least five cards. The last card lies 3.5 steps, or 126, below the first whatever
    // the size, so a second row finds the same room under every compacted meld.
    const int last = meld.size - 1;
    const int wild = meld.wild.value_or(0);
    if (wild == 2)
        return MeldPattern::of(meld.size, [=](int card) { return card == last ? 3.5 : std::min(card, 3); },
                               {std::nullopt, 3});
    // Seven cards lie at 0, 1, 2, 2, 2, 2.5 and 3.5. A meld without a wild comes here too, as its
    // index counts as 0.
    if (wild < 2 || wild == last)
        return MeldPattern::of(
            meld.size, [=](int card) { return card >= last - 1 ? 3.5 - (last - card) : std::min(card, 2); }, {2});

    // A wild further in has a stack before it and, if two or more cards follow, one after it.
    // Eight cards with the wild at 4 lie at 0, 1, 1, 1.25, 2.25, 3.25, 3.25 and 3.5.
    const bool secondStack = wild < last - 1;
    const auto offset = [=](int card) -> double {
        if (card < wild - 1)
            return std::min(card, 1);
        return card == last ? 3.5 : (secondStack ? 2.25 : 2.5) + std::min(card - wild, 1);
    };
    return MeldPattern::of(meld.size, offset, {1, secondStack ? std::optional(3.25) : std::nullopt});
}

MeldPattern spread(int size) {
    if (size <= LONGEST_PLAIN)
        return MeldPattern::of(size, [](int card) { return card; });
    // Longer melds stack their middle and end at 9.5 steps. Twelve cards lie at 0 to 5, twice at
    // 5.5, then at 6.5 to 9.5.
    return MeldPattern::of(size, [=](int card) { return card <= 5 ? card : std::max(5.5, 10.5 - (size - card)); }, {5});
}

std::vector<MeldPlace> layOut(const MeldShapes& melds, const Columns& columns) {
    std::vector<MeldPlace> places;
    for (int index = 0; index < std::ssize(melds); ++index) {
        const MeldShape meld = melds[index];
        const bool secondRow = index >= columns.count;
        const double x = columns.left + columns.pitch * (secondRow ? index - columns.count : index);
        const MeldPattern pattern = isMeldCompact(melds, index, columns.count) ? compacted(meld) : spread(meld.size);

        MeldPlace& place = places.emplace_back();
        // Uses the smaller column count, so a meld can be open to peeking although its cards are
        // spread. With six melds a side there are six columns but five for the peek, which marks
        // melds 0 and 5 if they have five cards or more.
        place.compacted = isMeldCompact(melds, index, columns.countForPeek) || meld.size > LONGEST_PLAIN;
        for (std::size_t i = 0; i < pattern.cards.size(); ++i) {
            place.cards.push_back({x, columns.top + pattern.cards[i] * COLUMN_STEP + (secondRow ? SECOND_ROW : 0)});
            // Half a step is 18 and counts as covered; a whole step of 36 does not.
            place.covered.push_back(place.compacted && i + 1 < pattern.cards.size() &&
                                    (pattern.cards[i + 1] - pattern.cards[i]) * COLUMN_STEP < READABLE_HEIGHT);
        }
        for (std::size_t slot = 0; slot < pattern.marks.size(); ++slot)
            if (const auto mark = pattern.marks[slot]; mark && place.compacted)
                place.arrows[slot] =
                    Point{x, columns.top + *mark * COLUMN_STEP - ARROW_RISE + (secondRow ? SECOND_ARROW_ROW : 0)};
    }
    return places;
}

} // namespace

ColumnSplit splitColumns(int southMelds, int northMelds, int perSide) {
    ColumnSplit split = balanced({southMelds, northMelds}, perSide);
    // Too many melds for one row are halved, rounding up, so two rows hold them all. With six a
    // side, 8 and 5 become 4 and 3, which the last balancing widens to 6 and 6.
    if (split.south + split.north > 2 * perSide)
        split = {(split.south + 1) / 2, (split.north + 1) / 2};
    return balanced(split, perSide);
}

ColumnLayout calculateAllXYsVertical(const MeldShapes& south, const MeldShapes& north, double top, double cardWidth) {
    const int southMelds = static_cast<int>(south.size());
    const int northMelds = static_cast<int>(north.size());
    const ColumnSplit split = splitColumns(southMelds, northMelds, COLUMNS_A_SIDE);
    const ColumnSplit forPeek = splitColumns(southMelds, northMelds, PEEK_COLUMNS_A_SIDE);

    const int columns = split.south + split.north;
    const double narrowing = (DEFAULT_COLUMN_WIDTH - cardWidth) / 2;
    const double left = BAND_LEFT - narrowing;
    const double gap = std::max(30.0 - (columns - 2 * COLUMNS_A_SIDE) * 3, 10.0);
    // The gaps within both sides number `columns - 2`, which is at least 10 here. Twelve columns
    // of 68.38 leave (975 - 820.56 - 30) / 10 = 12.44 between them; from 14 on the result is
    // negative and columns overlap.
    const double space = (BAND_WIDTH - columns * cardWidth - gap) / (columns - 2);
    const double pitch = cardWidth + space;
    const double southEnd = left + pitch * split.south - space;
    return {
        .south = layOut(south, {split.south, forPeek.south, left + COLUMN_SHIFT, pitch, top}),
        .north = layOut(north, {split.north, forPeek.north, southEnd + gap + COLUMN_SHIFT, pitch, top}),
        .dividerX = southEnd + gap / 2 + 4 + narrowing,
        .indexGrowth = GROWTH_PER_MELD * std::max(southMelds + northMelds - CROWD, 0),
    };
}

std::vector<Point> peekedColumn(const MeldPlace& meld) {
    const Point first = meld.cards.front();
    // A long meld starts higher so that its end stays in view: eleven cards start no lower than
    // 590 - 440 = 150, which puts the last at 550.
    const double top = std::min(first.y, PEEK_BOTTOM - PEEK_STEP * static_cast<double>(meld.cards.size()));
    std::vector<Point> places;
    for (int i = 0; i < std::ssize(meld.cards); ++i)
        places.push_back({first.x, top + PEEK_STEP * i});
    return places;
}

Rect columnTouchArea(const MeldPlace& meld) {
    const Point first = meld.cards.front();
    return {first.x - 35, first.y - 50, 70, meld.cards.back().y - first.y + 100};
}

} // namespace kelmora::buraco
