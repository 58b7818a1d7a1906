/*
 * Puts the coin popups on the stage. The coins-won popup replaces itself when the device turns,
 * while the other two hand over a builder that can run again. Their analytics are therefore sent
 * before the builder, not in it.
 */
#include "mobile/graphics/bonus/CoinPopups.h"

#include "mobile/graphics/bonus/AncorageBonus.h"
#include "mobile/graphics/bonus/DailyBonusPopUp.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

void CoinPopups::showCoinsWon(int coins, Callback<> onDismissed) {
    const auto popup = makeClip("GotCoin");
    popup->gotoAndStop(Layout::isLandscape() ? "landscape" : "portrait");
    popup->text("you_win_text").setText(tr("youWonCoins", coins));
    popup->text("congrats").setText(tr("congratulations"));
    // Captured by reference: a shared pointer inside the popup's own callbacks would keep it
    // alive. The active screen is looked up after onDismissed, which may have changed it.
    const auto takeAway = [&clip = *popup, onDismissed] {
        clip.removeFromParent();
        onDismissed();
        if (Screen& active = ScreenStack::getActiveScreen(); active.background)
            active.updateCoins();
    };
    // A turn is no dismissal, so onDismissed is passed on to the new popup and not run.
    const auto showAgain = [&clip = *popup, coins, onDismissed] {
        clip.removeFromParent();
        showCoinsWon(coins, onDismissed);
    };
    StageBands::show(*popup, Band::Question).onBack(popup->own(takeAway)).onTurn(popup->own(showAgain));
    // Listening only now spares the whole popup the dimming of a pressed button.
    popup->onTap(popup->own(takeAway));
}

void CoinPopups::showDailyBonus(int value, int streak, const std::vector<int>& next, bool haveNewBonus) {
    DailyBonusPopUp::announce(streak, haveNewBonus);
    // Copies its captures, `next` included, because the builder may run after this call has
    // returned.
    StageBands::showRebuilt([=] {
        const auto popup = make<DailyBonusPopUp>();
        popup->init(value, streak, next, haveNewBonus);
        return popup;
    });
}

void CoinPopups::showAncorageBonus(const std::string& gameType, double bonus, const std::string& tableType) {
    const std::string offer = tr("ancorageBonusDesc");
    // The message text doubles as a switch: an empty one or "NO HAVS" turns the offer off.
    if (Register::getInstance().getValue("playedHighTable").toBool() || offer.empty() || offer == "NO HAVS")
        return;
    AncorageBonus::announce();
    // The instant is taken once, outside the builder, so a rebuilt popup does not start the wait
    // anew.
    StageBands::showRebuilt([=, earliest = Dialogs::onceNoticed()] {
        const auto popup = make<AncorageBonus>();
        popup->init(gameType, bonus, tableType);
        // It leads on to a table that costs coins.
        Dialogs::ignoreBefore(earliest, popup->child("box.ok"));
        return popup;
    });
}

} // namespace kelmora
