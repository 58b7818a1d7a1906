#pragma once

#include "platform/display/Clip.h"
#include "platform/time/Timer.h"

namespace kelmora {

class Screen;
class WebViewer;

/// The slide menu of the lobby screens, placed at the right edge of their layouts as the child "menu". Its statics are
/// the few things that tables, menus and screens share.
class GameMenu : public Clip {
public:
    /// The choice between gallery and camera, while it is shown.
    static inline std::shared_ptr<Clip> choice;
    /// The photo editor, which enters itself here while it is open.
    static inline std::shared_ptr<Clip> ps;
    /// Raised by the daily bonus; the photo editor asks for the avatar bonus once and clears it.
    static inline bool giveAvatarBonus = false;

    /// Starts the change of the user's picture.
    static void sendPhoto();
    /// Closes the photo editor, if it is open, without saving.
    static void cancelPhoto();
    /// Asks whether to propose annulling the match, if a table is the active screen and the server allows it.
    static void offerAnulation();
    /// Opens the site's rules page of a game, in the user's language.
    static std::shared_ptr<WebViewer> openRulesPage(const std::string& gameName);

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
