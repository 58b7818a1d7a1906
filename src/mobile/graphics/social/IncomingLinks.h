#pragma once

#include <optional>
#include <string>

namespace kelmora {

/// Follows the links with which the social network opens the app: feed stories and game requests.
class IncomingLinks {
public:
    /// An empty `url` stands for the "url" launch parameter. Tells whether the link leads anywhere.
    static bool processIncomingRequest(const std::string& url = {});

    /// The app was called up with this link, which waits for the next login.
    static void noteLink(const std::string& url);
    /// The link that waits, if any. It is handed out once, so that a later reconnection returns to the game instead.
    static std::optional<std::string> takeLink();
};

} // namespace kelmora
