#pragma once

#include "platform/display/Image.h"

namespace kelmora::test {

/// Paints the stage by dirty region, as the window does, into memory.
class Canvas {
public:
    explicit Canvas(double scale = 1);
    ~Canvas();

    /// Paints what has changed, and tells how many pixels that was.
    int repaint();
    void repaintAll();
    Image image() const;

private:
    int paint(const std::vector<Rect>& areas);

    double scale_;
    std::unique_ptr<QImage> pixels_;
};

} // namespace kelmora::test
