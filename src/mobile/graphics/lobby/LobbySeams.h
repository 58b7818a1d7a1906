#pragma once

/// Every way from the lobby into the social screens. This version has none of them, so each way ends in
/// a notice. A bingo lounge needs no seam: the server opens its table through the table factory.
namespace kelmora::seams {

/// The social network's table of the player with that id.
void enterFriendTable(int userId);

} // namespace kelmora::seams
