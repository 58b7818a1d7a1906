/*
 * Answers questions about a game type from one constant table of rules, and holds the name of the
 * game being played. The list of all ids is derived from the same table, so a new row makes a game
 * known to the searches as well. Display names come from the translations and offline support from
 * the edition, not from the table.
 */
#include "mobile/game/GameType.h"

#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

using QXStringUtils::toLowerCase;
using QXStringUtils::toUpperCase;

// Each trait is one bit, so a row can combine them with |: FreeForAll | BuracoFamily is 2 + 8 =
// 10. A new trait needs the next free power of two, 32.
enum Trait : unsigned { MultiSize = 1, FreeForAll = 2, FewerPointsWin = 4, BuracoFamily = 8, Achievements = 16 };

// The default values are also the answer for an unknown id: this colour, four chairs and no
// traits.
struct Rules {
    std::string_view id;
    /// The script that draws the emblems reads it below: run tools/remake after a change.
    unsigned color = 0x1F8A5B;
    int chairs = 4;
    unsigned traits = 0;
};

// Each id should have one row only, since rulesOf() stops at the first match. The order of the
// rows is also the order of GameType::ALL.
constexpr Rules RULES[] = {
    {GameType::TRUCO, 0xD9482B, 4, Achievements},
    {GameType::BURACO, 0x1F9A62, 4, BuracoFamily | Achievements},
    {GameType::TRANCA, 0x2B5FB8, 4, BuracoFamily},
    {GameType::BURACOFECHADOSEMTRINCA, 0x1D6F9E, 4, BuracoFamily},
    {GameType::KELBURACO, 0x7546B8, 4, BuracoFamily},
    {GameType::BURACOJUSTIFICADOMANO, 0x3E7D78, 2, FreeForAll | BuracoFamily},
    {GameType::BURACOMANO, 0x4E9A2F, 2, FreeForAll | BuracoFamily},
    {GameType::DOMINO, 0x1791A8, 4, 0},
    {GameType::DOMINOMANO, 0x3576C4, 2, FreeForAll},
    {GameType::SKETCH, 0xDB5A8C, 4, MultiSize | FreeForAll | Achievements},
    {GameType::TRUCOMINEIRO, 0xB5642A, 4, 0},
    {GameType::CHESS, 0x4A6078, 2, FreeForAll},
    {GameType::DAMAS, 0x9A5A2E, 2, FreeForAll | Achievements},
    {GameType::MAUMAU, 0xB85C0E, 4, MultiSize},
    {GameType::SUECA, 0x2E7D4A, 4, 0},
    {GameType::POKERTEXAS, 0x9E2436, 4, MultiSize | Achievements},
    {GameType::CACHETA, 0xC7365F, 4, FreeForAll},
    {GameType::POKER, 0x37424E, 4, MultiSize},
    {GameType::SPADES, 0x3B479E, 4, 0},
    {GameType::HEARTS, 0xD63A48, 4, FewerPointsWin},
    {GameType::TRILHA, 0x5F8A35, 2, 0},
    {GameType::PARCHIS, 0x2F9BD6, 4, 0},
    {GameType::BINGO, 0x8A3FC4, 4, 0},
    {GameType::PIFPAF, 0x9C6500, 2, FreeForAll},
    {GameType::KELBURACOMANO, 0x9A46A8, 2, FreeForAll | BuracoFamily},
    {GameType::BURACOFECHADO, 0x12858A, 4, BuracoFamily},
    {GameType::BURACOFECHADOSUJO, 0x7D7A2A, 4, BuracoFamily},
    {GameType::SCALA40, 0x179682, 4, FreeForAll | FewerPointsWin},
    {GameType::BACKGAMMON, 0x8A3B2A, 2, 0},
};

// Computed at compile time from the rows, so the list of ids cannot drift from the rules.
constexpr auto IDS = [] {
    std::array<std::string_view, std::size(RULES)> ids;
    std::ranges::transform(RULES, ids.begin(), &Rules::id);
    return ids;
}();

std::string currentGame;

// Compares ids exactly, which is why most callers put theirs into upper case first. It returns a
// copy, so the default for an unknown id needs no storage.
Rules rulesOf(std::string_view id) {
    const auto found = std::ranges::find(RULES, id, &Rules::id);
    return found == std::end(RULES) ? Rules() : *found;
}

bool has(std::string_view gameType, Trait trait) {
    // Keeps only the bit asked for. DAMAS has 2 + 16 = 18: 18 & 16 is 16, so it has achievements,
    // while 18 & 1 is 0, so it has no multi-size table.
    return (rulesOf(toUpperCase(gameType)).traits & trait) != 0;
}

} // namespace

// constinit guarantees that the span is set before any dynamic initialisation, so static objects
// in other sources can already use it. It points into IDS, which lives as long as the program.
constinit const std::span<const std::string_view> GameType::ALL = IDS;

// Accepts an id exactly as written or a display name in any case. The names are those tr() gives,
// so the result for a name depends on the translations in use; with two equal names the earlier
// row wins.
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
    // The translation key is the id in lower case, so each new row needs a text under that key.
    return tr(toLowerCase(gameType));
}

std::string GameType::getCurrentGame() {
    return currentGame;
}

void GameType::setCurrentGame(std::string game) {
    currentGame = std::move(game);
}

unsigned GameType::getColor(std::string_view gameType) {
    return rulesOf(toUpperCase(gameType)).color;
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
