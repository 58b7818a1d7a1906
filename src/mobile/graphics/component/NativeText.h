#pragma once

#include "platform/display/Clip.h"

#include <map>

namespace kelmora {

class Bitmap;
class Box;

/// The platform's own text view: an input that lies on the stage above everything drawn, whoever asked for it.
class NativeTextView : public TextField {
public:
    enum class Event {
        Change,
        FocusIn,
        FocusOut,
        KeyDown,
        KeyUp,
        SoftKeyboardActivating,
        SoftKeyboardActivate,
        SoftKeyboardDeactivate
    };

    /// Wishes for a soft keyboard; a desktop has none to heed them.
    struct KeyboardHints {
        std::string returnKeyLabel = "default";
        std::string softKeyboardType = "email";
        std::string autoCapitalize = "none";
        std::string locale = "en";
        bool autoCorrect = false;
    };

    void setUp() override;

    Signal<>& signal(Event event) { return signals_[event]; }

    KeyboardHints keyboard;

private:
    std::map<Event, Signal<>> signals_;
};

/// Puts a native text view into the display tree like an ordinary object. The view is disposed when the wrapper leaves
/// the stage and built anew when it returns, with the text, the `Settings` and the last listener of each kind. Place
/// the wrapper in a parent that sits unscaled at the stage's origin.
/// No screen builds one: the chat's input is a text field of its drawn layout.
class NativeText : public Clip {
public:
    using Event = NativeTextView::Event;

    /// What every new view gets back.
    struct Settings {
        std::string returnKeyLabel = "default";
        double fontSize = 20;
        /// The app has one family, in two widths.
        bool condensed = false;
        std::string restrict {};
        int maxChars = 0;
        Color color = 0x000000;
        bool displayAsPassword = false;
    };

    struct Border {
        double thickness = 0;
        Color color = 0xF6F6F6;
        double cornerSize = 0;
    };

    explicit NativeText(int numberOfLines = 1) : numberOfLines_(numberOfLines) {}
    ~NativeText() override;
    void setUp() override;

    const Settings& settings() const { return settings_; }
    void setSettings(const Settings& settings);
    const Border& border() const { return border_; }
    void setBorder(const Border& border);
    /// The present view, for what lasts no longer than it: weight, alignment, editing, selection, keyboard hints.
    /// Null while it is disposed.
    NativeTextView* view() const { return view_.get(); }

    const std::string& text() const { return view_ ? view_->text() : text_; }
    void setText(const std::string& text);
    bool multiline() const { return numberOfLines_ > 1; }

    // These hide their bases, so that the view follows.
    void setVisible(bool visible);
    void setX(double x);
    void setY(double y);

    void setWidth(double width) override;
    /// The height follows from the font.
    void setHeight(double /*height*/) override {}
    Rect localBounds() const override;

    void addEventListener(Event event, Callback<> listener);
    void removeEventListener(Event event, const Callback<>& listener);

    void assignFocus();
    /// Shows a picture of the view in its place, so that drawn things can cover it. A tap on it thaws and focuses.
    void freeze();
    void unfreeze();

private:
    void onAddedToStage();
    void buildView();
    void disposeView();
    void applySettings();
    void render();
    double fontHeight() const;

    int numberOfLines_;
    double width_ = 0;
    Settings settings_;
    Border border_;
    std::string text_;
    std::map<Event, Callback<>> listeners_;
    std::shared_ptr<NativeTextView> view_;
    std::shared_ptr<Box> outline_;
    std::shared_ptr<Bitmap> snapshot_;
};

} // namespace kelmora
