#include "platform/display/PaintPool.h"

#include <QSemaphore>
#include <QThreadPool>

namespace kelmora {

void paintInPool(const std::function<void()>& paint) {
    QThreadPool* pool = QThreadPool::globalInstance(); // none once Qt has ended
    if (!pool || pool->contains(QThread::currentThread()))
        return paint();
    QSemaphore done;
    std::exception_ptr error;
    // Always the same thread, which goes from one call to the next without falling asleep.
    pool->setMaxThreadCount(1);
    pool->start([&] {
        try {
            paint();
        } catch (...) {
            error = std::current_exception();
        }
        done.release();
    });
    done.acquire();
    if (error)
        std::rethrow_exception(error);
}

} // namespace kelmora
