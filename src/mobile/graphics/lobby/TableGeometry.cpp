/*
 * Works out the seats, positions and page heights of tables by arithmetic on their numbers, with
 * no state beyond the two settings in ListLayout.
 */
#include "mobile/graphics/lobby/TableGeometry.h"

#include "mobile/game/GameType.h"

namespace kelmora::tableGeometry {
namespace {

constexpr int SMALL_PAGE = 6;
constexpr int FULL_PAGE = 9;
constexpr double LIST_TOP = 100;
constexpr double GRID_ROW = 204;
constexpr double FLAT_ROW = 104;

} // namespace

int tablesPerPage(const std::string& gameType) {
    return GameType::hasMultiSizeTable(gameType) ? SMALL_PAGE : FULL_PAGE;
}

std::vector<int> seatsOfTable(int number) {
    // Table 8 leaves 2 and has four seats, table 9 leaves 3 and has six, table 12 leaves 0 and has
    // eight.
    switch (number % 6) {
    case 1:
    case 2: return {1, 3, 5, 7};
    case 3:
    case 4: return {0, 1, 2, 4, 5, 6};
    default: return {0, 1, 2, 3, 4, 5, 6, 7};
    }
}

Point landscapePlace(int number, int perPage) {
    const int column = (number - 1) % 3;
    // On a nine-table page, table 14 gets column 1 and row 13 % 9 / 3 = 1, and so stands at 456,
    // 132.
    const int row = (number - 1) % perPage / 3;
    if (perPage == SMALL_PAGE)
        return {50.0 + 260 * column, 16.0 + 182 * row};
    return {(row == 1 ? 213.0 : 92.0) + 243 * column, -10.0 + 142 * row};
}

double landscapeScale(int perPage) {
    return perPage == SMALL_PAGE ? 0.9 : 0.62;
}

Point ListLayout::place(int slot) const {
    if (flat)
        return {130, FLAT_ROW * slot - 60};
    const int row = (slot - 1) / 2;
    return {10.0 + 290 * ((slot - 1) % 2), LIST_TOP + GRID_ROW * row};
}

double ListLayout::height(int slots) const {
    // A widget's drawing ends a little below its row.
    constexpr double WIDGET_BOTTOM = 230;
    return place(std::max(slots, 1)).y + WIDGET_BOTTOM;
}

double ListLayout::pageHeight() const {
    // Nine tables in two columns count as 4.5 rows, 918 high, so page 2 begins in the middle of a
    // row.
    return flat ? FLAT_ROW * perPage : GRID_ROW * perPage / 2;
}

int ListLayout::pageAt(double scrolled) const {
    // The start of a page must give that same page, since the pager scrolls there by pageHeight:
    // 918 gives ceil(1736 / 918) = 2.
    return std::max(1, static_cast<int>(std::ceil((scrolled + pageHeight() - LIST_TOP) / pageHeight())));
}

} // namespace kelmora::tableGeometry
