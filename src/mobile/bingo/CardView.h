#pragma once

#include "mobile/serialization/BingoCard.h"
#include "platform/display/Clip.h"
#include "platform/time/Duration.h"

namespace kelmora::bingo {

/// One of the four places for a card: the drawing, and the marks that the player has made on it. It owns what is
/// pending for its card, which ends when the place is cleared or drawn afresh.
class CardView : public Clip {
public:
    CardView() : Clip("BingoCardView") {}

    /// Null while the place is empty, while its card is being changed, and after a change that failed.
    std::shared_ptr<BingoCard> card;
    /// The numbers marked and unmarked since the last report; none is in both.
    std::vector<int> markedBalls;
    std::vector<int> unmarkedBalls;
    /// After a wrong claim.
    bool cellsLocked = false;
    bool takesClaims = false;
    /// Its claim is being judged, so it may be about to win.
    bool awaitsVerdict = false;

    Clip& cell(int index) const { return child("number" + std::to_string(index)); }
    bool isInPlay() const { return card && !card->bingo; }
    bool isMarked(int index) const { return cell(index).child("selectedBg").visible(); }
    bool showsLastBall(int index) const { return cell(index).child("lastBall").visible(); }
    int missedBalls(const std::vector<int>& openBalls) const;

    /// Takes the card and shows its numbers, with the marks that the server knows.
    void draw(std::shared_ptr<BingoCard> record);
    void clear();

    void mark(int index);
    void unmark(int index);
    void putJoker(int index);
    void showStar(int index);
    void showWrongMarks(const std::vector<int>& openBalls);
    /// Flags every number that alone keeps a pattern from being complete. Tells whether one was not flagged before.
    bool markLastBalls(const std::vector<int>& openBalls);
    void showHints(const std::vector<int>& openBalls);
    void fadeHints(Seconds duration);
    void hideHints();

    /// The count of missed balls, on the badge that can be seen: the upper one for a card below the screen's edge.
    void showTip(int count, bool belowEdge);
    void showOverlay(std::string_view name);
    void inviteClaim();
    void restButton();

private:
    std::vector<int> missedCells(const std::vector<int>& openBalls) const;
    void showMark(int index, bool marked);
};

} // namespace kelmora::bingo
