/*
 * Exercises a list that is dragged, flung, wheeled and paged, by feeding pointer events to the
 * stage and reading the container's position after simulated time. Positions turn negative as the
 * list scrolls down: in a window 600 high, content of height h rests between 0 and 600 - h, so
 * 3000 ends at -2400. Finger, glide and wheel move the same container, and several tests check how
 * one takes over from another or adds to it. The waits matter, because a glide is only part way
 * until its time has passed.
 */
#include "mobile/graphics/component/DragableObject.h"

#include "platform/display/Box.h"
#include "platform/time/Scheduler.h"
#include "support/platform/StageTest.h"

namespace kelmora::test {
namespace {

/// Quick enough for the finger to be still moving when it lifts.
constexpr Seconds FLICK = 0.1s;

class DragableObjectTest : public StageTest {
protected:
    // Each call adds another clip to the stage and replaces the list, while the tap counter runs
    // on. The default bounds give just a window height of 600, and the box fills the whole content
    // so that a tap anywhere on it counts as a row tap.
    void build(double contentHeight, DragableObject::Options options = {.panelBounds = {0, 0, 0, 600}}) {
        list = std::make_unique<DragableObject>(stage.add<Clip>(), std::move(options));
        list->_container->add<Box>(Rect{0, 0, 1000, contentHeight}).onTap(own([this] { ++taps; }));
    }

    double y() const { return list->_container->y(); }

    std::unique_ptr<DragableObject> list;
    int taps = 0;
};

TEST_F(DragableObjectTest, AListShorterThanItsWindowStaysPut) {
    build(500);
    dragAt({100, 400}, {100, 100});
    list->scrollToBottom(50);
    wait(1s);
    EXPECT_EQ(y(), 0);
}

TEST_F(DragableObjectTest, AFlingGlidesByItsSpeedAndTapsNoRow) {
    build(3000);
    int nearEnd = 0;
    list->scrolledAllCallback = own([&] { ++nearEnd; });
    dragAt({100, 400}, {100, 300}, FLICK);
    EXPECT_EQ(y(), -100);
    wait(1.2s);
    // The finger alone accounts for 100; the remaining 400 or so is the glide.
    EXPECT_NEAR(y(), -500, 150);
    dragAt({100, 590}, {100, 10}, FLICK);
    wait(1.2s);
    EXPECT_EQ(y(), -2400);
    // Arriving at the end by a glide has not called scrolledAllCallback; the tap made while the
    // list lies at its end does, once.
    EXPECT_EQ(std::pair(taps, nearEnd), std::pair(0, 0));

    tapAt({100, 300});
    wait(1s);
    EXPECT_EQ(y(), -2400);
    EXPECT_EQ(std::pair(taps, nearEnd), std::pair(1, 1));
}

TEST_F(DragableObjectTest, ATapThatSlipsFlingsNothing) {
    build(3000);
    dragAt({100, 400}, {100, 390}, FLICK);
    wait(1s);
    EXPECT_EQ(std::pair(y(), taps), std::pair(-10.0, 1));

    stage.pointers().press({100, 400});
    wait(FLICK);
    stage.pointers().release({100, 300});
    wait(1s);
    // The list stood at -10 and the finger went 100 further, which gives -110, so a value below
    // -150 can come only from a glide.
    EXPECT_LT(y(), -150) << "a flick too quick for any move between";
    EXPECT_EQ(taps, 1);
}

TEST_F(DragableObjectTest, PulledPastTheTopItSpringsBack) {
    build(3000);
    dragAt({100, 100}, {100, 140});
    EXPECT_EQ(y(), 40);
    wait(0.7s);
    EXPECT_EQ(y(), 0);
}

TEST_F(DragableObjectTest, ADragOfNoTimeNeitherFlingsNorPages) {
    build(3000);
    // Press and release fall at the same instant, so a speed taken as distance over time would
    // divide by zero. The list must stay where the finger left it.
    dragAt({100, 400}, {100, 300}, 0s);
    wait(2s);
    EXPECT_EQ(y(), -100);
    build(600, {.horizontal = true});
    dragAt({500, 100}, {100, 100}, 0s);
    EXPECT_EQ(list->currentPanelIndex, 0);
}

TEST_F(DragableObjectTest, SwipesTurnPagesWithinTheirRange) {
    std::string turns;
    build(600, {.horizontal = true, .nextPageCallback = own([&] { turns += '>'; }), .backPageCallback = own([&] {
                                                                                        turns += '<';
                                                                                    })});
    // Two is the number of turns allowed forwards, so the pages run from 0 to 2. Of the five
    // swipes, the one back at page 0 and the third one forward at page 2 do nothing, which leaves
    // two turns on and one back.
    list->_panelCount = 2;
    for (const double to : {700, 300, 300, 300, 700}) {
        dragAt({500, 100}, {to, 100}, FLICK);
        wait(0.7s);
    }
    EXPECT_EQ(turns, ">><");

    stage.pointers().press({500, 100});
    stage.pointers().move({300, 100});
    wait(0.2s);
    stage.pointers().cancel();
    wait(0.7s);
    EXPECT_EQ(turns, ">><") << "a cancelled swipe turns no page";
    EXPECT_EQ(list->_container->x(), 0);
}

TEST_F(DragableObjectTest, ScrollsInQuickSuccessionAddUp) {
    build(3000);
    list->scrollToBottom(100);
    wait(0.05s);
    // The second scroll comes while the first is under way and adds to the first one's target, not
    // to the position reached, so 100 + 100 + 50 ends at -250.
    list->scrollToBottom(100);
    stage.pointers().wheel({100, 100}, {0, -50});
    wait(1s);
    EXPECT_EQ(y(), -250);
}

TEST_F(DragableObjectTest, ANotchGlidesWhileATouchpadIsFollowedAtOnce) {
    int moves = 0;
    build(8000, {.panelBounds = {0, 0, 0, 600}, .disableCallback = own([&] { ++moves; })});
    const auto wheel = [this](Point delta) { stage.pointers().wheel({100, 100}, delta); };
    wheel({0, -80});
    wait(0.05s);
    // An event without vertical movement must neither stop the glide nor count as a move.
    for (const Point still : {Point{}, {30, 0}})
        wheel(still);
    const double gliding = y();
    EXPECT_TRUE(gliding < 0 && gliding > -80) << gliding;
    EXPECT_EQ(moves, 1);
    wheel({0, -80});
    EXPECT_EQ(y(), gliding) << "a second notch makes no leap";
    wait(0.3s);
    EXPECT_EQ(y(), -160);

    double fingers = -160;
    // The steps sum to 5050 and take the list from -160 to -5210, short of its end at -7400, so no
    // step is cut off by the limit. The step of 80 must not be taken for a notch, or it would
    // glide and fail the immediate check.
    for (double step = 1; step <= 100; ++step) { // one of them the size of a notch
        wheel({0, -step});
        ASSERT_EQ(y(), fingers -= step);
        wait(10ms);
    }

    dragAt({100, 400}, {100, 300}, FLICK);
    wait(0.1s);
    const double flung = y();
    for (int event = 1; event <= 5; ++event) {
        wheel({0, 1});
        wait(10ms);
    }
    EXPECT_NEAR(y(), flung + 5, 1) << "the fling stops under the fingers";

    wait(0.2s);
    list->_container->setY(0);
    wheel({0, -80});
    // This counts from the pending target of -80 and gives -30; counted from the present 0 it
    // would ask for a place above the top.
    wheel({0, 50});
    EXPECT_EQ(y(), 0) << "the notch has not moved it from its end yet";
    wait(0.3s);
    EXPECT_EQ(y(), -30);
}

TEST_F(DragableObjectTest, AQuickTurnOfTheWheelMovesItEvenly) {
    constexpr double NOTCH = 80;
    for (const int notches : {20, 30, 40, 90}) {
        build(100'000);
        // Notches come 0, 0.3 and 0.6 of a gap late in turn, so at 30 a second the gaps are 1.3,
        // 1.3 and 0.4 thirtieths. Even the last one falls within the second, at 29.6 / 30.
        for (int notch = 0; notch < notches; ++notch) // no finger turns it evenly
            after(Seconds((notch + notch % 3 * 0.3) / notches), own([this] {
                      stage.pointers().wheel({100, 100}, {0, -NOTCH});
                  }));
        const double even = NOTCH * notches / Scheduler::FRAME_RATE;
        for (int frame = 0; frame < Scheduler::FRAME_RATE; ++frame) {
            const double before = y();
            wait(Scheduler::FRAME);
            // The first ten frames are left out while the glide gets up to speed. After that each
            // frame may differ from the even share by a third of a notch, about 27.
            if (frame >= 10) {
                EXPECT_NEAR(before - y(), even, NOTCH / 3) << notches << " in a second, frame " << frame;
            }
        }
        wait(0.5s);
        EXPECT_EQ(y(), -NOTCH * notches);
    }
}

TEST_F(DragableObjectTest, AFingerThatMovesTakesTheListFromTheWheel) {
    build(3000);
    stage.pointers().press({100, 100});
    stage.pointers().wheel({100, 100}, {0, -80});
    for (double moved = 10; moved <= 200; moved += 10) {
        stage.pointers().move({100, 100 + moved});
        wait(Scheduler::FRAME);
        // The finger's distance is matched exactly, so nothing of the wheel's pending 80 may mix
        // in, even past the top where y is positive.
        EXPECT_EQ(y(), moved);
    }
}

TEST_F(DragableObjectTest, AListThatShrinksUnderTheWheelRestsAtItsEnd) {
    build(3000);
    stage.pointers().wheel({100, 100}, {0, -3040});
    wait(0.1s);
    // The content is swapped in mid-glide. The end has to be worked out afresh from the new
    // height, 600 - 2000 = -1400, or the list would come to rest on empty space at the old end.
    list->_container->removeChildren();
    list->_container->add<Box>(Rect{0, 0, 1000, 2000});
    wait(1s);
    EXPECT_EQ(y(), -1400);
}

} // namespace
} // namespace kelmora::test
