#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/lobby/TablePager.h"
#include "platform/display/Stage.h"
#include "support/platform/Canvas.h"

#include <benchmark/benchmark.h>

namespace kelmora {
namespace {

/// A room with nothing around its tables, and no server behind it.
class BareRoom : public RoomScreen {
public:
    BareRoom() : RoomScreen("buraco", "GALERA") {}
    using RoomScreen::floor;

private:
    void initBg() override {
        setBackground(makeFloor());
        removeSimpleLoading();
    }
};

/// One frame, painting included, of a portrait list that is being dragged up and down over a page's edge in the middle
/// of the room. The argument is the number of tables.
void TableListFrame(benchmark::State& state) {
    const int tables = static_cast<int>(state.range(0));
    const int pages = (tables + 8) / 9;
    Layout::turnTo(false);
    auto& room = ScreenStack::root().push<BareRoom>();
    room.setPages(pages);
    room.floor().goTo((pages + 1) / 2);

    Stage& stage = Stage::getInstance();
    test::Canvas canvas;
    stage.pointers().press({320, 700});
    int frame = 0;
    for (auto _ : state) {
        stage.pointers().move({320, 700.0 - 10 * std::abs(++frame % 60 - 30)});
        Scheduler::getInstance().advance(Scheduler::FRAME);
        canvas.repaint();
    }
    stage.pointers().release({320, 700});
    room.close(false);
}
BENCHMARK(TableListFrame)->Arg(20)->Arg(1000)->Arg(100'000)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace kelmora
