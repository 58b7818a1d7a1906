#include "platform/display/TextLayout.h"

#include "platform/core/Log.h"
#include "platform/display/QtGeometry.h"

#include <QFontDatabase>
#include <QPainter>

namespace kelmora {
namespace {

/// Smaller than this nobody could read it; the field cuts off what is left over.
constexpr double MIN_SHRINK = 0.4;
constexpr double SHRINK_STEP = 0.94;
/// A text of more letters hardly fits a label at its full size.
constexpr qsizetype LONG_TEXT = 200;

constexpr const char* LETTERS = "Open Sans";
constexpr const char* CONDENSED_LETTERS = "Open Sans Condensed Light";
constexpr const char* ICONS = "Material Icons";
constexpr const char* EMOJI = "Noto Color Emoji";

/// Open Sans reserves more room above and below its letters than running text needs.
constexpr double LINE_SPACING = 0.92;

/// Each line of a word is found by measuring all that is left of it, so one without end takes seconds.
constexpr qsizetype LONGEST_WORD = 500;

/// Stands in for what is not to be drawn, so that positions in the text stay as they are.
constexpr QChar NOTHING(0x200B);

/// Joins several signs to one emoji.
constexpr QChar JOINER(0x200D);
/// Turns the digit before it into an emoji of a key.
constexpr QChar KEY_FRAME(0x20E3);

/// The invisible marks that turn the writing round, also for all that follows in the field.
bool turnsWriting(QChar letter) {
    const char16_t code = letter.unicode();
    return code == 0x061C || code == 0x200E || code == 0x200F || (code >= 0x202A && code <= 0x202E) ||
           (code >= 0x2066 && code <= 0x2069);
}

bool hasWordWithoutEnd(const QString& text) {
    qsizetype length = 0;
    return std::ranges::any_of(text, [&](QChar letter) {
        length = letter == ' ' || letter == QChar::LineSeparator ? 0 : length + 1;
        return length > LONGEST_WORD;
    });
}

QFont::Weight nearestWeight(int weight) {
    return static_cast<QFont::Weight>(std::clamp(weight, 100, 900));
}

/// Qt takes the mark that asks for colour, and a key's digit, from other fonts. It would so draw one emoji in pieces.
void keepWhole(QString& text, QList<QTextLayout::FormatRange>& formats) {
    text.replace(QStringLiteral(u"\uFE0F\u200D"), QStringLiteral(u"\u200D\u200D"));
    text.replace(QStringLiteral(u"\uFE0F\u20E3"), QStringLiteral(u"\u200D\u20E3"));
    for (auto frame = text.indexOf(KEY_FRAME, 1); frame > 0; frame = text.indexOf(KEY_FRAME, frame + 1)) {
        const auto digit = std::max<qsizetype>(frame - (text[frame - 1] == JOINER ? 2 : 1), 0);
        if (text[digit].isLowSurrogate())
            continue; // half an emoji, and no digit
        QTextCharFormat key;
        key.setFontFamilies({QString::fromLatin1(EMOJI)});
        formats.append({static_cast<int>(digit), static_cast<int>(frame + 1 - digit), key});
    }
}

} // namespace

QFont referenceFont(const TextStyle& style) {
    QFont font(QString::fromLatin1(style.icon ? ICONS : style.condensed ? CONDENSED_LETTERS : LETTERS));
    font.setPixelSize(REFERENCE_FONT_SIZE);
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setStyleStrategy(QFont::NoSubpixelAntialias);
    if (style.icon)
        return font;
    // By itself Qt prefers the outlines that any other font has for an emoji. But where the letters' own is missing, it
    // would take the digits from this one.
    static const bool hasLetters = QFontDatabase::hasFamily(LETTERS);
    if (hasLetters)
        font.setFamilies({font.family(), QString::fromLatin1(EMOJI)});
    font.setWeight(nearestWeight(style.weight));
    font.setItalic(style.italic);
    font.setUnderline(style.underline);
    if (style.letterSpacing != 0 && style.size > 0)
        font.setLetterSpacing(QFont::AbsoluteSpacing, style.letterSpacing * REFERENCE_FONT_SIZE / style.size);
    return font;
}

void warnOfMissingFonts() {
    std::string missing;
    for (const char* family : {LETTERS, ICONS, EMOJI})
        if (!QFontDatabase::hasFamily(family))
            missing.append(missing.empty() ? "" : ", ").append(family);
    if (!missing.empty())
        logging::warning("These fonts are missing, so texts and icons look wrong: " + missing);
}

TextLayout::TextLayout(std::span<const TextRun> runs, const TextStyle& style, double width,
                       std::optional<double> fitInto, Size letterScale)
    : style_(style), width_(std::max(width, 1.0)), letterScale_(letterScale) {
    style_.size = std::max(style_.size, 1.0);
    QString text;
    QList<QTextLayout::FormatRange> formats;
    for (const TextRun& run : runs) {
        const QString part = QString::fromStdString(run.text);
        QTextCharFormat format;
        if (run.color)
            format.setForeground(toQt(*run.color, 1));
        if (run.weight)
            format.setFontWeight(nearestWeight(*run.weight));
        if (run.italic)
            format.setFontItalic(true);
        if (run.size)
            format.setProperty(QTextFormat::FontPixelSize, qRound(REFERENCE_FONT_SIZE * *run.size / style_.size));
        if (format.propertyCount() > 0)
            formats.append({static_cast<int>(text.size()), static_cast<int>(part.size()), format});
        text += part;
    }
    std::ranges::replace_if(text, turnsWriting, NOTHING);
    keepWhole(text, formats);
    layout_.setText(text.replace('\n', QChar::LineSeparator).replace('\r', NOTHING));
    layout_.setFont(referenceFont(style_));
    layout_.setFormats(formats);
    layout_.setCacheEnabled(true);

    if (fitInto)
        shrinkToFit(*fitInto);
    else
        breakLines(style_.wrap ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::NoWrap);
}

Matrix TextLayout::scale() const {
    const double size = style_.size * shrink_ / REFERENCE_FONT_SIZE;
    return Matrix::scaling(size * letterScale_.width, size * letterScale_.height);
}

void TextLayout::shrinkToFit(double height) {
    const auto tooWide = [this] { return extent().width > width_ + 0.5; };
    // A single line may overhang its box a little: most of the overhang is the font's empty margin.
    const auto tooHigh = [&] { return lineCount() > 1 && extent().height > height + 0.25 * lineHeight(); };

    if (!style_.wrap) {
        breakLines(QTextOption::NoWrap);
        if (tooWide())
            shrink_ = std::max(width_ / extent().width, MIN_SHRINK);
        while ((tooWide() || tooHigh()) && shrink_ * SHRINK_STEP >= MIN_SHRINK)
            shrink_ *= SHRINK_STEP;
        if (shrink_ < 1)
            breakLines(QTextOption::NoWrap); // the same lines, aligned anew
        return;
    }

    // For each size Qt breaks the lines anew, and decodes every emoji in them. So the largest that fits is sought by
    // halves, and a long text's smallest is tried first.
    int least = 0;
    int most = static_cast<int>(std::log(MIN_SHRINK) / std::log(SHRINK_STEP));
    for (int steps = layout_.text().size() > LONG_TEXT ? most : 0; least <= most; steps = (least + most) / 2) {
        shrink_ = std::pow(SHRINK_STEP, steps);
        breakLines(QTextOption::WordWrap);
        if (tooWide() || tooHigh())
            least = steps + 1;
        else if (steps > least)
            most = steps;
        else
            break;
    }
    if (tooWide())
        breakLines(QTextOption::WrapAtWordBoundaryOrAnywhere);
}

void TextLayout::breakLines(QTextOption::WrapMode mode) {
    QTextOption option;
    const bool anywhere = mode != QTextOption::NoWrap && hasWordWithoutEnd(layout_.text());
    option.setWrapMode(anywhere ? QTextOption::WrapAnywhere : mode);
    option.setUseDesignMetrics(true);
    layout_.setTextOption(option);

    const double room = width_ / scale().a;
    const double share = style_.align == Align::Start ? 0 : style_.align == Align::Center ? 0.5 : 1;
    double top = 0;
    double left = room;
    double right = std::numeric_limits<double>::lowest();
    double bottom = 0;
    layout_.beginLayout();
    for (QTextLine line = layout_.createLine(); line.isValid(); line = layout_.createLine()) {
        line.setLineWidth(room);
        const double x = (room - line.naturalTextWidth()) * share;
        line.setPosition({x, top});
        left = std::min(left, x);
        right = std::max(right, x + line.naturalTextWidth());
        bottom = top + line.height();
        top += line.height() * LINE_SPACING;
    }
    layout_.endLayout();
    extent_ = QRectF(left, 0, std::max(right - left, 0.0), bottom);
}

Rect TextLayout::extent() const {
    return scale().map(fromQt(extent_));
}

double TextLayout::lineHeight() const {
    return lineCount() > 0 ? layout_.lineAt(0).height() * scale().d : style_.size;
}

Rect TextLayout::caret(int position) const {
    const QTextLine line = layout_.lineForTextPosition(position);
    if (!line.isValid())
        return {extent().x, 0, 0, lineHeight()};
    return scale().map(Rect{line.cursorToX(position), line.y(), 0, line.height()});
}

std::vector<Rect> TextLayout::span(int from, int to) const {
    std::vector<Rect> boxes;
    for (int i = 0; i < lineCount(); ++i) {
        const QTextLine line = layout_.lineAt(i);
        const int first = std::max(from, line.textStart());
        const int last = std::min(to, line.textStart() + line.textLength());
        if (first >= last)
            continue;
        const double left = line.cursorToX(first);
        const double width = line.cursorToX(last) - left;
        boxes.push_back(scale().map(Rect{left, line.y(), width, line.height()}));
    }
    return boxes;
}

int TextLayout::positionAt(Point point) const {
    for (int i = 0; i < lineCount(); ++i) {
        const QTextLine line = layout_.lineAt(i);
        if (point.y / scale().d < line.y() + line.height() || i == lineCount() - 1) {
            const double x = point.x / scale().a;
            const int position = line.xToCursor(x);
            // On an emoji of several signs Qt mostly finds the place behind the next letter.
            int before = position;
            do
                before = layout_.previousCursorPosition(before);
            while (before > line.textStart() && layout_.text()[before - 1] == JOINER);
            const bool tooFar = std::abs(line.cursorToX(before) - x) < line.cursorToX(position) - x;
            return tooFar && before >= line.textStart() ? before : position;
        }
    }
    return 0;
}

void TextLayout::draw(QPainter& painter) const {
    painter.save();
    painter.scale(scale().a, scale().d);
    painter.setPen(toQt(style_.color, 1));
    layout_.draw(&painter, {});
    painter.restore();
}

} // namespace kelmora
