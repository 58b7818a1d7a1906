#include "platform/art/Drawing.h"
#include "platform/display/Clip.h"
#include "platform/display/Proportions.h"
#include "platform/display/Renderer.h"
#include "platform/display/Sheet.h"
#include "platform/time/Scheduler.h"

#include <set>

namespace kelmora {
namespace {

using Clock = std::chrono::steady_clock;

/// No new piece of work is begun after this much of a frame.
constexpr auto TIME_PER_FRAME = 10ms;
constexpr int BAND_PIXELS = 200'000;

/// The rest of the cache is left to what is on the screen meanwhile.
constexpr double CACHE_SHARE = 0.8;

} // namespace

/// Goes through the tree anew on each frame, since that changes while it waits.
class Renderer::Preparation {
public:
    Preparation(DisplayObject& root, const Matrix& placement) : root_(root.weak_from_this()), placement_(placement) {}

    void work() {
        const auto root = root_.lock();
        if (!root || root->onStage() || !view_)
            return;
        deadline_ = Clock::now() + TIME_PER_FRAME;
        room_ = CACHE_SHARE * static_cast<double>(PictureCache::getInstance().capacity());
        counted_.clear();
        // What is hidden is mostly wanted next, such as the large table that a zoom ends on.
        for (const bool withHidden : {false, true})
            visit(*root, *view_ * placement_, withHidden);
    }

private:
    bool hasTime() const { return Clock::now() < deadline_; }

    void visit(DisplayObject& object, const Matrix& above, bool withHidden) {
        if (!hasTime() || object.unpainted_ || !(withHidden || isPainted(object)))
            return;
        const Matrix matrix = paintedMatrix(above, object);
        if (const Clip* clip = object.asClip())
            for (const auto& child : clip->children())
                visit(*child, matrix, withHidden);
        // Only art: a text is laid out by its place on the stage.
        else if (const auto* shape = dynamic_cast<const art::Shape*>(&object); shape && !shape->isFlat())
            draw(*shape, scaleOf(matrix));
    }

    void draw(const Leaf& leaf, Size scale) {
        const auto key = PictureCache::Key::of(leaf.content_, scale);
        if (!counted_.insert(key).second)
            return;
        const Rect ink = leaf.inkBounds();
        const double bytes = sizeof(QRgb) * ink.width * scale.width * ink.height * scale.height;
        if (bytes < 1 || bytes > room_)
            return;
        room_ -= bytes;
        PictureCache& cache = PictureCache::getInstance();
        if (cache.find(key))
            return;

        Sheet& sheet = begun_.try_emplace(key, ink, key.scale()).first->second;
        while (!sheet.finished() && hasTime())
            sheet.drawBand([&](QPainter& painter, const Matrix&) { leaf.draw(painter); }, BAND_PIXELS);
        if (sheet.finished()) {
            cache.insert(key, std::make_shared<Picture>(sheet.take()));
            begun_.erase(key);
        }
    }

    std::weak_ptr<DisplayObject> root_;
    Matrix placement_;
    std::map<PictureCache::Key, Sheet> begun_;

    // Of the present frame
    Clock::time_point deadline_;
    double room_ = 0; ///< in bytes
    std::set<PictureCache::Key> counted_;
};

void Renderer::prepare(DisplayObject& root, const Matrix& placement, Owner& owner) {
    Scheduler::getInstance().addFrameListener(
        owner.own([preparation = std::make_shared<Preparation>(root, placement)] { preparation->work(); }));
}

} // namespace kelmora
