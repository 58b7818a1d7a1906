/*
 * Translates the short names of incoming calls and hands each call to the first endpoint that
 * accepts its class. `resolve` does the translation and `route` the delivery; `route` takes names
 * as they are given, so a shortened name has to go through `resolve` first. Calls that bring other
 * players' words have their texts cut on the way.
 */
#include "mobile/connection/CallRouter.h"

#include "mobile/connection/CallText.h"
#include "mobile/connection/QXMEShared.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

constexpr std::size_t LONGEST_LINE = 1000;
/// A break costs as much as a whole line, and the app's own fields take one only with a pasted text.
constexpr int MOST_BREAKS = 20;

/// They bring what other players write. A text that fills a call would hold up whoever reads it.
constexpr std::array PLAYERS_CALLS{"userMessage", "onUserMessage", "onPrivateMessage", "chat",
                                   "showInviteGameNotification"};

// Cuts to 4000 bytes first, room for 1000 letters of UTF-8 at four bytes each, and then to 1000
// letters.
std::string shortened(std::string_view text) {
    // In bytes too: what is no UTF-8 may go on without a letter to count.
    std::string kept = QXStringUtils::left(QXStringUtils::truncate(text, 4 * LONGEST_LINE), LONGEST_LINE);
    // These separators become plain breaks before the counting, so that they fall under the same
    // limit. The first 20 breaks stay and each later one turns into a space.
    for (const char* lineBreak : {"\u2028", "\u2029"})
        kept = QXStringUtils::replaceAll(std::move(kept), lineBreak, "\n");
    int breaks = 0;
    std::ranges::replace_if(
        kept, [&](char letter) { return letter == '\n' && ++breaks > MOST_BREAKS; }, ' ');
    return kept;
}

} // namespace

Value::List withShortTexts(Value::List values) {
    for (Value& value : values) {
        if (value.isString()) {
            value = shortened(value.asString());
        } else if (value.isList()) {
            value = withShortTexts(value.asList());
        }
    }
    return values;
}

void CallRouter::addClassAlias(const std::string& alias, const std::string& className) {
    clientClassesMap_[alias] = className;
}

// Replaces the whole earlier map of the class. The key must be the real class name, not its alias,
// because `resolve` translates the class before it looks here.
void CallRouter::setMethodAliases(const std::string& className, const Map& methods) {
    clientMethodsMap_[className] = methods;
}

void CallRouter::forgetAliases() {
    clientClassesMap_.clear();
    clientMethodsMap_.clear();
}

CallRouter::Address CallRouter::resolve(const std::string& name) const {
    const auto dot = name.find('.');
    // Splits at the first dot; without one the class is empty. If "a" stands for "Table", and "b"
    // for "setRound" in Table, then "a.b" becomes Table and setRound. Names without an alias stay
    // as they are.
    Address address = dot == std::string::npos ? Address{"", name} : Address{name.substr(0, dot), name.substr(dot + 1)};
    if (const auto alias = clientClassesMap_.find(address.className); alias != clientClassesMap_.end()) {
        address.className = alias->second;
    }
    const auto methods = clientMethodsMap_.find(address.className);
    if (methods != clientMethodsMap_.end() && methods->second.hasValue(address.method)) {
        address.method = methods->second.getValue(address.method).toString();
    }
    return address;
}

void CallRouter::route(const std::string& className, const std::string& method, const Args& args) const {
    const Instant start = Scheduler::getInstance().now();
    for (QXMEShared* shared : shareds_) {
        if (shared->hasClassAvailableForInvocation(className)) {
            const bool fromPlayer = std::ranges::find(PLAYERS_CALLS, method) != PLAYERS_CALLS.end();
            shared->processCall(className, method, fromPlayer ? Args(withShortTexts(args)) : args);
            // Leaving at once matters beyond giving the call to one endpoint only: the call may
            // have closed endpoints and so changed `shareds_`, which would invalidate the loop's
            // iterator.
            return;
        }
    }
    if (ServerChoice::isONLINE()) {
        return;
    }
    std::vector<std::string> handlers;
    for (const QXMEShared* shared : shareds_) {
        handlers.push_back(shared->toString());
    }
    QXMESharedController::log("Method not handled on client: " + callText(method, args) +
                              " took: " + std::to_string((Scheduler::getInstance().now() - start) / 1ms) +
                              "ms handlers: " + QXStringUtils::join(handlers, ","));
}

} // namespace kelmora
