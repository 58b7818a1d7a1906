/*
 * Builds the lobby from two replies that may come in either order: the list of levels becomes
 * rows, and the online counts fill in their player numbers. `init` builds the layout, joins the
 * room and asks for both, while `reinit` renews what a return needs and falls back on `init` when
 * the device has been turned. The list itself is static and outlives the screen; rows are redrawn
 * from it when the balance or the language changes. A tap on a row passes through the entry dialog
 * to `enterRoom`, or goes there directly in the lounge.
 */
#include "mobile/graphics/lobby/RankeadaProScreen.h"

#include "mobile/extension/CoinsManager.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/bonus/PayGameDialog.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Box.h"

namespace kelmora {
namespace {

constexpr Seconds LEVELS_CACHE_TIME = 500ms;
constexpr Seconds COUNTS_CACHE_TIME = 100ms;
/// Lets the screen before this one finish with the spinner.
constexpr Seconds SPINNER_DELAY = 10ms;
// Marks a row the player cannot afford. `drawLevels` reads the frame back to decide whether a row
// can be tapped, so an affordable row must not stop here.
constexpr int TOO_DEAR_FRAME = 5;
constexpr double ROW_GAP = 10;

std::shared_ptr<Clip> makeRow(const std::string& symbol, int frame, const BetLevel& level) {
    auto row = makeClip(symbol + (Layout::isLandscape() ? "Horiz" : ""));
    row->setName(level.id);
    // A balance equal to the minimum is enough. The cached balance is read once, at drawing time.
    row->gotoAndStop(level.minBalance > CoinsManager::userCoinsCache ? TOO_DEAR_FRAME : frame);
    row->setTouchChildren(false);
    return row;
}

std::shared_ptr<Clip> makeLevelRow(const BetLevel& level, int index) {
    // Two neighbouring levels share a frame: indexes 0 and 1 get frame 1, 2 and 3 get frame 2, and
    // from index 6 on the result stays at 4, short of the frame for rows that are too dear.
    auto row = makeRow("RankeadaProEntry", std::min(index / 2 + 1, TOO_DEAR_FRAME - 1), level);
    row->text("type").setText(QXStringUtils::toUpperCase(levelName(index)));
    row->text("min").setText(formatBet(level.minBet));
    row->text("max").setText(formatBet(level.maxBet));
    return row;
}

std::shared_ptr<Clip> makeTableTypeRow(const BetLevel& type) {
    auto row = makeRow("PokerTableTypeEntry", type.colorNumber(), type);
    row->text("type").setText(QXStringUtils::toUpperCase(tr("pingo") + " " + formatBet(type.minBet)));
    row->text("maxBet").setText(formatBet(type.maxBet));
    row->text("ceiling").setText(type.ceiling);
    row->text("minCash").setText(type.minBalance);
    return row;
}

} // namespace

void RankeadaProScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("onUserMessage",
              [this](const std::string& nick, const std::string& text) { chat_->appendMsg(nick, text); });
    calls.add("onErrorMessage", [](const std::string& text) {
        endLoading();
        showOverlay(text);
    });
    calls.ignore({"setPages"});
}

void RankeadaProScreen::setUp() {
    Screen::setUp();
    // Affordability is fixed in a row's frame and tap handler when it is drawn, so a new balance
    // needs new rows.
    CoinsManager::balanceChanged.connect(own(&RankeadaProScreen::redrawLevels));
}

void RankeadaProScreen::init() {
    if (!background) {
        after(SPINNER_DELAY, own([this] {
                  // Looked at when the delay is over, so that levels which arrived in the meantime
                  // keep the spinner from appearing at all.
                  if (!alreadyInitializated_)
                      showSimpleLoading();
              }));
    }
    Screen::init();
    // Has to be set before `build` and the requests: the header uses it, and `isLounge` decides by
    // it which kind of row is drawn.
    roomType_ = Selection::selectedRoomType;
    build();
    // `enterRoom` drops `shared` on the way to the table list. While it is set the room is still
    // joined, as when a turn leads here through `reinit`.
    if (!shared)
        joinRoom();
    renewEntryDialog();
    // The balance comes before the lists, which it locks or opens.
    updateCoins();
    requestLists(true);
}

void RankeadaProScreen::reinit() {
    if (lastOri != isLandscape()) {
        init();
        return;
    }
    Screen::init();
    // Must be read before `joinRoom`, after which the two kinds of return can no longer be told
    // apart.
    const bool backFromLounge = !shared;
    if (backFromLounge)
        joinRoom();
    renewEntryDialog();
    redrawLevels();
    updateCoins();
    // Coming back from the table list, the table types are normally still held and the counts are
    // enough. After other returns the levels are asked for again.
    requestLists(!backFromLounge || tableTypes.empty());
}

void RankeadaProScreen::languageChanged() {
    Screen::languageChanged();
    redrawLevels();
}

void RankeadaProScreen::deInit() {
    // The dialog is shown through `StageBands` and not added to this screen's layout, so it has to
    // be taken down separately.
    removePayGameDialogOverlay();
    Screen::deInit();
}

void RankeadaProScreen::build() {
    Clip& layout = setBackground(lobbyLook::makeLayout("RankeadaProScreenHoriz"));
    Clip& header = layout.child("header");
    lobbyLook::dressRoomHeader(header, Selection::selectedGameType, roomType_);

    // Inserted at the header's own index, the list lies beneath the header, and rows dragged
    // upwards pass under it.
    Clip& list = layout.addChildAt(make<Clip>(), layout.childIndex(header));
    list.setName("sc");
    list.setY(header.y() + header.child("bg").height() + ROW_GAP);
    list.add<Box>(lobbyLook::layoutArea());
    // The height left for the rows. With the bottom bar at 900 and the list at 200, it is 900 -
    // 200 - 10 = 690.
    const double window = bottomBar->y() - list.y() - ROW_GAP;
    scroll_ = std::make_unique<DragableObject>(list, DragableObject::Options{.panelBounds = {0, 0, 0, window}});
    // These rows belonged to the former layout. Until `onLevels` draws new ones, the empty vector
    // keeps `redrawLevels` and `showCounts` idle.
    rankeadaProEntries_.clear();

    initBackground();
    lobbyLook::addProfileHeader(layout, "top", "top2");
    chat_ = lobbyLook::addRoomChat(*this);
    chat_->closed.connect(own([this] { scroll_->enabled = true; }));
    bottomBar->ajustBottomBar();
}

void RankeadaProScreen::joinRoom() {
    listenAs("QXMERoomSystemListener");
    if (const auto user = QXMEUser::getInstance()) {
        propagateMethod("initRoom", {user->alias, user->avatar, QXStringUtils::toUpperCase(Selection::selectedGameType),
                                     roomType_});
    }
}

void RankeadaProScreen::requestLists(bool withLevels) {
    if (withLevels) {
        // An interrupted game is returned to even without the levels.
        const Callback<> resumeAnyway = own([this] {
            // Stands in for the reply when there is no connection or the request fails. The empty
            // list still sets the flag, takes the spinner away and tries to re-enter a table. Once
            // levels have been received it does nothing, so a later failure leaves the rows in
            // place.
            if (!alreadyInitializated_)
                onLevels({});
        });
        if (requireConnection())
            lists_.get("MobileLoginHandler.getAvaibleRankeadaProRooms",
                       {own(&RankeadaProScreen::onLevels), plainError(*this, resumeAnyway), false}, LEVELS_CACHE_TIME,
                       {});
        else
            resumeAnyway();
    }
    lists_.get("MobileLoginHandler.getUsersOnlineAtRankeadaPro", {own(&RankeadaProScreen::onCounts), {}, false},
               COUNTS_CACHE_TIME, {});
}

void RankeadaProScreen::onLevels(const Value& rows) {
    tableTypes = BetLevel::parseAll(rows);
    // The exchange tests and sets the flag in one step, so that re-entering a table is tried on
    // the first arrival alone, even if that list is empty.
    if (!std::exchange(alreadyInitializated_, true)) {
        after(SPINNER_DELAY, own([] {
                  removeSimpleLoading();
                  RoomScreen::reenterTable();
              }));
    }
    drawLevels();
    offerSuitableLevel();
}

void RankeadaProScreen::drawLevels() {
    Clip& rows = *scroll_->_container;
    rows.removeChildren();
    rankeadaProEntries_.clear();
    for (const BetLevel& level : tableTypes) {
        // The number of rows made so far serves as the row's place, picks its level name and later
        // pairs it with its count, so rows must keep the order of the list. With a hitbox 80 high,
        // index 2 lands at 2 * (80 + 10) = 180.
        const int index = static_cast<int>(rankeadaProEntries_.size());
        const auto row = isLounge() ? makeTableTypeRow(level) : makeLevelRow(level, index);
        row->setPosition(16, index * (row->child("hitbox").height() + ROW_GAP));
        if (row->currentFrame() != TOO_DEAR_FRAME) {
            // The level is captured by copy, since `tableTypes` may be replaced while the row is
            // still on screen.
            row->onTap(own([this, level] {
                if (isLounge())
                    enterRoom(std::to_string(level.firstPage));
                else
                    showPayGameDialog(level.id, level.minBalance);
            }));
        }
        rows.addChild(row);
        rankeadaProEntries_.push_back(row);
    }
    showCounts();
}

void RankeadaProScreen::redrawLevels() {
    // Without rows, the kept list may still be another room's.
    if (!rankeadaProEntries_.empty())
        drawLevels();
}

void RankeadaProScreen::onCounts(const Value& counts) {
    usersOnline_ = counts.to<std::vector<int>>();
    showCounts();
    offerSuitableLevel();
}

void RankeadaProScreen::showCounts() {
    if (!usersOnline_)
        return;
    // Counts and rows are paired by index and may differ in number: five counts for three rows
    // fill three.
    for (std::size_t index = 0; index < std::min(usersOnline_->size(), rankeadaProEntries_.size()); ++index)
        rankeadaProEntries_[index]->text("players").setText((*usersOnline_)[index]);
}

void RankeadaProScreen::offerSuitableLevel() {
    // Called after both kinds of reply, because either may be the last. An offer needs the counts,
    // no dialog already open, and this screen on top.
    if (usersOnline_ && playClicked && !entryDialogOpen() && &getActiveScreen() == this) {
        const auto user = QXMEUser::getInstance();
        offerLevel(playNowLevel(user ? std::optional(user->coins) : std::nullopt, *usersOnline_));
    }
}

void RankeadaProScreen::offerLevel(int index) {
    // Indexes start at 0 and ids at 1, so index 0 becomes "RANKEADAPRO_1", the form that
    // `enterRoom` takes apart again.
    showPayGameDialog("RANKEADAPRO_" + std::to_string(index + 1), playNowCost(index), Dialogs::onceNoticed());
}

void RankeadaProScreen::showPayGameDialog(const std::string& levelId, int cost, Instant earliest) {
    // One dialog is held at a time; an open one gives way to the new.
    removePayGameDialogOverlay();
    payGameDialog_ = make<PayGameDialog>();
    payGameDialog_->cost = cost;
    payGameDialog_->earliest = earliest;
    payGameDialog_->init(own([this, levelId] { enterRoom(levelId); }));
    payGameDialog_->changeDesc(tr(GameType::isFreeForAll(Selection::selectedGameType) ? "winBetMore" : "winBet"));
    payGameDialog_->closed.connect(own(&RankeadaProScreen::removePayGameDialogOverlay));
    // It stays through a turn, for `reinit` to renew it.
    StageBands::show(*payGameDialog_).onTurn(own([] {}));
}

bool RankeadaProScreen::entryDialogOpen() const {
    // A dialog still held but already taken off its parent counts as closed.
    return payGameDialog_ && payGameDialog_->parent();
}

void RankeadaProScreen::renewEntryDialog() {
    if (entryDialogOpen())
        offerLevel(0);
}

void RankeadaProScreen::removePayGameDialogOverlay() {
    // The member is emptied before the dialog is detached, so a call that comes back here
    // meanwhile finds nothing to remove. The local pointer keeps the dialog alive until then.
    if (const auto dialog = std::exchange(payGameDialog_, nullptr))
        dialog->removeFromParent();
}

void RankeadaProScreen::enterRoom(const std::string& data) {
    if (isLounge()) {
        // The table list answers to the same class, and the older endpoint would take its calls.
        shared.reset();
        // Data that is not a number opens page 1.
        push<MobileRoomScreen>(Selection::selectedGameType, roomType_, QXStringUtils::parseInt(data).value_or(1));
        return;
    }
    const auto fields = QXStringUtils::split(data, "_");
    // "RANKEADAPRO_3" splits into two fields, the second being "3", and is remembered as a high
    // table; "RANKEADAPRO_1" is not. An id without an underscore counts as high too.
    if (fields.size() < 2 || fields[1] != "1")
        Register::getInstance().saveValue("playedHighTable", true);
    propagateMethod("enterRankeadaPro", {data});
    showEntryLoading();
    if (watchVideo)
        watchVideo->closeWatch();
}

void RankeadaProScreen::openChat() {
    if (chat_->open) {
        chat_->closeChat();
        return;
    }
    // The list must not move under the open chat. The `closed` handler connected in `build` gives
    // the scrolling back.
    scroll_->enabled = false;
    Screen::openChat();
}

void RankeadaProScreen::goBack() {
    if (hasSimpleLoading() || loadingBanner)
        return;
    Screen::goBack();
    // The base class may take the step back without ending this screen. The room choice is called
    // up only if the screen really went.
    if (deleted)
        goBackToScreen<RoomChoiceScreen>();
}

} // namespace kelmora
