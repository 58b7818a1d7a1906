/*
 * Runs the table list of one room, between the server and the table widgets. Setting up registers
 * the listener and announces the player; the pager then asks for the users of each page it needs,
 * and the answers arrive through the registered calls and update the shared tables. Entering a
 * table only sends a request. Requests to the server need a logged-in user and are otherwise
 * dropped silently.
 */
#include "mobile/graphics/lobby/RoomScreen.h"

#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/lobby/RoomTables.h"
#include "mobile/graphics/lobby/TablePager.h"
#include "mobile/graphics/lobby/TableWidget.h"
#include "mobile/graphics/screen/GameResume.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

constexpr Seconds SEAT_DELAY = 0.5s;
constexpr Seconds FREE_CHAIR_TIMEOUT = 25s;
/// Far more than any room has; it keeps the arithmetic on table numbers in range.
constexpr int MOST_PAGES = 100'000;

void closeWatchVideo() {
    if (Screen::watchVideo)
        Screen::watchVideo->closeWatch();
}

} // namespace

void RoomScreen::reenterTable(const std::string& remoteClass) {
    if (const auto resume = GameResume::stored(remoteClass))
        resume->request();
}

void RoomScreen::callServerReenterTable(const std::string& remoteClass, const std::string& alias, int table, int seat,
                                        const std::string& seed, const std::string& playerId) {
    GameResume{remoteClass, alias, table, seat, seed, playerId}.request();
}

// The page limit is never below the start page, so the pager can open there before the server
// tells the real number. A start page of 0 becomes 1. The limit is computed from startPage_, which
// must therefore be declared before maxPages_.
RoomScreen::RoomScreen(std::string game, std::string room, int startPage)
    : gameType_(std::move(game)), roomType_(std::move(room)), startPage_(std::clamp(startPage, 1, MOST_PAGES)),
      maxPages_(std::max(startPage_, PAGES_UNTIL_TOLD)), tables_(std::make_shared<RoomTables>(*this)) {}

RoomScreen::~RoomScreen() = default;

void RoomScreen::setUp() {
    Screen::setUp();
    // Listening starts before initRoom is sent, so that the answers find a listener.
    listenAs("QXMERoomSystemListener");
    if (const auto user = QXMEUser::getInstance())
        propagateMethod("initRoom", {user->alias, user->avatar, gameType_, roomType_});
}

void RoomScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("setPages", this, &RoomScreen::setPages);
    calls.add("setRoomFulness", this, &RoomScreen::setRoomFulness);
    calls.add("setTableUsers", this, &RoomScreen::setTableUsers);
    calls.add("addUserOnTable", this, &RoomScreen::addUserOnTable);
    calls.add("removeUserFromTable", this, &RoomScreen::removeUserFromTable);
    calls.add("setTableUsersFacebook", this, &RoomScreen::setTableUsersFacebook);
    // The trailing null is the default for the social id, which the handler checks before storing
    // it.
    calls.add("addUserOnTableFacebook", this, &RoomScreen::addUserOnTableFacebook, nullptr);
    calls.add("removeUserFromTableFacebook", this, &RoomScreen::removeUserFromTableFacebook);
    calls.add("onShowUserProfile", this, &RoomScreen::onShowUserProfile);
    calls.add("showSimpleLoadingScreen", [] { showSimpleLoading(); });
    calls.add("hideSimplesLoadingScreen", [] { removeSimpleLoading(); });
    calls.ignore({"setUsersRoomList", "setRanking", "showTableInfo", "showUserCash"});
}

void RoomScreen::init() {
    Screen::init();
    initBg();
    reenterTable(getRemoteClassName());
}

void RoomScreen::deInit() {
    // The counterpart of initRoom in setUp; it too is sent only while there is a user.
    if (const auto user = QXMEUser::getInstance())
        propagateMethod("exitRoom", {user->alias});
    Screen::deInit();
}

std::string RoomScreen::getGameName() const {
    return QXStringUtils::toNormalCase(gameType_);
}

int RoomScreen::getTablesPerPage() const {
    return tableGeometry::tablesPerPage(gameType_);
}

int RoomScreen::currentPage() const {
    return floor_ ? floor_->currentPage() : startPage_;
}

// May be called again for a new orientation. currentPage() is read from the old pager before the
// assignment replaces it, so the player stays on the same page, and the shared tables keep their
// users.
std::shared_ptr<TablePager> RoomScreen::makeFloor() {
    if (isLandscape())
        floor_ = make<FlippingPager>(tables_, getTablesPerPage(), currentPage(), maxPages_);
    else
        floor_ = make<ScrollingPager>(tables_, getTablesPerPage(), currentPage(), maxPages_);
    floor_->pageNeeded.connect(own(&RoomScreen::requestRoomTableUsers));
    // The loading display stays until setTableUsers answers the request for the first page.
    showSimpleLoading();
    requestRoomTableUsers(currentPage());
    return floor_;
}

void RoomScreen::requestRoomTableUsers(int page) {
    if (const auto user = QXMEUser::getInstance())
        propagateMethod("requestRoomTableUses", {user->alias, page});
}

// While a resume is waiting, the loading display belongs to it too, so the arrival of the table
// users must not remove it.
void RoomScreen::closeLoading() {
    if (!GameResume::waiting())
        removeSimpleLoading();
}

void RoomScreen::setPages(int pages) {
    // Kept even without a pager, so that one built later starts with the right limit. An answer of
    // 0 still leaves one page.
    maxPages_ = std::clamp(pages, 1, MOST_PAGES);
    if (floor_)
        floor_->setMaxPages(maxPages_);
}

// The keys are table numbers as text; a key that is not a number is skipped, and tables that are
// not named keep their users.
void RoomScreen::setTableUsers(const Map& nicksByTable) {
    closeLoading();
    for (const auto& [table, nicks] : nicksByTable) {
        if (const auto number = QXStringUtils::parseInt(table))
            tables_->setUsers(*number, nicks.to<std::vector<std::string>>());
    }
}

void RoomScreen::addUserOnTable(const std::string& nick, int table, int seat) {
    tables_->seat(nick, table, seat);
    // The server may seat the player at a table that was not asked for by number, as after
    // onEnterFreeChair, so the number is taken from its answer.
    if (nick == QXMEUser::currentAlias())
        lastSelectedTableNumber = table;
}

void RoomScreen::removeUserFromTable(const std::string& nick, int table) {
    tables_->unseat(nick, table);
}

void RoomScreen::setTableUsersFacebook(const Map& nicksByUser, const Map& socialIds) {
    // The lists are keyed by user id, and only the player's own is used, for the personal table.
    // Without that table or a user, the social ids are left as they were too.
    const auto user = QXMEUser::getInstance();
    if (!myTable || !user)
        return;
    facebookUsersMap = socialIds;
    myTable->setUsers(nicksByUser.getValue(user->id).to<std::vector<std::string>>());
}

void RoomScreen::addUserOnTableFacebook(const std::string& nick, int /*table*/, int seat, const Value& socialId) {
    if (!myTable)
        return;
    // Without a new id, one already stored for the nick remains.
    if (!socialId.isNull())
        facebookUsersMap.putValue(nick, socialId);
    myTable->addPerson(nick, seat);
}

void RoomScreen::removeUserFromTableFacebook(const std::string& nick, int /*table*/) {
    if (myTable)
        myTable->removePerson(nick);
}

// The table number is recorded when the request is sent, not when the seat is granted. With
// personal set, the same arguments go to the method for personal tables.
void RoomScreen::enterTable(int number, int seat, bool showLoading, bool personal) {
    const auto user = QXMEUser::getInstance();
    if (!user)
        return;
    if (showLoading)
        showSimpleLoading();
    propagateMethod(personal ? "enterTableFacebook" : "enterTable", {user->alias, number, seat});
    lastSelectedTableNumber = number;
    closeWatchVideo();
}

void RoomScreen::enterTableSoon(int number) {
    // The user is looked up when the delay ends, so a logout in the meantime means that nothing is
    // sent.
    after(SEAT_DELAY, own([this, number] { enterTable(number); }));
}

// The server picks the table, so lastSelectedTableNumber stays unchanged until addUserOnTable
// reports the player's seat.
void RoomScreen::onEnterFreeChair() {
    const auto user = QXMEUser::getInstance();
    if (!user)
        return;
    showSimpleLoading(FREE_CHAIR_TIMEOUT);
    propagateMethod("enterFreeChair", {user->alias});
    closeWatchVideo();
}

void RoomScreen::onShowUserProfile(const std::string& nick) {
    addScreen(make<UserInteractionScreen>(nick), isLandscape());
}

} // namespace kelmora
