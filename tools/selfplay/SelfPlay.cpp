/*
 * Plays whole games between a random user and the engine and sums them up in a report. Games and
 * commands enter two maps through `Registration` objects, and `runCommandLine` looks among the
 * commands first, then reads the options and calls `run`. Each game gets a new table and its own
 * seed; `play` drives it on the virtual clock and `addGame` adds its outcome. Problems go to the
 * error stream and the JSON to the output, so the two can be told apart.
 */
#include "SelfPlay.h"

#include "platform/core/Guard.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iomanip>
#include <iostream>
#include <map>
#include <sstream>

namespace kelmora::selfplay {
namespace {

/// Far more than the longest honest game takes: one that gets here is going round in circles.
constexpr int MAX_STEPS = 1'000'000;
// Differs from EXIT_FAILURE, so a script can tell a wrong command line from a game with problems.
constexpr int EXIT_USAGE = 2;

std::map<std::string, TableFactory>& games() {
    // Built on first use, because registrations in other source files run during static
    // initialization, in no fixed order between files.
    static std::map<std::string, TableFactory> byName;
    return byName;
}

std::map<std::string, Command>& commands() {
    static std::map<std::string, Command> byName;
    return byName;
}

/// Stops at the end of the game, at a stall or at the first violation.
void play(HeadlessTable& table) {
    // An exception that reaches the handler becomes a violation, which ends the loop and shows up
    // in the report. The handler refers to this table, so it is removed before `play` returns.
    setUncaughtHandler([&](const std::exception& error) { table.require(false, error.what()); });
    guarded([&] {
        table.start();
        for (int step = 0; step < MAX_STEPS && !table.isFinished() && table.violations().empty(); ++step) {
            // The user acts only when nothing is queued. If the queue is still empty after that,
            // nobody can move the game on, and it ends as a stall.
            if (!runNextStep()) {
                table.playUser();
                if (!runNextStep())
                    return;
            }
            table.checkInvariants();
        }
    });
    setUncaughtHandler({});
}

void addGame(Report& report, const HeadlessTable& table, std::uint64_t seed) {
    const std::string prefix = "seed " + std::to_string(seed) + ": ";
    ++report.games;
    report.finished += table.isFinished();
    // The result is the user's, so a loss is a win for the bots. A draw counts for neither side.
    report.botWins += table.result() == HeadlessTable::Result::Lost;
    report.decisionTimes.insert(report.decisionTimes.end(), table.decisionTimes().begin(), table.decisionTimes().end());
    for (const std::string& violation : table.violations()) {
        ++report.violations;
        report.problems.push_back(prefix + violation);
    }
    // Also covers a game that used up MAX_STEPS. One with a violation is not counted as a stall,
    // since the violation is what stopped it.
    if (!table.isFinished() && table.violations().empty()) {
        ++report.stalls;
        report.problems.push_back(prefix + "stalled after " +
                                  (table.calls().empty() ? "the start" : table.calls().back().name));
    }
}

template <class Number>
Number readNumber(const std::string& option, const std::string& text, Number min,
                  Number max = std::numeric_limits<Number>::max()) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "3x" leaves an unread rest, while an empty text or a number
    // too large for the type sets the error.
    if (error != std::errc() || end != text.data() + text.size() || number < min || number > max)
        throw std::invalid_argument("Wrong value for " + option + ": " + text);
    return number;
}

Options readOptions(const std::vector<std::string>& words) {
    if (words.empty())
        throw std::invalid_argument("Name a game");
    Options options{.game = words.front()};
    for (std::size_t i = 1; i < words.size(); i += 2) {
        const std::string& option = words[i];
        // A missing value becomes an empty text, which `readNumber` refuses.
        const std::string value = i + 1 < words.size() ? words[i + 1] : "";
        if (option == "--level")
            options.level = toBotLevel(readNumber(option, value, 1, 3));
        else if (option == "--games")
            options.games = readNumber(option, value, 1);
        else if (option == "--seed")
            options.seed = readNumber<std::uint64_t>(option, value, 0);
        else
            throw std::invalid_argument("Unknown option: " + option);
    }
    return options;
}

void printUsage() {
    std::cerr << "usage: selfplay GAME [--level 1|2|3] [--games N] [--seed S]\ngames:";
    for (const auto& game : games())
        std::cerr << ' ' << game.first;
    std::cerr << '\n';
    for (const auto& command : commands())
        std::cerr << "also: selfplay " << command.first << " ...\n";
}

} // namespace

Seconds Report::decisionTime(double share) const {
    if (decisionTimes.empty())
        return {};
    // `nth_element` reorders its input, so it works on a copy.
    std::vector<Seconds> times = decisionTimes;
    // The nearest rank: for a share of 0.99 and 250 times, 247.5 rounds up to 248, which is index
    // 247. A share of 1 gives the longest time, and the lower bound of 0 keeps a share of 0 inside
    // the list.
    const auto rank = static_cast<std::ptrdiff_t>(std::ceil(share * static_cast<double>(times.size())));
    const auto nth = times.begin() + std::max<std::ptrdiff_t>(rank - 1, 0);
    std::ranges::nth_element(times, nth);
    return *nth;
}

std::string Report::toJson() const {
    std::ostringstream json;
    json << std::fixed << std::setprecision(3) << R"({"games": )" << games << R"(, "finished": )" << finished
         << R"(, "stalls": )" << stalls << R"(, "violations": )" << violations << R"(, "bot_wins": )" << botWins
         << R"(, "decision_p99_ms": )" << decisionTime(0.99) / 1ms << R"(, "decision_max_ms": )"
         << decisionTime(1) / 1ms << '}';
    return json.str();
}

bool runNextStep() {
    Scheduler& scheduler = Scheduler::getInstance();
    const std::optional<Instant> deadline = scheduler.nextDeadline();
    // Jumps straight to the next deadline, so a wait of 4 s on the virtual clock takes no real
    // time.
    if (deadline)
        scheduler.advance(*deadline - scheduler.now());
    return deadline.has_value();
}

Report run(const Options& options) {
    const auto game = games().find(options.game);
    if (game == games().end())
        throw std::invalid_argument("Unknown game: " + options.game);
    Report report;
    for (int i = 0; i < options.games; ++i) {
        // With seed 5 and three games the seeds are 5, 6 and 7. A problem names its seed, so that
        // game can be played again alone.
        const std::uint64_t seed = options.seed + static_cast<std::uint64_t>(i);
        const std::unique_ptr<HeadlessTable> table = game->second({options.level, seed});
        play(*table);
        addGame(report, *table, seed);
    }
    return report;
}

Registration::Registration(const std::string& game, TableFactory createTable) {
    // `emplace` keeps the first entry if a name is registered twice.
    games().emplace(game, std::move(createTable));
}

Registration::Registration(const std::string& name, Command command) {
    commands().emplace(name, std::move(command));
}

int runCommandLine(const std::vector<std::string>& words) {
    try {
        // The command gets the words after its name. It runs inside the `try`, so its wrong
        // arguments also end with the usage text.
        if (!words.empty() && commands().contains(words.front()))
            return commands().at(words.front())({words.begin() + 1, words.end()});
        const Report report = run(readOptions(words));
        for (const std::string& problem : report.problems)
            std::cerr << problem << '\n';
        std::cout << report.toJson() << '\n';
        return report.problems.empty() ? EXIT_SUCCESS : EXIT_FAILURE;
    } catch (const std::invalid_argument& error) {
        std::cerr << error.what() << '\n';
        printUsage();
        return EXIT_USAGE;
    }
}

} // namespace kelmora::selfplay
