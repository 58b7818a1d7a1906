#pragma once

#include "mobile/buraco/Meld.h"

#include <deque>

namespace kelmora::buraco {

/// The melds of both sides, in rows or in columns, and the plays that change them.
class MeldArea : public RoundPart {
public:
    explicit MeldArea(Round& round);

    Clip& divider() const;
    /// Has the place of the side's first card, and the rotation and scale of all.
    const Clip& anchor(Team team) const;

    /// In the order in which they were laid, by which the server and the engine number them.
    std::deque<Meld>& of(Team team) { return side(team).melds; }
    bool holds(Team team, const std::string& id);

    /// The seat has laid or extended the meld of that index. Without `meld`, or with index -1, the melds are only laid
    /// out again. An index that would leave a gap is ignored.
    void meldPlayed(Seat seat, int index, const std::optional<CardIds>& meld, const std::optional<CardIds>& hand,
                    bool refresh);
    /// Ends a peek.
    void returnMeldToPlace(Team team);

private:
    struct Side {
        /// A deque, since a meld is referred to by its callbacks and must not move.
        std::deque<Meld> melds;
        /// Once its rows have been compacted they stay so.
        bool compactMode = false;
    };

    Side& side(Team team) { return sides_[static_cast<std::size_t>(team)]; }
    MeldShapes shapesOf(Team team);
    /// Lays out what a change of that side affects. The moves are not queued.
    std::vector<Tween> layOut(Team team, bool refresh);
    std::vector<Tween> layOutRows(Team team, bool refresh);
    std::vector<Tween> layOutColumns(bool refresh);

    std::array<Side, 2> sides_;
};

} // namespace kelmora::buraco
