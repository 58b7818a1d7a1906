/*
 * Holds the one root of the display tree, and routes keys and typing to the focused field and
 * damage to the painter. Input goes to the field if there is an editable one, otherwise to the
 * unclaimed signals. Focus is kept as a weak pointer, and setFocus() tells the old field, then the
 * new one, then the stage's listeners. A change calls requestPaint(), which notifies the handler
 * once; takeDamage() then collects the changed areas and arms the request again.
 */
#include "platform/display/Stage.h"

#include "platform/display/Renderer.h"
#include "platform/display/Typing.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

/// Beyond this, one box round them all is cheaper than clipping to each.
constexpr std::size_t MAX_DAMAGE_AREAS = 24;

// Depth first in child order, which is the order that Tab follows. Hidden clips are left out with
// all that they hold.
void collectFields(const Clip& clip, std::vector<TextField*>& fields) {
    for (const auto& child : clip.children()) {
        if (!child->visible())
            continue;
        if (auto* field = dynamic_cast<TextField*>(child.get()); field && field->editable())
            fields.push_back(field);
        else if (const auto* inner = dynamic_cast<const Clip*>(child.get()))
            collectFields(*inner, fields);
    }
}

} // namespace

Stage& Stage::getInstance() {
    // Never destroyed: singletons take their clips off it while the process ends.
    static const auto* instance = new std::shared_ptr<Stage>(new Stage);
    return **instance;
}

Stage::Stage() {
    softKeyboardShown.connect(lifetime().own([this](bool shown) { softKeyboardOpen_ = shown; }));
}

void Stage::setScreen(Size size, double dpi) {
    size_ = size;
    dpi_ = dpi;
    damage({0, 0, size_.width, size_.height});
    requestPaint();
}

void Stage::setOrientation(Orientation wanted) {
    if (wanted == orientation() || size_.width == size_.height)
        return;
    setScreen({size_.height, size_.width}, dpi_);
    // The size has already changed here, but listeners hear of it later, outside the caller's own
    // work.
    post(own([this] { resized.emit(); }));
}

Image Stage::screenshot(double scale) {
    const Image content = snapshot(scale, Rect{0, 0, size_.width, size_.height});
    Image screen(content.width(), content.height(), BACKGROUND, 1);
    screen.draw(content);
    return screen;
}

// The pointer stays stored while the field is hidden, so a field that shows again has the focus
// again.
TextField* Stage::focus() const {
    const auto field = focus_.lock();
    return field && field->showing() ? field.get() : nullptr;
}

void Stage::setFocus(TextField* field) {
    const auto previous = focus_.lock();
    if (previous.get() == field)
        return;
    const auto next = field ? ref(*field) : nullptr;
    // Set before anyone is told, so that focus() already gives the new answer in the handlers
    // below.
    focus_ = next;
    if (previous) {
        previous->anchor_.reset();
        previous->setPreedit({});
        previous->contentChanged();
        previous->focusOut.emit();
    }
    // A `focusOut` handler may have moved the focus elsewhere; then this field never had it and
    // must not announce it.
    if (next && focus_.lock() == next) {
        next->contentChanged();
        next->focusIn.emit();
    }
    focusChanged.emit();
}

void Stage::focusAt(DisplayObject& target, Point position) {
    for (const DisplayObject* object = &target; object; object = object->parent())
        if (object->keepsFocus())
            return;
    auto* field = dynamic_cast<TextField*>(&target);
    if (!field || !field->editable())
        return setFocus(nullptr);
    // Placed before the focus changes: gaining it may scroll the text, and the position refers to
    // the text as the user saw it.
    field->placeCursor(field->globalToLocal(position));
    setFocus(field);
}

void Stage::focusNextField() {
    TextField* current = focus();
    if (!current)
        return;
    // Only among the fields of the same screen or dialog.
    const Clip* top = current->parent();
    // Climbs to the ancestor that lies directly on the stage.
    while (top->parent() && top->parent() != this)
        top = top->parent();
    std::vector<TextField*> fields;
    collectFields(*top, fields);
    // Wraps around: from the last of three fields, 2 + 1 = 3 gives index 0.
    const auto next = std::find(fields.begin(), fields.end(), current) - fields.begin() + 1;
    if (!fields.empty())
        setFocus(fields[next % fields.size()]);
}

// Back and Menu count as unclaimed even while a field has the focus. ref() holds the field while
// it handles the key, as its listeners may remove it.
void Stage::pressKey(Key key) {
    guarded([&] {
        // Asked first: the field may let go of the focus, as when Enter sends its text.
        const bool claimed = focus() && key != Key::Back && key != Key::Menu;
        if (key == Key::Tab)
            focusNextField();
        else if (TextField* field = focus(); field && field->editable())
            ref(*field)->pressKey(key);
        keyPressed.emit(key);
        if (!claimed)
            unclaimedKey().emit(key);
    });
}

void Stage::typeText(std::string_view text) {
    guarded([&] {
        if (TextField* field = focus(); field && field->editable())
            ref(*field)->type(text);
        else
            unclaimedTyping().emit(text);
    });
}

void Stage::compose(const Composition& step) {
    // Without an editable field there is nowhere to show a pre-edit, so just the committed text
    // goes on.
    if (TextField* field = focus(); field && field->editable())
        guarded([&] { ref(*field)->compose(step); });
    else
        typeText(step.committed);
}

void Stage::requestPaint() {
    if (!std::exchange(paintRequested_, true))
        paintRequestHandler_();
}

void Stage::damage(const Rect& area) {
    Rect added = area.intersected({0, 0, size_.width, size_.height});
    if (added.empty())
        return;
    const bool crowded = damage_.size() >= MAX_DAMAGE_AREAS;
    // `added` grows during the pass, so later areas are tested against the enlarged box. When 24
    // areas are already held, the next one merges them all into one.
    std::erase_if(damage_, [&](const Rect& known) {
        const bool merge = crowded || known.intersects(added);
        if (merge)
            added = added.united(known);
        return merge;
    });
    damage_.push_back(added);
}

std::vector<Rect> Stage::takeDamage() {
    // Cleared first, so that a change from here on can ask for another paint.
    paintRequested_ = false;
    Renderer::findDamage(*this);
    return std::exchange(damage_, {});
}

} // namespace kelmora
