#pragma once

#include "mobile/bingo/BingoPart.h"

namespace kelmora::bingo {

class CardView;

/// The guided round of a player's first visit, with fixed cards and balls. The panel's frame is the step; the next
/// button, the clock or something that the player does on the table moves it on.
class Tutorial : public BingoPart {
public:
    Tutorial(BingoGameScreen& table, bool rewarded);

    void nextBingoTutorial();

    void onRowsSwapped();
    void onCalledNumberMarked(const CardView& view, int number);
    void onCardChanged(bool lastBallShown);
    void onChooseTapped();
    void onChosen();
    void onClaim(CardView& view);
    /// Whether the choose power-up may be spent on that number.
    bool acceptsChoice(const CardView& view, int number) const;

private:
    void showStep(int step);
    void runStep();
    void updateNextButton();
    bool offersNext() const;
    void callBall(int number, Seconds delay);
    void stepAfter(Seconds delay);
    CardView& cardB() const;

    void endBingoTutorial(bool completed, const DisplayObject& button);
    void closeBingoTutorial();

    Clip& panel_;
    int step_ = 0;
    int firstBallMarks_ = 0;
    bool waitsForSwap_ = false;
    bool chooseTapped_ = false;
    bool ended_ = false;
};

} // namespace kelmora::bingo
