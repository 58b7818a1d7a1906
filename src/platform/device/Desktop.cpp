/*
 * Implements the device interface with Qt and installs it together with the other desktop
 * services. The facts are gathered once, when the device is constructed, and are not refreshed
 * here. Web pages and system links both end in one helper that hands them to the desktop.
 */
#include "platform/device/Desktop.h"

#include "platform/core/Log.h"
#include "platform/device/Device.h"
#include "platform/device/desktop/Forms.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QLocale>
#include <QNetworkInterface>
#include <QUrl>

namespace kelmora {
namespace {

std::vector<NetworkInterface> listNetworkInterfaces() {
    std::vector<NetworkInterface> found;
    // Loopback is left out, but cards that are not running stay in the list, marked inactive.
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
        // The defaults already hold "pt-BR", which would otherwise stay ahead of the user's own
        // preferred language.
        facts.languages.clear();
        for (const QString& language : QLocale::system().uiLanguages())
            facts.languages.push_back(language.toStdString());
    }

    void setClipboardText(const std::string& text) override {
        QGuiApplication::clipboard()->setText(QString::fromStdString(text));
    }

    void openSystemLink(const std::string& link) override { hand(link); }

protected:
    // Reached through Device::openUrl, which has checked for a web address by then; openSystemLink
    // comes without that check.
    void openBrowser(const std::string& address) override { hand(address); }

private:
    static void hand(const std::string& link) {
        const QUrl url(QString::fromStdString(link));
        // Only the scheme is logged, since the rest of a link may carry a login.
        if (!QDesktopServices::openUrl(url))
            logging::warning("Nothing on this system opens " + url.scheme().toStdString() + " links");
    }
};

} // namespace

void installDesktopDevice() {
    Device::install<DesktopDevice>();
    desktop::installApplication();
    desktop::installSpeaker();
    desktop::installKeychain();
    desktop::installPhotoSources();
    desktop::installWebViews();
}

} // namespace kelmora
