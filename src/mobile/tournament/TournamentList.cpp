/*
 * Stacks rows downwards in a draggable container, a batch at a time. `show` resets the counters
 * and draws until the window is filled; after that, reaching the end of the scroll draws the next
 * batch. The next index and the y below the last row carry over between batches.
 */
#include "mobile/tournament/TournamentList.h"

namespace kelmora::tournament {

List::List(Clip& panel) : scroll_(panel, {.panelBounds = panel.child("hitbox").bounds()}) {
    panel.setMask(scroll_.panelBounds);
    scroll_._container->setTouchable(false);
    scroll_.scrolledAllCallback = own(&List::drawBatch);
}

void List::show(std::size_t count, std::size_t batchSize, RowMaker makeRow) {
    Clip& rows = *scroll_._container;
    rows.removeChildren();
    makeRow_ = std::move(makeRow);
    count_ = count;
    batchSize_ = batchSize;
    next_ = 0;
    posY_ = 0;

    const double window = scroll_.panelBounds.height;
    // The batch size must be above 0, or this never ends. With the rows scrolled to -300 and a
    // window of 400, batches are added until they reach 700 or run out.
    do {
        drawBatch();
    } while (next_ < count_ && rows.y() + posY_ < window);
    // Fewer rows than before may end above the window's bottom. With 500 of rows in a window of
    // 400 the lowest y is -100, so -300 is pulled back to it; a tween still running would move the
    // rows off again.
    if (const double lowest = std::min(window - posY_, 0.0); rows.y() < lowest) {
        stopTweens(rows);
        rows.setY(lowest);
    }
}

void List::scrollToTop() {
    stopTweens(*scroll_._container);
    scroll_._container->setY(0);
}

void List::drawBatch() {
    for (std::size_t drawn = 0; drawn < batchSize_ && next_ < count_;) {
        // A null row uses up its index but neither height nor a place in the batch.
        if (const auto row = makeRow_(next_++)) {
            row->setY(posY_);
            posY_ += row->localBounds().bottom();
            scroll_._container->addChild(row);
            ++drawn;
        }
    }
}

} // namespace kelmora::tournament
