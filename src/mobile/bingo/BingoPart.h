#pragma once

#include "mobile/bingo/BingoGameScreen.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora::bingo {

/// A collaborator of the Bingo table. They reach each other through it, once all of them are built.
using BingoPart = GamePart<BingoGameScreen>;

/// A symbol that shows nicks or what players wrote.
class VerbatimClip : public Clip, public Verbatim {
public:
    using Clip::Clip;
};

/// Swells and settles, to catch the eye.
inline void pop(DisplayObject& object, double from = 1.4) {
    object.setScale(from);
    tween(object, 0.3s).scale(1).ease(Ease::BackOut);
}

} // namespace kelmora::bingo
