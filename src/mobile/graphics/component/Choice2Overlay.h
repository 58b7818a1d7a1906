#pragma once

#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/StageBands.h"

namespace kelmora {

/// The two-button dialog, laid out for the present orientation. An answer takes it off, then calls back.
class Choice2Overlay : public Clip {
public:
    using Button = Dialogs::Button;

    Choice2Overlay(const std::string& title, const std::string& description, Button left, Button right);

    /// Puts it on the stage, where it follows a turn.
    StageBands::Rules& showIn(Band band);

private:
    void layOut();

    std::string title_;
    std::string description_;
    Button left_;
    Button right_;
};

} // namespace kelmora
