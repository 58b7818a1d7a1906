#pragma once

#include "platform/core/Signal.h"

#include <memory>
#include <string>

namespace kelmora {

class Clip;
class WebView;

/// One web page inside the app, under a bar with a back button. Where the platform has no web view the page opens in
/// the browser and the viewer closes. One viewer is open at a time, and it lives until it closes, held or not.
class WebViewer : public Owner, public std::enable_shared_from_this<WebViewer> {
public:
    /// Closes the viewer before it. Without a connection, or when the page fails, the player is told and it closes.
    /// An address that is not http or https counts as a failed load.
    static std::shared_ptr<WebViewer> open(const std::string& url);
    /// A page is on show: from its first completed load until the close.
    static bool isOpen();
    /// The viewer that is loading or on show, or null.
    static std::shared_ptr<WebViewer> current();
    /// Opens an http or https address in the system browser instead.
    static void openUrl(const std::string& url);

    explicit WebViewer(std::string url);

    std::shared_ptr<const void> retain() const override { return weak_from_this().lock(); }
    ~WebViewer() override;

    void close();
    /// Opens the same address again, for a new layout.
    void reInit();

    /// Tells the close of a `reInit` from a final one, while `closed` fires.
    bool isReopening() const { return reopening_; }

    /// After each completed load.
    Signal<> completed;
    /// At each `close`, whatever its cause.
    Signal<> closed;

private:
    void load();
    void show();

    std::string url_;
    std::unique_ptr<WebView> webView_;
    std::shared_ptr<Clip> bar_;
    bool reopening_ = false;
};

} // namespace kelmora
