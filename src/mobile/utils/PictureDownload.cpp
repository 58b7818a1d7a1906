#include "mobile/utils/PictureDownload.h"

#include "platform/display/PictureReader.h"
#include "platform/net/Http.h"
#include "platform/net/Url.h"

#include <deque>
#include <map>

namespace kelmora {
namespace {

/// As browsers do. A long list of friends asks for hundreds of pictures at once.
constexpr int MOST_FROM_ONE_HOST = 6;

struct Download {
    std::string address;
    Callback<const std::optional<Image>&> done;
    std::optional<int> maxSide;
};

struct Queue {
    int underWay = 0;
    std::deque<Download> waiting;
};

std::map<std::string, Queue>& queues() {
    // Never destroyed: what waits may hold pictures, which must not outlive the graphics system.
    static auto* byHost = new std::map<std::string, Queue>;
    return *byHost;
}

std::optional<Image> decode(const std::string& file, std::optional<int> maxSide) {
    return readPicture({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()}, Image::MAX_PIXELS, maxSide);
}

void startWaiting(const std::string& host) {
    Queue& queue = queues()[host];
    while (queue.underWay < MOST_FROM_ONE_HOST && !queue.waiting.empty()) {
        const Download next = std::move(queue.waiting.front());
        queue.waiting.pop_front();
        if (!next.done)
            continue;
        ++queue.underWay;
        http::get(next.address, appOwner().own([host, next](const HttpResponse& response) {
            --queues()[host].underWay;
            startWaiting(host);
            if (next.done)
                next.done(response.ok() ? decode(response.body, next.maxSide) : std::nullopt);
        }));
    }
    if (queue.underWay == 0)
        queues().erase(host);
}

} // namespace

void downloadPicture(const std::string& address, Callback<const std::optional<Image>&> done,
                     std::optional<int> maxSide) {
    if (!url::isWeb(address))
        return done(std::nullopt);
    const std::string host = url::host(address);
    queues()[host].waiting.push_back({address, std::move(done), maxSide});
    startWaiting(host);
}

} // namespace kelmora
