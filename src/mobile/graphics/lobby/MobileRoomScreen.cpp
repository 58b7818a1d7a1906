/*
 * Puts a room's table list on the screen and ties it to the page bar, the toggles, the chat and
 * the error messages. initBg() builds everything and runs again after a turn, so what the server
 * has already sent is kept in members and put back into the new bar. Page changes travel both
 * ways: the bar moves the floor through changeSession(), and the floor moves the bar through
 * changeSessionSelection(). Rooms of type ABONADOS also announce a change of table colour.
 */
#include "mobile/graphics/lobby/MobileRoomScreen.h"

#include "mobile/game/GameType.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/SessionsBar.h"
#include "mobile/graphics/lobby/TablePager.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/table/GameMenu.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Tween.h"

namespace kelmora {
namespace {

// Stands for "no page before", which makes showTableTypeAlert() skip its colour comparison.
constexpr int NO_PAGE = -1;
constexpr Point FLOOR_POSITION{-1, 113};
/// Time to read the error before the room closes.
constexpr Seconds EXIT_DELAY = 10s;
constexpr std::size_t LONGEST_ERROR_IN_FULL_SIZE = 180;

constexpr Seconds ALERT_FADE_IN = 1s;
constexpr Seconds ALERT_TIME = 6s;
constexpr Seconds ALERT_FADE_OUT = 0.6s;

int stakeOfPage(int page) {
    constexpr int STAKES[] = {50, 250, 1000, 10000};
    // Page 16 divides to 4, past the last entry, and gives 0 instead of reading beyond the array.
    return page / 4 < std::ssize(STAKES) ? STAKES[page / 4] : 0;
}

} // namespace

MobileRoomScreen::MobileRoomScreen(std::string game, std::string room, int startPage)
    : RoomScreen(std::move(game), std::move(room), startPage) {}

void MobileRoomScreen::registerCalls(CallTable& calls) {
    RoomScreen::registerCalls(calls);
    calls.add("onUserMessage", this, &MobileRoomScreen::onUserMessage);
    calls.add("onErrorMessage", this, &MobileRoomScreen::onErrorMessage);
    calls.add("exitRoomByError", this, &MobileRoomScreen::exitRoomByError);
}

void MobileRoomScreen::init() {
    RoomScreen::init();
    updateCoins();
}

void MobileRoomScreen::reinit() {
    const bool turned = lastOri != isLandscape();
    // Goes past RoomScreen::init() to the base of all screens, and rebuilds the drawing only if
    // the orientation has changed.
    Screen::init();
    if (turned)
        initBg();
    updateCoins();
}

// The order matters: the background has to be set before its children are looked up, and the floor
// has to be in place before wirePageBar() and wireToggles() ask which kind of pager it is.
void MobileRoomScreen::initBg() {
    Clip& layout = setBackground(lobbyLook::makeLayout("RoomScreenMobile"));
    Clip& top = layout.child("top");
    lobbyLook::dressRoomHeader(top, getGameType(), getRoomType());
    top.text("freeTable.text").setText(QXStringUtils::toUpperCase(tr("play")));
    top.child("freeTable").onTap(own([this] { onEnterFreeChair(); }));

    // Inserted at the index of the header, so the floor lies beneath it.
    layout.addChildAt(makeFloor(), layout.childIndex(top)).setPosition(FLOOR_POSITION);
    floor().pageShown.connect(own(&MobileRoomScreen::changeSessionSelection));
    wirePageBar();
    wireToggles();
    initBackground();

    bottomBar->setTop(&lobbyLook::addProfileHeader(layout, "profile", "profile2"));
    addMessageStrip();
    chat_ = lobbyLook::addRoomChat(*this);
    menu_ = make<GameMenu>();
    menu_->setName("menu");
    menu_->setPosition(lobbyLook::layoutArea().width, 0);
    menu_->setParentScreen(*this);
    // The header has its own menu button; this menu answers the device's menu key.
    menu_->chatButtonVisibleAtStart = false;
    menu_->child("menuButton").hide();
    menu_->child("chatButton").hide();
    layout.addChild(menu_);
}

void MobileRoomScreen::addMessageStrip() {
    errorMsg = makeClip("MessageStrip");
    errorMsg->setName("errorMessage");
    errorMsg->fitInto({16, isLandscape() ? 128.0 : 224.0, lobbyLook::layoutArea().width - 32, 88});
    errorMsg->setTouchable(false);
    errorMsg->hide();
    background->addChild(errorMsg);
}

SessionsBar& MobileRoomScreen::pageBar() const {
    return background->child<SessionsBar>("sessions");
}

void MobileRoomScreen::wirePageBar() {
    SessionsBar& bar = pageBar();
    bar.gotoAndStop(isLandscape() ? 3 : 1);
    bar.setY(bottomBar->y() - bar.child("bg").height());
    bar.roomType = getRoomType();
    bar.setMaxSessions(maxPages());
    // After a turn the bar is new but the server's figures are not, so they are put back here.
    if (fullness_) {
        bar.fullness = *fullness_;
        bar.updateSession();
    }
    if (pagesKnown_)
        bar.changeSessionSelection(currentPage());
    // Connected after the selection is restored, so that restoring it cannot start a page change.
    bar.sessionChanged.connect(own(&MobileRoomScreen::changeSession));
    // While a page is flipping, the bar takes no further change. The handler belongs to the bar,
    // whose reference it holds.
    if (auto* pages = dynamic_cast<FlippingPager*>(&floor()))
        pages->flipping.connect(bar.own([&bar](bool busy) { bar.canChangeSession = !busy; }));
}

void MobileRoomScreen::wireToggles() {
    // The new layout starts with the filter off, so the flag must too. A floor that does not
    // scroll has none of the controls below.
    onlyFreeTables_ = false;
    auto* list = dynamic_cast<ScrollingPager*>(&floor());
    if (!list)
        return;
    Clip& mark = background->child("scroll");
    // The mark travels with the scrolled share: 0 puts it at 192, 0.5 at 437 and 1 at 682.
    list->scrolled.connect(mark.own([&mark](double share) { mark.setY(490 * share + 192); }));

    background->child("semitop.onlyFreeTables").onTap(own([this, list] { toggleFreeTables(*list); }));
    Clip& changeView = background->child("semitop.changeView");
    changeView.setVisible(!GameType::hasMultiSizeTable(getGameType()));
    changeView.onTap(own([&changeView, list] {
        list->setFlatView(!list->flatView());
        changeView.gotoAndStop(list->flatView() ? 2 : 1);
    }));
}

// Switching on empties the list, then fills it when the server answers. Switching off shows all
// tables at once and brings back the page bar.
void MobileRoomScreen::toggleFreeTables(ScrollingPager& list) {
    onlyFreeTables_ = !onlyFreeTables_;
    background->child("semitop.onlyFreeTables").gotoAndStop(onlyFreeTables_ ? "on" : "off");
    pageBar().setVisible(!onlyFreeTables_);
    if (!onlyFreeTables_) {
        list.showOnly(std::nullopt);
        return;
    }
    // An empty list shows no table, whereas nullopt lifts the filter.
    list.showOnly(std::vector<int>{});
    showSimpleLoading();
    propagateMethod("getFreeTables", {}, list.own([this, &list](const Value& numbers) {
        removeSimpleLoading();
        // The player may have switched the filter off during the wait; a late answer must not
        // bring it back.
        if (onlyFreeTables_)
            list.showOnly(numbers.to<std::vector<int>>());
    }),
                    plainError(*this, list.own([this, &list] {
                        // A failed request switches the filter off again, unless the player has
                        // already done so.
                        if (onlyFreeTables_)
                            toggleFreeTables(list);
                    })));
}

void MobileRoomScreen::setPages(int pages) {
    RoomScreen::setPages(pages);
    pageBar().setMaxSessions(maxPages());
    pagesKnown_ = true;
    // No other room opens past its first page.
    if (getRoomType() != "ABONADOS")
        return;
    // The page asked for may lie past the end: page 9 of 6 becomes page 6.
    floor().arriveAt(std::min(currentPage(), maxPages()));
    pageBar().changeSessionSelection(currentPage());
    // NO_PAGE forces the alert, as there is no earlier colour to compare with. It is left out on
    // page 1 in landscape.
    if (currentPage() != 1 || !isLandscape())
        showTableTypeAlert(NO_PAGE, currentPage());
    requestRoomTableUsers(1);
}

void MobileRoomScreen::setRoomFulness(const std::vector<double>& byPage) {
    pageBar().fullness = byPage;
    // True only for the first figures to arrive, since the optional was empty until then. Later
    // ones are handed to the bar without this call to updateSession().
    if (!std::exchange(fullness_, byPage))
        pageBar().updateSession();
}

void MobileRoomScreen::changeSession(int page, int previous) {
    floor().goTo(page);
    showTableTypeAlert(previous, page);
}

void MobileRoomScreen::changeSessionSelection(int page) {
    // Taken before the next line overwrites the bar's selection.
    const int previous = pageBar().selectedPage();
    pageBar().changeSessionSelection(page);
    showTableTypeAlert(previous, page);
}

void MobileRoomScreen::showTableTypeAlert(int fromPage, int toPage) {
    if (getRoomType() != "ABONADOS")
        return;
    const std::string color = RankeadaProScreen::getTableColor(toPage);
    // Moving between pages of one colour needs no new alert.
    if (fromPage != NO_PAGE && RankeadaProScreen::getTableColor(fromPage) == color)
        return;

    Clip& alert = background->child("tableLimitAlert");
    alert.gotoAndStop(color);
    alert.text("pingoTable").setText(tr("tablePingo", stakeOfPage(toPage)));
    // An earlier alert may still be waiting to fade; its tween would hide the new one too soon.
    stopTweens(alert);
    alert.setAlpha(0);
    alert.show();
    tween(alert, ALERT_FADE_IN).alpha(1);
    // The delay runs from now and includes the fade-in: full after 1 s, fading from 6 s, hidden at
    // 6.6 s.
    tween(alert, ALERT_FADE_OUT).alpha(0).delay(ALERT_TIME).onEnd(alert.own([&alert] { alert.hide(); }));
}

void MobileRoomScreen::enterTable(int number, int seat, bool showLoading, bool personal) {
    if (menu_)
        menu_->exitMenu();
    RoomScreen::enterTable(number, seat, showLoading, personal);
}

void MobileRoomScreen::showMenu() {
    menu_->menuClicked();
}

void MobileRoomScreen::openChat() {
    if (chat_->open) {
        chat_->closeChat();
        return;
    }
    chat_->openChat();
    chat_->popUp();
}

void MobileRoomScreen::onUserMessage(const std::string& nick, const std::string& text) {
    chat_->appendMsg(nick, text);
}

void MobileRoomScreen::onErrorMessage(const std::string& text) {
    // The loading sign goes first, so that it does not stay over the message. A length of 180
    // still gets size 30, and 181 gets 26.
    closeLoading();
    Clip& overlay = background->child("errorOverlay");
    TextField& message = overlay.text("box.msg");
    message.setText(ResourceBundle::getI18nMessage(text));
    message.setFontSize(QXStringUtils::length(text) > LONGEST_ERROR_IN_FULL_SIZE ? 26 : 30);
    overlay.text("box.ok.text").setText("OK");
    overlay.show();
    overlay.raise();
}

void MobileRoomScreen::exitRoomByError(const std::string& text) {
    onErrorMessage(text);
    after(EXIT_DELAY, own([this] {
              // A page that awaits its answer would leave the spinner behind.
              if (&getActiveScreen() != this || hasSimpleLoading() || loadingBanner)
                  return;
              // Who is writing or reading stays: that closes first.
              if (!chat_->goBack() && !currentHeader()->goBack())
                  goBack();
          }));
}

void MobileRoomScreen::goBack() {
    // Going back is ignored while something loads. After that an open web page closes before the
    // room does.
    if (hasSimpleLoading() || loadingBanner)
        return;
    if (SitePages::getCurrentWebViewer())
        SitePages::closeWebViewer();
    else
        Screen::goBack();
}

void MobileRoomScreen::close(bool showParent) {
    // Closing may release the last other reference to this screen, and the room type is still
    // needed afterwards.
    const auto alive = ref(*this);
    RoomScreen::close(showParent);
    // Rooms of the two types named here do not lead back to the choice of rooms.
    if (showParent && getRoomType() != "ABONADOS" && getRoomType() != "RALE")
        goBackToScreen<RoomChoiceScreen>();
}

} // namespace kelmora
