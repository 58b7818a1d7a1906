#include "mobile/graphics/web/NativeSocialUtil.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/net/Url.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

/// Time for a login to finish before the invited table is opened.
constexpr Seconds REQUEST_LIST_DELAY = 2s;

SocialKit& kit() {
    return SocialKit::get();
}

std::string chooseAppId() {
    if (!ServerChoice::isONLINE())
        return configValue("facebook_app_id_test");
    const bool single = Edition::isSingle() || Edition::isSinglePRO();
    const std::string own = single ? configValue("facebook_app_id_" + Edition::getAppGameType()) : "";
    return own.empty() || own == "NO HAVS" ? configValue("facebook_app_id") : own;
}

/// The slot is emptied first, so that the callback may start the next operation of its kind.
template <class Result>
void answer(Callback<const Result&>& slot, const std::type_identity_t<Result>& result) {
    std::exchange(slot, {})(result);
}

} // namespace

NativeSocialUtil& NativeSocialUtil::getInstance() {
    static auto* const instance = new NativeSocialUtil;
    return *instance;
}

NativeSocialUtil::NativeSocialUtil() {
    if (!kit().isAvailable()) {
        QXMESharedController::log("Extension is not supported on this platform.");
        return;
    }
    if (kit().supportsNetwork()) {
        kit().initialise(chooseAppId(), "");
        facebookSupported_ = true;
    }
    kit().noticed.connect(own([this](const SocialKit::Notice& notice) { onNotice(notice); }));
}

bool NativeSocialUtil::checkLoggedInFacebook() const {
    return kit().isLoggedIn();
}

std::string NativeSocialUtil::getFacebookToken() const {
    return kit().accessToken();
}

void NativeSocialUtil::loginFacebook(OutcomeCallback callback) {
    fbLoginCallback_ = std::move(callback);
    if (!kit().isLoggedIn())
        kit().logIn("public_profile,email");
}

void NativeSocialUtil::logoutFacebook() {
    kit().logOut();
    myProfile_.reset();
}

void NativeSocialUtil::getMeFacebook(Callback<const SocialProfile&> callback) {
    fbProfileCallback_ = std::move(callback);
    if (!kit().isLoggedIn())
        return;
    if (myProfile_)
        answer(fbProfileCallback_, *myProfile_);
    else
        kit().request(
            {.path = "me", .parameters = {{"fields", "id,verified,name,gender,first_name,token_for_business,email"}}});
}

void NativeSocialUtil::getFriendsFacebook(ResultCallback callback) {
    if (!kit().isLoggedIn())
        return;
    fbFriendsCallback_ = std::move(callback);
    kit().request({.path = "me/friends", .parameters = {{"fields", "installed,first_name,picture"}}});
}

void NativeSocialUtil::fql(const std::string& query, ResultCallback callback) {
    fbFqlCallback_ = std::move(callback);
    kit().request({.path = "fql", .parameters = {{"q", query}}});
}

void NativeSocialUtil::readGraphFacebook(const std::string& path, ResultCallback callback) {
    if (!kit().isLoggedIn())
        return;
    getGraphCallback_ = std::move(callback);
    kit().request({.path = path});
}

void NativeSocialUtil::postGraphFacebook(const std::string& path, const SocialKit::Parameters& parameters,
                                         OutcomeCallback callback) {
    if (!kit().isLoggedIn())
        return;
    postGraphCallback_ = std::move(callback);
    kit().request({path, "POST", parameters, "publish_actions"});
}

void NativeSocialUtil::showFacebookRequestDialog(ResultCallback callback, const SocialKit::GameRequest& request) {
    gameRequestCallback_ = std::move(callback);
    kit().showGameRequestDialog(request);
}

void NativeSocialUtil::postFeedFacebook(OutcomeCallback callback, const SocialKit::Story& story) {
    if (!kit().isLoggedIn())
        return;
    fbPostCallback_ = std::move(callback);
    kit().showShareDialog(story);
}

void NativeSocialUtil::postPhotoFacebook(const std::string& message, const Bytes& jpeg, OutcomeCallback callback) {
    if (!kit().isLoggedIn())
        return;
    fbPhotoCallback_ = std::move(callback);
    kit().postPhoto(message, jpeg);
}

void NativeSocialUtil::onNotice(const SocialKit::Notice& notice) {
    using enum SocialKit::Notice::Kind;
    const SocialOutcome success{.success = true}, cancelled{.userCancelled = true}, failure{.error = notice.error};
    switch (notice.kind) {
    case LoggedIn:
        answer(fbLoginCallback_, success);
        if (inviteGameOpen)
            getInviteRequests();
        break;
    case LoginCancelled: answer(fbLoginCallback_, cancelled); break;
    case LoginFailed: answer(fbLoginCallback_, failure); break;
    case LoggedOut: break;
    case DialogFinished:
        answer(gameRequestCallback_, Json::parse(notice.response));
        answer(fbPostCallback_, success);
        break;
    case DialogCancelled:
    case DialogFailed:
        answer(gameRequestCallback_, {});
        answer(fbPostCallback_, notice.kind == DialogFailed ? failure : cancelled);
        break;
    case RequestFailed:
        answer(fbPhotoCallback_, failure);
        answer(postGraphCallback_, failure);
        answer(getGraphCallback_, {});
        answer(gameRequestCallback_, {});
        break;
    case AppInviteOpened:
        getInviteRequests();
        onResponse(notice);
        break;
    case RequestResponse: onResponse(notice); break;
    }
}

void NativeSocialUtil::onResponse(const SocialKit::Notice& notice) {
    const Json response = Json::parse(notice.response);
    if (!notice.records) {
        answer(fbPhotoCallback_, {});
        answer(postGraphCallback_, {.error = notice.error});
        answer(getGraphCallback_, response["data"]);
        if (inviteGameOpen)
            inviteGameRequest(response["data"]);
        return;
    }
    if (notice.path == "me" || notice.path == "v2.2/me") {
        if (!notice.records->empty()) {
            myProfile_ = notice.records->front();
            answer(fbProfileCallback_, notice.records->front());
        }
        return;
    }
    answer(fbFriendsCallback_, response["data"]);
    if (notice.path == "me/photos") {
        Dialogs::removeSimpleLoading();
        answer(fbPhotoCallback_, {.success = true});
    }
    if (notice.path == "fql")
        fbFqlCallback_(response["data"]);
    answer(getGraphCallback_, response);
    if (std::exchange(inviteGameOpen, false))
        inviteGameRequest(response);
}

void NativeSocialUtil::getInviteRequests() {
    inviteGameOpen = true;
    const Value login = Register::getInstance().getValue("lastLogin");
    const Value password = Register::getInstance().getValue("lastPassword");
    const bool remembered = !login.isNull() && !password.isNull();
    if (!remembered && !kit().isLoggedIn()) {
        // The notice that ends this login leads here again.
        Areas::get().logInSocially();
        return;
    }
    if (remembered && !QXMEUser::isNotLogged())
        Areas::get().logIn(login.toString(), password.toString());
    after(REQUEST_LIST_DELAY, own([] { kit().request({.path = "/me/apprequests"}); }));
}

void NativeSocialUtil::inviteGameRequest(const Json& requests) {
    if (requests["data"].items().empty())
        return;
    const Json& request = requests["data"].items().front();
    inviteGameOpen = false;
    if (const std::string id = request["id"].text(); !id.empty())
        kit().request({.path = url::encode(id), .method = "DELETE"});
    const Json data = Json::parse(request["data"].text());
    const std::string game = QXStringUtils::toLowerCase(data["gameType"].text());
    if (!game.empty())
        Areas::get().followGameRequest(game, QXStringUtils::toUpperCase(data["roomType"].text()),
                                       data["tableNumber"].integer());
}

} // namespace kelmora
