/*
 * Picks one further way to earn coins and runs it. A table lists the offers in order, each with a
 * test and a start function; the first whose test passes is presented. Taking it reports the tap
 * and passes the start function a callback that closes the popup. Work that waits for a reply runs
 * under the app's owner and not the popup's, because the popup may be gone by then.
 */
#include "mobile/graphics/bonus/SecondOffer.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/bonus/Rewards.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

bool isSet(const char* key) {
    return Register::getInstance().getValue(key).toBool();
}

// Without a user the test fails, and the choice falls to a later offer.
bool hasDefaultAvatar() {
    const auto user = QXMEUser::getInstance();
    return user && user->avatar == "av01";
}

bool canCompleteProfile() {
    const auto user = QXMEUser::getInstance();
    return user && hasIncompleteProfile(*user);
}

/// Shows the page and claims its reward, once, when the player is done with it.
void visitForReward(const std::string& address, const char* doneKey, const char* rewardMethod) {
    const auto viewer = WebViewer::open(address);
    // Set as soon as the page opens, so the offer no longer applies while the player is still
    // looking at it.
    Register::getInstance().saveValue(doneKey, true);
    viewer->closed.connect(appOwner().own([&page = *viewer, doneKey, rewardMethod, claimed = false]() mutable {
        // The viewer can signal a close while it is merely reopening, which must not pay. The flag
        // lives in the lambda and lets only the first real close claim.
        if (!page.isReopening() && !std::exchange(claimed, true))
            claimCoins(rewardMethod, {}, {},
                       appOwner().own([doneKey] { Register::getInstance().saveValue(doneKey, {}); }));
    }));
}

void watchVideo(const Callback<>& closePopup) {
    if (Screen::watchVideo)
        Screen::watchVideo->onPlayVideo();
    closePopup();
}

void playOnComputer(const Callback<>& closePopup) {
    Screen::showSimpleLoading();
    const auto onAddress = [closePopup](const Value& address) {
        // Comes before the address is checked, so that the loading dialog goes in either case.
        Screen::removeSimpleLoading();
        // Without a web address nothing is marked or claimed, and the popup stays open for another
        // choice.
        if (!url::isWeb(address.toString()))
            return;
        visitForReward(address.toString(), "playOnPC", "onPlayOnPC");
        closePopup();
    };
    askServer("getTournamentLandingPageURL", {}, appOwner().own(onAddress));
}

void addPhoto(const Callback<>& closePopup) {
    PhotoChange::sendPhoto();
    closePopup();
}

void completeProfile(const Callback<>& closePopup) {
    // A screen may have no header; the popup then just closes.
    if (ScreenHeader* header = Screen::getActiveScreen().currentHeader())
        header->openProfileData();
    closePopup();
}

void likePage(const Callback<>& closePopup) {
    // The brand becomes part of the address, so it has to be encoded.
    visitForReward(configValue("facebook_site_url") + url::encode(configValue("brand")), "likedFB", "onFbPageLiked");
    closePopup();
}

void onFriendsInvited(const Json& result) {
    const auto recipients = FacebookUtil::recipientsOf(result);
    // No recipients means that nobody was invited: no message, claim or report follows.
    if (recipients.empty())
        return;
    Screen::showOverlay(tr("gameRequestSent", tr("facebookFriends")));
    // The claim carries the number of friends, not their names.
    claimCoins("onFriendsInvited", {recipients.size()});
    trackOffer(DAILY_BONUS_CATEGORY, "PAY_INVITE_FRIENDS", " CONVIDOU " + QXStringUtils::join(recipients, ","));
}

void inviteFriends(const Callback<>& closePopup) {
    FacebookUtil::login(appOwner().own([closePopup](const SocialOutcome& login) {
        // Closes whatever the outcome of the login; the invitation itself needs a successful one.
        closePopup();
        if (login.success)
            FacebookUtil::sendGameRequest(appOwner().own(&onFriendsInvited), "", "", false,
                                          tr("comePlayWithMe", configValue("brand")));
    }));
}

/// In the order of preference; the last one always applies.
constexpr SecondOffer OFFERS[] = {
    {"watchVideoOffer", "WATCH_VIDEO", "VER VIDEO", "VER VIDEO",
     [] { return ExtensionManager::getAds().isRewardedVideoReady(); }, watchVideo},
    {"playPc", "PLAY_PC", "JOGAR NO PC", "JOGAR NO PC", [] { return !isSet("playOnPC"); }, playOnComputer},
    {"addPhoto", "ADD_PHOTO", "ADICIONAR AVATAR", "ENVIAR AVATAR", hasDefaultAvatar, addPhoto},
    {"completeProfile", "COMPLETE_PROFILE", "COMPLETAR O PERFIL", "COMPLETAR O PERFIL", canCompleteProfile,
     completeProfile},
    {"likePage", "LIKE_FB", "DAR LIKE NO FACEBOOK", "DAR LIKE NO FACEBOOK", [] { return !isSet("likedFB"); }, likePage},
    {"invite", "INVITE_FRIENDS", "CONVIDAR AMIGOS", "CONVIDAR AMIGOS", [] { return true; }, inviteFriends},
};

} // namespace

const SecondOffer& SecondOffer::present() {
    // The result is dereferenced unchecked, which relies on the last entry's test being always
    // true. A new offer must go before that entry, or it is never reached.
    const SecondOffer& offer = *std::ranges::find_if(OFFERS, [](const SecondOffer& each) { return each.applies(); });
    // Once it has been promised, the first photo pays wherever the player sends it from.
    if (offer.start == addPhoto)
        PhotoChange::giveAvatarBonus = true;
    return offer;
}

void SecondOffer::reportShown() const {
    trackOffer(DAILY_BONUS_CATEGORY, std::string("SHOW_") + action, std::string(" VISUALIZOU O BOTÃO DE ") + shownAs);
}

void SecondOffer::take(const Callback<>& closePopup) const {
    // Reported before the start, so the tap counts even if the offer then comes to nothing.
    trackOffer(DAILY_BONUS_CATEGORY, std::string("DO_") + action, std::string(" APERTOU O BOTÃO DE ") + takenAs);
    start(closePopup);
}

} // namespace kelmora
