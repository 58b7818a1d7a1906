/*
 * Turns the link that opened the app into a walk to a table. One link at most waits in
 * `waitingLink` until `followWaiting` takes it out and hands it to `processIncomingRequest`. A
 * feed link carries what is needed in its query, while a game request is looked up over the
 * network and followed when the reply arrives. Both paths leave the friend's data in
 * `FacebookUtil`, from where the id is read to enter that friend's table.
 */
#include "mobile/graphics/social/IncomingLinks.h"

#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/RoomRoad.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/social/network/FacebookMyTableScreen.h"
#include "mobile/graphics/social/network/SocialTable.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Log.h"
#include "platform/device/Application.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

using Query = std::map<std::string, std::string>;

constexpr Seconds OWN_TABLE_DELAY = 1s;

struct WaitingLink {
    std::string url;
    bool hasChosenLogin = false;
    bool givesWay = false;
};

std::optional<WaitingLink> waitingLink;

std::optional<std::string> unlessEmpty(std::string text) {
    return text.empty() ? std::nullopt : std::optional(std::move(text));
}

// Missing fields overwrite too, so nothing of an earlier link's friend remains: an empty nick
// becomes no value, and an id that is no number becomes -1.
void rememberFriend(const std::string& nick, const std::string& userId, const std::string& socialId) {
    FacebookUtil::gameRequestFriendNick = unlessEmpty(nick);
    FacebookUtil::gameRequestFriendId = QXStringUtils::parseInt(userId).value_or(-1);
    FacebookUtil::gameRequestFriendFacebookId = unlessEmpty(socialId);
}

void followFeedLink(Query& query) {
    RoomChoiceScreen* rooms = RoomRoad::toRoomChoice(query["gameType"], socialTable::ROOM);
    if (!rooms)
        return;
    rememberFriend(query["friendNick"], query["userId"], query["friendFbId"]);
    FacebookUtil::gameRequestScheduledDate = unlessEmpty(query["date"]);
    rooms->push<FacebookMyTableScreen>().enterTableOf(FacebookUtil::gameRequestFriendId);
}

void followGameRequest(const Json& reply) {
    if (reply.isNull())
        return;
    // The kit hands over the whole request, or only its data when it found no records in it.
    const Json request = Json::parse(reply.isText() ? reply.text() : reply["data"].text());
    if (request["gameType"].text().empty() || request["roomType"].text().empty()) {
        logging::warning("A game request names no game and room");
        return;
    }
    const std::string game = QXStringUtils::toLowerCase(request["gameType"].text());
    const std::string roomType = request["roomType"].text();
    RoomChoiceScreen* rooms = RoomRoad::toRoomChoice(game, roomType);
    if (!rooms)
        return;
    rememberFriend(request["friendNick"].text(), request["userId"].text(), request["friendFbId"].text());
    if (roomType == socialTable::ROOM) {
        auto& room = rooms->push<FacebookMyTableScreen>();
        // The id is read when the step runs, a second later, so it is the one remembered last by
        // then.
        after(OWN_TABLE_DELAY, room.own([&room] { room.enterTableOf(FacebookUtil::gameRequestFriendId); }));
        return;
    }
    rooms->push<MobileRoomScreen>(game, roomType).enterTable(request["tableNumber"].integer());
}

std::string queryOf(const std::string& link) {
    if (link.empty())
        return Application::get().launchParameter("url").value_or("");
    // "open?feed=1&gameType=sueca" gives "feed=1&gameType=sueca"; a link without a question mark
    // gives an empty query.
    const auto parts = QXStringUtils::split(link, "?");
    return parts.size() > 1 ? parts[1] : "";
}

} // namespace

bool IncomingLinks::processIncomingRequest(const std::string& link) {
    AppState::URL = queryOf(link);
    Query query = url::parseQuery(AppState::URL);
    if (query.contains("feed") && !query["gameType"].empty()) {
        followFeedLink(query);
        return true;
    }
    const std::string requestId = QXStringUtils::split(query["request_ids"], ",").back();
    // Only the network can tell what a request is about.
    if (query["app_request_type"] != "user_to_user" || requestId.empty() ||
        !NativeSocialUtil::getInstance().checkLoggedInFacebook())
        return false;
    // The answer comes later, so true means that the request is being looked up, not that it led
    // to a table.
    FacebookUtil::api(requestId, appOwner().own(&followGameRequest));
    return true;
}

void IncomingLinks::noteLink(const std::string& link) {
    // A new link starts with both flags down, whatever the earlier one had been through.
    waitingLink.reset();
    if (!link.empty())
        waitingLink = WaitingLink{link};
}

bool IncomingLinks::choosesLogin(bool gameToResume) {
    // The flag is exchanged last, so that a refusal by an earlier condition does not use up the
    // link's one login.
    return waitingLink && !(waitingLink->givesWay && gameToResume) &&
           waitingLink->url != configValue("push_notification_link") &&
           NativeSocialUtil::getInstance().isFacebookSupported() && !std::exchange(waitingLink->hasChosenLogin, true);
}

void IncomingLinks::giveWayToGame() {
    if (waitingLink)
        waitingLink->givesWay = true;
}

bool IncomingLinks::followWaiting(bool gameToResume) {
    if (!waitingLink || RoomRoad::isGameRunning() || (waitingLink->givesWay && gameToResume))
        return false;
    // The slot is emptied before the link is followed, so a link that leads nowhere is not tried
    // again.
    return processIncomingRequest(std::exchange(waitingLink, std::nullopt)->url);
}

} // namespace kelmora
