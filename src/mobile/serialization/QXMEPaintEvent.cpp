/*
 * Maps paint tools to their wire names and back, and lists the fields through which the base class
 * writes and reads a stroke.
 */
#include "mobile/serialization/QXMEPaintEvent.h"

#include <array>

namespace kelmora {

namespace {

// Indexed by the enum's numeric value, so the order must match PaintToolType.
constexpr std::array<std::string_view, 4> TOOL_NAMES{"ERASER", "PINCEL", "BRUSH", "FILL"};

} // namespace

std::string paintToolName(PaintToolType tool) {
    return std::string(TOOL_NAMES.at(static_cast<std::size_t>(tool)));
}

std::optional<PaintToolType> paintToolNamed(std::string_view name) {
    for (std::size_t i = 0; i < TOOL_NAMES.size(); ++i)
        if (TOOL_NAMES[i] == name)
            return static_cast<PaintToolType>(i);
    return std::nullopt;
}

void QXMEPaintEvent::describe(RecordFields& fields) {
    fields.add("tool", tool);
    fields.add("color", color);
    fields.add("points", points);
}

} // namespace kelmora
