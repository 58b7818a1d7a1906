#pragma once

#include "platform/window/StageWindow.h"
#include "support/platform/StageTest.h"

#include <QApplication>
#include <QTest>
#include <QtEvents>

namespace kelmora::test {

/// The app's window, off the screen and at half the stage's size, driven by the events that Qt would send it.
class WindowTest : public StageTest {
protected:
    static constexpr double ZOOM = 0.5;

    WindowTest() {
        stage.setScreen({1000, 600}, 160);
        window.open();
        window.resize(500, 300);
        settle();
    }

    void send(QEvent&& event) {
        QApplication::sendEvent(&window, &event);
        settle();
    }

    static QPointF inWindow(Point onStage) { return {onStage.x * ZOOM, onStage.y * ZOOM}; }

    void mouse(QEvent::Type type, Point at, Qt::KeyboardModifiers modifiers = {}) {
        const Qt::MouseButtons held = type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton;
        send(QMouseEvent(type, inWindow(at), inWindow(at), Qt::LeftButton, held, modifiers));
    }

    void hover(Point at) {
        send(QMouseEvent(QEvent::MouseMove, inWindow(at), inWindow(at), Qt::NoButton, Qt::NoButton, {}));
    }

    void click(Point at, Qt::KeyboardModifiers modifiers = {}) {
        mouse(QEvent::MouseButtonPress, at, modifiers);
        mouse(QEvent::MouseButtonRelease, at, modifiers);
    }

    /// The finger's events are sent when the sequence ends: `finger().press(0, at(...))`.
    QTest::QTouchEventSequence finger() { return finger(window); }
    QTest::QTouchEventSequence finger(const QWidget& on) {
        return QTest::touchEvent(on.windowHandle(), touchScreen_.get());
    }
    static QPoint at(Point onStage) { return inWindow(onStage).toPoint(); }

    void cancelTouches() {
        QTouchEvent cancel(QEvent::TouchCancel, touchScreen_.get());
        QApplication::sendEvent(window.windowHandle(), &cancel);
        settle();
    }

    void key(QKeyCombination keys, const QString& text = {}) {
        send(QKeyEvent(QEvent::KeyPress, keys.key(), keys.keyboardModifiers(), text));
    }

    StageWindow window;

private:
    std::unique_ptr<QPointingDevice> touchScreen_{QTest::createTouchDevice()};
};

} // namespace kelmora::test
