/*
 * Wraps calls to the server so that the player hears of a missing link or a failed call. Each
 * request first passes `requireConnection`; without a link the notice is shown, `undo` runs where
 * there is one, and nothing is sent. Otherwise the reply goes to the caller's callback and a
 * failure to `failureOf`. `askServerOnce` also keeps a table of the calls in flight, and
 * `claimCoins` ties its reply to `userOwner` instead of a screen.
 */
#include "mobile/graphics/screen/ServerRequest.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/TakeOff.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/InternetChecker.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr const char* HANDLER = "MobileLoginHandler.";

QXMESharedController& server() {
    return QXMESharedController::getInstance();
}

/// Requests that fail together leave one box, and a new connection leaves none.
void tell(const std::string& message) {
    static std::weak_ptr<Clip> shown;
    takeOff(shown.lock());
    const auto box = Dialogs::showOverlay(message, true);
    server().completed.connect(box->own(&ConfirmOverlay2::dismiss));
    shown = box;
}

Reply failureOf(const Reply& onReply, const Callback<>& undo) {
    // Owned by the app, so that `undo` runs even when the screen that asked has gone. `onReply`
    // tests false once its owner has gone, and then no box appears.
    return appOwner().own([onReply, undo] {
        undo();
        if (onReply)
            showServerError();
    });
}

} // namespace

void showOfflineNotice(const std::string& key) {
    const std::string status = InternetChecker::check();
    // The general text says less than the control's own.
    const bool siteKnowsWhy = InternetChecker::internetOk && status != tr("noInternet");
    tell(siteKnowsWhy ? status : tr(key));
}

bool requireConnection(const std::string& key) {
    if (server().isConnected())
        return true;
    showOfflineNotice(key);
    return false;
}

bool requireConnectionToLogIn() {
    if (requireConnection("youNeedInternetToLogin"))
        return true;
    AppState::reconnect();
    return false;
}

void showServerError() {
    tell(tr("error"));
}

void askServer(const std::string& method, const Args& args, Reply onReply, Callback<> undo) {
    if (!requireConnection())
        return undo();
    server().propagateMethodWithErrorCallback(HANDLER + method, onReply, failureOf(onReply, undo), args);
}

void askServerCached(const std::string& method, const Args& args, Reply onReply, Seconds cacheTime, Callback<> undo) {
    if (!requireConnection())
        return undo();
    server().get(HANDLER + method, onReply, cacheTime, args, false, failureOf(onReply, undo));
}

void askServerOnce(const std::string& method, const Args& args, const Reply& onReply) {
    struct Awaited {
        Reply onReply;
        Instant since;
    };
    static std::map<std::string, Awaited> calls;
    if (!requireConnection())
        return;
    // The arguments are part of the key, so the same method with other arguments counts as a
    // separate call.
    const std::string call = method + Value(args).toString();
    const Instant now = Scheduler::getInstance().now();
    Awaited& last = calls[call];
    // A new entry has no `onReply` and passes. With the 10 s limit, a second tap after 4 s is
    // dropped and one after 10 s is sent. If the first asker has gone, its `onReply` tests false
    // and the call may be repeated at once.
    if (last.onReply && now - last.since < LONGEST_WAIT)
        return;
    last = {onReply, now};
    const auto answered = [call] { calls.erase(call); };
    const auto deliver = [answered, onReply](const Value& value) {
        // The entry goes before the reply is handled, so that the handler can make the same call
        // again.
        answered();
        onReply(value);
    };
    server().propagateMethodWithErrorCallback(HANDLER + method, appOwner().own(deliver),
                                              failureOf(onReply, appOwner().own(answered)), args);
}

Reply plainError(Screen& screen, Callback<> undo) {
    // Owned by the screen, unlike `failureOf`: once the screen has gone, neither `undo` nor the
    // message runs.
    return screen.own([&screen, undo] {
        undo();
        screen.isTable() ? screen.showMessage(tr("error")) : showServerError();
    });
}

Owner& userOwner() {
    static auto* owner = new Owner;
    return *owner;
}

void claimCoins(const std::string& method, const Args& args, Callback<> then, Callback<> undo) {
    if (!requireConnection())
        return undo();
    const Reply onReply = userOwner().own([then](const Value& coins) {
        if (coins.isNumber())
            Screen::getActiveScreen().onGotCoins(coins.toInt(), then);
    });
    server().propagateMethodWithErrorCallback(HANDLER + method, onReply, failureOf(onReply, undo), args, false, undo);
}

} // namespace kelmora
