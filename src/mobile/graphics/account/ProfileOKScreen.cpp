/*
 * Shows the user handed to the constructor, not the current QXMEUser, and passes that same user
 * on, either to logIn or to the ChangeProfileScreen that takes this screen's place.
 */
#include "mobile/graphics/account/ProfileOKScreen.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/account/ChangeProfileScreen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

void ProfileOKScreen::wire(Clip& layout) {
    layout.text("nick.text").setText(user_->alias);
    layout.text("email").setText(shownEmail(*user_));
    layout.text("comunityPage").setText(communityPage(configValue("site_url"), user_->alias));
    layout.child("startPlay").onTap(own([this] { logIn(*user_); }));
    layout.child("changeNick").onTap(own([this] { switchTo(make<ChangeProfileScreen>(user_)); }));
}

} // namespace kelmora
