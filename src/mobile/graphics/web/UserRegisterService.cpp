#include "mobile/graphics/web/UserRegisterService.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/net/Crypto.h"
#include "platform/net/Http.h"
#include "platform/net/Url.h"
#include <cstring>

namespace kelmora {
namespace {

using Query = std::initializer_list<std::pair<std::string_view, std::string>>;

constexpr std::size_t SHORTEST_NICK = 2;
/// The site holds the request open while the player signs in.
constexpr std::chrono::hours GOOGLE_LOGIN_TIMEOUT{1};

std::string address(std::string_view path, Query query) {
    std::string text = ServerChoice::getSiteUrl().append(path);
    char separator = '?';
    for (const auto& [name, value] : query)
        text += std::exchange(separator, '&') + std::string(name) + "=" + url::escape(value);
    return text;
}

/// The site reports its account errors as status codes of its own.
std::string errorKey(int status) {
    switch (status) {
    case 0: return "internetError";
    case 901: return "invalidMail";
    case 902: return "mailInUse";
    case 903:
    case 912: return "invalidPass";
    case 909: return "cantChangeNick";
    case 910: return "falseAvailable";
    case 911: return "invalidNick";
    default: return "error";
    }
}

void fetch(const std::string& address, std::function<void(const std::string&)> onBody,
           UserRegisterService::ErrorCallback onError) {
    http::get(address, appOwner().own([onBody, onError](const HttpResponse& response) {
        if (response.status == 200)
            return onBody(response.body);
        QXMESharedController::log("error http status code: " + std::to_string(response.status));
        onError(errorKey(response.status));
    }));
}

/// The site writes its flat objects by hand: keys may lack their quotes, and the text need not be UTF-8.
std::map<std::string, std::string> jsonToMap(const std::string& body) {
    using namespace QXStringUtils;
    std::string text = trim(body);
    if (text.starts_with('{') && text.find('}') == text.size() - 1)
        text = text.substr(1, text.size() - 2);
    std::map<std::string, std::string> entries;
    for (const std::string& piece : split(replaceAll(text, "\"", ""), ","))
        if (const auto parts = split(piece, ":"); parts.size() > 1)
            entries[trim(parts[0])] = trim(parts[1]);
    return entries;
}

bool saysOk(const std::string& body) {
    return QXStringUtils::contains(body, "<ok>");
}

/// Whoever knows the key can fetch the password, so it must not be guessable.
std::string remoteLoginKey() {
    std::uint32_t number = 0;
    std::memcpy(&number, crypto::randomBytes(sizeof number).data(), sizeof number);
    return DeviceID::getDeviceID() + std::to_string(number % UINT32_MAX);
}

} // namespace

std::string UserRegisterService::signingKey() {
    return configValue("site_signing_key");
}

std::string UserRegisterService::hashHmac(const std::string& key, const std::string& text) {
    return crypto::toHex(crypto::hmacSha256(key, text));
}

void UserRegisterService::registerUser(const std::string& email, const std::string& pass, UserCallback onOk,
                                       ErrorCallback onError) {
    const std::string mail = QXStringUtils::trim(QXStringUtils::toLowerCase(email));
    const std::string password = QXStringUtils::trim(pass);
    const std::string encoded = crypto::toBase64(password);
    const std::string request = address(
        "service/register", {{"email", mail},
                             {"pass", encoded},
                             {"origin", QXStringUtils::toLowerCase(DeviceID::getDeviceName())},
                             {"sign_request", DeviceID::isIOS() ? encoded : hashHmac(signingKey(), mail + password)}});
    const auto read = [=](const std::string& body) {
        auto reply = jsonToMap(body);
        const auto user = std::make_shared<QXMEUser>(reply["userId"], reply["nick"], password, mail);
        if (user->id.empty() || user->alias.empty())
            onError("error");
        else
            onOk(user);
    };
    fetch(request, read, onError);
}

void UserRegisterService::isNickAvailable(const std::string& nick, Callback<bool> onResponse) {
    if (QXStringUtils::length(nick) < SHORTEST_NICK)
        return onResponse(false);
    const auto read = [onResponse](const std::string& body) { onResponse(saysOk(body)); };
    fetch(address("ajax/check_nick.jsp", {{"nick", nick}}), read, {});
}

void UserRegisterService::sendForgotPassEmail(const std::string& emailOrNick, Callback<bool> onResponse,
                                              ErrorCallback onError) {
    const std::string_view name = QXStringUtils::contains(emailOrNick, "@") ? "email" : "nick";
    const auto read = [onResponse](const std::string& body) { onResponse(saysOk(body)); };
    fetch(address("ajax/forgotpassOrbisk.jsp", {{name, emailOrNick}}), read, std::move(onError));
}

void UserRegisterService::sendFlagra(const std::string& myNick, const std::string& reportedNick,
                                     const std::string& chatText, const std::string& game, Callback<> onOk,
                                     ErrorCallback onError) {
    const std::string request = address("system/flagra.jsp", {{"code", configValue("site_report_code")},
                                                              {"nick", myNick},
                                                              {"nickReported", reportedNick},
                                                              {"message", chatText},
                                                              {"place", game},
                                                              {"desc", "Enviado do " + DeviceID::getDeviceOS()}});
    const auto accept = [onOk](const std::string&) { onOk(); };
    fetch(request, accept, std::move(onError));
}

void UserRegisterService::googleLogin(UserCallback onOk, Callback<> onCancel) {
    const std::string key = remoteLoginKey();
    const std::weak_ptr<WebViewer> viewer = WebViewer::open(address("google/appGoogleConnectMin.jsp", {{"key", key}}));
    // Closing the page frees the caller, but the request goes on: without a web view the page is in the browser.
    const auto waiting = std::make_shared<Owner>();
    viewer.lock()->closed.connect(waiting->own([viewer, onCancel] {
        if (!viewer.lock()->isReopening())
            onCancel();
    }));
    const HttpRequest poll{.url = address("GoogleRemoteLoginService", {{"key", key}}), .timeout = GOOGLE_LOGIN_TIMEOUT};
    http::send(poll, appOwner().own([=](const HttpResponse& response) {
        waiting->cancelCallbacks();
        if (const auto page = viewer.lock())
            page->close();
        if (!response.ok())
            QXMESharedController::log("remote Google login: status " + std::to_string(response.status));
        const auto fields = QXStringUtils::split(response.body, ";");
        if (!response.ok() || fields.size() < 4 || QXStringUtils::contains(response.body, "aborted"))
            onCancel();
        else
            onOk(std::make_shared<QXMEUser>(fields[0], fields[1], fields[2], QXStringUtils::trim(fields[3])));
    }));
}

} // namespace kelmora
