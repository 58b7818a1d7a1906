#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// A table's question with two answers, drawn for the wide layout. An answer takes it off, then calls back.
class ConfirmOverlay : public Clip {
public:
    struct Option {
        std::string label; ///< empty leaves the option out, and the other stands in the middle
        PointerListener onTap;
    };
    /// Which option is drawn as the main action.
    enum class Main { First, Second };

    ConfirmOverlay(const std::string& question, Option option1, Option option2, Main main);

    /// Yes is `option1`.
    static std::shared_ptr<ConfirmOverlay> yesOrNo(const std::string& question, PointerListener yes,
                                                   PointerListener no);
    /// For a step that cannot be taken back: `option1` declines.
    static std::shared_ptr<ConfirmOverlay> areYouSure(const std::string& question, PointerListener yes);

private:
    void bind(std::string_view name, Option option);
};

} // namespace kelmora
