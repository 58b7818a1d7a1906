/*
 * Keeps an ordered list of shared children, which point back to it with a bare pointer, and steers
 * the frames of an optional art instance. Additions go through insert() and removals through
 * detach(); both finish the links before announce() tells the subtree whether it is on the stage,
 * because listeners may change the tree again. Without an art instance the clip counts as a single
 * frame, and playing or going to a frame number does nothing.
 */
#include "platform/display/Clip.h"

#include "platform/art/Instance.h"
#include "platform/art/Library.h"
#include "platform/art/SymbolClass.h"
#include "platform/core/Ascii.h"
#include "platform/display/Stage.h"

#include <utility>

namespace kelmora {

// Defined here, where art::Instance is complete; the header only declares it, and the unique_ptr
// must be able to delete it.
Clip::Clip() = default;

Clip::Clip(std::string_view symbol) {
    if (const art::Symbol* found = art::Library::getInstance().require(symbol))
        art::Instance::attach(*this, *found);
}

Clip::~Clip() {
    // A child may outlive the clip through another share, and its bare parent pointer would then
    // dangle.
    for (const auto& child : children_)
        child->parent_ = nullptr;
}

const std::string& Clip::symbolName() const {
    static const std::string none;
    return art_ ? art_->symbol().name : none;
}

void Clip::insert(std::shared_ptr<DisplayObject> child, int index) {
    if (!child)
        throw std::invalid_argument(path() + " was given no child to add");
    if (isInside(*child))
        throw std::invalid_argument(child->path() + " cannot be put inside itself");
    if (child->parent_ == this)
        return setChildIndex(*child, index);

    // Read before the old parent lets go. A move between two parents on the stage leaves this
    // equal to the later state, so the child hears neither signal.
    const bool wasOnStage = child->onStage();
    if (child->parent_)
        child->parent_->detach(*child);
    children_.insert(children_.begin() + std::clamp(index, 0, numChildren()), child);
    child->parent_ = this;
    child->invalidate();

    const bool isOnStage = onStage();
    if (isOnStage != wasOnStage)
        announce(*child);
    // A listener told by announce() may already have taken the child elsewhere.
    if (isOnStage && child->parent_ == this)
        Stage::getInstance().objectAdded.emit(*child);
    keepUntilIdle(std::move(child));
}

void Clip::detach(DisplayObject& child) {
    // Must come while the parent link is intact, since invalidate() climbs it to reach the stage.
    // The area last painted is then reported as damaged, because the child can no longer do so.
    child.invalidate();
    if (onStage())
        Stage::getInstance().damage(child.painted_);
    child.painted_ = {};
    child.parent_ = nullptr;
    children_.erase(children_.begin() + childIndex(child));
}

void Clip::removeChild(DisplayObject& child) {
    if (child.parent_ != this)
        return;
    // The list may hold the last share, and detach() erases it while the child is still needed for
    // announce().
    const auto removed = ref(child);
    keepUntilIdle(removed);
    detach(child);
    if (onStage())
        announce(child);
}

void Clip::removeChildren() {
    // Runs over a copy, front to back, since removals and their listeners change the list. A child
    // that a listener has already moved is skipped by the parent check in removeChild().
    for (const auto& child : std::vector(children_.rbegin(), children_.rend()))
        removeChild(*child);
}

void Clip::announce(DisplayObject& object) {
    // Taken first: what a listener adds is announced by its own addition.
    const auto below = object.asClip() ? object.asClip()->children_ : decltype(children_){};
    // Asked anew for each object: an earlier listener may have moved it.
    if (const bool there = object.onStage(); std::exchange(object.toldOnStage_, there) != there)
        (there ? object.addedToStage : object.removedFromStage).emit();
    for (const auto& child : below)
        announce(*child);
}

// Sets both flags each time, so Role::Named clears whatever an earlier role left.
void Clip::assignRole(DisplayObject& child, Role role) {
    child.decoration_ = role == Role::Decoration;
    child.unpainted_ = role == Role::Marker;
}

int Clip::childIndex(const DisplayObject& child) const {
    const auto found =
        std::find_if(children_.begin(), children_.end(), [&](const auto& c) { return c.get() == &child; });
    return found == children_.end() ? -1 : static_cast<int>(found - children_.begin());
}

// The index is that of the final order. With A B C D, moving A to 2 gives B C A D, and moving D to
// 1 gives A D B C; the others keep their order.
void Clip::setChildIndex(DisplayObject& child, int index) {
    const int from = childIndex(child);
    const int to = std::clamp(index, 0, std::max(numChildren() - 1, 0));
    if (from < 0 || from == to)
        return;
    const auto first = children_.begin();
    if (from < to)
        std::rotate(first + from, first + from + 1, first + to + 1);
    else
        std::rotate(first + to, first + from, first + from + 1);
    child.invalidate();
}

// Resolves one name per call: "top.title" finds "top" here and asks it for "title". Current
// children come before drawn ones, and the rearmost wins among equal names. An empty name, as in
// "top.", finds nothing.
DisplayObject* Clip::findObject(std::string_view path) const {
    const auto dot = path.find('.');
    const std::string_view name = path.substr(0, dot);
    if (name.empty())
        return nullptr;
    const auto found = std::find_if(children_.begin(), children_.end(),
                                    [&](const auto& child) { return equalsIgnoringCase(child->name_, name); });
    DisplayObject* object = found != children_.end() ? found->get() : art_ ? art_->findDrawn(name) : nullptr;
    if (!object || dot == path.npos)
        return object;
    return object->asClip() ? object->asClip()->findObject(path.substr(dot + 1)) : nullptr;
}

void Clip::throwMissing(std::string_view name, const std::type_info& type) const {
    throw std::out_of_range(path() + " has no " + className(type) + " \"" + std::string(name) + "\" on frame " +
                            std::to_string(currentFrame()));
}

int Clip::currentFrame() const {
    return art_ ? art_->frame() : 1;
}

int Clip::totalFrames() const {
    return art_ ? art_->symbol().totalFrames : 1;
}

std::string Clip::currentLabel() const {
    return art_ ? art_->symbol().labelAt(art_->frame()) : "";
}

bool Clip::hasLabel(std::string_view label) const {
    return art_ && art_->symbol().frameOf(label);
}

int Clip::frameOf(std::string_view label) const {
    if (!hasLabel(label))
        throw std::out_of_range(path() + " has no frame \"" + std::string(label) + "\"");
    return *art_->symbol().frameOf(label);
}

bool Clip::playing() const {
    return art_ && art_->playing();
}

void Clip::play() {
    if (art_)
        art_->setPlaying(true);
}

void Clip::stop() {
    if (art_)
        art_->setPlaying(false);
}

void Clip::gotoAndStop(int frame) {
    stop();
    if (art_)
        art_->show(frame);
}

void Clip::gotoAndStop(std::string_view label) {
    // The label is resolved first, so an unknown one throws before the playing state changes.
    gotoAndStop(frameOf(label));
}

void Clip::gotoAndPlay(int frame) {
    // Set before the move, so that a stop() called during show() is not undone.
    play();
    if (art_)
        art_->show(frame);
}

void Clip::gotoAndPlay(std::string_view label) {
    gotoAndPlay(frameOf(label));
}

void Clip::onFrame(int frame, Callback<> action) {
    if (art_)
        art_->addAction(frame, std::move(action));
}

void Clip::resize(double width, double height) {
    if (art_ && art_->symbol().slice)
        return art_->stretchTo({width, height});
    // The scale is absolute, not a factor on the present one: a natural 200 by 100 resized to 100
    // by 100 gets 0.5 and 1. Content without width or height gives a quotient that is not finite,
    // which the setter ignores.
    const Size natural = art_ && art_->symbol().size ? *art_->symbol().size : localBounds().size();
    setScale(width / natural.width, height / natural.height);
}

Rect Clip::localBounds() const {
    Rect all;
    for (const auto& child : children_)
        all = all.united(child->bounds());
    return all;
}

std::shared_ptr<Clip> makeClip(std::string_view symbol) {
    auto clip = art::constructSymbol(symbol);
    // Waits until a shared_ptr owns the clip, because set-up hooks may call ref(*this).
    clip->setUp();
    return clip;
}

bool hasSymbol(std::string_view symbol) {
    return art::Library::getInstance().contains(symbol);
}

} // namespace kelmora
