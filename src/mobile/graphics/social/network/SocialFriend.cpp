/*
 * Converts the network's friend records into SocialFriend values and draws a friend as a box in a
 * selection list. The box is usable at once with the name, and the picture follows when its
 * download ends.
 */
#include "mobile/graphics/social/network/SocialFriend.h"

#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/utils/PictureDownload.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {
namespace {

constexpr double BOX_GAP = 8;

// The second field counts only when the first is null; an empty text in the first is kept.
std::string either(const Json& first, const Json& second) {
    return (first.isNull() ? second : first).text();
}

} // namespace

std::vector<SocialFriend> SocialFriend::listFrom(const Json& records) {
    std::vector<SocialFriend> friends;
    for (const Json& record : records.items())
        friends.push_back({either(record["uid"], record["id"]), either(record["name"], record["first_name"]),
                           either(record["pic_square"], record["picture"]["data"]["url"]),
                           record["online_presence"].text(), record["is_app_user"].isTrue()});
    return friends;
}

Clip& SocialFriend::addBoxTo(ScrollPane& list) const {
    const auto box = make<lobbyLook::NameClip>("FriendSelectBox");
    box->setName("friend_" + id);
    // The number of boxes already in the list sets the position, so it must be read before this
    // one is added. With a hitbox 48 high, the third box lands at 112.
    box->setY((box->child("hitbox").height() + BOX_GAP) * list.content().numChildren());
    box->text("myName").setText(name);
    box->child("check").gotoAndStop("clear");
    Clip& avatar = box->child("avatar");
    const auto show = [&avatar](const std::optional<Image>& photo) {
        if (photo)
            showPicture(avatar, *photo);
    };
    downloadPhoto(pictureUrl, avatar.own(show), MAX_PICTURE_SIDE);
    return list.content().addChild(box);
}

} // namespace kelmora
