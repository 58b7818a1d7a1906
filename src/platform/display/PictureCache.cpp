/*
 * Holds pictures in a list ordered by last use, with a sorted map from key to list position. The
 * two must change together, along with the byte count, so removals go through erase(). Callers
 * share ownership, so an evicted picture lives on while somebody still holds it.
 */
#include "platform/display/PictureCache.h"

namespace kelmora {
namespace {

constexpr std::size_t BYTES_PER_PIXEL = 4;

/// A table, a scrim and a dialog over it, with all their parts.
constexpr std::size_t SCREENFULS = 7;

std::size_t sizeOf(const Picture& picture) {
    return BYTES_PER_PIXEL * picture.image.width() * picture.image.height();
}

int thousandths(double scale) {
    // The cap keeps the result within an int, at 100,000,000 at most, and a scale of 0.0004 still
    // gives 1 instead of 0.
    return std::max(1, static_cast<int>(std::lround(std::min(scale, 1e5) * 1000)));
}

} // namespace

PictureCache::Key PictureCache::Key::of(std::uint64_t content, Size scale) {
    return {content, thousandths(scale.width), thousandths(scale.height)};
}

PictureCache& PictureCache::getInstance() {
    // Never destroyed: clips held by singletons drop their pictures while the process ends.
    static auto* instance = new PictureCache;
    return *instance;
}

std::shared_ptr<const Picture> PictureCache::find(const Key& key) {
    const auto found = index_.find(key);
    if (found == index_.end())
        return nullptr;
    byRecency_.splice(byRecency_.begin(), byRecency_, found->second);
    return found->second->second;
}

std::shared_ptr<const Picture> PictureCache::findLarger(const Key& key) {
    // Keys sort by content, then scaleX, then scaleY, so a wider entry may still be too low and is
    // passed over. Comparing with a fresh Key rejects tinted or turned ones.
    for (auto entry = index_.lower_bound(key); entry != index_.end() && entry->first.content == key.content; ++entry)
        if (const Key& known = entry->first;
            known.scaleY >= key.scaleY && known == Key{key.content, known.scaleX, known.scaleY})
            return find(known);
    return nullptr;
}

void PictureCache::insert(const Key& key, std::shared_ptr<const Picture> picture) {
    if (const auto known = index_.find(key); known != index_.end())
        erase(known);
    bytes_ += sizeOf(*picture);
    byRecency_.emplace_front(key, std::move(picture));
    index_.emplace(key, byRecency_.begin());
    // The newest picture stays even if it exceeds the capacity alone.
    while (bytes_ > capacity_ && byRecency_.size() > 1)
        erase(index_.find(byRecency_.back().first));
}

void PictureCache::drop(std::uint64_t content) {
    // Scales from Key::of are at least 1, so -1 sorts before them.
    for (auto entry = index_.lower_bound({content, -1}); entry != index_.end() && entry->first.content == content;)
        entry = erase(entry);
}

void PictureCache::sizeForScreen(int pixels) {
    // A screen of 1920 by 1080 allows 58,060,800 bytes. A lower capacity evicts nothing until the
    // next insert().
    capacity_ = std::max(MIN_CAPACITY, SCREENFULS * BYTES_PER_PIXEL * pixels);
}

PictureCache::Index::iterator PictureCache::erase(Index::iterator entry) {
    bytes_ -= sizeOf(*entry->second->second);
    byRecency_.erase(entry->second);
    return index_.erase(entry);
}

} // namespace kelmora
