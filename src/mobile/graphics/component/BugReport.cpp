/*
 * Slides a report panel in from the right and passes the typed text to the owning screen as a
 * ticket. openReport and closeReport move it by the same scaled distance, one to the left and one
 * back. sendTicket starts the closing slide first and sends the text after a delay, through
 * callbacks tied to the screen. SupportTicket::draft carries a refused text over to the next
 * panel.
 */
#include "mobile/graphics/component/BugReport.h"

#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/SupportTicket.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Tween.h"

namespace kelmora {

namespace {

constexpr double TRAVEL = 415;
constexpr Seconds SLIDE = 1s;
/// The panel is out of the ticket's screenshot by then.
constexpr Seconds SEND_DELAY = 0.9s;
constexpr std::size_t MINIMUM_LENGTH = 30;

} // namespace

BugReport::BugReport(Screen& owner) : Clip("BugReport"), owner_(ref(owner)) {
    setName("bugReport");
    // Taking the draft empties it, so only a refused ticket puts text back.
    text("inputReport").setText(std::exchange(SupportTicket::draft, {}));
    child("closeButton").onTap(own(&BugReport::closeReport));
    child("cancelButton").onTap(own(&BugReport::closeReport));
    child("sendReportButton").onTap(own(&BugReport::sendTicket));
}

void BugReport::openReport() {
    if (std::exchange(open, true))
        return;
    Layout::scaleWide(*this);
    setX(Layout::stageWidth - Layout::WIDE_SIDE * scaleX());
    show();
    // At a scale of 0.5 the slide covers 207.5 units.
    tween(*this, SLIDE).x(x() - TRAVEL * scaleX());
    Screen::getActiveScreen().updateCoins();
}

void BugReport::closeReport() {
    // A second slide would compute its target from a half-moved x, so later calls are ignored.
    if (std::exchange(closing_, true))
        return;
    tween(*this, SLIDE).x(x() + TRAVEL * scaleX()).onEnd(own([this] {
        open = false;
        removeFromParent();
    }));
}

void BugReport::sendTicket() {
    const auto owner = owner_.lock();
    // closing_ also stops a second tap on the send button during the slide from sending the text
    // twice.
    if (closing_ || !owner || !requireConnection())
        return;
    const std::string report = text("inputReport").text();
    closeReport();
    if (QXStringUtils::length(report) <= MINIMUM_LENGTH) {
        Screen::showOverlay(tr("minimumMsgSize", MINIMUM_LENGTH));
        return;
    }
    // The panel is gone before the answer comes, so the screen owns these.
    after(SEND_DELAY, owner->own([screen = owner.get(), report] {
        screen->sendTicket(report, screen->own([](const Value& reply) {
            Screen::showOverlay(reply.isNull() ? tr("msgSentToJanitor") : reply.toString());
        }),
                           screen->own([report] {
                               SupportTicket::draft = report;
                               Screen::showOverlay(tr("msgCantBeSentToJanitor"));
                           }));
    }));
}

} // namespace kelmora
