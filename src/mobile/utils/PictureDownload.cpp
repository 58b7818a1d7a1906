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

constexpr std::size_t MOST_KEPT_BYTES = 4 << 20;

/// The file is empty when none came.
using FileDone = std::function<void(const std::string& file, bool givenUp)>;

struct Download {
    std::string address;
    FileDone done;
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
    std::vector<FileDone> givenUp;
    while (queue.underWay < MOST_FROM_ONE_HOST && !queue.waiting.empty()) {
        const Download next = std::move(queue.waiting.front());
        queue.waiting.pop_front();
        const Seconds left = std::max(next.asked, queue.answered) + PATIENCE - Scheduler::getInstance().now();
        if (left <= 0s || !next.wanted()) {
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
            next.done(response.ok() ? response.body : "", response.status == 0 && left < FAIR_CHANCE);
        };
        http::send({.url = next.address, .timeout = std::chrono::ceil<std::chrono::milliseconds>(left)},
                   appOwner().own(onResponse));
    }
    if (queue.underWay == 0)
        queues().erase(host);
    for (const auto& done : givenUp)
        guarded([&] { done({}, true); });
}

void download(const std::string& address, FileDone done, std::function<bool()> wanted) {
    const std::string host = url::host(address);
    queues()[host].waiting.push_back({address, std::move(done), std::move(wanted), Scheduler::getInstance().now()});
    startWaiting(host);
}

struct Asker {
    Callback<const std::optional<Image>&> done;
    std::optional<int> maxSide;
};

using Askers = std::vector<Asker>;

/// The latest request for each of the portal's pictures, which all who wait for it share. Never destroyed, as the
/// queues.
auto& requests = *new std::map<std::string, std::shared_ptr<Askers>>;

bool isAwaited(const Askers& askers) {
    return std::ranges::any_of(askers, [](const Asker& one) { return !!one.done; });
}

struct KeptFile {
    std::string address;
    std::string file;
};

/// In the order of their arrival.
std::deque<KeptFile> keptFiles;

void keep(const std::string& address, const std::string& file) {
    static std::size_t bytes = 0;
    if (std::ranges::count(keptFiles, address, &KeptFile::address) > 0)
        return;
    keptFiles.push_back({address, file});
    for (bytes += file.size(); bytes > MOST_KEPT_BYTES; keptFiles.pop_front())
        bytes -= keptFiles.front().file.size();
}

void answer(const std::string& address, const std::string& file, const std::shared_ptr<Askers>& askers) {
    if (const auto latest = requests.find(address); latest != requests.end() && latest->second == askers)
        requests.erase(latest);
    std::map<std::optional<int>, std::optional<Image>> pictures;
    for (const Asker& asker : *askers) {
        const bool isNew = !pictures.contains(asker.maxSide);
        std::optional<Image>& picture = pictures[asker.maxSide];
        if (isNew && (picture = decode(file, asker.maxSide)))
            keep(address, file);
        guarded([&] { asker.done(picture); });
    }
}

} // namespace

void downloadPicture(const std::string& address, Callback<const std::optional<Image>&> done,
                     std::optional<int> maxSide) {
    std::shared_ptr<Askers>& latest = requests[address];
    // One that only closed screens wait for may hang on a connection that is dead by now.
    const bool joins = latest && isAwaited(*latest);
    if (!joins)
        latest = std::make_shared<Askers>();
    latest->push_back({std::move(done), maxSide});
    if (joins)
        return;
    const auto kept = std::ranges::find(keptFiles, address, &KeptFile::address);
    if (kept != keptFiles.end())
        post(appOwner().own([kept = *kept, askers = latest] { answer(kept.address, kept.file, askers); }));
    else
        download(
            address, [address, askers = latest](const std::string& file, bool) { answer(address, file, askers); },
            [askers = latest] { return isAwaited(*askers); });
}

void downloadPhoto(const std::string& address, Callback<const DownloadedPicture&> done, int maxSide,
                   std::function<bool()> wanted) {
    const auto onFile = [done, maxSide](const std::string& file, bool givenUp) {
        if (done)
            done({decode(file, maxSide), givenUp});
    };
    download(address, onFile, [done, wanted] { return done && (!wanted || wanted()); });
}

} // namespace kelmora
