#pragma once

#include <QDBusPendingCall>
#include <QVariantList>

#include <functional>
#include <optional>
#include <string>

// The desktop's forms of the services, each in a file of its own. Where one takes a function, that is its way to the
// system, for which a test puts its own.
namespace kelmora::desktop {

using CallService =
    std::function<QDBusPendingCall(const QString& service, const QString& method, const QVariantList& arguments)>;
QDBusPendingCall callSystemService(const QString& service, const QString& method, const QVariantList& arguments);
void installApplication(CallService callService = callSystemService);

void installSpeaker();

struct KeychainRequest {
    enum class Action { Read, Write, Remove };

    Action action = Action::Read;
    std::string service;
    std::string key;
    std::string secret;
};

struct KeychainAnswer {
    std::optional<std::string> secret;
    std::optional<std::string> error;
};

/// Blocks for as long as the keychain takes, so it is called on another thread than the app's.
KeychainAnswer askSystemKeychain(const KeychainRequest& request);
void installKeychain(std::function<KeychainAnswer(const KeychainRequest&)> ask = askSystemKeychain);

void installPhotoSources();
void installWebViews();

} // namespace kelmora::desktop
