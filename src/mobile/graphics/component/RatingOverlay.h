#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/ScreenLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// Asks for one to five stars. Four or five lead to the store; fewer open a feedback form that is sent as a ticket.
class RatingOverlay : public Clip, public WideLayout, public ScreenLayer {
public:
    RatingOverlay() : Clip("RatingOverlay") {}
    void setUp() override;

    /// The prompt comes back after five more games, unless the player has rated.
    void close();
    bool goBack() override;

private:
    enum class Page { Stars = 1, Form, Thanks };

    void showPage(Page page, const std::string& titleKey);
    void onStar(int stars);
    void showForm();
    void send();

    static inline bool feedbackSent_ = false;

    bool landscape_ = false;
    bool starsChosen_ = false;
};

} // namespace kelmora
