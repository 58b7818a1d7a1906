/*
 * Follows a tournament while it runs. Server calls store the games, the standings, the round and
 * the time, and `showTab` draws either the games or the classification from what is stored. Each
 * change of the clock updates the panel here and the time that the scoreboard of the user's table
 * reads. Since the handlers draw at once, `init` must have made the layout and the list before
 * they run; a later `init` draws the stored data again.
 */
#include "mobile/tournament/TournamentRoundScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/tournament/RoundRows.h"
#include "mobile/tournament/TournamentFinalScreen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr std::size_t STANDINGS_BATCH = 51;
constexpr std::size_t GAMES_BATCH = 25;

} // namespace

void TournamentRoundScreen::registerCalls(CallTable& calls) {
    TournamentRoomScreen::registerCalls(calls);
    // A new round brings the games tab to the front, even if the user was reading the
    // classification.
    calls.add("onStartRound", [this](tournament::Games games, int current, int total) {
        games_ = std::move(games);
        setCurrentRound(current, total);
        showTab(Tab::Games);
    });
    calls.add("endTournamentTurn", [this](tournament::Games games) {
        games_ = std::move(games);
        showTab(Tab::Games);
    });
    calls.add("updateRoundGame", this, &TournamentRoundScreen::updateRoundGame);
    calls.add("updateResults", this, &TournamentRoundScreen::updateResults);
    calls.add("setCurrentRound", this, &TournamentRoundScreen::setCurrentRound);
    calls.add("setTimeRemainingRound", [this](const std::string& time) { setTime(Phase::Round, time); });
    calls.add("setTimeNextRound", [this](const std::string& time) { setTime(Phase::NextRound, time); });
    calls.add("setTimeEndTournament", [this](const std::string& time) { setTime(Phase::End, time); });
    calls.add(
        "showFinalStandings",
        [this](tournament::Standings teams, std::vector<int> bonus, std::vector<std::vector<int>> levels,
               std::optional<std::vector<int>> coins) {
            switchTo(make<TournamentFinalScreen>(selectedLevel, FinalStandings{std::move(teams), std::move(bonus),
                                                                               std::move(levels), std::move(coins)}));
        },
        Value());

    calls.add("showEnterQueueDialog", [this](int queueSize, int /*round*/) { showEnterQueueDialog(queueSize); });
    // This warning and the next concern the user's own game, so they are shown over a table too
    // and replace an open message box.
    calls.add("showWarningTournamentBye", [this](int /*round*/) { showNotice(tr("warningTournamentBye"), true); });
    calls.add("showWarningGameEnded",
              [this](const Value& /*game*/, const std::string& text) { showNotice(text, true); });
    calls.add("showWarningNotInTournament", [this](int /*round*/, const Value& /*text*/) {
        // Unlike the two above, this one gives way: it is dropped if a table covers the screen or
        // a box is open.
        if (isFreeToAsk())
            showNotice(tr("warningNotInTournament"));
    });
    calls.add("reenterTable", [] { RoomScreen::reenterTable(); });
    calls.ignore({"initTournamentRound", "updateUsersCount"});
}

void TournamentRoundScreen::setUp() {
    // The signal comes with each `set` as well as with each tick, so the scoreboard's time follows
    // both; `setTime` takes back the first of these where it is unwanted.
    clock_.changed.connect(own([this] {
        remainingRoundTime = clock_.time();
        showClock();
    }));
}

void TournamentRoundScreen::init() {
    // A background from before means that the layout is being built again and the stored state
    // must be put back. On the first run there is nothing to show until the server calls.
    const bool rebuilt = background != nullptr;
    Clip& layout = openRoom("TournamentRoundScreenBg");
    list_ = std::make_unique<tournament::List>(layout.child("sc"));
    for (const auto& [name, shown] : {std::pair{"gamesTab", Tab::Games}, {"classTab", Tab::Classification}}) {
        layout.child(name).onTap(own([this, tab = shown] {
            // Without this, a tap on the games tab while it is already shown would leave the list
            // where it is.
            list_->scrollToTop();
            showTab(tab);
        }));
        addFeedback(layout.child(name));
    }
    if (isLandscape())
        wireInviteButton(layout.child("header.invitePlayer"));
    showClock();
    if (rebuilt) {
        // Round 0 means that the server has not named one yet, and the layout's own text stays.
        if (currentRound > 0)
            setCurrentRound(currentRound, totalRounds);
        showTab(tab_.value_or(Tab::Classification));
    }
}

void TournamentRoundScreen::deInit() {
    // A tick redraws the panel, so none may come once the screen is closing.
    clock_.stop();
    TournamentRoomScreen::deInit();
}

void TournamentRoundScreen::openChat() {
    if (chat().open)
        chat().closeChat();
    else
        TournamentRoomScreen::openChat();
}

void TournamentRoundScreen::setCurrentRound(int current, int total) {
    currentRound = current;
    totalRounds = total;
    background->text("gamesTab.curRound").setText(std::to_string(current) + "/" + std::to_string(total));
}

void TournamentRoundScreen::setTime(Phase phase, const std::string& time) {
    // The phase is set before the clock, whose signal at once draws the title that belongs to it.
    phase_ = phase;
    // If the round stands at 00:00:05 and the next is announced in 00:01:00, the scoreboard keeps
    // 00:00:05 until the first tick gives it 00:00:59.
    const std::string before = remainingRoundTime;
    clock_.set(time);
    // The other countdowns reach the table's scoreboard with their first tick.
    if (phase != Phase::Round)
        remainingRoundTime = before;
}

void TournamentRoundScreen::showClock() {
    Clip& panel = background->child("round");
    // The end of a round and the end of the tournament share frame 1.
    panel.gotoAndStop(phase_ == Phase::NextRound ? 2 : 1);
    panel.text("title").setText(tr(phase_ == Phase::Round       ? "roundEndsIn"
                                   : phase_ == Phase::NextRound ? "nextRoundIn"
                                                                : "tournamentEndsIn"));
    panel.text("time").setText(clock_.time());
}

void TournamentRoundScreen::updateResults(tournament::Standings standings) {
    standings_ = std::move(standings);
    // Only the first results open a tab. Later ones are stored and appear when a tab is next
    // drawn, so the list does not jump while the user reads.
    if (!tab_)
        showTab(Tab::Games);
}

// Takes in the result of one game: it replaces the game with the same id, corrects the standings,
// and then redraws. Before any games are known the result is just logged, and the standings stay
// untouched.
void TournamentRoundScreen::updateRoundGame(const QXMETournamentGame& game) {
    bool mine = false;
    if (games_) {
        for (auto& slot : *games_) {
            if (slot && slot->id == game.id) {
                // The first slot is the user's own game, the one that is drawn highlighted.
                slot = game;
                mine = mine || &slot == &games_->front();
            }
        }
        tournament::applyResult(standings_, game, QXMEUser::currentAlias());
    } else {
        QXMESharedController::log("NULL tournamentGameData");
    }
    // The user's own result opens the games tab; another game's redraws the tab that is open.
    showTab(mine ? Tab::Games : tab_.value_or(Tab::Games));
}

void TournamentRoundScreen::showTab(Tab tab) {
    // `exchange` stores the new tab and gives back the old one. The classification starts from the
    // top each time, while games redrawn on the same tab keep their scroll position.
    if (std::exchange(tab_, tab) != tab || tab == Tab::Classification)
        list_->scrollToTop();
    for (const char* name : {"gamesTab", "classTab", "playerHeader"}) {
        background->child(name).gotoAndStop(static_cast<int>(tab));
        translateTexts(background->child(name));
    }

    // The makers keep their own copies, since later batches must continue the list that is on show.
    if (tab == Tab::Games) {
        // An empty first slot means that the user has no game in this round. The classification
        // reads this flag too, and it stays as it was while the games are unknown.
        if (games_)
            showsBand_ = !games_->empty() && games_->front();
        const auto games = games_.value_or(tournament::Games());
        list_->show(games.size(), GAMES_BATCH, [games](std::size_t index) {
            // The list skips an empty slot, because null stands for no row.
            return games[index] ? tournament::makeGameRow(*games[index], index == 0) : nullptr;
        });
        return;
    }
    if (!standings_.empty())
        myPosition = standings_.front().pos;
    // Both must hold: the user was last seen with a game, and the first row is the user's own
    // team.
    const bool marked = showsBand_ && tournament::hasPinnedRow(standings_, QXMEUser::currentAlias());
    list_->show(standings_.size(), STANDINGS_BATCH, [teams = standings_, marked](std::size_t index) {
        return tournament::makeStandingRow(teams[index], marked && index == 0);
    });
}

void TournamentRoundScreen::showEnterQueueDialog(int queueSize) {
    // The question is dropped, not kept for later, when the user is at a table or has a box open.
    if (!isFreeToAsk())
        return;
    QXButton& ok = showNotice(tr("tournamentQueueDesc", queueSize)).okButton();
    ok.setLabel(tr("enterQueue"));
    ok.onTap(own([this] {
        const auto onReply = [](const Value& accepted) {
            // A reply that equals false gives the refusal; another reply counts as accepted, and a
            // failed request goes to the error handler.
            showOverlay(tr(accepted == Value(false) ? "enterQueueRefused" : "enterQueueOk"));
        };
        shared->propagateMethodWithErrorCallback("QXMERoomUserInterfaceDelegate.enterQueue", own(onReply),
                                                 plainError(*this));
    }));
}

} // namespace kelmora
