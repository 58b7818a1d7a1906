/*
 * Keeps a text with its cursor, selection and pre-edit, lays it out when needed and draws it.
 * Changes to text, style or box end in relayout(), which drops the cached layout; layout() builds
 * it anew when a size, position or drawing is next asked for. Typed and composed text is filtered
 * by accepted() and goes, like deletions, through replace(), which applies the selection and the
 * length limit and emits `changed`. Indices count UTF-16 units, though `text_` is UTF-8.
 * textOrigin() places the layout in the field and settles the scroll offset as it does so.
 */
#include "platform/display/TextField.h"

#include "platform/display/Proportions.h"
#include "platform/display/QtGeometry.h"
#include "platform/display/Stage.h"
#include "platform/display/TextLayout.h"

#include <QPainter>
#include <QRegularExpression>
#include <QTextBoundaryFinder>

namespace kelmora {
namespace {

constexpr double CARET_WIDTH = 2;
constexpr double HINT_OPACITY = 0.6;
constexpr Color SELECTION_COLOR = 0xF4B731;

// Counts as QString does: an "é" of two UTF-8 bytes is 1, an emoji outside the basic plane is 2.
int utf16Length(const std::string& text) {
    return static_cast<int>(QString::fromStdString(text).size());
}

/// Behind some scripts Qt 6.4 also finds a place for the caret within an emoji's one character.
bool splitsCharacter(const QString& text, qsizetype place) {
    return place >= 0 && place < text.size() && text[place].isLowSurrogate();
}

/// The next place for the caret: never inside a flag, a family or a letter with its accent.
int nextPlace(const QString& text, int from, bool back) {
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    finder.setPosition(from);
    qsizetype place = 0;
    do
        place = back ? finder.toPreviousBoundary() : finder.toNextBoundary();
    while (splitsCharacter(text, place));
    // The finder answers -1 beyond either end; the caret then stays, and Backspace at the start
    // finds nothing to delete.
    return place < 0 ? from : static_cast<int>(place);
}

/// The text moves no further than the caret needs, and leaves no empty room behind its end.
double scrolledTo(double offset, double caretStart, double caretEnd, double textEnd, double room) {
    // With a room of 100, a text end of 202 and a caret from 150 to 152, an offset of 0 becomes
    // 52. If the caret then goes back to 30, the offset becomes 30. The outer max comes last, so
    // the caret's end wins over the other limits.
    return std::max(std::min({offset, std::max(textEnd - room, 0.0), std::max(caretStart, 0.0)}), caretEnd - room);
}

} // namespace

TextField::TextField(Size box, TextStyle style, std::string text) : box_(box), style_(style), text_(std::move(text)) {}

TextField::~TextField() = default;

void TextField::setText(std::string text) {
    if (text == text_ && runs_.empty())
        return;
    text_ = std::move(text);
    runs_.clear();
    // Stands for the end of the text, whatever its length; selectionActiveIndex() cuts it down.
    // Code that reads `cursor_` directly relies on an anchor being set, since selectRange() sets
    // both to real places.
    cursor_ = std::numeric_limits<int>::max();
    anchor_.reset();
    preedit_.clear();
    relayout();
}

void TextField::setRuns(std::vector<TextRun> runs) {
    std::string joined;
    for (const TextRun& run : runs)
        joined += run.text;
    // setText() clears the runs, so they are stored after it. The joined text is what cursor and
    // selection count in.
    setText(std::move(joined));
    runs_ = std::move(runs);
    relayout();
}

void TextField::setStyle(const TextStyle& style) {
    if (style_ == style)
        return;
    style_ = style;
    relayout();
}

template <class T>
void TextField::restyle(T TextStyle::*property, T value) {
    // Going through setStyle() means that setting the same value again costs no layout.
    TextStyle style = style_;
    style.*property = value;
    setStyle(style);
}

void TextField::setColor(Color color) {
    restyle(&TextStyle::color, color);
}
void TextField::setFontSize(double size) {
    restyle(&TextStyle::size, size);
}
void TextField::setAlign(Align align) {
    restyle(&TextStyle::align, align);
}
void TextField::setWrap(bool wrap) {
    restyle(&TextStyle::wrap, wrap);
}

void TextField::setBox(Size box) {
    // The sum is not finite if either side is infinite or not a number, so one test covers both.
    if (box_ == box || !std::isfinite(box.width + box.height))
        return;
    box_ = box;
    relayout();
}

void TextField::setAutoSize(bool autoSize) {
    autoSize_ = autoSize;
    relayout();
}

void TextField::setEditable(bool editable) {
    // Done first, so that the field gives up its selection and pre-edit through setFocus() before
    // it stops being editable.
    if (!editable && hasFocus())
        Stage::getInstance().setFocus(nullptr);
    editable_ = editable;
    if (editable)
        on(Pointer::Wheel, own(&TextField::onWheel));
    else
        off(Pointer::Wheel, *this);
    relayout();
}

void TextField::setPassword(bool masked) {
    password_ = masked;
    relayout();
}

void TextField::setHint(std::string hint) {
    hint_ = std::move(hint);
    relayout();
}

// Builds nothing yet, so several setters in a row cost one layout. The view also goes back to
// following the caret after a wheel has moved it away.
void TextField::relayout() {
    layout_.reset();
    wheeled_ = false;
    contentChanged();
}

const TextLayout& TextField::layout() const {
    // The box stretches with the screen and the letters do not. Pictures are kept by scale, so they follow by
    // themselves.
    const Size letterScale = isIcon() ? Size{1, 1} : evenScale(*this); // an icon is rigid as a whole
    if (layout_ && layout_->letterScale() == letterScale)
        return *layout_;
    const std::string shown = shownText();
    // A pre-edit counts as shown text, so the hint goes as soon as composing starts.
    const bool hinting = shown.empty() && !hint_.empty();
    std::vector<TextRun> plain{{hinting ? hint_ : shown}};
    // One bullet for each UTF-16 unit, not for each visible character, so that caret indices fit
    // the masked text too.
    if (password_ && !hinting)
        plain[0].text = QString(utf16Length(shown), QChar(0x2022)).toStdString();
    // Text that is read, and a hint, shrink to fit the box's height. Text being edited keeps its
    // size and scrolls instead.
    const bool shrinks = !autoSize_ && (!editable_ || hinting);
    layout_ = std::make_unique<TextLayout>(runs_.empty() || password_ ? plain : runs_, style_, box_.width,
                                           shrinks ? std::optional(box_.height) : std::nullopt, letterScale);
    return *layout_;
}

// An empty field may have its hint laid out, and that must not count as the text's size.
double TextField::textWidth() const {
    return text_.empty() ? 0 : layout().extent().width;
}
double TextField::textHeight() const {
    return text_.empty() ? 0 : layout().extent().height;
}
int TextField::numLines() const {
    return text_.empty() ? 1 : layout().lineCount();
}
double TextField::shrinkFactor() const {
    return layout().shrinkFactor();
}

Rect TextField::localBounds() const {
    if (!autoSize_)
        return {0, 0, box_.width, box_.height};
    const Rect text = layout().extent();
    return style_.wrap ? Rect{0, 0, box_.width, text.height} : text.moved(textOrigin());
}

// The pre-edit is spliced in at the cursor for display and is not part of `text_` until it is
// committed.
std::string TextField::shownText() const {
    if (!composing())
        return text_;
    return QString::fromStdString(text_).insert(selectionActiveIndex(), QString::fromStdString(preedit_)).toStdString();
}

int TextField::shownCursor() const {
    return selectionActiveIndex() + (composing() ? preeditCursor_ : 0);
}

Point TextField::textOrigin() const {
    if (autoSize_ && style_.wrap)
        return {};
    const TextLayout& lines = layout();
    const Rect text = lines.extent();
    // Negative when the text is higher than the box. With a box of 100 and a text of 60 it is 40,
    // so centred text starts at 20 and text aligned to the end at 40. Wrapped text that overflows
    // by more than half a line starts at the top instead, so that its beginning stays visible.
    const double spare = box_.height - text.height;
    const bool fromTop = style_.verticalAlign == Align::Start || (spare < -lines.lineHeight() / 2 && style_.wrap);
    Point origin{0, fromTop ? 0 : style_.verticalAlign == Align::Center ? spare / 2 : spare};
    if (autoSize_)
        return origin;
    // What is still too long shows its beginning, or while it is typed in, its caret.
    origin.x = std::max(-text.x, 0.0);
    // Without focus the offset is forgotten, and the text shows its beginning again.
    if (!editable_ || !hasFocus()) {
        scrolledBy_ = {};
        return origin;
    }
    const Rect caret = lines.caret(shownCursor()).moved(origin);
    const Rect whole = text.moved(origin);
    scrolledBy_.x = scrolledTo(scrolledBy_.x, caret.x, caret.x + CARET_WIDTH, whole.right() + CARET_WIDTH, box_.width);
    // After the wheel the caret may lie out of view, so the offset is just kept within the text.
    // Otherwise it follows the caret.
    if (style_.wrap && wheeled_)
        scrolledBy_.y = std::clamp(scrolledBy_.y, 0.0, std::max(whole.bottom() - box_.height, 0.0));
    else if (style_.wrap)
        scrolledBy_.y = scrolledTo(scrolledBy_.y, caret.y, caret.bottom(), whole.bottom(), box_.height);
    return origin - scrolledBy_;
}

// An empty field with focus still has a caret to paint, hence the test for focus.
Rect TextField::inkBounds() const {
    if (text_.empty() && hint_.empty() && !hasFocus())
        return {};
    // Accents and italics reach a little beyond the lines.
    const TextLayout& lines = layout();
    const Rect ink = lines.extent().moved(textOrigin()).grown(style_.size / 5);
    if (autoSize_)
        return ink;
    // Wrapped text in an editable field scrolls, so its lines are cut at the box's top and bottom.
    // Other text may reach half a line beyond them.
    const double overhang = editable_ && style_.wrap ? 0 : lines.lineHeight() / 2;
    const double side = editable_ ? 1 : style_.size / 8;
    return ink.intersected({-side, -overhang, box_.width + 2 * side, box_.height + 2 * overhang});
}

void TextField::draw(QPainter& painter) const {
    const bool focused = hasFocus();
    // From here on the painter works in the layout's coordinates, as do the caret and the spans.
    painter.translate(toQt(textOrigin()));
    if (focused && anchor_)
        for (const Rect& line : layout().span(std::min(*anchor_, shownCursor()), std::max(*anchor_, shownCursor())))
            painter.fillRect(toQt(line), toQt(SELECTION_COLOR, 0.5));
    if (focused) {
        const Rect caret = layout().caret(shownCursor());
        painter.fillRect(QRectF(caret.x, caret.y + 2, CARET_WIDTH, caret.height - 4), toQt(style_.color, 1));
    }
    // While composing, the layout holds the pre-edit and not the hint, so it is drawn at full
    // strength even if `text_` is empty. The fading for a hint is set after the caret is filled,
    // which keeps the caret solid.
    if (composing())
        for (const Rect& line : layout().span(selectionActiveIndex(), selectionActiveIndex() + utf16Length(preedit_)))
            painter.fillRect(QRectF(line.x, line.bottom() - 2 * CARET_WIDTH, line.width, CARET_WIDTH),
                             toQt(style_.color, HINT_OPACITY));
    else if (text_.empty())
        painter.setOpacity(HINT_OPACITY);
    layout().draw(painter);
}

bool TextField::hasFocus() const {
    return Stage::getInstance().focus() == this;
}

void TextField::focus() {
    Stage::getInstance().setFocus(this);
}

void TextField::selectAll() {
    selectRange(0, utf16Length(text_));
}

void TextField::selectRange(int anchorIndex, int activeIndex) {
    // The pre-edit goes first, as the indices refer to `text_` alone.
    setPreedit({});
    const QString text = QString::fromStdString(text_);
    const auto placeAt = [&text](int index) {
        const int place = std::clamp(index, 0, static_cast<int>(text.size()));
        // An index between the two halves of a surrogate pair steps back to before the character.
        return splitsCharacter(text, place) ? place - 1 : place;
    };
    cursor_ = placeAt(activeIndex);
    anchor_ = placeAt(anchorIndex);
    // No anchor means no selection; an empty range is not kept as one.
    if (anchor_ == cursor_)
        anchor_.reset();
    wheeled_ = false;
    contentChanged();
}

int TextField::selectionAnchorIndex() const {
    return anchor_.value_or(selectionActiveIndex());
}

int TextField::selectionActiveIndex() const {
    return std::min(cursor_, utf16Length(text_));
}

std::string TextField::selectedText() const {
    // The text behind a mask is not handed out.
    if (!anchor_ || password_)
        return {};
    return QString::fromStdString(text_).mid(std::min(*anchor_, cursor_), std::abs(*anchor_ - cursor_)).toStdString();
}

void TextField::placeCursor(Point local) {
    // Otherwise the position found would count the pre-edit's letters as well, and be wrong for
    // `text_`.
    setPreedit({});
    const int position = layout().positionAt(local - textOrigin());
    selectRange(position, position);
}

void TextField::onWheel(PointerEvent& event) {
    if (!style_.wrap || !hasFocus())
        return;
    const double before = textOrigin().y;
    scrolledBy_.y -= event.delta.y;
    wheeled_ = true;
    // textOrigin() has just clamped the new offset. If nothing moved, as at the end of the text,
    // the event travels on for others to use.
    if (textOrigin().y == before)
        return;
    event.stopPropagation();
    contentChanged();
}

int TextField::onNextLine(bool down) const {
    const Rect caret = layout().caret(shownCursor());
    // Probes one unit beyond the caret's line, at the caret's own x.
    return layout().positionAt({caret.x, down ? caret.bottom() + 1 : caret.y - 1});
}

void TextField::replace(int from, int count, std::string_view inserted) {
    QString text = QString::fromStdString(text_);
    // A selection overrides the range asked for: Backspace with 2 to 5 selected removes those
    // three units and not the character before the cursor.
    if (anchor_) {
        from = std::min(*anchor_, cursor_);
        count = std::abs(*anchor_ - cursor_);
    }
    QString addition = QString::fromUtf8(inserted.data(), std::ssize(inserted));
    // The replaced part makes room: with a limit of 10, a text of 9 and 2 units replaced, 3 may
    // come in. A limit of 0 means none.
    const int room = std::max(maxChars_ - static_cast<int>(text.size() - count), 0);
    // Cuts at the last character boundary within the room. An emoji of two units with room for 1
    // is left out whole: going back from 2 leads to 0.
    if (maxChars_ > 0 && addition.size() > room)
        addition.truncate(nextPlace(addition, room + 1, true));
    if (count == 0 && addition.isEmpty())
        return;
    setText(text.replace(from, count, addition).toStdString());
    // setText() has put the cursor at the end, so it is moved to just behind what came in.
    // `changed` comes last, when listeners find text and cursor settled.
    const int caret = from + static_cast<int>(addition.size());
    selectRange(caret, caret);
    changed.emit();
}

std::string TextField::accepted(std::string_view typed) const {
    QString text;
    bool apart = false; // by a break or a tab
    for (const QChar letter : QString::fromUtf8(typed.data(), std::ssize(typed))) {
        // Control characters are dropped, but a break or tab between two words leaves one space:
        // "a", break, tab, "b" becomes "a b". At either end it leaves nothing.
        if (letter.category() == QChar::Other_Control) {
            apart = apart || letter.isSpace();
            continue;
        }
        if (std::exchange(apart, false) && !text.isEmpty() && !text.back().isSpace() && !letter.isSpace())
            text += ' ';
        text += letter;
    }
    if (!allowed_.empty()) {
        // `allowed_` is the inside of a character class, and the refused set is its opposite:
        // "0-9" removes what matches [^0-9], and "^a" removes what matches [a].
        const QString refused =
            allowed_[0] == '^' ? QString::fromStdString(allowed_.substr(1)) : '^' + QString::fromStdString(allowed_);
        text.remove(QRegularExpression('[' + refused + ']'));
    }
    return text.toStdString();
}

void TextField::type(std::string_view typed) {
    // Input that is refused entirely leaves the selection as it was.
    if (const std::string text = accepted(typed); !text.empty())
        replace(selectionActiveIndex(), 0, text);
}

void TextField::compose(const Composition& step) {
    setPreedit({});
    const std::string committed = accepted(step.committed);
    const bool refused = committed.empty() && !step.committed.empty();
    if (!refused && (step.replacedFrom != 0 || step.replacedCount > 0)) {
        // The start is relative to the cursor: at 5, a start of -3 with a count of 3 selects 2 to
        // 5, which replace() then overwrites.
        const int from = selectionActiveIndex() + step.replacedFrom;
        selectRange(from, from + step.replacedCount);
    }
    // An empty step only takes the pre-edit back; any other types over the selection.
    if (!refused && (!committed.empty() || !step.preedit.empty() || step.replacedCount > 0))
        replace(selectionActiveIndex(), 0, committed);
    // Listeners to `changed` may have moved the focus or selected something, and then the pre-edit
    // has no place here.
    if (hasFocus() && !anchor_)
        setPreedit(step.preedit, step.preeditCursor);
}

// Callers clear the pre-edit as a matter of course, so clearing nothing returns before it costs a
// layout. The cursor counts within the pre-edit.
void TextField::setPreedit(std::string preedit, int cursor) {
    if (preedit.empty() && !composing())
        return;
    preedit_ = std::move(preedit);
    preeditCursor_ = std::clamp(cursor, 0, utf16Length(preedit_));
    relayout();
}

void TextField::pressKey(Key key) {
    const QString text = QString::fromStdString(text_);
    const int length = static_cast<int>(text.size());
    const int at = selectionActiveIndex();
    const int anchor = selectionAnchorIndex();
    // These step over whole characters, so Backspace and Delete take a flag or a family in one go.
    const int before = nextPlace(text, at, true);
    const int behind = nextPlace(text, at, false);
    const auto moveTo = [this](int position) { selectRange(position, position); };
    switch (key) {
    case Key::Enter: return submitted.emit();
    case Key::Backspace: return replace(before, at - before, {});
    case Key::Delete: return replace(at, behind - at, {});
    // With 2 to 5 selected, Left goes to 2 and Right to 5, whichever end is the active one.
    case Key::Left: return moveTo(anchor_ ? std::min(anchor, at) : before);
    case Key::Right: return moveTo(anchor_ ? std::max(anchor, at) : behind);
    case Key::Up: return moveTo(onNextLine(false));
    case Key::Down: return moveTo(onNextLine(true));
    case Key::Home: return moveTo(0);
    case Key::End: return moveTo(length);
    // The selecting keys keep the anchor and move the active end; coming back to the anchor ends
    // the selection.
    case Key::SelectLeft: return selectRange(anchor, before);
    case Key::SelectRight: return selectRange(anchor, behind);
    case Key::SelectUp: return selectRange(anchor, onNextLine(false));
    case Key::SelectDown: return selectRange(anchor, onNextLine(true));
    case Key::SelectHome: return selectRange(anchor, 0);
    case Key::SelectEnd: return selectRange(anchor, length);
    case Key::SelectAll: return selectAll();
    default: return;
    }
}

} // namespace kelmora
