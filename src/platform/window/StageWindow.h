#pragma once

// For the platform's own .cpp files.

#include "platform/core/Owner.h"
#include "platform/display/PointerRouter.h"
#include "platform/time/Timer.h"

#include <QWidget>

class QTouchEvent;

namespace kelmora {

/// The desktop window: shows the stage, scaled to fit, and feeds it mouse, touch and keys.
class StageWindow : public QWidget, public Owner {
public:
    StageWindow();
    ~StageWindow() override;

    /// The app's one window; null when it runs without one.
    static StageWindow* current() { return current_; }

    void open();

    /// Shows itself above other windows, wherever it is. `activationToken` is the desktop's leave to do so.
    void comeForward(const QByteArray& activationToken);

    /// From stage units to the window's coordinates.
    Matrix view() const;

private:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* handle, QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* pressed) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
    void closeEvent(QCloseEvent* event) override;
    bool focusNextPrevChild(bool) override { return false; }

    void touchEvent(const QTouchEvent& event);
    /// With `selecting`, a press in the focused field extends its selection.
    void press(Point position, int touchId, PointerRouter::Stamp stamp, bool selecting = false);
    void repaintDamage();
    bool fillsScreen() const { return isMaximized() || isFullScreen(); }
    void activateAgain();
    void showAnew();
    void followStage();
    void followFocus();
    void showCursorFor(Point position);
    Point toStage(QPointF position) const;

    static inline StageWindow* current_ = nullptr;

    /// What it last measured upright and wide.
    std::array<QSize, 2> sizes_;
    QSize openedSize_;
    bool turnedWhileFull_ = false;
    bool touched_ = false; ///< by the present fingers, and not a widget or popup above it
    Timer activation_;

    /// The window's pixels. Qt's own buffer is not painted into directly, as pictures must land on whole pixels.
    QImage canvas_;
    Matrix canvasView_;
};

} // namespace kelmora
