#include "platform/core/Log.h"
#include "platform/device/Application.h"
#include "platform/device/WebView.h"
#include "platform/device/desktop/Forms.h"
#include "platform/display/QtGeometry.h"
#include "platform/display/Stage.h"
#include "platform/time/Scheduler.h"
#include "platform/webengine/Plugin.h"
#include "platform/window/StageWindow.h"

#include <QApplication>
#include <QDialog>
#include <QLibrary>
#include <QLoggingCategory>
#include <QPointer>
#include <QShortcut>
#include <QWidget>
#include <QtEvents>

#include <unistd.h>

namespace kelmora::desktop {
namespace {

webengine::CreateView* loadPlugin() {
    // The engine ends the process rather than start its sandbox as root.
    if (geteuid() == 0)
        qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1");
    // The window is painted in software and has no OpenGL to share.
    qputenv("QT_QUICK_BACKEND", "software");
    qputenv("QTWEBENGINE_CHROMIUM_FLAGS", qgetenv("QTWEBENGINE_CHROMIUM_FLAGS") + " --disable-gpu");
    // Qt 6.4 reads that missing context, and crashes, only to describe it in this log.
    QLoggingCategory::setFilterRules("qt.webenginecontext=false");
    QLibrary plugin;
    for (const char* folder : {"/", "/" KELMORA_INSTALLED_PLUGINS "/"}) {
        plugin.setFileName(QCoreApplication::applicationDirPath() + folder + "kelmora_webengine");
        if (const auto entry = plugin.resolve(webengine::CREATE_VIEW))
            return reinterpret_cast<webengine::CreateView*>(entry);
    }
    logging::warning("No web engine, so pages open in the browser: " + plugin.errorString().toStdString());
    return nullptr;
}

/// A dialog of the page runs a loop inside the engine's call, which the view must outlive.
void end(QWidget& view) {
    view.hide();
    view.parentWidget()->setFocus(); // Qt would leave the keys to the hidden page
    const auto dialogs = view.findChildren<QDialog*>();
    if (dialogs.isEmpty())
        delete &view;
    for (QDialog* dialog : dialogs) {
        QObject::connect(dialog, &QObject::destroyed, &view, [&view] {
            if (!view.findChild<QDialog*>())
                view.deleteLater();
        });
        dialog->reject();
    }
}

class EngineView : public WebView, private QObject, private Owner {
public:
    EngineView(webengine::CreateView* create, StageWindow& window) : create_(create), window_(&window) {
        window.installEventFilter(this);
        // The system's own dialogs do not heed the end of Qt's loop.
        Application::get().exiting.connect(own([this] { close(); }));
    }

    ~EngineView() override { close(); }

    void load(const std::string& address) override {
        close();
        // Listeners destroy the view, which the engine does not survive inside its own signal.
        const Callback<bool> report =
            own([this](bool ok) { post(own([this, ok] { (ok ? loaded : failed).emit(); })); });
        view_ = create_(window_, QString::fromStdString(address), report);
        // A page that has the focus would keep the back key to itself.
        const auto goBack = [this] { post(own([] { Stage::getInstance().pressKey(Key::Back); })); };
        connect(new QShortcut(Qt::Key_Escape, view_), &QShortcut::activated, goBack);
    }

    void show(double top) override {
        top_ = top;
        place();
        if (!view_ || !view_->isHidden())
            return;
        view_->show();
        view_->setFocus();
    }

private:
    bool eventFilter(QObject*, QEvent* event) override {
        if (event->type() == QEvent::Resize)
            place();
        // The engine hands on the keys that the page has no use for, and they must not type on the stage beneath.
        return event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() != Qt::Key_Back && view_ &&
               view_->isAncestorOf(window_->focusWidget());
    }

    void close() {
        if (view_)
            end(*std::exchange(view_, nullptr));
    }

    void place() {
        const Size stage = Stage::getInstance().size();
        if (view_)
            view_->setGeometry(toQt(window_->view().map(Rect{0, top_, stage.width, stage.height - top_})).toRect());
    }

    webengine::CreateView* create_;
    StageWindow* window_;
    QPointer<QWidget> view_;
    double top_ = 0;
};

class EngineViews : public WebViews {
public:
    std::unique_ptr<WebView> create() override {
        static webengine::CreateView* const createView = loadPlugin();
        StageWindow* window = StageWindow::current();
        return createView && window ? std::make_unique<EngineView>(createView, *window) : nullptr;
    }
};

} // namespace

void installWebViews() {
    WebViews::install<EngineViews>();
}

} // namespace kelmora::desktop
