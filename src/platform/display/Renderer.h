#pragma once

#include "platform/display/Events.h"
#include "platform/display/PictureCache.h"

class QPainter;

namespace kelmora {

class Leaf;
class Owner;
class Stage;

/// Paints the display tree, and works out which parts of it need painting.
class Renderer {
public:
    /// Paints `area` of the stage, after Stage::takeDamage(). `view` maps stage units to the canvas's pixels. Returns
    /// the pixels that were painted.
    static Rect paintStage(QImage& canvas, const Matrix& view, const Rect& area);

    static Image snapshot(DisplayObject& object, const Rect& area, double scale);

    /// Adds where changed objects were, and where they are now, to the stage's damage.
    static void findDamage(Stage& stage);

    /// Draws the art of `root` ahead of time, a little on each frame for as long as `owner` lasts, so that its first
    /// frame on the stage finds the pictures made. `placement` is the scale that it will have there.
    static void prepare(DisplayObject& root, const Matrix& placement, Owner& owner);

private:
    class Preparation;

    /// What an object inherits from those above it.
    struct Context {
        Matrix matrix; ///< to the painter's pixels
        double alpha = 1;
        Tint tint;
    };

    /// With `live`, the tree is the stage as last measured, and only that area of it is wanted.
    Renderer(QPainter& painter, std::optional<Rect> live) : painter_(painter), live_(live) {}

    static void measure(DisplayObject& object, const Matrix& above, bool forced, Stage& stage);
    static bool isPainted(const DisplayObject& object);

    /// The topmost leaf that hides all that lies under it in `area`.
    static const DisplayObject* findCover(DisplayObject& object, const Matrix& above, const Rect& area);

    void paintChild(DisplayObject& object, const Context& above);
    void paintObject(DisplayObject& object, const Context& context);
    void paintContent(DisplayObject& object, const Context& context);
    void paintGlow(DisplayObject& object, const Context& context);
    void paintLeaf(Leaf& leaf, const Context& context);

    /// The leaf drawn upright, and the key that it is kept under.
    std::pair<PictureCache::Key, std::shared_ptr<const Picture>> pictureOf(Leaf& leaf, Size wanted, bool moving);
    void paintPicture(const Picture& picture, const Matrix& matrix, double alpha);

    /// As last painted; none while nothing shows the stage.
    static inline std::optional<Matrix> view_;

    /// Pixels of art drawn anew for the present frame.
    static inline double drawnThisFrame_ = 0;

    QPainter& painter_;
    std::optional<Rect> live_;
    const DisplayObject* cover_ = nullptr; ///< nothing is painted until this is reached
};

} // namespace kelmora
