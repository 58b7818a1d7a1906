/*
 * Connects the `Areas` interface to the screens and helpers that do the work, so that code which
 * knows only `Areas` can open them. Nearly everything here passes its arguments straight on; the
 * player card, the social login and the tournaments add a condition, an order or a delay.
 * `installAreas` has to run before anyone asks `Areas` for one of these screens.
 */
#include "mobile/AppAreas.h"

#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/Session.h"
#include "mobile/graphics/bonus/CoinPopups.h"
#include "mobile/graphics/lobby/BottomBar.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/social/Tindrel.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/TableLauncher.h"
#include "mobile/tournament/TournamentChoiceScreen.h"

namespace kelmora {
namespace {

// How long the tournament screen stands open before a level is chosen on it.
constexpr Seconds LEVEL_CHOICE_DELAY = 2s;

class AppAreas : public Areas {
public:
    std::shared_ptr<Screen> makeGameChoice() override { return make<GameChoiceScreen>(); }
    std::shared_ptr<Screen> makeRoomChoice(const std::string& game) override { return make<RoomChoiceScreen>(game); }
    std::shared_ptr<ScreenFooter> makeBottomBar() override { return make<BottomBar>(); }

    std::shared_ptr<Screen> loginScreen(bool create) override { return LoginScreen::getInstance(create); }
    void dropLoginScreen() override { LoginScreen::clearInstance(); }
    void logIn(const std::string& nick, const std::string& password) override {
        LoginScreen::getInstance()->onLogin(nick, password);
    }
    void logInSocially() override {
        // `init` comes before the connection is started, on the same login screen.
        LoginScreen::getInstance()->init();
        LoginScreen::getInstance()->facebookConnect();
    }
    void returnToLogin() override { Session::returnToLogin(); }

    void openPlayerCard(const std::string& nick) override {
        // While a player card is the active screen, a request for another one is ignored, even if
        // it names a different player.
        if (!ScreenStack::activeAs<UserInteractionScreen>())
            ScreenStack::getActiveScreen().addScreen(make<UserInteractionScreen>(nick), true);
    }
    void followGameRequest(const std::string& game, const std::string& room, int table) override {
        Tindrel::enterGameInvite(game, room, table);
    }

    void openTable(Screen& from, const std::string& gameType, const std::string& playerId,
                   const Value& extraArg) override {
        TableLauncher::open(from, gameType, playerId, extraArg);
    }
    void showTableBanner() override { TableLauncher::showBanner(); }

    // Opens the list of tournaments on top of `from`. Without a level the choice is left to the
    // player.
    void openTournaments(Screen& from, std::optional<int> level) override {
        auto& choice = from.push<TournamentChoiceScreen>();
        // The delayed call refers to the screen, so it is bound to that screen through `own`. The
        // level is copied, because the argument is gone by then, and passed on as text: 3 becomes
        // "3".
        if (level)
            after(LEVEL_CHOICE_DELAY,
                  choice.own([&choice, level] { choice.tournamentSelected(std::to_string(*level)); }));
    }
    void resumeTournament(std::optional<int> level) override { TournamentChoiceScreen::resume(level); }

    void showCoinsWon(int coins, Callback<> onDismissed) override {
        CoinPopups::showCoinsWon(coins, std::move(onDismissed));
    }
    void showDailyBonus(int value, int streak, const std::vector<int>& next, bool isNew) override {
        CoinPopups::showDailyBonus(value, streak, next, isNew);
    }
    void showTableBonus(const std::string& gameType, double bonus, const std::string& tableType) override {
        CoinPopups::showAncorageBonus(gameType, bonus, tableType);
    }
};

} // namespace

void installAreas() {
    Areas::install<AppAreas>();
}

} // namespace kelmora
