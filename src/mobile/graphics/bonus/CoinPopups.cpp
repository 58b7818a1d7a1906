#include "mobile/graphics/bonus/CoinPopups.h"

#include "mobile/graphics/bonus/AncorageBonus.h"
#include "mobile/graphics/bonus/DailyBonusPopUp.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/Splash.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

namespace kelmora {

void CoinPopups::showCoinsWon(int coins, Callback<> onDismissed) {
    const auto popup = makeClip("GotCoin");
    popup->gotoAndStop(Layout::isLandscape() || ScreenStack::isTableActive() ? "landscape" : "portrait");
    popup->text("you_win_text").setText(tr("youWonCoins", coins));
    popup->text("congrats").setText(tr("congratulations") + "!");
    Layout::showOnStage(*popup);
    // Listening only now spares the whole popup the dimming of a pressed button.
    popup->onTap(popup->own([&clip = *popup, onDismissed] {
        clip.removeFromParent();
        onDismissed();
        if (Screen& active = ScreenStack::getActiveScreen(); active.background)
            active.updateCoins();
    }));
}

void CoinPopups::showDailyBonus(int value, int streak, const std::vector<int>& next, bool haveNewBonus) {
    const auto popup = make<DailyBonusPopUp>();
    popup->init(value, streak, next, haveNewBonus);
    Layout::showOnStage(*popup);
    // It waits right behind the splash, and so in front of the screens that were put under that.
    if (const Clip* splash = Splash::getInstance().clip(); splash && AppState::splashOnScreen)
        Layout::stage().setChildIndex(*popup, Layout::stage().childIndex(*splash));
}

void CoinPopups::showAncorageBonus(const std::string& gameType, double bonus, const std::string& tableType) {
    const std::string offer = tr("ancorageBonusDesc");
    if (Register::getInstance().getValue("playedHighTable").toBool() || offer.empty() || offer == "NO HAVS")
        return;
    const auto popup = make<AncorageBonus>();
    popup->init(gameType, bonus, tableType);
    Layout::showOnStage(*popup);
}

} // namespace kelmora
