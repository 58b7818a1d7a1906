/*
 * Measures how fast a burst of incoming frames is decoded. The burst is built once, outside the
 * timed loop, from a few typical calls of a card table, and each iteration feeds all of it to a
 * new reader, which hands back one call after another.
 */
#include "mobile/connection/Frames.h"

#include <benchmark/benchmark.h>

namespace kelmora {
namespace {

/// `count` frames of the kind that a card table receives.
Bytes tableTraffic(std::int64_t count) {
    const std::vector<std::string> hand{"c02a01", "o13b10", "e07a05", "p01b15", "c09a10", "o04a05",
                                        "e11b10", "p06a05", "c12b10", "o08a10", "e03b05"};
    const std::vector<Bytes> frames{
        encodeFrame("BuracoScreenUserInterface.enterPlayer", {"marina", 2, "av07", 1520, false}),
        encodeFrame("BuracoScreenUserInterface.giveCards", {hand, "SOUTH"}),
        encodeFrame("BuracoScreenUserInterface.setCurrentPlayer", {"EAST", 30000}),
        encodeFrame("BuracoScreenUserInterface.discard", {"EAST", "o08a10", 10}),
        encodeFrame("BuracoScreenUserInterface.updateScore", {listOf(120, 485, 0, 200), 1.7e12}),
        encodeFrame("QXMESharedController.setMethodReturn", {"BurracoController2.buyCard", "p06a05"}),
    };
    Bytes traffic;
    // Repeats the six frames in turn: a count of 100 gives 16 full rounds and the first four
    // again.
    for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i) {
        ByteWriter(traffic).writeBytes(frames[i % frames.size()]);
    }
    return traffic;
}

/// Target: 100 MB/s or more, at a cost that grows linearly with the size of the burst.
void DecodeBurst(benchmark::State& state) {
    const Bytes traffic = tableTraffic(state.range(0));
    for (auto _ : state) {
        FrameReader reader;
        reader.append(traffic);
        // Ends on the first step that yields no call, which is how the reader tells that the burst
        // is used up.
        for (bool more = true; more;) {
            RemoteCall call;
            more = reader.next(call) == FrameReader::Step::Call;
            benchmark::DoNotOptimize(call);
        }
    }
    state.SetBytesProcessed(state.iterations() * std::ssize(traffic));
    // The number of frames is the size against which the growth of the cost is fitted, from 100 to
    // 100,000 in steps of ten.
    state.SetComplexityN(state.range(0));
}
BENCHMARK(DecodeBurst)->RangeMultiplier(10)->Range(100, 100'000)->Complexity();

} // namespace
} // namespace kelmora
