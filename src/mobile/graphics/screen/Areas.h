#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Owner.h"
#include "platform/core/Service.h"

namespace kelmora {

class Screen;
class ScreenFooter;

/// The one way up: what a lower layer has an area above it open. `Entry` installs the form that knows them all.
class Areas : public Service<Areas> {
public:
    // The lobby
    virtual std::shared_ptr<Screen> makeGameChoice() { return nullptr; }
    virtual std::shared_ptr<Screen> makeRoomChoice(const std::string& /*game*/) { return nullptr; }
    virtual std::shared_ptr<ScreenFooter> makeBottomBar() { return nullptr; }

    // The account
    /// Null only without `create`.
    virtual std::shared_ptr<Screen> loginScreen(bool /*create*/ = true) { return nullptr; }
    virtual void dropLoginScreen() {}
    virtual void logIn(const std::string& /*nick*/, const std::string& /*password*/) {}
    virtual void logInSocially() {}
    virtual void returnToLogin() {}

    // Other players
    virtual void openPlayerCard(const std::string& /*nick*/) {}
    virtual void followGameRequest(const std::string& /*game*/, const std::string& /*room*/, int /*table*/) {}

    // Tables
    virtual void openTable(Screen& /*from*/, const std::string& /*gameType*/, const std::string& /*playerId*/,
                           const Value& /*extraArg*/) {}
    virtual void showTableBanner() {}

    // Tournaments
    /// With `level`, that one is entered as if tapped, a moment later.
    virtual void openTournaments(Screen& /*from*/, std::optional<int> /*level*/ = {}) {}
    virtual void resumeTournament(std::optional<int> /*level*/) {}

    // Coins
    virtual void showCoinsWon(int /*coins*/, Callback<> /*onDismissed*/) {}
    virtual void showDailyBonus(int /*value*/, int /*streak*/, const std::vector<int>& /*next*/, bool /*isNew*/) {}
    virtual void showTableBonus(const std::string& /*gameType*/, double /*bonus*/, const std::string& /*tableType*/) {}
};

} // namespace kelmora
