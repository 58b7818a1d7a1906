#pragma once

#include "platform/display/Leaf.h"
#include "platform/display/TextStyle.h"

namespace kelmora {

class TextLayout;

/// Plain text in a box that starts at the object's origin. A label that does not fit shrinks; an input scrolls.
class TextField : public Leaf {
public:
    explicit TextField(Size box = {100, 32}, TextStyle style = {}, std::string text = {});
    ~TextField() override;

    const std::string& text() const { return text_; }
    virtual void setText(std::string text);
    void setText(int number) { setText(std::to_string(number)); }
    void setRuns(std::vector<TextRun> runs);

    const TextStyle& style() const { return style_; }
    void setStyle(const TextStyle& style);
    void setColor(Color color);
    void setFontSize(double size);
    void setAlign(Align align);
    void setWrap(bool wrap);

    /// Icons are not words: translation leaves them alone.
    bool isIcon() const { return style_.icon; }

    Size box() const { return box_; }
    void setBox(Size box);
    void setWidth(double width) override { setBox({width / scaleX(), box_.height}); }
    void setHeight(double height) override { setBox({box_.width, height / scaleY()}); }

    /// The text never shrinks; the bounds follow it instead: downwards when it wraps, else sideways from its alignment.
    void setAutoSize(bool autoSize);

    /// The text as laid out, after any shrinking.
    double textWidth() const;
    double textHeight() const;
    int numLines() const;

    /// 1 when the text fits as styled; less when it had to shrink.
    double shrinkFactor() const;

    Rect localBounds() const override;

    // Input

    bool editable() const { return editable_; }
    void setEditable(bool editable);
    bool password() const { return password_; }
    void setPassword(bool masked);

    /// Shown, faintly, while the field is empty. It is a label, and needs translating like one.
    const std::string& hint() const { return hint_; }
    void setHint(std::string hint);

    /// 0 is no limit. Like the allowed characters, it binds the user and not setText().
    void setMaxChars(int limit) { maxChars_ = limit; }

    /// The inside of a regular-expression character class, such as "a-zA-Z0-9_" or "^ ". Empty allows all.
    void setAllowedCharacters(std::string characters) { allowed_ = std::move(characters); }

    bool hasFocus() const;
    void focus();
    void selectAll();

    /// Typing replaces the range. Indices are in UTF-16 units; the caret stands at the active one.
    void selectRange(int anchorIndex, int activeIndex);
    int selectionAnchorIndex() const;
    int selectionActiveIndex() const;

    /// Empty in a password.
    std::string selectedText() const;

    /// Whether an input method has unfinished text at the caret.
    bool composing() const { return !preedit_.empty(); }

    Signal<> changed;   ///< by the user
    Signal<> submitted; ///< Enter
    Signal<> focusIn;
    Signal<> focusOut;

private:
    friend class Stage;

    void draw(QPainter& painter) const override;
    Rect inkBounds() const override;
    bool wantsTouches() const override { return editable_ || Leaf::wantsTouches(); }

    const TextLayout& layout() const;
    void relayout();
    template <class T>
    void restyle(T TextStyle::*property, T value);

    /// Where the laid-out text starts, in the field's coordinates.
    Point textOrigin() const;

    /// The text with the pre-edit in it, and the caret's place there.
    std::string shownText() const;
    int shownCursor() const;

    void placeCursor(Point local);
    void onWheel(PointerEvent& event);
    /// The place above or below the caret.
    int onNextLine(bool down) const;
    std::string accepted(std::string_view typed) const;
    void type(std::string_view typed);
    void compose(const Composition& step);
    void setPreedit(std::string preedit, int cursor = 0);
    void pressKey(Key key);
    void replace(int from, int count, std::string_view inserted);

    Size box_;
    TextStyle style_;
    std::string text_;
    std::vector<TextRun> runs_;
    std::string hint_;
    std::string allowed_;
    int maxChars_ = 0;
    int cursor_ = 0;            ///< in UTF-16 units
    std::optional<int> anchor_; ///< the other end of the selection, while there is one
    std::string preedit_;
    int preeditCursor_ = 0;
    bool autoSize_ = false;
    bool editable_ = false;
    bool password_ = false;
    mutable std::unique_ptr<TextLayout> layout_;
    /// How far a text that is longer than the box has moved while it is typed in.
    mutable Point scrolledBy_;
    bool wheeled_ = false; ///< the caret may be out of sight until it moves
};

} // namespace kelmora
