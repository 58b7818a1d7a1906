/*
 * Runs the benchmarks, or a single walk in this process when called with `--walk`, a game and a
 * size.
 */
#include "WalkBench.h"
#include "support/platform/Sandbox.h"

#include <benchmark/benchmark.h>

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    const kelmora::test::Sandbox sandbox(argc, argv);
    if (argc == 4 && std::string_view(argv[1]) == "--walk")
        kelmora::walkInto(argv[2], argv[3]);
    else
        benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
