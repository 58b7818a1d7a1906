#pragma once

#include "mobile/truco/TrucoPart.h"
#include "platform/time/Timer.h"

namespace kelmora::truco {

/// The faces by which partners tell each other of a manilha: the user's panel of four, and one face beside each seat.
class Signs : public TrucoPart {
public:
    explicit Signs(TrucoGameScreen& game) : TrucoPart(game) {}

    void setUp();
    void slidePanel(bool open);
    /// Until the user's signs come.
    void hidePanel();
    void showFaces(bool shown);

    /// The user's sign for each manilha.
    void signsMappingAcquired(const std::vector<int>& signs);
    void playerSign(const Position& seat, int sign);

private:
    Clip& panel() const { return table_.obj("player_hand.smilePanel"); }
    Clip& entry(std::size_t index) const { return panel().child("panel_" + std::to_string(index)); }

    std::map<Position, Timer> blinks_;
    double openX_ = 0;
    double closedX_ = 0;
    bool smilePanelOpen_ = true;
};

} // namespace kelmora::truco
