#pragma once

#include "platform/display/Geometry.h"

#include <optional>
#include <string>

namespace kelmora {

enum class Align { Start, Center, End };

struct TextStyle {
    static constexpr int REGULAR = 400;
    static constexpr int BOLD = 700;

    double size = 20;
    int weight = REGULAR;
    Color color = 0x1B2730;
    bool italic = false;
    bool underline = false;
    bool condensed = false;
    bool icon = false; ///< the text is the name of an icon
    bool wrap = false;
    double letterSpacing = 0;
    Align align = Align::Start;
    Align verticalAlign = Align::Center;

    bool operator==(const TextStyle&) const = default;
};

/// A stretch of text that may differ from its field's style.
struct TextRun {
    std::string text;
    std::optional<Color> color;
    std::optional<int> weight;
    std::optional<double> size;
    bool italic = false;

    bool operator==(const TextRun&) const = default;
};

} // namespace kelmora
