#pragma once

#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/social/network/SocialFriend.h"
#include "platform/time/Timer.h"

namespace kelmora {

/// The form with which the player schedules a game as an event on the social network. Like the lobby that opens it, it
/// is landscape only.
class FacebookEventScheduleScreen : public Screen {
public:
    FacebookEventScheduleScreen(std::string gameType, std::string roomType);

    void init() override;

private:
    void fillDefaults();
    void showFriends();
    void toggleGuest(const std::string& id, Clip& box);
    void send();

    const std::string gameType_;
    const std::string roomType_;
    std::vector<SocialFriend> friends_;
    /// Ids, in the order picked.
    std::vector<std::string> selectedFriends_;
    Timer searchPause_;
};

} // namespace kelmora
