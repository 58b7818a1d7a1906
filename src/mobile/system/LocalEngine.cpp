/*
 * Answers a table's named calls in place of a server and schedules the engine's own steps. The
 * null table pointer marks the engine as detached, and each way to the table checks it. Delayed
 * steps, steps after animations and the dialog's callback all belong to one owner, so a single
 * cancellation stops them together.
 */
#include "mobile/system/LocalEngine.h"

#include "platform/core/Log.h"

namespace kelmora {

LocalEngine::LocalEngine(LocalTable& table, EngineContext context) : table_(&table), context_(std::move(context)) {}

Value LocalEngine::invoke(std::string_view name, const Args& args) {
    if (!isDetached() && hasCall(name))
        return CallTarget::invoke(name, args);
    logging::debug("The local engine drops the call " + std::string(name));
    return {};
}

void LocalEngine::registerCalls(CallTable& calls) {
    calls.add("onPropagableAction", this, &LocalEngine::onPropagableAction, nullptr);
    calls.ignore({"onBeginConfirmation", "onFillWithBots", "selectBotLevel", "onReadyToPlay", "onEndMatch", "onEndGame",
                  "onUserMessage", "offerDraw", "setDrawOffered", "drawAccepted", "acceptRestrictedPlayer",
                  "declineRestrictedPlayer", "mobileReady", "disableAwayMode"});
}

void LocalEngine::onPropagableAction(const std::string& action, const Value&) {
    if (action == "quit")
        detach();
}

void LocalEngine::detach() {
    // Clearing the pointer first means that no new step can be scheduled from here on; the steps
    // already pending are then dropped.
    table_ = nullptr;
    cancelSteps();
}

LocalTable& LocalEngine::table() const {
    if (isDetached())
        throw std::logic_error("The local engine has left its table");
    return *table_;
}

void LocalEngine::askLevel(std::function<void(BotLevel)> onChosen) {
    // The callback belongs to steps_, so cancelSteps also silences a dialog that is still open.
    table().showLevelDialog(Callback<BotLevel>(steps_.own([this, onChosen = std::move(onChosen)](BotLevel level) {
        botLevel_ = level;
        onChosen(level);
    })));
}

PlayerIdentity LocalEngine::seatUser() {
    table().enterPlayer(seatName(Seat::South), context_.user.nick, context_.user.avatar);
    return context_.user;
}

PlayerIdentity LocalEngine::seatBot(Seat seat, int botIndex) {
    PlayerIdentity bot = context_.bot(botIndex);
    table().enterPlayer(seatName(seat), bot.nick, bot.avatar);
    return bot;
}

DelayedCall LocalEngine::later(Seconds delay, Step step) {
    // After the detach the caller gets an empty DelayedCall, and the step is discarded.
    return isDetached() ? DelayedCall() : after(delay, steps_.own(std::move(step)));
}

void LocalEngine::afterAnimations(Seconds delay, Step step) {
    // The table takes whole milliseconds, so the delay is rounded: 0.0126 seconds become 13.
    if (!isDetached())
        table_->appendStep(std::chrono::round<std::chrono::milliseconds>(delay),
                           Callback<>(steps_.own(std::move(step))));
}

Stopwatch LocalEngine::startStopwatch() const {
    // The clock is copied and the start read now, so the result does not refer to the engine. The
    // cast truncates: 1.9996 seconds read as 1999 milliseconds.
    return [clock = context_.stopwatch, start = context_.stopwatch()] {
        return std::chrono::duration_cast<std::chrono::milliseconds>(clock() - start);
    };
}

void LocalEngine::finishThinking(Seconds start) {
    // Stored before onDecision runs, so that lastThinkingTime is already up to date for it.
    lastThinkingTime_ = context_.stopwatch() - start;
    if (context_.onDecision)
        context_.onDecision(lastThinkingTime_);
}

} // namespace kelmora
