#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <memory>
#include <string>

namespace kelmora {

/// A native view of one web page, above everything drawn. Destroying it stops it and takes it away.
class WebView {
public:
    virtual ~WebView() = default;

    /// Ends in `loaded` or `failed`, from the loop. Links in the page load in the same view, if they are http or https.
    virtual void load(const std::string& address) = 0;
    /// Covers the stage from `top`, in stage units, downwards.
    virtual void show(double top) = 0;

    Signal<> loaded;
    Signal<> failed;
};

/// Makes web views. This form has none.
class WebViews : public Service<WebViews> {
public:
    /// Null when pages cannot be shown inside the app.
    virtual std::unique_ptr<WebView> create() { return nullptr; }
};

} // namespace kelmora
