#pragma once

#include "mobile/graphics/web/FacebookUtil.h"

namespace kelmora {
class RoomScreen;
class TableWidget;
} // namespace kelmora

/// The player's own table on the social network, and the ways of calling friends to it.
namespace kelmora::socialTable {

inline constexpr const char* ROOM = "FACEBOOK";

/// Makes the table and slides it onto the marker `table_0` of the room's background.
std::shared_ptr<TableWidget> place(RoomScreen& room);

/// The text of a game request.
std::string invitation(const std::string& gameType);
void trackRequest(const Json& result, const std::string& recipientName);

/// Posts the story whose link leads to the table.
void postStory(const std::string& gameType, const std::string& roomType, FacebookUtil::OutcomeCallback done);
void trackStory(const std::string& gameType, const std::string& roomType);
/// A share button: logs in if needed, runs `post` behind a loading screen once the profile of the table's owner has
/// been read, and tells the player when the story is out.
void share(RoomScreen& room, std::function<void(FacebookUtil::OutcomeCallback)> post);

} // namespace kelmora::socialTable
