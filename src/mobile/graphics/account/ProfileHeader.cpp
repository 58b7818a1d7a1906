/*
 * Runs the bar at the top of the screen and what opens from it: one page at a time, a drop-down
 * menu, a list and message boxes. openPage clears away the menu and the old page, moves the header
 * to the new page's frame and opens the page; closeProfile undoes this. While something is
 * unfolded the header stands in front of its siblings, and stepBack returns it to its place when
 * the bar alone is left. Back presses go through goBack, which tries the layers in turn before the
 * screen itself is left.
 */
#include "mobile/graphics/account/ProfileHeader.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/AchievementsPage.h"
#include "mobile/graphics/account/BrandLogo.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/NotificationCenter.h"
#include "mobile/graphics/account/PerformancePage.h"
#include "mobile/graphics/account/ProfileDataForm.h"
#include "mobile/graphics/account/ProfilePage.h"
#include "mobile/graphics/account/ServerPicker.h"
#include "mobile/graphics/account/TrophyPage.h"
#include "mobile/graphics/component/BugReportScreen.h"
#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/component/PhotoEditor.h"
#include "mobile/graphics/component/TakeOff.h"
#include "mobile/graphics/component/UserCredit.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/MenuTop.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/friends/MessageScreen.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"

#include <ranges>

namespace kelmora {
namespace {

const SymbolClass<TopProfileHeader> portraitSymbol{"TopProfileHeader"};
const SymbolClass<TopProfileHeaderHoriz> landscapeSymbol{"TopProfileHeaderHoriz"};

/// The drop-down tucks this far under the bar.
constexpr double MENU_OVERLAP = 4;

/// The bar's buttons act as soon as they are touched.
void onTouch(Clip& button, PointerListener action) {
    Feedback::addClickListeners(button);
    button.setHandCursor(true);
    button.onPress(std::move(action));
}

} // namespace

ProfileHeader::ProfileHeader(std::string_view symbol, bool horizontal)
    : ScreenHeader(symbol), horizontal_(horizontal), memory_(std::make_unique<HeaderMemory>()) {}

ProfileHeader::~ProfileHeader() = default;

// The notification centre must exist before checkifIsLogedin, which refreshes it.
void ProfileHeader::setUp() {
    Clip& bar = child("userTop");
    notifications_ = std::make_unique<NotificationCenter>(this, bar.child("profile"));
    serverPicker_ = std::make_unique<ServerPicker>(bar.child("logo"));
    onTouch(bar.child("back"), own(&ProfileHeader::onBackButton));
    onTouch(bar.child("menu"), own(&ProfileHeader::openMenu));
    onTouch(bar.child("profile.profile"), own(&ProfileHeader::openProfile));
    localizeLogo(bar.child("logo"), {"_en_US", "_it_IT", "_de_DE", "_fr_FR", "_es_ES"});
    applyLook();
    checkifIsLogedin();
}

// The bar

void ProfileHeader::checkifIsLogedin() {
    const bool logged = !QXMEUser::isNotLogged();
    child("userTop").gotoAndStop(logged ? 2 : 1);
    Clip& badge = child("userTop.profile.profile");
    badge.text("alias").setText(logged ? QXMEUser::currentAlias() : "LOGIN");
    badge.child("avatar").setVisible(logged);
    if (logged)
        QXMEUser::getUserAvatar(QXMEUser::currentAlias(), badge.child("avatar"));
    notifications_->refresh();
    if (auto* coins = find<UserCredit>("userTop.coins")) {
        coins->setVisible(logged);
        coins->refreshBalance();
    }
}

void ProfileHeader::showNewPicture() {
    if (currentFrame() == Profile)
        openPage<ProfilePage>(Profile, "user");
    checkifIsLogedin();
}

void ProfileHeader::updateCoins() {
    if (auto* coins = find<UserCredit>("userTop.coins"))
        coins->updateCoins();
}

// Reads the current frame, so it has to run after gotoAndStop. An open profile page decides the
// arrow before the skin does.
void ProfileHeader::applyLook() {
    const bool skinned = Edition::isSkinsMode() && Screen::activeAs<RoomChoiceScreen>();
    Clip& bar = child("userTop");
    bar.child("back").setVisible(!skinned);
    bar.child("logo").setVisible(!skinned);
    bar.child("background").gotoAndStop(skinned ? "truco" : "plain");
    bar.child("profile.profile.downArrow")
        .gotoAndStop(currentFrame() == Profile ? "up_vip"
                     : skinned                 ? "down_truco"
                                               : "down");
}

// The pages

template <class T>
void ProfileHeader::openPage(Page page, std::string name) {
    // The old page has to go before the new one is made, because page_ holds just one. Index 0
    // puts the new page under the bar and any message box, and it is already on the header, with
    // its name, when open() runs.
    notifications_->closeNotifications();
    closeMenuTop();
    leavePage();
    if (auto* rooms = Screen::activeAs<RoomChoiceScreen>())
        rooms->disableScroll();
    gotoAndStop(page);
    applyLook();
    page_ = make<T>(*this);
    page_->setName(std::move(name));
    addChildAt(page_, 0);
    comeForward();
    page_->open();
    Feedback::addButtonFeedback(*page_);
}

void ProfileHeader::leavePage() {
    takeOff(comboBox_.lock());
    // page_ is emptied before onClose runs, so a call back into leavePage would find nothing to
    // close twice. Cancelling the callbacks keeps late server replies from a page that has been
    // left.
    if (const auto page = std::exchange(page_, nullptr)) {
        page->onClose();
        page->cancelCallbacks();
        page->removeFromParent();
    }
}

/// What unfolds from the bar covers the screen, with what lies over the bar.
void ProfileHeader::comeForward() {
    // Only the first call notes the index: a second one, with the header already in front, would
    // note the front position and lose the old one.
    if (!place_ && parent())
        place_ = parent()->childIndex(*this);
    raise();
}

// Returns the header to its noted index once the bar is its only child. With a page and a box open
// there are three children; closing the page leaves two, so the header stays in front for the box.
// Emptying place_ lets the next comeForward note a new index.
void ProfileHeader::stepBack() {
    const bool onlyBar = numChildren() == 1;
    if (onlyBar && place_ && parent())
        parent()->setChildIndex(*this, *std::exchange(place_, std::nullopt));
}

void ProfileHeader::addBox(const std::shared_ptr<Clip>& box) {
    comeForward();
    addChild(box);
    box->removedFromStage.connect(own(&ProfileHeader::stepBack));
}

// Touching the badge while a page is open closes that page, whichever it is; closeProfile answers
// false when there was none, and only then does the profile open.
void ProfileHeader::openProfile() {
    notifications_->closeNotifications();
    if (AppState::offlineMode && !requireConnectionToLogIn())
        return;
    Screen& active = Screen::getActiveScreen();
    if (QXMEUser::isNotLogged())
        return active.addScreen(LoginScreen::getInstance());
    // The message screen is left first, and the header of the screen below then opens its own
    // profile. The test against this keeps the header from calling itself.
    if (horizontal_ && Screen::activeAs<MessageScreen>()) {
        active.goBack();
        if (ScreenHeader* below = Screen::getActiveScreen().getTopProfileHeaderHoriz(); below && below != this)
            below->openProfile();
    } else if (!closeProfile()) {
        openPage<ProfilePage>(Profile, "user");
    }
}

void ProfileHeader::openProfileData() {
    if (!QXMEUser::isNotLogged())
        openPage<ProfileDataForm>(ProfileData, "profile");
}

void ProfileHeader::openTrophy() {
    openPage<TrophyPage>(Trophies, "trophy");
}

void ProfileHeader::openAchievements() {
    openPage<AchievementsPage>(Achievements, "achiev");
}

void ProfileHeader::openPerformance() {
    openPage<PerformancePage>(Performance, "stats");
}

// The false result lets goBack try the next layer. The frame returns to Bar before applyLook reads
// it, and the page is off before stepBack counts the children.
bool ProfileHeader::closeProfile() {
    if (!page_)
        return false;
    leavePage();
    gotoAndStop(Bar);
    applyLook();
    stepBack();
    checkifIsLogedin();
    if (auto* rooms = Screen::activeAs<RoomChoiceScreen>())
        rooms->enableScroll();
    return true;
}

void ProfileHeader::pickFrom(const std::vector<std::string>& labels, Callback<std::size_t> picked) {
    const auto list = make<ComboBox>();
    for (std::size_t index = 0; index < labels.size(); ++index)
        list->addItem(labels[index], own([this, picked, index] {
                          takeOff(comboBox_.lock());
                          picked(index);
                      }));
    // It belongs to the header, but is drawn for the whole stage.
    Layout::scaleObj(*list);
    // Undoes the header's own placing: if the header is drawn at scale 2, the list gets half its
    // scale, and the two together give the size scaleObj chose.
    list->setMatrix(stageMatrix().inverted() * list->matrix());
    comboBox_ = list;
    addChild(list);
}

// The menu

void ProfileHeader::openMenu() {
    notifications_->closeNotifications();
    // The menu stays in front where the page was.
    openMenuTop(*this);
    // The menu is already a child here, so stepBack counts two, the bar and the menu, and leaves
    // the header in front.
    closeProfile();
    child("userTop").raise();
}

void ProfileHeader::openMenuTop(Clip& container) {
    if (menuTop_)
        return closeMenuTop();
    currentLand_ = ResourceBundle::getUserPreferredLocale();
    menuTop_ = make<MenuTop>();
    menuTop_->closed.connect(own(&ProfileHeader::closeMenuTop));
    if (Clip* arrow = menuTop_->menuTopMc->find("arrow"); arrow && !horizontal_ && Edition::isSkinsMode())
        arrow->gotoAndStop("truco");
    // Portrait gives 80 - 4 = 76, landscape 64 - 4 = 60.
    menuTop_->setY(barHeight() - MENU_OVERLAP);
    container.addChild(menuTop_);
}

// Takes the menu off without the rest of closeMenuTop, so a changed language is not acted on.
// Disconnecting first means that a closed signal sent during the removal does not lead back here.
void ProfileHeader::dropMenuTop() {
    if (const auto menu = std::exchange(menuTop_, nullptr)) {
        menu->closed.disconnect(*this);
        menu->removeFromParent();
        stepBack();
    }
}

void ProfileHeader::closeMenuTop() {
    // This copy keeps the menu alive for closeConfig after dropMenuTop has let go of it. In
    // portrait, a locale other than the one noted on opening then rebuilds the active screen,
    // unless a table is active.
    const auto menu = menuTop_;
    dropMenuTop();
    if (!menu || horizontal_)
        return;
    menu->closeConfig();
    if (ResourceBundle::getUserPreferredLocale() != currentLand_ && !Screen::isTableActive())
        Screen::getActiveScreen().reinit();
}

// Back

void ProfileHeader::onBackButton() {
    if (!goBack())
        Screen::getActiveScreen().back();
}

bool ProfileHeader::closeMessage() {
    for (const auto& child : children() | std::views::reverse)
        if (dynamic_cast<ConfirmOverlay2*>(child.get()))
            return takeOff(child);
    return false;
}

// The first call that closes something ends the chain, so the order here is the order of closing,
// with message boxes first because they lie over the pages. False means that no layer was closed,
// and onBackButton then leaves the screen.
bool ProfileHeader::goBack() {
    return closeMessage() || PhotoEditor::cancelPhoto() || takeOff(PhotoChange::choice) || takeOff(comboBox_.lock()) ||
           notifications_->closeNotifications() || (horizontal_ ? closeLandscapeLayer() : closePortraitLayer());
}

// An overlay inside the menu takes the first press, and the menu itself the next.
bool ProfileHeader::closePortraitLayer() {
    if (!menuTop_)
        return closeProfile();
    if (!menuTop_->removeOverlay())
        dropMenuTop();
    return true;
}

bool ProfileHeader::closeLandscapeLayer() {
    if (!MenuTop::removeConfigScreen())
        return closeProfile() || BugReportScreen::closeCurrent();
    dropMenuTop();
    return true;
}

void ProfileHeader::populatePerformancePanel(const Value& data, Clip& panel, const std::string& heading) {
    PerformancePage::populate(data, panel, heading, Selection::selectedGameType == "bingo");
}

void ProfileHeader::populateAchievementPanel(const Value& data, Clip& container, bool showBg, unsigned max) {
    constexpr double FIRST_BOX_Y = 250;
    AchievementsPage::populate(data, container, showBg, max, FIRST_BOX_Y);
}

} // namespace kelmora
