#pragma once

#include <string>

namespace kelmora {

/// Follows the links with which the social network opens the app: feed stories and game requests.
class IncomingLinks {
public:
    /// An empty `url` stands for the "url" launch parameter.
    static void processIncomingRequest(const std::string& url = {});
};

} // namespace kelmora
