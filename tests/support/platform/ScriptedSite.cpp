#include "support/platform/ScriptedSite.h"

#include "platform/net/Router.h"
#include "platform/net/Url.h"

#include <QNetworkProxy>
#include <QTcpServer>
#include <QTcpSocket>

namespace kelmora::test {
namespace {

/// A stand-in request is for this path followed by the original scheme and host, percent-encoded, and its own path.
constexpr std::string_view STAND_IN = "/@";

class LoopbackRouter : public Router {
public:
    explicit LoopbackRouter(std::string site = {}) : site_(std::move(site)) {}

    bool allowsHost(const std::string& host) const override {
        return host == "127.0.0.1" || host == "localhost" || host == "::1";
    }

    std::optional<std::string> route(const std::string& address) const override {
        if (site_.empty())
            return allowsHost(url::host(address)) ? std::optional(address) : std::nullopt;
        // The shipped configuration names loopback too, on ports where nothing listens.
        if (address.starts_with(site_))
            return address;
        const auto rest = std::min(address.find_first_of("/?", address.find("://") + 3), address.size());
        return site_ + std::string(STAND_IN) + url::encode(address.substr(0, rest)) +
               (address[rest] == '/' ? "" : "/") + address.substr(rest);
    }

private:
    std::string site_;
};

std::string response(int status, const std::string& headers, const std::string& body) {
    return "HTTP/1.1 " + std::to_string(status) +
           " Scripted\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers +
           "\r\n" + body;
}

std::multimap<std::string, QTcpSocket*> held;

} // namespace

class ScriptedSite::Server : public QTcpServer {
public:
    Server() {
        setProxy(QNetworkProxy::NoProxy);
        if (!listen(QHostAddress::LocalHost))
            throw std::runtime_error("The scripted site cannot listen");
        connect(this, &QTcpServer::newConnection, this, &Server::accept);
    }

    std::string origin() const { return "http://127.0.0.1:" + std::to_string(serverPort()); }

    /// No answer holds a request, and an empty one hangs up.
    void script(const std::string& path, std::optional<std::string> answer) {
        answers_[path] = std::move(answer);
        for (const auto& [heldPath, socket] : std::exchange(held, {}))
            respond(heldPath, socket);
    }

    std::vector<Request> requests;

private:
    void accept() {
        while (QTcpSocket* socket = nextPendingConnection()) {
            connect(socket, &QTcpSocket::readyRead, this, [this, socket] { read(socket); });
            connect(socket, &QTcpSocket::disconnected, this, [socket] {
                std::erase_if(held, [&](const auto& entry) { return entry.second == socket; });
                socket->deleteLater();
            });
        }
    }

    void read(QTcpSocket* socket) {
        if (!socket->peek(socket->bytesAvailable()).contains("\r\n\r\n"))
            return;
        const auto words = socket->readAll().split(' ');
        Request request{.method = words.value(0).toStdString(), .target = words.value(1).toStdString()};
        std::string asked = origin();
        if (request.target.starts_with(STAND_IN)) {
            const auto rest = request.target.find('/', STAND_IN.size());
            asked = url::decode(request.target.substr(STAND_IN.size(), rest - STAND_IN.size()));
            request.target.erase(0, rest);
        }
        request.url = asked + request.target;
        const auto question = request.target.find('?');
        request.path = request.target.substr(0, question);
        if (question != std::string::npos)
            request.query = url::parseQuery(request.target.substr(question + 1));
        requests.push_back(request);
        respond(request.path, socket);
    }

    void respond(const std::string& path, QTcpSocket* socket) {
        const auto answer = answers_.contains(path) ? answers_.at(path) : response(404, "", "");
        if (!answer) {
            held.emplace(path, socket);
            return;
        }
        socket->write(answer->data(), qint64(answer->size()));
        socket->disconnectFromHost();
    }

    std::map<std::string, std::optional<std::string>> answers_;
};

ScriptedSite::ScriptedSite() : server_(std::make_unique<Server>()) {
    Router::install<LoopbackRouter>(server_->origin());
}

ScriptedSite::~ScriptedSite() {
    held.clear();
    keepToLoopback();
}

std::string ScriptedSite::url() const {
    return server_->origin() + "/";
}

void ScriptedSite::serve(const std::string& path, std::string body, int status, const std::string& headers) {
    server_->script(path, response(status, headers, body));
}

void ScriptedSite::redirect(const std::string& path, const std::string& location) {
    server_->script(path, response(302, "Location: " + location + "\r\n", ""));
}

void ScriptedSite::hold(const std::string& path) {
    server_->script(path, std::nullopt);
}

void ScriptedSite::drop(const std::string& path) {
    server_->script(path, "");
}

std::vector<ScriptedSite::Request> ScriptedSite::requests(const std::string& path) const {
    auto found = server_->requests;
    std::erase_if(found, [&](const Request& request) { return !path.empty() && request.path != path; });
    return found;
}

int ScriptedSite::heldCount() {
    return int(held.size());
}

void keepToLoopback() {
    Router::install<LoopbackRouter>();
}

} // namespace kelmora::test
