#pragma once

#include "mobile/graphics/screen/StageBands.h"

namespace kelmora {

/// The two-button dialog, laid out for the present orientation. An answer takes it off, then calls back.
class Choice2Overlay : public Clip {
public:
    struct Button {
        std::string label;
        PointerListener onTap;
    };

    /// Without `cancel`, the confirm button stands alone in the middle.
    Choice2Overlay(const std::string& title, const std::string& description, std::optional<Button> cancel,
                   Button confirm);

    /// Untitled, with the labels given as message keys; the second may also be a text.
    static std::shared_ptr<Choice2Overlay> ask(const std::string& question, const std::optional<std::string>& option1,
                                               const std::string& option2, PointerListener callback1,
                                               PointerListener callback2);

    /// Puts it on the stage, where it follows a turn.
    StageBands::Rules& showIn(Band band);

private:
    void layOut();

    std::string title_;
    std::string description_;
    std::optional<Button> cancel_;
    Button confirm_;
};

} // namespace kelmora
