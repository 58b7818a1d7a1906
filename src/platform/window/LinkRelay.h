#pragma once

// For the platform's own .cpp files.

#include <QLocalServer>

#include <string>

namespace kelmora {

/// The desktop starts the program anew for every link. This brings the link to the app that is already running on the
/// same data folder, as an invocation, so that two never write the same settings.
class LinkRelay {
public:
    /// Tells whether a running app took the link.
    static bool handOver(const std::string& link);

    /// Takes links from now on, unless another app does.
    LinkRelay();

private:
    QLocalServer server_;
};

} // namespace kelmora
