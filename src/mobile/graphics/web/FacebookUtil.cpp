/*
 * Wraps the native social session for logins, posts, game requests and friend queries. Posts go
 * through `postWhenLoggedIn`, which calls `login` first and reports a failed login to the callback
 * meant for the post's result. Requests and feed links name a table's owner, which `tableOwner`
 * picks from the stored ids. Results come back through callbacks; a `true` from a post says only
 * that the login was accepted, not that the post went through.
 */
#include "mobile/graphics/web/FacebookUtil.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

NativeSocialUtil& session() {
    return NativeSocialUtil::getInstance();
}

/// Whose table a request or a link leads to.
struct TableOwner {
    int userId;
    std::optional<std::string> socialId;
};

TableOwner tableOwner(int userId = -1) {
    // A stored request friend wins even over a `userId` that was passed in.
    if (FacebookUtil::gameRequestFriendFacebookId)
        return {FacebookUtil::gameRequestFriendId, FacebookUtil::gameRequestFriendFacebookId};
    const auto user = QXMEUser::getInstance();
    // -1 stands for the own player: it is replaced by the user's id, by 0 if that is not a number,
    // and stays -1 when there is no user.
    if (userId == -1 && user)
        userId = QXStringUtils::parseInt(user->id).value_or(0);
    return {userId, FacebookUtil::facebookID};
}

bool postWhenLoggedIn(const FacebookUtil::OutcomeCallback& onResponse, std::function<void()> post) {
    return FacebookUtil::login(appOwner().own([onResponse, post](const SocialOutcome& login) {
        // Asks the session itself and not `login.success`; a cancel or error reaches the caller as
        // a failed outcome.
        if (session().checkLoggedInFacebook())
            post();
        else
            onResponse({false, login.userCancelled, login.error});
    }));
}

void queryFriends(const std::string& fields, FacebookUtil::ResultCallback callback) {
    // The id goes into the query text without quotes, so everything but digits is dropped from it.
    session().fql("SELECT " + fields + " FROM user WHERE uid IN (SELECT uid2 FROM friend WHERE uid1 = " +
                      QXStringUtils::removeNotNumber(FacebookUtil::facebookID.value_or("")) + ") ORDER BY name",
                  std::move(callback));
}

} // namespace

void FacebookUtil::setUidAndAccessToken(std::optional<std::string> uid, std::optional<std::string> token) {
    fbUid = std::move(uid);
    accessToken = std::move(token);
}

void FacebookUtil::setSignedRequest(std::optional<std::string> text) {
    signedRequest = std::move(text);
}

// When a login exists, the callback runs before this returns; otherwise it is handed to the
// session. Where Facebook is not supported, only the dialog shows and the callback is not called.
bool FacebookUtil::login(OutcomeCallback callback) {
    if (!session().isFacebookSupported()) {
        Dialogs::showOverlay(tr("notSupported"), true);
        return false;
    }
    if (session().checkLoggedInFacebook()) {
        callback({.success = true});
        return true;
    }
    try {
        session().loginFacebook(std::move(callback));
        return true;
    } catch (const std::exception& error) {
        QXMESharedController::log(std::string("fbConnect ") + error.what());
        return false;
    }
}

void FacebookUtil::whenLoggedIn(Callback<> action) {
    login(appOwner().own([action](const SocialOutcome& outcome) {
        // A failed or cancelled login drops the action without a word to the caller.
        if (outcome.success)
            action();
    }));
}

bool FacebookUtil::postImg(const std::string& message, const Bytes& jpeg, OutcomeCallback onResponse) {
    // Copies the message and bytes, since the login may answer after this call has returned.
    return postWhenLoggedIn(onResponse, [=] { session().postPhotoFacebook(message, jpeg, onResponse); });
}

bool FacebookUtil::postImgOnFeed(const std::string& message, const std::string& name, const std::string& pictureUrl,
                                 const std::string& link, OutcomeCallback onResponse) {
    return postWhenLoggedIn(onResponse, [=] {
        session().postFeedFacebook(onResponse, {name, message, link, pictureUrl, {}});
    });
}

void FacebookUtil::logout() {
    session().logoutFacebook();
    for (auto* credential : {&facebookID, &loginToken, &fbUid, &accessToken, &signedRequest})
        credential->reset();
}

std::string FacebookUtil::getAccessToken() {
    return session().getFacebookToken();
}

void FacebookUtil::sendGameRequest(ResultCallback callback, const std::string& gameType, const std::string& roomType,
                                   bool installed, const std::string& message, const std::string& to, int userId,
                                   int tableNumber) {
    const TableOwner owner = tableOwner(userId);
    const Json data = Json::Object{{"userId", owner.userId},       {"gameType", gameType},
                                   {"roomType", roomType},         {"friendNick", QXMEUser::currentAlias()},
                                   {"friendFbId", owner.socialId}, {"installedApp", installed},
                                   {"tableNumber", tableNumber}};
    session().showFacebookRequestDialog(std::move(callback), {message, "", data.dump(), to});
}

std::vector<std::string> FacebookUtil::recipientsOf(const Json& result) {
    // The recipients are read from `to` both as comma-separated text and as a list. Empty entries
    // go: "12,,34" gives 12 and 34.
    auto recipients = QXStringUtils::split(result["to"].text(), ",");
    for (const Json& recipient : result["to"].items())
        recipients.push_back(recipient.text());
    std::erase(recipients, "");
    return recipients;
}

std::string FacebookUtil::feedLink(const std::string& gameType, const std::string& roomType, const std::string& date) {
    const TableOwner owner = tableOwner();
    // The game type is written in lower case, a missing social id as the word `null`, and an empty
    // date is left out.
    return configValue("facebook_app_url") + "?feed=true&userId=" + std::to_string(owner.userId) +
           "&gameType=" + url::encode(QXStringUtils::toLowerCase(gameType)) + "&roomType=" + url::encode(roomType) +
           "&friendNick=" + url::encode(QXMEUser::currentAlias()) +
           "&friendFbId=" + url::encode(owner.socialId.value_or("null")) +
           (date.empty() ? "" : "&date=" + url::encode(date));
}

void FacebookUtil::getUserId(Callback<const std::string&> callback) {
    session().getMeFacebook(appOwner().own([callback](const SocialProfile& profile) { callback(profile.id); }));
}

void FacebookUtil::getFacebookUser(const std::string& id, ResultCallback callback) {
    session().readGraphFacebook("/" + url::encode(id), std::move(callback));
}

// Takes the friend of a game request first, then the own id, and last `me`, which the Graph API
// reads as the logged-in user.
void FacebookUtil::getTableOwner(ResultCallback callback) {
    // A login for a request alone leaves the own id unknown.
    getFacebookUser(gameRequestFriendFacebookId.value_or(facebookID.value_or("me")), std::move(callback));
}

void FacebookUtil::api(const std::string& id, ResultCallback callback) {
    session().readGraphFacebook(url::encode(id), std::move(callback));
}

void FacebookUtil::getFriends(ResultCallback callback) {
    session().getFriendsFacebook(std::move(callback));
}

void FacebookUtil::getFriendsOrderedByName(ResultCallback callback) {
    queryFriends("uid, name, pic_square", std::move(callback));
}

// Asks for the same friends as `getFriendsOrderedByName`, with presence fields added; nothing here
// leaves out those who are offline, so the caller has to look at `online_presence`.
void FacebookUtil::getOnlineFriends(ResultCallback callback) {
    queryFriends("uid, name, pic_square, online_presence, is_app_user", std::move(callback));
}

} // namespace kelmora
