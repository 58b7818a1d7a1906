#pragma once

#include "platform/kits/SocialKit.h"
#include "platform/net/Json.h"

namespace kelmora {

/// How a login, a dialog or a post ended.
struct SocialOutcome {
    bool success = false;
    bool userCancelled = false;
    std::string error;
};

/// The one session with the social network. It turns the kit's notices into calls of the callbacks that wait for them,
/// one of each kind: a new operation replaces the callback of the one before. Screens use FacebookUtil instead.
class NativeSocialUtil : private Owner {
public:
    using OutcomeCallback = Callback<const SocialOutcome&>;
    /// Null stands for no result: the request failed or the dialog was cancelled.
    using ResultCallback = Callback<const Json&>;

    static NativeSocialUtil& getInstance();

    /// The app was opened from a game request that has not been followed yet.
    bool inviteGameOpen = false;

    bool isFacebookSupported() const { return facebookSupported_; }
    bool checkLoggedInFacebook() const;
    std::string getFacebookToken() const;
    /// Nothing answers when the session is logged in already.
    void loginFacebook(OutcomeCallback callback);
    void logoutFacebook();

    void fql(const std::string& query, ResultCallback callback);
    void showFacebookRequestDialog(ResultCallback callback, const SocialKit::GameRequest& request);

    // Without a login these do nothing and never answer.
    void getMeFacebook(Callback<const SocialProfile&> callback);
    void getFriendsFacebook(ResultCallback callback);
    void readGraphFacebook(const std::string& path, ResultCallback callback);
    void postGraphFacebook(const std::string& path, const SocialKit::Parameters& parameters, OutcomeCallback callback);
    void postFeedFacebook(OutcomeCallback callback, const SocialKit::Story& story);
    void postPhotoFacebook(const std::string& message, const Bytes& jpeg, OutcomeCallback callback);

private:
    NativeSocialUtil();

    void onNotice(const SocialKit::Notice& notice);
    void onResponse(const SocialKit::Notice& notice);
    void getInviteRequests();
    void inviteGameRequest(const Json& requests);

    bool facebookSupported_ = false;
    std::optional<SocialProfile> myProfile_;
    OutcomeCallback fbLoginCallback_;
    Callback<const SocialProfile&> fbProfileCallback_;
    ResultCallback fbFriendsCallback_;
    ResultCallback fbFqlCallback_;
    OutcomeCallback fbPostCallback_;
    OutcomeCallback fbPhotoCallback_;
    OutcomeCallback postGraphCallback_;
    ResultCallback getGraphCallback_;
    ResultCallback gameRequestCallback_;
};

} // namespace kelmora
