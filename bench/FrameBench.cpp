/*
 * Measures repaints of a Buraco table that a script has filled with cards. Both benchmarks build
 * the table through the same helper, which puts it on the shared stage, so each has to clear the
 * stage when it ends. One repaints the whole table over and over, the other sends chat lines to it
 * and paints what they change.
 */
#include "mobile/buraco/BuracoGameScreen.h"
#include "mobile/game/GameType.h"
#include "platform/display/Stage.h"
#include "support/app/BuracoScript.h"
#include "support/platform/Canvas.h"

#include <benchmark/benchmark.h>

namespace kelmora {
namespace {

/// The busiest screen: a late hand of Buraco with nearly both decks on the table.
std::shared_ptr<BuracoGameScreen> playCrowdedHand(Size screen) {
    Stage& stage = Stage::getInstance();
    stage.setScreen(screen, 160);
    Layout::turnTo(true);
    const auto table = make<BuracoGameScreen>(TableSetup{GameType::BURACO, "RANKEADA", "P1", {}});
    stage.addChild(table);
    table->reinit();
    for (const std::string& position : table->directions)
        table->enterPlayer(position, position, "av01");
    test::BuracoScript([&](const std::string& method, const Args& args) {
        table->invoke(method, args);
    }).playCrowdedHand();
    // Runs the clock past the end of the queued animations, so that the measured frames show a
    // table at rest.
    Scheduler::getInstance().advance(table->animTimeline.remaining() + 5s);
    return table;
}

void crowdedBuracoHand(benchmark::State& state) {
    const auto table = playCrowdedHand({1.0 * state.range(0), 1.0 * state.range(1)});
    test::Canvas canvas;
    canvas.repaintAll();
    for (auto _ : state)
        canvas.repaintAll();
    Stage::getInstance().removeChildren();
}
BENCHMARK(crowdedBuracoHand)
    ->Name("frame/buraco")
    ->Args({1137, 640})
    ->Args({2400, 1080})
    ->Unit(benchmark::kMillisecond);

/// Ten lines reach the table at once, each of as many emoji as a chat's field takes.
void chatOfEmoji(benchmark::State& state) {
    const auto table = playCrowdedHand({1137, 640});
    std::string line;
    // Each emoji takes four bytes of UTF-8. The last byte runs from 0x80 to 0xBF, which gives
    // U+1F600 to U+1F63F, and then starts again.
    for (int i = 0; i < 500; ++i)
        line += std::string("\xF0\x9F\x98") + static_cast<char>(0x80 + i % 64);
    test::Canvas canvas;
    canvas.repaintAll();
    for (auto _ : state) {
        // The leading number makes the ten lines differ from each other.
        for (int i = 0; i < 10; ++i)
            table->invoke("userMessage", {"EAST", std::to_string(i) + line, "EAST"});
        canvas.repaint();
    }
    Stage::getInstance().removeChildren();
}
BENCHMARK(chatOfEmoji)->Name("frame/emoji")->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace kelmora
