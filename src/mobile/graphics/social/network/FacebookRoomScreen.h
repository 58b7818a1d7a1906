#pragma once

#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/web/FacebookUtil.h"

namespace kelmora {

class Chat;
class GameMenu;
class LobbyTopBar;

/// The lobby for players who come through the social network: four views, the frames of one landscape layout. A change
/// of game or room replaces the lobby with a new one, which opens on `selectedFrame`.
class FacebookRoomScreen : public RoomScreen {
public:
    enum View { PortalRoom = 1, OwnTable, PartnerChoice, GamePicker };

    static inline View selectedFrame = GamePicker;
    /// The plays left at the social network's tables, bonus included.
    static inline int currentNumPlays = 0;

    /// Posts the story that calls friends to the player's table.
    static void shareOnFeed(const std::string& gameType, const std::string& roomType,
                            FacebookUtil::OutcomeCallback done = {});

    FacebookRoomScreen(const std::string& game, std::string room);

    void init() override;
    void reinit() override;
    void close(bool showParent = true) override;
    /// Always leads to the game picker.
    void goBack() override;
    /// Back would open a new lobby.
    void leaveStack() override { close(); }
    void showMenu() override;
    void openChat() override;
    void openTutorial() override;
    void showGameUserInterface(const std::string& gameType, const std::string& playerId,
                               const Value& extraArg = {}) override;

    /// Replaces the lobby with one that shows the portal room.
    void initKelmoraFrame();
    /// Shows the own table in this lobby.
    void initFacebookFrame();

protected:
    void registerCalls(CallTable& calls) override;
    void initBg() override;

private:
    void buildCommonParts();
    void typeInChat(std::string_view text);
    void wireTopBar();
    void enterView(View view);
    void showGamePicker();
    void showPartnerChoice();
    void wire(const char* name, PointerListener action);
    LobbyTopBar& topBar() const;

    void replaceLobby(const std::string& game, const std::string& room, View view);
    void startPractice();
    void toggleRules();

    void updateNumPlays();
    void onSetNumPlays(const Value& reply);
    void showPlays(int plays, bool celebrate);
    void requestAllUsers();
    void onInviteAccepted(const std::string& nick);
    void onErrorMessage(const std::string& text);
    void exitRoomByError(const std::string& text);

    static inline std::vector<std::string> gameList;
    /// The lobby that is being pushed slides its tabs in.
    static inline bool animChooseRoom = false;
    /// The next count of plays is celebrated even without a bonus.
    static inline bool forceFreePlayAnim = false;

    /// Differs from the room's game once another has been picked.
    std::string game_;
    std::shared_ptr<Chat> chat_;
    std::shared_ptr<GameMenu> menu_;
    std::shared_ptr<Clip> tour_;
    bool canRefreshCounter_ = false;
    bool rulesOpen_ = false;
};

} // namespace kelmora
