#include "mobile/graphics/table/FeltColor.h"

#include <algorithm>

namespace kelmora {

std::optional<int> FeltColor::choose(std::string tableType, const std::optional<std::string>& stored) {
    if (stored && !stored->empty())
        tableType = *stored;
    else if (tableType.empty())
        tableType = serverType_;

    if (const auto color = std::ranges::find(FELT_COLORS, tableType); color != FELT_COLORS.end())
        return static_cast<int>(color - FELT_COLORS.begin()) + 1;

    serverType_ = tableType;
    if (tableType == "RANKEADAPRO_3" || tableType == "RANKEADAPRO_4")
        return 2;
    if (tableType == "RANKEADAPRO_5" || tableType == "RANKEADAPRO_6")
        return 3;
    if (tableType == "RANKEADAPRO_7")
        return 4;
    if (tableType.empty() && stored)
        return 1;
    return std::nullopt;
}

} // namespace kelmora
