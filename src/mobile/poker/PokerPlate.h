#pragma once

#include "mobile/graphics/screen/Translation.h"
#include "mobile/poker/PokerRules.h"
#include "platform/anim/Tween.h"
#include "platform/display/Clip.h"

#include <optional>

namespace kelmora::poker {

/// A seat's nick and cash, with the label and the amount of its last action. Frames "on" and "off": in the hand or not.
class PokerPlate : public Clip, public Verbatim {
public:
    PokerPlate() : Clip("PokerPlate") {}

    /// As shown; 0 before the server has told it.
    Chips cash() const { return cash_; }
    void showCash(std::optional<Chips> cash);
    void showAmount(std::optional<Chips> amount);
    void clearAction();
    bool showsLabel() const;

    /// Neither is queued. Without a frame the label drops as it last was.
    Tween dropLabel(std::string frame, std::string caption);
    Tween fadeLabel();

private:
    Chips cash_ = 0;
};

} // namespace kelmora::poker
