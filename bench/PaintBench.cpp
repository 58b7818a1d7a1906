/*
 * Measures the painting alone: cards are laid straight onto a felt, without a game screen or a
 * script, and the whole canvas is repainted in each iteration.
 */
#include "platform/display/Stage.h"
#include "support/platform/Canvas.h"

#include <benchmark/benchmark.h>

namespace kelmora {
namespace {

/// A full repaint of a felt with both decks on it, every tenth card turned.
void paintFelt(benchmark::State& state) {
    Stage& stage = Stage::getInstance();
    stage.setScreen({1.0 * state.range(0), 1.0 * state.range(1)}, 160);
    Clip& table = stage.addChild(makeClip("FeltGreen"));
    // The cards are placed in the coordinates of a 1137 by 640 table, and this scale fits them to
    // the stage.
    table.setScale(stage.stageWidth() / 1137, stage.stageHeight() / 640);
    for (int i = 0; i < 108; ++i) {
        Clip& card = table.add<Clip>("Card");
        // Card 9 becomes "o10" and card 13 "p01".
        const int value = i % 13 + 1;
        card.child("figure").gotoAndStop("opce"[i / 13 % 4] + std::string(value < 10 ? "0" : "") +
                                         std::to_string(value));
        card.text("valueTxt").setText(value);
        card.setScale(0.5);
        // Six rows of 18; the last card lies at 1035, 540.
        card.setPosition(100 + i % 18 * 55, 100 + i / 18 * 88);
        card.setRotation(i % 10 == 0 ? 20 : 0);
    }
    test::Canvas canvas;
    canvas.repaintAll();
    for (auto _ : state)
        canvas.repaintAll();
    stage.removeChildren();
}
BENCHMARK(paintFelt)->Name("paint/felt108")->Args({1137, 640})->Args({2400, 1080})->Unit(benchmark::kMillisecond);

} // namespace
} // namespace kelmora
