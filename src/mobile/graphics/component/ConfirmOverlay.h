#pragma once

#include "mobile/graphics/screen/Dialogs.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// A table's question with two answers, drawn for the wide layout. An answer takes it off, then calls back.
class ConfirmOverlay : public Clip {
public:
    using Button = Dialogs::Button;

    ConfirmOverlay(const std::string& question, Button left, Button right);

    static std::shared_ptr<ConfirmOverlay> areYouSure(const std::string& question, PointerListener yes);

private:
    void bind(std::string_view name, Button button);
};

} // namespace kelmora
