#pragma once

#include "mobile/buraco/Canastra.h"
#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// A meld's number of cards, and under a canastra the bar that shows its kind. It announces a change of kind.
class MeldLabel : public RoundPart {
public:
    MeldLabel(Round& round, Team team);

    /// The moves that bring it to the meld as that is now. They are not queued. A side on three lines has no room for
    /// the bar, and wears its labels at the top of the cards.
    std::vector<Tween> showMeldSize(MeldShape meld, const MeldPlace& place, bool threeLines, bool refresh);
    /// Makes way for the meld while it is spread out under the finger.
    void followPeek(Point lastCard, bool threeLines, Seconds duration);
    void raise();

    const Clip& clip() const { return *label_; }

private:
    Point labelPlace(Point lastCard, bool threeLines) const;
    void showKind(MeldKind kind, bool threeLines);

    const Team team_;
    const std::shared_ptr<Clip> label_;
    const std::shared_ptr<Clip> extension_;
    /// As last queued, so that each change is announced once however far the picture lags.
    MeldShape shown_{.size = 0};
};

} // namespace kelmora::buraco
