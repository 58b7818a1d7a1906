#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Keychain.h"
#include "platform/device/desktop/Forms.h"

#include <QDBusConnection>
#include <QDBusError>
#include <QDBusMessage>
#include <QEventLoop>
#include <QThreadPool>

#include <qt6keychain/keychain.h>

#include <atomic>
#include <future>
#include <mutex>

namespace kelmora::desktop {
namespace {

using Action = KeychainRequest::Action;
using Ask = std::function<KeychainAnswer(const KeychainRequest&)>;

/// A working keychain answers in milliseconds. A locked or hanging one must not hold the app up.
constexpr std::chrono::milliseconds PATIENCE{750};
/// The last change may be the removal of a password, which is worth a longer wait.
constexpr std::chrono::seconds PATIENCE_AT_EXIT{3};
/// D-Bus waits 25 s for an answer. It reports a keychain that has died by the same error, but at once.
constexpr std::chrono::seconds BUS_PATIENCE{20};
/// Together they leave the user forty minutes for the keychain's question.
constexpr int MOST_TRIES = 100;

/// QtKeychain gives KDE's wallet half a second to start, and else does without it until the app ends.
void startWallet() {
    const QString version = qEnvironmentVariable("KDE_SESSION_VERSION");
    if (version.isEmpty())
        return;
    const QString name = "kwalletd" + version;
    QDBusConnection::sessionBus().call(
        QDBusMessage::createMethodCall("org.kde." + name, "/modules/" + name, "org.kde.KWallet", "networkWallet"));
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
            ended_ = true;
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
            KeychainAnswer answer = ask_(request);
            for (int tries = 1; answer.unanswered && tries < MOST_TRIES && !ended_; ++tries)
                answer = ask_(request);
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
    std::atomic<bool> ended_ = false;
};

} // namespace

KeychainAnswer askSystemKeychain(const KeychainRequest& request) {
    static std::once_flag started;
    std::call_once(started, startWallet);
    const auto job = makeJob(request);
    job->setAutoDelete(false);
    job->setKey(QString::fromStdString(request.key));
    const auto start = std::chrono::steady_clock::now();
    QEventLoop loop;
    QObject::connect(job.get(), &QKeychain::Job::finished, &loop, &QEventLoop::quit);
    job->start();
    loop.exec();

    if (job->error() == QKeychain::EntryNotFound)
        return {};
    if (job->error() != QKeychain::NoError)
        return {.error = job->errorString().toStdString(),
                .unanswered = job->errorString().contains(QDBusError::errorString(QDBusError::NoReply)) &&
                              std::chrono::steady_clock::now() - start > BUS_PATIENCE};
    const auto* read = qobject_cast<const QKeychain::ReadPasswordJob*>(job.get());
    return read ? KeychainAnswer{.secret = read->textData().toStdString()} : KeychainAnswer{};
}

void installKeychain(Ask ask) {
    Keychain::install<DesktopKeychain>(std::move(ask));
}

} // namespace kelmora::desktop
