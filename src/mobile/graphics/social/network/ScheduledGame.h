#pragma once

#include <optional>
#include <string>
#include <vector>

namespace kelmora {

/// A game that the player schedules with friends, as typed into the form.
struct ScheduledGame {
    std::string gameType;
    std::string roomType;
    std::string name;
    std::string description;
    /// Day/month/year.
    std::string date;
    /// Hours:minutes.
    std::string start;
    std::string end;
    std::vector<std::string> guests;

    /// The signed request that has the site create the event; none when the date lacks a part. It holds the access
    /// token, so it must not be logged.
    std::optional<std::string> requestUrl() const;
};

} // namespace kelmora
