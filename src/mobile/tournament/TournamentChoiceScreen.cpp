/*
 * Runs the tournament lobby from three server replies: the start times, the levels and the
 * subscriber counts. Each reply updates its own state and redraws the cards, so they may arrive in
 * any order. A tapped card either subscribes the player or goes through `tournamentSelected`,
 * which asks for the fee if needed and opens the waiting room. The levels and the chosen level are
 * static and outlive the screen, so `levelsArrived_` tells whether they belong to this visit. A
 * timer looks for new start times after each full minute and reloads the lists when they differ.
 */
#include "mobile/tournament/TournamentChoiceScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/tournament/SubscriptionDialog.h"
#include "mobile/tournament/TournamentLook.h"
#include "mobile/tournament/TournamentPreScreen.h"
#include "mobile/tournament/TournamentRules.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/LocaleFormat.h"

namespace kelmora {
namespace {

constexpr std::size_t TABS = 4;
constexpr std::array PLACEHOLDER_TITLES{"top500", "top2000", "kelTournament", "openTournament"};
/// A game's only level passes for the beginners' one, in its trophy and in the subscriber counts.
constexpr int SINGLE_LEVEL_TROPHY = 3;
constexpr int SINGLE_LEVEL_INDEX = 2;
/// Starts fall on whole minutes. The server gets a second to move on to the next one.
constexpr std::chrono::milliseconds MINUTE = 1min, PAST_THE_MINUTE = 1s;

bool hasSingleLevel() {
    return TournamentChoiceScreen::tournamentData && TournamentChoiceScreen::tournamentData->size() == 1;
}

// `subscribe` stores and `playersOf` reads through this, so their keys agree. An only level with
// index 0 is counted under 2.
int countedAs(int tournamentIndex) {
    return hasSingleLevel() ? SINGLE_LEVEL_INDEX : tournamentIndex;
}

const QXMETournamentData* chosenLevel() {
    // The selection holds a level's own index, not its place in the list. An absent or non-numeric
    // one gives null.
    const auto index = QXStringUtils::parseInt(TournamentChoiceScreen::selectedTournamentType.value_or(""));
    return index ? TournamentChoiceScreen::getTournamentData(*index) : nullptr;
}

} // namespace

const QXMETournamentData* TournamentChoiceScreen::getTournamentData(int tournamentIndex) {
    if (!tournamentData)
        return nullptr;
    const auto found = std::ranges::find(*tournamentData, tournamentIndex, &QXMETournamentData::index);
    // The pointer leads into `tournamentData` and is invalid once `onLevels` replaces the list.
    return found == tournamentData->end() ? nullptr : &*found;
}

std::string TournamentChoiceScreen::getTournamentTitle() {
    const QXMETournamentData* level = chosenLevel();
    return level ? level->title : "tournament";
}

int TournamentChoiceScreen::getTournamentTrophy() {
    const QXMETournamentData* level = chosenLevel();
    return level ? level->getTrophyFrameNumber() : 0;
}

int TournamentChoiceScreen::getPlayersOnline(int tournamentIndex) {
    return tournament::playersOnline(RoomChoiceScreen::onlineUsers, Selection::selectedGameType, tournamentIndex,
                                     hasSingleLevel());
}

void TournamentChoiceScreen::setGameLogo(Clip& spot) {
    const std::string& game = Selection::selectedGameType;
    spot.child("bg_color").setTint(Selection::gameColor(game));
    lobbyLook::showCategory(spot, game);
    lobbyLook::placeLogo(*spot.parent(), getGameLogoClip(game), lobbyLook::logoArea(spot));
}

void TournamentChoiceScreen::resume(std::optional<int> tournamentIndex) {
    auto& choice = getActiveScreen().push<TournamentChoiceScreen>();
    if (!tournamentIndex)
        return;
    // Set before the room is made, since the title and trophy lookups go by it.
    selectedTournamentType = std::to_string(*tournamentIndex);
    choice.switchTo(make<TournamentPreScreen>(*tournamentIndex, ""));
}

void TournamentChoiceScreen::init() {
    Screen::init();
    setBackground(lobbyLook::makeLayout("TournamentChoiceScreenBg"));
    initBackground();
    lobbyLook::addProfileHeader(*background, "menu", "menu2");
    bottomBar->ajustBottomBar();
    // Without a login nothing is requested here, and a new screen keeps its placeholder cards.
    if (!QXMEUser::isNotLogged())
        requestLists();
    watchStart();
}

void TournamentChoiceScreen::reinit() {
    // An unchanged orientation means that the screen was covered and is back, so a refresh will
    // do. A turn rebuilds it through `init`.
    if (lastOri == isLandscape()) {
        showCards(); // the language may have changed
        // The start that it was left for has passed.
        if (QXMESharedController::getInstance().isConnected())
            requestLists();
    } else {
        // The dialog was laid out for the old orientation. Its level waits in `pendingChoice_`,
        // and once `init` has requested the lists again, `onLevels` brings the question back in
        // the new layout.
        const bool wasAsking = closeFeeDialog();
        if (wasAsking)
            pendingChoice_ = selectedTournamentType;
        init();
    }
    updateCoins();
}

void TournamentChoiceScreen::languageChanged() {
    Screen::languageChanged();
    showCards();
}

void TournamentChoiceScreen::deInit() {
    closeFeeDialog();
    // `onLevels` normally takes the loading sign down. If its reply is still due, leaving has to
    // do it.
    if (awaitsLevels_)
        removeSimpleLoading();
    Screen::deInit();
}

void TournamentChoiceScreen::initBackground() {
    setGameLogo(background->child("header.logoSpot"));
    for (std::size_t tab = 0; tab < TABS; ++tab) {
        background->child("time" + std::to_string(tab + 1)).onTap(own([this, tab] {
            // Ignoring tabs without a time keeps any `selectedTab_` above 0 a valid index into
            // `times_`, which `subscribe` relies on.
            if (tab >= times_.size())
                return;
            selectedTab_ = tab;
            showTabs();
            showCards();
        }));
    }
    background->child("abaBackground.plusBtn").onTap(own([] { SitePages::openLink("getTournamentTimesUrl"); }));
    showTabs();
    showCards();
    Screen::initBackground();
}

void TournamentChoiceScreen::requestLists() {
    const auto onSubscribers = [this](const Value& reply) {
        const auto counts = reply.to<std::vector<std::vector<int>>>();
        // The first row belongs to the second tab, since the first tab shows the players online
        // instead. A 7 at counts[0][2] is stored under {1, 2}.
        for (std::size_t later = 0; later < counts.size(); ++later)
            for (std::size_t level = 0; level < counts[later].size(); ++level)
                subscribers_[{later + 1, static_cast<int>(level)}] = counts[later][level];
        showCards();
    };
    showSimpleLoading();
    awaitsLevels_ = true;
    auto& server = QXMESharedController::getInstance();
    const std::string& game = Selection::selectedGameType;
    askServer("getOrderedTournamentTimes", {game, minutesBehindUtc(Scheduler::getInstance().wallClock())},
              own(&TournamentChoiceScreen::onTimes));
    askServer("getTournamentDataAndType", {game}, own(&TournamentChoiceScreen::onLevels));
    server.propagateMethodCallback("MobileLoginHandler.getAllSubscribedPlayers", own(onSubscribers), game);
}

void TournamentChoiceScreen::watchStart() {
    const std::chrono::milliseconds now(Scheduler::getInstance().wallClock());
    // At 18:04:20 this waits 41 seconds, until 18:05:01. Exactly on a minute it waits 61.
    startWatch_.startOnce(MINUTE + PAST_THE_MINUTE - now % MINUTE, own(&TournamentChoiceScreen::renewStart));
}

void TournamentChoiceScreen::renewStart() {
    // Rearmed before the early return, or the watch would end the first time it fired under
    // another screen.
    watchStart();
    if (&getActiveScreen() != this)
        return;
    // Asks for the times alone and without the loading sign. The full request follows only if they
    // differ from those shown.
    const auto onReply = [this](const Value& times) {
        // Once uncovered again, it asks by itself.
        if (&getActiveScreen() == this && !times.isNull() && times.to<std::vector<std::string>>() != times_)
            requestLists();
    };
    QXMESharedController::getInstance().propagateMethodCallback("MobileLoginHandler.getOrderedTournamentTimes",
                                                                own(onReply), Selection::selectedGameType,
                                                                minutesBehindUtc(Scheduler::getInstance().wallClock()));
}

void TournamentChoiceScreen::onTimes(const Value& times) {
    // The old list is kept to find the chosen time again and to tell whether an open fee question
    // is out of date.
    const auto before = std::exchange(times_, times.to<std::vector<std::string>>());
    if (times_ != before) {
        // The chosen time has moved up if the one before it has passed.
        const auto chosen =
            selectedTab_ < before.size() ? std::ranges::find(times_, before[selectedTab_]) : times_.end();
        // With 18:00, 19:00 and 20:00 shown and 20:00 chosen, a new list starting at 19:00 moves
        // the choice from tab 2 to tab 1. A time that is gone falls back to the first tab.
        selectedTab_ = chosen == times_.end() ? 0 : chosen - times_.begin();
    }
    showTabs();
    showCards();
    // The fee was for the start that has passed.
    if (times_ != before && closeFeeDialog())
        tournamentSelected(std::string(*selectedTournamentType));
}

void TournamentChoiceScreen::onLevels(const Value& levels) {
    // Comes before the null check, so that a failed reply does not leave the loading sign up. A
    // pending choice then stays for a later reply.
    removeSimpleLoading();
    awaitsLevels_ = false;
    if (levels.isNull())
        return;
    tournamentData = levels.to<std::vector<QXMETournamentData>>();
    // Set before the calls below, because `showCards` would still draw placeholders and
    // `tournamentSelected` would put the choice off again.
    levelsArrived_ = true;
    showCards();
    // Taking the choice out keeps later reloads from opening the level a second time.
    if (const auto choice = std::exchange(pendingChoice_, std::nullopt))
        tournamentSelected(*choice);
}

void TournamentChoiceScreen::showTabs() {
    for (std::size_t index = 0; index < TABS; ++index) {
        Clip& tab = background->child("time" + std::to_string(index + 1));
        tab.gotoAndStop(index == selectedTab_ ? "on" : "off");
        // Tabs beyond the received times are blanked, which also clears a time from an earlier
        // list.
        tab.text("time").setText(index < times_.size() ? times_[index] : "");
    }
}

void TournamentChoiceScreen::showCards() {
    for (std::size_t place = 0; place < PLACEHOLDER_TITLES.size(); ++place) {
        Clip& card = background->child("choice" + std::to_string(place + 1));
        // Each redraw may add a tap handler. Without this they would pile up, and a card that has
        // become locked would still react.
        card.off(Pointer::Tap);
        // Before the levels arrive every card shows a placeholder. Afterwards the cards beyond the
        // last level are hidden, and the visibility test below thereby keeps the index within the
        // list.
        card.setVisible(!levelsArrived_ || place < tournamentData->size());
        if (!levelsArrived_) {
            const int index = static_cast<int>(place);
            card.child("trophy").gotoAndStop(index + 1);
            card.text("title").setText(tr(PLACEHOLDER_TITLES[place]));
            card.text("enter.players").setText(playersOf(index));
        } else if (card.visible()) {
            showLevel(card, (*tournamentData)[place]);
        }
    }
}

void TournamentChoiceScreen::showLevel(Clip& card, const QXMETournamentData& level) {
    // A level is locked when `hasTopRequirement` is false, but a game's only level is open
    // regardless.
    const bool locked = !level.hasTopRequirement && !hasSingleLevel();
    card.gotoAndStop(locked ? "locked" : "open");
    // The button has the same frame names as the card, so it follows the frame just chosen.
    card.child("enter").gotoAndStop(card.currentFrame());
    card.text("title").setText(tr(level.title));
    card.text("enter.text").setText(tr(selectedTab_ == 0 ? "enter" : "subscribe"));
    card.text("enter.players").setText(playersOf(level.index));
    if (locked) {
        const auto requirement = level.getTopRankRequirement();
        card.child("trophy").gotoAndStop(level.type == "intermediary" ? 2 : 1);
        card.text("desc").setText(requirement ? tr("youAreNotTheBest", *requirement) : tr("tournamentLocked"));
        // Leaves before the tap handler is added, so a locked card does nothing.
        return;
    }
    tournament::showTrophy(card.child("trophy"), hasSingleLevel() ? SINGLE_LEVEL_TROPHY : level.getTrophyFrameNumber());
    card.text("desc").setText(tournament::prizeText(level, true));
    // The index is copied because `level` refers into a list that a reload replaces. The tab is
    // read at the tap, not at the drawing.
    card.onTap(own([this, index = level.index] {
        // The empty instant lifts the delay on the fee question's button, as the player has just
        // asked for it.
        if (selectedTab_ == 0)
            tournamentSelected(std::to_string(index), {});
        else
            subscribe(index);
    }));
    addFeedback(card);
}

int TournamentChoiceScreen::playersOf(int tournamentIndex) const {
    if (selectedTab_ == 0)
        return getPlayersOnline(tournamentIndex);
    // A level with no count received yet shows 0.
    const auto found = subscribers_.find({selectedTab_, countedAs(tournamentIndex)});
    return found == subscribers_.end() ? 0 : found->second;
}

void TournamentChoiceScreen::subscribe(int tournamentIndex) {
    // The tab is kept from the moment of the tap, since the player may switch tabs before the
    // reply arrives.
    const auto onReply = [this, tab = selectedTab_](const Value& reply) {
        if (!reply.isNull()) {
            // The reply carries the level's index and its new count, so the card is updated
            // without another request.
            subscribers_[{tab, countedAs(reply.at(0).toInt())}] = reply.at(1).toInt();
            showCards();
        }
        showOverlay(tr(reply.isNull() ? "alreadySubscribed" : "youAreSubscribed"));
    };
    askServerOnce("subscribePlayerInTournament",
                  {Selection::selectedGameType, tournamentIndex, times_.at(selectedTab_)}, own(onReply));
}

void TournamentChoiceScreen::tournamentSelected(const std::string& selectedTournament, Instant earliestOk) {
    if (!levelsArrived_) {
        // A later choice replaces an earlier one that is still waiting.
        pendingChoice_ = selectedTournament;
        return;
    }
    // An invitation's choice comes late, and the player may have gone on by then.
    if (&getActiveScreen() != this)
        return;
    // Has to precede `chosenLevel`, which reads it.
    selectedTournamentType = selectedTournament;
    const QXMETournamentData* level = chosenLevel();
    if (!level)
        return;
    // Drops a question that is still open, so that two never lie on top of each other.
    closeFeeDialog();
    // Entering concerns the first start whichever tab is selected. The hour is empty while the
    // times are still due.
    const std::string hour = times_.empty() ? "" : times_.front();
    // A free level, or a fee accepted recently for this same start, opens the waiting room without
    // a question.
    if (level->inscriptionCoins <= 0 || SubscriptionDialog::hasAlreadyShownSubscriptionDialog(level->index, hour)) {
        push<TournamentPreScreen>(level->index, hour);
        return;
    }
    feeDialog_ = make<SubscriptionDialog>();
    feeDialog_->init(level->index, hour, level->inscriptionCoins);
    // An early tap meant for whatever was there before must not accept the fee.
    ignoreBefore(earliestOk, feeDialog_->child("ok"));
    // It stays through a turn, for `reinit` to renew it.
    StageBands::show(*feeDialog_).onTurn(own([] {}));
}

bool TournamentChoiceScreen::closeFeeDialog() {
    const auto dialog = std::exchange(feeDialog_, nullptr);
    // A dialog that the player has closed is still held here but has no parent. It counts as not
    // open, so `reinit` and `onTimes` do not bring it back.
    if (!dialog || !dialog->parent())
        return false;
    dialog->removeFromParent();
    return true;
}

void TournamentChoiceScreen::goBack() {
    close();
    goBackToScreen<RoomChoiceScreen>();
}

} // namespace kelmora
