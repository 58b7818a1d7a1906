/*
 * Runs the rating prompt through its pages: stars, feedback form, thanks. `onStar` takes one
 * choice and leads either to the store or to `showForm`; `send` checks the text and the connection
 * before it posts the ticket, and its outcome shows the thanks page or the form again.
 * `feedbackSent_` is shared by all prompts of a run, while `starsChosen_` belongs to one.
 */
#include "mobile/graphics/component/RatingOverlay.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

constexpr int STARS = 5;
constexpr int GOOD_RATING = 4;
constexpr int PAGES_PER_LAYOUT = 3;
/// A feedback must be longer than this.
constexpr std::size_t MINIMUM_LENGTH = 30;
/// Long enough to see the stars fill.
constexpr Seconds STAR_PAUSE = 0.1s;

std::string starName(int value) {
    return "star" + std::to_string(value);
}

} // namespace

void RatingOverlay::setUp() {
    // Read once, so that all pages of this prompt stay in the layout it was opened in.
    landscape_ = Layout::isLandscape();
    showPage(Page::Stars, "likeUs");
    Layout::scaleObj(*this);
    text("desc").setText(tr("likeUsDesc"));
    for (int value = 1; value <= STARS; ++value)
        child(starName(value)).onTap(own([this, value] { onStar(value); }));
}

void RatingOverlay::showPage(Page page, const std::string& titleKey) {
    // Portrait pages are frames 1 to 3, landscape ones 4 to 6: the form in landscape is 2 + 3 = 5.
    // The jump comes first, because title and close button are looked up on the page that is
    // shown.
    gotoAndStop(static_cast<int>(page) + (landscape_ ? PAGES_PER_LAYOUT : 0));
    text("title").setText(tr(titleKey));
    child("close").onTap(own(&RatingOverlay::close));
}

void RatingOverlay::onStar(int stars) {
    // Only the first tap counts; another one during the pause would record a second score and lead
    // on twice.
    if (std::exchange(starsChosen_, true))
        return;
    for (int value = 1; value <= STARS; ++value)
        child(starName(value)).gotoAndStop(value <= stars ? 2 : 1);
    ExtensionManager::getAnalytics().trackEvent("UI", "Rate Inside App", "Score: " + std::to_string(stars), stars);
    after(STAR_PAUSE, own([this, stars] {
              if (stars < GOOD_RATING)
                  return showForm();
              RateUtils::goToDefaultMarketORStore();
              Register::getInstance().setValue("ratedApp", true);
              close();
          }));
}

void RatingOverlay::showForm() {
    showPage(Page::Form, "howWeCanImprove");
    text("send.label").setText(tr("send"));
    child("send").onTap(own(&RatingOverlay::send));
}

void RatingOverlay::send() {
    if (feedbackSent_)
        return;
    const std::string opinion = text("opinion").text();
    // A text of exactly 30 characters is still refused; 31 pass.
    if (QXStringUtils::length(opinion) <= MINIMUM_LENGTH) {
        Dialogs::showOverlay(tr("minimumMsgSize", MINIMUM_LENGTH));
        return;
    }
    if (!requireConnection())
        return;
    // Set before the request leaves, so a second tap cannot send the ticket twice. After a success
    // it stays set, and a later prompt in the same run sends nothing.
    feedbackSent_ = true;
    text("title").setText(tr("sending"));
    Dialogs::showSimpleLoading();

    // The outcome counts also when the prompt has gone by then.
    const Callback<> thank = own([this] {
        showPage(Page::Thanks, "messageSentWithSucess");
        text("desc").setText(tr("thankYouFeedback"));
    });
    const auto onSent = [thank] {
        Dialogs::removeSimpleLoading();
        Register::getInstance().saveValue("ratedApp", true);
        thank();
    };
    // The flag is cleared first, so the form that comes back can send again.
    const auto onFailed = [retry = Callback<>(own(&RatingOverlay::showForm))] {
        feedbackSent_ = false;
        retry();
        Dialogs::showOverlay(tr("feedbackNotSent"));
    };
    // The two outcomes belong to the app, so the stored mark and the flag are updated even without
    // the overlay; the page changes inside them belong to the overlay.
    QXMESharedController::getInstance().propagateMethodWithErrorCallback(
        "MobileLoginHandler.sendTicket", appOwner().own(onSent), appOwner().own(onFailed),
        {opinion, "USER_FEEDBACK", "Rating", DeviceID::getDeviceName(), Edition::getAppAndVersion(), nullptr});
}

void RatingOverlay::close() {
    removeFromParent();
    Register::getInstance().saveValue("rating_playedGames", 0);
}

// Goes through `close`, so the count of games starts anew here too.
bool RatingOverlay::goBack() {
    close();
    return true;
}

} // namespace kelmora
