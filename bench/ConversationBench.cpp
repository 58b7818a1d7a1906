/*
 * Fills the register with an invented conversation, then times how long a message screen takes to
 * open on it and paint its first frame. The dragging that follows runs while the benchmark's timer
 * is paused and is timed by a clock of its own, so it shows up only in the counter. The
 * conversation has to be stored before the screen is pushed, under a key that ends in the name the
 * screen is opened with.
 */
#include "mobile/graphics/social/friends/MessageScreen.h"
#include "mobile/utils/Register.h"
#include "platform/display/Stage.h"
#include "support/platform/Canvas.h"

#include <benchmark/benchmark.h>

#include <chrono>

namespace kelmora {
namespace {

using Clock = std::chrono::steady_clock;

double millisecondsSince(Clock::time_point start) {
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

void storeConversation(int length) {
    Value::List messages;
    for (int i = 0; i < length; ++i) {
        std::string text = "Mensagem " + std::to_string(i);
        // The lengths cycle through zero to six additions, so message 9 gets two of them.
        for (int more = i % 7; more > 0; --more)
            text += ", vamos jogar outra";
        messages.emplace_back(listOf(text, i % 3 == 0, 1.7e12 + 6e4 * i));
    }
    Register::getInstance().setValue("tindrel_msg_bia_", std::move(messages));
}

/// Opening a conversation of that many messages, up to its first frame. Then a finger drags it up and down: `worst` is
/// the slowest of those frames, in milliseconds.
void Conversation(benchmark::State& state) {
    storeConversation(static_cast<int>(state.range(0)));
    Layout::turnTo(false);
    Stage& stage = Stage::getInstance();
    test::Canvas canvas;
    double worst = 0;
    for (auto _ : state) {
        auto& screen = ScreenStack::root().push<MessageScreen>("bia");
        canvas.repaint();

        state.PauseTiming();
        stage.pointers().press({320, 300});
        for (int frame = 0; frame < 120; ++frame) {
            const auto start = Clock::now();
            // The finger starts at y 300, reaches 2700 at frame 60 and is back at 340 by frame
            // 119.
            stage.pointers().move({320, 300.0 + 40 * (60 - std::abs(frame - 60))});
            Scheduler::getInstance().advance(Scheduler::FRAME);
            canvas.repaint();
            worst = std::max(worst, millisecondsSince(start));
        }
        stage.pointers().release({320, 300});
        screen.close(false);
        state.ResumeTiming();
    }
    state.counters["worst"] = worst;
}
BENCHMARK(Conversation)->Arg(100)->Arg(4000)->Arg(10'000)->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace
} // namespace kelmora
