#pragma once

#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

class Screen;

/// The older problem-report panel. It is drawn beyond the right edge of a landscape layout and slides in from there.
class BugReport : public Clip, public StageLayer {
public:
    /// The ticket goes by the owner's route.
    explicit BugReport(Screen& owner);

    void openReport();
    void dismiss() override { closeReport(); }

    /// From the start of the opening slide to the end of the closing one.
    bool open = false;

private:
    void closeReport();
    void sendTicket();

    std::weak_ptr<Screen> owner_;
    bool closing_ = false;
};

} // namespace kelmora
