/*
 * Draws one bingo card and works out which cells are still open on it. draw() takes over the
 * shared record and paints the cells from it; after that a cell's visible "selectedBg" clip holds
 * its mark, and isMarked() reads it back. mark() and unmark() change that clip and the two report
 * lists together. The searches for missed and last balls combine the called numbers, passed in by
 * the caller, with the card's values and these marks. Cells are numbered from 1.
 */
#include "mobile/bingo/CardView.h"

#include "mobile/bingo/BingoPart.h"
#include "mobile/utils/CollectionUtils.h"
#include "platform/art/SymbolClass.h"

namespace kelmora::bingo {
namespace {

using CollectionUtils::contains;

const SymbolClass<CardView> cardViewSymbol{"BingoCardView"};

constexpr Seconds BLINK = 0.5s;
constexpr Seconds STAR_TIME = 0.5s;
constexpr Color ON_PAPER = 0x1B2730;
constexpr Color ON_MARK = 0xFFFFFF;

// A blink repeats without end, so hiding alone would leave its tween running on a clip nobody
// sees.
void putAway(Clip& sign) {
    stopTweens(sign);
    sign.hide();
}

// An interrupted blink or fade can leave the alpha partway, so it is set back to 1 before the new
// tween starts.
void blink(Clip& sign) {
    stopTweens(sign);
    sign.show();
    sign.setAlpha(1);
    tween(sign, BLINK).alpha(0.45).repeat(Tween::FOREVER, true);
}

} // namespace

// Marks already in the record go through showMark() and not mark(), so they do not enter
// markedBalls and are not reported again.
void CardView::draw(std::shared_ptr<BingoCard> record) {
    card = std::move(record);
    markedBalls.clear();
    unmarkedBalls.clear();
    cellsLocked = false;
    for (int index = 1; index <= BingoCard::CELLS; ++index) {
        const int value = card->valueAt(index);
        Clip& square = cell(index);
        square.text("value").setText(BingoCard::isBall(value) ? std::to_string(value) : "");
        square.child("free").setVisible(value == BingoCard::FREE);
        square.child("jokerCard").setVisible(value == BingoCard::JOKER);
        putAway(square.child("lastBall"));
        showMark(index, BingoCard::isBall(value) && contains(card->numbersMarked, value));
    }
    show();
}

// Pending callbacks end first, so that none of them runs for a card that is gone. The report lists
// and cellsLocked keep their values until the next draw().
void CardView::clear() {
    cancelCallbacks();
    card.reset();
    takesClaims = false;
    awaitsVerdict = false;
    hideHints();
    for (int index = 1; index <= BingoCard::CELLS; ++index)
        putAway(cell(index).child("lastBall"));
    // showOverlay() takes any name, so an overlay that must vanish with the card has to be in this
    // list.
    for (const char* overlay : {"cardWinnerOverlay", "wrongOverlay", "noMorePrize", "changeCardOverlay"})
        child(overlay).hide();
    showTip(0, false);
    restButton();
    hide();
}

void CardView::showMark(int index, bool marked) {
    Clip& square = cell(index);
    square.child("selectedBg").setVisible(marked);
    square.text("value").setColor(marked ? ON_MARK : ON_PAPER);
    square.child("wrong").hide();
    putAway(square.child("giftHint"));
}

// Needs a card. Moving the number between the lists keeps only its latest state: marking 12 and
// then unmarking it leaves 12 in unmarkedBalls alone.
void CardView::mark(int index) {
    showMark(index, true);
    pop(cell(index).child("selectedBg"), 0.5);
    putAway(cell(index).child("lastBall"));
    markedBalls.push_back(card->valueAt(index));
    std::erase(unmarkedBalls, card->valueAt(index));
}

void CardView::unmark(int index) {
    showMark(index, false);
    unmarkedBalls.push_back(card->valueAt(index));
    std::erase(markedBalls, card->valueAt(index));
}

// Takes any mark off the cell and leaves both report lists as they are; the caller reports the
// joker itself.
void CardView::putJoker(int index) {
    card->putJoker(index);
    showMark(index, false);
    Clip& square = cell(index);
    putAway(square.child("lastBall"));
    square.text("value").setText("");
    square.child("jokerCard").show();
    pop(square.child("jokerCard"), 2);
}

// The last run ended at full scale and alpha 0, so both are set again before the tween.
void CardView::showStar(int index) {
    Clip& star = cell(index).child("star");
    star.show();
    star.setAlpha(1);
    star.setScale(0.4);
    tween(star, STAR_TIME).scale(1).alpha(0).ease(Ease::QuadIn);
}

void CardView::showWrongMarks(const std::vector<int>& openBalls) {
    for (int index = 1; index <= BingoCard::CELLS; ++index)
        if (isMarked(index) && !contains(openBalls, card->valueAt(index)))
            cell(index).child("wrong").show();
}

// Works on a copy of each pattern and strikes out the covered cells. If a pattern of five has the
// free cell and three cells marked and called, one is left and blinks. A cell marked before its
// number was called is not covered, but gets no flag either. A cell shared by two patterns is
// flagged once.
bool CardView::markLastBalls(const std::vector<int>& openBalls) {
    const auto isCovered = [&](int index) {
        const int value = card->valueAt(index);
        return !BingoCard::isBall(value) || (isMarked(index) && contains(openBalls, value));
    };
    bool flagged = false;
    for (std::vector<int> missing : BingoCard::patterns()) {
        std::erase_if(missing, isCovered);
        if (missing.size() != 1 || isMarked(missing[0]) || showsLastBall(missing[0]))
            continue;
        blink(cell(missing[0]).child("lastBall"));
        flagged = true;
    }
    return flagged;
}

// isInPlay() is tested ahead of the card's values, so an empty place gives an empty list.
std::vector<int> CardView::missedCells(const std::vector<int>& openBalls) const {
    std::vector<int> missed;
    for (int index = 1; isInPlay() && index <= BingoCard::CELLS; ++index)
        if (contains(openBalls, card->valueAt(index)) && !isMarked(index))
            missed.push_back(index);
    return missed;
}

int CardView::missedBalls(const std::vector<int>& openBalls) const {
    return static_cast<int>(missedCells(openBalls).size());
}

void CardView::showHints(const std::vector<int>& openBalls) {
    for (const int index : missedCells(openBalls))
        blink(cell(index).child("giftHint"));
}

// The endless blink also drives the alpha and must stop first. The hints end up transparent but
// still visible, until hideHints() puts them away.
void CardView::fadeHints(Seconds duration) {
    for (int index = 1; index <= BingoCard::CELLS; ++index) {
        Clip& hint = cell(index).child("giftHint");
        stopTweens(hint);
        tween(hint, duration).alpha(0);
    }
}

void CardView::hideHints() {
    for (int index = 1; index <= BingoCard::CELLS; ++index)
        putAway(cell(index).child("giftHint"));
}

// Both badges get the number though at most one is seen, so a card that scrolls across the edge
// shows the right count without a pop. With 3 and belowEdge, "tipUp" shows and "tipDown" hides.
void CardView::showTip(int count, bool belowEdge) {
    for (const bool upper : {false, true}) {
        Clip& badge = child(upper ? "tipUp" : "tipDown");
        badge.setVisible(count > 0 && upper == belowEdge);
        if (badge.text("tipNumber").text() == std::to_string(count))
            continue;
        badge.text("tipNumber").setText(count);
        pop(badge);
    }
}

void CardView::showOverlay(std::string_view name) {
    Clip& overlay = child(name);
    overlay.show();
    pop(overlay, 0.7);
}

// Resting the button first stops an earlier invitation and makes the growth start from scale 1.
void CardView::inviteClaim() {
    restButton();
    tween(child("bingoButton"), 0.25s).scale(1.12).repeat(5, true);
}

void CardView::restButton() {
    Clip& button = child("bingoButton");
    stopTweens(button);
    button.setScale(1);
    button.gotoAndStop("idle");
}

} // namespace kelmora::bingo
