/*
 * Puts up message boxes, questions and one waiting spinner above the screens, and takes them off
 * again. Apart from the shared slot, clips are held weakly and count as shown only while on the
 * stage. An entry spinner is the ordinary spinner remembered a second time: while it is up,
 * removeSimpleLoading() and further calls of showSimpleLoading() leave it alone, whereas
 * endLoading() takes off either kind.
 */
#include "mobile/graphics/screen/Dialogs.h"

#include "mobile/game/GameFactory.h"
#include "mobile/graphics/component/Choice2Overlay.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/component/TakeOff.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

#include <utility>

namespace kelmora {
namespace {

std::weak_ptr<Clip> choiceOverlay;
std::weak_ptr<Clip> spinner;
/// The same one, while a table that costs coins is awaited.
std::weak_ptr<Clip> entrySpinner;
DelayedCall spinnerTimeout;

bool isShown(const std::weak_ptr<Clip>& weak) {
    const auto clip = weak.lock();
    return clip && clip->onStage();
}

} // namespace

Instant Dialogs::onceNoticed() {
    return Scheduler::getInstance().now() + toInstant(NOTICE_TIME);
}

void Dialogs::ignoreBefore(Instant earliest, DisplayObject& button) {
    if (earliest <= Scheduler::getInstance().now())
        return;
    const auto ignore = [earliest](PointerEvent& press) {
        // It may have come up behind a banner or another screen.
        const Instant noticed = StageBands::uncoveredAt() + toInstant(NOTICE_TIME);
        // The later of the two times counts. A question asked at 10.0 s has an earliest of 10.8 s;
        // if it is uncovered only at 10.5 s, presses are swallowed until 11.3 s.
        if (Scheduler::getInstance().now() >= std::max(earliest, noticed))
            return;
        press.stopPropagation();
        // Nor is it the first half of a double click.
        Layout::stage().pointers().cancelTap(press.touchId);
    };
    button.on(Pointer::Press, button.own(ignore), Phase::Capture);
}

std::shared_ptr<ConfirmOverlay2> Dialogs::showOverlay(const std::string& msg, bool forceStage) {
    removeSimpleLoading();
    const auto box = make<ConfirmOverlay2>();
    box->setMessage(msg);
    box->okButton().setLabel(tr("close"));
    box->okButton().onTap(box->own(&ConfirmOverlay2::dismiss));
    box->closeButton().onTap(box->own(&ConfirmOverlay2::dismiss));
    // A spinner that stays would cover a panel. Once the table opens, the message waits on its screen.
    const bool awaitsTable = hasSimpleLoading() && !GameFactory::currentGame();
    // After the removal above, a spinner still up is an entry spinner. It brings the box to the
    // front even where an active table cancels forceStage.
    const bool inFront = (forceStage && !ScreenStack::isTableActive()) || awaitsTable;
    box->showIn(inFront ? Band::Question : Band::Panel);
    co = box;
    return box;
}

std::shared_ptr<Choice2Overlay> Dialogs::showChoiceOverlay(const std::string& alertMsg, Button left, Button right) {
    if (isShown(choiceOverlay))
        return nullptr;
    auto dialog = make<Choice2Overlay>("", alertMsg, std::move(left), std::move(right));
    choiceOverlay = dialog;
    dialog->showIn(Band::Question);
    return dialog;
}

bool Dialogs::closeChoiceOverlay() {
    return takeOff(choiceOverlay.lock());
}

void Dialogs::onCancelCo() {
    // The slot is emptied before its clip comes off, so code that runs during the removal already
    // finds it null.
    takeOff(std::exchange(co, nullptr));
}

void Dialogs::showSimpleLoading(Seconds timeout, Callback<> onAbandoned) {
    if (isShown(entrySpinner))
        return;
    const auto clip = isShown(spinner) ? spinner.lock() : makeClip("LoadingScreenBase");
    spinner = clip;
    const auto layOut = [&cover = *clip] {
        cover.gotoAndStop(Layout::orientationFrame());
        Layout::scaleObj(cover);
    };
    layOut();
    StageBands::add(*clip, Band::Question).onTurn(appOwner().own(layOut)).onBack(appOwner().own([onAbandoned] {
        if (!onAbandoned && !ScreenStack::getActiveScreen().canAbandonWait())
            return;
        // The spinner goes first, so that one put up by onAbandoned stays.
        endLoading();
        onAbandoned();
    }));
    // The spinner may be a reused one. Shown at 0 s and again at 30 s, each for 45 s, it must last
    // until 75 s, not 45 s.
    spinnerTimeout.cancel();
    spinnerTimeout = after(timeout, clip->own(&endLoading));
}

void Dialogs::showEntryLoading() {
    showSimpleLoading();
    // An ordinary spinner already on the stage is reused by the call above, and so becomes the
    // entry spinner here.
    entrySpinner = spinner;
}

bool Dialogs::hasSimpleLoading() {
    return isShown(spinner);
}

void Dialogs::removeSimpleLoading() {
    if (!isShown(entrySpinner))
        endLoading();
}

void Dialogs::endLoading() {
    spinnerTimeout.cancel();
    takeOff(spinner.lock());
}

} // namespace kelmora
