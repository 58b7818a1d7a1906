#include "mobile/game/Selection.h"

#include "mobile/utils/QXStringUtils.h"

#include <charconv>

namespace kelmora {
namespace {

constexpr unsigned FELT_GREEN = 0x1F8A5B;
constexpr unsigned WHITE = 0xFFFFFF;

/// The colours of the games' emblems.
constexpr std::pair<std::string_view, unsigned> OWN_COLORS[] = {
    {"truco", 0xD9482B},
    {"trucomineiro", 0xB5642A},
    {"buraco", 0x1F9A62},
    {"buracomano", 0x4E9A2F},
    {"buracofechado", 0x12858A},
    {"buracofechadosemtrinca", 0x1D6F9E},
    {"buracofechadosujo", 0x7D7A2A},
    {"buracojustificadomano", 0x3E7D78},
    {"kelburaco", 0x7546B8},
    {"kelburacomano", 0x9A46A8},
    {"tranca", 0x2B5FB8},
    {"domino", 0x1791A8},
    {"dominomano", 0x3576C4},
    {"sketch", 0xDB5A8C},
    {"chess", 0x4A6078},
    {"damas", 0x9A5A2E},
    {"maumau", 0xE0821A},
    {"sueca", 0x2E7D4A},
    {"pokertexas", 0x9E2436},
    {"poker", 0x37424E},
    {"cacheta", 0xC7365F},
    {"pifpaf", 0xD19A12},
    {"spades", 0x3B479E},
    {"hearts", 0xD63A48},
    {"trilha", 0x5F8A35},
    {"parchis", 0x2F9BD6},
    {"bingo", 0x8A3FC4},
    {"scala40", 0x179682},
    {"backgammon", 0x8A3B2A},
};

std::optional<unsigned> parseColor(std::string_view text) {
    for (const std::string_view prefix : {"0x", "0X", "#"})
        if (text.starts_with(prefix))
            text.remove_prefix(prefix.size());
    unsigned color = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), color, 16);
    return error == std::errc() ? std::optional(color & WHITE) : std::nullopt;
}

} // namespace

unsigned Selection::gameColor(const std::string& gameType) {
    const std::string game = QXStringUtils::toLowerCase(gameType);
    if (const auto sent = parseColor(GAME_COLORS.getValue(game).to<std::string>()))
        return *sent;
    for (const auto& [name, color] : OWN_COLORS)
        if (name == game)
            return color;
    return FELT_GREEN;
}

} // namespace kelmora
