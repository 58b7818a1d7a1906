#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

class Bitmap;

/// A picture from the web, with a spinner until it arrives. It places itself within its parent's bounds.
class AsyncImage : public Clip {
public:
    explicit AsyncImage(std::string imageURL, double imgScale = 1);
    void setUp() override;

    /// Scales the picture to this height instead of centring it. Both are set before the picture arrives.
    void setH(double height) { forcedHeight_ = height; }
    /// Centres it horizontally when it had to shrink to that height.
    void setCenter(bool center) { center_ = center; }

private:
    void onDownloaded(const std::optional<Image>& image);
    void showPicture(const Image& image);
    void place();
    Size parentSize() const;

    std::string url_;
    double imgScale_;
    double forcedHeight_ = 0;
    bool center_ = false;
    std::shared_ptr<Clip> spinner_;
    std::shared_ptr<Bitmap> picture_;
};

} // namespace kelmora
