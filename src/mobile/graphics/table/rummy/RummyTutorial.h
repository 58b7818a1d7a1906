#pragma once

#include "mobile/graphics/table/TablePart.h"

#include <set>

namespace kelmora::rummy {

class RummyGameScreen;

/// The pages shown over a first hand. They turn on a press of the panel and on the user's own moves.
class RummyTutorial : public GamePart<RummyGameScreen> {
public:
    explicit RummyTutorial(RummyGameScreen& table);

    bool enabled = false;
    std::set<int> skippedPages;
    /// The drawn pages. They outline what they speak of, where the game's table has it.
    std::string symbol = "TutorialCacheta";

    /// The opening pages have been read, and play may start.
    Signal<> introductionRead;
    Signal<> ended;
    /// `isShowingOnGood` has changed.
    Signal<> onGoodShown;
    /// Another page is in sight, or none.
    Signal<> changed;

    /// 0 until the panel is first shown.
    int page() const { return panel_ ? panel_->currentFrame() : 0; }
    /// One page shows the table as it is for a player who is on good.
    bool isShowingOnGood() const;
    /// The page in sight asks the user to declare.
    bool isShowingDeclaration() const;
    /// The page in sight speaks of the button.
    bool framesButton() const;

    void showTutorial();
    /// Turns the page; a hidden panel comes back at its page instead.
    void nextTutorialFrame();
    void hide();

private:
    void turnTo(int page);

    std::shared_ptr<Clip> panel_;
};

} // namespace kelmora::rummy
