/*
 * Drives a window that shows a stage with made-up mouse, touch, key, wheel and input method
 * events, and checks what the stage's objects report, where they end up and what size the window
 * takes. StageWindowTest puts a red square on the stage and gathers the pointer events it hears in
 * one string, which a test with several rounds empties through std::exchange. EditingTest puts an
 * editable text field there instead and clicks it first, so that keys reach it. Sizes, painting
 * and timers need the event loop, so settle() or wait() stands between many an action and its
 * check.
 */
#include "platform/device/Application.h"
#include "platform/display/Box.h"
#include "platform/display/Image.h"
#include "support/platform/WindowTest.h"

#include <QClipboard>
#include <QDialog>
#include <QTimer>
#include <QWindow>

namespace kelmora::test {
namespace {

// Points given to click(), at() and mouse() count two for each pixel of the 500 by 300 window: the
// square lies from 200 to 300 in them and from 100 to 150 in pixels.
struct StageWindowTest : WindowTest {
    StageWindowTest() {
        button.add<Box>(Rect{0, 0, 100, 100}, 0xFF0000, 1);
        button.setPosition(200, 200);
        const std::pair<Pointer, const char*> words[] = {{Pointer::Tap, "tap "},
                                                         {Pointer::Release, "release "},
                                                         {Pointer::Leave, "leave "},
                                                         {Pointer::Swipe, "swipe "}};
        // Each handler copies the pointer, because the table ends with the constructor while the
        // handlers live on. The literal that it points to stays valid.
        for (const auto& [type, word] : words)
            button.on(type, own([this, word = word] { heard += word; }));
    }

    Clip& button = stage.add<Clip>();
    std::string heard;
};

TEST_F(StageWindowTest, ShowsTheStageScaledBetweenBarsAndTakesClicksThere) {
    // The stage keeps its height of 300 pixels and is 500 wide, so a bar of 100 is left on either
    // side. The square moves from 100..150 to 200..250 across, and pixel 225 is its middle.
    window.resize(700, 300);
    settle();
    EXPECT_EQ(window.grab().toImage().pixel(225, 125), 0xFFFF0000);
    EXPECT_EQ(window.grab().toImage().pixel(50, 125), 0xFF000000 | Stage::BACKGROUND);
    // This was the middle of the square before the bars came. Now it is pixel 125, which is 25
    // pixels into the stage and left of the square; the click at 450 is pixel 225 and hits.
    click({250, 250});
    EXPECT_EQ(heard, "");
    click({450, 250});
    EXPECT_EQ(heard, "release tap ");

    button.hide();
    settle();
    EXPECT_EQ(window.grab().toImage().pixel(225, 125), 0xFF000000 | Stage::BACKGROUND);
}

TEST_F(StageWindowTest, TurnsWithTheStageAndEndsTheAppWhenClosed) {
    stage.setOrientation(Orientation::Portrait);
    settle();
    EXPECT_EQ(window.size(), QSize(300, 500));
    // The window keeps one size for each orientation. This one belongs to the upright side, so
    // turning away must bring back 500 by 300 rather than 350 by 200, and turning again must bring
    // back 200 by 350.
    window.resize(200, 350);
    stage.setOrientation(Orientation::Landscape);
    settle();
    EXPECT_EQ(window.size(), QSize(500, 300)) << "the size that the user gave it for this side";
    stage.setOrientation(Orientation::Portrait);
    settle();
    EXPECT_EQ(window.size(), QSize(200, 350));
    window.close();
    EXPECT_TRUE(Application::get().hasExited());
}

TEST_F(StageWindowTest, AnUprightWindowOpenedOnALowScreenTurnsToItsFullWidth) {
    stage.setScreen({640, 1137}, 160);
    window.open();
    // The height is held to 707, and the width follows from the shape of the stage: 640 * 707 /
    // 1137 is 397.96, cut to 397.
    EXPECT_EQ(window.size(), QSize(397, 707));
    window.windowHandle()->setScreen(QGuiApplication::screens().back());
    stage.setOrientation(Orientation::Landscape);
    settle();
    // The turned size is the stage's full 1137 by 640, not the reduced 707 by 397 with its sides
    // swapped.
    EXPECT_EQ(window.size(), QSize(1137, 640)) << "also on another screen";
}

TEST_F(StageWindowTest, TurnedWhileItFilledTheScreenItFitsOnceRestored) {
    for (const auto fill : {&QWidget::showMaximized, &QWidget::showFullScreen}) {
        stage.setOrientation(Orientation::Portrait);
        settle();
        // Asserted, since a round that does not start upright would prove nothing about the turn
        // that follows.
        ASSERT_EQ(window.size(), QSize(300, 500));
        (window.*fill)();
        settle();
        const QSize full = window.size();
        stage.setOrientation(Orientation::Landscape);
        settle();
        // A turn must not resize a window that fills the screen. The new shape is kept for the
        // moment it is restored.
        EXPECT_EQ(window.size(), full);
        window.showNormal();
        wait(1s);
        EXPECT_EQ(window.size(), QSize(500, 300));
    }

    // Taller than wide although the stage now lies on its side, so a size of the player's own can
    // be told from one that the window works out.
    window.resize(310, 500);
    // The first round turns the stage away and back while the window is maximized; the second sets
    // the orientation that it already has. Neither may replace the 310 by 500.
    for (const auto side : {Orientation::Portrait, Orientation::Landscape}) {
        window.showMaximized();
        settle();
        stage.setOrientation(side);
        settle();
        stage.setOrientation(Orientation::Landscape);
        settle();
        window.showNormal();
        wait(1s);
        EXPECT_EQ(window.size(), QSize(310, 500)) << "the shape that the player gave it for the same side";
    }
}

TEST_F(StageWindowTest, TheDesktopMayBringItBackBeforeItIsShownAnew) {
    struct : QObject {
        int hidings = 0;
        bool eventFilter(QObject*, QEvent* event) override {
            // The comparison adds 1 for a Hide event and 0 for others. The filter returns false,
            // so the window still gets its events.
            hidings += event->type() == QEvent::Hide;
            return false;
        }
    } watch;
    window.showMaximized();
    for (const bool broughtBack : {true, false}) {
        window.hide(); // stands for what the desktop does not show
        settle();
        window.comeForward({});
        wait(0.3s);
        // Nothing happens in the first 0.3 seconds, which leaves the desktop time to show the
        // window by itself. By 0.7 seconds it must be visible either way.
        EXPECT_FALSE(window.isVisible());
        if (broughtBack)
            window.show();
        // Installed after the test's own hide() and removed before the next one, so the count
        // holds just what the window does to itself. It is not reset, so it must stay 0 over both
        // rounds.
        window.installEventFilter(&watch);
        wait(0.4s);
        EXPECT_TRUE(window.isVisible());
        EXPECT_EQ(window.isMaximized(), broughtBack) << "it opens at its normal size, to have one";
        wait(1s);
        // The window that was shown anew opened at its normal size and is maximized again by now,
        // without having been hidden on the way.
        EXPECT_TRUE(window.isMaximized());
        EXPECT_EQ(watch.hidings, 0);
        window.removeEventFilter(&watch);
    }
    window.showNormal();
    settle();
    // The normal size has survived both rounds of hiding and maximizing.
    EXPECT_EQ(window.size(), QSize(500, 300));
}

TEST_F(StageWindowTest, AStillWindowIsShownAnewTooButNotUnderItsDialog) {
    struct : QObject {
        /// Wayland tells that a window is out of sight only once it has painted.
        bool eventFilter(QObject* window, QEvent* event) override {
            if (event->type() == QEvent::Paint) {
                // Works for one painting only. Otherwise the window would be hidden again as soon
                // as it is shown anew and paints itself.
                window->removeEventFilter(this);
                // Hides from the event loop, not in the middle of the paint event that is still
                // being delivered.
                QTimer::singleShot(0, static_cast<QWidget*>(window), &QWidget::hide);
            }
            return false;
        }
    } wayland;
    QDialog dialog(&window);
    // open() makes the dialog modal to its window, which is what blocks the window in the first
    // round.
    dialog.open();
    settle();
    for (const bool blocked : {true, false}) {
        window.installEventFilter(&wayland);
        window.comeForward({});
        wait(0.3s);
        // The filter hides the window once it has painted, so a still window has to be made to
        // paint by comeForward(). If it were not, it would still be visible here.
        EXPECT_FALSE(window.isVisible());
        wait(0.4s);
        EXPECT_EQ(window.isVisible(), !blocked);
        // Closes the dialog for the second round and shows the window, which the first round left
        // hidden.
        dialog.close();
        window.show();
        settle();
    }
}

TEST_F(StageWindowTest, ACancelledTouchTapsNothingNowOrLater) {
    finger().press(0, at({250, 250}));
    cancelTouches();
    EXPECT_FALSE(stage.pointers().pressed());
    // A whole touch away from the square. If the cancelled press were still remembered, it could
    // turn into a tap or a second "leave" here.
    finger().press(0, at({800, 500}));
    finger().release(0, at({800, 500}));
    EXPECT_EQ(std::exchange(heard, ""), "leave ");

    // A fresh touch on the square must work as usual, so cancelling leaves nothing blocked.
    finger().press(0, at({250, 250}));
    finger().release(0, at({250, 250}));
    EXPECT_EQ(heard, "release tap ");
}

TEST_F(StageWindowTest, ACancelledDragEndsWhereItBegan) {
    button.onPress(own([this] { button.startDrag(); }));
    std::optional<Point> dropped;
    stage.onRelease(own([&](PointerEvent& release) { dropped = release.position; }));
    finger().press(0, at({250, 250}));
    // The finger moves by 400, which takes the square from 200 to 600.
    finger().move(0, at({650, 250}));
    EXPECT_EQ(button.x(), 600);
    cancelTouches();
    EXPECT_EQ(button.x(), 200);
    // The stage hears of a release at the place of the press, not at 650 where the finger was
    // last. The square itself hears no release and no tap.
    EXPECT_EQ(dropped, (Point{250, 250}));
    EXPECT_EQ(heard, "leave ");
}

TEST_F(StageWindowTest, APressWhoseReleaseWentToAnotherWindowIsNoTap) {
    mouse(QEvent::MouseButtonPress, {250, 250});
    // The release that belongs to the first press never comes. The next press lies off the square,
    // so the old one must end as a "leave" and not be completed by this click's release.
    click({800, 500});
    EXPECT_EQ(heard, "leave ");
}

TEST_F(StageWindowTest, ADragGoesBackWhenItsReleaseWentElsewhere) {
    button.onPress(own([this] { button.startDrag(); }));
    for (const bool switchedAway : {true, false}) {
        mouse(QEvent::MouseButtonPress, {250, 250});
        mouse(QEvent::MouseMove, {650, 250});
        // Losing the focus alone does not end the drag, because the button may still be held.
        send(QEvent(QEvent::WindowDeactivate));
        EXPECT_EQ(button.x(), 600) << "a window that opens meanwhile takes the focus, not the mouse";
        // Two signs that the release was missed: the pointer leaves the window, or it moves over
        // the window with no button held. Either one puts the square back at 200, which is also
        // where the next round needs it.
        switchedAway ? send(QEvent(QEvent::Leave)) : hover({450, 250});
        EXPECT_EQ(button.x(), 200) << switchedAway;
        EXPECT_EQ(std::exchange(heard, ""), "leave ");
    }

    finger().press(0, at({250, 250}));
    finger().move(0, at({650, 250}));
    // The same hover that ended the mouse drag must leave a finger's drag alone.
    hover({450, 250});
    EXPECT_EQ(button.x(), 600) << "a finger has no buttons";
}

TEST_F(StageWindowTest, ASecondFingerArrivesAfterADialogWasTouched) {
    QWidget dialog;
    dialog.show();
    // The dialog sees a finger with the number 1 first, and the stage then gets a finger with the
    // same number. The earlier touch must not confuse the stage.
    finger(dialog).press(1, {50, 50});
    finger(dialog).release(1, {50, 50});
    dialog.hide();

    finger().press(1, at({900, 500}));
    // A touch event lists the fingers that are down, so the one that rests at 900 is named along
    // with the one that acts.
    finger().stationary(1).press(2, at({250, 250}));
    // The second finger moves by 20 and stays on the square, so its release still counts as a tap
    // although another finger is down.
    finger().stationary(1).move(2, at({270, 250}));
    finger().stationary(1).release(2, at({270, 250}));
    finger().release(1, at({900, 500}));
    EXPECT_EQ(heard, "release tap ");
    EXPECT_FALSE(stage.pointers().pressed());
}

TEST_F(StageWindowTest, AWidgetAboveTheStageHasItsTouchesAndTheFocusToItself) {
    struct Page : QWidget {
        using QWidget::QWidget;
        // Accepting TouchBegin claims the whole touch. A plain QWidget would ignore it, and Qt
        // would offer it to the window below.
        bool event(QEvent* event) override { return event->type() == QEvent::TouchBegin || QWidget::event(event); }
    } page(&window);
    page.setAttribute(Qt::WA_AcceptTouchEvents);
    page.setFocusPolicy(Qt::StrongFocus);
    // In window pixels, which covers the red square exactly: 100..150 here is 200..300 for at().
    page.setGeometry(100, 100, 50, 50);
    page.show();
    finger().press(0, at({250, 250}));
    finger().release(0, at({250, 250}));
    EXPECT_EQ(heard, "");
    EXPECT_EQ(window.focusWidget(), &page);
    QWidget menu(nullptr, Qt::Popup);
    menu.setGeometry(700, 700, 50, 50);
    menu.show();
    // A touch outside the popup closes it. The next touch at the same place gives the focus back
    // to the window.
    finger().press(0, at({900, 500}));
    finger().release(0, at({900, 500}));
    EXPECT_FALSE(menu.isVisible());

    finger().press(0, at({900, 500}));
    finger().release(0, at({900, 500}));
    EXPECT_EQ(window.focusWidget(), &window);
}

TEST_F(StageWindowTest, ClicksThatWaitOutAStallAreADoubleClickByTheirOwnTimes) {
    // Covers the red square, which must not hear a click until the player can have seen it.
    Clip& cover = stage.add<Clip>();
    cover.add<Box>(Rect{200, 200, 100, 100}, 0, 1);
    Seconds opening = 0s;
    cover.onTap(own([&] {
        wait(opening);
        cover.hide();
    }));
    // Sends a press, or Qt's double click in place of one, and its release, both stamped with the
    // given time. The stamps are free of the real time that passes between the calls.
    const auto clickAfter = [&](QEvent::Type type, quint64 milliseconds) {
        // As Qt reports it, the button is among those held at the press and no longer at the
        // release.
        for (const auto& [step, held] : {std::pair(type, Qt::LeftButton), {QEvent::MouseButtonRelease, Qt::NoButton}}) {
            QMouseEvent event(step, inWindow({250, 250}), inWindow({250, 250}), Qt::LeftButton, held, {});
            event.setTimestamp(5000 + milliseconds);
            send(std::move(event));
        }
    };
    clickAfter(QEvent::MouseButtonPress, 0);
    // The cover has gone by now, but the next clicks carry times of 200 and 400 ms, as if they had
    // waited in the queue during a stall. Judged by those times they still belong to the first
    // click.
    wait(3s);
    clickAfter(QEvent::MouseButtonDblClick, 200);
    clickAfter(QEvent::MouseButtonPress, 400);
    EXPECT_EQ(heard, "") << "the player has not seen the button yet";
    // 900 ms after the last click by its own stamp, so this one is a new click and reaches the
    // square.
    clickAfter(QEvent::MouseButtonPress, 1300);
    EXPECT_EQ(std::exchange(heard, ""), "release tap ");

    wait(1s);
    cover.show();
    opening = 3s;
    // The handler waits for 3 seconds before this call returns. The clicks stamped 200 and 800 ms
    // later thus fall into the time in which the cover was still there.
    clickAfter(QEvent::MouseButtonPress, 5000);
    clickAfter(QEvent::MouseButtonDblClick, 5200);
    clickAfter(QEvent::MouseButtonPress, 5800);
    EXPECT_EQ(heard, "") << "nor while the first click still opens something";
}

struct EditingTest : WindowTest {
    EditingTest() {
        field.setEditable(true);
        // The click gives the field the focus. The clipboard is shared by the whole process, so
        // what an earlier test left there is cleared.
        click({390, 20});
        QApplication::clipboard()->clear();
    }

    // preedit is text still being composed, commit is final text. replaceFrom counts from the
    // caret and may be negative; replaceCount is the number of characters that commit replaces.
    void compose(const QString& preedit, const QString& commit = {}, int replaceFrom = 0, int replaceCount = 0) {
        QInputMethodEvent event(preedit, {});
        event.setCommitString(commit, replaceFrom, replaceCount);
        send(std::move(event));
    }

    // Asked through QWidget, where the function is public.
    QVariant ask(Qt::InputMethodQuery query) { return static_cast<QWidget&>(window).inputMethodQuery(query); }
    Bytes picture() { return field.snapshot().encodePng(); }

    TextField& field = stage.add<TextField>(Size{400, 40}, TextStyle{.color = 0xFFFFFF});
};

TEST_F(EditingTest, AnInputMethodReplacesTheRangeThatItNames) {
    // The caret stands at 6, before the "!". So -4 and 4 name "voce", and 0 and 1 name the "!". A
    // range that reaches past both ends is cut to the text, and a tab, which the field refuses,
    // leaves the replaced letter in place.
    const struct {
        const char* commit;
        int from, count;
        const char* result;
    } cases[] = {{"você", -4, 4, "e você!"}, {"ê", -1, 1, "e você!"}, {"", -2, 2, "e vo!"},    {"?", 0, 1, "e voce?"},
                 {"s", 0, 0, "e voces!"},    {"oi", -99, 999, "oi"},  {"\t", -1, 1, "e voce!"}};
    for (const auto& [commit, from, count, result] : cases) {
        field.setText("e voce!");
        field.selectRange(6, 6);
        compose("", commit, from, count);
        EXPECT_EQ(field.text(), result);
    }
}

TEST_F(EditingTest, ThePreeditShowsButIsNoTextUntilItIsCommitted) {
    field.setMaxChars(4);
    const Bytes blank = picture();
    compose("", "vo");
    const Bytes before = picture();
    compose("c^");
    EXPECT_NE(picture(), before);
    shot("text_preedit");
    EXPECT_EQ(field.text(), "vo");
    // An empty preedit ends the composing and must leave the field looking just as it did before.
    compose("");
    EXPECT_EQ(picture(), before);

    compose("cês");
    // The committed text has to fit the limit of 4: "vo" and "cês" would make 5 characters, so the
    // "s" is dropped.
    compose("", "cês");
    EXPECT_EQ(field.text(), "você");

    key(Qt::CTRL | Qt::Key_A);
    compose("´");
    EXPECT_EQ(field.text(), "") << "composing types over the selection";
    stage.setFocus(nullptr);
    field.focus();
    EXPECT_EQ(picture(), blank) << "it does not outlast the focus";
}

TEST_F(EditingTest, AnInputMethodSeesTheTextAroundTheCaretUnlessItIsAPassword) {
    field.setText("maçãs");
    field.selectRange(1, 4);
    // Positions count characters, not UTF-8 bytes: the caret at 4 would be byte 6, as "ç" and "ã"
    // take two bytes each.
    EXPECT_EQ(ask(Qt::ImSurroundingText).toString().toStdString(), "maçãs");
    EXPECT_EQ(ask(Qt::ImAnchorPosition).toInt(), 1);
    EXPECT_EQ(ask(Qt::ImCursorPosition).toInt(), 4);
    field.setPassword(true);
    EXPECT_TRUE(ask(Qt::ImSurroundingText).toString().isEmpty());
    EXPECT_TRUE(ask(Qt::ImCurrentSelection).toString().isEmpty());
}

TEST_F(EditingTest, ShiftSelectsAndTheClipboardTakesTheSelection) {
    using Keys = std::vector<QKeyCombination>;
    const auto left = Qt::SHIFT | Qt::Key_Left, right = Qt::SHIFT | Qt::Key_Right;
    const auto copy = Qt::CTRL | Qt::Key_C, cut = Qt::CTRL | Qt::Key_X, paste = Qt::CTRL | Qt::Key_V;
    // Each case starts with the caret at the end. The smiling face counts as one step; a plain
    // Left with a selection goes to its near end without a further step, so "old" lands right
    // after "pão". Erasing a selection leaves the clipboard alone, and so do copy and cut with
    // nothing selected.
    const struct {
        Keys keys;
        const char* text;
        const char* clipboard;
    } cases[] = {
        {{left, left, left, right, copy}, "pão 🙂", " 🙂"},
        {{left, left, cut, Qt::Key_Home, paste}, " 🙂pão", " 🙂"},
        {{Qt::Key_Left, Qt::SHIFT | Qt::Key_Home, cut}, "🙂", "pão "},
        {{Qt::Key_Home, Qt::Key_Right, Qt::SHIFT | Qt::Key_End, Qt::Key_Backspace}, "p", "old"},
        {{left, left, Qt::Key_Left, paste}, "pãoold 🙂", "old"},
        {{Qt::Key_Home, copy, cut}, "pão 🙂", "old"},
    };
    for (const auto& [keys, text, clipboard] : cases) {
        field.setText("pão 🙂");
        key(Qt::Key_End);
        QApplication::clipboard()->setText("old");
        for (const QKeyCombination combination : keys)
            key(combination);
        EXPECT_EQ(field.text(), text);
        EXPECT_EQ(QApplication::clipboard()->text().toStdString(), clipboard) << text;
    }
}

TEST_F(EditingTest, AKeyOrAClickTakesWhatIsSeenAsOneSignWhole) {
    const std::pair<const char*, QString> cases[] = {
        {"a", "🙂"},     {"a", "🇧🇷"},      {"a", "👨‍👩‍👧‍👦"},
        {"a", "👍🏽"}, {"a", "❤️"},  {"a", "🏳️‍🌈"},
        {"a", "1️⃣"},  {"a", "e\u0301"}, {"ಠ", "😂"}};
    for (const auto& [before, sign] : cases) {
        const std::string others = before + std::string("b");
        // Positions count UTF-16 units. "🙂" has two, so after the one letter before it the sign
        // ends at 3, and 2 would be inside it.
        const int end = 1 + static_cast<int>(sign.size());
        const auto press = [&](std::initializer_list<QKeyCombination> keys) {
            field.setText(before + sign.toStdString() + "b");
            for (const QKeyCombination combination : keys)
                key(combination);
            return field.text();
        };
        SCOPED_TRACE(sign.toStdString());
        EXPECT_EQ(press({Qt::Key_End, Qt::Key_Left, Qt::Key_Backspace}), others);
        EXPECT_EQ(press({Qt::Key_Home, Qt::Key_Right, Qt::Key_Delete}), others);
        press({Qt::Key_End, Qt::Key_Left, Qt::Key_Left});
        EXPECT_EQ(field.selectionActiveIndex(), 1);
        press({Qt::Key_Home, Qt::Key_Right, Qt::SHIFT | Qt::Key_Right});
        EXPECT_EQ(field.selectedText(), sign.toStdString());
        // Clicks from left to right across the text. The caret may stand before or after the sign
        // but not within it, and may not step back as the click moves right.
        for (double x = 0, last = 0; x < 60; x += 3) {
            click({x, 20});
            const int caret = field.selectionActiveIndex();
            EXPECT_TRUE(caret <= 1 || caret >= end) << caret;
            EXPECT_GE(caret, last) << "a click further right";
            last = caret;
        }

        // Leaves room for one unit less than the sign needs: for "🙂" the limit is 3 and "ab" takes
        // 2, so half of the sign would still fit.
        field.setMaxChars(end);
        field.setText(others);
        key(Qt::Key_End);
        stage.typeText(sign.toStdString());
        EXPECT_EQ(field.text(), others) << "nor does a part of it fill the last room";
        // Lifts the limit again, since the next sign may be longer.
        field.setMaxChars(0);
    }
}

TEST_F(EditingTest, PastedLinesBecomeOneWithTheirWordsApart) {
    // A run of line breaks or a tab becomes one space, unless a space is there already. Breaks at
    // either end vanish, and double spaces within the text are kept.
    const std::pair<const char*, const char*> cases[] = {
        {"linha um\nlinha dois", "linha um linha dois"},
        {"um\r\n\r\ndois\ttrês", "um dois três"},
        {"um \ndois\n  três", "um dois  três"},
        {"\n\tum  dois\r\n", "um  dois"},
        {"\r\n", ""},
    };
    for (const auto& [pasted, text] : cases) {
        field.setText("");
        QApplication::clipboard()->setText(pasted);
        key(Qt::CTRL | Qt::Key_V);
        EXPECT_EQ(field.text(), text);
    }
    field.setAllowedCharacters("a-z");
    field.setText("");
    // With nothing but a to z allowed, no space may take the place of the line break.
    stage.typeText("ana\nbia");
    EXPECT_EQ(field.text(), "anabia");
}

TEST_F(EditingTest, WithoutLatinLettersTheClipboardsKeysCountByTheirPlace) {
    // Sends Ctrl with a Cyrillic letter and the key's native scan code. The letter names no
    // shortcut, so the place must decide: here 55 pastes, 59 does nothing, and 38 followed by 53
    // selects all and cuts.
    const auto press = [this](int letter, quint32 place, const char* text) {
        send(QKeyEvent(QEvent::KeyPress, letter, Qt::ControlModifier, place, 0, 0, text));
    };
    QApplication::clipboard()->setText("привет");
    press(0x041C, 55, "м");
    press(0x0411, 59, "б");
    EXPECT_EQ(field.text(), "привет");
    press(0x0424, 38, "ф");
    press(0x0427, 53, "ч");
    EXPECT_EQ(field.text(), "");
    EXPECT_EQ(QApplication::clipboard()->text().toStdString(), "привет");
}

TEST_F(EditingTest, ALongTextStaysPutUntilTheCaretLeavesTheBox) {
    std::string text;
    for (int line = 10; line < 40; ++line)
        text += "linha " + std::to_string(line) + " do texto ";
    for (const bool wrap : {false, true}) {
        field.setWrap(wrap);
        field.setBox({220, wrap ? 130.0 : 40});
        field.setText(text);
        key(Qt::Key_End);
        click({60, 15});
        const int clicked = field.selectionActiveIndex();
        // If the first click had scrolled the text, the same point would now hit another letter.
        click({60, 15});
        EXPECT_EQ(field.selectionActiveIndex(), clicked) << "the same place shows the same letter";
        click({120, 15}, Qt::ShiftModifier);
        EXPECT_EQ(field.selectedText(), text.substr(clicked, field.selectionActiveIndex() - clicked));
        EXPECT_LT(field.selectedText().size(), 10u);

        // Takes away the text behind the first click. The view has to move back with the shorter
        // text, or End would scroll it elsewhere and the last click would find another letter.
        key(Qt::SHIFT | Qt::Key_End);
        key(Qt::Key_Delete);
        click({5, 15});
        const int first = field.selectionActiveIndex();
        key(Qt::Key_Home);
        key(Qt::Key_End);
        click({5, 15});
        EXPECT_EQ(field.selectionActiveIndex(), first) << "no empty room was left behind the text";
    }
}

TEST_F(EditingTest, TheWheelAndTheArrowsReachEveryLine) {
    field.setWrap(true);
    field.setBox({120, 100});
    field.setText("primeira segunda terceira quarta quinta sexta sétima oitava");
    const auto wheel = [this](int notches) {
        // Qt counts 120 for one notch; a positive number scrolls towards the top.
        send(QWheelEvent({30, 20}, {30, 20}, {}, {0, 120 * notches}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase,
                         false));
    };
    key(Qt::Key_End);
    wheel(9);
    click({1, 10});
    EXPECT_EQ(field.selectionActiveIndex(), 0);
    wheel(-9);
    // The wheel moved the view but not the caret, so the letter lands at 0 and the view returns
    // there. Delete removes it again below.
    key(Qt::Key_A, "a");
    click({1, 10});
    EXPECT_EQ(field.selectionActiveIndex(), 0) << "typing shows the caret again";
    key(Qt::Key_Delete);
    key(Qt::Key_Down);
    // Each word has a line of its own: "primeira " fills 0 to 8, so "segunda " starts at 9 and the
    // third line at 17.
    EXPECT_EQ(field.selectionActiveIndex(), 9);
    key(Qt::SHIFT | Qt::Key_Down);
    EXPECT_EQ(field.selectedText(), "segunda ");
    key(Qt::Key_Up);
    EXPECT_EQ(field.selectionActiveIndex(), 9);
    // Left goes to 8, the end of "primeira". "segunda" is shorter, so Down stops at its end, 9 + 7
    // = 16.
    key(Qt::Key_Left);
    key(Qt::Key_Down);
    EXPECT_EQ(field.selectionActiveIndex(), 16) << "the end of the next line";
}

TEST_F(EditingTest, AClickWithShiftSelectsAndAPasswordIsNeverCopied) {
    key(Qt::Key_S, "segredo");
    // The caret is at 7 after the typed word, which becomes the anchor, and the click at the left
    // edge moves the other end to 0. That leaves a selection for copy and cut to refuse.
    click({1, 20}, Qt::ShiftModifier);
    EXPECT_EQ(field.selectionAnchorIndex(), 7);
    EXPECT_EQ(field.selectionActiveIndex(), 0);
    field.setPassword(true);
    key(Qt::CTRL | Qt::Key_C);
    key(Qt::CTRL | Qt::Key_X);
    EXPECT_TRUE(QApplication::clipboard()->text().isEmpty());
    EXPECT_EQ(field.text(), "segredo");
}

} // namespace
} // namespace kelmora::test
