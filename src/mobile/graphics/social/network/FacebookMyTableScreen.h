#pragma once

#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/social/network/SocialFriend.h"

namespace kelmora {

/// The player's own table of the selected game, beside the social network's friends who can be called to it.
class FacebookMyTableScreen : public RoomScreen {
public:
    FacebookMyTableScreen();

    /// Asks for a seat at the table of the player with that id.
    void enterTableOf(int userId) { enterTable(userId, ANY_SEAT, true, true); }

    void init() override;
    void reinit() override;
    void close(bool showParent = true) override;

protected:
    void initBg() override;

private:
    void requestFriends();
    /// The friends too are known only after a login.
    void whenLoggedIn(Callback<> action);
    void showFriends();
    /// With no `to`, the player picks the friends in the network's dialog.
    void sendRequest(const std::string& to, const std::string& name);
    void shareOnFeed();

    std::vector<SocialFriend> friends_;
};

} // namespace kelmora
