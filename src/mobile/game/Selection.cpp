#include "mobile/game/Selection.h"

#include "mobile/game/GameType.h"
#include "mobile/utils/QXStringUtils.h"

#include <charconv>

namespace kelmora {
namespace {

std::optional<unsigned> parseColor(std::string_view text) {
    for (const std::string_view prefix : {"0x", "0X", "#"})
        if (text.starts_with(prefix))
            text.remove_prefix(prefix.size());
    unsigned color = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), color, 16);
    return error == std::errc() ? std::optional(color & 0xFFFFFF) : std::nullopt;
}

} // namespace

unsigned Selection::gameColor(const std::string& gameType) {
    const Value& sent = GAME_COLORS.getValue(QXStringUtils::toLowerCase(gameType));
    return parseColor(sent.to<std::string>()).value_or(GameType::getColor(gameType));
}

} // namespace kelmora
