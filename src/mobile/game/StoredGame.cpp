#include "mobile/game/StoredGame.h"

#include "mobile/utils/Register.h"

namespace kelmora {
namespace {

constexpr const char* KEY = "lastGameData";
constexpr std::size_t SHORTEST = 6;
constexpr std::size_t WHOLE = 9;

} // namespace

std::optional<StoredGame> StoredGame::read() {
    return fromList(Register::getInstance().getValue(KEY));
}

std::optional<StoredGame> StoredGame::fromList(const Value& list) {
    if (!list.isList() || list.size() < SHORTEST)
        return std::nullopt;
    Value::List items = list.asList();
    items.resize(WHOLE);
    return StoredGame{items[0].to<std::string>(),
                      items[1].to<std::string>(),
                      items[2].toInt(),
                      items[3].toInt(),
                      items[4].to<std::string>(),
                      items[5].to<std::string>(),
                      items[6].to<std::int64_t>(),
                      items[7].to<std::string>(),
                      items[8].to<std::optional<std::string>>()};
}

void StoredGame::save() const {
    Register::getInstance().saveValue(
        KEY, listOf(seed, playerId, seat, table, roomType, gameType, startTime, alias, tournament));
}

void StoredGame::clear() {
    Register::getInstance().saveValue(KEY, {});
}

} // namespace kelmora
