#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora::truco {

/// The best card of the game is slammed against the screen, which cracks.
class ZapEffect : public TablePart {
public:
    /// The card stays against the glass until this long after it sets off.
    static constexpr Seconds LENGTH = 1s;

    explicit ZapEffect(GameScreen& table) : TablePart(table) {}

    /// Not queued.
    Tween slam(DisplayObject& card);

private:
    void breakScreen();

    std::shared_ptr<Clip> glass_;
};

} // namespace kelmora::truco
