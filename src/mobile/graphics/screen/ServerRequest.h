#pragma once

#include "mobile/connection/Reply.h"

// What the player waits for from the server. A bare call hands an exception to its callback as null, and is lost in
// silence without a connection; through these the player is told, and the callback gets only real replies.

namespace kelmora {

class Screen;

/// After this, what changes something may be asked again, in case its answer never comes.
inline constexpr Seconds LONGEST_WAIT = 10s;

/// The message of the key, or what the site's status page has to say.
void showOfflineNotice(const std::string& key = "noInternet");
/// Whether the server can be reached. Shows the offline notice if not.
bool requireConnection(const std::string& key = "noInternet");
/// The same for a way to log in. It also tries to connect, as the timed attempts end some day.
bool requireConnectionToLogIn();
/// The plain error, in place of the spinner.
void showServerError();

/// Calls a method of "MobileLoginHandler". When it fails `undo` runs, and the player is told unless the owner of
/// `onReply` has gone.
void askServer(const std::string& method, const Args& args, Reply onReply, Callback<> undo = {});
/// The same through the request cache.
void askServerCached(const std::string& method, const Args& args, Reply onReply, Seconds cacheTime = DEFAULT_CACHE_TIME,
                     Callback<> undo = {});
/// For a control that changes something: another tap asks nothing while the same call awaits its answer. In case none
/// ever comes, it is made again after `LONGEST_WAIT`.
void askServerOnce(const std::string& method, const Args& args, const Reply& onReply);
/// The error callback for a screen's own `propagateMethod`. A table tells it on its strip, so that play goes on.
Reply plainError(Screen& screen, Callback<> undo = {});

/// Owns what tells the user of his coins or changes his record. A logout cancels it, so that the next user is spared.
Owner& userOwner();
/// Asks for a reward and shows the coins won. `then` runs when the player dismisses them, and `undo` also when the
/// answer is lost with the link.
void claimCoins(const std::string& method, const Args& args = {}, Callback<> then = {}, Callback<> undo = {});

} // namespace kelmora
