#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

/// A room as the room choice screen lists it.
struct RoomEntry {
    std::string id;
    /// The label of its icon and colour.
    std::string look;
    /// The price of a bingo card; empty for other rooms.
    std::string argument;
};

/// Reads entries such as "GALERA" and "LEVEL_2:500". A room that this client does not know is left out.
std::vector<RoomEntry> parseRoomList(const std::vector<std::string>& entries);

/// What is listed while there is no server to ask.
std::vector<std::string> offlineRoomList(const std::string& gameType);

/// 1 to 3 for a bingo lounge, which is "LEVEL_2" in the list and "bingo_level_2" once chosen.
std::optional<int> loungeNumber(const std::string& roomId);

int playersInRoom(const Map& counts, const std::string& roomId, const std::string& gameType);

/// A line of a ranking, sent as "position:nick:points".
struct RankingLine {
    std::string position;
    std::string nick;
    std::string points;

    /// None when a field is missing.
    static std::optional<RankingLine> parse(const std::string& text);
    /// The complete lines of a list.
    static std::vector<RankingLine> parseAll(const std::vector<std::string>& texts);
};

} // namespace kelmora
