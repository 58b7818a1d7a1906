#pragma once

#include "support/app/TableTest.h"

#include <random>
#include <set>

namespace kelmora::test {

/// What the suite must know of a table before it opens it.
struct TableFacts {
    /// Of the tests: "Hearts.PlaysTwoGamesDrained".
    std::string name;
    std::string gameType;
    /// The user's first. The player at the second leaves after the first game.
    std::vector<std::string> seats{"SOUTH", "NORTH", "WEST", "EAST"};
    Value extraArg{};
    std::string room = "RANKEADA";
    /// In a ranked-pro room the table has the chip that raises the bet.
    bool raises = true;
    /// The server may start the next game while the result of the last is still up.
    bool dealsUnderResult = false;
    /// And "onEndGame" then still reports that the result has closed.
    bool reportsLateClosing = true;
    /// Somebody who leaves after the last hand can still have won the game.
    bool winnerMayLeave = true;
    /// The server can bring a new table into a running game.
    bool reconnects = true;
};

/// The server's and the user's side of one game, which the suite plays at every pace ("The suite of all tables" in
/// docs/tables.md). A script derives from it and enters itself:
///
///     const bool entered = TableScript::enter<HeartsScript>({.name = "Hearts", .gameType = "HEARTS"});
class TableScript : public TableTest {
public:
    /// After each call the server waits for the timeline to drain, for 20 ms, or not at all.
    enum class Pace { Drained, Brisk, Burst };
    struct Trial {
        std::string name;
        void (TableScript::*run)();
        Pace pace;
    };

    template <class Script>
    static bool enter(const TableFacts& facts) {
        for (const Trial& trial : trialsOf(facts))
            testing::RegisterTest(facts.name.c_str(), trial.name.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                                  [facts, trial]() -> TableScript* {
                                      TableScript* script = new Script;
                                      script->facts_ = facts;
                                      script->trial_ = trial;
                                      return script;
                                  });
        return true;
    }

protected:
    // What a script supplies

    /// From the deal to the end of a whole hand, with at least two turns of the user. Both games open alike.
    virtual void playHand() = 0;
    /// The calls that end the game, by `userWins`.
    virtual void endGame() = 0;
    /// At a new table with its players seated: `send` the restoring calls, then play on.
    virtual void reconnect() {}

    // The steps around them, for a table that differs

    virtual void sitDown(const std::string& seat);
    virtual void standUp(const std::string& seat) { call("hideHand", seat); }
    /// Asks for the start, taps the button and awaits "onBeginConfirmation".
    virtual void confirmStart();
    /// Waits for the final screen and checks its verdict.
    virtual void expectResult();
    /// Taps through the final screen and awaits "onEndGame". It is not asked for a closing that goes unreported.
    virtual void closeResult();

    /// Calls to the table's controller that no server waits for. Every other one must be awaited, once.
    std::set<std::string> unawaited;
    /// The names or symbols of what may look different at the user's first turn of the two games.
    std::set<std::string> mayDiffer;

    const TableFacts& facts() const { return facts_; }
    Pace pace() const { return trial_.pace; }
    bool isSecondGame() const { return secondGame_; }
    /// The first game is won and the second lost.
    bool userWins() const { return !secondGame_; }
    /// Who sits there in this game; the user is "ana".
    std::string nickAt(const std::string& seat) const;

    // The server

    /// Invokes a method of the table and keeps the pace.
    template <class... A>
    void call(const std::string& method, const A&... args) {
        dialogue_.push_back(method);
        TableTest::call(method, args...);
        keepPace();
    }
    /// For calls made in another way.
    void keepPace();
    /// Lets time pass until the table has made that call once more than was awaited so far, and gives its arguments.
    Value::List await(const std::string& method, Seconds limit = 60s);

    /// Calls that are not sent yet: `send(anyOrder({inOrder({step("a"), step("b", 1)}), step("c")}))`.
    using Steps = std::vector<std::function<void()>>;
    template <class... A>
    Steps step(const std::string& method, A... args) {
        return {[=, this] { call(method, args...); }};
    }
    static Steps inOrder(const std::vector<Steps>& parts);
    /// Interleaves the parts, each keeping its own order: as written at the first reconnection, last part first at the
    /// second, and by seed at the others.
    Steps anyOrder(std::vector<Steps> parts);
    static void send(const Steps& steps);

    // The user

    /// Waits, as a person would, until the table is in sight and at rest. Call it before touching anything.
    void look();
    /// The same once the server has given the user the turn, before the move. The shared checks run here.
    void userTurn();
    /// A finger can reach it.
    void expectTouchable(const DisplayObject& object) const;

private:
    /// How often each symbol, kind of widget and text shows.
    using Census = std::map<std::string, int>;

    static std::vector<Trial> trialsOf(const TableFacts& facts);
    void TestBody() override { (this->*trial_.run)(); }
    void TearDown() override;

    void playTwoGames();
    void playTwoGamesOverlapping();
    void reconnectInManyOrders();
    void raiseInTwoTurns();

    void open(const std::string& room);
    void playGame();
    void changeOpponent();
    void finish();
    void raiseBet();
    void expectNothingOfFirstGame();
    void count(const Clip& clip, Census& census) const;

    TableFacts facts_;
    Trial trial_{};
    std::map<std::string, int> awaited_;
    std::vector<std::string> dialogue_;
    Census firstOpening_;
    std::mt19937 random_;
    int order_ = 0;
    int userTurns_ = 0;
    bool secondGame_ = false;
    bool overlapping_ = false;
    bool resultIsUp_ = false;
};

} // namespace kelmora::test
