#pragma once

#include "mobile/bingo/BingoPart.h"
#include "mobile/graphics/component/DragableObject.h"

namespace kelmora::bingo {

/// The lobby between rounds. A purchase is checked by the server at the tap, waits with a Cancel button, and is made
/// shortly before the round starts.
class CardShop : public BingoPart {
public:
    explicit CardShop(BingoGameScreen& table);

    /// Hides the lobby, for the cards.
    void buyCardsDisable();
    /// After a round: submits a purchase that has waited through it, or offers the last order again to who has no
    /// cards.
    void reopen();
    /// Turns to the form, unless a purchase waits.
    void offerForm();
    void onCountdownTick(int secondsLeft);
    /// A purchase for it that has had no answer by now gets none.
    void endRound() { buying_ = 0; }
    void enableBuyButton() { setButtonEnabled(true); }
    /// The player has neither the form open nor a purchase waiting.
    bool isIdle() const { return !waitingNewGame_ && !form_.visible(); }

    /// Refreshes the prices and the balance.
    void setLobbyCoins();
    /// Tells a player who cannot afford one card.
    void checkCash();

private:
    struct Order {
        int normal = 1;
        int special = 0;

        int size() const { return normal + special; }
    };

    void setShown(bool shown);
    void showForm(bool choosing);
    void setButtonEnabled(bool enabled);
    /// The cards of the next round are paid for, or about to be.
    bool isPaid() const;
    void addCard(int Order::*kind, int change);
    void showOrder();
    void setUserCoin(int coins);
    void scrollGifts(double by);

    void cardBuyClick(Point at);
    void onChecked(bool approved);
    void returnToForm();
    void cardCancelClick();
    void buyAllCards();
    void onBought(const Value& cards);

    Clip& form_;
    Clip& waiting_;
    DragableObject gifts_;
    /// What the form shows, and what the server was last asked to check.
    Order chosen_;
    Order ordered_;
    /// Of a normal card.
    std::optional<int> cardLevelPrice_;
    bool waitingNewGame_ = false;
    /// An order that is made or cancelled meanwhile moves it on, and the answer to its check counts no more.
    int lastCheck_ = 0;
    /// Purchases that the server has yet to answer.
    int buying_ = 0;
};

} // namespace kelmora::bingo
