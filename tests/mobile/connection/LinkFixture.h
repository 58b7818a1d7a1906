/*
 * Sets up the controller and a scripted server for the connection tests and turns the controller's
 * signals into a list of words. Time and network advance together in wait(), and takeEvents() lets
 * the network settle before it reads and empties the list.
 */
#pragma once

#include "mobile/connection/QXMEShared.h"
#include "mobile/connection/QXMESharedController.h"
#include "platform/time/Scheduler.h"
#include "support/platform/Network.h"
#include "support/platform/Sandbox.h"
#include "support/wire/ScriptedServer.h"

#include <gmock/gmock.h>

namespace kelmora::test {

/// Answers "K.take" by keeping its arguments.
struct RecordingListener : ServerListener {
    bool hasClassAvailableForInvocation(const std::string& className) const override { return className == "K"; }
    void registerCalls(CallTable& calls) override {
        calls.addVariadic("take", [this](const Value::List& args) { return taken.emplace_back(args); });
        calls.add("explode", [] { throw std::runtime_error("boom"); });
    }

    std::vector<Value::List> taken;
    // Makes the listener reachable for calls from the server. It is declared after the list that
    // those calls fill, so it is also destroyed before it.
    QXMEShared shared{this};
};

/// The controller and a server, not yet connected, with the controller's events and the replies written down.
struct LinkFixture : testing::Test, Owner {
    LinkFixture() {
        // Exceptions that escape a callback end up in the controller's log, where a test can look
        // for them.
        setUncaughtHandler(QXMESharedController::logError);
        note(link.completed, "completed");
        note(link.wrongVersion, "wrongVersion");
        note(link.connectionError, "error");
        note(link.checkingConnection, "checking");
        note(link.connectionFine, "fine");
    }

    void note(Signal<>& signal, const char* name) {
        signal.connect(own([this, name] { events.emplace_back(name); }));
    }

    /// The events since the last time, joined by blanks.
    std::string takeEvents() {
        settleNetwork();
        std::string text;
        for (const std::string& event : std::exchange(events, {})) {
            text += (text.empty() ? "" : " ") + event;
        }
        return text;
    }

    /// A callback that adds "tag=value" to the events.
    Reply into(const std::string& tag) {
        return own([this, tag](const Value& value) { events.push_back(tag + "=" + value.toString()); });
    }

    void connect() {
        server.connectClient();
        ASSERT_EQ(takeEvents(), "completed");
        // The handshake is wiped from the server's record, so a test counts only its own calls.
        server.forget();
    }

    // Goes second by second so that heartbeats and answers can pass in between. One jump of a
    // minute would look like a minute of silence.
    static void wait(std::chrono::seconds span) {
        for (; span > 0s; --span) {
            Scheduler::getInstance().advance(1s);
            settleNetwork();
        }
    }

    ScriptedServer server;
    QXMESharedController& link = QXMESharedController::getInstance();
    std::vector<std::string> events;
};

} // namespace kelmora::test
