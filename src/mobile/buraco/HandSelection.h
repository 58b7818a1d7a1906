#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// The player's touches on cards: which ones are selected, and the requests that carry them.
class HandSelection : public RoundPart {
public:
    explicit HandSelection(Round& round);

    /// The player has pressed a card in another seat's hand.
    Signal<> otherHandPressed;

    void listenTo(Card& card, const std::string& id);

    /// In the order in which they were selected.
    const CardIds& getSelectedPieces() const { return selectedCards_; }
    /// A finger is sweeping over the hand.
    bool isSelecting() const { return sweepingTouch_.has_value(); }

    /// Unmarks a card and, if it is still in the hand, lowers it.
    void deselect(const std::string& id);
    void clear();

    /// Asks for a play with the selected cards, and shows the busy icon under the finger until the answer comes.
    void requestPlay(const std::string& kind, std::optional<int> meldIndex, const PointerEvent& touch);

private:
    void onCardPress(const std::string& id, const PointerEvent& press);
    void onRelease(const PointerEvent& release);
    void onFeltTap(PointerEvent& tap);
    bool canSelect(const std::string& id) const;
    void selectCardOnSouthHand(const std::string& id);
    void show(const std::string& id, bool selected);

    CardIds selectedCards_;
    std::optional<int> sweepingTouch_;
};

} // namespace kelmora::buraco
