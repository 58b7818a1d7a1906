/*
 * Keeps the list of moves as one growing text in a scroll pane and copies it to the clipboard on
 * request. Text changes go through setText, which scrolls to the end so that the latest move is in
 * view.
 */
#include "mobile/chess/MovesBox.h"

#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Device.h"
#include "platform/display/ScrollPane.h"

namespace kelmora::chess {

namespace {

constexpr Color INK = 0x1B2730;
constexpr double FONT_SIZE = 20;
/// Room for the scroller's position bar.
constexpr double RIGHT_MARGIN = 10;
constexpr Seconds NUDGE_TIME = 0.09s;
constexpr Point NUDGE{4, 4};

} // namespace

MovesBox::MovesBox(GameScreen& table)
    : TablePart(table), box_(table.obj("movesBox")),
      scroller_(box_.add<ScrollPane>(box_.child("list").bounds().size())),
      textFieldPlays_(scroller_.content().add<TextField>(Size{scroller_.width() - RIGHT_MARGIN, FONT_SIZE})) {
    // The "list" clip only lends its size and place to the scroller.
    scroller_.setPosition(box_.child("list").position());
    textFieldPlays_.setName("textFieldPlays");
    textFieldPlays_.setColor(INK);
    textFieldPlays_.setFontSize(FONT_SIZE);
    textFieldPlays_.setAlign(Align::Start);
    textFieldPlays_.setWrap(true);
    textFieldPlays_.setAutoSize(true);
    box_.child("copyButton").onTap(own(&MovesBox::copy));
}

void MovesBox::append(const std::string& move) {
    // Each move gets a space in front, the first one too: "e4" and then "e5" give " e4 e5".
    if (!move.empty())
        setText(textFieldPlays_.text() + ' ' + QXStringUtils::trim(move));
}

void MovesBox::setText(std::string moves) {
    textFieldPlays_.setText(std::move(moves));
    scroller_.scrollTo(scroller_.maxScrollPosition());
}

void MovesBox::copy() {
    Device::get().setClipboardText(textFieldPlays_.text());
    table_.showMessage(tr("chessCopy"));
    // During a nudge the button is away from its place. Reading its position then would make that
    // the new rest, and quick taps would shift it for good.
    if (nudge_.active())
        return;
    Clip& button = box_.child("copyButton");
    const Point rest = button.position();
    nudge_ = tween(button, NUDGE_TIME).to(rest + NUDGE).onEnd(own([&button, rest] { button.setPosition(rest); }));
}

} // namespace kelmora::chess
