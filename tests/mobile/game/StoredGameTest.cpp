/*
 * Checks that a stored game can be read from lists of several lengths and that it is saved as the
 * full list. Shorter lists are cut from one complete record, so each length shows which trailing
 * fields may be absent and what stands in for them. The saved record goes through the register and
 * back.
 */
#include "mobile/game/StoredGame.h"

#include "mobile/utils/Register.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

TEST(StoredGame, ReadsTheListsOfEveryAgeAndWritesTheWholeOne) {
    const auto whole = listOf("seed", "P2", 1, 14, "TORNEIO", "DOMINO", 1.7e12, "ana", "2");
    const auto upTo = [&](std::size_t length) { return Value::List(whole.begin(), whole.begin() + length); };
    for (const Value& unusable : {Value(), Value("text"), Value(upTo(5))})
        EXPECT_FALSE(StoredGame::fromList(unusable)) << unusable;
    // Six entries reach just as far as the game type. Start time, alias and tournament follow in
    // that order, and a missing one reads as 0, an empty text or no value.
    for (const std::size_t length : {6, 8, 9}) {
        const auto game = StoredGame::fromList(upTo(length));
        ASSERT_TRUE(game) << length;
        EXPECT_EQ(game->gameType, "DOMINO");
        EXPECT_EQ(game->startTime, length > 6 ? 1'700'000'000'000 : 0);
        EXPECT_EQ(game->alias, length > 7 ? "ana" : "");
        EXPECT_EQ(game->tournament.value_or("none"), length > 8 ? "2" : "none");
    }

    StoredGame::fromList(whole)->save();
    EXPECT_EQ(Register::getInstance().getValue("lastGameData"), Value(whole));
    EXPECT_EQ(StoredGame::read()->seat, 1);
    StoredGame::clear();
    EXPECT_FALSE(StoredGame::read());
}

} // namespace
} // namespace kelmora
