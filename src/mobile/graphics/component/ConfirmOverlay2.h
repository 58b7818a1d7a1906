#pragma once

#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/screen/StageLayer.h"

namespace kelmora {

class QXButton;

/// The one-button message box; frame 1 is portrait, frame 2 landscape. `Screen::showOverlay` shows one.
class ConfirmOverlay2 : public Clip, public StageLayer {
public:
    ConfirmOverlay2() : Clip("ConfirmOverlay2") {}

    /// A text of the base locale, which the server may send, is shown in the user's.
    void setMessage(const std::string& message);
    const std::string& message() const { return text("box.msg").text(); }
    QXButton& okButton() const;
    Clip& closeButton() const { return child("box.close"); }

    /// Signals `closed` and takes the box off. `showOverlay` has both buttons do this.
    void dismiss() override;
    /// Puts it on the stage, where it follows a turn.
    StageBands::Rules& showIn(Band band);

    Signal<> closed;

private:
    void layOut();
};

} // namespace kelmora
