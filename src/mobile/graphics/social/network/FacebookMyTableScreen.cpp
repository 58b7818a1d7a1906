/*
 * Shows the player's own table beside the friends, and sends game requests or a feed story from
 * there. init() builds the layout and then fetches the friends, while a turn of the device
 * rebuilds it from the friends_ already held. Requests and stories pass through whenLoggedIn(),
 * which also fetches the friends when none are known. The rows and the moreFriends button share
 * sendRequest(), the button with an empty recipient.
 */
#include "mobile/graphics/social/network/FacebookMyTableScreen.h"

#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/TableWidget.h"
#include "mobile/graphics/social/SocialLook.h"
#include "mobile/graphics/social/network/SocialTable.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {

FacebookMyTableScreen::FacebookMyTableScreen() : RoomScreen(Selection::selectedGameType, socialTable::ROOM) {}

void FacebookMyTableScreen::init() {
    // Not the room's: an interrupted game is not resumed from here.
    Screen::init();
    initBg();
    requestFriends();
}

void FacebookMyTableScreen::reinit() {
    // Without a change of orientation the present layout still fits and is kept.
    if (lastOri == isLandscape())
        return;
    Screen::init();
    initBg();
    showFriends();
}

void FacebookMyTableScreen::close(bool showParent) {
    // Closing may drop the last other reference to this screen, so one is held until the method
    // ends.
    const auto alive = ref(*this);
    RoomScreen::close(showParent);
    if (showParent)
        goBackToScreen<RoomChoiceScreen>();
}

void FacebookMyTableScreen::initBg() {
    Clip& layout = setBackground(lobbyLook::makeLayout("MyFacebookTableScreen"));
    lobbyLook::placeLogo(layout, getGameLogoClip(getGameType()), layout.child("logoArea").bounds());
    // On a rebuild the same table object moves into the new layout; only the first build has one
    // placed.
    if (myTable)
        layout.addChild(myTable).fitInto(layout.child("table_0").bounds());
    else
        myTable = socialTable::place(*this);
    socialLook::addList(layout);
    layout.child("back").onTap(own(&Screen::back));
    layout.child("shareOnFeed").onTap(own([this] { whenLoggedIn(own(&FacebookMyTableScreen::shareOnFeed)); }));
    layout.child("moreFriends").onTap(own([this] { sendRequest({}, tr("friends")); }));
    addButtonFeedback(layout);
    scaleObj(layout);
}

void FacebookMyTableScreen::requestFriends() {
    FacebookUtil::getFriends(own([this](const Json& records) {
        friends_ = SocialFriend::listFrom(records);
        showFriends();
    }));
}

void FacebookMyTableScreen::whenLoggedIn(Callback<> action) {
    FacebookUtil::whenLoggedIn(own([this, action] {
        // The fetch is only started here. The action does not wait for its reply.
        if (friends_.empty())
            requestFriends();
        action();
    }));
}

// Also runs after a turn, perhaps before any reply: "noFriends" then shows until the friends
// arrive and this runs again.
void FacebookMyTableScreen::showFriends() {
    auto& list = background->child<ScrollPane>("list");
    list.content().removeChildren();
    for (const SocialFriend& person : friends_)
        person.addBoxTo(list).onTap(own([this, person] { sendRequest(person.id, person.name); }));
    list.update();
    background->child("noFriends").setVisible(friends_.empty());
}

void FacebookMyTableScreen::sendRequest(const std::string& to, const std::string& name) {
    const auto report = [this, to, name](const Json& result) {
        // A null result ends it quietly: no tick, no message, no tracking.
        if (result.isNull())
            return;
        // The row is looked up by name when the result comes, as "friend_42" for id 42, because
        // the list may have been rebuilt since the tap. Without such a row only the tick is
        // skipped.
        if (Clip* box = background->child<ScrollPane>("list").content().find("friend_" + to))
            box->child("check").gotoAndStop("set");
        showOverlay(tr("gameRequestSent", name));
        socialTable::trackRequest(result, name);
    };
    // The recipient and name are captured by copy, since a login may come between the tap and the
    // request.
    whenLoggedIn(own([=, this] {
        FacebookUtil::sendGameRequest(own(report), getGameType(), getRoomType(), false,
                                      socialTable::invitation(getGameType()), to);
    }));
}

void FacebookMyTableScreen::shareOnFeed() {
    socialTable::share(*this, [this](const FacebookUtil::OutcomeCallback& done) {
        socialTable::postStory(getGameType(), getRoomType(), own([this, done](const SocialOutcome& outcome) {
                                   // Only a successful story is tracked, but `done` hears of every
                                   // outcome.
                                   if (outcome.success)
                                       socialTable::trackStory(getGameType(), getRoomType());
                                   done(outcome);
                               }));
    });
}

} // namespace kelmora
