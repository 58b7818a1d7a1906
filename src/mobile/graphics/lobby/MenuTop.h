#pragma once

#include "mobile/graphics/component/ConfigScreen.h"
#include "platform/display/Clip.h"

namespace kelmora {

class BugReportScreen;

/// The drop-down under the profile header. Its panels open inside it, one at a time. In landscape outside a table it
/// stays empty and opens the settings overlay on the stage instead.
class MenuTop : public Clip {
public:
    static inline std::shared_ptr<ConfigScreen>& configScreen = ConfigScreen::current;
    static bool removeConfigScreen() { return ConfigScreen::removeCurrent(); }

    MenuTop();
    void setUp() override;

    const std::shared_ptr<Clip> menuTopMc;
    /// The menu is done; its owner takes it off.
    Signal<> closed;

    // Each toggles its panel.
    void openConfigs();
    void openBugReport();
    void openSearch();

    void closeConfig();
    void setButtonsInvisible();
    /// Closes the open panel; tells whether there was one.
    bool removeOverlay();
    void goBack();

private:
    void wireItems();
    void showPanel(const std::shared_ptr<Clip>& panel, int frame, double y);
    void onConfigClosed();
    void toggleStatusChoice();
    void chooseStatus(PointerEvent& event);
    void openChat();
    void openFriends();

    std::shared_ptr<Clip> search_;
    std::shared_ptr<BugReportScreen> supportForm_;
    std::string currentLand_;
};

} // namespace kelmora
