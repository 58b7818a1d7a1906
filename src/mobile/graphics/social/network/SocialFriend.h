#pragma once

#include "platform/net/Json.h"

#include <memory>

namespace kelmora {

class Clip;
class ScrollPane;

/// One of the player's friends on the social network.
struct SocialFriend {
    std::string id;
    std::string name;
    std::string pictureUrl;
    /// "active", "idle", "offline" or whatever else the network says.
    std::string presence;
    bool usesApp = false;

    /// Reads the records of a friend list or of a query, which name their fields differently.
    static std::vector<SocialFriend> listFrom(const Json& records);

    /// Adds a `FriendSelectBox` with the name and the picture at the end of the list.
    Clip& addBoxTo(ScrollPane& list) const;
};

} // namespace kelmora
