/*
 * Runs HTTP requests through libcurl's multi interface on Qt's event loop. `send` routes the
 * address and hands it to one shared `Client`, which keeps a `Transfer` for each pending request.
 * libcurl names the sockets and the delay it waits for; notifiers and a timer then call `drive`,
 * which passes ended transfers to `finish`. There a redirect is put back to work, and anything
 * else leaves the map and is reported. Nothing here locks, so calls belong on the loop's thread.
 */
#include "platform/net/Http.h"

#include "platform/core/Unicode.h"
#include "platform/net/Router.h"
#include "platform/net/Url.h"
#include "platform/time/Scheduler.h"

#include <QCoreApplication>
#include <QPointer>
#include <QSocketNotifier>
#include <QTimer>

#include <curl/curl.h>

// libcurl rather than Qt's client: QUrl cannot hold the "%uXXXX" escapes that the site expects.

namespace kelmora::http {
namespace {

// The eighth redirect of a request is still followed and the ninth is refused.
constexpr int MAX_REDIRECTS = 8;

/// Where a request for the address really goes; none when it is refused.
std::optional<std::string> route(const std::string& address) {
    // An address that is not a web address is refused before the router is asked.
    return url::isWeb(address) ? Router::get().route(address) : std::nullopt;
}

bool isSecure(const std::string& address) {
    // Lower-cased first, since a scheme may be written "HTTPS:" as well.
    return unicode::toLower(address).starts_with("https:");
}

std::string encodeIllegalBytes(const std::string& address) {
    std::string out;
    // Passes '!' to '~' unchanged, including '%', so existing escapes are not encoded twice.
    // Non-ASCII bytes fail one of the two tests whether char is signed or not.
    for (const char c : address)
        out += c > ' ' && c < 127 ? std::string(1, c) : url::encode({&c, 1});
    return out;
}

// One request through all its redirects. libcurl keeps a pointer to it for `collect`, so it must
// stay at one address while its handle is in use. The timeout callback is owned by it and ends
// with it.
struct Transfer : Owner {
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle{curl_easy_init(), curl_easy_cleanup};
    Callback<const HttpResponse&> done;
    HttpRequest request;
    int redirects = 0;
    std::string body;

    static std::size_t collect(char* data, std::size_t, std::size_t size, void* self) {
        std::string& body = static_cast<Transfer*>(self)->body;
        // Returning less than was offered makes libcurl abort with a write error. A body of
        // exactly MAX_BODY_BYTES still passes.
        if (body.size() + size > MAX_BODY_BYTES)
            return 0;
        body.append(data, size);
        return size;
    }

    /// libcurl unpacks these codings unasked, and a few kilobytes can keep it busy for minutes.
    static std::size_t refusePacked(char* data, std::size_t, std::size_t size, void*) {
        // Header lines come one per call, with their line end, which `trimmed` removes.
        // "Transfer-Encoding: gzip, chunked" leaves "gzip, chunked", which is not plain "chunked",
        // so the transfer is aborted.
        const QByteArray line = QByteArray(data, qsizetype(size)).toLower();
        const bool packed =
            line.startsWith("transfer-encoding:") && line.mid(line.indexOf(':') + 1).trimmed() != "chunked";
        return packed ? 0 : size;
    }

    void configure(const std::string& address) {
        // Runs again for each redirect, so the body of the redirecting answer and all earlier
        // options are dropped first. A POST that became a GET would otherwise keep its POST
        // option.
        body.clear();
        curl_easy_reset(handle.get());
        // The value goes through a variadic call without conversion, so numeric options must be
        // passed as long. libcurl copies the URL, which lets the temporary string go; it does not
        // copy POSTFIELDS, where a literal lives long enough.
        const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle.get(), option, value); };
        set(CURLOPT_URL, encodeIllegalBytes(address).c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_USERAGENT, "Kelmora");
        set(CURLOPT_NOSIGNAL, 1L);
        // Giving up on a request must not wait for a slow name look-up.
        set(CURLOPT_QUICK_EXIT, 1L);
        // A change of network leaves idle connections dead, and a request on one hangs until it times out. libcurl's
        // clock stands still while a laptop sleeps, so these few seconds may be all that it counts.
        set(CURLOPT_MAXAGE_CONN, 3L);
        // Over HTTP/2 each new request would join those that hang on a dead connection, and so keep it in use.
        set(CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
        set(CURLOPT_HEADERFUNCTION, &Transfer::refusePacked);
        set(CURLOPT_WRITEFUNCTION, &Transfer::collect);
        set(CURLOPT_WRITEDATA, this);
        // An empty proxy also overrides the proxy environment variables, so loopback is reached
        // directly.
        if (url::host(address) == "127.0.0.1")
            set(CURLOPT_PROXY, "");
        if (request.method == HttpRequest::Method::Post)
            set(CURLOPT_POSTFIELDS, "");
    }

    /// Aims at a redirect's target, if that is allowed. libcurl cannot be told to refuse only the steps out of https.
    bool follow(const std::string& location, long status) {
        // The target is routed like a first address, but `request.url` keeps the unrouted one. The
        // https rule thus compares the addresses as the site gave them, not where the router sent
        // them.
        const auto address = route(location);
        if (!address || ++redirects > MAX_REDIRECTS || (isSecure(request.url) && !isSecure(location)))
            return false;
        request.url = location;
        // Only 307 and 308 keep the method: a POST answered with 302 goes on as a GET.
        if (status != 307 && status != 308)
            request.method = HttpRequest::Method::Get;
        configure(*address);
        return true;
    }
};

/// Runs libcurl's transfers on Qt's loop.
class Client : public QObject {
public:
    explicit Client(QObject* parent) : QObject(parent), multi_(curl_multi_init()) {
        curl_multi_setopt(multi_, CURLMOPT_SOCKETFUNCTION, &Client::watchSocket);
        curl_multi_setopt(multi_, CURLMOPT_SOCKETDATA, this);
        curl_multi_setopt(multi_, CURLMOPT_TIMERFUNCTION, &Client::setTimer);
        curl_multi_setopt(multi_, CURLMOPT_TIMERDATA, this);
        timer_.setSingleShot(true);
        connect(&timer_, &QTimer::timeout, this, [this] { drive(CURL_SOCKET_TIMEOUT, 0); });
    }

    ~Client() override {
        // Handles must leave the multi handle before they are cleaned up, which happens when
        // `transfers_` is destroyed after this body. No `done` is called for them.
        for (const auto& [handle, transfer] : transfers_)
            curl_multi_remove_handle(multi_, handle);
        curl_multi_cleanup(multi_);
    }

    void start(const std::string& address, const HttpRequest& request, Callback<const HttpResponse&> done) {
        auto transfer = std::make_unique<Transfer>();
        CURL* handle = transfer->handle.get();
        transfer->done = std::move(done);
        transfer->request = request;
        transfer->configure(address);
        // Armed once and not renewed by `follow`, so the timeout covers the request with all its
        // redirects.
        after(request.timeout, transfer->own([this, handle] { finish(handle, CURLE_OPERATION_TIMEDOUT); }));
        // Entered in the map before libcurl gets the handle, because `finish` looks the transfer
        // up by it.
        transfers_.emplace(handle, std::move(transfer));
        curl_multi_add_handle(multi_, handle);
    }

    int pendingCount() const { return int(transfers_.size()); }

private:
    struct Watch {
        QSocketNotifier* readable;
        QSocketNotifier* writable;
    };

    static int watchSocket(CURL*, curl_socket_t socket, int what, void* self, void*) {
        static_cast<Client*>(self)->watch(socket, what);
        return 0;
    }

    static int setTimer(CURLM*, long milliseconds, void* self) {
        QTimer& timer = static_cast<Client*>(self)->timer_;
        // A negative delay means that no timer is wanted. Zero still waits for the loop, as
        // libcurl must not be called again from inside its own callback.
        milliseconds < 0 ? timer.stop() : timer.start(int(milliseconds));
        return 0;
    }

    void watch(curl_socket_t socket, int what) {
        if (!watches_.contains(socket))
            watches_[socket] = {notifier(socket, QSocketNotifier::Read, CURL_CSELECT_IN),
                                notifier(socket, QSocketNotifier::Write, CURL_CSELECT_OUT)};
        const Watch watch = watches_.at(socket);
        // CURL_POLL_INOUT enables both notifiers; CURL_POLL_REMOVE enables neither. They are then
        // deleted later, not at once, since this may run inside the signal of one of them.
        watch.readable->setEnabled(what == CURL_POLL_IN || what == CURL_POLL_INOUT);
        watch.writable->setEnabled(what == CURL_POLL_OUT || what == CURL_POLL_INOUT);
        if (what == CURL_POLL_REMOVE) {
            watch.readable->deleteLater();
            watch.writable->deleteLater();
            watches_.erase(socket);
        }
    }

    QSocketNotifier* notifier(curl_socket_t socket, QSocketNotifier::Type type, int event) {
        auto* made = new QSocketNotifier(socket, type, this);
        connect(made, &QSocketNotifier::activated, this, [this, socket, event] { drive(socket, event); });
        return made;
    }

    void drive(curl_socket_t socket, int event) {
        int remaining = 0;
        curl_multi_socket_action(multi_, socket, event, &remaining);
        // The message is no longer valid once its handle is removed, so `finish` receives the two
        // values rather than the message.
        while (const CURLMsg* message = curl_multi_info_read(multi_, &remaining))
            finish(message->easy_handle, message->data.result);
    }

    void finish(CURL* handle, CURLcode result) {
        long status = 0;
        const char* location = nullptr;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(handle, CURLINFO_REDIRECT_URL, &location);
        const bool redirected = result == CURLE_OK && location;
        // Removed before `follow` changes its options. The location belongs to the handle, but
        // `follow` receives it as a string of its own, which survives the reset in `configure`.
        curl_multi_remove_handle(multi_, handle);
        if (redirected && transfers_.at(handle)->follow(location, status)) {
            curl_multi_add_handle(multi_, handle);
            return;
        }

        // Taken out of the map before `done` runs, so the callback may send new requests and no
        // longer finds this one counted as pending.
        const auto transfer = std::move(transfers_.extract(handle).mapped());
        HttpResponse response;
        // An answer such as 404 is a success for libcurl and arrives with its status and body. A
        // refused redirect keeps status 0 and carries only an error.
        if (result == CURLE_OK && !redirected)
            response = {int(status), std::move(transfer->body), {}};
        else
            response.error = redirected ? "redirect refused" : curl_easy_strerror(result);
        guarded([&] { transfer->done(response); });
    }

    CURLM* multi_;
    QTimer timer_;
    std::map<curl_socket_t, Watch> watches_;
    std::map<CURL*, std::unique_ptr<Transfer>> transfers_;
};

// The application owns the client and deletes it; the pointer then turns null by itself.
QPointer<Client> client;

} // namespace

void send(const HttpRequest& request, Callback<const HttpResponse&> done) {
    const auto address = route(request.url);
    if (!address) {
        // Posted, so that `done` does not run inside `send` even for a refusal.
        post(appOwner().own([done] { done({.error = "address refused"}); }));
        return;
    }
    if (!client)
        client = new Client(QCoreApplication::instance());
    client->start(*address, request, std::move(done));
}

void get(const std::string& url, Callback<const HttpResponse&> done) {
    send({.url = url}, std::move(done));
}

int pendingCount() {
    return client ? client->pendingCount() : 0;
}

} // namespace kelmora::http
