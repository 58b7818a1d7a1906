#pragma once

#include "platform/display/Events.h"
#include "platform/display/TextStyle.h"

#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

/// The art as it is read from the files (docs/art.md), shared by all clips built from it.
namespace kelmora::art {

class Drawing;
struct Symbol;

struct TextSpec {
    Size box;
    TextStyle style;
    std::string text;
    std::string hint;
    bool editable = false;
    bool password = false;
    int maxChars = 0;
};

/// A symbol placed by <use>, and what the placement changes in it.
struct Reference {
    std::string symbol;
    std::optional<double> width;
    std::optional<double> height;
    std::optional<std::string> label;
    std::optional<std::string> icon;
    std::optional<std::string> frame;
    std::optional<double> fontSize;
    std::optional<Color> color;
    std::optional<Point> rigidAbout;
};

/// The frames on which something is drawn.
struct Frames {
    std::vector<int> listed; ///< sorted; empty for all

    bool contains(int frame) const { return listed.empty() || std::binary_search(listed.begin(), listed.end(), frame); }
    bool operator==(const Frames&) const = default;
};

/// One child of a symbol, on some of its frames.
struct Placement {
    std::variant<std::shared_ptr<const Drawing>, TextSpec, Reference, std::shared_ptr<const Symbol>> content;
    std::string name;
    Frames frames;
    Matrix matrix;
    double alpha = 1;
    Tint tint;
    std::optional<Glow> glow;
    bool visible = true;
    bool touchable = true;
    bool marker = false;

    /// Placements with the same number are one object on different frames.
    int identity = 0;
};

struct Symbol {
    enum class Play { Stopped, Loop, Once };

    std::string name; ///< empty for a named group inside a symbol
    std::vector<Placement> placements;
    int totalFrames = 1;
    std::vector<std::pair<std::string, int>> labels;
    std::vector<int> stops;
    Play play = Play::Stopped;
    std::optional<Size> size;
    std::optional<Size> slice;
    std::optional<Rect> mask;
    double maskRadius = 0;
    std::optional<Glow> glow;

    /// Set when it keeps its proportions in a stretched layout: the point that stays in place.
    std::optional<Point> rigidAbout;

    std::optional<int> frameOf(std::string_view label) const;
    std::string labelAt(int frame) const;
};

} // namespace kelmora::art
