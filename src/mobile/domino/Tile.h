#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace kelmora::domino {

/// The two numbers of a tile, the smaller first.
struct Tile {
    int first = 0;
    int second = 0;

    /// None for anything but the 28 ids "00" to "66".
    static std::optional<Tile> parse(std::string_view id);
    static std::vector<Tile> fullSet();

    std::string id() const { return std::to_string(first) + std::to_string(second); }
    bool isDouble() const { return first == second; }
    bool holds(int number) const { return first == number || second == number; }

    auto operator<=>(const Tile&) const = default;
};

} // namespace kelmora::domino
