#pragma once

#include "mobile/system/LocalEngine.h"
#include "platform/time/RandomSource.h"

#include <set>
#include <vector>

namespace kelmora::selfplay {

/// How one game is played.
struct GameSetup {
    BotLevel level = BotLevel::Easy;
    std::uint64_t seed = 1;
};

/// A table with no window, for one game against an engine. It answers the level dialog, keeps a timeline on the
/// virtual clock and records what it is told. Each game adds its engine, its operations and a random legal player.
class HeadlessTable : public virtual LocalTable, public Owner {
public:
    enum class Result { None, Won, Lost, Draw };

    struct Call {
        std::string name;
        Value::List args;
    };

    explicit HeadlessTable(GameSetup setup);

    virtual LocalEngine& engine() = 0;
    /// Does what the real table does on opening: by default it requests "onBeginConfirmation".
    virtual void start();
    /// Called whenever nothing is pending: `send` the user's next play. Sending nothing is a stall.
    virtual void playUser() = 0;
    /// Called after every step: `require` what must always hold.
    virtual void checkInvariants() = 0;

    /// A request to the engine, which arrives after the same delay as from a real table.
    void send(std::string name, Args args = {});

    /// True from `endGame` on.
    bool isFinished() const { return finished_; }
    Result result() const { return result_; }
    const std::vector<std::string>& violations() const { return violations_; }
    const std::vector<Seconds>& decisionTimes() const { return decisionTimes_; }
    void require(bool holds, std::string_view what);

    /// What the engine has told the table, oldest first.
    const std::vector<Call>& calls() const { return calls_; }
    /// Hands the calls over as texts like `enterPlayer["SOUTH", "user", "av01"]`, and forgets them.
    std::vector<std::string> takeCalls();

    /// Stands in for the settings store, so that no game here touches the player's own.
    std::set<std::string> flags;

    void showLevelDialog(std::function<void(BotLevel)> onChosen) override;
    void appendStep(std::chrono::milliseconds delay, std::function<void()> step) override;
    void enterPlayer(const std::string& position, const std::string& nick, const std::string& avatar) override;
    void setCurrentPlayer(const std::string& position) override;
    void drawBotsButton() override;
    void hideBotsButton() override;
    void errorMessage(const std::string& text) override;
    void userMessage(const std::string& nick, const std::string& text, const std::string& position) override;
    void endGame(const Value& gameInfo) override;
    void iWon() override;
    void iLost() override;

protected:
    /// For the engine: the user is "user", the bots "bot-0" to "bot-8", a text is its key followed by the argument,
    /// a logged error is a violation, and the stopwatch counts this thread's CPU time.
    EngineContext context();
    /// The user's own source, so that the engine's draws do not depend on how the user chooses.
    RandomSource& userRandom() { return userRandom_; }
    template <class List>
    auto pickAny(const List& choices) {
        return choices.at(static_cast<std::size_t>(userRandom_.below(static_cast<int>(choices.size()))));
    }

    void record(std::string name, Args args = {});
    /// Engines report a draw as a loss; a game that has draws corrects that with this.
    void recordDraw() { result_ = Result::Draw; }

private:
    BotLevel level_;
    RandomSource engineRandom_;
    RandomSource userRandom_;
    Instant timelineEnd_{};
    bool finished_ = false;
    Result result_ = Result::None;
    std::vector<Call> calls_;
    std::vector<std::string> violations_;
    std::vector<Seconds> decisionTimes_;
};

} // namespace kelmora::selfplay
