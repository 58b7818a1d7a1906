/*
 * Keeps the player's progress against the bots in the `Register`: the chosen level, which levels
 * are beaten in each game, and the wins counted towards an invitation. A rewarded win pays the
 * level's prize, marks the level as beaten so that the next one opens, advances the achievements
 * and raises the count. The invitation is due once the count reaches a threshold, which grows by
 * one each time it is postponed.
 */
#include "mobile/graphics/table/PracticeProgress.h"

#include "mobile/extension/CoinsManager.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/GameType.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"

namespace kelmora::PracticeProgress {

namespace {

// Changing one of these keys would leave the values already stored under the old name unread.
constexpr const char* LEVEL = "currentDificulty";
constexpr const char* WINS = "timePlayWithBot";
constexpr const char* WINS_NEEDED = "timeToShowOverlay";
constexpr const char* NO_INVITATIONS = "notShowAgain";
constexpr int FIRST_WINS_NEEDED = 3;
constexpr unsigned TERMINATOR_STEPS = 10;

Register& store() {
    return Register::getInstance();
}

/// For easy and medium.
std::string beatenKey(BotLevel level) {
    // Every level but Easy gets the medium key, so callers must keep Hard out. The key follows the
    // selected game, not the game type passed to `rewardWin`.
    return (level == BotLevel::Easy ? "bot_easy_" : "bot_medium_") +
           QXStringUtils::toLowerCase(Selection::selectedGameType);
}

void payPrize(int prize, const std::string& gameType, const std::string& roomType) {
    const bool hasFinalScreen =
        gameType != GameType::POKERTEXAS && gameType != GameType::SKETCH && gameType != GameType::MAUMAU;
    if (hasFinalScreen)
        // A prize that had to wait for the link is paid after the login has fetched the balance.
        CoinsManager::incrementUserCashWithErrorCallback(
            appOwner().own([] { Screen::getActiveScreen().forceUpdateCoins(); }), {}, {prize, gameType, roomType},
            true);
    else
        CoinsManager::incrementUserCash(userOwner().own([](int coins) { Screen::getActiveScreen().onGotCoins(coins); }),
                                        prize, gameType, roomType);
}

} // namespace

BotLevel currentDificulty() {
    const int stored = store().getValue(LEVEL).toInt();
    // A stored number outside 1 to 3 falls back to Easy, so `toBotLevel` is given only those
    // three.
    return stored >= 1 && stored <= 3 ? toBotLevel(stored) : BotLevel::Easy;
}

void setCurrentDificulty(BotLevel level) {
    store().saveValue(LEVEL, static_cast<int>(level));
}

int prizeOf(BotLevel level) {
    return level == BotLevel::Easy ? 40 : level == BotLevel::Medium ? 50 : 60;
}

bool isOpen(BotLevel level) {
    // Medium needs the flag of a win on Easy, and Hard that of a win on Medium, both for the
    // selected game.
    return level == BotLevel::Easy ||
           store().getValue(beatenKey(level == BotLevel::Medium ? BotLevel::Easy : BotLevel::Medium)).toBool();
}

void rewardWin(const std::string& gameType, const std::string& roomType) {
    const BotLevel level = currentDificulty();
    payPrize(prizeOf(level), gameType, roomType);
    if (level != BotLevel::Hard)
        store().saveValue(beatenKey(level), true);

    AchievementExtension& achievements = ExtensionManager::getInstance().getAchievementsExtension();
    achievements.unlockAchievement(level == BotLevel::Easy     ? MobileAchievement::BOTS_EASY
                                   : level == BotLevel::Medium ? MobileAchievement::BOTS_MEDIUM
                                                               : MobileAchievement::BOTS_HARD);
    achievements.incrementAchievement(MobileAchievement::BOTS_TERMINATOR, 1, TERMINATOR_STEPS);

    const Value wins = store().getValue(WINS);
    // Only the very first win sets the threshold. This must be tested before the count is written
    // below, as the count is never null afterwards.
    if (wins.isNull())
        store().setValue(WINS_NEEDED, FIRST_WINS_NEEDED);
    store().setValue(WINS, wins.toDouble() + 1);
}

std::optional<int> winsForInvitation() {
    const Value wins = store().getValue(WINS);
    if (!store().getValue(NO_INVITATIONS).isNull() || wins.isNull())
        return std::nullopt;
    const Value needed = store().getValue(WINS_NEEDED);
    if (needed.isNull()) {
        // A count without a threshold gets one here, but no invitation in this call; the next call
        // compares the two.
        store().setValue(WINS_NEEDED, FIRST_WINS_NEEDED);
        return std::nullopt;
    }
    return wins.toInt() >= needed.toInt() ? std::optional(wins.toInt()) : std::nullopt;
}

void postponeInvitation() {
    // After a first invitation at 3 wins, the threshold becomes 4 and the count restarts, so four
    // more wins are needed. The count goes to 0 and not to null, or the next win would put the
    // threshold back to 3.
    store().setValue(WINS_NEEDED, store().getValue(WINS_NEEDED).toDouble() + 1);
    store().setValue(WINS, 0);
}

void stopInvitations() {
    // Only the presence of a value counts, as `winsForInvitation` tests for null and not for 1.
    store().saveValueSoon(NO_INVITATIONS, 1);
}

} // namespace kelmora::PracticeProgress
