#pragma once

#include "platform/display/Image.h"

#include <array>
#include <list>
#include <map>

namespace kelmora {

/// Something drawn at the device's scale.
struct Picture {
    Image image;
    Matrix toLocal; ///< from its pixels to the coordinates of what was drawn
    Size scale;
};

/// Keeps the pictures used most recently, within a cap on their memory.
class PictureCache {
public:
    struct Key {
        std::uint64_t content = 0;
        int scaleX = 0; ///< in thousandths
        int scaleY = 0;
        std::uint32_t tint = 0;    ///< 0xAARRGGBB
        std::array<int, 2> turn{}; ///< the directions of both axes, in thousandths of a radian; zeros when upright

        /// Of the upright, untinted picture.
        static Key of(std::uint64_t content, Size scale);
        Size scale() const { return {scaleX / 1000.0, scaleY / 1000.0}; }

        auto operator<=>(const Key&) const = default;
    };

    static PictureCache& getInstance();

    /// A number that no other content has.
    std::uint64_t newContent() { return ++lastContent_; }

    std::shared_ptr<const Picture> find(const Key& key);
    /// The smallest upright, untinted picture of the same content that is at least as large as `key` asks.
    std::shared_ptr<const Picture> findLarger(const Key& key);
    void insert(const Key& key, std::shared_ptr<const Picture> picture);
    void drop(std::uint64_t content);

    /// Allows a few screenfuls of a display with that many pixels.
    void sizeForScreen(int pixels);
    std::size_t bytes() const { return bytes_; }
    std::size_t capacity() const { return capacity_; }

private:
    using Entries = std::list<std::pair<Key, std::shared_ptr<const Picture>>>;
    using Index = std::map<Key, Entries::iterator>;

    static constexpr std::size_t MIN_CAPACITY = 20 << 20;

    Index::iterator erase(Index::iterator entry);

    Entries byRecency_;
    Index index_;
    std::size_t bytes_ = 0;
    std::size_t capacity_ = MIN_CAPACITY;
    std::uint64_t lastContent_ = 0;
};

} // namespace kelmora
