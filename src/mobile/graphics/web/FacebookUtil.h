#pragma once

#include "mobile/graphics/web/NativeSocialUtil.h"

namespace kelmora {

/// The screens' face of the social network, and the invite context: who brought the player here, and to which table.
class FacebookUtil {
public:
    using OutcomeCallback = NativeSocialUtil::OutcomeCallback;
    using ResultCallback = NativeSocialUtil::ResultCallback;

    /// While the friend's social id is set, requests and feed links lead to the friend's table, not the player's own.
    static inline int gameRequestFriendId = -1;
    static inline std::optional<std::string> gameRequestFriendFacebookId;
    static inline std::optional<std::string> gameRequestFriendNick;
    /// Month/day/year, a dash, hours:minutes.
    static inline std::optional<std::string> gameRequestScheduledDate;

    /// The player's own social id, which the login sets and a logout clears.
    static inline std::optional<std::string> facebookID;
    /// The token that the network gave for that login. In memory only.
    static inline std::optional<std::string> loginToken;

    /// Handed over by a hosting web page.
    static inline std::optional<std::string> fbUid;
    static inline std::optional<std::string> accessToken;
    static inline std::optional<std::string> signedRequest;
    static void setUidAndAccessToken(std::optional<std::string> uid, std::optional<std::string> token);
    static void setSignedRequest(std::optional<std::string> text);

    // These log in first when needed. Where the network is not supported they tell the user so, never call
    // back, and return false.
    static bool login(OutcomeCallback callback);
    /// Goes on only when that succeeds.
    static void whenLoggedIn(Callback<> action);
    static bool postImg(const std::string& message, const Bytes& jpeg, OutcomeCallback onResponse);
    static bool postImgOnFeed(const std::string& message, const std::string& name, const std::string& pictureUrl,
                              const std::string& link, OutcomeCallback onResponse);

    /// Ends the session with the network, and forgets every id and token of it.
    static void logout();
    static std::string getAccessToken();

    /// The result has the members "request" and "to", or is null. An empty `to` lets the user choose the recipients.
    static void sendGameRequest(ResultCallback callback, const std::string& gameType, const std::string& roomType,
                                bool installed, const std::string& message = {}, const std::string& to = {},
                                int userId = -1, int tableNumber = -1);
    /// The social ids in the "to" of a game request's result.
    static std::vector<std::string> recipientsOf(const Json& result);
    /// Where a feed story leads. An event adds its date and start time, joined by a dash.
    static std::string feedLink(const std::string& gameType, const std::string& roomType, const std::string& date = {});

    // Without a login these never answer.
    static void getUserId(Callback<const std::string&> callback);
    static void getFacebookUser(const std::string& id, ResultCallback callback);
    /// The profile of whoever the requests and links lead to.
    static void getTableOwner(ResultCallback callback);
    /// Reads the graph object with that id, which is percent-encoded here.
    static void api(const std::string& id, ResultCallback callback);
    static void getFriends(ResultCallback callback);
    static void getFriendsOrderedByName(ResultCallback callback);
    /// With their presence, and whether they use the app.
    static void getOnlineFriends(ResultCallback callback);
};

} // namespace kelmora
