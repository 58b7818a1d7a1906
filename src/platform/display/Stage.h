#pragma once

#include "platform/display/Clip.h"
#include "platform/display/PointerRouter.h"

namespace kelmora {

enum class Orientation { Portrait, Landscape };

/// The root of the display tree: the device's screen. It keeps its size whatever the window does, and only turns.
class Stage : public Clip {
public:
    static constexpr Color BACKGROUND = 0x14212B;

    static Stage& getInstance();

    /// The screen as the device is held at start.
    void setScreen(Size size, double dpi);

    Size size() const { return size_; }
    double stageWidth() const { return size_.width; }
    double stageHeight() const { return size_.height; }
    double dpi() const { return dpi_; }
    Orientation orientation() const {
        return size_.width >= size_.height ? Orientation::Landscape : Orientation::Portrait;
    }

    /// Swaps width and height at once if need be; `resized` follows from the loop.
    void setOrientation(Orientation orientation);

    /// The whole screen as the user sees it.
    Image screenshot(double scale = 1);

    bool cursorVisible() const { return cursorVisible_; }
    void setCursorVisible(bool visible) { cursorVisible_ = visible; }

    // Input, fed by the window or a test

    PointerRouter& pointers() { return pointers_; }

    /// Where the finger that moved last is, or was lifted.
    Point pointerPosition() const { return pointers_.lastPosition(); }

    /// The field that takes typing; none once it is hidden or off the stage.
    TextField* focus() const;
    void setFocus(TextField* field);

    /// After a line was sent from the field: typing goes on there. An on-screen keyboard closes instead, as it covers
    /// what the line brings.
    void endLine(TextField& field) { setFocus(softKeyboardOpen_ ? nullptr : &field); }

    void pressKey(Key key);
    void typeText(std::string_view text);
    void compose(const Composition& step);

    Signal<Key> keyPressed;
    Signal<bool> softKeyboardShown;
    Signal<> focusChanged;
    Signal<> resized;

    /// Something was added anywhere below the stage, by code or by a frame. What it holds is not announced separately.
    Signal<DisplayObject&> objectAdded;

    // Painting

    /// Told once when a still stage changes.
    void setPaintRequestHandler(Callback<> handler) { paintRequestHandler_ = std::move(handler); }

    /// The areas that have changed since the last call, in stage units.
    std::vector<Rect> takeDamage();

private:
    friend class Clip;
    friend class DisplayObject;
    friend class PointerRouter;
    friend class Renderer;

    Stage();
    void requestPaint();
    void damage(const Rect& area);
    void focusAt(DisplayObject& target, Point position);
    void focusNextField();

    Size size_{1137, 640};
    double dpi_ = 160;
    bool cursorVisible_ = true;
    bool softKeyboardOpen_ = false;
    bool paintRequested_ = false;
    Callback<> paintRequestHandler_;
    std::vector<Rect> damage_;
    std::weak_ptr<TextField> focus_;
    PointerRouter pointers_;
};

} // namespace kelmora
