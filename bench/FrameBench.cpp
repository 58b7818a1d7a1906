#include "mobile/buraco/BuracoGameScreen.h"
#include "mobile/game/GameType.h"
#include "platform/display/Stage.h"
#include "support/app/BuracoScript.h"
#include "support/platform/Canvas.h"

#include <benchmark/benchmark.h>

namespace kelmora {
namespace {

/// A full repaint of the busiest screen: a late hand of Buraco with nearly both decks on the table.
void crowdedBuracoHand(benchmark::State& state) {
    Stage& stage = Stage::getInstance();
    stage.setScreen({1.0 * state.range(0), 1.0 * state.range(1)}, 160);
    Layout::turnTo(true);
    const auto table = make<BuracoGameScreen>(TableSetup{GameType::BURACO, "RANKEADA", "P1", {}});
    stage.addChild(table);
    table->reinit();
    for (const std::string& position : table->directions)
        table->enterPlayer(position, position, "av01");
    test::BuracoScript([&](const std::string& method, const Args& args) {
        table->invoke(method, args);
    }).playCrowdedHand();
    Scheduler::getInstance().advance(table->animTimeline.remaining() + 5s);

    test::Canvas canvas;
    canvas.repaintAll();
    for (auto _ : state)
        canvas.repaintAll();
    stage.removeChildren();
}
BENCHMARK(crowdedBuracoHand)
    ->Name("frame/buraco")
    ->Args({1137, 640})
    ->Args({2400, 1080})
    ->Unit(benchmark::kMillisecond);

} // namespace
} // namespace kelmora
