#pragma once

#include "mobile/connection/CallTable.h"
#include "mobile/system/EngineContext.h"
#include "mobile/system/LocalTable.h"
#include "mobile/system/Seat.h"
#include "platform/time/Scheduler.h"
#include "playtree/Stopwatch.h"

namespace kelmora {

/// Stands in for the game server in practice play. The table's requests arrive by name, and the engine answers
/// through the table's own operations. Once the user has left, no request, delayed step or dialog choice runs.
class LocalEngine : public CallTarget {
public:
    /// A request that the engine does not know changes nothing, as at the server.
    Value invoke(std::string_view name, const Args& args = {}) override;

    /// "quit" detaches the engine; other actions are ignored.
    virtual void onPropagableAction(const std::string& action, const Value& other);

    /// Lets go of the table. A table that may be freed before its "quit" arrives calls this itself.
    void detach();
    bool isDetached() const { return table_ == nullptr; }

    BotLevel botLevel() const { return botLevel_; }

protected:
    using Step = std::function<void()>;

    LocalEngine(LocalTable& table, EngineContext context);

    /// Adds "onPropagableAction", and accepts the calls common to all tables without acting on them.
    void registerCalls(CallTable& calls) override;

    /// Throws once detached.
    LocalTable& table() const;
    const EngineContext& context() const { return context_; }
    RandomSource& random() const { return context_.random; }

    /// Shows the level dialog; the choice becomes `botLevel` before `onChosen` runs.
    void askLevel(std::function<void(BotLevel)> onChosen);
    void setBotLevel(BotLevel level) { botLevel_ = level; }

    /// Enter the user at south, or the bot with that index in the roster, and say who it is.
    PlayerIdentity seatUser();
    PlayerIdentity seatBot(Seat seat, int botIndex);

    /// The engine owns these steps, so they may capture `this`.
    DelayedCall later(Seconds delay, Step step);
    /// Runs `delay` after the animations that the table has queued so far.
    void afterAnimations(Seconds delay, Step step);
    /// Drops every step still pending, as when a game ends with a bot about to move.
    void cancelSteps() { steps_.cancelCallbacks(); }

    /// Runs one decision of a bot on the stopwatch and returns its result.
    template <class Decide>
    auto think(Decide decide) {
        const Seconds start = context_.stopwatch();
        auto decision = decide();
        finishThinking(start);
        return decision;
    }
    Seconds lastThinkingTime() const { return lastThinkingTime_; }
    /// Counts from now: for a search that has a time limit.
    Stopwatch startStopwatch() const;

private:
    void finishThinking(Seconds start);

    LocalTable* table_;
    EngineContext context_;
    BotLevel botLevel_ = BotLevel::Easy;
    Seconds lastThinkingTime_{};
    Owner steps_;
};

/// The base of one game's engine: `Table` is that game's extension of `LocalTable`.
template <class Table>
class LocalEngineFor : public LocalEngine {
protected:
    LocalEngineFor(Table& table, EngineContext context) : LocalEngine(table, std::move(context)), gameTable_(table) {}

    /// Throws once detached.
    Table& table() const {
        LocalEngine::table();
        return gameTable_;
    }

private:
    Table& gameTable_;
};

} // namespace kelmora
