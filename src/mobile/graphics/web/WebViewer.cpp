#include "mobile/graphics/web/WebViewer.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "platform/device/Device.h"
#include "platform/device/WebView.h"
#include "platform/display/Box.h"
#include "platform/display/Stage.h"
#include "platform/net/Url.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

constexpr Seconds LOADING_LIMIT = 20s;
constexpr Color BAR_COLOR = 0xFFFFFF;
constexpr double BAR_HEIGHT = 65;
constexpr double BUTTON_MARGIN = 12;

std::shared_ptr<WebViewer>& currentViewer() {
    // Never destroyed: a native view must not be taken down after the window has gone.
    static auto* const viewer = new std::shared_ptr<WebViewer>;
    return *viewer;
}

} // namespace

WebViewer::WebViewer(std::string url) : url_(std::move(url)) {}

WebViewer::~WebViewer() = default;

std::shared_ptr<WebViewer> WebViewer::open(const std::string& url) {
    const auto viewer = std::make_shared<WebViewer>(url);
    viewer->load();
    return viewer;
}

bool WebViewer::isOpen() {
    return current() && current()->bar_;
}

std::shared_ptr<WebViewer> WebViewer::current() {
    return currentViewer();
}

void WebViewer::openUrl(const std::string& url) {
    Device::get().openUrl(url);
}

void WebViewer::load() {
    if (const auto previous = current())
        previous->close();
    currentViewer() = shared_from_this();
    if (!requireConnection()) {
        post(own(&WebViewer::close));
        return;
    }
    Dialogs::showSimpleLoading(LOADING_LIMIT, own(&WebViewer::close));
    ExtensionManager::getAds().destroyAd();

    webView_ = url::isWeb(url_) ? WebViews::get().create() : nullptr;
    if (!webView_) {
        openUrl(url_);
        post(own(&WebViewer::close));
        return;
    }
    webView_->loaded.connect(own(&WebViewer::show));
    webView_->failed.connect(own([this] {
        close();
        showOfflineNotice("internetError");
    }));
    webView_->load(url_);
}

void WebViewer::show() {
    Dialogs::removeSimpleLoading();
    Stage& stage = Layout::stage();
    const double scale = std::min(stage.stageWidth(), stage.stageHeight()) / Layout::SHORT_SIDE;
    if (!bar_) {
        bar_ = make<Clip>();
        bar_->setName("webViewerBar");
        bar_->setScale(scale);
        // It covers the whole stage, so that nothing shows through or is touched before the page has been painted.
        bar_->add<Box>(Rect{0, 0, stage.stageWidth() / scale, stage.stageHeight() / scale}, BAR_COLOR, 1);
        Clip& back = bar_->addChild(makeClip("BackButton"));
        back.setName("back");
        back.fitInto({BUTTON_MARGIN, 0, back.width(), BAR_HEIGHT});
        back.onTap(own(&WebViewer::close));
    }
    StageBands::add(*bar_, Band::Cover).onBack(own(&WebViewer::close)).onTurn(own(&WebViewer::reInit));
    webView_->show(BAR_HEIGHT * scale);
    completed.emit();
}

void WebViewer::close() {
    const auto self = shared_from_this();
    if (current() == self) {
        currentViewer().reset();
        cancelCallbacks();
        webView_.reset();
        if (const auto bar = std::exchange(bar_, nullptr))
            bar->removeFromParent();
        Dialogs::removeSimpleLoading();
        ExtensionManager::getAds().showAd();
    }
    closed.emit();
}

void WebViewer::reInit() {
    const auto self = shared_from_this();
    reopening_ = true;
    close();
    reopening_ = false;
    load();
}

} // namespace kelmora
