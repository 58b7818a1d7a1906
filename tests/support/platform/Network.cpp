#include "support/platform/Network.h"

#include "platform/net/Http.h"
#include "support/platform/ScriptedSite.h"

#include <QAbstractEventDispatcher>
#include <QCoreApplication>
#include <QDeadlineTimer>

namespace kelmora::test {

bool settleNetwork() {
    // Bytes written to loopback are readable when the write returns, so a pass that finds nothing to do means quiet.
    // Only an HTTP request can be under way with nothing ready, while its client waits on a timer of its own.
    const QDeadlineTimer patience(std::chrono::seconds(30));
    for (bool happened = false; !patience.hasExpired(); happened = true) {
        const bool busy = QAbstractEventDispatcher::instance()->processEvents(QEventLoop::AllEvents);
        if (!busy && http::pendingCount() <= ScriptedSite::heldCount()) {
            if (happened)
                QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
            return happened;
        }
    }
    throw std::runtime_error("The network did not settle");
}

} // namespace kelmora::test
