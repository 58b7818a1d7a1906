// Drives the real app at random, with no window. KELMORA_DEBUG=1 shows the log and what the server sends.

#include "monkey/Monkey.h"

#include <charconv>
#include <iostream>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace kelmora;
using monkey::Monkey;
using monkey::Server;

namespace {

constexpr const char* USAGE =
    R"(usage: monkey --seed S --steps N   random use; the seed also picks no, a sound or a broken server
       monkey --tables N           opens and leaves N tables and checks that memory stays flat
)";

/// The caches of glyphs and drawings go on filling for a while. Tables that stayed in memory would add far more.
constexpr long TOLERATED_GROWTH = 3 << 20;

int cycleTables(int rounds) {
    const long growth = Monkey(1, Server::Sound).cycleTables(rounds);
    std::cout << "The heap grew by " << growth / 1024 << " KiB over the last " << rounds - rounds / 2 << " tables\n";
    return growth > TOLERATED_GROWTH;
}

/// One run of the app, until the steps are done or the monkey finds the way out.
int live(int seed, int steps, int& done) {
    constexpr Server SERVERS[] = {Server::None, Server::Broken, Server::Sound, Server::Broken};
    Monkey monkey(std::uint64_t(seed) << 32 | done, SERVERS[seed % std::size(SERVERS)]);
    try {
        for (bool running = true; running && done < steps; ++done)
            running = monkey.step();
        monkey.escape();
    } catch (const std::exception&) {
        monkey.shot("monkey-" + std::to_string(seed));
        throw;
    }
    return 0;
}

int sandboxed(int argc, char** argv, const std::function<int()>& run) {
    const test::Sandbox sandbox(argc, argv);
    try {
        return run();
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

} // namespace

int main(int argc, char** argv) {
    std::map<std::string, int> options{{"--seed", 1}, {"--steps", 20'000}, {"--tables", 0}};
    for (int i = 1; i < argc; i += 2) {
        const std::string_view value = i + 1 < argc ? argv[i + 1] : "";
        if (!options.contains(argv[i]) || value.starts_with('-') ||
            std::from_chars(value.begin(), value.end(), options[argv[i]]).ec != std::errc()) {
            std::cerr << USAGE;
            return 2;
        }
    }
    if (options["--tables"] > 0)
        return sandboxed(argc, argv, [&] { return cycleTables(options["--tables"]); });

    // An app that has exited cannot start again in the same process, so each of its lives gets its own.
    const int seed = options["--seed"];
    int& done =
        *static_cast<int*>(mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    int lives = 0;
    for (; done < options["--steps"]; ++lives) {
        const pid_t child = fork();
        if (child == 0)
            return sandboxed(argc, argv, [&] { return live(seed, options["--steps"], done); });
        int status = 0;
        if (child < 0 || waitpid(child, &status, 0) < 0 || status != 0) {
            std::cerr << "Seed " << seed << " failed at step " << done << " (status " << status << ")\n";
            return 1;
        }
    }
    std::cout << "Seed " << seed << ": " << done << " steps in " << lives << " runs of the app\n";
}
