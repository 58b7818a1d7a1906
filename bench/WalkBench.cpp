/*
 * Measures a cold walk from the splash to a dealt table, once for each game and screen size. Each
 * benchmark iteration starts this same program again as a child process, where `walkInto` plays
 * the walk, paints each frame and prints its results. Lines that begin with "=" are the channel
 * between the two: the parent turns them into counters and drops the rest. In the child, every
 * painted frame ends a lap on two clocks, one of wall time and one of CPU time.
 */
#include "WalkBench.h"

#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/serialization/BingoCard.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/time/Scheduler.h"
#include "support/app/TableTest.h"
#include "support/platform/Canvas.h"

#include <QCoreApplication>
#include <QProcess>
#include <benchmark/benchmark.h>

#include <ctime>
#include <fstream>

namespace kelmora {
namespace {

constexpr double FRAME_MS = 1000.0 / Scheduler::FRAME_RATE;

/// One game of each table class; the first few are played against the bots on the device.
constexpr int PRACTISED = 7;
// The order matters: the position in this list decides whether a game is practised or played
// online, so a new game for the bots must go among the first `PRACTISED`.
constexpr std::array GAMES{"buraco",     "cacheta",    "domino",  "chess",  "damas", "trilha",
                           "backgammon", "hearts",     "spades",  "sueca",  "truco", "maumau",
                           "scala40",    "pokertexas", "parchis", "sketch", "bingo"};

double millisecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return 1e3 * static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e6;
}

double residentMegabytes() {
    std::ifstream status("/proc/self/status");
    std::string word;
    // If the word is never found, the stream has failed by the end of the loop, the number stays 0
    // and so does the result.
    while (status >> word && word != "VmRSS:") {
    }
    double kilobytes = 0;
    status >> kilobytes;
    return kilobytes / 1024;
}

/// The cost of the frames by one clock.
struct Tally {
    clockid_t clock;
    // Initialised from `clock`, which must therefore stay declared before it.
    double lapStart = millisecondsOf(clock);
    double worst = 0;
    int late = 0;

    double lap() {
        const double now = millisecondsOf(clock);
        // The end of one lap is the start of the next, so no time between two frames goes
        // uncounted.
        const double spent = now - std::exchange(lapStart, now);
        worst = std::max(worst, spent);
        late += spent > FRAME_MS;
        return spent;
    }
};

/// A frame is all that happens between two paints: the taps, the server's calls, the timers and the painting.
class Walk : public test::TableTest {
public:
    Walk(std::string game, Size screen) : game_(std::move(game)) { stage.setScreen(screen, 160); }

    void TestBody() override {
        launch({.user = "ana"});
        canvas_.emplace();
        while (AppState::splashOnScreen)
            show("splash", Scheduler::FRAME);
        show("grid", 1s);
        scrollTo(activeScreen<GameChoiceScreen>().background->child("grid.tiles").child(game_));
        show("grid", 0.5s);
        std::printf("= grid_MB %.1f\n", residentMegabytes());

        // Starts both tallies afresh, with the same clocks. What the splash and the grid cost is
        // left out, and the first lap begins just before the tap on the game.
        wall_ = {wall_.clock};
        cpu_ = {cpu_.clock};
        chooseGame(game_);
        show("rooms", 1.5s);
        // Backgammon, at index 6, is the last one practised, and hearts, at index 7, the first one
        // played online. A name that is not in the list counts as 17 and ends in the exception of
        // `playOnline`.
        if (std::ranges::find(GAMES, game_) - GAMES.begin() < PRACTISED)
            practise();
        else
            playOnline();
        show("deal", game_ == "buraco" ? 20s : 8s); // Buraco first waits for the length of the match to be chosen
        std::printf("= worst_ms %.1f\n= late %d\n= cpu_worst_ms %.1f\n= cpu_late %d\n= table_MB %.1f\n", wall_.worst,
                    wall_.late, cpu_.worst, cpu_.late, residentMegabytes());
        shot("walk-" + game_);
    }

private:
    using Ids = std::vector<std::string>;

    // Runs the app for `span` one frame at a time. Each step advances the time, paints and closes
    // a lap on both clocks, so whatever was called since the last paint is charged to the first
    // frame shown here.
    void show(const char* phase, Seconds span) {
        for (int frame = 0; frame < std::lround(span / Scheduler::FRAME); ++frame) {
            wait(Scheduler::FRAME);
            canvas_->repaint();
            const double wall = wall_.lap();
            const double cpu = cpu_.lap();
            // Both clocks have to pass half a frame. A frame that merely waited for the processor
            // has little CPU time and is not printed.
            if (std::min(wall, cpu) > FRAME_MS / 2)
                std::printf("%-7s frame %3d: %6.1f ms, %6.1f ms of CPU\n", phase, frame, wall, cpu);
        }
    }

    void awaitTable() {
        show("banner", 1.9s);
        show("table", 1.6s);
    }

    void practise() {
        showAllRooms();
        show("rooms", 0.5s);
        tap("TREINO");
        awaitTable();
        chooseLevel(BotLevel::Easy);
    }

    // Opens a table as the server would and seats the players. The first seat goes to "ana", the
    // user that `launch` was given, so the order of `seats` decides where the player sits. With no
    // seats, as in bingo, nobody enters.
    void sit(const Ids& seats, const Value& extraArg = {}, const std::string& room = "GALERA") {
        createTable(QXStringUtils::toUpperCase(game_), room, "P1", extraArg);
        awaitTable();
        for (const std::string& seat : seats)
            call("enterPlayer", seat, seat == seats.front() ? "ana" : "player " + seat, "av01");
        show("seats", 1.5s);
    }

    /// Different cards for each seat.
    static Ids hand(int seat, int count, const std::string& suffix = {}) {
        Ids ids;
        // The suit shifts with the seat: card 0 of seat 1 is "p01" and its card 9 is "c10". Up to
        // four seats thus never share a card.
        for (int i = 0; i < count; ++i)
            ids.push_back("opce"[(seat + i) % 4] + std::string(i < 9 ? "0" : "") + std::to_string(i + 1) + suffix);
        return ids;
    }

    // Plays the server's part with the calls that lead to a deal. Each game has its own names,
    // arguments and order of calls, and its own way to name the seats: by compass point or by
    // letter.
    void playOnline() {
        const Ids compass{"SOUTH", "NORTH", "WEST", "EAST"};
        const Ids letters{"A", "C", "E", "G"};
        if (game_ == "hearts" || game_ == "spades") {
            sit(compass);
            call("beginDistribution");
            call("createDeck", 52);
            call("distribute" + QXStringUtils::toNormalCase(game_), hand(0, 13), hand(1, 13), hand(2, 13), hand(3, 13));
        } else if (game_ == "sueca") {
            sit(compass);
            call("beginDistribution");
            call("createDeck", 40);
            for (int seat = 0; seat < 4; ++seat)
                call("distributeSueca", compass[seat], hand(seat, 10));
        } else if (game_ == "truco") {
            sit(compass);
            call("createDeck");
            call("beginDistribution");
            for (int seat = 0; seat < 4; ++seat)
                for (const std::string& id : hand(seat, 3))
                    call("distribute", compass[seat], id);
        } else if (game_ == "maumau") {
            sit(letters, listOf(4));
            call("createDeck", 104);
            call("beginDistribution");
            // Each call carries a single card and also the whole hand it belongs to.
            for (int seat = 0; seat < 4; ++seat)
                for (const Ids ids = hand(seat, 5, "a00"); const std::string& id : ids)
                    call("distributeMauMau", letters[seat], id, 0, ids, "a", false);
        } else if (game_ == "scala40") {
            sit(compass);
            Map hands;
            for (int seat = 0; seat < 4; ++seat)
                hands.putValue(compass[seat], hand(seat, 13, "a05"));
            call("beginDistributionScala40", compass, Map(), false, 101);
            call("distributeCardsScala40", 108, Ids(), hands, "SOUTH", "o03b02", false, "SOUTH", true);
        } else if (game_ == "pokertexas") {
            sit(letters, listOf(0, 4, ""));
            call("beginDistribution2", false);
            call("setDealer", "C", "E", "G", 0);
            call("distributePokerTexas", letters, hand(0, 2, "a"));
        } else if (game_ == "parchis") {
            sit({"A", "B", "C", "D"});
            call("setMyPlayerColor", "P1");
            call("onCreateDice", 0);
        } else if (game_ == "sketch") {
            sit(letters, listOf(6));
            call("setCurrentPlayer", "A");
            call("beginMatch");
        } else if (game_ == "bingo") {
            sit({}, listOf(true, false), "bingo_level_1");
            std::vector<BingoCard> cards(4);
            // Row 1 reads 1, 16, 31, 46, 61 and row 5 reads 5, 20, 35, 50, 65. All four cards are
            // alike.
            for (BingoCard& card : cards)
                for (int row = 1; row <= 5; ++row)
                    card.numbers.push_back({row, row + 15, row + 30, row + 45, row + 60});
            call("setBingoCards", cards);
            call("bingoStarted", 77);
        } else {
            throw std::runtime_error("There is no walk into " + game_);
        }
    }

    std::string game_;
    std::optional<test::Canvas> canvas_;
    Tally wall_{CLOCK_MONOTONIC};
    /// Of all threads, since Qt spreads some painting over several. On a busy machine only this one means much.
    Tally cpu_{CLOCK_PROCESS_CPUTIME_ID};
};

/// Target at 1920x1080: no frame over 50 ms and at most two late ones, from the tap on the game's tile on.
void coldWalk(benchmark::State& state, const char* game) {
    // A new process for each iteration, since nothing may have been drawn before the walk begins.
    for (auto _ : state) {
        QProcess walk;
        // Errors go straight to the parent's own error output, which leaves standard output to the
        // results read below.
        walk.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        walk.start(QCoreApplication::applicationFilePath(),
                   {"--walk", game, QString("%1x%2").arg(state.range(0)).arg(state.range(1))});
        // Waits without a time limit. A crash and an exit code other than 0 both count as a failed
        // walk.
        if (!walk.waitForFinished(-1) || walk.exitStatus() != QProcess::NormalExit || walk.exitCode() != 0)
            return state.SkipWithError("the walk failed");
        // "= late 2" becomes the counter `late` with the value 2. An empty line splits into one
        // empty word, so `words[0]` exists for it too.
        for (const QByteArray& line : walk.readAll().split('\n'))
            if (const auto words = line.split(' '); words[0] == "=")
                state.counters[words[1].toStdString()] = words[2].toDouble();
    }
}

// Runs while the program's statics are initialised, so the benchmarks are known before `main` runs
// them. The names are string literals and outlive the registration.
const bool registered = [] {
    for (const char* game : GAMES)
        benchmark::RegisterBenchmark(("walk/" + std::string(game)).c_str(), coldWalk, game)
            ->Args({1920, 1080})
            ->Args({1137, 640})
            ->Iterations(1)
            ->Unit(benchmark::kSecond);
    return true;
}();

} // namespace

void walkInto(const std::string& game, const std::string& size) {
    // `stod` stops at the "x", so "1920x1080" gives 1920 first and then 1080 from the rest.
    Walk(game, {std::stod(size), std::stod(size.substr(size.find('x') + 1))}).TestBody();
    // Nothing in `main` catches this, so the process ends abnormally and the parent reports a
    // failed walk.
    if (const auto errors = test::takeErrors(); !errors.empty())
        throw std::runtime_error(errors.front());
}

} // namespace kelmora
