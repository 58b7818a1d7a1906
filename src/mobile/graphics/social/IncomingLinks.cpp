#include "mobile/graphics/social/IncomingLinks.h"

#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/social/network/FacebookMyTableScreen.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/core/Log.h"
#include "platform/device/Application.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

using Query = std::map<std::string, std::string>;

constexpr Seconds OWN_TABLE_DELAY = 1s;

std::optional<std::string> unlessEmpty(std::string text) {
    return text.empty() ? std::nullopt : std::optional(std::move(text));
}

void rememberFriend(const std::string& nick, const std::string& userId, const std::string& socialId) {
    FacebookUtil::gameRequestFriendNick = unlessEmpty(nick);
    FacebookUtil::gameRequestFriendId = QXStringUtils::parseInt(userId).value_or(-1);
    FacebookUtil::gameRequestFriendFacebookId = unlessEmpty(socialId);
}

void followFeedLink(Query& query) {
    Selection::selectedGameType = query["gameType"];
    rememberFriend(query["friendNick"], query["userId"], query["friendFbId"]);
    FacebookUtil::gameRequestScheduledDate = unlessEmpty(query["date"]);
    ScreenStack::getActiveScreen().push<FacebookMyTableScreen>().enterTableOf(FacebookUtil::gameRequestFriendId);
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
    Selection::selectedGameType = QXStringUtils::toLowerCase(request["gameType"].text());
    Selection::selectedRoomType = request["roomType"].text();
    rememberFriend(request["friendNick"].text(), request["userId"].text(), request["friendFbId"].text());
    if (Selection::selectedRoomType == "FACEBOOK") {
        auto& room = ScreenStack::getActiveScreen().push<FacebookMyTableScreen>();
        after(OWN_TABLE_DELAY, room.own([&room] { room.enterTableOf(FacebookUtil::gameRequestFriendId); }));
        return;
    }
    ScreenStack::getActiveScreen()
        .push<MobileRoomScreen>(Selection::selectedGameType, Selection::selectedRoomType)
        .enterTable(request["tableNumber"].integer());
}

std::string queryOf(const std::string& link) {
    if (link.empty())
        return Application::get().launchParameter("url").value_or("");
    const auto parts = QXStringUtils::split(link, "?");
    return parts.size() > 1 ? parts[1] : "";
}

} // namespace

void IncomingLinks::processIncomingRequest(const std::string& link) {
    AppState::URL = queryOf(link);
    Query query = url::parseQuery(AppState::URL);
    if (query.contains("feed"))
        return followFeedLink(query);
    const std::string requestId = QXStringUtils::split(query["request_ids"], ",").back();
    if (query["app_request_type"] == "user_to_user" && !requestId.empty())
        FacebookUtil::api(requestId, appOwner().own(&followGameRequest));
}

} // namespace kelmora
