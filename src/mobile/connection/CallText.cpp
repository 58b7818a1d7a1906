#include "mobile/connection/CallText.h"

#include <algorithm>
#include <array>

namespace kelmora {
namespace {

/// Methods, sent or received, that carry a password or a token. Their class is left out: not every line knows it.
constexpr std::array SECRET_CALLS{
    "login",
    "forceLogin",
    "updateUserData",
    "changeNick",
    "facebookConnect",
    "associateFacebookAccount",
    "registerGoogleGamesGuestUser",
    "setPushToken",
    "onUserRegistered",
    "setAuthenticationCode",
};
/// The calls that end so answer with an address of the site, which may log the user in.
constexpr std::array ADDRESS_GETTERS{"Link", "Url", "URL"};

std::string_view methodOf(std::string_view name) {
    return name.substr(name.find('.') + 1);
}

bool isSecret(std::string_view name) {
    return std::ranges::find(SECRET_CALLS, methodOf(name)) != SECRET_CALLS.end();
}

/// An exception may quote what was sent.
bool isSecretAnswer(std::string_view name, const Value::List& args) {
    if ((methodOf(name) != "setMethodReturn" && methodOf(name) != "setMethodException") || args.empty()) {
        return false;
    }
    const std::string answered = args.front().toString();
    return isSecret(answered) ||
           std::ranges::any_of(ADDRESS_GETTERS, [&](const char* ending) { return answered.ends_with(ending); });
}

std::string argumentText(const Value& arg) {
    constexpr std::size_t longestListShown = 10;
    if (arg.isString() || arg.isNumber() || arg.isBool()) {
        return '"' + arg.toString() + '"';
    }
    if (arg.isList()) {
        return arg.size() > longestListShown ? " Arrays length: " + std::to_string(arg.size()) : arg.toString();
    }
    return "NOT A STRING";
}

} // namespace

std::string argumentsText(const Value::List& args) {
    std::string text;
    for (const Value& arg : args) {
        text += text.empty() ? "" : ", ";
        text += argumentText(arg);
        if (!arg.isNull()) {
            text += ":" + arg.typeName();
        }
    }
    return text;
}

std::string callText(const std::string& name, const Value::List& args) {
    if (isSecret(name)) {
        return name;
    }
    return name + "(" + argumentsText(isSecretAnswer(name, args) ? listOf(args.front()) : args) + ")";
}

} // namespace kelmora
