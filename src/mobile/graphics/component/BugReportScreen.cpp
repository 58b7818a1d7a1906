/*
 * Leads the player from a list of ticket kinds to a text form, and from there to a ticket on its
 * way to support. setUp wires the form, hides it and puts up the list; the kind chosen there shows
 * the form, asks a question first or opens a web page. sendTicketClicked checks the spacing, the
 * length and the connection in that order, takes the form off and leaves the sending to callbacks
 * of the app owner. The draft and the time of the last ticket live outside the form, so the next
 * one built finds them.
 */
#include "mobile/graphics/component/BugReportScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/Choice2Overlay.h"
#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/screen/SupportTicket.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

#include <utility>

namespace kelmora {
namespace {

constexpr int MINIMUM_LENGTH = 30;
constexpr Seconds TICKET_SPACING = 2min;
/// Lets the form leave the screen before the picture is taken.
constexpr Seconds SENDING_DELAY = 0.1s;
constexpr Seconds SUPPORT_LINK_CACHE_TIME = 10min;
constexpr const char* NO_GAME = "APP";

// Empty means that no waiting time applies: before the first ticket and after a refused one.
std::optional<Instant> lastTicket;

SupportTicket lobbyTicket(const std::string& text, bool aboutCoins) {
    SupportTicket ticket{text, NO_GAME, NO_GAME, DeviceID::getDeviceName()};
    // On the game choice screen an earlier selection is ignored and both fields stay "APP".
    // Elsewhere each field is replaced on its own, so a chosen game without a room still sends
    // "APP" as the room.
    if (!ScreenStack::activeIs(ScreenRole::GameChoice)) {
        if (!Selection::selectedGameType.empty())
            ticket.game = Selection::selectedGameType;
        if (!Selection::selectedRoomType.empty())
            ticket.room = Selection::selectedRoomType;
    }
    if (aboutCoins)
        ticket.device += " - " + tr("txtBugReportOpt1");
    return ticket;
}

/// The form is gone by now, so the outcome belongs to the app.
void sendTicket(const std::string& text, bool aboutCoins, const std::shared_ptr<ConfirmOverlay2>& sending) {
    // Stamped before the answer arrives, so a second ticket is held back while this one is under
    // way. A refusal resets it and the player may try again at once.
    lastTicket = Scheduler::getInstance().now();
    if (DeviceID::isAndroid())
        QXMESharedController::log("Device Info: " + DeviceID::getDeviceInfoString());

    const Reply onSent = appOwner().own([sending] {
        // The draft goes only now. After a refusal it stays, and setUp puts it into the next form.
        SupportTicket::draft.clear();
        sending->dismiss();
        if (ScreenStack::isTableActive())
            ScreenStack::getActiveScreen().showMessage(tr("msgSentToJanitor"));
        else
            Dialogs::showOverlay(tr("msgSentToJanitor"));
    });
    const Reply onRefused = appOwner().own([sending] {
        if (ScreenStack::isTableActive())
            QXMESharedController::log("SEND TICKET INSIDE GAME ERROR");
        lastTicket.reset();
        sending->dismiss();
        Dialogs::showOverlay(tr("ticketNotSent"));
    });
    if (ScreenStack::isTableActive())
        ScreenStack::getActiveScreen().sendTicket(text, onSent, onRefused, sending.get());
    else
        lobbyTicket(text, aboutCoins).send(onSent, onRefused, sending.get());
}

void tell(const std::string& message) {
    Dialogs::showOverlay(message, true);
}

} // namespace

void BugReportScreen::setUp() {
    current_ = ref(*this);
    if (Layout::isLandscape()) {
        gotoAndStop(Layout::isWidescreen(ScreenStack::getActiveScreen()) ? "wide" : "landscape");
        child("close").onTap(own(&BugReportScreen::closeOverlay));
        child("overlayBG").onTap(own(&BugReportScreen::closeOverlay));
    } else {
        child("cancel").onTap(own(&BugReportScreen::closeOverlay));
    }
    child<QXButton>("send").setLabel(tr("send"));
    child("send").onTap(own(&BugReportScreen::sendTicketClicked));
    text("msg").setText(SupportTicket::draft);
    text("msg").submitted.connect(own(&BugReportScreen::sendTicketClicked));
    ScreenStack::getActiveScreen().updateCoins();
    hide();
    offerKinds();
}

void BugReportScreen::offerKinds() {
    kinds_ = make<ComboBox>();
    kinds_->addItem(tr("txtBugReportOpt1"), own(&BugReportScreen::askAboutStatement));
    kinds_->addItem(tr("txtBugReportOpt2"), own(&BugReportScreen::showForm));
    kinds_->addItem(tr("txtBugReportOpt3"), own([this] {
                        SitePages::openLoggedIn("/index.jsp?page=zeladoria", SUPPORT_LINK_CACHE_TIME);
                        closeCombos();
                    }));
    kinds_->removedFromStage.connect(own([this] {
        if (!kindChosen_)
            takeOff();
    }));
    // A builder may drop the form while the list is still up.
    removedFromStage.connect(own(&BugReportScreen::closeCombos));
    StageBands::show(*kinds_);
}

void BugReportScreen::askAboutStatement() {
    creditsReport_ = true;
    // Hidden, not removed: with no kind chosen yet, removing the list would take the form off
    // before the question is answered.
    kinds_->hide();
    const auto question =
        Dialogs::showChoiceOverlay(tr("checkedStatement"), {tr("yes"), own(&BugReportScreen::showForm)},
                                   {tr("no"), own([] { SitePages::openCreditsReportWebView(); })});
    // However the question goes, the back key included, the list goes with it. A "yes" shows the form first.
    if (question)
        question->removedFromStage.connect(own([this] { post(own(&BugReportScreen::closeCombos)); }));
    else
        closeCombos();
}

void BugReportScreen::showForm() {
    // This must be set before closeCombos, whose removal handler reads it. When the last ticket is
    // too recent it is false, so the form goes together with the list.
    kindChosen_ = canSendTicket();
    setVisible(kindChosen_);
    closeCombos();
    if (kindChosen_)
        text("msg").focus();
}

void BugReportScreen::closeCombos() {
    kinds_->removeFromParent();
}

bool BugReportScreen::closeCurrent() {
    const auto form = currentInstance();
    if (!form || !form->parent())
        return false;
    form->takeOff();
    return true;
}

bool BugReportScreen::canSendTicket() {
    // A ticket 119 seconds after the last one is turned down, one after 120 seconds passes.
    if (!lastTicket || Scheduler::getInstance().now() - *lastTicket >= TICKET_SPACING)
        return true;
    tell(tr("onlyOneTicketPerMinute"));
    return false;
}

void BugReportScreen::sendTicketClicked() {
    const std::string message = text("msg").text();
    Layout::stage().setFocus(nullptr);
    if (!canSendTicket())
        return;
    // std::cmp_less_equal compares by value even if one side is unsigned and the other is signed.
    if (std::cmp_less_equal(QXStringUtils::length(message), MINIMUM_LENGTH))
        return tell(tr("minimumMsgSize", MINIMUM_LENGTH));

    // Saved before the connection check, so the text outlives both a missing connection and a form
    // that is already gone.
    SupportTicket::draft = message;
    if (!requireConnection())
        return;
    closeOverlay();
    const auto sending = Dialogs::showOverlay(tr("sendingTicket"));
    completed.emit();
    after(SENDING_DELAY,
          appOwner().own([=, aboutCoins = creditsReport_] { sendTicket(message, aboutCoins, sending); }));
}

// The buttons and a sent ticket also close the header's menu, where the screen has a header. The
// back key and dismiss go straight to takeOff and leave the menu alone.
void BugReportScreen::closeOverlay() {
    takeOff();
    if (ScreenHeader* header = ScreenStack::getActiveScreen().currentHeader())
        header->closeMenuTop();
}

void BugReportScreen::takeOff() {
    // A newer form may have taken over current_, and an older one that leaves late must not clear
    // it.
    if (currentInstance().get() == this)
        current_.reset();
    removeFromParent();
}

} // namespace kelmora
