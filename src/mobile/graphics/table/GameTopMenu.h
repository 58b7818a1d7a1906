#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

class MenuTop;
class NotificationCenter;

/// The older menu bar at the top of a table. The tables keep it hidden behind the slide-in menu.
class GameTopMenu : public Clip {
public:
    enum class Panel { Config, Bug, Search };

    GameTopMenu();
    ~GameTopMenu() override;
    void setUp() override;

    bool isOpen() const { return currentFrame() != 1; }
    void menuClicked();

    /// Opens the lobby's drop-down on that panel, or closes it if it is open on any.
    void openMenuTop(Panel panel);
    void closeMenuTop();

    std::shared_ptr<MenuTop> menuTop;

private:
    void openBar();
    void closeBar();
    void showProfile();

    std::unique_ptr<NotificationCenter> notifications_;
};

} // namespace kelmora
