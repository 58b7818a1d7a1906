/*
 * Turns colour names and ranked table levels into felt frames, counted from 1, so red at index 2
 * is frame 3.
 */
#include "mobile/graphics/table/FeltColor.h"

#include <algorithm>

namespace kelmora {

namespace {

std::optional<int> frameOfColor(std::string_view name) {
    const auto color = std::ranges::find(FELT_COLORS, name);
    return color == FELT_COLORS.end() ? std::nullopt : std::optional<int>(color - FELT_COLORS.begin() + 1);
}

std::optional<int> frameOfLevel(std::string_view tableType) {
    if (tableType == "RANKEADAPRO_3" || tableType == "RANKEADAPRO_4")
        return 2;
    if (tableType == "RANKEADAPRO_5" || tableType == "RANKEADAPRO_6")
        return 3;
    if (tableType == "RANKEADAPRO_7")
        return 4;
    return std::nullopt;
}

} // namespace

std::optional<int> FeltColor::choose(std::string_view tableType, const std::optional<std::string>& stored) {
    if (const auto frame = frameOfLevel(tableType))
        serverFrame_ = frame;
    if (const auto frame = frameOfColor(stored.value_or("")))
        return frame;
    if (const auto frame = frameOfColor(tableType))
        return frame;
    // With no level seen yet, a player who never chose leaves the felt alone, but one who gave his
    // colour up gets frame 1, as the felt may still show his old colour.
    return serverFrame_ || !stored ? serverFrame_ : 1;
}

} // namespace kelmora
