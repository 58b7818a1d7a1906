#pragma once

#include "platform/core/Bytes.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// A player's picture in its frame, 96 units square around its centre. A tap opens that player's card.
class Avatar : public Clip {
public:
    Avatar() : Clip("Avatar") {}
    void setUp() override;

    /// Shows the picture that came with a call; without one it is looked up by name and the fields stay as they are.
    void loadAvatar(const std::string& name, const Bytes& picture = {}, const std::string& seat = {});
    /// Becomes the avatar of that player, whose picture the server calls `avatarId`, or else is found by the nick.
    void showPlayer(const std::string& nick, const std::optional<std::string>& avatarId);
    /// Shows the same player and picture as another avatar.
    void showSameAs(const Avatar& other);
    void disableClick();

    std::string playerName;
    /// The picture last given by the server.
    Bytes avatarImg;
    std::string position;

    /// A picture that came with a call has been put in.
    Signal<> complete;

private:
    Clip& holder() const { return child("avatarImage"); }
    void openPlayerCard();

    void lookUp(const std::string& name, const std::optional<std::string>& avatarId);

    /// How the picture was asked for, unless it came with a call.
    std::optional<std::string> lookedUpName_;
    std::optional<std::string> avatarId_;
};

} // namespace kelmora
