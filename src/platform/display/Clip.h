#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/TextField.h"

#include <string_view>

namespace kelmora {

namespace art {
class Instance;
}

/// A container, empty or built from a symbol of the art (docs/art.md), with that symbol's frames.
///
/// A class backed by a symbol derives from it, `Avatar() : Clip("Avatar") {}`; see art/SymbolClass.h for letting
/// layouts place it.
class Clip : public DisplayObject {
public:
    Clip();

    /// An unknown symbol is logged and gives an empty clip.
    explicit Clip(std::string_view symbol);
    ~Clip() override;

    /// Empty for a plain container.
    const std::string& symbolName() const;

    // Children, back to front

    /// Adds on top. Re-adding raises; a child taken from another parent keeps its local coordinates.
    template <class T>
    T& addChild(const std::shared_ptr<T>& child) {
        return addChildAt(child, numChildren());
    }
    template <class T>
    requires std::is_base_of_v<DisplayObject, T> T& addChild(T& child) { return addChild(ref(child)); }

    /// The index is clamped.
    template <class T>
    T& addChildAt(const std::shared_ptr<T>& child, int index) {
        insert(child, index);
        return *child;
    }

    /// Makes a T and adds it.
    template <class T, class... Args>
    T& add(Args&&... args) {
        return addChild(make<T>(std::forward<Args>(args)...));
    }

    /// Does nothing when it is not a child.
    void removeChild(DisplayObject& child);
    void removeChildren();

    /// Copy it before a loop that adds or removes children.
    const std::vector<std::shared_ptr<DisplayObject>>& children() const { return children_; }
    int numChildren() const { return static_cast<int>(children_.size()); }

    /// -1 when it is not a child.
    int childIndex(const DisplayObject& child) const;
    void setChildIndex(DisplayObject& child, int index);

    /// A child by its case-blind name, or a path of names ("top.title"); null when absent or not a T. A drawn child
    /// that code has removed or moved to another parent is still found.
    template <class T = Clip>
    T* find(std::string_view path) const {
        return dynamic_cast<T*>(findObject(path));
    }

    /// Like find, but absence is an error.
    template <class T = Clip>
    T& child(std::string_view path) const {
        T* found = find<T>(path);
        if (!found)
            throwMissing(path, typeid(T));
        return *found;
    }

    TextField& text(std::string_view path) const { return child<TextField>(path); }

    // Frames, from 1. A number out of range is clamped; an unknown label is an error.

    int currentFrame() const;
    int totalFrames() const;

    /// The last label at or before the current frame.
    std::string currentLabel() const;
    bool hasLabel(std::string_view label) const;
    bool playing() const;
    void play();
    void stop();
    void gotoAndStop(int frame);
    void gotoAndStop(std::string_view label);
    void gotoAndPlay(int frame);
    void gotoAndPlay(std::string_view label);

    /// Runs whenever the clip arrives at that frame.
    void onFrame(int frame, Callback<> action);

    /// Gives a sized symbol (`data-size`) another size: a sliced one stretches, any other is scaled.
    void resize(double width, double height);

    Rect localBounds() const override;

protected:
    Clip* asClip() override { return this; }

private:
    friend class art::Instance;

    enum class Role { Named, Decoration, Marker };

    void insert(std::shared_ptr<DisplayObject> child, int index);
    void detach(DisplayObject& child);
    static void assignRole(DisplayObject& child, Role role);
    static void announce(DisplayObject& object);
    DisplayObject* findObject(std::string_view path) const;
    [[noreturn]] void throwMissing(std::string_view path, const std::type_info& type) const;
    int frameOf(std::string_view label) const;

    std::vector<std::shared_ptr<DisplayObject>> children_;
    std::unique_ptr<art::Instance> art_;
};

/// Builds a symbol, as an object of the class registered for it if there is one.
std::shared_ptr<Clip> makeClip(std::string_view symbol);

bool hasSymbol(std::string_view symbol);

} // namespace kelmora
