/*
 * Checks the clock, timers, signals and the ownership of callbacks without real waiting. Callbacks
 * append letters to one trace while advance() runs what falls due. The final text therefore shows
 * what ran and in which order, and a '!' marks a call that must not happen.
 */
#include "platform/time/Timer.h"
#include "support/platform/Sandbox.h"

#include <gtest/gtest.h>

namespace kelmora {
namespace {

struct SchedulerTest : testing::Test, Owner {
    Scheduler& clock = Scheduler::getInstance();
    std::string trace;

    Callback<> mark(char letter) {
        return own([this, letter] { trace += letter; });
    }
    void markX() { trace += 'x'; }
};

TEST_F(SchedulerTest, EqualDeadlinesFireInCreationOrderAndAnErrorStopsNothing) {
    // As doubles, 0.1 + 0.2 is slightly more than 0.3, so deadlines need rounding for b to come
    // due in time and before c.
    after(0.1s + 0.2s, mark('b'));
    after(300ms, own([] { throw std::runtime_error("boom"); }));
    after(0.3s, mark('c'));
    after(0.1s, mark('a'));
    after(0.2s, mark('!')).cancel();
    clock.advance(0.3s);
    EXPECT_EQ(trace, "abc");
    EXPECT_TRUE(test::takeError("boom"));
}

TEST_F(SchedulerTest, ACallbackEndsWithItsOwnerAndReleasesItsCaptures) {
    auto captured = std::make_shared<int>();
    {
        Owner screen;
        after(1s, screen.own([this, captured] { trace += '!'; }));
        screen.cancelCallbacks();
        // The cancelled call was due in a second, yet its copy of the pointer must be gone at
        // once.
        EXPECT_EQ(captured.use_count(), 1);
        after(1s, screen.own([this] { trace += 'a'; }));
        after(2s, screen.own([this] { trace += '!'; }));
        clock.advance(1s);
    }
    EXPECT_EQ(clock.pendingCalls(), 0);
    clock.advance(5s);
    EXPECT_EQ(trace, "a");
}

TEST_F(SchedulerTest, ATimerCountsPausesAndMayDieInItsTick) {
    auto timer = std::make_unique<Timer>();
    // One tick falls into the first 1.5s. The count survives the stop, so two more follow and then
    // e.
    timer->start(1s, mark('t'), 3, mark('e'));
    clock.advance(1.5s);
    timer->stop();
    clock.advance(9s);
    timer->resume();
    clock.advance(9s);
    EXPECT_EQ(trace, "ttte");

    timer->start(1s, own([&] { timer.reset(); }), 1, mark('!'));
    clock.advance(9s);
    EXPECT_EQ(trace, "ttte");
}

TEST_F(SchedulerTest, FramesRunOnlyWhileSomebodyListens) {
    clock.addFrameListener(own(&SchedulerTest::markX));
    // The same method registered twice counts once: 30 frames a second, not 60.
    clock.addFrameListener(own(&SchedulerTest::markX));
    clock.advance(1s);
    EXPECT_EQ(trace.size(), 30u);
    clock.removeFrameListener(own(&SchedulerTest::markX));
    clock.advance(1s);
    EXPECT_EQ(trace.size(), 30u);
    EXPECT_FALSE(clock.nextDeadline());
}

TEST_F(SchedulerTest, ASignalToleratesChangesWhileItFires) {
    auto signal = std::make_unique<Signal<int>>();
    // During the emit x is removed and stays silent, the new listener has to wait for a later
    // emit, and z still runs although the signal is already destroyed.
    signal->connect(own([&](int number) {
        trace += std::to_string(number);
        signal->disconnect(own(&SchedulerTest::markX));
        signal->connect(own([this] { trace += '!'; }));
        signal.reset();
    }));
    signal->connect(own(&SchedulerTest::markX));
    signal->connect(own([this] { trace += 'z'; }));
    signal->emit(7);
    EXPECT_EQ(trace, "7z");
}

} // namespace
} // namespace kelmora
