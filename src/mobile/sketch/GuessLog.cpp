/*
 * Keeps the last six lines of talk and shows them in one text field behind a mask. A new line
 * rebuilds the whole text from lines_, as pairs of a coloured and a plain run, and scrollToEnd()
 * then shifts the field so that its end stays in the window.
 */
#include "mobile/sketch/GuessLog.h"

#include "mobile/utils/QXStringUtils.h"

namespace kelmora::sketch {

namespace {

using QXStringUtils::replaceAll;
using QXStringUtils::trim;

/// More than the log can show at its tallest.
constexpr std::size_t KEPT_LINES = 6;
constexpr double PADDING = 8;
constexpr Color NICK_COLOR = 0x15ACC6;
constexpr Color SYSTEM_COLOR = 0xFF6600;
constexpr Color SPECIAL_COLOR = 0xFF0000;

/// A second line would pass for another player's.
std::string oneLine(const std::string& text) {
    return replaceAll(replaceAll(trim(text), "\n", " "), "\u2028", " ");
}

} // namespace

void GuessLog::addPlayerLine(const std::string& nick, const std::string& text) {
    add({oneLine(nick) + ":", NICK_COLOR, " " + oneLine(text)});
}

void GuessLog::addSystemLine(const std::string& text, bool special) {
    add({oneLine(text), special ? SPECIAL_COLOR : SYSTEM_COLOR, ""});
}

void GuessLog::add(Line line) {
    lines_.push_back(std::move(line));
    if (lines_.size() > KEPT_LINES)
        lines_.pop_front();
    std::vector<TextRun> runs;
    for (const Line& shown : lines_) {
        runs.push_back({shown.coloured, shown.color, TextStyle::BOLD, {}});
        // No break follows the newest line, as it would add an empty one to the height. That line
        // is told by its address, since two lines may read the same.
        runs.push_back({shown.plain + (&shown == &lines_.back() ? "" : "\n"), {}, {}, {}});
    }
    table_.obj<TextField>("chatText.window.chatText").setRuns(std::move(runs));
    scrollToEnd();
}

void GuessLog::setHeight(double height) {
    height_ = height;
    Clip& window = table_.obj("chatText.window");
    const double width = window.text("chatText").box().width;
    window.setMask(Rect{0, 0, width, height});
    table_.obj("chatText.bg").resize(width + 3 * PADDING, height + 2 * PADDING);
    scrollToEnd();
}

void GuessLog::scrollToEnd() {
    TextField& log = table_.obj<TextField>("chatText.window.chatText");
    log.setAutoSize(true);
    // A text of 90 in a window of 68 starts at -22; one of 40 stays at the top, at 0.
    log.setY(std::min(0.0, height_ - log.textHeight()));
}

} // namespace kelmora::sketch
