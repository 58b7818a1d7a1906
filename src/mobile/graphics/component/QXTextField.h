#pragma once

#include "platform/display/TextField.h"

namespace kelmora {

/// A text field that signals `changed` also when the code sets its text.
class QXTextField : public TextField {
public:
    using TextField::setText;
    using TextField::TextField;

    void setText(std::string text) override {
        TextField::setText(std::move(text));
        changed.emit();
    }
};

} // namespace kelmora
