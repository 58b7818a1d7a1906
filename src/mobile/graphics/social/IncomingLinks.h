#pragma once

#include <string>

namespace kelmora {

/// Follows the links with which the social network opens the app: feed stories and game requests.
class IncomingLinks {
public:
    /// An empty `url` stands for the "url" launch parameter. Tells whether the link leads anywhere.
    static bool processIncomingRequest(const std::string& url = {});

    /// The app was called up with this link. It waits for a login to follow it, and is gone then.
    static void noteLink(const std::string& url);
    /// Whether the next login goes through the social network for the link's sake: once for a link at most.
    static bool choosesLogin(bool gameToResume);
    /// A game broke off, and goes before the link that waits for as long as it can be resumed.
    static void giveWayToGame();
    /// Follows the link that waits, if any, and tells whether it led anywhere.
    static bool followWaiting(bool gameToResume = false);
};

} // namespace kelmora
