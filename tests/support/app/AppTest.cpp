/*
 * Starts the whole app against a faked server and moves through its screens as a player would. The
 * constructor sets the server's answers, launch() prepares the stored settings and starts the app,
 * and boot() also waits for the splash to go. The other methods then tap, scroll and wait their
 * way to a game's rooms or table, each starting from what is on the screen at that moment.
 */
#include "support/app/AppTest.h"

#include "mobile/Entry.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "platform/device/Application.h"

namespace kelmora::test {
namespace {

constexpr int COINS = 5000;

} // namespace

AppTest::AppTest() {
    server.reply("checkAppVersion", true);
    server.reply("getMaxChannels", 8);
    server.reply("getUserCoins", COINS);
    server.reply("getAvaibleRooms", listOf("TREINO", "RANKEADAPRO", "TORNEIO", "GALERA", "RANKEADA"));
}

void AppTest::acceptLogin(const std::string& nick) {
    // The arguments are not read, so whatever the app sends logs in as nick. The name is copied,
    // since the handler runs later.
    server.on("login", [this, nick](const Value::List&) {
        QXMEUser user("7", nick, "secret");
        user.avatar = "av01";
        user.coins = COINS;
        server.call("QXMELoginListener.onLoginOk", user);
    });
}

// The settings, the descriptor and the server's state are set before Entry::start(), so the app
// finds them from its first step.
void AppTest::launch(const Launch& how) {
    Register& store = Register::getInstance();
    // A locale given by the test comes before the one from the environment.
    store.setValue("preferredOrientation", how.portrait ? "portrait" : "landscape");
    if (!how.locale.empty())
        store.setValue("userPreferredLocale", how.locale);
    else if (const char* locale = std::getenv("KELMORA_LOCALE")) // to look at the pictures in another language
        store.setValue("userPreferredLocale", locale);
    if (!how.edition.empty()) {
        AppDescriptor descriptor = Application::get().descriptor();
        descriptor.id = "br.com." + how.edition + ".mobile";
        Application::get().setDescriptor(descriptor);
    }
    // With a user the login is stored and will be accepted, and how.online is not looked at. It
    // matters only without one.
    if (!how.user.empty()) {
        store.setValue("lastLogin", how.user);
        store.setValue("lastPassword", "secret");
        acceptLogin(how.user);
    } else if (!how.online) {
        server.goDown();
    }
    guarded([] { Entry::start(); });
    Application::get().announceLaunch(how.link);
    wait(0.1s);
}

void AppTest::boot(const Launch& how) {
    launch(how);
    waitUntil([] { return !AppState::splashOnScreen; }, 10s, "the splash to go");
}

// Starts from the game choice or from a game's rooms. Some games offer the bot directly; for the
// others the practice room has to be found among all rooms.
void AppTest::startPractice(const std::string& game) {
    chooseGame(game);
    if (findShowing("playBot")) {
        tap("playBot");
    } else {
        showAllRooms();
        tap("TREINO");
    }
    waitForTable();
}

void AppTest::chooseGame(const std::string& game) {
    // Stays if the rooms of this game are already open. From another game's rooms it goes back
    // first, because the tiles are on the game choice screen.
    if (const auto* rooms = ScreenStack::activeAs<RoomChoiceScreen>()) {
        if (rooms->gameType == game)
            return;
        pressBack();
    }
    Clip& tile = activeScreen<GameChoiceScreen>().background->child("grid.tiles").child(game);
    scrollTo(tile);
    tap(tile);
}

void AppTest::showAllRooms() {
    if (findShowing("otherRoom"))
        tap("otherRoom");
    wait(0.1s); // the tutorial is painted a little later than the rooms
    if (findShowing("tutorial"))
        tap("tutorial/close");
}

void AppTest::scrollTo(const DisplayObject& object) {
    const Point middle{stage.stageWidth() * 0.6, stage.stageHeight() / 2};
    // Positive when the object is above the middle. On a stage 600 high an object centred at 500
    // gives 300 - 500 = -200; that is more than the 150 allowed, so the wheel turns down.
    const double distance = middle.y - object.stageBounds().center().y;
    if (std::abs(distance) < stage.stageHeight() / 4)
        return;
    // The distance is converted from the stage's height to the layout's base height before it goes
    // to the wheel.
    stage.pointers().wheel(middle, {0, distance * Layout::getBaseH() / stage.stageHeight()});
    wait(0.4s);
}

// Opens a table without going through the rooms and does not wait for it. The selection takes the
// game in lower case, while the screen gets the name as given.
void AppTest::createTable(const std::string& gameType, const std::string& room, const std::string& playerId,
                          const Value& extraArg) {
    Selection::selectedGameType = QXStringUtils::toLowerCase(gameType);
    Selection::selectedRoomType = room;
    guarded([&] { activeScreen().showGameUserInterface(gameType, playerId, extraArg); });
}

void AppTest::waitForTable() {
    waitUntil(&ScreenStack::isTableActive, 3s, "the table to open");
}

// The path of screens down to the active one, which comes last. The bottom screen has no parent
// and is left out, so the text is empty while that one is active.
std::string AppTest::stack() {
    std::vector<std::string> names;
    for (const Screen* screen = &ScreenStack::getActiveScreen(); screen->parentScreen();
         screen = screen->parentScreen())
        names.insert(names.begin(), className(typeid(*screen)));
    return QXStringUtils::join(names, " > ");
}

} // namespace kelmora::test
