/*
 * Steps through the frames of one panel clip, the frame number being the page. showTutorial builds
 * the clip when it is first needed and puts it on the table, nextTutorialFrame moves on, and
 * turnTo keeps the panel and its parts on the same frame. Hiding leaves the page as it is, so a
 * later call resumes there.
 */
#include "mobile/graphics/table/rummy/RummyTutorial.h"

#include "mobile/graphics/table/rummy/RummyGameScreen.h"

namespace kelmora::rummy {
namespace {

/// Asks for the first draw. The pages before it are the introduction, and those after it wait for a draw.
constexpr int DRAW_PAGE = 6;
constexpr int DECLARE_PAGE = 9;
constexpr int ON_GOOD_PAGE = 10;
constexpr Seconds FADE_IN = 0.5s;

} // namespace

RummyTutorial::RummyTutorial(RummyGameScreen& table) : GamePart(table) {}

bool RummyTutorial::isShowingOnGood() const {
    return enabled && page() == ON_GOOD_PAGE;
}

bool RummyTutorial::isShowingDeclaration() const {
    // Without a panel the page is 0, so the first test keeps panel_ from being used while null.
    return page() == DECLARE_PAGE && panel_->visible();
}

bool RummyTutorial::framesButton() const {
    return isShowingDeclaration() || (isShowingOnGood() && panel_->visible());
}

void RummyTutorial::showTutorial() {
    if (!enabled || (page() > DRAW_PAGE && game_.isBuying()))
        return;
    if (!panel_) {
        panel_ = makeClip(symbol);
        panel_->setTouchEnabled(false);
        for (const char* part : {"bg", "close"})
            panel_->child(part).onPress(own(&RummyTutorial::nextTutorialFrame));
    } else if (panel_->showing()) {
        return;
    }
    // Beneath the menu, the chat and any dialog that is open.
    table_.guiLayer->addChildAt(panel_, 0).show();
    turnTo(page());
    Clip& background = panel_->child("background");
    background.setAlpha(0);
    tween(background, FADE_IN).alpha(1);
}

void RummyTutorial::nextTutorialFrame() {
    if (!panel_ || !enabled)
        return;
    // Asked before the visibility, so a panel hidden on its last page ends the tutorial instead of
    // coming back.
    if (page() == panel_->totalFrames()) {
        panel_->removeFromParent();
        enabled = false;
        ended.emit();
        return;
    }
    if (!panel_->visible())
        return showTutorial();

    const bool showedOnGood = isShowingOnGood();
    // With 8 and 9 skipped, page 7 turns to 10.
    int next = page() + 1;
    while (skippedPages.contains(next))
        ++next;
    turnTo(next);
    // The draw page is turned to but hidden at once. The next call then brings it into sight
    // through showTutorial and does not turn to page 7.
    if (next == DRAW_PAGE) {
        hide();
        introductionRead.emit();
    }
    if (showedOnGood != isShowingOnGood())
        onGoodShown.emit();
}

void RummyTutorial::turnTo(int page) {
    panel_->gotoAndStop(page);
    for (const char* part : {"background.outline", "close"})
        panel_->child(part).gotoAndStop(page);
    Screen::translateTexts(*panel_);
    changed.emit();
}

void RummyTutorial::hide() {
    if (panel_)
        panel_->hide();
    changed.emit();
}

} // namespace kelmora::rummy
