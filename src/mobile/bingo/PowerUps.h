#pragma once

#include "mobile/bingo/BingoPart.h"

#include <set>

namespace kelmora::bingo {

class CardView;

/// In the order of the info panel's frames.
enum class PowerUp { Joker, Time, Choose, Change };

/// The power-ups that the player holds. Joker and time act at the tap; choose and change are armed by it and spent on
/// a card. The server keeps them between rounds, each under a gift id.
class PowerUps : public BingoPart {
public:
    explicit PowerUps(BingoGameScreen& table);

    /// Asks the server which one the player has won.
    void newPowerUp();
    /// Those that the server has kept, oldest first.
    void showGiftLoaded(const std::vector<std::string>& names, const std::vector<int>& ids);

    bool isArmed(PowerUp kind) const;
    void activeChoosePowerUp(CardView& view, int index);
    /// Takes the armed one out of the bar and gives its gift id, for `updateGift`.
    int spendArmed();
    void giveBack(PowerUp kind, int giftId);
    /// Tells the server that it is spent.
    void updateGift(int giftId) { game_.report("updateGift", {giftId}); }

    /// Highlights the called numbers that are not marked: for a while, or in the tutorial for good.
    void activeTimerPowerUp();
    /// Brings the highlights up to date, if they are on.
    void refreshHints();
    void reset();

private:
    class Token;

    std::shared_ptr<Token> hold(PowerUp kind);
    void insertNewPowerUp(PowerUp kind);
    void remove(Token& token);
    void arrange();
    Clip& slot(int number) const;

    void powerUpClicked(Token& token);
    void arm(std::shared_ptr<Token> token);
    void use(Token& token);
    void explain(PowerUp kind);
    void disableTimerGift();

    Clip& info_;
    /// Newest first.
    std::vector<std::shared_ptr<Token>> held_;
    std::shared_ptr<Token> armed_;
    std::set<PowerUp> explained_;
    bool hinting_ = false;
    DelayedCall nextHintStep_;
};

} // namespace kelmora::bingo
