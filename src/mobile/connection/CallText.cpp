#include "mobile/connection/CallText.h"

#include <algorithm>
#include <array>

namespace kelmora {
namespace {

constexpr std::array<std::string_view, 8> SECRET_CALLS{
    "MobileLoginHandler.login",
    "MobileLoginHandler.forceLogin",
    "MobileLoginHandler.updateUserData",
    "MobileLoginHandler.changeNick",
    "MobileLoginHandler.facebookConnect",
    "MobileLoginHandler.associateFacebookAccount",
    "MobileLoginHandler.registerGoogleGamesGuestUser",
    "MobileLoginHandler.setPushToken",
};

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
    const bool secret = std::ranges::find(SECRET_CALLS, name) != SECRET_CALLS.end();
    return secret ? name : name + "(" + argumentsText(args) + ")";
}

} // namespace kelmora
