#pragma once

#include "mobile/graphics/table/GameScreen.h"
#include "support/app/AppTest.h"

namespace kelmora::test {

/// A test of one table in the whole app.
///
///     boot();
///     auto& chess = openPractice<ChessGameScreen>("chess");
///     chooseLevel(BotLevel::Easy);
///     drain();
///     ...
///     leave();
class TableTest : public AppTest {
protected:
    /// Boots with "ana" logged in, unless the app is running, and has the server open the table.
    template <class Table>
    Table& openOnline(const std::string& gameType, const std::string& room = "GALERA", const Value& extraArg = {}) {
        bootOnline();
        return openTable<Table>(gameType, room, "P1", extraArg);
    }

    /// Taps through the pages of the final screen.
    void passFinalScreen();

    /// The open table, also while it is behind the banner or another screen.
    static GameScreen& table();

    /// Taps a level in the dialog, having unlocked it as earlier wins would have.
    void chooseLevel(BotLevel level);
    /// Unlocks every level of a game. Call it before the table opens to see the dialog so.
    static void unlockLevels(const std::string& game);

    /// The server invokes a method of the open table.
    template <class... A>
    void call(const std::string& method, const A&... args) {
        server.call(listenerClass() + "." + method, args...);
    }
    /// The server seats "ana" at south and "bia", "caio" and "duda" at the other seats, and the avatars arrive.
    void seatPlayers();

    /// Lets time pass until the table's timeline is empty.
    void drain(Seconds limit = 120s);

    /// Leaves by the back key and its question, and checks that the table is gone and freed.
    void leave();
    /// For a table that has closed in another way: checks that nothing holds it.
    void expectFreed(const std::weak_ptr<GameScreen>& closed);

    /// Boots with "ana" logged in, unless the app is running.
    void bootOnline();

private:
    static std::string listenerClass();
};

} // namespace kelmora::test
