#pragma once

#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/screen/ScreenLayer.h"
#include "platform/display/Clip.h"
#include "platform/time/Timer.h"

namespace kelmora {

class Screen;
class WebViewer;

/// The slide menu of the lobby screens, placed at the right edge of their layouts as the child "menu".
class GameMenu : public Clip, public PhotoChange, public ScreenLayer {
public:
    /// Asks whether to propose annulling the match, if a table is the active screen and the server allows it.
    static void offerAnulation();

    GameMenu() : Clip("GameMenu") {}
    void setUp() override;

    /// The screen whose chat, report, tutorial and back the buttons use.
    void setParentScreen(Screen& screen);

    bool isOpen() const { return open_; }
    void menuClicked();
    void closeMenuByTime();
    void startTimmer();
    /// Closes the menu and the rules page that it opened.
    void exitMenu();
    bool goBack() override;
    void exitRoom();

    bool chatButtonVisibleAtStart = true;

private:
    void addButtonsListeners();
    void slide(bool open);
    void openChat();
    void openRules();
    void openProfile();
    void openOtherGames();
    void tellParent(void (Screen::*action)());

    static inline std::weak_ptr<Clip> userProfile;

    std::weak_ptr<Screen> parentScreen_;
    std::weak_ptr<WebViewer> rulesViewer_;
    Timer closeTimer_;
    double restingX_ = 0;
    bool open_ = false;
};

} // namespace kelmora
