#include "mobile/graphics/bonus/PayGameDialog.h"

#include "mobile/extension/CoinsManager.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr Color ENOUGH = 0xFFFFFF;
constexpr Color NOT_ENOUGH = 0xFF0000;
/// Leaves room for the coin between the label and the balance.
constexpr const char* COIN_GAP = "       ";
constexpr double COIN_SIZE = 30;

} // namespace

void PayGameDialog::init(Callback<> onConfirm) {
    gotoAndStop(Layout::orientationFrame());
    // The balance is measured, and may come before the dialog is on the stage.
    Layout::scaleObj(*this);
    child("close").onTap(own(&PayGameDialog::close));
    text("bonus").setText(QXStringUtils::formatInt(cost));
    // One that comes up by itself may follow a game, and the cached balance be the one from before it.
    CoinsManager::getCoins(own(&PayGameDialog::showBalance), earliest != Instant{});

    affordable_ = CoinsManager::userCoinsCache >= cost;
    text("bonus").setColor(affordable_ ? ENOUGH : NOT_ENOUGH);
    text("pay").setText(QXStringUtils::toUpperCase(tr(affordable_ ? "play" : "close")));
    if (!affordable_)
        text("desc").setText(tr("youDontHaveMoneyToPlay"));
    child("ok").onTap(own([this, onConfirm] {
        close();
        if (affordable_)
            onConfirm();
    }));
    if (affordable_)
        Dialogs::ignoreBefore(earliest, child("ok"));
}

void PayGameDialog::showBalance(int coins) {
    TextField& line = text("saldo");
    const std::string amount = QXStringUtils::formatInt(coins);
    line.setText(amount);
    const double amountWidth = line.textWidth();
    line.setText(tr("currentCredit"));
    const double labelWidth = line.textWidth();
    line.setText(tr("currentCredit") + COIN_GAP + amount);
    const Point centre = line.bounds().center();
    const double left = centre.x + (labelWidth - amountWidth - COIN_SIZE) / 2;
    addChild(makeClip("Coin")).fitInto({left, centre.y - COIN_SIZE / 2, COIN_SIZE, COIN_SIZE});
}

void PayGameDialog::changeDesc(const std::string& description) {
    if (affordable_)
        text("desc").setText(description);
}

void PayGameDialog::changeTitle(const std::string& title) {
    text("matchValueTitle").setText(title);
}

void PayGameDialog::close() {
    removeFromParent();
    closed.emit();
}

} // namespace kelmora
