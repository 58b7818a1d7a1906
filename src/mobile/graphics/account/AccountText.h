#pragma once

#include <string>

namespace kelmora {

class QXMEUser;

bool isGuestAddress(const std::string& email);
/// Name, sex, birth date or a real e-mail is missing.
bool hasIncompleteProfile(const QXMEUser& user);
/// The user's e-mail, or nothing for the one that the server makes up for a guest.
std::string shownEmail(const QXMEUser& user);
/// A message that is written as a label, without its colon.
std::string fieldHint(const std::string& key);
/// The address of a player's community page, as it is shown. `site` ends with a slash.
std::string communityPage(const std::string& site, const std::string& nick);

} // namespace kelmora
