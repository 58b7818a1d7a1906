#pragma once

#include "mobile/buraco/MeldLabel.h"

namespace kelmora::buraco {

/// One meld on the table: its cards, the arrows on its stacks, its label and its touch box.
class Meld : public RoundPart {
public:
    /// Where and how the meld is to lie.
    struct Placing {
        MeldPlace place{};
        /// What shows of a card under its neighbours.
        Size strip{};
        bool threeLines = false;
        /// What the cards' index gains on a crowded table.
        double indexGrowth = 0;
    };

    Meld(Round& round, Team team, int index);

    const CardIds& ids() const { return ids_; }
    MeldShape shape() const;
    const MeldLabel& label() const { return label_; }
    Clip& touchBox() const { return *touchBox_; }

    /// The whole meld in the order to show, which must not be empty. A card that the table does not know is made,
    /// and stays hidden unless it is being restored.
    void setCards(const CardIds& ids, bool refresh);

    /// Takes a new place. The moves of its cards, arrows and label are not queued.
    std::vector<Tween> moveTo(const Placing& placing, bool refresh);
    /// The points of the cards that came from a hand or lay here before; not queued either.
    std::vector<Tween> showPoints();

    /// Spreads out a compacted meld until its next move, and tells whether it was one.
    bool peek();

private:
    const Clip& anchor() const;
    Tween moveCardToMeld(std::size_t index);
    std::optional<Tween> moveArrow(std::size_t slot, bool refresh);
    void restack(const std::vector<Card*>& cards);

    const Team team_;
    CardIds ids_;
    std::vector<Card*> cards_;
    /// The indices of the cards that the table knew before `setCards`.
    std::vector<std::size_t> played_;
    Placing placing_;
    MeldLabel label_;
    std::array<std::shared_ptr<Clip>, 2> arrows_;
    const std::shared_ptr<Clip> touchBox_ = makeClip("MeldEventBox");
};

} // namespace kelmora::buraco
