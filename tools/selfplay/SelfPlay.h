#pragma once

#include "HeadlessTable.h"

#include <memory>

/// Plays whole practice games with no window, a random legal player in the user's seat.
namespace kelmora::selfplay {

struct Options {
    /// As in the configuration's "offline_games".
    std::string game;
    BotLevel level = BotLevel::Hard;
    int games = 100;
    /// Of the first game; each later game takes the next one.
    std::uint64_t seed = 1;
};

struct Report {
    int games = 0;
    int finished = 0;
    int stalls = 0;
    int violations = 0;
    int botWins = 0;
    std::vector<Seconds> decisionTimes;
    /// A line for each stall and violation, with the seed that shows it again.
    std::vector<std::string> problems;

    /// The time within which that share of the bots' decisions, 0 to 1, was made.
    Seconds decisionTime(double share) const;
    std::string toJson() const;
};

/// Throws `std::invalid_argument` for an unknown game.
Report run(const Options& options);

/// Moves the virtual clock to the next pending step and runs it; false when nothing is pending.
bool runNextStep();

using TableFactory = std::function<std::unique_ptr<HeadlessTable>(GameSetup)>;
/// Takes the words after the command's name and returns the exit status.
using Command = std::function<int(const std::vector<std::string>&)>;

/// A constant of this type in a game's file makes the game, or a further command of the program, known by name.
struct Registration {
    Registration(const std::string& game, TableFactory createTable);
    Registration(const std::string& name, Command command);
};

/// The whole program; `words` are its arguments.
int runCommandLine(const std::vector<std::string>& words);

} // namespace kelmora::selfplay
