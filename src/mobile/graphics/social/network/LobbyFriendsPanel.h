#pragma once

#include "mobile/graphics/social/network/SocialFriend.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// The pages of friends' portraits beside the player's own table. Those who could still be brought into the app come
/// first, and a tap invites one.
class LobbyFriendsPanel : public Clip {
public:
    LobbyFriendsPanel() : Clip("LobbyFriendsPanel") {}

    /// Asks for the first page. Invitations are to that game and room.
    void start(std::string gameType, std::string roomType);
    /// Invites whomever the player picks in the network's dialog.
    void callFriends();

private:
    void turnTo(std::size_t page);
    void onFriendsLoaded(const Json& records);
    void layOut();
    void addPortrait(const SocialFriend& person, int slot);
    void invite(const SocialFriend& person);

    std::string gameType_;
    std::string roomType_;
    /// In the panel's order.
    std::vector<SocialFriend> friends_;
    std::size_t page_ = 0;
};

} // namespace kelmora
