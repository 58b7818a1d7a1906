#include "platform/window/StageWindow.h"

#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/display/PictureCache.h"
#include "platform/display/QtGeometry.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "platform/display/Typing.h"
#include "platform/time/Scheduler.h"

#include <QApplication>
#include <QClipboard>
#include <QPainter>
#include <QScreen>
#include <QTimer>
#include <QWindow>
#include <QtEvents>

namespace kelmora {
namespace {

/// The desktop tells of the restored size before or after the state.
constexpr Seconds RESTORING_TIME = 0.1s;

/// By then X11 has told of a change.
constexpr Seconds ANSWERING_TIME = 0.1s;

/// By then a desktop has opened a window, or brought it back if it ever will.
constexpr Seconds APPEARING_TIME = 0.5s;

/// Stage units for one notch of the wheel, which Qt reports as 120.
constexpr double WHEEL_STEP = 80.0 / 120;

constexpr Qt::InputMethodHints SECRET_INPUT =
    Qt::ImhHiddenText | Qt::ImhSensitiveData | Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase;

std::optional<Key> keyOf(const QKeyEvent& event) {
    if (event.matches(QKeySequence::SelectAll))
        return Key::SelectAll;
    const bool shift = event.modifiers().testFlag(Qt::ShiftModifier);
    switch (event.key()) {
    case Qt::Key_Escape:
    case Qt::Key_Back: return Key::Back;
    case Qt::Key_Menu: return Key::Menu;
    case Qt::Key_Return:
    case Qt::Key_Enter: return Key::Enter;
    case Qt::Key_Tab: return Key::Tab;
    case Qt::Key_Backspace: return Key::Backspace;
    case Qt::Key_Delete: return Key::Delete;
    case Qt::Key_Left: return shift ? Key::SelectLeft : Key::Left;
    case Qt::Key_Right: return shift ? Key::SelectRight : Key::Right;
    case Qt::Key_Up: return shift ? Key::SelectUp : Key::Up;
    case Qt::Key_Down: return shift ? Key::SelectDown : Key::Down;
    case Qt::Key_Home: return shift ? Key::SelectHome : Key::Home;
    case Qt::Key_End: return shift ? Key::SelectEnd : Key::End;
    default: return std::nullopt;
    }
}

/// A keyboard with no Latin letters has no Ctrl+C of its own: there the place of the key counts.
QKeyEvent latinShortcut(const QKeyEvent& event) {
    constexpr std::pair<quint32, Qt::Key> PLACES[] = {
        {38, Qt::Key_A}, {53, Qt::Key_X}, {54, Qt::Key_C}, {55, Qt::Key_V}};
    const int key = event.key();
    if (!event.modifiers().testFlag(Qt::ControlModifier) || key <= 0xFF || key >= Qt::Key_Escape)
        return {event.type(), key, event.modifiers(), event.text(), event.isAutoRepeat()};
    const auto place = std::ranges::find(PLACES, event.nativeScanCode(), &std::pair<quint32, Qt::Key>::first);
    return {event.type(), place == std::end(PLACES) ? key : place->second, event.modifiers()};
}

PointerRouter::Stamp stampOf(const QInputEvent& event) {
    return PointerRouter::Stamp(event.timestamp());
}

Stage& stage() {
    return Stage::getInstance();
}

Rect stageArea() {
    return {0, 0, stage().stageWidth(), stage().stageHeight()};
}

/// Tells whether there was anything to copy.
bool copySelection() {
    const std::string selected = stage().focus() ? stage().focus()->selectedText() : "";
    if (!selected.empty())
        QGuiApplication::clipboard()->setText(QString::fromStdString(selected));
    return !selected.empty();
}

void cutSelection() {
    if (copySelection())
        stage().pressKey(Key::Delete);
}

/// An input method corrects words by the text around the caret, so it must know when that may have changed.
void tellInputMethod() {
    if (stage().focus())
        QGuiApplication::inputMethod()->update(Qt::ImQueryInput);
}

/// The stage's size, reduced if the desktop has no room for it.
QSize fittedSize(QSize wanted, const QScreen& screen) {
    const QSize room = screen.availableSize();
    return wanted.boundedTo(room) == wanted ? wanted : wanted.scaled(room * 0.92, Qt::KeepAspectRatio);
}

} // namespace

StageWindow::StageWindow() {
    current_ = this;
    setWindowTitle("Kelmora");
    if (const auto icon = resources::locate("icon.png"))
        setWindowIcon(QIcon(QString::fromStdString(*icon)));
    setAttribute(Qt::WA_OpaquePaintEvent);
    setAttribute(Qt::WA_AcceptTouchEvents);
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    setMinimumSize(200, 200);

    // Deferred, so that all changes of one entry from the loop are painted together.
    stage().setPaintRequestHandler(own([this] { QTimer::singleShot(0, this, [this] { repaintDamage(); }); }));
    stage().resized.connect(own(&StageWindow::followStage));
    stage().focusChanged.connect(own(&StageWindow::followFocus));
    connect(QGuiApplication::inputMethod(), &QInputMethod::visibleChanged, this,
            [] { stage().softKeyboardShown.emit(QGuiApplication::inputMethod()->isVisible()); });
}

StageWindow::~StageWindow() {
    current_ = nullptr;
}

void StageWindow::open() {
    resize(fittedSize(toQt(stageArea()).size().toSize(), *screen()));
    openedSize_ = size();
    show();
    windowHandle()->installEventFilter(this);
    activateWindow();
}

void StageWindow::comeForward(const QByteArray& activationToken) {
    // On another workspace it would only ask for attention there. Shown anew, it comes to the present one. It is hidden
    // before anything brings it back: a desktop that is still at that would take the hiding for the last word.
    const QWindow* handle = windowHandle();
    const bool onX11 = QGuiApplication::platformName() == "xcb";
    const bool anew = onX11 && handle && !handle->isExposed();
    if (anew)
        hide();
    setWindowState(windowState() & ~Qt::WindowMinimized);
    if (anew)
        show();
    raise();
    if (!activationToken.isEmpty())
        qputenv("XDG_ACTIVATION_TOKEN", activationToken); // where Qt looks for it
    activateWindow();
    if (handle && onX11) {
        // Qt dates its request by the last event that it has seen, and GNOME heeds none from before the player's click.
        // A change of title brings an event with the present time.
        const QString title = windowTitle();
        setWindowTitle(title + ' ');
        setWindowTitle(title);
        activation_.startOnce(ANSWERING_TIME, own(&StageWindow::activateAgain));
    } else if (handle) {
        // Shown anew, it loses its place and its normal size on Wayland, so there the desktop may first bring it back
        // by itself. Whether it did is known only of a window that has something to paint.
        update();
        activation_.startOnce(APPEARING_TIME, own(&StageWindow::showAnew));
    }
}

void StageWindow::activateAgain() {
    // The desktop's own file dialog is not Qt's to activate, and comes with the window.
    QWidget* dialog = QApplication::activeModalWidget();
    (dialog && !dialog->testAttribute(Qt::WA_DontShowOnScreen) ? dialog : this)->activateWindow();
}

void StageWindow::showAnew() {
    // An open dialog would be left behind, below the window that it blocks.
    if (windowHandle()->isExposed() || QApplication::activeModalWidget())
        return;
    const Qt::WindowStates states = windowState();
    const QSize normal = normalGeometry().size();
    hide();
    if (fillsScreen()) {
        // Opened at full size it would have no other, and GNOME would restore it to a place mostly off the screen.
        setWindowState(Qt::WindowNoState);
        resize(normal);
        after(APPEARING_TIME, own([this, states] { setWindowState(states); }));
    }
    show();
}

void StageWindow::followStage() {
    if (fillsScreen()) {
        turnedWhileFull_ = !turnedWhileFull_;
        return;
    }
    const bool wide = width() >= height();
    if (wide == (stage().orientation() == Orientation::Landscape))
        return;
    // A size that was reduced for want of room on one side is not carried over to the other.
    sizes_[wide] = size();
    QSize wanted = sizes_[!wide];
    if (wanted.isEmpty())
        wanted = size() == openedSize_ ? toQt(stageArea()).size().toSize() : size().transposed();
    resize(fittedSize(wanted, *screen()));
}

void StageWindow::followFocus() {
    QGuiApplication::inputMethod()->reset();
    setAttribute(Qt::WA_InputMethodEnabled, stage().focus() != nullptr);
    QGuiApplication::inputMethod()->update(Qt::ImQueryAll);
    QGuiApplication::inputMethod()->setVisible(stage().focus() != nullptr);
}

Matrix StageWindow::view() const {
    const Size content = stage().size();
    const double scale = std::min(width() / content.width, height() / content.height);
    return {scale,
            0,
            0,
            scale,
            std::round((width() - content.width * scale) / 2),
            std::round((height() - content.height * scale) / 2)};
}

Point StageWindow::toStage(QPointF position) const {
    return view().inverted().map(fromQt(position));
}

void StageWindow::repaintDamage() {
    const double density = devicePixelRatioF();
    const Matrix toPixels = Matrix::scaling(density, density) * view();
    const QRect visible = toQt(toPixels.map(stageArea())).toRect();
    std::vector<Rect> damage = stage().takeDamage();
    if (canvas_.size() != size() * density || canvasView_ != toPixels) {
        canvas_ = QImage(size() * density, QImage::Format_RGB32);
        canvas_.fill(toQt(Stage::BACKGROUND, 1));
        canvasView_ = toPixels;
        PictureCache::getInstance().sizeForScreen(visible.width() * visible.height());
        damage = {stageArea()};
        update();
    }
    guarded([&] {
        for (const Rect& area : damage) {
            const Rect pixels = Renderer::paintStage(canvas_, toPixels, area);
            update(toQt(Matrix::scaling(1 / density, 1 / density).map(pixels)).toAlignedRect());
        }
    });
}

void StageWindow::paintEvent(QPaintEvent*) {
    if (canvas_.size() != size() * devicePixelRatioF())
        repaintDamage();
    QPainter(this).drawImage(rect(), canvas_);
}

bool StageWindow::event(QEvent* event) {
    switch (event->type()) {
    case QEvent::TouchBegin:
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd: touchEvent(static_cast<QTouchEvent&>(*event)); return true;
    case QEvent::TouchCancel: stage().pointers().cancel(); return true;
    case QEvent::Leave:
        // A pressed button holds the pointer here, unless the desktop keeps the release to itself: GNOME does so during
        // Alt+Tab.
        stage().pointers().cancel(PointerRouter::MOUSE);
        return QWidget::event(event);
    case QEvent::WindowStateChange:
        if (!fillsScreen() && !isMinimized() && std::exchange(turnedWhileFull_, false))
            after(RESTORING_TIME, own(&StageWindow::followStage));
        return QWidget::event(event);
    default: return QWidget::event(event);
    }
}

/// Qt chooses a widget for each finger, and after a touch on a dialog may find none for the second one.
bool StageWindow::eventFilter(QObject*, QEvent* event) {
    switch (event->type()) {
    case QEvent::TouchBegin: {
        const QPointF finger = static_cast<QTouchEvent&>(*event).points().first().position();
        touched_ = !QApplication::activePopupWidget() && !childAt(finger.toPoint());
        if (touched_)
            setFocus(Qt::MouseFocusReason);
        [[fallthrough]];
    }
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd:
    case QEvent::TouchCancel: return touched_ && this->event(event);
    default: return false;
    }
}

void StageWindow::touchEvent(const QTouchEvent& event) {
    PointerRouter& pointers = stage().pointers();
    for (const QEventPoint& point : event.points()) {
        const int id = PointerRouter::MOUSE + 1 + point.id();
        if (point.state() == QEventPoint::Pressed)
            press(toStage(point.position()), id, stampOf(event));
        else if (point.state() == QEventPoint::Updated)
            pointers.move(toStage(point.position()), id);
        else if (point.state() == QEventPoint::Released)
            pointers.release(toStage(point.position()), id, stampOf(event));
    }
}

void StageWindow::press(Point position, int touchId, PointerRouter::Stamp stamp, bool selecting) {
    // A word in the making belongs to the text that a tap on "send" is about to read.
    if (stage().focus() && stage().focus()->composing())
        QGuiApplication::inputMethod()->commit();
    const auto field = stage().focus() ? ref(*stage().focus()) : nullptr;
    const int anchor = field ? field->selectionAnchorIndex() : 0;
    stage().pointers().press(position, touchId, stamp);
    if (selecting && field && field->hasFocus())
        field->selectRange(anchor, field->selectionActiveIndex());
    tellInputMethod();
}

void StageWindow::mousePressEvent(QMouseEvent* event) {
    if (event->button() == Qt::LeftButton && stageArea().contains(toStage(event->position())))
        press(toStage(event->position()), PointerRouter::MOUSE, stampOf(*event),
              event->modifiers().testFlag(Qt::ShiftModifier));
    else if (event->button() == Qt::BackButton)
        stage().pressKey(Key::Back);
}

void StageWindow::mouseMoveEvent(QMouseEvent* event) {
    if (event->buttons() & Qt::LeftButton)
        return stage().pointers().move(toStage(event->position()));
    // The release of a press that is still open went to another window.
    stage().pointers().cancel(PointerRouter::MOUSE);
    showCursorFor(toStage(event->position()));
}

void StageWindow::mouseReleaseEvent(QMouseEvent* event) {
    if (event->button() == Qt::LeftButton)
        stage().pointers().release(toStage(event->position()), PointerRouter::MOUSE, stampOf(*event));
}

void StageWindow::showCursorFor(Point position) {
    const DisplayObject* object = &PointerRouter::targetAt(position);
    if (const auto* field = dynamic_cast<const TextField*>(object); field && field->editable())
        return setCursor(Qt::IBeamCursor);
    while (object && !object->handCursor())
        object = object->parent();
    setCursor(!stage().cursorVisible() ? Qt::BlankCursor : object ? Qt::PointingHandCursor : Qt::ArrowCursor);
}

void StageWindow::wheelEvent(QWheelEvent* event) {
    stage().pointers().wheel(toStage(event->position()), fromQt(QPointF(event->angleDelta())) * WHEEL_STEP);
}

void StageWindow::keyPressEvent(QKeyEvent* pressed) {
    const QKeyEvent event = latinShortcut(*pressed);
    const auto key = keyOf(event);
    if (key == Key::Back && event.isAutoRepeat())
        return;
    if (event.matches(QKeySequence::Copy))
        copySelection();
    else if (event.matches(QKeySequence::Cut))
        cutSelection();
    else if (event.matches(QKeySequence::Paste))
        stage().typeText(QGuiApplication::clipboard()->text().toStdString());
    else if (key)
        stage().pressKey(*key);
    else
        stage().typeText(event.text().toStdString());
    tellInputMethod();
}

void StageWindow::keyReleaseEvent(QKeyEvent* event) {
    if (const auto key = keyOf(*event); key && !event->isAutoRepeat())
        guarded([&] { keyReleased().emit(*key); });
}

void StageWindow::inputMethodEvent(QInputMethodEvent* event) {
    Composition step{event->commitString().toStdString(), event->replacementStart(), event->replacementLength(),
                     event->preeditString().toStdString(), static_cast<int>(event->preeditString().size())};
    for (const auto& attribute : event->attributes())
        if (attribute.type == QInputMethodEvent::Cursor)
            step.preeditCursor = attribute.start;
    stage().compose(step);
    for (const auto& attribute : event->attributes())
        if (attribute.type == QInputMethodEvent::Selection && stage().focus() && step.preedit.empty())
            stage().focus()->selectRange(attribute.start, attribute.start + attribute.length);
    tellInputMethod();
}

QVariant StageWindow::inputMethodQuery(Qt::InputMethodQuery query) const {
    const TextField* field = stage().focus();
    if (!field)
        return QWidget::inputMethodQuery(query);
    switch (query) {
    case Qt::ImCursorRectangle: return toQt(view().map(field->stageBounds()));
    case Qt::ImHints: return field->password() ? SECRET_INPUT.toInt() : 0;
    case Qt::ImSurroundingText: return field->password() ? QString() : QString::fromStdString(field->text());
    case Qt::ImCurrentSelection: return QString::fromStdString(field->selectedText());
    case Qt::ImCursorPosition: return field->password() ? 0 : field->selectionActiveIndex();
    case Qt::ImAnchorPosition: return field->password() ? 0 : field->selectionAnchorIndex();
    default: return QWidget::inputMethodQuery(query);
    }
}

void StageWindow::closeEvent(QCloseEvent* event) {
    Application::get().close();
    event->setAccepted(Application::get().hasExited());
}

} // namespace kelmora
