/*
 * Declares the room screen that reacts to both the player and the server: overrides handle
 * navigation and table entry, while setPages(), setRoomFulness() and the message handlers take
 * what the server sends. The members keep what must survive a rebuild of the background.
 */
#pragma once

#include "mobile/graphics/lobby/RoomScreen.h"

namespace kelmora {

class Chat;
class GameMenu;
class ScrollingPager;
class SessionsBar;

/// The table list that the player sees: the room's header, its toggles, the page bar and the room chat.
class MobileRoomScreen : public RoomScreen {
public:
    MobileRoomScreen(std::string game, std::string room, int startPage = 1);

    void init() override;
    void reinit() override;
    void goBack() override;
    bool canAbandonWait() const override { return false; }
    void close(bool showParent = true) override;
    void showMenu() override;
    void openChat() override;

    void enterTable(int number, int seat = ANY_SEAT, bool showLoading = true, bool personal = false) override;

    void setPages(int pages) override;
    void setRoomFulness(const std::vector<double>& byPage) override;
    void onUserMessage(const std::string& nick, const std::string& text);
    void onErrorMessage(const std::string& text);
    void exitRoomByError(const std::string& text);

protected:
    void registerCalls(CallTable& calls) override;
    void initBg() override;

private:
    void addMessageStrip();
    void wireToggles();
    void wirePageBar();
    void changeSession(int page, int previous);
    void changeSessionSelection(int page);
    void toggleFreeTables(ScrollingPager& list);
    void showTableTypeAlert(int fromPage, int toPage);
    SessionsBar& pageBar() const;

    std::shared_ptr<Chat> chat_;
    std::shared_ptr<GameMenu> menu_;
    // Empty until the first figures arrive, which sets "not yet known" apart from a room without
    // pages.
    std::optional<std::vector<double>> fullness_;
    // Set by setPages(); until then a rebuilt page bar is given no selection.
    bool pagesKnown_ = false;
    // Returns to false with each new layout.
    bool onlyFreeTables_ = false;
};

} // namespace kelmora
