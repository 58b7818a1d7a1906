/*
 * Opens pages in WebViewer on top of scripted web views and checks that no viewer outlives its
 * use, whether the page was left, replaced, broken or never shown. Tests hold a viewer by a weak
 * pointer alone, so they can see it freed, and closes counts its closed signal. expectAllClosed
 * then looks for leftovers on the stage.
 */
#include "mobile/graphics/web/WebViewer.h"

#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedDevice.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

struct WebPages : AppTest {
    std::weak_ptr<WebViewer> open(const std::string& address) {
        const auto viewer = WebViewer::open(address);
        // Connected before settle, so a viewer that closes while its page loads is counted as
        // well.
        viewer->closed.connect(own([this] { ++closes; }));
        settle();
        return viewer;
    }

    void expectAllClosed(int times) {
        EXPECT_EQ(closes, times);
        EXPECT_EQ(WebViewer::current(), nullptr);
        EXPECT_TRUE(views.open.empty());
        EXPECT_FALSE(Dialogs::hasSimpleLoading());
        EXPECT_EQ(findShowing("webViewerBar"), nullptr);
    }

    ScriptedWebViews& views = scripted<ScriptedWebViews>();
    int closes = 0;
};

TEST_F(WebPages, aPageShowsOnceLoadedAndIsFreedByItsBackButtonOrItsSuccessor) {
    boot({.online = true});
    views.outcome = ScriptedWebViews::Outcome::Hangs;
    const auto first = open("https://site.example/slow");
    EXPECT_FALSE(WebViewer::isOpen());
    EXPECT_TRUE(Dialogs::hasSimpleLoading());

    views.outcome = ScriptedWebViews::Outcome::Loads;
    // The first page is still loading, and opening another has to close and free it all the same.
    const auto second = open("https://site.example/rules");
    EXPECT_TRUE(first.expired());
    EXPECT_TRUE(WebViewer::isOpen());
    EXPECT_EQ(views.open.at(0)->top, 65);
    shot("web-viewer-bar");
    tap("webViewerBar/back");
    EXPECT_TRUE(second.expired());
    expectAllClosed(2);
}

TEST_F(WebPages, whatCannotBeShownClosesTheViewerAndOnlyWebPagesGoToTheBrowser) {
    boot({.online = true});
    // A local file reaches neither the web view nor the browser: it is missing from both lists
    // below.
    open("file:///etc/passwd");
    views.outcome = ScriptedWebViews::Outcome::Fails;
    open("https://site.example/broken");
    EXPECT_TRUE(showsText(tr("internetError")));
    // Without a web view the next page goes to the device's browser, and the viewer still reports
    // that it closed.
    views.available = false;
    open("https://site.example/rules");

    expectAllClosed(3);
    EXPECT_THAT(views.addresses, ElementsAre("https://site.example/broken"));
    EXPECT_THAT(scripted<ScriptedDevice>().openedLinks, ElementsAre("https://site.example/rules"));
}

} // namespace
} // namespace kelmora::test
