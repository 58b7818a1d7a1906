/*
 * Shows the player's coins and passes news of them on. `refreshBalance` and `updateCoins` both end
 * in `onGotUserCoins`, which compares the value with the cache, reports a change, keeps the high
 * score and then draws. `score` is the number on display; `countTo` runs it towards a new balance,
 * and `showFinal` ends any count and settles number and style.
 */
#include "mobile/graphics/component/UserCredit.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/Retranslation.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "platform/art/SymbolClass.h"

#include <utility>

namespace kelmora {
namespace {

const SymbolClass<UserCredit> userCredit{"UserCredit"};

constexpr int NO_BALANCE = CoinsManager::NO_BALANCE;
constexpr Seconds COUNT_TIME = 2s;
constexpr Seconds FIRST_COUNT_TIME = 0.3s;
/// From here on the number is drawn smaller, the more so the longer it is.
constexpr int LARGE_BALANCE = 100000;
constexpr int LARGE_BALANCE_LENGTH = 7;

void offerLogin() {
    if (!ScreenStack::isTableActive() && !AppState::offlineMode && QXMEUser::isNotLogged())
        ScreenStack::getActiveScreen().addScreen(Areas::get().loginScreen());
}

// Kept per alias and only ever raised.
void recordHighScore(int balance) {
    const std::string key = "highscore_" + QXMEUser::currentAlias();
    if (balance > Register::getInstance().getValue(key).toInt())
        Register::getInstance().saveValue(key, balance);
}

} // namespace

void UserCredit::setUp() {
    onTap(own(&offerLogin));
    retranslated.connect(own(&UserCredit::showScore));
    defaultText_ = text("value").style();
    coinTfY_ = text("value").y();
    showFinal(userCoinsCache);
}

void UserCredit::refreshBalance() {
    // Hidden or logged out, the display asks for nothing and runs the cached value through the
    // same path, where it cannot count as a change.
    if (!QXMEUser::isNotLogged() && visible())
        CoinsManager::getCoins(own(&UserCredit::onGotUserCoins), false);
    else
        onGotUserCoins(userCoinsCache);
}

void UserCredit::updateCoins() {
    if (visible())
        CoinsManager::getCoins(own(&UserCredit::onGotUserCoins), true);
    else
        onGotUserCoins(userCoinsCache);
}

void UserCredit::onGotUserCoins(int value) {
    // Must be worked out before the cache is overwritten below.
    const bool changed = value != NO_BALANCE && value != userCoinsCache;
    if (changed)
        ExtensionManager::getInstance().getLeaderBoardExtension().submitScore(value);
    userCoinsCache = QXMEUser::isNotLogged() ? NO_BALANCE : value;
    // Sent after the cache is set, so listeners that read it find the new state.
    if (changed)
        CoinsManager::balanceChanged.emit();
    if (userCoinsCache == NO_BALANCE)
        return showFinal(NO_BALANCE);

    recordHighScore(value);
    if (value == score)
        return;
    // Counting is for a change that can be seen; otherwise the number is set at once.
    if (changed && visible() && parent())
        countTo(value);
    else
        showFinal(value);
}

// Starts from the number on display, so a count that is cut short goes on from where it stood. The
// first one takes 0.3 seconds, later ones 2.
void UserCredit::countTo(int value) {
    counting_.stop();
    const auto step = [this](double reached) {
        score = reached;
        showScore();
    };
    counting_ = tween(std::exchange(firstLoad, false) ? FIRST_COUNT_TIME : COUNT_TIME)
                    .value(score, value, own(step))
                    .ease(Ease::Linear)
                    .onEnd(own([this, value] { showFinal(value); }));
}

void UserCredit::showScore() {
    text("value").setText(score == NO_BALANCE ? "-" : QXStringUtils::formatInt(score));
}

void UserCredit::showFinal(int value) {
    counting_.stop();
    score = value;
    showScore();
    TextField& field = text("value");
    // Style and height go back to their defaults first, since an earlier large balance may have
    // altered them.
    field.setStyle(defaultText_);
    field.setY(coinTfY_);
    if (value < LARGE_BALANCE)
        return;
    // Counts the characters of the formatted text beyond seven. Nine characters give 2: the font
    // size is 33 - 6 = 27, and the field sits 4 + 4 = 8 lower.
    const int extra = static_cast<int>(QXStringUtils::length(field.text())) - LARGE_BALANCE_LENGTH;
    field.setFontSize(33 - 3 * extra);
    field.setY(coinTfY_ + 4 + 2 * extra);
}

} // namespace kelmora
