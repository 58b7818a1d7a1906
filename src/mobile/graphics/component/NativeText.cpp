/*
 * Puts an editable text view on the stage in the place of a clip. The view is a child of the stage
 * and not of the clip, so position, size and visibility have to be passed on to it by hand. The
 * view can be thrown away and made anew: the clip keeps text, settings and listeners, disposeView
 * saves the text, and buildView sets up a new view from them. While frozen, a picture stands in
 * for the hidden view until focus or a return to the stage brings a new one.
 */
#include "mobile/graphics/component/NativeText.h"

#include "platform/display/Bitmap.h"
#include "platform/display/Box.h"
#include "platform/display/Stage.h"

#include <utility>

namespace kelmora {

void NativeTextView::setUp() {
    const auto relay = [this](Event event) { return own([this, event] { signal(event).emit(); }); };
    changed.connect(relay(Event::Change));
    focusIn.connect(relay(Event::FocusIn));
    focusOut.connect(relay(Event::FocusOut));

    Stage& stage = Stage::getInstance();
    stage.keyPressed.connect(own([this] {
        // The stage signals for whichever view has the focus, so the others must stay silent.
        if (!hasFocus())
            return;
        signal(Event::KeyDown).emit();
        signal(Event::KeyUp).emit();
    }));
    stage.softKeyboardShown.connect(own([this](bool shown) {
        if (!hasFocus())
            return;
        if (shown)
            signal(Event::SoftKeyboardActivating).emit();
        signal(shown ? Event::SoftKeyboardActivate : Event::SoftKeyboardDeactivate).emit();
    }));
}

// The stage holds the view too, so it would stay there after this clip is gone.
NativeText::~NativeText() {
    disposeView();
}

void NativeText::setUp() {
    buildView();
    addedToStage.connect(own(&NativeText::onAddedToStage));
    removedFromStage.connect(own(&NativeText::disposeView));
}

void NativeText::onAddedToStage() {
    unfreeze();
    // Unfreezing a frozen field has already built a view.
    if (!view_)
        buildView();
    render();
}

void NativeText::buildView() {
    view_ = make<NativeTextView>();
    view_->setStyle({.wrap = multiline(), .verticalAlign = Align::Start});
    view_->setEditable(true);
    view_->setText(text_);
    view_->setVisible(visible());
    for (const auto& [event, listener] : listeners_)
        view_->signal(event).connect(listener);
    // Comes after setStyle, since it starts from the style set there and keeps its wrapping and
    // alignment.
    applySettings();
}

void NativeText::disposeView() {
    if (const auto view = std::exchange(view_, nullptr)) {
        text_ = view->text();
        view->removeFromParent();
    }
}

void NativeText::setSettings(const Settings& settings) {
    settings_ = settings;
    if (view_)
        applySettings();
}

void NativeText::applySettings() {
    TextStyle style = view_->style();
    style.size = settings_.fontSize;
    style.condensed = settings_.condensed;
    style.color = settings_.color;
    view_->setStyle(style);
    view_->keyboard.returnKeyLabel = settings_.returnKeyLabel;
    view_->setAllowedCharacters(settings_.restrict);
    view_->setMaxChars(settings_.maxChars);
    view_->setPassword(settings_.displayAsPassword);
    render();
}

void NativeText::setBorder(const Border& border) {
    border_ = border;
    render();
}

void NativeText::setText(const std::string& text) {
    text_ = text;
    if (view_)
        view_->setText(text);
}

void NativeText::setVisible(bool visible) {
    // buildView reads visible(), so the base class is told first.
    Clip::setVisible(visible);
    if (view_)
        view_->setVisible(visible && !snapshot_);
    else if (visible)
        buildView();
}

void NativeText::setX(double x) {
    Clip::setX(x);
    render();
}

void NativeText::setY(double y) {
    Clip::setY(y);
    render();
}

void NativeText::setWidth(double width) {
    width_ = width;
    render();
}

double NativeText::fontHeight() const {
    TextField sample({1000, 1000}, view_ ? view_->style() : TextStyle{.size = settings_.fontSize}, "QQQ");
    return sample.textHeight();
}

Rect NativeText::localBounds() const {
    // Two lines of font height 20 in a border of 3 give 40 + 6 + 4 = 50.
    return {0, 0, width_, fontHeight() * numberOfLines_ + 2 * border_.thickness + 4};
}

void NativeText::render() {
    if (!onStage() || !view_)
        return;
    // With size 20 and font height 24 a line gets 28, the size plus twice the 4 that the font
    // needs beyond it.
    const double line = 2 * fontHeight() - settings_.fontSize;
    view_->setPosition(x() + border_.thickness, y() + border_.thickness);
    view_->setBox({std::round(width_ - 2.5 * border_.thickness), std::round(line * numberOfLines_)});
    Stage::getInstance().addChild(view_);

    if (const auto old = std::exchange(outline_, nullptr))
        old->removeFromParent();
    if (border_.thickness > 0) {
        const Rect area{0, 0, width_ - border_.thickness, localBounds().height};
        outline_ = ref(add<Box>(area.grown(border_.thickness / 2), border_.color, 1, border_.cornerSize));
        outline_->setOutline(border_.thickness);
    }
}

void NativeText::addEventListener(Event event, Callback<> listener) {
    if (view_)
        view_->signal(event).connect(listener);
    // The next buildView connects this one; without a view, keeping it is all that happens.
    listeners_[event] = std::move(listener);
}

void NativeText::removeEventListener(Event event, const Callback<>& listener) {
    if (view_)
        view_->signal(event).disconnect(listener);
    // A later listener may have taken its place, and that one stays.
    if (listeners_[event].sameAs(listener))
        listeners_.erase(event);
}

void NativeText::assignFocus() {
    unfreeze();
    if (view_)
        view_->focus();
}

void NativeText::freeze() {
    if (snapshot_ || !view_)
        return;
    snapshot_ = ref(add<Bitmap>(view_->snapshot()));
    snapshot_->setPosition(border_.thickness, border_.thickness);
    onTap(own(&NativeText::assignFocus));
    view_->hide();
}

void NativeText::unfreeze() {
    if (!snapshot_)
        return;
    off(Pointer::Tap, own(&NativeText::assignFocus));
    std::exchange(snapshot_, nullptr)->removeFromParent();
    // Saves the text for the new view and takes the old one off the stage, where buildView alone
    // would leave it.
    disposeView();
    buildView();
}

} // namespace kelmora
