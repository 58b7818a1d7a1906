/*
 * Keeps an object's place, transform, looks and listeners, and turns changes to them into repaint
 * requests. Setters for geometry, visibility, tint, glow and masks end in invalidate(), which
 * flags the path to the root and asks the Stage for a paint if that is the root. Matrices and
 * bounds are computed from the separate properties on request, so moving a parent needs no update
 * in its children. Order and removal are left to the parent Clip, and dragging to the Stage's
 * pointers.
 */
#include "platform/display/DisplayObject.h"

#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

#include <map>
#include <numbers>

namespace kelmora {

// A map keeps its entries in place as others are added, so a pointer from findSignal() survives a
// listener registering for another type or phase.
struct DisplayObject::Listeners : std::map<std::pair<Pointer, Phase>, Signal<PointerEvent&>> {};

DisplayObject::DisplayObject() = default;

DisplayObject::~DisplayObject() = default;

std::string DisplayObject::path() const {
    const auto* clip = dynamic_cast<const Clip*>(this);
    const std::string own = !name_.empty()                        ? name_
                            : clip && !clip->symbolName().empty() ? clip->symbolName()
                                                                  : className(typeid(*this));
    return parent_ ? parent_->path() + "." + own : own;
}

bool DisplayObject::onStage() const {
    return isInside(Stage::getInstance());
}

bool DisplayObject::isInside(const DisplayObject& ancestor) const {
    return this == &ancestor || (parent_ && parent_->isInside(ancestor));
}

void DisplayObject::removeFromParent() {
    if (parent_)
        parent_->removeChild(*this);
}

void DisplayObject::raise() {
    if (parent_)
        parent_->setChildIndex(*this, parent_->numChildren() - 1);
}

void DisplayObject::change(double& property, double value) {
    // An equal value costs no repaint. NaN equals nothing, so it passes the first test and is
    // stopped by the second.
    if (property == value || !std::isfinite(value))
        return;
    property = value;
    invalidate();
}

void DisplayObject::invalidate() {
    dirty_ = true;
    const DisplayObject* root = this;
    // Climbs to the top even when the flags are already set, because the root decides whether to
    // ask for a paint. Off the stage, only the flags remain.
    for (DisplayObject* above = parent_; above; above = above->parent_) {
        above->childDirty_ = true;
        root = above;
    }
    if (Stage& stage = Stage::getInstance(); root == &stage)
        stage.requestPaint();
}

void DisplayObject::setPosition(Point position) {
    setX(position.x);
    setY(position.y);
}

void DisplayObject::setScale(double x, double y) {
    setScaleX(x);
    setScaleY(y);
}

void DisplayObject::placeLike(const DisplayObject& other) {
    setPosition(other.position());
    setScale(other.scaleX_, other.scaleY_);
    setRotation(other.rotation_);
}

// Applies scale first, then rotation, then position. The turn about the vertical axis only narrows
// the width: 60 degrees halves it, and 180 gives a factor of -1.
Matrix DisplayObject::matrix() const {
    const double across = rotationY_ == 0 ? scaleX_ : scaleX_ * std::cos(rotationY_ * std::numbers::pi / 180);
    const Matrix turn = Matrix::rotation(rotation_);
    return {turn.a * across, turn.b * across, turn.c * scaleY_, turn.d * scaleY_, x_, y_};
}

// Splits a matrix into position, scale and rotation; skew has no property to hold it and is lost.
// With a = d = -1 nothing is mirrored, so the result is scale 1 and rotation 180.
void DisplayObject::setMatrix(const Matrix& m) {
    setPosition(m.tx, m.ty);
    // A mirror goes to the axis that was mirrored, so that scale(-1 1) reads back with no rotation.
    const bool mirrored = m.a * m.d - m.b * m.c < 0;
    const double signX = mirrored && m.a < 0 ? -1 : 1;
    setScale(signX * std::hypot(m.a, m.b), (mirrored ? -signX : 1) * std::hypot(m.c, m.d));
    const double degrees = std::atan2(signX * m.b, signX * m.a) * 180 / std::numbers::pi;
    // Rounding to a millionth of a degree removes noise from atan2, so that the exact tests for 0
    // and 90 in setWidth() and setHeight() can match. Adding 0.0 turns negative zero into zero.
    setRotation(std::round(degrees * 1e6) / 1e6 + 0.0);
}

Matrix DisplayObject::stageMatrix() const {
    return parent_ ? parent_->stageMatrix() * matrix() : matrix();
}

// Goes up to the root and down again, so both objects must hang from the same root; it need not be
// the stage.
Rect DisplayObject::boundsIn(const DisplayObject& space) const {
    return (space.stageMatrix().inverted() * stageMatrix()).map(localBounds());
}

void DisplayObject::setWidth(double width) {
    const Rect content = localBounds();
    // copysign keeps a mirror: content 50 wide with scale -1, set to 100, gets -2. At a quarter
    // turn the content's height lies across the parent, so the other scale is set. Empty content
    // leaves the scale alone, as the quotient is not finite.
    if (rotation_ == 0)
        setScaleX(std::copysign(width / content.width, scaleX_));
    else if (std::abs(rotation_) == 90)
        setScaleY(std::copysign(width / content.height, scaleY_));
    else
        setScaleX(scaleX_ * width / this->width());
}

void DisplayObject::setHeight(double height) {
    const Rect content = localBounds();
    if (rotation_ == 0)
        setScaleY(std::copysign(height / content.height, scaleY_));
    else if (std::abs(rotation_) == 90)
        setScaleX(std::copysign(height / content.width, scaleX_));
    else
        setScaleY(scaleY_ * height / this->height());
}

// Measures the content rotated but unscaled, and takes the smaller ratio: 200 by 100 in a square
// of 100 gets 0.5. The scale becomes positive, so a mirror is dropped.
void DisplayObject::fitInto(const Rect& area) {
    const Rect content = Matrix::rotation(rotation_).map(localBounds());
    setScale(std::min(area.width / content.width, area.height / content.height));
    // Follows the scaling, because bounds() must already have the new size for the centres to
    // meet.
    setPosition(position() + area.center() - bounds().center());
}

void DisplayObject::setVisible(bool visible) {
    if (visible_ == visible)
        return;
    visible_ = visible;
    invalidate();
}

bool DisplayObject::showing() const {
    return visible_ && (parent_ ? parent_->showing() : this == &Stage::getInstance());
}

void DisplayObject::setTint(Color color, double amount) {
    // Any amount of 0 or less becomes the same default tint whatever the colour, so clearing twice
    // repaints once. Bits above the 24 of the colour are dropped.
    const Tint tint = amount > 0 ? Tint{color & 0xFFFFFF, std::min(amount, 1.0)} : Tint{};
    if (tint_ == tint)
        return;
    tint_ = tint;
    invalidate();
}

void DisplayObject::setGlow(std::optional<Glow> glow) {
    if (glow_ == glow)
        return;
    glow_ = glow;
    backdrop_.reset();
    invalidate();
}

void DisplayObject::setMask(const Rect& area, double radius) {
    mask_ = RectMask{area, radius};
    invalidate();
}

void DisplayObject::setMask(const SectorMask& sector) {
    mask_ = sector;
    invalidate();
}

std::optional<Rect> DisplayObject::maskBounds() const {
    if (const auto* rect = std::get_if<RectMask>(&mask_))
        return rect->area;
    return std::nullopt;
}

Image DisplayObject::snapshot(double scale, std::optional<Rect> area) {
    return Renderer::snapshot(*this, area.value_or(localBounds()), scale);
}

Signal<PointerEvent&>* DisplayObject::findSignal(Pointer type, Phase phase) const {
    if (!listeners_)
        return nullptr;
    const auto found = listeners_->find({type, phase});
    return found == listeners_->end() ? nullptr : &found->second;
}

void DisplayObject::on(Pointer type, PointerListener listener, Phase phase) {
    if (!listeners_)
        listeners_ = std::make_unique<Listeners>();
    (*listeners_)[{type, phase}].connect(std::move(listener));
}

// Emptied signals stay in the map, so a found entry does not prove that anyone listens;
// hasListener() and wantsTouches() therefore test for empty.
void DisplayObject::off(Pointer type, const PointerListener& listener) {
    for (const Phase phase : {Phase::Capture, Phase::Bubble})
        if (auto* signal = findSignal(type, phase))
            signal->disconnect(listener);
}

void DisplayObject::off(Pointer type, const Owner& owner) {
    for (const Phase phase : {Phase::Capture, Phase::Bubble})
        if (auto* signal = findSignal(type, phase))
            signal->disconnect(owner);
}

void DisplayObject::off(Pointer type) {
    for (const Phase phase : {Phase::Capture, Phase::Bubble})
        if (auto* signal = findSignal(type, phase))
            signal->clear();
}

bool DisplayObject::hasListener(Pointer type) const {
    // Capture listeners do not count here, though they do in wantsTouches().
    const auto* signal = findSignal(type, Phase::Bubble);
    return signal && !signal->empty();
}

bool DisplayObject::wantsTouches() const {
    return listeners_ &&
           std::any_of(listeners_->begin(), listeners_->end(), [](const auto& entry) { return !entry.second.empty(); });
}

void DisplayObject::startDrag(std::optional<Rect> limits, bool snapToFinger) {
    Stage::getInstance().pointers().startDrag(*this, limits, snapToFinger);
}

void DisplayObject::stopDrag() {
    Stage::getInstance().pointers().stopDrag(*this);
}

} // namespace kelmora
