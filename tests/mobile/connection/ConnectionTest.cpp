/*
 * Runs the client's link against a scripted server through the version check, the framing of
 * messages, heartbeats, timeouts and idle mode. A test makes the server act or lets time pass,
 * then compares the link's events as one line of text. Taking the events empties the list, so an
 * empty text means that nothing was reported since the last look.
 */
#include "LinkFixture.h"
#include "mobile/connection/Frames.h"
#include "support/wire/Hex.h"

namespace kelmora::test {
namespace {

using Connection = LinkFixture;
using testing::ElementsAre;

Bytes operator+(Bytes first, const Bytes& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

TEST_F(Connection, IsUsableOnceTheVersionIsAccepted) {
    // The server keeps its answer back, which shows the link between opening and acceptance: it is
    // not yet connected.
    server.hold("checkNetworkVersion");
    server.connectClient();
    EXPECT_EQ(server.last("MobileLoginHandler.checkNetworkVersion"), listOf(13));
    EXPECT_FALSE(link.isConnected());
    server.answer("checkNetworkVersion", true);
    EXPECT_EQ(takeEvents(), "completed");
    EXPECT_TRUE(link.isConnected());

    server.connectClient();
    EXPECT_TRUE(takeError("Connection already openned: "));
    EXPECT_EQ(server.count("checkNetworkVersion"), 1);
}

TEST_F(Connection, ARefusedVersionIsReportedAndNothingAfterIt) {
    server.reply("checkNetworkVersion", false);
    server.connectClient();
    // Longer than the timeout. Neither the silence nor the cut that follows may add an error to
    // the refusal.
    wait(60s);
    server.cut();
    EXPECT_EQ(takeEvents(), "wrongVersion");
    EXPECT_TRUE(link.hasConnectionFailed());
    EXPECT_FALSE(link.isConnected());
}

TEST_F(Connection, EveryWayOfNotGettingThroughIsOneErrorAndAllowsAnotherTry) {
    server.goDown();
    server.connectClient();
    // Sending on the link that failed must not report the same failure a second time.
    link.propagateMethod("A.lost");
    EXPECT_EQ(takeEvents(), "error");

    server.comeUp();
    server.hold("checkNetworkVersion");
    server.connectClient();
    server.cut();
    EXPECT_EQ(takeEvents(), "error");

    server.connectClient();
    // The server still holds its answer, so the link opens and then waits in vain for the version.
    wait(46s);
    EXPECT_EQ(takeEvents(), "");
    wait(1s);
    EXPECT_EQ(takeEvents(), "error");

    server.reply("checkNetworkVersion", true);
    connect();
}

TEST_F(Connection, ACallSentWhileConnectingDoesNotMuteLaterErrors) {
    link.connect("127.0.0.1", server.port());
    // The network is not settled in between, so this call meets a link that is still opening. It
    // gives an error, yet the connection completes, and a later timeout is still reported.
    link.propagateMethod("A.tooEarly");
    EXPECT_EQ(takeEvents(), "error completed");
    server.setSilent(true);
    wait(47s);
    EXPECT_EQ(takeEvents(), "checking error");
}

TEST_F(Connection, WritesFramesAndSaysGoodbye) {
    connect();
    link.propagateMethod("A.b", 7);
    link.closeConnection();
    // The length 0D counts the 13 bytes behind it, including the closing 4D. 00 03 is the length
    // of the name A.b, and the last four bytes before 4D are the argument 7. The single FF is the
    // goodbye.
    EXPECT_EQ(server.receivedBytes(), hex("6D 00 00 00 0D 00 03 41 2E 62 01 00 45 00 00 00 07 4D FF"));
    EXPECT_FALSE(server.hasClient());
    EXPECT_EQ(takeEvents(), "");
}

TEST_F(Connection, ReadsFramesHoweverTheyAreSplitOrJoined) {
    connect();
    RecordingListener listener;
    // The arguments hold the bytes that begin a frame, end one and are a heartbeat.
    const Value::List args = listOf("mMH", listOf(0x6D, 0x48));
    // The zero byte between the frames has to be skipped.
    const Bytes stream = encodeFrame("K.take", args) + hex("00") + encodeFrame("K.take", {2});
    // The stream is cut once at each position, the first time before its first byte, so both
    // frames get split in their header, body and end.
    for (auto cut = stream.begin(); cut != stream.end(); ++cut) {
        server.sendRaw({stream.begin(), cut});
        server.sendRaw({cut, stream.end()});
        ASSERT_THAT(std::exchange(listener.taken, {}), ElementsAre(args, listOf(2))) << cut - stream.begin();
    }
    for (const std::uint8_t byte : stream) {
        server.sendRaw({byte});
    }
    EXPECT_THAT(listener.taken, ElementsAre(args, listOf(2)));
    // The 0x48 inside the arguments must not be echoed as a heartbeat.
    EXPECT_EQ(server.receivedBytes(), Bytes());
}

TEST_F(Connection, EchoesHeartbeats) {
    connect();
    server.setSilent(true);
    server.sendRaw(hex("48 00 48"));
    EXPECT_EQ(server.receivedBytes(), hex("48 48"));
}

TEST_F(Connection, ReadsTheFramesBehindOneThatFailsOrTakesLong) {
    connect();
    RecordingListener listener;
    // The first callback throws and the second moves the clock on while its frame is still being
    // handled. Neither may keep the frames behind it from being read.
    link.propagateMethodCallback("X.bad", own([] { throw std::runtime_error("boom"); }));
    link.propagateMethodCallback("X.slow", own([] { Scheduler::getInstance().advance(5s); }));
    Bytes broken = encodeFrame("K.take", {1});
    // A wrong last byte spoils this frame alone, because its length still tells where the next one
    // begins.
    broken.back() = 0x4C;
    const auto reply = [](const char* name) { return encodeFrame("QXMESharedController.setMethodReturn", {name, 1}); };
    server.sendRaw(broken + reply("X.bad") + encodeFrame("K.take", {2}) + reply("X.slow") + encodeFrame("K.take", {3}));
    EXPECT_TRUE(takeError("Invalid method ending."));
    EXPECT_TRUE(takeError("boom"));
    EXPECT_THAT(listener.taken, ElementsAre(listOf(2), listOf(3)));
}

TEST_F(Connection, AnImpossibleFrameLengthBreaksTheLink) {
    // The first length is negative as a signed number. The second is 16777217, one more than the
    // 01 00 00 00 that is accepted below.
    for (const char* header : {"6D FF FF FF FF", "6D 01 00 00 01"}) {
        connect();
        server.sendRaw(hex(header));
        EXPECT_EQ(takeEvents(), "error") << header;
        EXPECT_FALSE(server.hasClient());
    }
    connect();
    server.sendRaw(hex("6D 01 00 00 00"));
    EXPECT_EQ(takeEvents(), "");
}

TEST_F(Connection, WarnsAfterHalfTheTimeoutAndDropsAfterAllOfIt) {
    connect();
    server.setSilent(true);
    // The timeout is 46 seconds, so the warning is due at 23: nothing is reported at 22.
    wait(22s);
    EXPECT_EQ(takeEvents(), "");
    wait(1s);
    EXPECT_EQ(takeEvents(), "checking");
    // The warning also sends a log line and a heartbeat of the client's own, to which a living
    // server can respond.
    EXPECT_EQ(server.receivedBytes(),
              encodeFrame("MobileLoginHandler.log", {1, "CHECKING_CONNECTION_EVENT", ""}) + hex("48"));
    server.sendHeartbeat();
    wait(1s);
    EXPECT_EQ(takeEvents(), "fine");

    // The last heartbeat came one second before this wait. The silence is thus 46 seconds after
    // it, which is still allowed, and 47 when the link is dropped.
    wait(45s);
    EXPECT_EQ(takeEvents(), "checking");
    wait(1s);
    EXPECT_EQ(takeEvents(), "error");
    EXPECT_TRUE(server.logged("timeout error"));
    EXPECT_FALSE(server.hasClient());
}

TEST_F(Connection, IdleModeReportsNothingUntilItEnds) {
    connect();
    server.setSilent(true);
    QXMESharedController::setNetworkInIdleMode();
    EXPECT_EQ(server.last("setHeartBeatTimeout"), listOf(300000));
    // Beyond even the idle limit of 300 seconds, and then the link is cut as well; both stay
    // unreported until idle mode ends.
    wait(400s);
    server.cut();
    link.propagateMethod("A.lost");
    EXPECT_EQ(takeEvents(), "");

    QXMESharedController::restoreNetwork();
    // The client waits a second longer than the 45000 milliseconds it announces to the server.
    EXPECT_EQ(link.timeout(), 46s);
    wait(1s);
    EXPECT_EQ(takeEvents(), "error");
    connect();
    // The old link was dead when idle mode ended, so the normal timeout is announced on the new
    // one, after the connection is made.
    wait(1s);
    EXPECT_THAT(server.calls("setHeartBeatTimeout"), ElementsAre(listOf(45000)));
}

TEST_F(Connection, AQuietLinkSurvivesTheEndOfIdleMode) {
    connect();
    QXMESharedController::setNetworkInIdleMode();
    // Longer than the normal timeout, but going back to that timeout must not drop the link.
    wait(100s);
    QXMESharedController::restoreNetwork();
    wait(5s);
    EXPECT_EQ(takeEvents(), "");
    EXPECT_EQ(server.last("setHeartBeatTimeout"), listOf(45000));
}

TEST_F(Connection, LogLinesWaitForTheLinkAndLoseTheirLevel) {
    QXMESharedController::log("early", QXMESharedController::ERROR);
    server.connectClient();
    QXMESharedController::log("late", QXMESharedController::ERROR);
    // The line that had to wait arrives with level 1, although it was logged as an error. The one
    // logged on an open link keeps its 4.
    EXPECT_THAT(server.calls("log"), ElementsAre(listOf(1, "early", ""), listOf(4, "late", "")));
    EXPECT_THAT(takeErrors(), ElementsAre("early", "late"));

    QXMESharedController::log(std::string(70'000, 'x'));
    // The longest text that a two-byte length can describe; the rest is cut off.
    EXPECT_EQ(server.last("log").at(1).asString().size(), 65535U);
}

} // namespace
} // namespace kelmora::test
