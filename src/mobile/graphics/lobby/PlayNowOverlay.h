#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

class ProfileHeader;
class RoomChoiceScreen;

/// Covers the rooms for a new player, so that the first choice is one tap: bots, people, or all the rooms.
class PlayNowOverlay : public Clip {
public:
    /// The screen holds the overlay, and closes it.
    explicit PlayNowOverlay(RoomChoiceScreen& screen) : Clip("PlayNowOverlay"), screen_(screen) {}
    void setUp() override;

    void setUsersOnline();
    void updateGameColor();

private:
    void onPlayBot();
    void onPlayRank();
    void seeAllRoom();
    void onMenu();
    void onBGClick();
    void onBack();

    RoomChoiceScreen& screen_;
    ProfileHeader* header_ = nullptr;
};

} // namespace kelmora
