/*
 * Ties a leaf's content number to its cached pictures, dropping unshared ones when the content
 * changes or the leaf dies.
 */
#include "platform/display/Leaf.h"

#include "platform/display/PictureCache.h"

namespace kelmora {

Leaf::Leaf() = default;

Leaf::~Leaf() {
    dropOwnPictures();
}

void Leaf::dropOwnPictures() {
    if (content_ != 0 && !contentIsShared_)
        PictureCache::getInstance().drop(content_);
}

void Leaf::contentChanged(std::uint64_t sharedContent) {
    // Must run before content_ is overwritten.
    dropOwnPictures();
    content_ = sharedContent;
    contentIsShared_ = sharedContent != 0;
    lastPicture_.reset();
    invalidate();
}

} // namespace kelmora
