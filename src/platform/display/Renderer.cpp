/*
 * Paints the stage in two steps. findDamage() walks the changed parts of the tree, records where
 * each object will be painted and reports old and new places to the stage; paintStage() then
 * repaints one area, relying on those records to skip what lies outside it. Most leaves are drawn
 * once into a picture that is kept in the cache by content and scale, and then just placed.
 * Snapshots, glows and curved masks run the same painting into pictures of their own. Where live_
 * is empty, as for snapshots, nothing is skipped by place and no stale picture is used.
 */
#include "platform/display/Renderer.h"

#include "platform/art/Drawing.h"
#include "platform/display/PaintPool.h"
#include "platform/display/PictureCache.h"
#include "platform/display/PictureEffects.h"
#include "platform/display/Proportions.h"
#include "platform/display/QtGeometry.h"
#include "platform/display/Sheet.h"
#include "platform/display/Stage.h"
#include "platform/time/Scheduler.h"

#include <QPainter>
#include <QPainterPath>

#include <ranges>
#include <utility>

namespace kelmora {

/// The blurred silhouette behind an object with a glow.
struct DisplayObject::Backdrop {
    Picture picture;
};

namespace {

constexpr double INVISIBLE = 1.0 / 255;

/// While an object is being scaled, its last picture serves for up to this enlargement.
constexpr double MAX_STALE_ZOOM = 1.5;

/// Reduced further than this, a picture turns grainy.
constexpr double MAX_REDUCTION = 2;

/// Once a frame has drawn this many pixels anew, further large art is only sketched, and finished on later frames.
constexpr double PIXELS_PER_FRAME = 800'000;
constexpr double LARGE_ART_PIXELS = 150'000;
constexpr double SKETCH_SCALE = 1.0 / 3;

/// Glows are soft, so few pixels serve them at any zoom.
constexpr double GLOW_SCALE = 0.75;

// Moves the origin to a whole pixel, so that a picture drawn at the right scale can be copied
// instead of resampled.
Matrix snapped(const Matrix& m) {
    return {m.a, m.b, m.c, m.d, std::round(m.tx), std::round(m.ty)};
}

Tint over(Tint outer, Tint inner) {
    // Also keeps the division below from being 0 / 0 when neither tints.
    if (outer.amount == 0 || inner.amount == 0)
        return outer.amount == 0 ? inner : outer;
    // Two tints of 0.5 leave a quarter of the original colour, so the amount is 0.75, and the
    // outer colour makes up 0.5 / 0.75, or two thirds, of the mixture.
    const double amount = 1 - (1 - outer.amount) * (1 - inner.amount);
    return {mixColors(inner.color, outer.color, outer.amount / amount), amount};
}

Picture turned(const Picture& upright, const Matrix& shape) {
    const Matrix m = shape * upright.toLocal;
    const Rect area = m.map(fromQt(upright.image.native().rect()));
    Picture result = rasterize(area, {1, 1}, [&](QPainter& painter, const Matrix& toPixels) {
        painter.setTransform(toQt(toPixels * m));
        paintInPool([&] { painter.drawImage(0, 0, upright.image.native()); });
    });
    // Cancels the shape that the caller's matrix will apply again. What remains is a mere shift,
    // which paintPicture() can copy.
    result.toLocal = shape.inverted() * result.toLocal;
    return result;
}

template <class Make>
std::shared_ptr<const Picture> cached(const PictureCache::Key& key, Make make) {
    PictureCache& cache = PictureCache::getInstance();
    auto picture = cache.find(key);
    // Drawn on a miss alone. The caller's shared pointer keeps the picture alive even if the cache
    // lets go of it.
    if (!picture) {
        picture = std::make_shared<Picture>(make());
        cache.insert(key, picture);
    }
    return picture;
}

QPainterPath outline(const RectMask& mask) {
    QPainterPath path;
    path.addRoundedRect(toQt(mask.area), mask.radius, mask.radius);
    return path;
}

QPainterPath outline(const SectorMask& mask, const Rect& content) {
    // Long enough to reach past the content from wherever the centre lies, so that just the two
    // straight sides of the sector cut into it.
    const double radius = (content.center() - mask.center).length() + content.width + content.height;
    QPainterPath path(toQt(mask.center));
    // Qt counts angles counter-clockwise from the right, the mask clockwise from the top: 0
    // becomes 90 and 90 becomes 0. The sweep is negated for the same reason.
    path.arcTo(toQt(Rect{mask.center.x, mask.center.y, 0, 0}.grown(radius)), 90 - mask.from,
               -std::clamp(mask.sweep, -360.0, 360.0));
    path.closeSubpath();
    return path;
}

bool holds(const Rect& outer, const Rect& inner) {
    return outer.x <= inner.x && outer.y <= inner.y && outer.right() >= inner.right() &&
           outer.bottom() >= inner.bottom();
}

Rect glowBounds(const Rect& content, const Glow& glow) {
    return content.grown(glow.blur * 1.5).moved(glow.offset);
}

} // namespace

bool Renderer::isPainted(const DisplayObject& object) {
    return object.visible_ && object.alpha_ >= INVISIBLE && !object.unpainted_;
}

void Renderer::findDamage(Stage& stage) {
    // Starts the frame's allowance of newly drawn pixels afresh; pictureOf() adds to it.
    drawnThisFrame_ = 0;
    measure(stage, {}, false, stage);
}

// `forced` means that something above has already reported the whole area as damaged. The object
// then just works out its new place and reports nothing itself.
void Renderer::measure(DisplayObject& object, const Matrix& above, bool forced, Stage& stage) {
    if (!forced && !object.dirty_ && !object.childDirty_)
        return;
    if (!isPainted(object)) {
        // Its flags stay: they are the record of what changed inside it meanwhile.
        if (!forced)
            stage.damage(object.painted_);
        object.painted_ = {};
        return;
    }
    // A clip that merely moved or faded keeps its blurred silhouette. A change inside it, or any
    // change of a leaf, may alter the outline.
    if (object.childDirty_ || (object.dirty_ && !object.asClip()))
        object.backdrop_.reset();
    // A glow follows the outline of its children, so a change in one of them repaints the whole
    // object.
    const bool whole = object.dirty_ || (object.glow_ && object.childDirty_);
    object.dirty_ = object.childDirty_ = false;

    const Matrix matrix = paintedMatrix(above, object);
    Rect area;
    if (Clip* clip = object.asClip()) {
        for (const auto& child : clip->children()) {
            // An unchanged child returns at once and keeps its earlier area, which still counts in
            // the union.
            measure(*child, matrix, forced || whole, stage);
            area = area.united(child->painted_);
        }
    } else if (const Rect ink = static_cast<Leaf&>(object).inkBounds(); !ink.empty()) {
        // Pictures are snapped to pixels and have soft edges.
        area = matrix.map(ink).grown(2);
    }
    if (const auto mask = object.maskBounds())
        area = area.intersected(matrix.map(*mask).grown(1));
    if (object.glow_)
        area = area.united(matrix.map(glowBounds(object.localBounds(), *object.glow_)).grown(2));

    // The old place has to be repainted as well, or a moved object would leave its image behind.
    if (whole && !forced) {
        stage.damage(object.painted_);
        stage.damage(area);
    }
    object.painted_ = area;
}

Rect Renderer::paintStage(QImage& canvas, const Matrix& view, const Rect& area) {
    Stage& stage = Stage::getInstance();
    const QRect whole = toQt(view.map(Rect{0, 0, stage.stageWidth(), stage.stageHeight()})).toRect();
    // Rounded outwards to whole pixels, then cut to the stage.
    const QRect pixels = toQt(view.map(area)).toAlignedRect() & whole;
    view_ = view;
    QPainter painter(&canvas);
    painter.setClipRect(pixels);
    painter.fillRect(pixels, toQt(Stage::BACKGROUND, 1));
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // Goes back from the rounded pixels to stage units, so that objects which touch just the edge
    // of a pixel are painted too.
    Renderer renderer(painter, view.inverted().map(fromQt(pixels)));
    renderer.cover_ = findCover(stage, view, fromQt(pixels));
    renderer.paintChild(stage, {view});
    // The caller learns which pixels were really repainted, which may be slightly more than it
    // asked for.
    return fromQt(pixels);
}

// Looks from the top down for an opaque, upright ground that fills the area, so that what lies
// beneath need not be painted. `area` is in pixels, and `above` already includes the view.
const DisplayObject* Renderer::findCover(DisplayObject& object, const Matrix& above, const Rect& area) {
    if (!isPainted(object) || object.alpha_ < 1 || !std::holds_alternative<std::monostate>(object.mask_))
        return nullptr;
    // A quick way out: what does not reach across the area cannot hold a cover for it.
    if (!holds(view_->map(object.painted_), area))
        return nullptr;
    const Matrix matrix = paintedMatrix(above, object);
    if (const Clip* clip = object.asClip()) {
        for (const auto& child : clip->children() | std::views::reverse)
            if (const DisplayObject* cover = findCover(*child, matrix, area))
                return cover;
        return nullptr;
    }
    const auto* shape = dynamic_cast<const art::Shape*>(&object);
    const auto ground = shape ? shape->ground() : std::nullopt;
    if (!ground || ground->opacity < 1 || matrix.b != 0 || matrix.c != 0)
        return nullptr;
    // Its own edges are soft, but those of the screen are not seen.
    const Rect covered = matrix.map(ground->area);
    const Stage& stage = Stage::getInstance();
    const Rect screen = view_->map(Rect{0, 0, stage.stageWidth(), stage.stageHeight()});
    // The 0.01 forgives rounding errors. A ground that does not fill the screen must reach 2
    // pixels beyond the area, to keep its soft edges out of it.
    const bool fillsScreen = holds(covered.grown(0.01), screen);
    return fillsScreen || holds(covered.grown(-2), area) ? &object : nullptr;
}

Image Renderer::snapshot(DisplayObject& object, const Rect& area, double scale) {
    return rasterize(area, {scale, scale},
                     [&](QPainter& painter, const Matrix& toPixels) {
                         // Starts at paintObject(), so the object's own position, alpha and
                         // visibility do not count, while its mask, glow and tint do.
                         Renderer(painter, {}).paintObject(object, {toPixels, 1, object.tint_});
                     })
        .image;
}

void Renderer::paintChild(DisplayObject& object, const Context& above) {
    // Until the cover is reached, just the objects that contain it are entered. Once it is cleared
    // below, the cover and what follows it are painted as usual.
    if (cover_ && !cover_->isInside(object))
        return;
    if (cover_ == &object)
        cover_ = nullptr;
    // A snapshot has no live area and so does not depend on painted_, which may be out of date for
    // an object off the stage.
    if (isPainted(object) && (!live_ || object.painted_.intersects(*live_)))
        paintObject(object, {paintedMatrix(above.matrix, object), above.alpha * std::min(object.alpha_, 1.0),
                             over(above.tint, object.tint_)});
}

void Renderer::paintObject(DisplayObject& object, const Context& context) {
    if (context.alpha < INVISIBLE)
        return;
    // Comes before the mask is applied, so the glow is not cut off by it.
    if (object.glow_)
        paintGlow(object, context);

    const auto* rect = std::get_if<RectMask>(&object.mask_);
    const auto* sector = std::get_if<SectorMask>(&object.mask_);
    if (!rect && !sector)
        return paintContent(object, context);

    if (rect && rect->radius == 0 && context.matrix.b == 0 && context.matrix.c == 0) {
        painter_.save();
        // The mask is already mapped to pixels, so the painter's own transform must not be applied
        // on top.
        painter_.resetTransform();
        painter_.setClipRect(toQt(context.matrix.map(rect->area)).toRect(), Qt::IntersectClip);
        paintContent(object, context);
        return painter_.restore();
    }

    // The painter's own clipping has jagged edges, so curved masks go through a layer.
    const QPainterPath path = toQt(context.matrix).map(rect ? outline(*rect) : outline(*sector, object.localBounds()));
    const Rect area = context.matrix.map(rect ? rect->area : object.localBounds()).grown(1);
    // Keeps the layer from growing beyond the canvas, however large the masked object is.
    const Rect device{0, 0, 1.0 * painter_.device()->width(), 1.0 * painter_.device()->height()};
    const Picture layer = rasterize(area.intersected(device), {1, 1}, [&](QPainter& painter, const Matrix& toPixels) {
        // Alpha is left at 1 here and applied to the finished layer, so the soft edge is cut from
        // full-strength content.
        Renderer(painter, live_).paintContent(object, {toPixels * context.matrix, 1, context.tint});
        QPainterPath outside = path;
        // The rectangle lies all around the path. With Qt's odd-even filling the shape becomes a
        // hole, so the fill below erases just what is outside it, with a smooth edge.
        outside.addRect(path.boundingRect().united(toQt(area)).adjusted(-2, -2, 2, 2));
        painter.setTransform(toQt(toPixels));
        painter.setOpacity(1);
        painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
        paintInPool([&] { painter.fillPath(outside, Qt::black); });
    });
    paintPicture(layer, {}, context.alpha);
}

void Renderer::paintContent(DisplayObject& object, const Context& context) {
    if (const Clip* clip = object.asClip())
        for (const auto& child : clip->children())
            paintChild(*child, context);
    else
        paintLeaf(static_cast<Leaf&>(object), context);
}

void Renderer::paintGlow(DisplayObject& object, const Context& context) {
    const Glow& glow = *object.glow_;
    // Outside live painting the flags may still be set, as findDamage() need not have run, so the
    // kept silhouette is not relied on then.
    if (!object.backdrop_ || (!live_ && (object.childDirty_ || object.dirty_))) {
        // The offset is taken out again, because it is applied when the silhouette is painted.
        const Rect area = glowBounds(object.localBounds(), glow).moved(glow.offset * -1);
        Picture picture = rasterize(area, {GLOW_SCALE, GLOW_SCALE}, [&](QPainter& painter, const Matrix& toPixels) {
            Renderer(painter, {}).paintContent(object, {toPixels});
        });
        // The blur is given in the picture's pixels: at a scale of 0.75, a blur of 20 becomes 15.
        picture.image = blurredSilhouette(picture.image, glow.color, glow.blur * GLOW_SCALE);
        object.backdrop_ = std::make_shared<DisplayObject::Backdrop>(DisplayObject::Backdrop{std::move(picture)});
    }
    paintPicture(object.backdrop_->picture, context.matrix * Matrix::translation(glow.offset),
                 context.alpha * std::min(glow.alpha, 1.0));
}

void Renderer::paintLeaf(Leaf& leaf, const Context& context) {
    const Size scale = scaleOf(context.matrix);
    if (leaf.inkBounds().empty() || scale.width * scale.height < 1e-8)
        return;
    // A tint needs a finished picture to work on, so a tinted leaf takes the longer way even if it
    // could draw directly.
    if (leaf.drawsDirectly() && context.tint.amount == 0) {
        painter_.setTransform(toQt(context.matrix));
        painter_.setOpacity(context.alpha);
        return leaf.draw(painter_);
    }
    if (const auto* art = dynamic_cast<const art::Shape*>(&leaf); art && art->isFlat()) {
        const art::Ground ground = *art->ground();
        painter_.setTransform(toQt(snapped(context.matrix)));
        painter_.setOpacity(context.alpha);
        return painter_.fillRect(
            toQt(ground.area), toQt(mixColors(ground.color, context.tint.color, context.tint.amount), ground.opacity));
    }
    Matrix shape = context.matrix;
    // Sliding alone does not count as moving, since the same picture still fits. A change of
    // scale, angle or skew does.
    shape.tx = shape.ty = 0;
    const bool moving = live_ && std::exchange(leaf.lastShape_, shape) != shape;
    auto [key, picture] = pictureOf(leaf, scale, moving);
    // The key tells the scale of the picture that was found. It differs from the wanted one for a
    // stale picture or a sketch.
    const bool sharp = key == PictureCache::Key::of(key.content, scale);
    // Asks for another painting once the shape has held still for two frames. If it has changed by
    // then, the check does nothing, and the later painting has set up its own.
    if (!sharp)
        after(2 * Scheduler::FRAME, leaf.lifetime().own([&leaf, shape] {
            if (leaf.lastShape_ == shape)
                leaf.invalidate();
        }));

    if (context.tint.amount > 0) {
        // The amount goes into the top byte, rounded up, so that even 0.001 gives 1 and is not
        // mistaken for no tint.
        key.tint = static_cast<std::uint32_t>(std::ceil(context.tint.amount * 255)) << 24 | context.tint.color;
        picture = cached(key, [&, plain = picture] {
            return Picture{tinted(plain->image, context.tint), plain->toLocal, plain->scale};
        });
    }
    // Resampling is dear, so what lies still at an angle is kept turned.
    key.turn = {static_cast<int>(std::lround(1000 * std::atan2(shape.b, shape.a))),
                static_cast<int>(std::lround(1000 * std::atan2(-shape.c, shape.d)))};
    // While it turns, each angle would fill the cache with a picture used once, so paintPicture()
    // resamples instead.
    if (live_ && !moving && sharp && key.turn != PictureCache::Key{}.turn)
        picture = cached(key, [&, upright = picture] { return turned(*upright, shape); });
    paintPicture(*picture, context.matrix, context.alpha);
}

std::pair<PictureCache::Key, std::shared_ptr<const Picture>> Renderer::pictureOf(Leaf& leaf, Size wanted, bool moving) {
    PictureCache& cache = PictureCache::getInstance();
    // 0 stands for content without a number yet; it gets one when it is first needed.
    if (leaf.content_ == 0)
        leaf.content_ = cache.newContent();
    auto key = PictureCache::Key::of(leaf.content_, wanted);
    auto picture = cache.find(key);
    const auto last = leaf.lastPicture_.lock();

    // Drawing anew at every step of a zoom would be too slow; it is made sharp once the scale holds still.
    if (!picture && moving) {
        // A picture made at scale 1 serves up to 1.5 on both axes. Beyond that, a larger one from
        // the cache will do if its height is reduced to no less than half.
        if (last && wanted.width <= last->scale.width * MAX_STALE_ZOOM &&
            wanted.height <= last->scale.height * MAX_STALE_ZOOM)
            picture = last;
        else if (auto larger = cache.findLarger(key); larger && larger->scale.height <= wanted.height * MAX_REDUCTION)
            picture = std::move(larger);
    }
    if (!picture) {
        const Rect ink = leaf.inkBounds();
        // Art of 600 by 400 at scale 1 has 240,000 pixels and so counts as large. Its sketch, at a
        // third of the scale, has about 26,700.
        const double pixels = ink.width * wanted.width * ink.height * wanted.height;
        const bool postponed =
            live_ && leaf.contentIsShared_ && pixels > LARGE_ART_PIXELS && drawnThisFrame_ > PIXELS_PER_FRAME;
        if (postponed)
            key = PictureCache::Key::of(leaf.content_, {wanted.width * SKETCH_SCALE, wanted.height * SKETCH_SCALE});
        else
            drawnThisFrame_ += pixels;
        // An older picture is preferred to a sketch. Either has another scale than wanted, so
        // paintLeaf() has it finished later.
        picture = postponed && last ? last : cached(key, [&] {
            return rasterize(ink, key.scale(), [&](QPainter& painter, const Matrix&) { leaf.draw(painter); });
        });
    }
    // Snapshots leave this alone, so their scale does not affect what the stage shows during a
    // zoom.
    if (live_)
        leaf.lastPicture_ = picture;
    // Made from the picture's real scale rather than the wanted one, so that tinted and turned
    // copies are not stored as sharper than they are.
    return {PictureCache::Key::of(leaf.content_, picture->scale), picture};
}

void Renderer::paintPicture(const Picture& picture, const Matrix& matrix, double alpha) {
    const QImage& image = picture.image.native();
    const Matrix m = snapped(matrix) * picture.toLocal;
    painter_.setOpacity(alpha);
    // Upright and within a pixel of its own size, it is copied: sharper and far quicker than resampling.
    if (std::abs(m.a - 1) * image.width() + std::abs(m.c) * image.height() < 1 &&
        std::abs(m.d - 1) * image.height() + std::abs(m.b) * image.width() < 1) {
        painter_.resetTransform();
        // With the hint set, Qt takes its slow, multi-threaded path even for a plain copy.
        painter_.setRenderHint(QPainter::SmoothPixmapTransform, false);
        painter_.drawImage(QPointF(std::round(m.tx), std::round(m.ty)), image);
        // Set again, since later pictures on this painter may need smooth resampling.
        return painter_.setRenderHint(QPainter::SmoothPixmapTransform);
    }
    painter_.setTransform(toQt(m));
    paintInPool([&] { painter_.drawImage(0, 0, image); });
}

} // namespace kelmora
