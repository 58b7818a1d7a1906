#pragma once

#include "mobile/game/Selection.h"
#include "mobile/graphics/screen/Screen.h"
#include "platform/time/Timer.h"

namespace kelmora {

class PlayNowOverlay;
class RoomButton;
class RoomChoiceView;

/// The lobby of one game: a button for each of its rooms, and under them the player's own figures.
class RoomChoiceScreen : public Screen {
public:
    static inline std::string& selectedRoomType = Selection::selectedRoomType;
    /// The last counts that the server sent, by room.
    static inline Map onlineUsers;

    /// The application store's list of the maker's other apps.
    static void openOtherGamesStore();

    explicit RoomChoiceScreen(std::string game);
    ~RoomChoiceScreen() override;

    const std::string gameType;
    /// Null unless it is shown.
    std::shared_ptr<PlayNowOverlay> playNowOverlay;

    void setUp() override;
    void init() override;
    void reinit() override;
    void languageChanged() override;
    void goBack() override;
    ScreenRole role() const override { return ScreenRole::RoomChoice; }
    /// For `goBackToScreen`: pushes the selected game's, and tells whether a game is selected.
    static bool pushIfMissing();
    void onLoginComplete();

    // The ways on. All but practice send a player who is not logged in to the login first.

    void playTreino();
    void playGalera();
    void playRale();
    void playRankeadaPro();
    void playAbonados();
    /// With `level`, goes on into that one.
    void playTorneio(std::optional<int> level = {});
    /// Returns to the lounge that was entered last.
    void playBingo();
    /// Straight to the entry dialog of the ranked-pro level that suits the player.
    void jogarClicked();
    /// The best online room for a newcomer.
    void playOnline();
    void openRanking();

    /// Selects the room that is about to open on this screen, and leaves the server's room calls to it.
    void setSelectedRoom(const std::string& roomType);
    /// Opens the table list of the selected game and room and, unless `table` is -1, takes a seat there. The screen
    /// must be the active one: see `RoomRoad`.
    void enterRoomAndTable(int table);

    bool mustShowTutorial() const;
    void showTutorial();
    void removePlayNowOverlay();
    /// Closes the play-now overlay for the life of this screen.
    void seeAllRooms();

    void enableScroll();
    void disableScroll();
    void updateGameColor();
    void setUsersOnline(const Map& counts);

protected:
    void registerCalls(CallTable& calls) override;

private:
    void display();
    void createBackground();
    void loadRooms();
    void askForRoomsLater();
    void onGotAvaibleRooms(const Value& rooms);
    void drawRooms(const std::vector<std::string>& entries);
    void chooseRoom(const std::string& id);
    void initPlayerData();
    void showPlayNowOverlay();
    /// Selects the room; tells whether a user is logged in, and opens the login if not.
    bool admitTo(const std::string& roomType);
    void stopAwaitingPractice();
    void openLoginScreen();
    void openTableList(const std::string& roomType);
    void playLounge(int number);

    std::unique_ptr<RoomChoiceView> view_;
    std::vector<std::string> roomListCache_;
    Timer roomRetry_;
    std::vector<std::shared_ptr<RoomButton>> roomButtons_;
    bool haveRankeadaPro_ = false;
    bool seeAllRoom_ = false;
};

} // namespace kelmora
