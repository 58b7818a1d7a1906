#include <QThreadPool>

// Qt 6.4 hands every hundred spans of a fill to its global thread pool and waits for them, which takes up to ten times
// as long as the fill: a turned card costs 1.6 ms instead of 0.14. It does so whatever the pool's size, unless the
// painting thread is itself of the pool, and ours cannot be, since painting uses the scheduler and the fonts.
//
// So the dynamic linker is given this definition in place of the library's. That is outside the language's rules, and
// is done only where it was checked: in the shared libraries of 6.4, of which Qt Gui alone calls the function, and
// only to choose a thread. Any other Qt paints the same pixels in its own way.
#if QT_VERSION_MAJOR == 6 && QT_VERSION_MINOR == 4 && !defined(QT_STATIC) && defined(__ELF__)
bool QThreadPool::contains(const QThread*) const {
    return true;
}
#endif
