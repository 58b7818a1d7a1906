#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

class BugReportScreen;
class ConfigScreen;

/// The drop-down under the profile header. Its panels open inside it, one at a time. In landscape outside a table it
/// stays empty and opens the settings overlay on the stage instead.
class MenuTop : public Clip {
public:
    /// The settings overlay that a menu opened last, or null.
    static inline std::shared_ptr<ConfigScreen> configScreen;
    /// Takes that overlay off and forgets it; tells whether it was shown.
    static bool removeConfigScreen();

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
