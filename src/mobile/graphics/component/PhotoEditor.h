#pragma once

#include "platform/display/Clip.h"
#include "platform/display/Image.h"

#include <map>

namespace kelmora {

class Bitmap;

/// Crops a picture into the player's avatar and sends it. One finger moves the frame; two, the wheel, or one that pulls
/// a corner resize it.
class PhotoEditor : public Clip {
public:
    static constexpr int PHOTO_WIDTH = 166;
    static constexpr int PHOTO_HEIGHT = 218;

    /// Puts the editor on the stage as "photoScreen", and enters it as `PhotoChange::ps`.
    static void open(const Image& picture);
    /// Closes the editor without saving; tells whether it was open.
    static bool cancelPhoto();

    explicit PhotoEditor(const Image& picture);
    void setUp() override;

private:
    Clip& frame() const { return child("image.avatarRect"); }
    void onPressed(PointerEvent& event);
    void onMoved(PointerEvent& event);
    void onReleased(PointerEvent& event);
    void adjustRectSize(double shorterSide);
    /// The corner of the frame that is grabbed there, as the signs of its place.
    std::optional<Point> cornerAt(Point finger) const;
    /// From the frame's centre to the corner that is pulled.
    Point toCorner() const;
    /// Resizes the frame, and leaves the opposite corner where it is.
    void pullCorner(Point wanted);
    Image crop() const;
    void onSaveImg();

    bool landscape_;
    bool dragging_ = false;
    std::optional<Point> corner_;
    Point grip_; ///< from the finger to the corner
    std::shared_ptr<Bitmap> picture_;
    std::shared_ptr<Clip> imgMC_;
    /// Holds the picture and the frame.
    std::shared_ptr<Clip> canvas_;
    /// The fingers that are down, in the canvas's coordinates.
    std::map<int, Point> touchPoints_;
};

} // namespace kelmora
