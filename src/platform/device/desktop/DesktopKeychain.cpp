#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Keychain.h"
#include "platform/device/desktop/Forms.h"

#include <QThread>

#include <qt6keychain/keychain.h>

#include <future>

namespace kelmora::desktop {
namespace {

/// A working keychain answers in milliseconds. A locked or hanging one must not hold the app up.
constexpr std::chrono::milliseconds PATIENCE{750};

/// The system keychain. Its jobs need a running loop, so they get a thread of their own: waiting in a nested loop
/// would let the app's callbacks run in the middle of a read.
class DesktopKeychain : public Keychain {
protected:
    std::optional<std::string> load(const std::string& key) override {
        return run([service = service()] { return new QKeychain::ReadPasswordJob(service); }, key);
    }

    void store(const std::string& key, const std::optional<std::string>& secret) override {
        const auto makeJob = [service = service(), secret]() -> QKeychain::Job* {
            if (!secret)
                return new QKeychain::DeletePasswordJob(service);
            auto* job = new QKeychain::WritePasswordJob(service);
            job->setTextData(QString::fromStdString(*secret));
            return job;
        };
        run(makeJob, key);
    }

private:
    struct Answer {
        std::optional<std::string> secret;
        std::optional<std::string> error;
    };

    /// Each data folder is an installation of its own, with its own login.
    static QString service() {
        return QString::fromStdString(Application::get().descriptor().id + " " + resources::dataDirectory());
    }

    static Answer answerOf(const QKeychain::Job& job) {
        if (job.error() == QKeychain::EntryNotFound)
            return {};
        if (job.error() != QKeychain::NoError)
            return {.error = job.errorString().toStdString()};
        const auto* read = qobject_cast<const QKeychain::ReadPasswordJob*>(&job);
        return read ? Answer{.secret = read->textData().toStdString()} : Answer{};
    }

    std::optional<std::string> run(std::function<QKeychain::Job*()> makeJob, const std::string& key) {
        const auto promise = std::make_shared<std::promise<Answer>>();
        auto future = promise->get_future();
        QMetaObject::invokeMethod(worker(), [makeJob, key, promise] {
            QKeychain::Job* job = makeJob();
            job->setKey(QString::fromStdString(key));
            QObject::connect(job, &QKeychain::Job::finished, [job, promise] { promise->set_value(answerOf(*job)); });
            job->start();
        });
        const bool answered = future.wait_for(troubled_ ? decltype(PATIENCE){} : PATIENCE) == std::future_status::ready;
        const Answer answer = answered ? future.get() : Answer{.error = "no answer"};
        if (answer.error && !std::exchange(troubled_, true))
            logging::warning("No keychain (" + *answer.error + "): the password is remembered for this run only");
        return answer.secret;
    }

    /// The thread is never joined, since a hanging keychain would keep the app from ending.
    QObject* worker() {
        if (!worker_) {
            auto* thread = new QThread;
            thread->start();
            worker_ = new QObject;
            worker_->moveToThread(thread);
        }
        return worker_;
    }

    QObject* worker_ = nullptr;
    bool troubled_ = false;
};

} // namespace

void installKeychain() {
    Keychain::install<DesktopKeychain>();
}

} // namespace kelmora::desktop
