#pragma once

#include "mobile/graphics/screen/ScreenLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// What any screen can ask of the strip across its top, which the account area draws.
class ScreenHeader : public Clip, public ScreenLayer {
public:
    using Clip::Clip;

    /// Shows the present user, and counts the notifications again.
    virtual void checkifIsLogedin() = 0;
    /// The user's picture has changed.
    virtual void showNewPicture() = 0;
    /// Reads the balance from the server. Only the landscape bar shows it.
    virtual void updateCoins() = 0;

    virtual void closeMenuTop() = 0;

    /// The badge: opens the profile page, or closes whichever page is open.
    virtual void openProfile() = 0;
    virtual void openProfileData() = 0;
    virtual void openAchievements() = 0;
    virtual void openPerformance() = 0;
};

/// The same for the strip at its foot, which the lobby draws.
class ScreenFooter : public Clip {
public:
    using Clip::Clip;

    /// Takes the layout of the present orientation.
    virtual void init() = 0;
    /// Shows the buttons that suit the active screen and the login state.
    virtual void refreshButtons() = 0;
    virtual void ajustBottomBar() = 0;
    virtual void updateCoins() = 0;

    /// The header's page if there is a header, else the site's; the login when nobody is logged in.
    virtual void openPerformanceClicked() = 0;
    virtual void openAchievementsClicked() = 0;

    void setTop(ScreenHeader* header) { top_ = header ? ref(*header) : nullptr; }
    ScreenHeader* getTop() const { return top_.lock().get(); }

private:
    std::weak_ptr<ScreenHeader> top_;
};

} // namespace kelmora
