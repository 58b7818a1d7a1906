#pragma once

#include "platform/core/Owner.h"

#include <string>

namespace kelmora {

class QXMEUser;

/// The client of the site's account service. Its addresses may hold a password: never log them.
class UserRegisterService {
public:
    using UserCallback = Callback<std::shared_ptr<QXMEUser>>;
    /// Gets a message key.
    using ErrorCallback = Callback<const std::string&>;

    /// The key that the site checks signatures with.
    static std::string signingKey();
    /// HMAC-SHA256 in upper-case hexadecimal.
    static std::string hashHmac(const std::string& key, const std::string& text);

    static void registerUser(const std::string& email, const std::string& pass, UserCallback onOk,
                             ErrorCallback onError);
    /// Answers at once for a nick that is too short, and never when the request fails.
    static void isNickAvailable(const std::string& nick, Callback<bool> onResponse);
    static void sendForgotPassEmail(const std::string& emailOrNick, Callback<bool> onResponse, ErrorCallback onError);
    /// Reports a player's chat to the moderators.
    static void sendFlagra(const std::string& myNick, const std::string& reportedNick, const std::string& chatText,
                           const std::string& game, Callback<> onOk, ErrorCallback onError);
    /// Signs in on the site's Google page, for devices that have no sign-in service.
    static void googleLogin(UserCallback onOk, Callback<> onCancel);
};

} // namespace kelmora
