/*
 * Stands in for the real table: it records the engine's calls, answers the level dialog and passes
 * requests on with a short delay on the virtual clock. Callbacks are queued, never run inside the
 * call that makes them, so the engine finishes its own work first. Logged errors and failed checks
 * gather as violations, while `endGame`, `iWon` and `iLost` settle how the game ended.
 */
#include "HeadlessTable.h"

#include <algorithm>
#include <ctime>

namespace kelmora::selfplay {
namespace {

constexpr Seconds REQUEST_DELAY = 0.01s;

/// Other work on the machine does not count.
Seconds threadCpuTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

} // namespace

HeadlessTable::HeadlessTable(GameSetup setup)
    : level_(setup.level), engineRandom_(setup.seed), userRandom_(~setup.seed) {}

EngineContext HeadlessTable::context() {
    // The callbacks hold `this`, so the table must outlive the engine's use of them and must not
    // be moved.
    return {
        .random = engineRandom_,
        .user = {"user", "av01"},
        .bot =
            [](int index) {
                return PlayerIdentity{"bot-" + std::to_string(index), "avBot" + std::to_string(index)};
            },
        .text = [](const std::string& key,
                   const std::string& argument) { return argument.empty() ? key : key + " " + argument; },
        .log = [](const std::string&) {},
        .logError = [this](const std::string& line) { require(false, line); },
        .hasFlag = [this](const std::string& key) { return flags.contains(key); },
        .setFlag = [this](const std::string& key) { flags.insert(key); },
        .stopwatch = threadCpuTime,
        .onDecision = [this](Seconds time) { decisionTimes_.push_back(time); },
    };
}

void HeadlessTable::start() {
    engine().invoke("onBeginConfirmation");
}

void HeadlessTable::send(std::string name, Args args) {
    // The name and arguments move into the callback, since the caller's are gone when it runs.
    // Requests sent together share a deadline, so they must run in the order sent: a selection has
    // to reach the engine before its play.
    after(REQUEST_DELAY, own([this, name = std::move(name), args = std::move(args)] { engine().invoke(name, args); }));
}

void HeadlessTable::require(bool holds, std::string_view what) {
    if (!holds)
        violations_.emplace_back(what);
}

void HeadlessTable::record(std::string name, Args args) {
    calls_.push_back({std::move(name), std::move(args)});
}

std::vector<std::string> HeadlessTable::takeCalls() {
    std::vector<std::string> texts;
    // The exchange empties the record before the texts are built. A call without arguments becomes
    // its bare name, with no brackets.
    for (const Call& call : std::exchange(calls_, {}))
        texts.push_back(call.name + (call.args.empty() ? "" : Value(call.args).debugText()));
    return texts;
}

void HeadlessTable::showLevelDialog(std::function<void(BotLevel)> onChosen) {
    record("showLevelDialog");
    post(own([this, onChosen = std::move(onChosen)] { onChosen(level_); }));
}

void HeadlessTable::appendStep(std::chrono::milliseconds delay, std::function<void()> step) {
    Scheduler& scheduler = Scheduler::getInstance();
    // A step waits for those queued before it. With the clock at 10 s and the timeline's end at 12
    // s, a delay of 4 s gives 16 s; had the timeline ended at 7 s, it would give 14 s.
    timelineEnd_ = std::max(timelineEnd_, scheduler.now()) + delay;
    scheduler.at(timelineEnd_, own(std::move(step)));
}

void HeadlessTable::enterPlayer(const std::string& position, const std::string& nick, const std::string& avatar) {
    record("enterPlayer", {position, nick, avatar});
}

void HeadlessTable::setCurrentPlayer(const std::string& position) {
    record("setCurrentPlayer", {position});
}

void HeadlessTable::drawBotsButton() {
    record("drawBotsButton");
}

void HeadlessTable::hideBotsButton() {
    record("hideBotsButton");
}

void HeadlessTable::errorMessage(const std::string& text) {
    record("errorMessage", {text});
}

void HeadlessTable::userMessage(const std::string& nick, const std::string& text, const std::string& position) {
    record("userMessage", {nick, text, position});
}

void HeadlessTable::endGame(const Value& gameInfo) {
    record("endGame", {gameInfo});
    finished_ = true;
}

void HeadlessTable::iWon() {
    record("iWon");
    result_ = Result::Won;
}

void HeadlessTable::iLost() {
    record("iLost");
    // A draw also arrives here as a loss, so one that was already recorded stays.
    if (result_ != Result::Draw)
        result_ = Result::Lost;
}

} // namespace kelmora::selfplay
