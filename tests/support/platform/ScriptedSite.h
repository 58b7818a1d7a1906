#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace kelmora::test {

/// An HTTP site on a loopback socket. While it lives it stands in for every host that the app fetches from, so no
/// address has to be configured. Paths begin with "/" and have no query; one without an answer gets 404.
class ScriptedSite {
public:
    struct Request {
        std::string method;
        /// The address the app asked for.
        std::string url;
        /// Path and query as they came over the wire.
        std::string target;
        std::string path;
        std::map<std::string, std::string> query;
    };

    ScriptedSite();
    ~ScriptedSite();

    /// The site's real address, ending in "/".
    std::string url() const;

    /// Answers the path from now on, and the requests for it that are being held.
    /// Further headers end in a line break each.
    void serve(const std::string& path, std::string body, int status = 200, const std::string& headers = {});
    void redirect(const std::string& path, const std::string& location);
    /// Leaves requests for the path unanswered until it is served.
    void hold(const std::string& path);
    /// Hangs up on requests for the path, which the app sees as status 0.
    void drop(const std::string& path);

    /// Every request so far, or those for one path.
    std::vector<Request> requests(const std::string& path = {}) const;

    static int heldCount();

private:
    class Server;
    std::unique_ptr<Server> server_;
};

/// Makes sockets and requests to anything but loopback fail at once. The sandbox starts like this.
void keepToLoopback();

} // namespace kelmora::test
