#pragma once

#include "mobile/serialization/Value.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// A button whose frames 1 to 4 show the same frame of its `bg`: confirm, neutral, unavailable, danger.
class LookButton : public Clip {
public:
    explicit LookButton(std::string_view symbol) : Clip(symbol) {}
    void setUp() override;
};

/// The text button of the dialogs, 64 high with its origin near its centre. It grows with its label, the field `text`,
/// from 160 to 250 wide, and shrinks the label after that.
class QXButton : public LookButton {
public:
    QXButton() : LookButton("QXButton") {}
    void setUp() override;

    void setLabel(std::string label) { text("text").setText(std::move(label)); }

    /// Whatever the owner wants to attach.
    Value data;

private:
    void fitLabel();
};

} // namespace kelmora
