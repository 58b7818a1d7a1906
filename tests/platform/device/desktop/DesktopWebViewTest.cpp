/*
 * Drives the desktop's web view, with its real engine, through pages that the test serves itself.
 * open() waits until the view reports that it has loaded or failed and keeps the view for the test
 * to go on with. The connections stay in place, so outcome also tells of a page that fails later.
 * The engine answers in its own time, so effects are awaited with comesTrue().
 */
#include "platform/device/WebView.h"
#include "platform/device/desktop/Forms.h"
#include "support/platform/ScriptedSite.h"
#include "support/platform/WindowTest.h"

#include <QTimer>

namespace kelmora::test {
namespace {

/// The real engine with the pages of a site on loopback.
struct DesktopWebViewTest : WindowTest {
    void SetUp() override {
        qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1"); // a container has none to offer
        desktop::installWebViews();
        // This view only shows whether there is an engine and is destroyed at once.
        if (!WebViews::get().create())
            GTEST_SKIP() << "There is no web engine";
        window.activateWindow();
    }

    bool comesTrue(const std::function<bool()>& condition) {
        return QTest::qWaitFor(
            [&] {
                settle();
                return condition();
            },
            300'000);
    }

    /// Opens the site's page and shows it once it has loaded.
    std::string open(const std::string& path) {
        outcome.clear();
        view = WebViews::get().create();
        view->loaded.connect(own([this] {
            outcome = "loaded";
            view->show(0);
        }));
        view->failed.connect(own([this] { outcome = "failed"; }));
        view->load(site.url() + path);
        EXPECT_TRUE(comesTrue([this] { return !outcome.empty(); })) << path;
        return outcome;
    }

    void serve(const std::string& path, const std::string& page, int status = 200) {
        site.serve("/" + path, page, status, "Content-Type: text/html\r\n");
    }

    /// The engine drops what comes before it has painted the page.
    void press(Qt::Key key) { QTest::keyClick(window.windowHandle(), key); }

    // A page is a direct child of the window, so 0 means that it has gone completely.
    int pages() const { return int(window.findChildren<QWidget*>(Qt::FindDirectChildrenOnly).size()); }

    ScriptedSite site;
    std::unique_ptr<WebView> view;
    std::string outcome;
};

TEST_F(DesktopWebViewTest, OnlyAPageThatDidNotArriveHasFailed) {
    for (const int status : {200, 401, 404, 422, 500}) {
        serve("page", "The site's answer", status);
        EXPECT_EQ(open("page"), "loaded") << status;
    }
    // The status does not decide: a 404 with a body counts as loaded, one without as failed.
    serve("empty", "", 404);
    EXPECT_EQ(open("empty"), "failed");
    site.drop("/dropped");
    EXPECT_EQ(open("dropped"), "failed");
}

TEST_F(DesktopWebViewTest, APageWhoseProcessDiesHasFailed) {
    serve("page", "A page");
    ASSERT_EQ(open("page"), "loaded");
    // Setting the property by name needs no header of the web engine.
    window.findChild<QWidget*>()->setProperty("url", QUrl("chrome://kill")); // the engine's own way to try this
    EXPECT_TRUE(comesTrue([this] { return outcome == "failed"; }));
}

TEST_F(DesktopWebViewTest, APageMayGoWhileItShowsADialog) {
    for (const std::string script : {"alert(1)", "for (;;) alert(1)", "confirm(1)", "prompt(1)", "file.click()"}) {
        serve("page", "<input type=file id=file><script>onkeydown = () => { " + script + " }</script>");
        ASSERT_EQ(open("page"), "loaded");
        QTimer linkLoss;
        // A dialog may run an event loop of its own, in which this timer still fires. So the view
        // is destroyed while its dialog is open. A later tick resets an empty pointer, which does
        // nothing.
        QObject::connect(&linkLoss, &QTimer::timeout, [&] {
            if (!QApplication::activeModalWidget())
                return;
            view.reset();
            EXPECT_EQ(window.focusWidget(), &window) << script;
        });
        linkLoss.start(10);
        EXPECT_TRUE(comesTrue([this] {
            // Repeated because early keys are dropped. A key press is also the user's action that
            // browsers demand before a page may open a file dialog.
            press(Qt::Key_A);
            return pages() == 0;
        })) << script;
        EXPECT_EQ(QApplication::activeModalWidget(), nullptr) << script;
    }
}

TEST_F(DesktopWebViewTest, APageHasTheKeysFromItsFirstShowToItsEnd) {
    TextField& field = stage.add<TextField>(Size{400, 40}, TextStyle{});
    field.setEditable(true);
    stage.setFocus(&field);
    int backs = 0;
    stage.keyPressed.connect(own([&](Key key) { backs += key == Key::Back; }));

    serve("page", "<script>onkeydown = event => fetch('/' + event.key)</script>");
    ASSERT_EQ(open("page"), "loaded");
    EXPECT_TRUE(comesTrue([this] {
        press(Qt::Key_A);
        return !site.requests("/a").empty();
    }));
    press(Qt::Key_Escape);
    EXPECT_TRUE(comesTrue([&] { return backs == 1; }));

    // The field had the stage's focus throughout, yet the page got the keys. Once the view is
    // gone, the next key reaches the field without another setFocus().
    EXPECT_EQ(field.text(), "");
    view.reset();
    press(Qt::Key_B);
    EXPECT_EQ(field.text(), "b");
}

} // namespace
} // namespace kelmora::test
