#pragma once

#include "platform/time/Duration.h"

#include <functional>
#include <string>

namespace kelmora {

class RandomSource;

struct PlayerIdentity {
    std::string nick;
    std::string avatar;
};

/// All that a local engine takes from outside its table, so that it also runs with no app around it. Its delays run
/// on the scheduler, which is virtual until a window binds it to the real clock.
struct EngineContext {
    RandomSource& random;
    PlayerIdentity user;
    /// The bot with that index in the roster, 0 to 8.
    std::function<PlayerIdentity(int index)> bot;
    /// The text of a message key, with `argument` in place of "{0}".
    std::function<std::string(const std::string& key, const std::string& argument)> text;
    /// Lines for the server's log.
    std::function<void(const std::string& line)> log;
    std::function<void(const std::string& line)> logError;
    /// Switches in the settings store, which outlive the table.
    std::function<bool(const std::string& key)> hasFlag;
    std::function<void(const std::string& key)> setFlag;
    /// A clock that also runs inside a step, while the scheduler's stands still: for the time limits of searches.
    std::function<Seconds()> stopwatch;
    /// Told how long each decision of a bot took. May be empty.
    std::function<void(Seconds)> onDecision;
};

/// The running app's: its user, bundles, settings store, server log and random source.
EngineContext appEngineContext();

} // namespace kelmora
