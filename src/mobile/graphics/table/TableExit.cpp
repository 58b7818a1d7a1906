#include "mobile/graphics/table/TableExit.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/component/ConfirmOverlay.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/GameMenuModern.h"
#include "mobile/graphics/table/TableControls.h"
#include "mobile/graphics/table/VotePanel.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/system/LocalEngine.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

/// Time to read why.
constexpr Seconds KICK_DELAY = 3s;
/// The engine outlives its table by this much, so that it gets the "quit".
constexpr Seconds ENGINE_GRACE = 1s;

/// A practice game that was left a moment ago.
struct LeftPractice {
    std::string game;
    DelayedCall release;
};
LeftPractice leftPractice;

void reportPracticeOver() {
    // Outside offline mode this call is also what notices a link that died during the game.
    if (!AppState::offlineMode)
        QXMESharedController::getInstance().propagateMethod("MobileLoginHandler.unregisterUserPlayingOffline",
                                                            leftPractice.game);
}

/// Cancels whatever the objects of a tree have pending.
void silence(DisplayObject& object) {
    stopTweens(object);
    object.cancelCallbacks();
    if (const auto* clip = dynamic_cast<Clip*>(&object))
        for (const auto& child : std::vector(clip->children()))
            silence(*child);
}

} // namespace

TableExit::TableExit(GameScreen& table, TableControls& controls)
    : TablePart(table), controls_(controls), startTime_(Scheduler::getInstance().wallClock()) {}

void TableExit::goBack() {
    // A question covers all else in the table's own layers.
    if (controls_.declineQuestion())
        return;
    if (table_.menuModern && table_.menuModern->goBack())
        return;
    if (Dialogs::co && Dialogs::co->onStage())
        Dialogs::onCancelCo();
    else if (Chat* panel = table_.chat(); panel && panel->open)
        panel->closeChat();
    else if (table_.roomType == "TORNEIO")
        table_.errorMessage("cantLeaveTournament");
    else
        askToLeave();
}

void TableExit::askToLeave(Instant earliestYes) {
    controls_.showInSharedSlot(
        exitQuestion([this] { leave(); }, [this] { askToLeave(Dialogs::onceNoticed()); }, earliestYes));
}

void TableExit::askToClose(Instant earliestYes) {
    const auto leaveAndExit = [this] {
        leave();
        Screen::exit();
    };
    const auto asked = exitQuestion(
        leaveAndExit, [this] { askToClose(Dialogs::onceNoticed()); }, earliestYes);
    asked->setName("confirmation");
    showVotePanel(*asked, table_, {});
    closeQuestion_ = asked;
}

std::shared_ptr<ConfirmOverlay> TableExit::exitQuestion(std::function<void()> onYes, std::function<void()> askAgain,
                                                        Instant earliestYes) {
    const auto answer = [=, this, wasRunning = table_.isGameRunning(), asked = table_.gamesBegun()] {
        // The player has not agreed to lose the stake of a game that was dealt since, nor cards that were bought.
        const bool newStake = table_.isGameRunning() && (!wasRunning || table_.gamesBegun() != asked);
        newStake && !engine_ ? askAgain() : onYes();
    };
    return make<ConfirmOverlay>(tr("areYouSureExit"), Dialogs::Button{tr("no")},
                                Dialogs::Button{tr("yes"), own(answer), earliestYes});
}

bool TableExit::askBeforeClosing() {
    const auto question = closeQuestion_.lock();
    if (!table_.isGameRunning() || (question && question->onStage()) || toldOfTournament_)
        return false;
    // Whatever lies over the table would hide the answer.
    SitePages::closeWebViewer();
    if (table_.parentScreen())
        ScreenStack::goBackToScreen<GameScreen>();
    if (table_.roomType == "TORNEIO") {
        toldOfTournament_ = true;
        table_.errorMessage("cantLeaveTournament");
        return true;
    }
    Dialogs::onCancelCo();
    askToClose();
    return true;
}

void TableExit::leave() {
    table_.exiting.emit();
    table_.forceClose();
    if (table_.roomType == "TREINO")
        Selection::selectedRoomType.clear();
}

void TableExit::onPlayerKicked(const Position& position, const std::string& messageKey) {
    const bool known = ResourceBundle::getMessages(true).has(messageKey);
    table_.errorMessage(known ? tr(messageKey, table_.getNickByPosition(position)) : messageKey);
    if (position == table_.myPlayerPos)
        after(KICK_DELAY, table_.own(&GameScreen::forceClose));
}

void TableExit::keepEngine(std::shared_ptr<LocalEngine> engine) {
    engine_ = std::move(engine);
    leavesRecord_ = QXMEUser::isNotLogged();
    if (!leftPractice.release.pending())
        return;
    // From one practice game to the next the link stays idle, and the server hears of the end before the beginning.
    leftPractice.release.cancel();
    reportPracticeOver();
}

void TableExit::close() {
    // A player's card is a dialog over the table, and would be left standing on nothing.
    if (auto* card = ScreenStack::activeAs<UserInteractionScreen>(); card && card->parentScreen() == &table_)
        card->close();
    table_.close();
}

void TableExit::retire() {
    retired_ = true;
    close();
}

void TableExit::release() {
    releaseEngine();
    SoundMananger::stopLoop();
    controls_.hideBusyIcon();
    if (Dialogs::co && Dialogs::co->isInside(table_))
        Dialogs::onCancelCo();
    // One that came behind the banner lies on another screen.
    table_.closeOptionDialog();
    if (table_.menuModern)
        table_.menuModern->closeLayers();
    silence(table_);

    // A practice game that replaces this one has the same stand-in.
    if (const auto user = QXMEUser::getInstance(); user && user->id == QXMEUser::OFFLINE_ID && !retired_)
        QXMEUser::setInstance(nullptr);
    GameFactory::forgetGame(table_);
    Layout::tableScaleX = Layout::tableScaleY = 1;
    if (Screen::watchVideo)
        Screen::watchVideo->checkIfCanShow();
    if (!Screen::loadingBanner && !retired_)
        Rotation::restoreAspectRatio();
    const auto openFor = Scheduler::getInstance().wallClock() - startTime_;
    QXMESharedController::log("gamescreen closed after " + std::to_string(openFor) + "ms");
}

void TableExit::releaseEngine() {
    if (!engine_)
        return;
    engine_->detach();
    leftPractice.game = table_.gameType;
    leftPractice.release = after(ENGINE_GRACE, appOwner().own([engine = std::move(engine_)] {
        QXMESharedController::restoreNetwork();
        reportPracticeOver();
    }));
}

} // namespace kelmora
