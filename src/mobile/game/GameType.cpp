#include "mobile/game/GameType.h"

#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

using QXStringUtils::toLowerCase;
using QXStringUtils::toUpperCase;

enum Trait : unsigned { MultiSize = 1, FreeForAll = 2, FewerPointsWin = 4, BuracoFamily = 8, Achievements = 16 };

struct Rules {
    std::string_view id;
    int chairs = 4;
    unsigned traits = 0;
};

constexpr std::array<Rules, 29> RULES{{
    {GameType::TRUCO, 4, Achievements},
    {GameType::BURACO, 4, BuracoFamily | Achievements},
    {GameType::TRANCA, 4, BuracoFamily},
    {GameType::BURACOFECHADOSEMTRINCA, 4, BuracoFamily},
    {GameType::KELBURACO, 4, BuracoFamily},
    {GameType::BURACOJUSTIFICADOMANO, 2, FreeForAll | BuracoFamily},
    {GameType::BURACOMANO, 2, FreeForAll | BuracoFamily},
    {GameType::DOMINO, 4, 0},
    {GameType::DOMINOMANO, 2, FreeForAll},
    {GameType::SKETCH, 4, MultiSize | FreeForAll | Achievements},
    {GameType::TRUCOMINEIRO, 4, 0},
    {GameType::CHESS, 2, FreeForAll},
    {GameType::DAMAS, 2, FreeForAll | Achievements},
    {GameType::MAUMAU, 4, MultiSize},
    {GameType::SUECA, 4, 0},
    {GameType::POKERTEXAS, 4, MultiSize | Achievements},
    {GameType::CACHETA, 4, FreeForAll},
    {GameType::POKER, 4, MultiSize},
    {GameType::SPADES, 4, 0},
    {GameType::HEARTS, 4, FewerPointsWin},
    {GameType::TRILHA, 2, 0},
    {GameType::PARCHIS, 4, 0},
    {GameType::BINGO, 4, 0},
    {GameType::PIFPAF, 2, FreeForAll},
    {GameType::KELBURACOMANO, 2, FreeForAll | BuracoFamily},
    {GameType::BURACOFECHADO, 4, BuracoFamily},
    {GameType::BURACOFECHADOSUJO, 4, BuracoFamily},
    {GameType::SCALA40, 4, FreeForAll | FewerPointsWin},
    {GameType::BACKGAMMON, 2, 0},
}};

std::string currentGame;

Rules rulesOf(std::string_view id) {
    const auto found = std::ranges::find(RULES, id, &Rules::id);
    return found == RULES.end() ? Rules() : *found;
}

bool has(std::string_view gameType, Trait trait) {
    return (rulesOf(toUpperCase(gameType)).traits & trait) != 0;
}

} // namespace

constinit const std::array<std::string_view, 29> GameType::ALL = [] {
    std::array<std::string_view, RULES.size()> ids;
    std::ranges::transform(RULES, ids.begin(), &Rules::id);
    return ids;
}();

std::optional<std::string> GameType::getGameType(std::string_view gameName) {
    if (gameName.empty()) {
        return std::nullopt;
    }
    const std::string wanted = toLowerCase(gameName);
    for (const std::string_view id : ALL) {
        if (id == gameName || toLowerCase(getGameName(id)) == wanted) {
            return std::string(id);
        }
    }
    return std::nullopt;
}

std::string GameType::getGameName(std::string_view gameType) {
    return tr(toLowerCase(gameType));
}

std::string GameType::getCurrentGame() {
    return currentGame;
}

void GameType::setCurrentGame(std::string game) {
    currentGame = std::move(game);
}

int GameType::getDefaultNumOfChairs(std::string_view gameType) {
    return rulesOf(toUpperCase(gameType)).chairs;
}

bool GameType::hasMultiSizeTable(std::string_view gameType) {
    return has(gameType, MultiSize);
}

bool GameType::isFreeForAll(std::string_view gameType) {
    return has(gameType, FreeForAll);
}

bool GameType::isLessPointsBetter(std::string_view gameType) {
    return has(gameType, FewerPointsWin);
}

bool GameType::hasAchievements(std::string_view gameType) {
    return has(gameType, Achievements);
}

bool GameType::isBuracoFamily(std::string_view gameType) {
    return (rulesOf(gameType).traits & BuracoFamily) != 0;
}

bool GameType::hasOffline(std::string_view gameType) {
    return Edition::hasOfflineMode(toLowerCase(gameType));
}

} // namespace kelmora
