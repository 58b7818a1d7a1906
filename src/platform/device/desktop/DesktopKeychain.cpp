#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Keychain.h"
#include "platform/device/desktop/Forms.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusReply>
#include <QEventLoop>
#include <QThreadPool>

#include <qt6keychain/keychain.h>

#include <future>
#include <limits>

namespace kelmora::desktop {
namespace {

using Action = KeychainRequest::Action;
using Ask = std::function<KeychainAnswer(const KeychainRequest&)>;

/// A working keychain answers in milliseconds. A locked or hanging one must not hold the app up.
constexpr std::chrono::milliseconds PATIENCE{750};
/// The last change may be the removal of a password, which is worth a longer wait.
constexpr std::chrono::seconds PATIENCE_AT_EXIT{3};

/// Opens KDE's wallet, which then answers QtKeychain at once. Without that, QtKeychain gives the wallet half a second
/// to start and the user 25 s for its question, and asking again would bring the question to the front each time. False
/// if the wallet stays shut.
bool openWallet(const QString& service) {
    const QString version = qEnvironmentVariable("KDE_SESSION_VERSION");
    // The version can outlive KDE's session and turn up in the next one.
    if (version.isEmpty() || qEnvironmentVariable("XDG_CURRENT_DESKTOP") != "KDE")
        return true;
    const auto call = [daemon = "kwalletd" + version](const QString& method, const QVariantList& arguments, int limit) {
        auto message =
            QDBusMessage::createMethodCall("org.kde." + daemon, "/modules/" + daemon, "org.kde.KWallet", method);
        message.setArguments(arguments);
        return QDBusConnection::sessionBus().call(message, QDBus::Block, limit);
    };
    // QtKeychain too decides only once whether there is a wallet. Never destroyed: a request can outlast the app.
    static const auto* const wallet = new QDBusReply<QString>(call("networkWallet", {}, -1));
    if (!wallet->isValid())
        return true;
    constexpr int NO_LIMIT = std::numeric_limits<int>::max();
    const QDBusReply<int> handle = call("open", {wallet->value(), qlonglong{0}, service}, NO_LIMIT);
    return handle.isValid() && handle.value() >= 0;
}

std::unique_ptr<QKeychain::Job> makeJob(const KeychainRequest& request) {
    const QString service = QString::fromStdString(request.service);
    if (request.action == Action::Read)
        return std::make_unique<QKeychain::ReadPasswordJob>(service);
    if (request.action == Action::Remove)
        return std::make_unique<QKeychain::DeletePasswordJob>(service);
    auto job = std::make_unique<QKeychain::WritePasswordJob>(service);
    job->setTextData(QString::fromStdString(request.secret));
    return job;
}

/// The system keychain, asked in order on a thread of its own: waiting in a nested loop would let the app's callbacks
/// run in the middle of a read.
class DesktopKeychain : public Keychain, private Owner {
public:
    explicit DesktopKeychain(Ask ask) : ask_(std::move(ask)) {
        // One thread, and always the same: the keychain's library keeps objects that belong to it.
        worker_.setMaxThreadCount(1);
        worker_.setExpiryTimeout(-1);
        Application::get().exiting.connect(own([this] {
            if (lastChange_.valid())
                lastChange_.wait_for(PATIENCE_AT_EXIT);
        }));
    }

protected:
    void load(const std::string& key) override {
        const KeychainRequest request{Action::Read, service(), key};
        auto answer = send(request);
        if (answer.wait_for(PATIENCE) == std::future_status::ready)
            take(request, answer.get());
    }

    void store(const std::string& key, const Secret& secret) override {
        lastChange_ = send({secret ? Action::Write : Action::Remove, service(), key, secret.value_or("")});
    }

private:
    /// Each data folder is an installation of its own, with its own login.
    static std::string service() { return Application::get().descriptor().id + " " + resources::dataDirectory(); }

    /// The answer also reaches `take` from the loop, however late it is.
    std::future<KeychainAnswer> send(const KeychainRequest& request) {
        const auto promise = std::make_shared<std::promise<KeychainAnswer>>();
        auto future = promise->get_future();
        worker_.start([this, request, promise] {
            const KeychainAnswer answer = ask_(request);
            QMetaObject::invokeMethod(&appThread_, [=, this] { guarded([&] { take(request, answer); }); });
            promise->set_value(answer);
        });
        return future;
    }

    void take(const KeychainRequest& request, const KeychainAnswer& answer) {
        if (answer.error && !std::exchange(warned_, true))
            logging::warning("No keychain (" + *answer.error + "): the password is remembered for this run only");
        if (!answer.error && request.action == Action::Read)
            learn(request.key, answer.secret);
    }

    const Ask ask_;
    QObject appThread_;
    /// A service is never destroyed, so a hanging keychain does not keep the app from ending.
    QThreadPool worker_;
    std::future<KeychainAnswer> lastChange_;
    bool warned_ = false;
};

} // namespace

KeychainAnswer askSystemKeychain(const KeychainRequest& request) {
    if (!openWallet(QString::fromStdString(request.service)))
        return {.error = "KDE Wallet stays shut"};
    const auto job = makeJob(request);
    job->setAutoDelete(false);
    job->setKey(QString::fromStdString(request.key));
    QEventLoop loop;
    QObject::connect(job.get(), &QKeychain::Job::finished, &loop, &QEventLoop::quit);
    job->start();
    loop.exec();

    if (job->error() == QKeychain::EntryNotFound)
        return {};
    if (job->error() != QKeychain::NoError)
        return {.error = job->errorString().toStdString()};
    const auto* read = qobject_cast<const QKeychain::ReadPasswordJob*>(job.get());
    return read ? KeychainAnswer{.secret = read->textData().toStdString()} : KeychainAnswer{};
}

void installKeychain(Ask ask) {
    Keychain::install<DesktopKeychain>(std::move(ask));
}

} // namespace kelmora::desktop
