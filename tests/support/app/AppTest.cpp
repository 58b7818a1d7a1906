#include "support/app/AppTest.h"

#include "mobile/Entry.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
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
}

void AppTest::acceptLogin(const std::string& nick) {
    server.on("login", [this, nick](const Value::List&) {
        QXMEUser user("7", nick, "secret");
        user.avatar = "av01";
        user.coins = COINS;
        server.call("QXMELoginListener.onLoginOk", user);
    });
}

void AppTest::launch(const Launch& how) {
    Register& store = Register::getInstance();
    store.setValue("preferredOrientation", how.portrait ? "portrait" : "landscape");
    if (!how.locale.empty())
        store.setValue("userPreferredLocale", how.locale);
    if (!how.edition.empty()) {
        AppDescriptor descriptor = Application::get().descriptor();
        descriptor.id = "br.com." + how.edition + ".mobile";
        Application::get().setDescriptor(descriptor);
    }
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

void AppTest::startPractice(const std::string& game) {
    Selection::selectedGameType = game;
    guarded([] { activeScreen().playWithBots(); });
    waitForTable();
}

void AppTest::startTable(const std::string& gameType, const std::string& room, const std::string& playerId,
                         const Value& extraArg) {
    Selection::selectedGameType = QXStringUtils::toLowerCase(gameType);
    Selection::selectedRoomType = room;
    guarded([&] { activeScreen().showGameUserInterface(gameType, playerId, extraArg); });
    waitForTable();
}

void AppTest::waitForTable() {
    waitUntil(&ScreenStack::isTableActive, 3s, "the table to open");
}

std::string AppTest::stack() {
    std::vector<std::string> names;
    for (const Screen* screen = &ScreenStack::getActiveScreen(); screen->parentScreen();
         screen = screen->parentScreen())
        names.insert(names.begin(), className(typeid(*screen)));
    return QXStringUtils::join(names, " > ");
}

} // namespace kelmora::test
