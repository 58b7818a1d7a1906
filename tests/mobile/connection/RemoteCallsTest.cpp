/*
 * Checks calls in both directions over an open link: how answers find their callbacks, which calls
 * are sent again after a lost connection, how cached requests are shared, and how calls from the
 * server reach a listener. Callbacks write "tag=value" into the fixture's events, so one line of
 * text shows who was answered, with what and in which order. Connecting again clears the server's
 * record, so later counts concern the new link alone.
 */
#include "LinkFixture.h"
#include "mobile/utils/NotificationManager.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ServerChoice.h"

namespace kelmora::test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct RemoteCalls : LinkFixture {
    RemoteCalls() { connect(); }
};

TEST_F(RemoteCalls, RepliesGoToTheCallsOfTheirNameInOrder) {
    // Owns the first callback and is destroyed before the answers arrive.
    auto closedScreen = std::make_unique<Owner>();
    link.propagateMethodCallback("X.m", closedScreen->own([] { FAIL(); }));
    link.propagateMethodCallback("X.m", into("a"));
    link.propagateMethodCallback("X.other", into("other"));
    link.propagateMethodCallback("X.m", into("b"));
    closedScreen.reset();
    // Answer 0 belongs to the closed screen and is used up in silence. 1 and 2 go to a and b, and
    // 3 finds nobody waiting. The call to X.other has another name and goes on waiting.
    for (int value = 0; value < 4; ++value) {
        server.answer("X.m", value);
    }
    EXPECT_EQ(takeEvents(), "a=1 b=2");
}

TEST_F(RemoteCalls, AnExceptionGoesToTheErrorCallbackOrElseGivesNull) {
    server.fail("X.m", "why");
    link.propagateMethodWithErrorCallback("X.m", into("ok"), into("failed"), {});
    link.propagateMethodCallback("X.m", into("plain"));
    Owner screen;
    // The screen owns only the error callback, yet cancelling it silences the whole call,
    // including the other callback, which belongs to the fixture.
    link.propagateMethodWithErrorCallback("X.m", into("outlives"), screen.own([] {}), {});
    screen.cancelCallbacks();
    EXPECT_EQ(takeEvents(), "failed=why plain=null");
}

TEST_F(RemoteCalls, ACallThatCannotBeWrittenIsNeitherSentNorAwaited) {
    // The text is too long for its length field, so writing the call throws. Had its callback
    // stayed in the queue, it would have received the answer meant for "good".
    EXPECT_THROW(link.propagateMethodCallback("X.m", into("bad"), std::string(70'000, 'x')), ValueError);
    server.reply("X.m", 1);
    link.propagateMethodCallback("X.m", into("good"));
    EXPECT_EQ(takeEvents(), "good=1");
}

TEST_F(RemoteCalls, NothingAwaitedSurvivesTheEndOfAConnection) {
    // The server cuts the link, the client closes it, or an impossible frame length breaks it.
    const std::function<void()> endings[] = {[&] { server.cut(); }, [&] { link.closeConnection(); },
                                             [&] {
                                                 server.sendRaw({0x6D, 0xFF, 0, 0, 0});
                                             }};
    for (const auto& end : endings) {
        link.propagateMethodCallback("X.m", into("old"));
        link.get("X.cached", into("oldCached"), 0s);
        end();
        takeEvents();
        connect();
        link.propagateMethodCallback("X.m", into("new"));
        link.get("X.cached", into("newCached"), 0s);
        // The request went out anew on this link instead of joining the one that the old link left
        // unanswered.
        EXPECT_EQ(server.count("X.cached"), 1);
        server.answer("X.m", 1);
        server.answer("X.cached", 2);
        EXPECT_EQ(takeEvents(), "new=1 newCached=2");
    }
}

TEST_F(RemoteCalls, ACallWithRetryGoesOutASecondAfterTheNextConnection) {
    link.closeConnection();
    server.reply("setPushToken", "stored");
    // The last argument asks for a retry, so the call is kept although there is no link.
    link.propagateMethodWithErrorCallback("MobileLoginHandler.setPushToken", into("token"), {}, {"s3cret"}, true);
    EXPECT_TRUE(link.hasMethodsWaitingToRetry());
    connect();
    EXPECT_EQ(server.count("setPushToken"), 0);
    wait(1s);
    EXPECT_EQ(takeEvents(), "token=stored");
    EXPECT_FALSE(link.hasMethodsWaitingToRetry());
    EXPECT_TRUE(wasLogged("Methods to flush: MobileLoginHandler.setPushToken"));
    // The log names the waiting methods but must not show their arguments, which may be secret.
    EXPECT_FALSE(wasLogged("s3cret"));
}

TEST_F(RemoteCalls, ACallWithRetryIsSentAgainIfItsLinkDiesBeforeTheServerSaysAnything) {
    const auto send = [&](const char* name, bool retry) {
        link.propagateMethodWithErrorCallback(name, into(name), {}, {40}, retry);
    };
    send("X.received", true);
    // Anything the server sends shows that it was still there after X.received, so that call is
    // not repeated.
    server.call("K.take");
    send("X.answered", true);
    server.answer("X.answered", 1);
    // Sent without retry, so it is lost with the link.
    send("X.bare", false);
    // Nothing comes from the server after this call, so it alone has to go out again.
    send("X.prize", true);
    server.cut();
    EXPECT_EQ(takeEvents(), "X.answered=1 error");

    // This link dies before the call has gone out again, and the next one before its answer.
    for (const auto& lasts : {0s, 2s}) {
        connect();
        // The repeat is due one second after connecting. With 0 seconds the link is cut before it,
        // with 2 seconds after it but before the answer; the call has to survive both.
        wait(lasts);
        server.cut();
        EXPECT_EQ(takeEvents(), "error");
        wait(2s);
    }
    connect();
    wait(2s);
    // Neither the earlier calls nor a second copy of this one go out.
    EXPECT_THAT(server.names(), ElementsAre("X.prize"));
    server.answer("X.prize", 40);
    EXPECT_EQ(takeEvents(), "X.prize=40");
}

TEST_F(RemoteCalls, EqualCachedRequestsShareOneCallAndItsResult) {
    link.get("X.m", into("a"), 60s, {1, "x"});
    link.get("X.m", into("other"), 60s, {2});
    // Joins the first request, which is still unanswered and has the same arguments, although
    // another one was sent in between.
    link.get("X.m", into("b"), 60s, {1, "x"});
    EXPECT_THAT(server.calls("X.m"), ElementsAre(listOf(1, "x"), listOf(2)));
    server.answer("X.m", "first");
    // Answers follow the order of the requests, so the exception belongs to the one with argument
    // 2, whose callback gets null.
    server.raise("X.m", "why");
    EXPECT_EQ(takeEvents(), "a=first b=first other=null");

    wait(59s);
    takeEvents();
    server.reply("X.m", "fresh");
    link.get("X.m", into("c"), 60s, {1, "x"});
    link.get("X.m", into("d"), 60s, {2});
    // Read without settling the network: c is answered at once from the cache, 59 seconds into its
    // 60, while d has to ask the server.
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("c=first"));
    EXPECT_EQ(takeEvents(), "d=fresh") << "an exception is not kept";
    // The 60 seconds are now over, so the same request is sent again.
    wait(1s);
    link.get("X.m", into("expired"), 60s, {1, "x"});
    EXPECT_EQ(takeEvents(), "expired=fresh");

    link.cleanCache();
    link.get("X.m", into("cleaned"), 1h, {2});
    EXPECT_EQ(takeEvents(), "cleaned=fresh");

    server.hold("X.m");
    link.get("X.m", into("dropped"), 1h, {3});
    // The request is still open here. Its callback is dropped, and the answer that comes later
    // must not enter the cache, or the next request would be given "late".
    link.cleanCache();
    server.answer("X.m", "late");
    link.get("X.m", into("next"), 1h, {3});
    server.answer("X.m", "own");
    EXPECT_EQ(takeEvents(), "next=own") << "an answer to a request from before is not kept either";
}

// With the last argument true, the method's name alone is the key, so b gets the result of a in
// spite of its other argument. c leaves it out and asks the server.
TEST_F(RemoteCalls, ARequestByNameOnlyIgnoresItsArguments) {
    server.replyWith("X.m", [](const Value::List& args) { return args.at(0); });
    link.get("X.m", into("a"), 60s, {true}, true);
    settleNetwork();
    link.get("X.m", into("b"), 60s, {false}, true);
    link.get("X.m", into("c"), 60s, {false});
    EXPECT_EQ(takeEvents(), "a=true b=true c=false");
}

TEST_F(RemoteCalls, NotificationsAreCachedUnlessForced) {
    server.reply("MobileLoginHandler.getNotifications", listOf("hi"));
    const auto requestsAfterFetch = [this] {
        wait(1s);
        NotificationManager::getNotifications(into("n"));
        return server.count("getNotifications");
    };
    EXPECT_EQ(requestsAfterFetch(), 1);
    EXPECT_EQ(requestsAfterFetch(), 1);
    // The force is spent by one request: the count rises to 2 and stays there.
    NotificationManager::forceUpdate = true;
    EXPECT_EQ(requestsAfterFetch(), 2);
    EXPECT_EQ(requestsAfterFetch(), 2);
}

TEST_F(RemoteCalls, AliasesLastForOneConnection) {
    RecordingListener listener;
    // The client has no map for K yet, so it asks for one. Once the map is set, the same question
    // is answered with a notification.
    server.call("QXMESharedController.hasClientMethodsMap", "K", 3);
    EXPECT_EQ(server.last("giveMeClientMethodMap"), listOf("K", 3));
    // The version comes as a text here and as a number in the question, and the two must count as
    // equal.
    server.call("QXMESharedController.setClientMethodsMap", "K", "3", Map{{1, "take"}});
    server.call("QXMESharedController.hasClientMethodsMap", "K", 3);
    EXPECT_THAT(server.calls("notifyClientHasMethodsMap"), ElementsAre(listOf("K"), listOf("K")));
    server.call("QXMESharedController.addClientClassesMap", "c1", "K");
    // c1 stands for K and 1 for take, so this is the call K.take.
    server.call("c1.1", "aliased");

    server.cut();
    takeEvents();
    connect();
    // The alias c1 was learned on the old link and must not work on this one, while the plain name
    // does.
    server.call("c1.take", "stale");
    server.call("K.take", "plain");
    EXPECT_THAT(listener.taken, ElementsAre(listOf("aliased"), listOf("plain")));
}

TEST_F(RemoteCalls, TheOldestEndpointAnswersUntilItClosesOrTheLinkFails) {
    RecordingListener older;
    RecordingListener newer;
    // Both listeners answer to K, but only the one registered first gets the call.
    server.call("K.take", 1);
    older.shared.close();
    server.call("K.take", 2);
    EXPECT_THAT(older.taken, ElementsAre(listOf(1)));
    EXPECT_THAT(newer.taken, ElementsAre(listOf(2)));

    link.closeConnection();
    // Sending on a closed link removes the endpoints that are still registered.
    link.propagateMethod("A.lost");
    EXPECT_THAT(link.getShareds(), IsEmpty());
}

TEST_F(RemoteCalls, WhatPlayersWriteComesCutBetweenTwoCharacters) {
    // Registers only the chat methods and leaves out those of the base. Each keeps what it is
    // given, so the list shows the text after any cutting.
    struct : RecordingListener {
        void registerCalls(CallTable& calls) override {
            for (const char* name : {"userMessage", "onUserMessage", "onPrivateMessage", "chat", "anonymousMessage"})
                calls.addVariadic(name, [this](const Value::List& args) { return taken.emplace_back(args); });
        }
    } listener;
    // 1000 letters of two bytes each. One letter more is dropped whole and never split into half a
    // character.
    const std::string longest = QXStringUtils::replaceAll(std::string(1000, 'a'), "a", "é");
    server.call("K.userMessage", "bia", longest + "é", "EAST");
    server.call("K.onUserMessage", "bia", longest + "é");
    server.call("K.onPrivateMessage", "bia", longest + "é", 1.7e12);
    server.call("K.chat", listOf("bia", longest + "é"));
    // This method is not among those that are shortened, so the extra letter stays.
    server.call("K.anonymousMessage", longest + "é");
    // Bytes that can only continue a character: stepping back to where one begins leaves nothing.
    server.call("K.userMessage", "bia", std::string(60'000, '\x80'), "EAST");
    // Of the 30 line separators, 20 become line breaks and the other 10 blanks.
    server.call("K.chat", QXStringUtils::replaceAll(std::string(30, 'a'), "a", "\u2028"));
    EXPECT_THAT(listener.taken,
                ElementsAre(listOf("bia", longest, "EAST"), listOf("bia", longest), listOf("bia", longest, 1.7e12),
                            listOf(listOf("bia", longest)), listOf(longest + "é"), listOf("bia", "", "EAST"),
                            listOf(std::string(20, '\n') + std::string(10, ' '))))
        << "a break costs a whole line";
}

TEST_F(RemoteCalls, OnlyListedOperationsRunAndAFailureStopsNothing) {
    RecordingListener listener;
    server.call("K.explode");
    EXPECT_TRUE(takeError("Error in K.explode():"));
    // A real method of the listener, but not a registered one, so the server cannot run it. The
    // error lists each argument with its type.
    server.call("K.hasClassAvailableForInvocation", "a", 5, nullptr, listOf(1, 2));
    EXPECT_TRUE(
        takeError(R"(Error in K.hasClassAvailableForInvocation("a":String, "5":int, NOT A STRING, 1,2:Array))"));
    server.call("QXMESharedController.closeConnection");
    EXPECT_TRUE(takeError("closeConnection"));
    // This operation is open to the server, unlike the one before, and it shows that calls still
    // run after three failures.
    server.call("QXMESharedController.setReconnectionAllowed", false);
    EXPECT_FALSE(link.reconnectionAllowed());
}

TEST_F(RemoteCalls, ACallForNobodyIsLoggedOnlyOffTheLiveServer) {
    server.call("Nobody.live");
    // Until here the client counts as being on the live server, where such a call is passed over
    // in silence.
    ServerChoice::FORCE_SERVER = ServerChoice::LocalSite;
    server.call("Nobody.test");
    EXPECT_FALSE(server.logged("live"));
    EXPECT_TRUE(server.logged("Method not handled on client: test()"));
}

} // namespace
} // namespace kelmora::test
