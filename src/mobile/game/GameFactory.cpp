/*
 * Keeps one maker function per game type and uses it to build tables on request. registerTable()
 * has to run for a type before createScreen() can build it. The table built last is remembered
 * only weakly, so the caller owns it.
 */
#include "mobile/game/GameFactory.h"

#include "mobile/game/GameType.h"
#include "platform/core/Log.h"

namespace kelmora {
namespace {

constexpr std::string_view PRACTICE_ROOM = "TREINO";

// The transparent comparison lets hasTable() search with a string_view without building a string.
std::map<std::string, GameFactory::Maker, std::less<>> makers;
std::weak_ptr<GameScreen> lastBuilt;

} // namespace

void GameFactory::registerTable(std::initializer_list<std::string_view> gameTypes, const Maker& maker) {
    for (const std::string_view gameType : gameTypes) {
        // A second registration for the same type replaces the first.
        makers[std::string(gameType)] = maker;
    }
}

bool GameFactory::hasTable(std::string_view gameType) {
    return makers.contains(gameType);
}

std::shared_ptr<GameScreen> GameFactory::createScreen(const std::string& gameType, const std::string& playerId,
                                                      const std::string& roomType, const Value& extraArg) {
    // Sent before the lookup, so listeners hear of types without a table too.
    aboutToCreate.emit(gameType);
    // Forgets the former table first, so an unknown type leaves no current game.
    lastBuilt.reset();
    const auto maker = makers.find(gameType);
    if (maker == makers.end()) {
        logging::warning("No table is entered for the game " + gameType);
        return nullptr;
    }
    const bool autoBot = roomType == PRACTICE_ROOM && gameType != GameType::SKETCH;
    auto table = maker->second({gameType, roomType, playerId, extraArg, autoBot});
    lastBuilt = table;
    return table;
}

std::shared_ptr<GameScreen> GameFactory::currentGame() {
    return lastBuilt.lock();
}

void GameFactory::forgetGame(const GameScreen& table) {
    // An old table may close after its successor was built, and must not clear that one.
    if (currentGame().get() == &table) {
        lastBuilt.reset();
    }
}

} // namespace kelmora
