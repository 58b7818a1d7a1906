#include "mobile/utils/PictureDownload.h"

#include "platform/core/Guard.h"
#include "platform/display/PictureReader.h"
#include "platform/net/Http.h"
#include "platform/net/Url.h"
#include "platform/time/Scheduler.h"

#include <deque>
#include <map>

namespace kelmora {
namespace {

/// As browsers do. A long list of friends asks for hundreds of pictures at once.
constexpr int MOST_FROM_ONE_HOST = 6;

/// Runs from when a picture is asked for, also while it waits, and begins anew with each answer of its host.
constexpr Seconds PATIENCE = 30s;
/// No answer in less than that says nothing of a picture.
constexpr Seconds FAIR_CHANCE = 10s;

struct Download {
    std::string address;
    Callback<const DownloadedPicture&> done;
    std::optional<int> maxSide;
    std::function<bool()> wanted;
    Instant asked;
};

struct Queue {
    int underWay = 0;
    Instant answered{};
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

/// Needs no timer of its own: whatever is under way gives up no later than what waits behind it.
void startWaiting(const std::string& host) {
    Queue& queue = queues()[host];
    std::vector<Callback<const DownloadedPicture&>> givenUp;
    while (queue.underWay < MOST_FROM_ONE_HOST && !queue.waiting.empty()) {
        const Download next = std::move(queue.waiting.front());
        queue.waiting.pop_front();
        if (!next.done)
            continue;
        const Seconds left = std::max(next.asked, queue.answered) + PATIENCE - Scheduler::getInstance().now();
        if (left <= 0s || (next.wanted && !next.wanted())) {
            givenUp.push_back(next.done);
            continue;
        }
        ++queue.underWay;
        const auto onResponse = [host, next, left](const HttpResponse& response) {
            Queue& queue = queues()[host];
            --queue.underWay;
            if (response.status != 0)
                queue.answered = Scheduler::getInstance().now();
            startWaiting(host);
            if (next.done)
                next.done({response.ok() ? decode(response.body, next.maxSide) : std::nullopt,
                           response.status == 0 && left < FAIR_CHANCE});
        };
        http::send({.url = next.address, .timeout = std::chrono::ceil<std::chrono::milliseconds>(left)},
                   appOwner().own(onResponse));
    }
    if (queue.underWay == 0)
        queues().erase(host);
    for (const auto& done : givenUp)
        guarded([&] { done({{}, true}); });
}

} // namespace

void downloadPicture(const std::string& address, Callback<const DownloadedPicture&> done, std::optional<int> maxSide,
                     std::function<bool()> wanted) {
    if (!url::isWeb(address))
        return done({});
    const std::string host = url::host(address);
    queues()[host].waiting.push_back(
        {address, std::move(done), maxSide, std::move(wanted), Scheduler::getInstance().now()});
    startWaiting(host);
}

} // namespace kelmora
