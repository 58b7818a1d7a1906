/*
 * Shows numbered page buttons in groups and reports a tapped page through sessionChanged. The
 * buttons are the children bt1, bt2 and so on of the current frame, looked up afresh on each use,
 * so the group size follows the frame. Group, page limit and selection are kept as numbers, and
 * the drawing methods bring the clips in line with them.
 */
#include "mobile/graphics/lobby/SessionsBar.h"

#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {
namespace {

const SymbolClass<SessionsBar> sessionsBarSymbol{"SessionsBar"};

/// An arrow with no group behind it.
constexpr double IDLE_ARROW = 0.3;

/// A fullness bar is empty on frame 2 and full on frame 18.
int fullnessFrame(double share) {
    // Half full gives 0.5 * 16 + 2 = frame 10; shares above 1 stop at 18 and negative ones at 2.
    return static_cast<int>((share > 0 ? std::min(share, 1.0) : 0) * 16 + 2);
}

} // namespace

void SessionsBar::setUp() {
    child("back").onTap(own([this] { showGroup(group_ - 1); }));
    child("next").onTap(own([this] { showGroup(group_ + 1); }));
}

std::vector<Clip*> SessionsBar::buttons() const {
    std::vector<Clip*> all;
    while (Clip* button = find("bt" + std::to_string(all.size() + 1)))
        all.push_back(button);
    return all;
}

void SessionsBar::setMaxSessions(int pages) {
    maxSessions_ = std::max(pages, 1);
    // Groups count from 0: ten pages on four buttons make (10 - 1) / 4 = 2 the last group. The
    // division needs at least one button on the frame.
    group_ = std::min(group_, (maxSessions_ - 1) / groupSize());
    draw();
}

void SessionsBar::showGroup(int group) {
    if (group < 0 || group > (maxSessions_ - 1) / groupSize())
        return;
    group_ = group;
    updateSession();
}

void SessionsBar::updateSession() {
    for (Clip* button : buttons())
        button->onTap(own(&SessionsBar::onPageTapped));
    draw();
}

void SessionsBar::draw() {
    int page = firstPage();
    for (Clip* button : buttons()) {
        button->setVisible(page <= maxSessions_);
        button->text("room").setText(page);
        Clip& bar = button->child("border");
        // A page without a figure in fullness hides its bar, and the same test keeps the index
        // below in range.
        bar.setVisible(page <= std::ssize(fullness));
        if (bar.visible())
            bar.gotoAndStop(fullnessFrame(fullness[page - 1]));
        ++page;
    }
    child("back").setAlpha(group_ > 0 ? 1 : IDLE_ARROW);
    // After the loop, page is the first one past this group, so it tells whether another group
    // follows.
    child("next").setAlpha(page <= maxSessions_ ? 1 : IDLE_ARROW);
    paintSelection();
}

void SessionsBar::paintSelection() {
    int page = firstPage();
    for (Clip* button : buttons()) {
        const std::string color = roomType == "ABONADOS" ? RankeadaProScreen::getTableColor(page) : "blue";
        button->gotoAndStop(page == selectedPage_ ? color + "-selected" : color);
        ++page;
    }
}

void SessionsBar::setSelectedPage(int page) {
    selectedPage_ = page;
    paintSelection();
}

void SessionsBar::changeSessionSelection(int page) {
    if (const int group = (page - 1) / groupSize(); group != group_)
        showGroup(group);
    setSelectedPage(page);
}

void SessionsBar::onPageTapped(PointerEvent& event) {
    if (!canChangeSession)
        return;
    const auto all = buttons();
    // With five buttons, the third button of group 1 is page 6 + 2 = 8.
    const int page = firstPage() + static_cast<int>(std::ranges::find(all, event.currentTarget) - all.begin());
    const int previous = selectedPage_;
    setSelectedPage(page);
    sessionChanged.emit(page, previous);
}

} // namespace kelmora
