/*
 * Loads the player's friends from the social network, sorts them by how worthwhile an invitation
 * is, and shows them in pages of portraits. Each page turn asks the network again; the reply
 * refills friends_, and layOut draws the slice that page_ selects. A tap on a portrait sends a
 * game request, and once that went out the friend leaves the list and the page is drawn anew.
 * start must run first, as it stores the game and room that the requests name.
 */
#include "mobile/graphics/social/network/LobbyFriendsPanel.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/social/network/SocialTable.h"
#include "mobile/utils/PictureDownload.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"
#include "platform/display/Image.h"

namespace kelmora {
namespace {

const SymbolClass<LobbyFriendsPanel> panelSymbol{"LobbyFriendsPanel"};

constexpr std::size_t PAGE_SIZE = 40;
constexpr int COLUMNS = 8;
constexpr double SLOT_STEP = 56;

// The order of the values is the order of the panel, because the sort compares them directly.
// Moving one moves its whole group.
enum class Group { ActiveStranger, IdleStranger, ActiveUser, IdleUser, Offline };

Group groupOf(const SocialFriend& person) {
    if (person.presence == "active")
        return person.usesApp ? Group::ActiveUser : Group::ActiveStranger;
    if (person.presence == "idle")
        return person.usesApp ? Group::IdleUser : Group::IdleStranger;
    // Any presence other than active or idle sorts last, whether or not the friend uses the app.
    return Group::Offline;
}

} // namespace

void LobbyFriendsPanel::start(std::string gameType, std::string roomType) {
    gameType_ = std::move(gameType);
    roomType_ = std::move(roomType);
    child("nextFriends").onTap(own([this] { turnTo(page_ + 1); }));
    child("previousFriends").onTap(own([this] { turnTo(page_ - 1); }));
    QXMESharedController::log("TRY TO GET FRIENDS");
    turnTo(0);
}

// Both buttons guard the range of the unsigned page_: "previous" is hidden on page 0, where page_
// - 1 would wrap around, and "next" stays hidden until layOut knows that more friends follow.
void LobbyFriendsPanel::turnTo(std::size_t page) {
    page_ = page;
    child("previousFriends").setVisible(page_ > 0);
    child("nextFriends").hide();
    FacebookUtil::getOnlineFriends(own(&LobbyFriendsPanel::onFriendsLoaded));
}

void LobbyFriendsPanel::onFriendsLoaded(const Json& records) {
    QXMESharedController::log("FRIENDS RESULT: " + std::to_string(records.items().size()));
    if (records.isNull())
        return;
    friends_ = SocialFriend::listFrom(records);
    // A stable sort keeps the network's own order within each group.
    std::ranges::stable_sort(friends_, {}, groupOf);
    layOut();
}

void LobbyFriendsPanel::layOut() {
    child("portraits").removeChildren();
    const std::size_t first = page_ * PAGE_SIZE;
    // With 95 friends, page 1 shows indexes 40 to 79 in slots 0 to 39, and "next" appears because
    // 95 exceeds 80. A page past the end of a shortened list simply stays empty.
    for (std::size_t index = first; index < std::min(friends_.size(), first + PAGE_SIZE); ++index)
        addPortrait(friends_[index], static_cast<int>(index - first));
    child("nextFriends").setVisible(friends_.size() > first + PAGE_SIZE);
    child("noFriends").setVisible(friends_.empty());
    QXMESharedController::log("FRIEND DATA PROCESSED");
}

void LobbyFriendsPanel::addPortrait(const SocialFriend& person, int slot) {
    Clip& portrait = child("portraits").add<Clip>("FriendPortrait");
    portrait.setName("friend" + std::to_string(slot));
    // Slots fill row by row: slot 10 is column 2 of row 1, so it lands at x 112, y 56.
    portrait.setPosition(SLOT_STEP * (slot % COLUMNS), SLOT_STEP * (slot / COLUMNS));
    portrait.child("haveInstalled").setVisible(!person.usesApp);
    portrait.child("status").gotoAndStop(person.presence == "idle" ? 2 : person.presence == "offline" ? 3 : 1);
    portrait.onTap(own([this, person] { invite(person); }));
    // Only the picture tells who it is.
    portrait.hide();
    const auto show = [&portrait](const std::optional<Image>& picture) {
        if (!picture)
            return;
        showPicture(portrait.child("avatar"), *picture);
        portrait.show();
        QXMESharedController::log("VISIBLE SETED");
    };
    // The callback holds a reference to the portrait, so it is bound to the portrait and not to
    // the panel: layOut may remove portraits while their pictures are still loading.
    downloadPhoto(person.pictureUrl, portrait.own(show), MAX_PICTURE_SIDE);
}

void LobbyFriendsPanel::invite(const SocialFriend& person) {
    // The friend is captured by value, since layOut removes the portrait whose tap handler holds
    // the original.
    const auto report = [this, person](const Json& result) {
        if (result["request"].isNull())
            return;
        socialTable::trackRequest(result, person.name);
        Dialogs::showOverlay(tr("gameRequestSent", person.name));
        std::erase_if(friends_, [&person](const SocialFriend& other) { return other.id == person.id; });
        layOut();
    };
    FacebookUtil::sendGameRequest(own(report), gameType_, roomType_, person.usesApp, socialTable::invitation(gameType_),
                                  person.id);
}

void LobbyFriendsPanel::callFriends() {
    const auto report = [](const Json& result) {
        if (!result["request"].isNull())
            socialTable::trackRequest(result, tr("friends"));
    };
    QXMESharedController::log("FR OK >> " + gameType_);
    FacebookUtil::sendGameRequest(own(report), gameType_, roomType_, false, tr("callYourFriendsToPlay"));
}

} // namespace kelmora
