#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace kelmora {

/// The colours of the felt, in the order of its frames.
inline constexpr std::array<std::string_view, 4> FELT_COLORS{"green", "blue", "red", "black"};

/// Picks the felt's frame. The player's own colour wins over the server's, which is remembered for when the player
/// gives his up.
class FeltColor {
public:
    /// The frame for a table type or colour name, or none to leave the felt as it is. `stored` is the player's
    /// colour: none if never chosen, empty if given up.
    std::optional<int> choose(std::string_view tableType, const std::optional<std::string>& stored);

private:
    std::optional<int> serverFrame_;
};

} // namespace kelmora
