/*
 * Lets the drawing player choose a tool and a colour, which are stored in the DrawBoard and not
 * here. A press changes the board and calls refresh(), which lights the buttons and swatches from
 * the board's state; code that changes the board in another way must call it too. Undo and redo
 * only send a request, and the strokes come back through the board's replay().
 */
#include "mobile/sketch/DrawingTools.h"

#include <array>

namespace kelmora::sketch {

namespace {

constexpr Color INK = 0x1A1A1A;
constexpr std::array<Color, 13> SWATCHES{0xED1C24, 0xFF7E00, 0xFFC20E, 0xFFF200, 0xA8E61D, 0x22B14C, 0x00B7EF,
                                         0x4D6DF3, 0x2F3699, 0x6F3198, 0xB3B3B3, INK,      0xFFFFFF};
constexpr double COLOR_SELECTED_SCALE = 1.15;
constexpr double UNSELECTED_ALPHA = 0.25;
constexpr Seconds HOP = 0.1s;

constexpr std::array<std::pair<const char*, PaintToolType>, 4> TOOLS{{{"penTool", PaintToolType::Pincel},
                                                                      {"brushTool", PaintToolType::Brush},
                                                                      {"bucketTool", PaintToolType::Fill},
                                                                      {"eraserTool", PaintToolType::Eraser}}};
constexpr std::array BUTTONS{"penTool", "brushTool", "bucketTool", "eraserTool", "redo", "undo"};

} // namespace

// Swatches count from 1 in the artwork: index 0 with the suffix "_big" is "colors_big.color1", and
// without one "colors.color1".
Clip& DrawingTools::swatch(std::size_t index, const std::string& suffix) const {
    return table_.obj("colors" + suffix + ".color" + std::to_string(index + 1));
}

void DrawingTools::setUp() {
    for (const auto& [name, tool] : TOOLS)
        table_.obj(name).onPress(own([this, tool = tool] {
            board().currentTool = tool;
            refresh();
        }));
    for (std::size_t i = 0; i < SWATCHES.size(); ++i)
        swatch(i).onPress(own([this, i] {
            board().color = SWATCHES[i];
            refresh();
        }));
    for (const char* step : {"undo", "redo"})
        table_.obj(step).onPress(own([this, step] {
            // The board counts the request before it is sent, so that an answer finds it awaited,
            // however soon it comes.
            board().awaitReplay();
            table_.propagateMethod(step);
        }));
    board().currentTool = PaintToolType::Brush;
    refresh();
}

void DrawingTools::setVisible(bool visible) {
    table_.obj("colors").setVisible(visible);
    for (const char* name : BUTTONS)
        table_.obj(name).setVisible(visible);
}

void DrawingTools::reset() {
    board().currentTool = PaintToolType::Brush;
    board().color = INK;
    refresh();
}

void DrawingTools::refresh() {
    // With no current tool, no comparison holds and all four buttons stay unlit.
    for (const auto& [name, tool] : TOOLS)
        table_.obj(name).gotoAndStop(board().currentTool == tool ? 2 : 1);
    // A new board draws in pure black, which the black swatch stands for.
    const Color shown = board().color == 0 ? INK : board().color;
    for (std::size_t i = 0; i < SWATCHES.size(); ++i) {
        swatch(i).setScale(SWATCHES[i] == shown ? COLOR_SELECTED_SCALE : 1);
        swatch(i).setAlpha(SWATCHES[i] == shown ? 1 : UNSELECTED_ALPHA);
    }
}

void DrawingTools::moveTo(const std::string& suffix) {
    table_.obj("colors.tray").gotoAndStop(suffix);
    // Only the position is taken from the marker; the scale that refresh() gave the swatch stays.
    for (std::size_t i = 0; i < SWATCHES.size(); ++i)
        table_.animTimeline.append(tween(swatch(i), HOP).to(swatch(i, suffix).position()));
    for (const char* name : BUTTONS)
        table_.goTo(table_.obj(name), name + suffix, HOP);
}

} // namespace kelmora::sketch
