#include <QThreadPool>

// Qt 6.4 hands every hundred spans of a fill to its thread pool and waits for them, which takes up to ten times as long
// as the fill: a turned card costs 1.6 ms instead of 0.14. It has no switch for that, but paints in place on a thread
// that it takes to be of the pool. This definition stands in for the library's, which Qt asks for nothing else.
bool QThreadPool::contains(const QThread*) const {
    return true;
}
