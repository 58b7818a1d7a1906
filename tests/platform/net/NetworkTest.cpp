/*
 * Drives the TCP socket against a loopback server and the HTTP client against a scripted site.
 * Both answer through callbacks, so a test starts something, lets settleNetwork() move the traffic
 * and then compares what was recorded. Time limits follow the Scheduler's clock, which the tests
 * advance by hand, so half an hour passes without waiting.
 */
#include "support/platform/Network.h"
#include "platform/net/Http.h"
#include "platform/net/TcpSocket.h"
#include "platform/time/Scheduler.h"
#include "support/platform/ScriptedSite.h"

#include <QTcpServer>
#include <QTcpSocket>

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

// Keeps all signals in one list, so that a test checks their order and also that nothing else
// came.
struct Socket : testing::Test, Owner {
    Socket() {
        server.listen(QHostAddress::LocalHost);
        socket.connected.connect(own([this] { events.push_back("connected"); }));
        socket.received.connect(own([this](const Bytes& bytes) { events.emplace_back(bytes.begin(), bytes.end()); }));
        socket.closed.connect(own([this] { events.push_back("closed"); }));
        socket.failed.connect(own([this] { events.push_back("failed"); }));
    }

    // Returns the server's end of the new connection, or null if none arrived. The server is its
    // parent and deletes it.
    QTcpSocket* open() {
        socket.connect("127.0.0.1", server.serverPort());
        settleNetwork();
        return server.nextPendingConnection();
    }

    QTcpServer server;
    TcpSocket socket;
    std::vector<std::string> events;
};

TEST_F(Socket, deliversTheLastBytesBeforeThePeersCloseAndCanBeReused) {
    QTcpSocket* peer = open();
    peer->write("bye");
    peer->disconnectFromHost();
    settleNetwork();
    EXPECT_FALSE(socket.write(Bytes{1}));
    open();
    // Takes the clock past the connect time limit: a timer left over from either connect would add
    // a "failed" here.
    Scheduler::getInstance().advance(1min);
    EXPECT_THAT(events, ElementsAre("connected", "bye", "closed", "connected"));
}

TEST_F(Socket, closeSendsWhatWasWrittenAndIsSilent) {
    QTcpSocket* peer = open();
    // At 8 MiB this is more than socket buffers usually take at once, so part of it is still
    // queued when close() is called.
    const Bytes large(8 << 20, 'x');
    EXPECT_TRUE(socket.write(large));
    socket.close();
    while (peer->state() == QTcpSocket::ConnectedState)
        settleNetwork();
    EXPECT_EQ(peer->readAll().size(), qsizetype(large.size()));
    EXPECT_THAT(events, ElementsAre("connected"));
}

TEST_F(Socket, aListenerMayReconnect) {
    // Runs after the fixture's own listener, inside the delivery of "go". The old peer's close
    // then belongs to a connection already given up, so no "closed" may appear.
    socket.received.connect(own([this] { socket.connect("127.0.0.1", server.serverPort()); }));
    QTcpSocket* peer = open();
    peer->write("go");
    peer->disconnectFromHost();
    settleNetwork();
    EXPECT_THAT(events, ElementsAre("connected", "go", "connected"));
}

TEST_F(Socket, failsOnceAndNeverInsideTheCall) {
    const int unused = server.serverPort();
    server.close();
    // The first port has just stopped listening and 0 cannot be connected to. Either way the
    // failure comes after connect() has returned, and the extra minute shows that the time limit
    // does not report it again.
    for (const int port : {unused, 0}) {
        socket.connect("127.0.0.1", port);
        EXPECT_TRUE(events.empty());
        settleNetwork();
        Scheduler::getInstance().advance(1min);
        EXPECT_THAT(std::exchange(events, {}), ElementsAre("failed"));
    }
}

TEST_F(Socket, aConnectThatHangsFailsAfterTenSeconds) {
    // The server does listen, but without settleNetwork() the socket does not hear of it, which
    // looks like a hang until 9.9s + 0.1s reach the limit.
    socket.connect("127.0.0.1", server.serverPort());
    Scheduler::getInstance().advance(9.9s);
    EXPECT_TRUE(events.empty());
    Scheduler::getInstance().advance(0.1s);
    settleNetwork();
    EXPECT_THAT(events, ElementsAre("failed"));
}

TEST_F(Socket, leavesIpv6OutAfterAHangUntilTheNextFailure) {
    QTcpServer ipv6Server;
    if (!ipv6Server.listen(QHostAddress::LocalHostIPv6))
        GTEST_SKIP() << "This machine has no IPv6";
    socket.connect("::1", ipv6Server.serverPort());
    Scheduler::getInstance().advance(10s);
    settleNetwork();
    open();
    // After the hang the first attempt at ::1 fails although its server listens. That failure lets
    // IPv6 in again, so the second attempt connects.
    for (int attempts = 0; attempts < 2; ++attempts) {
        socket.connect("::1", ipv6Server.serverPort());
        settleNetwork();
    }
    EXPECT_THAT(events, ElementsAre("failed", "connected", "failed", "connected"));
}

struct Http : testing::Test, Owner {
    // Sends one request and returns its answer, or nothing if none came. The check before settling
    // shows that the callback does not run inside send(), and advancing by 0s runs calls already
    // due without bringing any time limit closer.
    std::optional<HttpResponse> fetch(const HttpRequest& request) {
        response.reset();
        http::send(request, own([this](const HttpResponse& given) { response = given; }));
        EXPECT_FALSE(response);
        settleNetwork();
        Scheduler::getInstance().advance(0s);
        return response;
    }

    ScriptedSite site;
    std::optional<HttpResponse> response;
};

TEST_F(Http, everyStatusReachesTheCallerWithItsBody) {
    // 901 and 912 lie outside the standard's range and must still arrive unchanged.
    for (const int status : {200, 404, 503, 901, 912}) {
        site.serve("/a", "body", status);
        EXPECT_EQ(fetch({site.url() + "a"}).value().status, status);
        EXPECT_EQ(response->body, "body");
    }
    site.drop("/a");
    // Status 0 means that there was no usable answer: here the site drops the request, below the
    // body is one byte over the limit.
    EXPECT_EQ(fetch({site.url() + "a"}).value().status, 0);
    site.serve("/a", std::string(http::MAX_BODY_BYTES + 1, 'x'));
    EXPECT_EQ(fetch({site.url() + "a"}).value().status, 0);
}

TEST_F(Http, unpacksNothingSinceAFewKilobytesCanTakeMinutes) {
    // qCompress() puts a four-byte length before the zlib stream. Without it the rest is what HTTP
    // calls deflate.
    const std::string packed = qCompress("body").sliced(4).toStdString();
    // Wraps the body in a single chunk with its size in hex: "body" becomes 4, body and the
    // closing 0, each ended by CR LF.
    const auto chunked = [](const std::string& body) {
        return QByteArray::number(qsizetype(body.size()), 16).toStdString() + "\r\n" + body + "\r\n0\r\n\r\n";
    };
    struct Case {
        std::string headers;
        std::string sent;
        std::string received;
    };
    // A content encoding is left for the caller to see, chunk framing is removed whatever its case
    // and spacing, and any other transfer coding empties the body, even when a second header names
    // it.
    for (const Case& c :
         std::vector<Case>{{"Content-Encoding: deflate\r\n", packed, packed},
                           {"transfer-encoding:  Chunked \r\n", chunked("body"), "body"},
                           {"Transfer-Encoding: deflate\r\n", packed, ""},
                           {"Transfer-Encoding: deflate, chunked\r\n", chunked(packed), ""},
                           {"Transfer-Encoding: chunked\r\nTransfer-Encoding: deflate\r\n", chunked(packed), ""}}) {
        site.serve("/a", c.sent, 200, c.headers);
        EXPECT_EQ(fetch({site.url() + "a"}).value().body, c.received) << c.headers;
    }
}

TEST_F(Http, escapesGoOutUnchangedAndNothingBreaksTheRequestLine) {
    // %u20AC is no valid percent escape but must stay. The raw line break has to be encoded, since
    // it would end the request line early.
    fetch({"https://www.site.example/nick?a=%u20AC%E9&b=x y\r\né", HttpRequest::Method::Post});
    EXPECT_EQ(site.requests().at(0).url, "https://www.site.example/nick?a=%u20AC%E9&b=x%20y%0D%0A%C3%A9");
    EXPECT_EQ(site.requests().at(0).method, "POST");
}

TEST_F(Http, followsRedirectsToTheWebOnly) {
    site.serve("/end", "arrived");
    site.redirect("/web", site.url() + "end");
    site.redirect("/file", "file:///etc/passwd");
    // Leads back to itself, so the client has to give up at some point and report status 0.
    site.redirect("/loop", "/loop");
    EXPECT_EQ(fetch({site.url() + "web"}).value().body, "arrived");
    for (const auto& address : {site.url() + "file", site.url() + "loop", std::string("file:///etc/passwd")})
        EXPECT_EQ(fetch({address}).value().status, 0) << address;
}

TEST_F(Http, followsFromHttpsOnlyToHttps) {
    site.serve("/end", "arrived");
    site.redirect("/up", "https://site.test/end");
    site.redirect("/down", site.url() + "end?pass=1");
    // Starts on http, rises to https and then falls back, so the rule must look at each hop and
    // not just at the first address.
    site.redirect("/upAndDown", "https://site.test/down");
    for (const char* address : {"https://site.test/down", "http://site.test/upAndDown"})
        EXPECT_EQ(fetch({address}).value().status, 0) << address;
    // The status alone would not show whether the query had already gone out unencrypted.
    EXPECT_TRUE(site.requests("/end").empty());
    for (const char* address : {"https://site.test/up", "http://site.test/up"})
        EXPECT_EQ(fetch({address}).value().body, "arrived") << address;
}

TEST_F(Http, eachRequestHasItsOwnTimeOut) {
    site.hold("/poll");
    std::vector<int> statuses;
    // Both requests wait at the same address. Thirty minutes end the one with 5s, giving 0, but
    // not the one with 3600s, which still gets its 200.
    for (const auto timeout : {5s, 3600s})
        http::send({.url = site.url() + "poll", .timeout = timeout},
                   own([&](const HttpResponse& given) { statuses.push_back(given.status); }));
    settleNetwork();
    Scheduler::getInstance().advance(30min);
    site.serve("/poll", "done");
    settleNetwork();
    EXPECT_THAT(statuses, ElementsAre(0, 200));
}

} // namespace
} // namespace kelmora::test
