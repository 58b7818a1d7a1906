#pragma once

#include "mobile/bingo/BingoPart.h"
#include "mobile/bingo/CardView.h"

namespace kelmora::bingo {

using BingoCards = std::vector<std::shared_ptr<BingoCard>>;

/// The player's cards and their four places, in two rows of which one is in view.
class CardRack : public BingoPart {
public:
    static constexpr int PLACES = 4;

    explicit CardRack(BingoGameScreen& table);

    BingoCards currentBingoCards;
    /// The cards drawn this round, less the valid claims.
    int currentNumberOfCards = 0;

    /// A to D.
    const std::array<CardView*, PLACES>& views() const { return views_; }
    /// Those with a card that has not won.
    std::vector<CardView*> inPlay() const;

    void setBingoCards(const BingoCards& list);
    void addBought(const BingoCards& list);
    /// Draws the first four of `currentBingoCards`.
    void createBingoNumbers();
    void updateTips();
    void unlockCells();
    /// Brings cards A and B back into view, if they are below.
    void showFirstRow();
    void disableScroll() { button_.off(Pointer::Tap); }

    /// No more claims; cards bought from now on are for the next round.
    void endRound();
    bool isRoundOver() const { return roundOver_; }
    void reset();

private:
    void setCardPosition(int count);
    void moveToNextCardsDown();
    void onRowsMoved();

    std::array<CardView*, PLACES> views_{};
    Clip& button_;
    BingoCards boughtSinceEnd_;
    std::vector<Tween> scroll_;
    /// Cards C and D are in view.
    bool moved_ = false;
    bool roundOver_ = false;
};

} // namespace kelmora::bingo
