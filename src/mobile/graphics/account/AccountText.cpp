#include "mobile/graphics/account/AccountText.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

using namespace QXStringUtils;

bool isGuestAddress(const std::string& email) {
    return contains(email, "@guest");
}

bool hasIncompleteProfile(const QXMEUser& user) {
    return user.name.empty() || user.sex.empty() || user.birthDate == 0 || isGuestAddress(user.email);
}

std::string shownEmail(const QXMEUser& user) {
    return isGuestAddress(user.email) ? "" : user.email;
}

std::string fieldHint(const std::string& key) {
    return replaceFirst(tr(key), ":", "");
}

std::string communityPage(const std::string& site, const std::string& nick) {
    return replaceFirst(replaceFirst(site, "http://www.", ""), "https://", "") + toLowerCase(tr("player")) + "/" + nick;
}

} // namespace kelmora
