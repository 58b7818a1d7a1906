#include "mobile/graphics/bonus/PayGameDialog.h"

#include "mobile/extension/CoinsManager.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr Color ENOUGH = 0xFFFFFF;
constexpr Color NOT_ENOUGH = 0xFF0000;
/// Leaves room for the coin between the label and the balance.
constexpr const char* COIN_GAP = "       ";
constexpr double COIN_SIZE = 30;
constexpr double COIN_MARGIN = 8;

} // namespace

void PayGameDialog::init(Callback<> onConfirm) {
    gotoAndStop(Layout::orientationFrame());
    child("close").onTap(own(&PayGameDialog::close));
    text("bonus").setText(QXStringUtils::formatInt(cost));
    CoinsManager::getCoins(own(&PayGameDialog::showBalance));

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
}

void PayGameDialog::showBalance(int coins) {
    TextField& line = text("saldo");
    line.setText(tr("currentCredit"));
    const double labelWidth = line.textWidth();
    line.setText(tr("currentCredit") + COIN_GAP + QXStringUtils::formatInt(coins));
    const Point centre = line.bounds().center();
    const double left = centre.x - line.textWidth() / 2 + labelWidth + COIN_MARGIN;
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
