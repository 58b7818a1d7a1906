/*
 * Lays out a room's tables by page and signals which pages need their seats and which page the
 * player has reached. The landscape floor swaps one sheet of tables for the next with a pair of
 * tweens. The portrait floor moves one long list, watches it frame by frame until it rests, and
 * exchanges tables when the page changes. Both take their widgets from the shared RoomTables, and
 * both need setUp before other calls, because it creates the drag_ that they use.
 */
#include "mobile/graphics/lobby/TablePager.h"

#include "mobile/graphics/lobby/RoomTables.h"
#include "mobile/graphics/lobby/TableWidget.h"
#include "mobile/graphics/screen/Layout.h"
#include "platform/anim/Tween.h"
#include "platform/display/Box.h"
#include "platform/time/Scheduler.h"

#include <numeric>
#include <utility>

namespace kelmora {
namespace {

constexpr Seconds FLIP_TIME = 1s;
constexpr double FLIP_DISTANCE = 1000;
/// The part of the portrait list that is in sight.
constexpr double LIST_WINDOW = 690;
/// A page is asked for when its top comes this near to the top of the window.
constexpr double PREFETCH_DISTANCE = 620;
/// How far the last row of a page reaches into the next.
constexpr double PAGE_OVERHANG = 230;

// Both ends are included; a last number below the first gives an empty list.
std::vector<int> numbersFrom(int first, int last) {
    std::vector<int> numbers(std::max(last - first + 1, 0));
    std::iota(numbers.begin(), numbers.end(), first);
    return numbers;
}

} // namespace

TablePager::TablePager(std::shared_ptr<RoomTables> tables, int perPage, int page, int maxPages)
    : Clip("RoomScreenHoriz"), tables_(std::move(tables)), perPage_(perPage), page_(page), maxPages_(maxPages) {
    gotoAndStop(Layout::orientationFrame());
}

void FlippingPager::setUp() {
    DragableObject::Options options{.horizontal = true};
    options.nextPageCallback = own([this] { flipTo(page_ + 1, true); });
    options.backPageCallback = own([this] { flipTo(page_ - 1, true); });
    drag_ = std::make_unique<DragableObject>(*this, std::move(options));
    setMaxPages(maxPages_);
    layOutPage();
}

void FlippingPager::setMaxPages(int pages) {
    TablePager::setMaxPages(pages);
    // Panels count from 0, so this is the index of the last page.
    drag_->_panelCount = pages - 1;
}

void FlippingPager::arriveAt(int page) {
    // Stepping back one page makes flipTo see a change and turn forward, where it would otherwise
    // ignore the page already open. During a turn page_ is left alone, as flipTo will refuse
    // anyway.
    if (page > 1 && drag_->enabled)
        page_ = page - 1;
    goTo(page);
}

void FlippingPager::layOutPage() {
    drag_->currentPanelIndex = page_ - 1;
    sheet_ = make<Clip>();
    // Page 2 of nine tables takes the numbers 10 to 18. Flatness, position and scale are set anew
    // each time, since the widgets belong to RoomTables and can outlive the floor that last
    // arranged them.
    for (const auto& table : tables_->widgetsFor(numbersFrom((page_ - 1) * perPage_ + 1, page_ * perPage_))) {
        table->setFlat(false);
        table->setPosition(tableGeometry::landscapePlace(table->number(), perPage_));
        table->setScale(tableGeometry::landscapeScale(perPage_));
        sheet_->addChild(table);
    }
    drag_->_container->addChild(sheet_);
}

void FlippingPager::flipTo(int page, bool announce) {
    if (!drag_->enabled || page == page_ || page < 1 || page > maxPages_) {
        // A refused turn sets the drag's index back to the page that is still open, so the two
        // stay in step.
        drag_->currentPanelIndex = page_ - 1;
        return;
    }
    // Going forward, the old sheet leaves to -1000 while the new one comes in from 1000; going
    // back mirrors this.
    const double shift = page > page_ ? -FLIP_DISTANCE : FLIP_DISTANCE;
    page_ = page;
    pageNeeded.emit(page);
    drag_->enabled = false;
    flipping.emit(true);

    // layOutPage replaces sheet_, so the old sheet is held here until its tween ends and takes it
    // off.
    const auto leaving = sheet_;
    layOutPage();
    sheet_->setX(-shift);
    tween(*leaving, FLIP_TIME).x(shift);
    tween(*sheet_, FLIP_TIME).x(0).onEnd(own([this, leaving, announce] {
        leaving->removeFromParent();
        // Dragging is enabled again before the signals go out, so that a listener to either can
        // already start the next turn.
        drag_->enabled = true;
        flipping.emit(false);
        if (announce)
            pageShown.emit(page_);
    }));
}

void ScrollingPager::setUp() {
    drag_ = std::make_unique<DragableObject>(*this, DragableObject::Options{.panelBounds = {0, 0, 0, LIST_WINDOW}});
    onPress(own(&ScrollingPager::follow));
    on(Pointer::Wheel, own(&ScrollingPager::follow));
    addedToStage.connect(own(&ScrollingPager::follow));
    removedFromStage.connect(own([this] { Scheduler::getInstance().removeFrameListeners(*this); }));
    // The opening page counts as requested, so prefetch does not signal it.
    requested_.insert(page_);
    scrollTo(layout_.pageHeight() * (page_ - 1));
}

void ScrollingPager::setMaxPages(int pages) {
    TablePager::setMaxPages(pages);
    // When the current page no longer exists, goTo clamps to the new last page and lays out there;
    // otherwise only the list's length and tables need renewing.
    if (page_ > pages)
        goTo(pages);
    else
        layOut();
}

void ScrollingPager::goTo(int page) {
    scrollTo(layout_.pageHeight() * (std::clamp(page, 1, maxPages_) - 1));
}

void ScrollingPager::setFlatView(bool flat) {
    layout_.flat = flat;
    // The page height differs between the two views, so the distance is worked out again to stay
    // on the same page.
    scrollTo(layout_.pageHeight() * (page_ - 1));
}

void ScrollingPager::showOnly(std::optional<std::vector<int>> numbers) {
    // The filter must be in place before scrollTo, which lays out the list from it. Pages are
    // announced only without a filter, because the slots of a filtered list do not match the
    // room's pages.
    freeTables_ = std::move(numbers);
    scrollTo(0);
    if (!freeTables_)
        pageShown.emit(page_);
}

void ScrollingPager::scrollTo(double distance) {
    // A tween still running on the list would carry it away from the new place.
    stopTweens(*drag_->_container);
    drag_->_container->setY(-distance);
    page_ = layout_.pageAt(distance);
    // Distances in onFrame are never below 0, so -1 makes the next frame count as movement: it
    // signals the position and prefetches even if the list stands still. As page_ is already set,
    // a programmed move is not announced as the player's.
    lastDistance_ = -1;
    layOut();
    follow();
}

void ScrollingPager::follow() {
    if (onStage())
        Scheduler::getInstance().addFrameListener(own(&ScrollingPager::onFrame));
}

void ScrollingPager::onFrame() {
    const double distance = std::max(0.0, -drag_->_container->y());
    // The frame listener goes only when the distance has not changed since the last frame and the
    // drag has stopped too; a finger holding the list still may yet move it.
    if (distance == std::exchange(lastDistance_, distance)) {
        if (!drag_->isMoving())
            Scheduler::getInstance().removeFrameListeners(*this);
        return;
    }
    scrolled.emit(std::min(1.0, distance / (layout_.pageHeight() * maxPages_)));

    // Near the end pageAt can run one past the last page, hence the limit.
    const int page = std::min(layout_.pageAt(distance), maxPages_);
    if (!freeTables_)
        prefetch(distance);
    if (page == std::exchange(page_, page))
        return;
    layOut();
    if (!freeTables_)
        pageShown.emit(page);
}

void ScrollingPager::prefetch(double distance) {
    const auto pageOf = [this](double y) {
        return std::min(static_cast<int>(y / layout_.pageHeight()) + 1, maxPages_);
    };
    // With pages 918 high and the list at 300, top is page 1, as 70 lies in it, and coming is page
    // 2, as 920 does.
    const int top = pageOf(std::max(0.0, distance - PAGE_OVERHANG));
    const int coming = pageOf(distance + PREFETCH_DISTANCE);
    for (int page = top; page <= coming; ++page) {
        if (!requested_.insert(page).second)
            continue;
        pageNeeded.emit(page);
        // The following page is signalled ahead but not put into requested_, so it is signalled
        // again when it comes near itself.
        if (page > 1 && page < maxPages_)
            pageNeeded.emit(page + 1);
    }
}

void ScrollingPager::layOut() {
    const int slots = freeTables_ ? static_cast<int>(freeTables_->size()) : maxPages_ * perPage_;
    // Page 3 of nine tables gives slots 9 to 36: the last table of page 1, then pages 2 to 4.
    const int first = std::max(1, (page_ - 2) * perPage_);
    auto numbers = numbersFrom(first, std::min(slots, (page_ + 1) * perPage_));
    // Slots are places in the list; with a filter, each is exchanged here for the table number
    // that stands there.
    if (freeTables_)
        std::ranges::transform(numbers, numbers.begin(), [this](int slot) { return (*freeTables_)[slot - 1]; });
    const auto tables = tables_->widgetsFor(numbers);

    Clip& list = *drag_->_container;
    // Works on a copy, because removing a child changes the list being walked. The spacer of the
    // last layout is no table and goes too, before a new one is added.
    for (const auto& child : std::vector(list.children())) {
        if (std::ranges::count(tables, child) == 0)
            child->removeFromParent();
    }
    // Gives the list its whole height, though most of its tables do not exist.
    list.addChildAt(make<Box>(Rect{0, 0, 1, layout_.height(slots)}), 0);
    int slot = first;
    for (const auto& table : tables) {
        table->setFlat(layout_.flat);
        table->setScale(1);
        // Placed by slot and not by table number, so a filtered list closes its gaps.
        table->setPosition(layout_.place(slot++));
        if (table->parent() != &list)
            list.addChild(table);
    }
}

} // namespace kelmora
