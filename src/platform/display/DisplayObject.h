#pragma once

#include "platform/core/Signal.h"
#include "platform/display/Events.h"

#include <optional>
#include <variant>

namespace kelmora {

class Clip;
class DisplayObject;
class Image;
class Stage;

using PointerListener = Callback<PointerEvent&>;

/// A mask in the object's own coordinates.
struct RectMask {
    Rect area;
    double radius = 0;

    bool operator==(const RectMask&) const = default;
};

/// A slice of pie, for timer rings: degrees clockwise from twelve o'clock.
struct SectorMask {
    Point center;
    double from = 0;
    double sweep = 360;

    bool operator==(const SectorMask&) const = default;
};

/// Anything on the stage. Held by shared_ptr and made by make<T>(). What is removed from its parent stays alive until
/// the present entry from the loop returns, so a reference is safe within one callback.
class DisplayObject : public Owner, public std::enable_shared_from_this<DisplayObject> {
public:
    ~DisplayObject() override;

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }

    /// The names from the stage down to this object, for messages.
    std::string path() const;

    // Place in the tree

    Clip* parent() const { return parent_; }
    bool onStage() const;

    /// Whether this is `ancestor` or lies somewhere inside it.
    bool isInside(const DisplayObject& ancestor) const;

    /// Both do nothing without a parent.
    void removeFromParent();
    void raise();

    // Geometry, in the parent's coordinates. A value that is not finite is ignored.

    double x() const { return x_; }
    double y() const { return y_; }
    Point position() const { return {x_, y_}; }
    double scaleX() const { return scaleX_; }
    double scaleY() const { return scaleY_; }
    double rotation() const { return rotation_; }
    double rotationY() const { return rotationY_; }
    void setX(double x) { change(x_, x); }
    void setY(double y) { change(y_, y); }
    void setPosition(double x, double y) { setPosition({x, y}); }
    void setPosition(Point position);
    void moveBy(double x, double y) { setPosition(x_ + x, y_ + y); }
    void setScaleX(double scale) { change(scaleX_, scale); }
    void setScaleY(double scale) { change(scaleY_, scale); }
    void setScale(double scale) { setScale(scale, scale); }
    void setScale(double x, double y);

    /// Degrees clockwise; read back in (-180, 180].
    void setRotation(double degrees) { change(rotation_, normalizedAngle(degrees)); }

    /// A turn about the vertical axis: edge-on at 90, mirrored at 180.
    void setRotationY(double degrees) { change(rotationY_, degrees); }

    /// Takes the position, scale and rotation of `other`.
    void placeLike(const DisplayObject& other);

    Matrix matrix() const;
    void setMatrix(const Matrix& matrix);

    /// The extent of the content in the object's own coordinates. Hidden children count; masks do not.
    virtual Rect localBounds() const = 0;
    Rect bounds() const { return matrix().map(localBounds()); }
    Rect boundsIn(const DisplayObject& space) const;
    Rect stageBounds() const { return stageMatrix().map(localBounds()); }

    /// Of bounds(). Writing rescales; a text field resizes its box instead.
    double width() const { return bounds().width; }
    double height() const { return bounds().height; }
    virtual void setWidth(double width);
    virtual void setHeight(double height);

    /// Scales evenly to fit `area` and centres in it.
    void fitInto(const Rect& area);

    Matrix stageMatrix() const;
    Point localToGlobal(Point point) const { return stageMatrix().map(point); }
    Point globalToLocal(Point point) const { return stageMatrix().inverted().map(point); }

    /// Whether the two objects' boxes meet on the stage.
    bool overlaps(const DisplayObject& other) const { return stageBounds().intersects(other.stageBounds()); }

    // Looks

    bool visible() const { return visible_; }
    void setVisible(bool visible);
    void show() { setVisible(true); }
    void hide() { setVisible(false); }

    /// On the stage, and visible with all its ancestors.
    bool showing() const;

    double alpha() const { return alpha_; }
    void setAlpha(double alpha) { change(alpha_, alpha); }

    Tint tint() const { return tint_; }
    void setTint(Color color, double amount = 1);
    void clearTint() { setTint(0, 0); }

    /// `{}` removes it.
    void setGlow(std::optional<Glow> glow);

    /// A mask limits both what is painted and what is touched.
    void setMask(const Rect& area, double radius = 0);
    void setMask(const SectorMask& sector);

    /// A picture of this object alone, in its own coordinates: all of it, or `area`.
    Image snapshot(double scale = 1, std::optional<Rect> area = {});

    // Input

    void on(Pointer type, PointerListener listener, Phase phase = Phase::Bubble);
    void onTap(PointerListener listener) { on(Pointer::Tap, std::move(listener)); }
    void onPress(PointerListener listener) { on(Pointer::Press, std::move(listener)); }
    void onRelease(PointerListener listener) { on(Pointer::Release, std::move(listener)); }

    /// Removes one listener (`own(&T::method)` or a kept callback), all of one owner, or all.
    void off(Pointer type, const PointerListener& listener);
    void off(Pointer type, const Owner& owner);
    void off(Pointer type);
    bool hasListener(Pointer type) const;

    /// Off, the object's own drawing lets touches through and its listeners are silent; its named children still work.
    bool touchEnabled() const { return touchEnabled_; }
    void setTouchEnabled(bool enabled) { touchEnabled_ = enabled; }

    /// Off, a touch on any child counts as a touch on this object.
    void setTouchChildren(bool enabled) { touchChildren_ = enabled; }

    /// Both of the above.
    void setTouchable(bool touchable) { touchEnabled_ = touchChildren_ = touchable; }

    void setHandCursor(bool shown) { handCursor_ = shown; }
    bool handCursor() const { return handCursor_; }

    /// On, a press here leaves the focus in the field, as on the button that sends its text.
    void setKeepsFocus(bool kept) { keepsFocus_ = kept; }
    bool keepsFocus() const { return keepsFocus_; }

    /// Follows the finger that pressed last, with its position kept inside `limits`, until stopDrag() or the release.
    void startDrag(std::optional<Rect> limits = {}, bool snapToFinger = false);
    void stopDrag();

    /// These two alternate. An object that a listener takes away, or puts back, before its turn hears neither.
    Signal<> addedToStage;
    Signal<> removedFromStage;

    /// An owner that ends only when the object dies, whatever cancelCallbacks() did.
    Owner& lifetime() { return lifetime_; }

    std::shared_ptr<const void> retain() const override { return weak_from_this().lock(); }

    /// The second step of construction, run by make<T>(): virtual calls and ref(*this) work here.
    virtual void setUp() {}

protected:
    DisplayObject();

    /// Asks for a repaint.
    void invalidate();

    virtual Clip* asClip() { return nullptr; }
    virtual bool wantsTouches() const;

private:
    friend class Clip;
    friend class HitTest;
    friend class PointerRouter;
    friend class Renderer;

    struct Listeners;
    struct Backdrop;
    using Mask = std::variant<std::monostate, RectMask, SectorMask>;

    void change(double& property, double value);
    Signal<PointerEvent&>* findSignal(Pointer type, Phase phase) const;

    /// The box of the mask in the object's own coordinates; none when it has no mask or the mask has no edge.
    std::optional<Rect> maskBounds() const;

    std::string name_;
    Clip* parent_ = nullptr;
    double x_ = 0, y_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, rotationY_ = 0, alpha_ = 1;
    Tint tint_;
    std::optional<Glow> glow_;
    Mask mask_;
    bool visible_ = true;
    bool touchEnabled_ = true;
    bool touchChildren_ = true;
    bool handCursor_ = false;
    bool keepsFocus_ = false;
    bool toldOnStage_ = false; ///< the last that it heard was addedToStage
    bool decoration_ = false;  ///< an unnamed part of its parent's art
    bool unpainted_ = false;   ///< a marker or a hitbox
    std::unique_ptr<Listeners> listeners_;
    Owner lifetime_;

    // Kept by the renderer
    bool dirty_ = true;
    bool childDirty_ = false;
    Rect painted_; ///< on the stage
    std::shared_ptr<Backdrop> backdrop_;
};

/// Constructs a display object and runs its set-up hook.
template <class T, class... Args>
std::shared_ptr<T> make(Args&&... args) {
    auto object = std::make_shared<T>(std::forward<Args>(args)...);
    static_cast<DisplayObject&>(*object).setUp();
    return object;
}

/// A share in an object known by reference, to keep it or to capture it.
template <class T>
requires std::is_base_of_v<DisplayObject, T> std::shared_ptr<T> ref(T& object) {
    return std::shared_ptr<T>(object.shared_from_this(), &object);
}

} // namespace kelmora
