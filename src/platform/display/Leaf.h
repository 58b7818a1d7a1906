#pragma once

#include "platform/display/DisplayObject.h"

class QPainter;

namespace kelmora {

struct Picture;

/// An object that draws something itself. It is drawn once at the device's scale and then painted from that picture.
class Leaf : public DisplayObject {
public:
    ~Leaf() override;

protected:
    Leaf();

    /// Draws in the object's own coordinates.
    virtual void draw(QPainter& painter) const = 0;

    /// How far the ink reaches.
    virtual Rect inkBounds() const { return localBounds(); }

    /// Whether drawing anew is cheaper than keeping a picture.
    virtual bool drawsDirectly() const { return false; }

    virtual bool covers(Point point) const { return localBounds().contains(point); }

    /// To be called when draw() would give something else. Leaves that name the same `sharedContent` share pictures.
    void contentChanged(std::uint64_t sharedContent = 0);

private:
    friend class HitTest;
    friend class Renderer;

    void dropOwnPictures();

    std::uint64_t content_ = 0; ///< 0 until first painted
    bool contentIsShared_ = false;
    std::weak_ptr<const Picture> lastPicture_;
    Matrix lastShape_; ///< as last painted, without the position
};

} // namespace kelmora
