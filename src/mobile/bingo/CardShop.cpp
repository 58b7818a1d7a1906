/*
 * Runs the lobby's card order, from choosing to payment. The player edits `chosen_`; buying copies
 * it to `ordered_` and has the server check it, and approval sets `waitingNewGame_` without buying
 * yet. The countdown then triggers the purchase, and the cards received go to the rack.
 * `lastCheck_` numbers the checks so that late answers are ignored, and `buying_` counts purchases
 * still unanswered. The form and the waiting panel take turns, and which one is visible also
 * decides which button is enabled.
 */
#include "mobile/bingo/CardShop.h"

#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardRack.h"
#include "mobile/bingo/RoundFlow.h"
#include "mobile/extension/CoinsManager.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::bingo {
namespace {

using QXStringUtils::formatInt;

constexpr const char* NORMAL = "NORMAL";
constexpr const char* SPECIAL = "ORDENED";
constexpr double SPECIAL_PRICE_FACTOR = 2;
/// In seconds before the round.
constexpr int BUY_BELOW = 10;
constexpr int CLOSE_BELOW = 4;
constexpr Rect GIFTS_WINDOW{0, 0, 512, 344};
constexpr double GIFTS_STEP = 30;

} // namespace

CardShop::CardShop(BingoGameScreen& table)
    : BingoPart(table), form_(table.obj("lobbyBuyCard.form")), waiting_(table.obj("lobbyBuyCard.waiting")),
      gifts_(table.obj("lobbyGifsInfo.giftInfoDrag"), {.panelBounds = GIFTS_WINDOW, .useMask = true}) {
    const auto wire = [this](Clip& button, auto action) {
        button.onTap(own(action));
        Feedback::addFeedback(button);
    };
    wire(form_.child("normalCardPlus"), [this] { addCard(&Order::normal, 1); });
    wire(form_.child("normalCardMinus"), [this] { addCard(&Order::normal, -1); });
    wire(form_.child("specialCardPlus"), [this] { addCard(&Order::special, 1); });
    wire(form_.child("specialCardMinus"), [this] { addCard(&Order::special, -1); });
    wire(table.obj("lobbyGifsInfo.giftInfoClickHitUp"), [this] { scrollGifts(GIFTS_STEP); });
    wire(table.obj("lobbyGifsInfo.giftInfoClickHitDown"), [this] { scrollGifts(-GIFTS_STEP); });
    form_.child("lobbyBuyBtn").onTap(own([this](PointerEvent& tap) { cardBuyClick(tap.position); }));
    waiting_.child("lobbyCancelBtn").onTap(own(&CardShop::cardCancelClick));
    gifts_._container->add<Clip>("bingo_drag_gift_info").setTouchable(false);

    // Shows the cached balance until a fresh one arrives. `reopen` must run before
    // `setLobbyCoins`, which asks for the price only while the form is visible.
    setUserCoin(CoinsManager::userCoinsCache);
    reopen();
    setLobbyCoins();
}

void CardShop::setShown(bool shown) {
    for (const char* panel :
         {"lobbyBuyCard", "lobbyGifsInfo", "lobbyBingoStartTimer", "userCoinInfo", "bingoDemo", "bingoDemoClickHit"})
        table_.obj(panel).setVisible(shown);
}

void CardShop::showForm(bool choosing) {
    form_.setVisible(choosing);
    waiting_.setVisible(!choosing);
    enableBuyButton();
}

void CardShop::setButtonEnabled(bool enabled) {
    // Acts on the button of the visible panel, so the panels must be switched before this is
    // called.
    Clip& button = form_.visible() ? form_.child("lobbyBuyBtn") : waiting_.child("lobbyCancelBtn");
    // Only what is not yet paid for can be cancelled.
    enabled = enabled && (form_.visible() || waitingNewGame_ || !isPaid());
    button.setTouchable(enabled);
    button.setAlpha(enabled ? 1 : 0.4);
}

// Purchases under way count as paid, so an order cannot be cancelled between the request and its
// answer.
bool CardShop::isPaid() const {
    return buying_ > 0 || !game_.cards->currentBingoCards.empty();
}

void CardShop::buyCardsDisable() {
    setShown(false);
    showForm(false);
    table_.obj<TextField>("waitMsg").hide();
}

void CardShop::offerForm() {
    if (!waitingNewGame_)
        showForm(true);
}

// Picks up where the player left off. An approved order is checked again, paid cards show the
// waiting panel, and otherwise the form returns with the last order filled in.
void CardShop::reopen() {
    setShown(true);
    if (waitingNewGame_) {
        cardBuyClick(form_.stageBounds().center());
    } else if (isPaid()) {
        showForm(false);
    } else {
        chosen_ = ordered_;
        showForm(true);
        showOrder();
    }
}

void CardShop::scrollGifts(double by) {
    Clip& content = *gifts_._container;
    // A tween still moving the list would work against the position set next.
    stopTweens(content);
    // Content 600 high in the 344 window may move between y -256 and 0. It must be at least as
    // high as the window, because `std::clamp` needs its lower bound not to exceed the upper.
    content.setY(std::clamp(content.y() + by, GIFTS_WINDOW.height - content.height(), 0.0));
}

// The order

void CardShop::addCard(int Order::*kind, int change) {
    game_.sounds->playSound(Cue::CompraCartela);
    chosen_.*kind = std::clamp(chosen_.*kind + change, 0, CardRack::PLACES);
    // With every place taken, a card of the other kind makes room.
    if (chosen_.size() > CardRack::PLACES)
        --(kind == &Order::normal ? chosen_.special : chosen_.normal);
    showOrder();
}

void CardShop::showOrder() {
    form_.text("normalCardBuyQtd").setText(chosen_.normal);
    form_.text("specialCardBuyQtd").setText(chosen_.special);
    // Normal cards fill the places first: 1 normal and 2 special show normal, special, special,
    // empty.
    for (int place = 1; place <= CardRack::PLACES; ++place)
        form_.child("buyingCards" + std::to_string(place))
            .gotoAndStop(place <= chosen_.normal   ? "normal"
                         : place <= chosen_.size() ? "special"
                                                   : "empty");
    const double price = cardLevelPrice_.value_or(0);
    form_.text("normalCardPrice").setText(formatInt(price));
    form_.text("specialCardPrice").setText(formatInt(price * SPECIAL_PRICE_FACTOR));
    // At a price of 100, 1 normal and 2 special cards cost 100 * (1 + 2 * 2) = 500. Until the
    // price is known, everything shows 0.
    form_.text("buyCardTotal").setText(formatInt(price * (chosen_.normal + chosen_.special * SPECIAL_PRICE_FACTOR)));
}

// Coins

void CardShop::setLobbyCoins() {
    // The price is asked for only until it is known, but the balance each time.
    if (form_.visible() && !cardLevelPrice_)
        table_.propagateMethod("getCardPrice", {}, own([this](const Value& price) {
                                   cardLevelPrice_ = price.to<std::optional<int>>();
                                   showOrder();
                               }));
    CoinsManager::getCoins(own(&CardShop::setUserCoin), true);
}

void CardShop::setUserCoin(int coins) {
    table_.obj<TextField>("userCoinInfo.userCoin").setText(coins == CoinsManager::NO_BALANCE ? "" : formatInt(coins));
}

void CardShop::checkCash() {
    // The tutorial's last check is answered after its table has closed.
    CoinsManager::getCoins(appOwner().own([price = cardLevelPrice_.value_or(0)](int coins) {
        Dialogs::closeChoiceOverlay();
        if (coins != CoinsManager::NO_BALANCE && coins < price)
            Dialogs::showChoiceOverlay(tr("youDontHaveMoneyToPlay"), {}, {tr("cancel")});
    }));
}

// Buying

void CardShop::cardBuyClick(Point at) {
    if (game_.tutorial)
        return;
    // An approved order coming from `reopen` skips this and is checked again as it stands.
    if (!waitingNewGame_) {
        if (chosen_.size() == 0)
            return table_.errorMessage("bingoNeededCards");
        // Freezes the order: later steps read `ordered_`, not what the form shows.
        ordered_ = chosen_;
        setButtonEnabled(false);
    }
    // One entry for each card: 2 normal and 1 special give NORMAL, NORMAL, ORDENED, sent along
    // with the total of 3.
    std::vector<std::string> kinds(ordered_.normal, NORMAL);
    kinds.insert(kinds.end(), ordered_.special, SPECIAL);
    table_.showLoadingIcon(at);
    table_.propagateMethod("checkBuyCard", {ordered_.size(), kinds},
                           own([this, check = ++lastCheck_](const Value& approved) {
                               table_.hideLoadingIcon();
                               // Cancelling or buying raises `lastCheck_`. If check 5 is out and
                               // the player cancels, the counter becomes 6, and the answer to 5
                               // only hides the loading icon.
                               if (check == lastCheck_)
                                   onChecked(approved.toBool());
                           }),
                           plainError(table_, own(&CardShop::returnToForm)));
}

void CardShop::onChecked(bool approved) {
    if (approved) {
        waitingNewGame_ = true;
        showForm(false);
        waiting_.text("numberCardInfo").setText(tr("bingoCardPlay", ordered_.size(), ordered_.size() > 1 ? "s" : ""));
        return;
    }
    table_.errorMessage("bingoNotEnoughCredit");
    returnToForm();
    checkCash();
}

void CardShop::returnToForm() {
    table_.hideLoadingIcon();
    // An order approved earlier must be withdrawn if its repeated check is refused or fails.
    if (waitingNewGame_)
        cardCancelClick();
    enableBuyButton();
}

void CardShop::cardCancelClick() {
    table_.propagateMethod("removeCurrentCardNumberAndPrize", {ordered_.normal, ordered_.special});
    waitingNewGame_ = false;
    // Makes an answer still on its way stale, so it cannot bring the cancelled order back.
    ++lastCheck_;
    chosen_ = ordered_;
    showForm(true);
    showOrder();
    // Follows `showForm`, because a price still unknown is requested only while the form is
    // visible.
    setLobbyCoins();
}

void CardShop::onCountdownTick(int secondsLeft) {
    // The first tick at 9 seconds or less buys. `buyAllCards` clears the flag, so later ticks do
    // not buy again.
    if (secondsLeft < BUY_BELOW && waitingNewGame_)
        buyAllCards();
    if (secondsLeft < CLOSE_BELOW)
        setButtonEnabled(false);
}

void CardShop::buyAllCards() {
    // From here on the order is no longer a cancellable reservation, and a check still unanswered
    // is ignored.
    waitingNewGame_ = false;
    ++lastCheck_;
    setButtonEnabled(false);
    table_.showLoadingIcon(table_.obj("room").stageBounds().center());
    // Each kind is a request of its own, and a kind with no cards is skipped. An order of 2 normal
    // and 1 special raises `buying_` to 2, and each answer lowers it by one.
    for (const auto& [count, kind] : {std::pair{ordered_.normal, NORMAL}, {ordered_.special, SPECIAL}}) {
        if (count == 0)
            continue;
        ++buying_;
        table_.propagateMethod("buyCard", {count, kind}, own(&CardShop::onBought));
    }
}

void CardShop::onBought(const Value& cards) {
    buying_ = std::max(0, buying_ - 1);
    table_.hideLoadingIcon();
    if (!cards.isList()) {
        table_.errorMessage("bingoBuyError");
        // When both kinds fail, the order is taken off only once.
        if (waiting_.visible())
            cardCancelClick();
        return;
    }
    // The cards must be in the rack before the time is asked for, since the answer reads the game
    // id from its first card.
    game_.cards->addBought(cards.to<BingoCards>());
    setButtonEnabled(false);
    table_.propagateMethod("getTimeLeftToStart", {}, own([this](const Value& milliseconds) {
                               const BingoCards& bought = game_.cards->currentBingoCards;
                               // The purchase may be answered after the round's start. With no
                               // time left, the round is started from here; the list is checked
                               // again because it may have changed before this reply.
                               if (milliseconds.isNumber() && milliseconds.toInt() <= 0 && !bought.empty())
                                   game_.round->bingoStarted(bought.front()->bingoGameId);
                           }));
    setLobbyCoins();
}

} // namespace kelmora::bingo
