#pragma once

#include "platform/art/Stretch.h"
#include "platform/art/Symbol.h"
#include "platform/display/Clip.h"

#include <map>

namespace kelmora::art {

/// The part of a Clip that comes from its symbol: the playhead, and the children that the current frame draws.
class Instance {
public:
    /// Fills `clip` with the first frame of `symbol`, which must outlive it.
    static void attach(Clip& clip, const Symbol& symbol);

    /// The point about which the clip keeps its proportions, if its symbol or its placement asks for that.
    static std::optional<Point> rigidPivot(const Clip& clip);

    /// Whether the field shows what the art draws in it, and not what the code has written since.
    static bool drawsTextOf(const TextField& field);

    Instance(Clip& clip, const Symbol& symbol);

    const Symbol& symbol() const { return symbol_; }
    int frame() const { return frame_; }
    bool playing() const { return playing_; }

    void show(int frame);
    void setPlaying(bool playing);
    void addAction(int frame, Callback<> action) { actions_[frame].connect(std::move(action)); }
    void stretchTo(Size size);
    DisplayObject* findDrawn(std::string_view name) const;

private:
    struct Drawn {
        std::shared_ptr<DisplayObject> object;
        const Placement* placement = nullptr;
    };

    static std::shared_ptr<DisplayObject> construct(const Placement& placement);
    static void applyReference(Clip& clip, const Reference& reference, const Reference* before);
    static void applyText(TextField& field, const TextSpec& spec, const TextSpec* before);

    void showChildren();
    void apply(DisplayObject& object, const Placement& placement, const Placement* before);
    void layOut(DisplayObject& object, const Placement& placement) const;
    void layOutReference(Clip& placed, const Reference& reference, Matrix matrix) const;
    void setStretch(const Stretch& stretch);
    void overrideFields(const Reference& reference, const Reference* before);
    void advance();

    Clip& clip_;
    const Symbol& symbol_;
    std::vector<Drawn> drawn_; ///< by identity
    int frame_ = 0;
    bool playing_ = false;
    Stretch stretch_;
    const Reference* placedBy_ = nullptr;
    std::map<int, Signal<>> actions_;
    Owner ticking_;
};

} // namespace kelmora::art
