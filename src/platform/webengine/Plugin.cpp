#include "platform/webengine/Plugin.h"

#include <QWebEngineLoadingInfo>
#include <QWebEnginePage>
#include <QWebEngineSettings>
#include <QWebEngineView>

namespace kelmora::webengine {
namespace {

/// Keeps every link in the one view, and on the web. The default profile stores nothing on disk.
class Page : public QWebEnginePage {
public:
    using QWebEnginePage::QWebEnginePage;

protected:
    bool acceptNavigationRequest(const QUrl& url, NavigationType, bool isMainFrame) override {
        return !isMainFrame || url.scheme() == u"http" || url.scheme() == u"https";
    }

    QWebEnginePage* createWindow(WebWindowType) override { return this; }
    void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString&, int, const QString&) override {}
};

/// A page that comes with an error's number is the site's answer. Where none came, the engine shows a page of its own.
bool hasArrived(const QWebEngineLoadingInfo& load) {
    return load.status() == QWebEngineLoadingInfo::LoadSucceededStatus ||
           (load.errorDomain() == QWebEngineLoadingInfo::HttpStatusCodeDomain && !load.isErrorPage());
}

} // namespace

extern "C" Q_DECL_EXPORT CreateView kelmoraCreateWebView;

QWidget* kelmoraCreateWebView(QWidget* parent, const QString& address, const std::function<void(bool)>& loadFinished) {
    auto* view = new QWebEngineView(parent);
    auto* page = new Page(view);
    // Nor may a page inside this one, which is not asked about, hand a link to another program.
    page->settings()->setUnknownUrlSchemePolicy(QWebEngineSettings::DisallowUnknownUrlSchemes);
    view->setPage(page);
    view->setContextMenuPolicy(Qt::NoContextMenu);
    view->hide();
    // A load that a click or a refused link cut short is neither a success nor a failure.
    const auto report = [loadFinished](const QWebEngineLoadingInfo& load) {
        if (load.status() == QWebEngineLoadingInfo::LoadSucceededStatus ||
            load.status() == QWebEngineLoadingInfo::LoadFailedStatus)
            loadFinished(hasArrived(load));
    };
    QObject::connect(page, &QWebEnginePage::loadingChanged, view, report);
    QObject::connect(page, &QWebEnginePage::renderProcessTerminated, view, [loadFinished] { loadFinished(false); });
    page->load(QUrl(address));
    return view;
}

} // namespace kelmora::webengine
