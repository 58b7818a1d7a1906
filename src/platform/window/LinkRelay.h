#pragma once

// For the platform's own .cpp files.

#include <QFile>
#include <QLocalServer>

#include <string>

namespace kelmora {

/// Keeps one app to a data folder, as two would overwrite each other's settings. The desktop starts the program anew
/// for every link, so a later start brings its link to the app that is running, as an invocation.
class LinkRelay {
public:
    /// Takes the data folder for this app, and links from then on. False when another app has the folder: it has then
    /// taken `link`, which may be empty, and shown its window. Throws std::runtime_error when that app does not answer.
    /// Desktops let a window come forward only with the token that they gave this start.
    bool claim(const std::string& link, const std::string& activationToken = {});

private:
    bool lockFolder();
    void listen();

    QFile lock_;
    QLocalServer server_;
};

} // namespace kelmora
