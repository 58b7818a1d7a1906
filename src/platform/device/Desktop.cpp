#include "platform/device/Desktop.h"

#include "platform/core/Log.h"
#include "platform/device/Application.h"
#include "platform/device/Device.h"
#include "platform/device/desktop/Forms.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QLocale>
#include <QNetworkInterface>
#include <QUrl>
#include <QWindow>

namespace kelmora {
namespace {

std::vector<NetworkInterface> listNetworkInterfaces() {
    std::vector<NetworkInterface> found;
    for (const QNetworkInterface& card : QNetworkInterface::allInterfaces())
        if (!card.flags().testFlag(QNetworkInterface::IsLoopBack))
            found.push_back({card.name().toStdString(), card.hardwareAddress().toStdString(),
                             card.flags().testFlag(QNetworkInterface::IsRunning)});
    return found;
}

class DesktopDevice : public Device {
public:
    DesktopDevice() {
        facts.osName = QSysInfo::prettyProductName().toStdString();
        facts.networkInterfaces = listNetworkInterfaces();
        facts.languages.clear();
        for (const QString& language : QLocale::system().uiLanguages())
            facts.languages.push_back(language.toStdString());
    }

    void setClipboardText(const std::string& text) override {
        QGuiApplication::clipboard()->setText(QString::fromStdString(text));
    }

    void openSystemLink(const std::string& link) override { hand(link); }

protected:
    void openBrowser(const std::string& address) override { hand(address); }

private:
    static void hand(const std::string& link) {
        const QUrl url(QString::fromStdString(link));
        if (!QDesktopServices::openUrl(url))
            logging::warning("Nothing on this system opens " + url.scheme().toStdString() + " links");
    }
};

/// The app is in the background while its window is minimised. Merely losing the focus does not count: a player
/// waiting for a turn in another window still wants to hear it.
class DesktopApplication : public Application, public QObject {
public:
    DesktopApplication() {
        connect(qGuiApp, &QGuiApplication::focusWindowChanged, this, [this](QWindow* window) {
            if (!window || window->transientParent())
                return;
            disconnect(watching_);
            watching_ = connect(window, &QWindow::windowStateChanged, this, &DesktopApplication::onWindowState);
        });
    }

protected:
    void stopLoop() override { QCoreApplication::exit(exitStatus()); }

private:
    void onWindowState(Qt::WindowState state) {
        const bool minimised = state == Qt::WindowMinimized;
        if (std::exchange(minimised_, minimised) != minimised)
            (minimised ? deactivated : activated).emit();
    }

    QMetaObject::Connection watching_;
    bool minimised_ = false;
};

} // namespace

void installDesktopDevice() {
    Device::install<DesktopDevice>();
    Application::install<DesktopApplication>();
    desktop::installSpeaker();
    desktop::installKeychain();
    desktop::installPhotoSources();
    desktop::installWebViews();
}

} // namespace kelmora
