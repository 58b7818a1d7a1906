/*
 * Turns two-digit ids into tiles and lists the full set, keeping the smaller number first.
 */
#include "mobile/domino/Tile.h"

#include "mobile/domino/system/DominoData.h"

namespace kelmora::domino {

std::optional<Tile> Tile::parse(std::string_view id) {
    if (id.size() != 2)
        return std::nullopt;
    const Tile tile{id[0] - '0', id[1] - '0'};
    // Together these checks bound both numbers: "35" passes, while "53" fails on order and "07" on
    // range.
    if (tile.first < 0 || tile.first > tile.second || tile.second > MAX_NUMBER)
        return std::nullopt;
    return tile;
}

std::vector<Tile> Tile::fullSet() {
    std::vector<Tile> tiles;
    for (int first = 0; first <= MAX_NUMBER; ++first)
        for (int second = first; second <= MAX_NUMBER; ++second)
            tiles.push_back({first, second});
    return tiles;
}

} // namespace kelmora::domino
