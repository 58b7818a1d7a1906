#pragma once

#include "platform/display/Clip.h"

namespace kelmora {
class Avatar;
}

namespace kelmora::domino {

/// The panel shown after each hand: the players, the hand's points and the totals. The table places and fades it.
class DominoGameMatchScreen : public Clip {
public:
    explicit DominoGameMatchScreen(bool mano) : Clip("DominoMatchScreen"), dominoMano_(mano) {}
    void setUp() override;

    void setGameLogo(const std::shared_ptr<Clip>& logo);

    /// The new totals, the user's team first. The hand's points are what they have gained.
    void updateScore(int total1, int total2);
    /// Totals that were reached in earlier hands.
    void rememberTotals(int total1, int total2);

    /// `seatAvatar` is the player's avatar at the table.
    void setPlayer(const std::string& position, const std::string& nick, const Avatar& seatAvatar);
    void setPlayVip(const std::string& position, bool isVip);

private:
    Clip& slotOf(const std::string& position) const;

    const bool dominoMano_;
    int t1Points_ = 0;
    int t2Points_ = 0;
};

} // namespace kelmora::domino
