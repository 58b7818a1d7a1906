#pragma once

#include "mobile/graphics/screen/Screen.h"
#include "support/platform/StageTest.h"
#include "support/wire/ScriptedServer.h"

namespace kelmora::test {

/// How the app is launched: `boot({.online = true, .user = "ana", .portrait = true})`.
struct Launch {
    /// Whether the server takes connections. A user implies it.
    bool online = false;
    /// Logged in by the remembered credentials, with 5000 coins.
    std::string user{};
    bool portrait = false;
    /// The user's locale, as "_en_US".
    std::string locale{};
    /// The word of the application id: "buraco" makes a single-game edition.
    std::string edition{};
    /// A notification link.
    std::string link{};
};

/// A test of the whole app. Script the server, the kits and the settings first, then `boot`.
class AppTest : public StageTest {
protected:
    /// The server answers the calls that follow every connection; a test may script them otherwise.
    AppTest();

    /// Starts the app and returns with the splash on the screen.
    void launch(const Launch& how = {});
    /// The same, but returns once the splash has gone.
    void boot(const Launch& how = {});

    /// Has the server accept any login as this user.
    void acceptLogin(const std::string& nick);

    /// Taps the game's tile in the grid, unless its rooms are on the screen already.
    void chooseGame(const std::string& game);
    /// Taps the play-now overlay and the tutorial away, where they show.
    void showAllRooms();
    /// Turns the wheel over a list until the object is in sight.
    void scrollTo(const DisplayObject& object);

    /// A practice game, by taps from the grid on; `game` is in lower case. Returns once the table is on the screen.
    template <class Table>
    Table& openPractice(const std::string& game) {
        startPractice(game);
        return activeScreen<Table>();
    }
    /// A table as the server opens it, with the id in upper case. Returns once it is on the screen.
    template <class Table>
    Table& openTable(const std::string& gameType, const std::string& room = "GALERA",
                     const std::string& playerId = "P1", const Value& extraArg = {}) {
        createTable(gameType, room, playerId, extraArg);
        waitForTable();
        return activeScreen<Table>();
    }
    /// The same, but returns at once: the table takes calls behind its banner.
    void createTable(const std::string& gameType, const std::string& room, const std::string& playerId,
                     const Value& extraArg);
    void waitForTable();

    /// Throws when another kind of screen is on top.
    template <class T = Screen>
    static T& activeScreen() {
        if (T* screen = ScreenStack::activeAs<T>())
            return *screen;
        throw std::runtime_error("Expected " + className(typeid(T)) + " on top of " + stack());
    }
    /// The class names from the first screen up: "GameChoiceScreen > RoomChoiceScreen".
    static std::string stack();

    ScriptedServer server;

private:
    void startPractice(const std::string& game);
};

} // namespace kelmora::test
