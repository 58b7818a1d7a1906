/*
 * Shows today's login bonus, the cells of the streak and, if there is a new bonus, a button for a
 * second offer. The static announce sends the reports, and init fills and wires each popup that is
 * built. The OK button may first turn the popup to a promotion page. Closing takes it off the
 * stage and refreshes the active screen's coins.
 */
#include "mobile/graphics/bonus/DailyBonusPopUp.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/bonus/Rewards.h"
#include "mobile/graphics/bonus/SecondOffer.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr int DAYS = 5;
/// From a layout's frame to that of its Bingo page.
constexpr int PROMOTION_FRAME_OFFSET = 2;
constexpr const char* PROMOTION_TAKEN_KEY = "noMoreBonus1";

} // namespace

void DailyBonusPopUp::setUp() {
    latest_ = ref(*this);
}

void DailyBonusPopUp::announce(int streak, bool haveNewBonus) {
    if (streak >= DAYS)
        ExtensionManager::getInstance().getAchievementsExtension().unlockAchievement(MobileAchievement::LOGIN_STREAK);
    trackOffer(DAILY_BONUS_CATEGORY, "SHOW", " LOGOU " + std::to_string(streak) + " DIAS SEGUIDOS.", streak);
    if (haveNewBonus)
        SecondOffer::present().reportShown();
}

void DailyBonusPopUp::init(int bonus, int streak, const std::vector<int>& bonusValues, bool haveNewBonus) {
    gotoAndStop(Layout::orientationFrame());
    text("bonus").setText(QXStringUtils::formatInt(bonus));

    if (haveNewBonus) {
        const SecondOffer& offer = SecondOffer::present();
        text("btns.moreTxt").setText(tr(offer.label));
        // The offer lives in a constant table, so the button may keep a reference to it.
        child("btns.more").onTap(own([this, &offer] { offer.take(own(&DailyBonusPopUp::close)); }));
    } else {
        child("btns").gotoAndStop(2);
    }
    child("btns.ok").onTap(own(&DailyBonusPopUp::onOk));
    child("close").onTap(own(&DailyBonusPopUp::close));
    child("bg").onTap(own(&DailyBonusPopUp::close));
    showDays(streak, bonusValues);
}

void DailyBonusPopUp::showDays(int streak, const std::vector<int>& bonusValues) {
    // A longer streak stays on the last cell: 8 days give today = 5, with days 1 to 4 ticked.
    const int today = std::min(streak, DAYS);
    for (int day = 1; day <= DAYS; ++day) {
        const Clip& cell = child("days.day" + std::to_string(day));
        cell.text("day").setText(std::to_string(day) + "º " + tr("day"));
        // The list may be shorter than the row of cells; a cell without a value keeps the text it
        // has.
        if (day <= std::ssize(bonusValues))
            cell.text("value").setText(QXStringUtils::formatInt(bonusValues[day - 1]));
        cell.child("lastDay").setVisible(day == DAYS);
        cell.child("coin").gotoAndStop(day);
        cell.child("ok").setVisible(day < today);
        cell.child("bg").gotoAndStop(day == today ? 2 : 1);
        // With a streak of 3, day 3 shows frame 1 of this label, day 4 shows frame 2, and the
        // other days show none.
        cell.child("today").setVisible(day == today || day == today + 1);
        cell.child("today").gotoAndStop(day == today ? 1 : 2);
    }
}

void DailyBonusPopUp::onOk() {
    if (Register::getInstance().getValue(PROMOTION_TAKEN_KEY).toBool() ||
        ResourceBundle::getUserPreferredLocale() != ResourceBundle::BASE_LOCALE)
        return close();
    // Counted from the current frame, so that the promotion page matches the layout already
    // chosen.
    gotoAndStop(currentFrame() + PROMOTION_FRAME_OFFSET);
    child("niceBtn").onTap(own(&DailyBonusPopUp::close));
    child("downloadBtn").onTap(own([this] {
        RateUtils::goToMarketOrStore("bingo");
        // Only this button sets the mark; after niceBtn the page can come up again another day.
        Register::getInstance().setValue(PROMOTION_TAKEN_KEY, "true");
        close();
    }));
}

void DailyBonusPopUp::close() {
    // A newer popup may have taken latest_ over, and closing the older one must not clear it.
    if (dailyBonusMC().get() == this)
        latest_.reset();
    removeFromParent();
    Screen::getActiveScreen().updateCoins();
}

} // namespace kelmora
