#pragma once

#include <functional>

class QString;
class QWidget;

// What the app and its web engine plug-in share. The engine is large, so it is loaded when the first page is opened.
namespace kelmora::webengine {

/// A hidden child of `parent` that loads `address` and tells after each load whether it worked.
using CreateView = QWidget*(QWidget* parent, const QString& address, const std::function<void(bool)>& loadFinished);

inline constexpr const char* CREATE_VIEW = "kelmoraCreateWebView";

} // namespace kelmora::webengine
