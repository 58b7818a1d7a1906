#pragma once

#include "platform/display/Geometry.h"

#include <string>
#include <vector>

/// Where the tables of a room stand, and how many seats they have. Tables, pages and slots count from 1.
namespace kelmora::tableGeometry {

/// The server numbers the seats of every multi-size table as those of the largest.
constexpr int MOST_SEATS = 8;

int tablesPerPage(const std::string& gameType);
/// The server's numbers of the seats of a multi-size table: four, six or eight of them, by the table's number.
std::vector<int> seatsOfTable(int number);

Point landscapePlace(int number, int perPage);
double landscapeScale(int perPage);

/// The portrait list: two columns, or with `flat` one table a row.
struct ListLayout {
    int perPage = 9;
    bool flat = false;

    Point place(int slot) const;
    double height(int slots) const;
    double pageHeight() const;
    /// The page on show when the list has scrolled by that much.
    int pageAt(double scrolled) const;
};

} // namespace kelmora::tableGeometry
