/*
 * Shows a picture from a URL in its parent, with a spinner until it arrives. The picture comes
 * from a cache shared by these images or from a download, and both ways end in showPicture.
 * Placing happens on joining the stage and again when the spinner gives way to the picture.
 */
#include "mobile/graphics/component/AsyncImage.h"

#include "mobile/utils/PictureDownload.h"
#include "platform/core/Log.h"
#include "platform/display/Bitmap.h"
#include "platform/time/Scheduler.h"

#include <map>
#include <utility>

namespace kelmora {
namespace {

constexpr double RAISED_BY = 5;
constexpr std::size_t CACHED_PICTURES = 16;

/// Lists are rebuilt often, and would fetch the same few pictures each time.
std::map<std::string, Image>& cache() {
    static std::map<std::string, Image> pictures;
    return pictures;
}

} // namespace

AsyncImage::AsyncImage(std::string imageURL, double imgScale) : url_(std::move(imageURL)), imgScale_(imgScale) {}

void AsyncImage::setUp() {
    spinner_ = ref(addChild(makeClip("LoadingAction")));
    addedToStage.connect(own(&AsyncImage::place));
    // Posted, so that a cached picture also appears only after setUp has returned.
    if (const auto cached = cache().find(url_); cached != cache().end())
        post(own([this, image = cached->second] { showPicture(image); }));
    else
        downloadPicture(url_, own(&AsyncImage::onDownloaded));
}

void AsyncImage::onDownloaded(const std::optional<Image>& image) {
    // The spinner stays when the download fails.
    if (!image)
        return logging::warning("No picture at " + url_);
    // A full cache is emptied whole: the seventeenth picture is left as the only one.
    if (cache().size() >= CACHED_PICTURES)
        cache().clear();
    cache()[url_] = *image;
    showPicture(*image);
}

void AsyncImage::showPicture(const Image& image) {
    std::exchange(spinner_, nullptr)->removeFromParent();
    picture_ = ref(add<Bitmap>(image));
    // parentSize needs a parent; without one, placing waits for addedToStage.
    if (parent())
        place();
}

/// Without this image, which would otherwise push out the bounds that it is centred in.
Size AsyncImage::parentSize() const {
    Rect others;
    for (const auto& sibling : parent()->children())
        if (sibling.get() != this)
            others = others.united(sibling->bounds());
    return others.size();
}

void AsyncImage::place() {
    const Size room = parentSize();
    if (spinner_)
        return spinner_->setPosition(room.width / 2, (forcedHeight_ > 0 ? forcedHeight_ : room.height) / 2);
    picture_->setScale(imgScale_);
    // In a room of 100 by 80, a picture of 40 by 20 goes to x 30 and y 25.
    if (forcedHeight_ <= 0)
        return picture_->setPosition((room.width - picture_->width()) / 2,
                                     (room.height - picture_->height()) / 2 - RAISED_BY);
    // Measured before the rescaling. At a forced height of 60, a picture 120 high shrinks and may
    // be centred, while one 40 high grows and stays at the left edge.
    const bool shrinks = picture_->height() > forcedHeight_;
    picture_->setScale(forcedHeight_ / picture_->image().height());
    picture_->setX(shrinks && center_ ? std::max((room.width - picture_->width()) / 2, 0.0) : 0);
}

} // namespace kelmora
