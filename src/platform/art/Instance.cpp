/*
 * Keeps a clip's children in step with the frame its symbol is on. attach() gives the clip its
 * Instance and shows frame 1; every later change of frame goes through show(), which has
 * showChildren() remove, build and reorder objects before the frame's action runs. drawn_ has a
 * slot per object identity, so an object lives on across frames that share it and only the
 * differences between two placements are applied. A Stretch passes from parent to child through
 * setStretch() and layOut().
 */
#include "platform/art/Instance.h"

#include "platform/art/Drawing.h"
#include "platform/art/SymbolClass.h"
#include "platform/core/Ascii.h"
#include "platform/display/Stage.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora::art {
namespace {

/// Deeper than this, a symbol is taken to contain itself.
constexpr int MAX_NESTING = 32;
// How many attach() calls are under way. Showing a frame attaches the groups in it, so the calls
// nest as the symbols do.
int nesting = 0;

template <class T>
const T* contentOf(const Placement* placement) {
    return placement ? std::get_if<T>(&placement->content) : nullptr;
}

bool isUpright(const Matrix& m) {
    return m.b == 0 && m.c == 0 && m.a > 0 && m.d > 0;
}

} // namespace

void Instance::attach(Clip& clip, const Symbol& symbol) {
    if (nesting > MAX_NESTING)
        throw std::runtime_error("Broken art: " + symbol.name + " contains itself");
    ++nesting;
    // A shared_ptr runs its deleter even for a null pointer, so the count goes down again on every
    // way out, a throw included.
    const std::shared_ptr<void> leave(nullptr, [](void*) { --nesting; });

    clip.art_ = std::make_unique<Instance>(clip, symbol);
    if (symbol.mask)
        clip.setMask(*symbol.mask, symbol.maskRadius);
    clip.setGlow(symbol.glow);
    clip.art_->setPlaying(symbol.play != Symbol::Play::Stopped);
    // frame_ is still 0 here, so frame 1 counts as a change and the children are built.
    clip.art_->show(1);
}

std::optional<Point> Instance::rigidPivot(const Clip& clip) {
    if (!clip.art_)
        return std::nullopt;
    const Reference* placed = clip.art_->placedBy_;
    // The placement's own pivot wins over the symbol's. A group is placed without a Reference, so
    // for it only the symbol counts.
    return placed && placed->rigidAbout ? placed->rigidAbout : clip.art_->symbol_.rigidAbout;
}

bool Instance::drawsTextOf(const TextField& field) {
    const Instance* art = field.parent() ? field.parent()->art_.get() : nullptr;
    if (!art)
        return false;
    const auto drawn = std::ranges::find(art->drawn_, &field, [](const Drawn& part) { return part.object.get(); });
    if (drawn == art->drawn_.end())
        return false;
    // With "OK" in the art and a placement that sets the label to "Buy", a field that shows "Buy"
    // gives true and one that shows "OK" gives false.
    const bool renamed = art->placedBy_ && art->placedBy_->label && &field == art->clip_.find<TextField>("label");
    return field.text() == (renamed ? *art->placedBy_->label : contentOf<TextSpec>(drawn->placement)->text);
}

// An identity is the index of a placement, so this many slots are enough. A slot whose number no
// placement carries stays empty.
Instance::Instance(Clip& clip, const Symbol& symbol) : clip_(clip), symbol_(symbol), drawn_(symbol.placements.size()) {}

void Instance::show(int frame) {
    frame = std::clamp(frame, 1, symbol_.totalFrames);
    if (frame == frame_)
        return;
    frame_ = frame;
    // A setUp() hook or an action may let go of the clip, which owns this Instance.
    const auto keepAlive = clip_.retain();
    showChildren();
    if (const auto action = actions_.find(frame); action != actions_.end())
        action->second.emit();
}

void Instance::showChildren() {
    std::vector<const Placement*> wanted(drawn_.size());
    for (const Placement& placement : symbol_.placements)
        if (placement.frames.contains(frame_))
            wanted[placement.identity] = &placement;
    // Old objects go first, so that depths are counted among those that stay. The slot is emptied
    // before the object leaves, and a new object is built when its frame comes round again.
    for (std::size_t i = 0; i < drawn_.size(); ++i)
        if (drawn_[i].object && !wanted[i])
            std::exchange(drawn_[i], {}).object->removeFromParent();

    const DisplayObject* below = nullptr;
    for (const Placement& placement : symbol_.placements) {
        if (wanted[placement.identity] != &placement)
            continue;
        Drawn& drawn = drawn_[placement.identity];
        const Placement* before = std::exchange(drawn.placement, &placement);
        const auto object = drawn.object ? drawn.object : (drawn.object = construct(placement));
        const auto depth = [&] { return below ? clip_.childIndex(*below) + 1 : 0; };
        if (!before) {
            apply(*object, placement, nullptr);
            // A text that appears only on this frame was not there when the placement was applied,
            // so the overrides are written over it now.
            if (placedBy_ && contentOf<TextSpec>(&placement))
                overrideFields(*placedBy_, nullptr);
            clip_.insert(object, depth());
            object->setUp();
        } else if (before != &placement && object->parent() == &clip_) {
            apply(*object, placement, before);
            // An object that lies lower leaves a gap when it is taken out, so its target drops by
            // one. With `below` at 4, an object at 2 goes to 4 and one at 7 goes to 5.
            clip_.setChildIndex(*object, depth() - (clip_.childIndex(*object) < depth() ? 1 : 0));
            // It may have been given another label, which needs translating like a new one.
            if (object->onStage())
                Stage::getInstance().objectAdded.emit(*object);
        }
        // setUp() may have taken it out again, or the code may have moved it elsewhere; then it
        // has no depth here to count from.
        if (object->parent() == &clip_)
            below = object.get();
    }
}

std::shared_ptr<DisplayObject> Instance::construct(const Placement& placement) {
    if (const auto* drawing = contentOf<std::shared_ptr<const Drawing>>(&placement))
        return std::make_shared<Shape>(*drawing);
    if (const auto* reference = contentOf<Reference>(&placement))
        return constructSymbol(reference->symbol);
    if (contentOf<TextSpec>(&placement))
        return std::make_shared<TextField>();
    // A group's symbol belongs to the placement, so it lives as long as the symbol round it.
    auto group = std::make_shared<Clip>();
    attach(*group, *std::get<std::shared_ptr<const Symbol>>(placement.content));
    return group;
}

void Instance::apply(DisplayObject& object, const Placement& placement, const Placement* before) {
    // Only what the two frames draw differently is set, so the code's own changes survive.
    static const Placement untouched;
    // If alpha is 1 on both frames and the code has set 0.5, the 0.5 stays; a new frame with 0.3
    // replaces it.
    const Placement& old = before ? *before : untouched;
    if (placement.alpha != old.alpha)
        object.setAlpha(placement.alpha);
    if (placement.visible != old.visible)
        object.setVisible(placement.visible);
    if (placement.touchable != old.touchable)
        object.setTouchable(placement.touchable);
    if (placement.tint != old.tint)
        object.setTint(placement.tint.color, placement.tint.amount);
    if (placement.glow != old.glow)
        object.setGlow(placement.glow);
    object.setName(placement.name);
    Clip::assignRole(object, placement.marker         ? Clip::Role::Marker
                             : placement.name.empty() ? Clip::Role::Decoration
                                                      : Clip::Role::Named);

    // The casts hold because construct() chose the type by the same content, and one identity
    // joins only texts, or references to one symbol.
    if (const auto* spec = contentOf<TextSpec>(&placement))
        applyText(static_cast<TextField&>(object), *spec, contentOf<TextSpec>(before));
    else if (const auto* reference = contentOf<Reference>(&placement))
        applyReference(static_cast<Clip&>(object), *reference, contentOf<Reference>(before));
    layOut(object, placement);
}

void Instance::applyText(TextField& field, const TextSpec& spec, const TextSpec* before) {
    if (!before || spec.style != before->style)
        field.setStyle(spec.style);
    if (!before || spec.text != before->text)
        field.setText(spec.text);
    if (!before || spec.hint != before->hint)
        field.setHint(spec.hint);
    if (!before || spec.editable != before->editable || spec.password != before->password) {
        field.setEditable(spec.editable);
        field.setPassword(spec.password);
        field.setMaxChars(spec.maxChars);
    }
}

void Instance::applyReference(Clip& clip, const Reference& reference, const Reference* before) {
    if (!clip.art_)
        return;
    // Set before the jump to a frame, since text fields that first appear there take their
    // overrides from it.
    clip.art_->placedBy_ = &reference;
    if (reference.frame && (!before || reference.frame != before->frame)) {
        if (clip.hasLabel(*reference.frame))
            clip.gotoAndStop(*reference.frame);
        else
            clip.gotoAndStop(std::atoi(reference.frame->c_str()));
    }
    clip.art_->overrideFields(reference, before);
}

void Instance::overrideFields(const Reference& reference, const Reference* before) {
    auto* label = clip_.find<TextField>("label");
    auto* icon = clip_.find<TextField>("icon");
    if (label && reference.label && (!before || reference.label != before->label))
        label->setText(*reference.label);
    if (icon && reference.icon && (!before || reference.icon != before->icon))
        icon->setText(*reference.icon);
    if (label && reference.fontSize)
        label->setFontSize(*reference.fontSize);
    for (TextField* field : {label, icon})
        if (field && reference.color)
            field->setColor(*reference.color);
}

void Instance::layOut(DisplayObject& object, const Placement& placement) const {
    Matrix matrix = placement.matrix;
    // A drawing has its transforms inside its shapes and is placed without a matrix, so it takes
    // the stretch unchanged.
    if (contentOf<std::shared_ptr<const Drawing>>(&placement))
        return static_cast<Shape&>(object).setStretch(stretch_);
    if (const auto* reference = contentOf<Reference>(&placement))
        return layOutReference(static_cast<Clip&>(object), *reference, matrix);

    const Point origin{matrix.tx, matrix.ty};
    // Only a child at scale 1 takes on the stretch itself. One that is scaled or turned keeps its
    // shape, and just its origin moves.
    const bool stretches = isUpright(matrix) && matrix.a == 1 && matrix.d == 1;
    const Stretch inner = stretches ? stretch_.seenFrom(origin) : Stretch{};
    if (const auto* spec = contentOf<TextSpec>(&placement))
        static_cast<TextField&>(object).setBox(inner.map(Rect{0, 0, spec->box.width, spec->box.height}).size());
    else
        static_cast<Clip&>(object).art_->setStretch(inner);
    object.setMatrix(Matrix::translation(stretch_.map(origin) - origin) * matrix);
}

void Instance::layOutReference(Clip& placed, const Reference& reference, Matrix matrix) const {
    const Symbol* symbol = placed.art_ ? &placed.art_->symbol_ : nullptr;
    const Size natural = symbol && symbol->size ? *symbol->size : Size{};
    const bool sliced = symbol && symbol->slice;
    // With one side given, a symbol that is scaled keeps its proportions.
    Size size{reference.width.value_or(natural.width), reference.height.value_or(natural.height)};
    if (!sliced && natural.width > 0 && reference.width.has_value() != reference.height.has_value()) {
        // A natural size of 100 by 50 with only a width of 200 gives the factor 2, and so 200 by
        // 100.
        const double factor = reference.width ? size.width / natural.width : size.height / natural.height;
        size = {natural.width * factor, natural.height * factor};
    }

    const Rect drawn = matrix.map(Rect{0, 0, size.width, size.height});
    if (sliced && isUpright(matrix) && !stretch_.plain()) {
        const Rect moved = stretch_.map(drawn);
        // The size is wanted in the symbol's own units: under a matrix that doubles, a moved width
        // of 300 becomes 150.
        size = {moved.width / matrix.a, moved.height / matrix.d};
        matrix = Matrix::translation(moved.topLeft() - drawn.topLeft()) * matrix;
    } else if (!stretch_.plain()) {
        // This one cannot take the stretch, so it keeps its size and follows its centre.
        matrix = Matrix::translation(stretch_.map(drawn.center()) - drawn.center()) * matrix;
    }

    if (sliced)
        placed.art_->stretchTo(size);
    else if (natural.width > 0 && natural.height > 0)
        matrix = matrix * Matrix::scaling(size.width / natural.width, size.height / natural.height);
    placed.setMatrix(matrix);
}

void Instance::stretchTo(Size size) {
    setStretch(Stretch::between(*symbol_.size, *symbol_.slice, size));
}

void Instance::setStretch(const Stretch& stretch) {
    if (stretch_ == stretch)
        return;
    stretch_ = stretch;
    if (symbol_.mask)
        clip_.setMask(stretch_.map(*symbol_.mask), symbol_.maskRadius);
    // An object that the code has moved to another parent is no longer laid out from here.
    for (const Drawn& drawn : drawn_)
        if (drawn.object && drawn.object->parent() == &clip_)
            layOut(*drawn.object, *drawn.placement);
}

DisplayObject* Instance::findDrawn(std::string_view name) const {
    for (const Drawn& drawn : drawn_)
        if (drawn.object && equalsIgnoringCase(drawn.placement->name, name))
            return drawn.object.get();
    return nullptr;
}

void Instance::setPlaying(bool playing) {
    playing = playing && symbol_.totalFrames > 1;
    // Without this check a second call would add a second listener, and the playhead would move
    // twice per tick.
    if (std::exchange(playing_, playing) == playing)
        return;
    if (playing)
        Scheduler::getInstance().addFrameListener(ticking_.own([this] { advance(); }));
    else
        ticking_.cancelCallbacks();
}

void Instance::advance() {
    const int next = frame_ % symbol_.totalFrames + 1;
    const bool last = next == symbol_.totalFrames && symbol_.play == Symbol::Play::Once;
    // It stops before the frame is shown, so an action on that frame can start it again and have
    // the last word.
    if (last || std::find(symbol_.stops.begin(), symbol_.stops.end(), next) != symbol_.stops.end())
        setPlaying(false);
    show(next);
}

} // namespace kelmora::art
