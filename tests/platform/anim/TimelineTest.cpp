/*
 * Checks when the steps of a timeline run and how tweens treat their targets, with time moved by
 * hand. Each step leaves a mark with its name and the tenths of a second since the start, so one
 * string shows both order and timing. Appended steps queue up behind each other, while inserted
 * ones are placed by time. The last three tests use tweens without a timeline.
 */
#include "platform/anim/Timeline.h"

#include "platform/time/Scheduler.h"
#include "support/platform/StageTest.h"

namespace kelmora {
namespace {

struct TimelineTest : test::StageTest {
    // Held by pointer because one test replaces the timeline while it is running.
    std::unique_ptr<Timeline> timeline = std::make_unique<Timeline>();
    Instant start = Scheduler::getInstance().now();
    std::string trace;

    /// Notes its name and the time in tenths of a second.
    Callback<> mark(std::string name) {
        return own(
            [this, name] { trace += name + std::to_string((Scheduler::getInstance().now() - start) / 100ms) + " "; });
    }
    Tween step(const std::string& name, Seconds duration) {
        return tween(duration).onStart(mark("+" + name)).onEnd(mark("-" + name));
    }
};

TEST_F(TimelineTest, StepsFollowEachOtherAndGroupsStartTogether) {
    wait(1s);
    timeline->append(step("a", 0.5s));
    timeline->append(step("z", 0s));
    // The group starts as one at 1.5 s and lasts as long as its longest member: a delay of 0.3 s
    // and 0.2 s of running put the end at 2.0 s.
    timeline->append({step("b", 0.2s), step("c", 0.2s).delay(0.3s)});
    timeline->call(mark("end"));
    // Without a position it starts at the timeline's beginning, beside the first step.
    timeline->insert(step("i", 0.1s));
    wait(5s);
    EXPECT_EQ(trace, "+a10 +i10 -i11 -a15 +z15 -z15 +b15 -b17 +c18 -c20 end20 ");
    EXPECT_TRUE(timeline->idle());
}

TEST_F(TimelineTest, AStepAppendedFromARunningStepGoesBehindTheQueue) {
    timeline->call(own([this] { timeline->append(step("nested", 0.1s)); }), 0.1s);
    timeline->append(step("a", 0.4s));
    Tween removed = timeline->append(step("removed", 9s));
    // A stopped step takes no time: the nested one starts at 0.5 s and does not wait the 9 s.
    removed.stop();
    wait(20s);
    EXPECT_EQ(trace, "+a1 -a5 +nested5 -nested6 ");
}

TEST_F(TimelineTest, LateInsertsKeepTheirDistanceUntilItDrains) {
    timeline->insert(step("early", 0s), 1s);
    wait(10s);
    // Position 8 s has already passed, so the step starts now, at 10 s. The next one is moved
    // along with it and keeps its distance of 0.2 s.
    timeline->insert(step("a", 0.5s), 8s);
    timeline->insert(step("b", 0.5s), 8.2s);
    timeline->call(mark("end"));
    wait(2s);
    // The queue has drained, so positions count from the timeline's start again. With the earlier
    // shift of 2 s this would land at 15 s.
    timeline->insert(step("c", 0s), 13s);
    wait(5s);
    EXPECT_EQ(trace, "+early10 -early10 +a100 +b102 -a105 -b107 end107 +c130 -c130 ");
}

TEST_F(TimelineTest, ItMayBeReplacedFromItsOwnCallbackAndSurvivesAFailingOne) {
    timeline->call(own([] { throw std::runtime_error("boom"); }));
    timeline->call(own([this] {
        // Destroys the timeline whose callback is running, and the step marked old goes with it.
        timeline = std::make_unique<Timeline>();
        timeline->call(mark("new"), 0.1s);
    }));
    timeline->call(mark("old"));
    wait(1s);
    EXPECT_EQ(trace, "new1 ");
    EXPECT_TRUE(test::takeError("boom"));
}

TEST_F(TimelineTest, ATweenReadsItsStartLateAndOutlivesItsTarget) {
    auto card = make<Clip>();
    tween(*card, 1s).delay(1s).x(300).ease(Ease::Linear).onEnd(mark("landed"));
    // Set during the delay, and the tween must start from here: halfway from 100 to 300 is 200.
    card->setX(100);
    wait(1.5s);
    EXPECT_NEAR(card->x(), 200, 0.1);
    card.reset();
    // The target is gone, yet the end is still reported on time.
    wait(1s);
    EXPECT_EQ(trace, "landed20 ");
    EXPECT_FALSE(Scheduler::getInstance().nextDeadline());
}

TEST_F(TimelineTest, ALaterTweenTakesOverOnlyThePropertiesItShares) {
    const auto card = make<Clip>();
    card->setRotation(170);
    tween(*card, 2s).to(100, 100).onEnd(mark("first"));
    // Takes x away from the first tween, which goes on moving y and ends at its own time. The
    // rotation goes the short way, 20 degrees through 180, so its size never falls below 170.
    tween(*card, 0.5s).delay(0.5s).x(-50).shortRotation(-170).ease(Ease::Linear);
    wait(0.8s);
    EXPECT_GT(std::abs(card->rotation()), 170);
    wait(2s);
    EXPECT_EQ(card->position(), (Point{-50, 100}));
    EXPECT_EQ(trace, "first20 ");
}

TEST_F(TimelineTest, AnEndlessTweenEndsWithItsTarget) {
    auto card = make<Clip>();
    tween(*card, 0.2s).alpha(0).repeat(Tween::FOREVER, true);
    wait(1s);
    EXPECT_TRUE(isTweening(*card));
    card.reset();
    wait(1s);
    // With nothing left to move, an endless tween must not keep the scheduler busy.
    EXPECT_FALSE(Scheduler::getInstance().nextDeadline());
}

} // namespace
} // namespace kelmora
