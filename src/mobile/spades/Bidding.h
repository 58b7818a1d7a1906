#pragma once

#include "mobile/graphics/table/tricks/TrickGameScreen.h"

namespace kelmora::spades {

/// The bids before the first trick. The player first chooses between double nil and a look at the cards, and then
/// between a number and nil. A bid shows only once the server has reported it.
class Bidding : public GamePart<tricks::TrickGameScreen> {
public:
    explicit Bidding(tricks::TrickGameScreen& table) : GamePart(table) {}

    /// Once the table has its clip.
    void setUp();

    void playerBetting(const std::string& line);
    void needSetBid(int limit);
    void setBid(const Position& position, int bid);
    /// After a refresh: asks again if it is the player's turn to bid.
    void reopen();
    /// Hides the dialogs and the line, without an answer.
    void close();

private:
    Clip& firstDialog() const { return table_.obj("bet_dialog_1"); }
    Clip& secondDialog() const { return table_.obj("bet_dialog_2"); }
    Clip& button(int bid) const;
    bool isAllowed(int bid) const;

    void doubleNilSelected();
    void seeCardsSelected();
    void onBetButtonClicked(int bid);
    void onTimeOut();
    void faceUpSouthCards();
    void finish();

    int bidLimit_ = 0;
};

} // namespace kelmora::spades
