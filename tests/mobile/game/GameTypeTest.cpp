/*
 * Checks how games are looked up by id and by translated name, how the configured game lists are
 * read, and how tables are built from registered builders. The language and the offline list are
 * static settings, so a test sets them before asking GameType. The factory also keeps the current
 * game as shared state, which its test follows through creation, forgetting and a failed creation.
 */
#include "mobile/game/GameType.h"

#include "mobile/game/GameFactory.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

TEST(GameType, EveryGameIsUnlockedAndFoundByItsNameInEveryLanguage) {
    for (const std::string_view locale : ResourceBundle::availableLangs) {
        // The locale is changed first and the bundles reset after it, so that names are then
        // looked up in the new language.
        ResourceBundle::userPreferredLocale = ResourceBundle::currentLocale = locale;
        ResourceBundle::resetBundles();
        for (const std::string_view id : GameType::ALL) {
            EXPECT_EQ(GameType::getGameType(GameType::getGameName(id)), id) << locale;
            for (const char* list : {"unlocked_games", "all_games"})
                EXPECT_THAT(QXStringUtils::split(configValue(list), ","),
                            testing::Contains(QXStringUtils::toLowerCase(id)))
                    << list << locale;
        }
        // In Ludo a six brings a piece out.
        EXPECT_THAT(GameType::getGameName(GameType::PARCHIS), testing::StartsWith("Parch")) << locale;
    }
}

TEST(GameType, LetterCaseMattersOnlyForIdsAndTheBuracoFamily) {
    // A translated name is found in capitals too, accent included, whereas an id must match
    // exactly: "chess" finds nothing. The number of chairs ignores case and falls back to 4 for an
    // unknown game.
    EXPECT_EQ(GameType::getGameType("GAMÃO"), "BACKGAMMON");
    EXPECT_EQ(GameType::getGameType("CHESS"), "CHESS");
    EXPECT_EQ(GameType::getGameType("chess"), std::nullopt);
    EXPECT_EQ(GameType::getDefaultNumOfChairs("damas"), 2);
    EXPECT_EQ(GameType::getDefaultNumOfChairs("nothing"), 4);
    EXPECT_EQ(std::ranges::count_if(GameType::ALL, GameType::isBuracoFamily), 9);
    EXPECT_FALSE(GameType::isBuracoFamily("buraco"));
}

TEST(GameType, OfflineGamesAreWholeUntrimmedEntries) {
    // "dominomano" must not pass for DOMINO, and the blank before "chess" makes that entry differ
    // from CHESS.
    ResourceBundle::offlineGames = "buraco,dominomano, chess";
    EXPECT_TRUE(GameType::hasOffline("BURACO"));
    EXPECT_FALSE(GameType::hasOffline("DOMINO"));
    EXPECT_FALSE(GameType::hasOffline("CHESS"));
}

TEST(GameFactory, BuildsRegisteredTablesAndRemembersTheLast) {
    // The factory never looks inside a table, so any object can stand for one.
    TableSetup seen;
    GameFactory::registerTable({GameType::DAMAS, GameType::SKETCH}, [&seen](const TableSetup& setup) {
        seen = setup;
        const auto standIn = std::make_shared<int>();
        // This shared_ptr owns the int but shows its address as a GameScreen. It may be compared
        // and stored, never dereferenced.
        return std::shared_ptr<GameScreen>(standIn, reinterpret_cast<GameScreen*>(standIn.get()));
    });
    const auto first = GameFactory::createScreen("SKETCH", "7", "TREINO", 6);
    EXPECT_THAT(seen, testing::FieldsAre("SKETCH", "TREINO", "7", 6, false));
    const auto second = GameFactory::createScreen("DAMAS", "7", "TREINO");
    // Without a number of chairs the setup asks for automatic bots. With the 6 above it did not.
    EXPECT_TRUE(seen.autoBot);
    GameFactory::forgetGame(*first);
    // Forgetting a game that is no longer the current one leaves the current one alone.
    EXPECT_TRUE(GameFactory::currentGame() == second);

    // No builder is registered under the lower-case id. The failed attempt returns null and also
    // clears the game remembered before.
    EXPECT_FALSE(GameFactory::createScreen("damas", "7", "TREINO"));
    EXPECT_FALSE(GameFactory::currentGame());
}

} // namespace
} // namespace kelmora
