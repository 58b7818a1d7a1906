#pragma once

#include "mobile/graphics/component/DragableObject.h"
#include "mobile/graphics/lobby/TableGeometry.h"

#include <set>

namespace kelmora {

class RoomTables;

/// The floor of a room, with the tables of the pages in sight. Its cost does not depend on the number of pages.
class TablePager : public Clip {
public:
    int currentPage() const { return page_; }
    int maxPages() const { return maxPages_; }
    virtual void setMaxPages(int pages) { maxPages_ = pages; }
    /// Goes to a page without announcing it in `pageShown`.
    virtual void goTo(int page) = 0;
    /// The same, as if from the first page: a floor that turns its pages turns to this one even if it lies open.
    virtual void arriveAt(int page) { goTo(page); }

    /// The seats of this page should be asked for.
    Signal<int> pageNeeded;
    /// The player has moved to this page.
    Signal<int> pageShown;

protected:
    TablePager(std::shared_ptr<RoomTables> tables, int perPage, int page, int maxPages);

    const std::shared_ptr<RoomTables> tables_;
    const int perPage_;
    int page_;
    int maxPages_;
    std::unique_ptr<DragableObject> drag_;
};

/// The landscape floor: one page at a time, turned by a swipe.
class FlippingPager : public TablePager {
public:
    FlippingPager(std::shared_ptr<RoomTables> tables, int perPage, int page, int maxPages)
        : TablePager(std::move(tables), perPage, page, maxPages) {}
    void setUp() override;

    void setMaxPages(int pages) override;
    void goTo(int page) override { flipTo(page, false); }
    void arriveAt(int page) override;

    /// True as a page starts to turn, false when it has arrived.
    Signal<bool> flipping;

private:
    void flipTo(int page, bool announce);
    void layOutPage();

    std::shared_ptr<Clip> sheet_;
};

/// The portrait floor: all pages in one list, of which only the part around the page in sight exists.
class ScrollingPager : public TablePager {
public:
    ScrollingPager(std::shared_ptr<RoomTables> tables, int perPage, int page, int maxPages)
        : TablePager(std::move(tables), perPage, page, maxPages), layout_{perPage} {}
    void setUp() override;

    void setMaxPages(int pages) override;
    void goTo(int page) override;

    bool flatView() const { return layout_.flat; }
    void setFlatView(bool flat);
    /// Lists only these tables, from the top; none lists them all again.
    void showOnly(std::optional<std::vector<int>> numbers);

    /// How far down the list is, from 0 to 1.
    Signal<double> scrolled;

private:
    /// Watches the list until it comes to rest.
    void follow();
    void onFrame();
    void prefetch(double distance);
    void scrollTo(double distance);
    void layOut();

    tableGeometry::ListLayout layout_;
    std::optional<std::vector<int>> freeTables_;
    /// The pages that have come near; those jumped over are asked for only when they do.
    std::set<int> requested_;
    double lastDistance_ = -1;
};

} // namespace kelmora
