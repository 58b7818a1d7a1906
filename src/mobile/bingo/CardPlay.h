#pragma once

#include "mobile/bingo/BingoPart.h"
#include "platform/time/Timer.h"

namespace kelmora::bingo {

class CardView;

/// What the player does to a card: marking, claiming and changing it. Marks are local until they are reported, in
/// batches; the server judges the claims.
class CardPlay : public BingoPart {
public:
    explicit CardPlay(BingoGameScreen& table);

    void markedBallsSend();
    void unmarkedBallsSend();
    void lastBallCheck(CardView& view);
    /// Turns a random number that has not been called into a joker, if the card has one.
    void placeRandomJoker(CardView& view);

private:
    void markNumber(CardView& view, int index, PointerEvent& tap);
    void toggleMark(CardView& view, int index);
    void startLongPress(CardView& view, int index);

    void bingoClick(CardView& view, PointerEvent& tap);
    /// A claim that got no verdict may be made again.
    Reply claimFailed(CardView& view);
    void onClaimJudged(CardView& view, bool valid);
    void lockCard(CardView& view);

    void changeCard(CardView& view, Point at);
    void createBingoNumberChange(CardView& view, const Value& card, int jokers);

    Timer pressedTimer_;
    /// A long press has sent its chat line, so the tap that ends it must not mark.
    bool pressed_ = false;
};

} // namespace kelmora::bingo
