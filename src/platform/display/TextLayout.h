#pragma once

// For the platform's own .cpp files.

#include "platform/display/TextStyle.h"

#include <QFont>
#include <QTextLayout>

#include <span>

namespace kelmora {

/// Fonts are unhinted and made at one size, then scaled, so that a text measures the same at every zoom.
constexpr int REFERENCE_FONT_SIZE = 64;

QFont referenceFont(const TextStyle& style);

/// Without them another font stands in, and icons show as words.
void warnOfMissingFonts();

/// Runs of text broken into aligned lines.
class TextLayout {
public:
    /// Lines are aligned within `width`. With `fitInto` the text shrinks until it is no higher and no wider. The
    /// letters are scaled by `letterScale`, and every measure is of the scaled letters.
    TextLayout(std::span<const TextRun> runs, const TextStyle& style, double width, std::optional<double> fitInto,
               Size letterScale);

    Size letterScale() const { return letterScale_; }

    /// The box of the lines; its top is 0.
    Rect extent() const;
    int lineCount() const { return layout_.lineCount(); }
    double shrinkFactor() const { return shrink_; }
    double lineHeight() const;

    Rect caret(int position) const;
    /// The boxes of the characters between two positions, one for each line.
    std::vector<Rect> span(int from, int to) const;
    int positionAt(Point point) const;
    void draw(QPainter& painter) const;

private:
    /// From the reference size to the field.
    Matrix scale() const;
    void breakLines(QTextOption::WrapMode mode);
    void shrinkToFit(double height);

    TextStyle style_;
    double width_;
    Size letterScale_;
    double shrink_ = 1;
    QTextLayout layout_;
    QRectF extent_; ///< at the reference size
};

} // namespace kelmora
