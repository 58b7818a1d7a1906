/*
 * Shows a finished match's standings and gives the table back to the game screen. showInfo must
 * run first: it wires the buttons, fills in the places and starts the one-second countdown that
 * ends in close. Sharing holds that countdown while a cover screen waits for the social network's
 * answer, and sharing_ is non-null for as long as the cover is wanted.
 */
#include "mobile/maumau/MauMauEndScreen.h"

#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/screen/LoadingScreen.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/maumau/Part.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Image.h"
#include "platform/display/Stage.h"

namespace kelmora::maumau {
namespace {

constexpr int SECONDS_SHOWN = 10;
constexpr double SLOT_PITCH = 132;
constexpr int SHARE_QUALITY = 85;

} // namespace

void MauMauEndScreen::showInfo() {
    for (const char* name : {"exit", "shareButton", "jogarButton"})
        Feedback::addFeedback(child(name));
    child("exit").onTap(own([this] { table_.goBack(); }));
    child("shareButton").onTap(own(&MauMauEndScreen::share));
    child("jogarButton").onTap(own(&MauMauEndScreen::close));
    text("shareButton.label").setText(tr("share"));
    text("jogarButton.label").setText(tr("playAgain"));
    text("nextMatch").setText(tr(inTournament() ? "thisWindowWill" : "maumauNextMatch"));
    if (inTournament()) {
        child("jogarButton").hide();
        // The share button is centred because the play-again button beside it has just been
        // hidden.
        child("shareButton").setX((Layout::WIDE_SIDE - child("shareButton").width()) / 2);
    }
    showStandings();
    countdown_.start(1s, own(&MauMauEndScreen::onTick));
    onTick();
}

void MauMauEndScreen::showStandings() {
    // A draw means nobody has points above zero, which also holds for an empty list.
    const bool isDraw = std::ranges::none_of(standings_, [](const Standing& standing) { return standing.points > 0; });
    text("winner").setText(tr(isDraw ? "drawed" : "maumauWinner"));
    child("trophy").setVisible(!isDraw);
    child("first").setVisible(!standings_.empty());
    for (std::size_t place = 0; place < standings_.size(); ++place) {
        if (place == 0) {
            showPlayer(child("first"), standings_[place]);
            continue;
        }
        Clip& slot = child("others").addChild(makeClip("MauMauEndSlot"));
        // Place 0 has its own clip, so the rest are centred around x = 0: with four players,
        // places 1 to 3 land at -132, 0 and 132.
        slot.setX((static_cast<double>(place) - static_cast<double>(standings_.size()) / 2) * SLOT_PITCH);
        slot.text("place").setText(isDraw ? "" : std::to_string(place + 1) + "º");
        showPlayer(slot, standings_[place]);
    }
}

void MauMauEndScreen::showPlayer(Clip& slot, const Standing& standing) const {
    const std::string nick = table_.getNickByPosition(standing.seat);
    slot.text("player").setText(nick);
    slot.text("points").setText(tr("maumauPoints", standing.points));
    auto& avatar = slot.child<Avatar>("avatar");
    avatar.disableClick();
    if (const Avatar* seated = table_.getAvatar(nick))
        avatar.showSameAs(*seated);
}

void MauMauEndScreen::onTick() {
    // The text counts from 10 at tick 0 to 0 at tick 10, and tick 11 closes the screen.
    if (countdown_.ticks() > SECONDS_SHOWN)
        close();
    else
        text("time").setText(tr("maumauSeconds", SECONDS_SHOWN - countdown_.ticks()));
}

void MauMauEndScreen::share() {
    if (sharing_)
        return;
    // Equal scores list later seats first, so a user who ties for the lowest score does not count
    // as the winner here.
    const bool won = !standings_.empty() && standings_.front().seat == MY_SEAT;
    const auto onAnswer = [this, won](const SocialOutcome& outcome) {
        // After a cancel sharing_ is already null, so a late answer is dropped.
        if (!stopWaiting())
            return;
        countdown_.resume();
        if (outcome.success)
            Dialogs::showOverlay(tr(won ? "victory_shared" : "played_game_shared"));
    };
    const std::string message =
        tr(won ? "fbShareTxt" : "fbShareTxtPlayed", table_.getRealName(), DeviceID::getDeviceName());
    // If posting cannot start, no cover goes up and the countdown runs on.
    if (!FacebookUtil::postImg(message, Layout::stage().screenshot().encodeJpeg(SHARE_QUALITY), own(onAnswer)))
        return;
    countdown_.stop();
    sharing_ = make<LoadingScreen>();
    sharing_->cancelled.connect(own([this] {
        stopWaiting();
        // A tournament table has no other way on.
        if (inTournament())
            countdown_.resume();
    }));
    table_.addScreen(sharing_, true);
}

bool MauMauEndScreen::stopWaiting() {
    // Emptying sharing_ first makes a second call return false.
    const auto cover = std::exchange(sharing_, nullptr);
    if (cover && cover->parentScreen())
        cover->close();
    return cover != nullptr;
}

void MauMauEndScreen::close() {
    // A tap and the last tick can both get here; once detached, the second call does nothing.
    if (!parent())
        return;
    countdown_.stop();
    table_.onMatchEnded();
    SoundMananger::stopLoop();
    removeFromParent();
    table_.onGameEnded();
}

} // namespace kelmora::maumau
