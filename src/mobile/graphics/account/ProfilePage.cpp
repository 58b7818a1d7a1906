/*
 * Fills the player's card in two steps. open() first shows what the current user already holds and
 * wires the buttons, then asks the server for level, progress, totals and, for a real address, its
 * confirmation. Each answer has its own handler and fills its own part, so they may arrive in any
 * order. The handlers are tied to the page, and the header cancels them when it leaves the page.
 */
#include "mobile/graphics/account/ProfilePage.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/lobby/ChatStatus.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr std::array STATUS_OPTIONS{"option1", "option2"};
constexpr double MARK_GAP = 10;

} // namespace

void ProfilePage::open() {
    const auto user = QXMEUser::getInstance();
    QXMEUser::getUserAvatar(user->alias, child("avatar"));
    text("alias").setText(user->alias);
    text("email").setText(shownEmail(*user));
    // Stays hidden until onGotMyLevelProgress brings a fraction; a null answer keeps it hidden.
    child("bottom.progress").hide();
    wireButtons();
    if (header.isHorizontal())
        wireStatusSwitch();

    auto& server = QXMESharedController::getInstance();
    server.get("MobileLoginHandler.requestMyLevel", own(&ProfilePage::onGotMyLevel));
    server.get("MobileLoginHandler.requestMyLevelProgress", own(&ProfilePage::onGotMyLevelProgress));
    server.get("MobileLoginHandler.requestTotalAchievsAndTrophies", own(&ProfilePage::onGotTotalAchievsAndTrophies));
    if (!isGuestAddress(user->email))
        server.get("MobileLoginHandler.checkEmailConfirm", own(&ProfilePage::checkEmailConfirm));
}

void ProfilePage::wireButtons() {
    child("profile").onTap(own(&header, &ProfileHeader::openProfileData));
    child("trophy").onTap(own(&header, &ProfileHeader::openTrophy));
    child("achievements").onTap(own(&header, &ProfileHeader::openAchievements));
    child("performance").onTap(own(&header, &ProfileHeader::openPerformance));
    child("editAvatar").onTap(own([] { PhotoChange::sendPhoto(); }));
    child("bottom.logout").onTap(own(&ProfilePage::onLogout));

    // Read once on opening, so a later sign-in shows these two buttons only when the page is
    // opened again.
    const bool signedIn = ExtensionManager::getInstance().getSignInExtension().isSignIn();
    child("mobileAchiev").setVisible(signedIn);
    child("mobileAchiev").onTap(own([] {
        ExtensionManager::getInstance().getAchievementsExtension().displayAchievements();
    }));
    child("mobileRanking").setVisible(signedIn);
    child("mobileRanking").onTap(own([] {
        ExtensionManager::getInstance().getLeaderBoardExtension().showLeaderboard();
    }));
}

void ProfilePage::wireStatusSwitch() {
    showStatus(false);
    child("status").onTap(own([this] { showStatus(child("status").currentFrame() == 1); }));
    for (const char* name : STATUS_OPTIONS)
        child(name).onTap(own([this, name] {
            // The option's frame is itself the status to choose. showStatus put it there, so it
            // must have run before a tap can be answered.
            chatStatus::choose(child(name).child("texts").currentFrame());
            showStatus(false);
        }));
}

void ProfilePage::showStatus(bool choosing) {
    child("status").gotoAndStop(choosing ? 2 : 1);
    child("status.texts").gotoAndStop(chatStatus::currentFrame());
    for (std::size_t index = 0; index < STATUS_OPTIONS.size(); ++index) {
        Clip& option = child(STATUS_OPTIONS[index]);
        option.setVisible(choosing);
        // Takes one entry for each option, so otherFrames must give at least as many as
        // STATUS_OPTIONS has names, which is two.
        option.child("texts").gotoAndStop(chatStatus::otherFrames()[index]);
    }
}

// In both branches the header can take this page off in the first call, so the second call must
// not rely on members of the page.
void ProfilePage::onLogout() {
    // A guest has no password to come back with.
    if (QXMEUser::isLoggedAsGuestUser()) {
        header.openProfileData();
        Dialogs::showOverlay(tr("toYourSafenessInputPassword"));
    } else {
        header.closeProfile();
        Screen::getActiveScreen().logout();
    }
}

// A null answer leaves the card without a level. Level 7 loads the picture that ends in
// gem-7-zoom.png.
void ProfilePage::onGotMyLevel(const Value& level) {
    if (level.isNull())
        return;
    const std::string number = std::to_string(level.toInt());
    text("bottom.level").setText(tr("level") + " " + number);
    text("bottom.level").show();
    showRemotePicture(child("bottom"), configValue("imgs_url") + "orbisk/brasao/gem-" + number + "-zoom.png");
}

void ProfilePage::onGotMyLevelProgress(const Value& fraction) {
    child("bottom.progress").setVisible(!fraction.isNull());
    showProgress(child("bottom.progress"), fraction.toDouble());
}

// Expects trophies first and achievements second; an answer that is no list or has fewer than two
// entries leaves both counters as they are.
void ProfilePage::onGotTotalAchievsAndTrophies(const Value& totals) {
    if (!totals.isList() || totals.size() < 2)
        return;
    text("trophyCounter.n").setText(totals.at(0).toInt());
    text("achievementsCounter.n").setText(totals.at(1).toInt());
}

void ProfilePage::checkEmailConfirm(const Value& confirmed) {
    const TextField& email = text("email");
    Clip& mark = child("check");
    mark.setVisible(!confirmed.isNull());
    mark.gotoAndStop(confirmed.toBool() ? 1 : 2);
    // Places the mark just after the text, which is taken to be centred in its field: a centre of
    // 320 and a text 200 wide give 320 + 100 + 10 = 430.
    mark.setX(email.bounds().center().x + email.textWidth() / 2 + MARK_GAP);
}

} // namespace kelmora
