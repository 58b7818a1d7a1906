/*
 * Turns the server's room and ranking texts into records, and finds a room's player count in the
 * map of counts. Room ids are matched against fixed tables here, and bingo lounges are told apart
 * by their place in the offline bingo list. Nothing is kept between calls.
 */
#include "mobile/graphics/lobby/RoomList.h"

#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

// Ids are matched exactly, capitals included. A room without a row here is dropped by
// parseRoomList.
constexpr std::pair<std::string_view, std::string_view> LOOKS[] = {
    {"TREINO", "treino"},           {"GALERA", "galera"},        {"RALE", "galera"},     {"RANKEADA", "rankeada"},
    {"RANKEADAPRO", "rankeadapro"}, {"ABONADOS", "rankeadapro"}, {"TORNEIO", "torneio"}, {"LEVEL_1", "level_1"},
    {"LEVEL_2", "level_2"},         {"LEVEL_3", "level_3"},
};

/// The price of a bingo card by the lounge's place in the list, where the server names none.
constexpr const char* CARD_PRICES[] = {"10", "500", "2000"};

int playersInTournaments(const Map& counts, const std::string& gameType) {
    const std::string stem = "torneio_" + gameType + "_Level";
    std::int64_t sum = 0;
    bool complete = true;
    // The sum counts only if all four levels were sent; otherwise level 1 stands alone. Counts of
    // 5, 10, 0 and 2 give 17, but without level 50 the result is 10.
    for (const char* level : {"0", "1", "30", "50"}) {
        complete = complete && counts.hasValue(stem + level);
        sum += counts.getValue(stem + level).toInt();
    }
    return complete && sum > 0 ? static_cast<int>(sum) : counts.getValue(stem + "1").toInt();
}

} // namespace

std::vector<RoomEntry> parseRoomList(const std::vector<std::string>& entries) {
    std::vector<RoomEntry> rooms;
    for (std::size_t index = 0; index < entries.size(); ++index) {
        const auto fields = QXStringUtils::split(entries[index], ":");
        const auto known = std::ranges::find(LOOKS, fields[0], [](const auto& look) { return look.first; });
        if (known == std::end(LOOKS))
            continue;
        RoomEntry room{fields[0], std::string(known->second), {}};
        // A price in the entry wins: "LEVEL_2:700" gives 700. A bare "LEVEL_2" in second place
        // gives 500. The index also counts skipped and other rooms, and from the fourth place on
        // the price stays empty.
        if (loungeNumber(room.id) && fields.size() > 1)
            room.argument = fields[1];
        else if (loungeNumber(room.id) && index < std::size(CARD_PRICES))
            room.argument = CARD_PRICES[index];
        rooms.push_back(std::move(room));
    }
    return rooms;
}

// The order of the bingo list matters beyond display, because loungeNumber derives its numbers
// from it.
std::vector<std::string> offlineRoomList(const std::string& gameType) {
    if (gameType == "bingo")
        return {"LEVEL_1", "LEVEL_2", "LEVEL_3"};
    return {"TREINO", "RANKEADAPRO", "TORNEIO", "GALERA", "RANKEADA"};
}

std::optional<int> loungeNumber(const std::string& roomId) {
    const std::string name = QXStringUtils::toUpperCase(roomId);
    const auto lounges = offlineRoomList("bingo");
    // "bingo_level_2" becomes "BINGO_LEVEL_2", matches the entry at index 1 and gives 2.
    const auto found =
        std::ranges::find_if(lounges, [&](const auto& lounge) { return name == lounge || name == "BINGO_" + lounge; });
    return found == lounges.end() ? std::nullopt : std::optional(static_cast<int>(found - lounges.begin()) + 1);
}

int playersInRoom(const Map& counts, const std::string& roomId, const std::string& gameType) {
    if (roomId == "TORNEIO")
        return playersInTournaments(counts, gameType);
    const std::string room = QXStringUtils::toLowerCase(roomId);
    // Expects the id as listed, since the prefix is added here: "LEVEL_2" reads "bingo_level_2",
    // and "GALERA" in pifpaf reads "galera_pifpaf".
    return counts.getValue(loungeNumber(roomId) ? "bingo_" + room : room + "_" + gameType).toInt();
}

std::optional<RankingLine> RankingLine::parse(const std::string& text) {
    const auto fields = QXStringUtils::split(text, ":");
    // Fields after the third are ignored.
    if (fields.size() < 3)
        return std::nullopt;
    return RankingLine{fields[0], fields[1], fields[2]};
}

std::vector<RankingLine> RankingLine::parseAll(const std::vector<std::string>& texts) {
    std::vector<RankingLine> lines;
    for (const std::string& text : texts) {
        if (auto line = parse(text))
            lines.push_back(std::move(*line));
    }
    return lines;
}

} // namespace kelmora
