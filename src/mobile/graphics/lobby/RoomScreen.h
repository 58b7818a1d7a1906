#pragma once

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

class RoomTables;
class TablePager;
class TableWidget;

/// The base of the rooms of numbered tables: it joins one room of one game, keeps the seats current from the server's
/// calls and asks for a seat. A subclass draws what surrounds the tables.
class RoomScreen : public Screen {
public:
    static constexpr int ANY_SEAT = -1;

    /// The table that the player last asked for, or was seen at.
    static inline int lastSelectedTableNumber = 0;
    static inline Map& facebookUsersMap = QXMEUser::facebookUsersMap;

    /// Asks to return to the stored interrupted game, if it is this user's and belongs to the selected game and room.
    static void reenterTable(const std::string& remoteClass = "MobileLoginHandler");
    static void callServerReenterTable(const std::string& remoteClass, const std::string& alias, int table, int seat,
                                       const std::string& seed, const std::string& playerId);

    RoomScreen(std::string game, std::string room, int startPage = 1);
    ~RoomScreen() override;

    void setUp() override;
    void init() override;
    void deInit() override;
    std::string getRemoteClassName() const override { return "MobileLoginHandler"; }
    std::string getGameName() const override;

    const std::string& getGameType() const { return gameType_; }
    const std::string& getRoomType() const { return roomType_; }
    int getTablesPerPage() const;
    int currentPage() const;

    virtual void enterTable(int number, int seat = ANY_SEAT, bool showLoading = true, bool personal = false);
    /// For a room that has just opened: lets its own opening calls go out first.
    void enterTableSoon(int number);
    virtual void onEnterFreeChair();
    void onShowUserProfile(const std::string& nick);

    virtual void setPages(int pages);
    virtual void setRoomFulness(const std::vector<double>& /*byPage*/) {}
    void setTableUsers(const Map& nicksByTable);
    void addUserOnTable(const std::string& nick, int table, int seat);
    void removeUserFromTable(const std::string& nick, int table);

protected:
    void registerCalls(CallTable& calls) override;

    /// Builds the background, with `makeFloor` somewhere in it.
    virtual void initBg() = 0;
    /// A new floor with the tables of the current page, laid out for the present orientation.
    std::shared_ptr<TablePager> makeFloor();
    TablePager& floor() const { return *floor_; }
    int maxPages() const { return maxPages_; }
    void requestRoomTableUsers(int page);
    /// Takes the spinner off, unless the answer to a re-entry is awaited.
    void closeLoading();

    /// The player's own social-network table, in the rooms that have one.
    std::shared_ptr<TableWidget> myTable;

private:
    static constexpr int PAGES_UNTIL_TOLD = 20;

    void setTableUsersFacebook(const Map& nicksByUser, const Map& socialIds);
    void addUserOnTableFacebook(const std::string& nick, int table, int seat, const Value& socialId);
    void removeUserFromTableFacebook(const std::string& nick, int table);

    const std::string gameType_;
    const std::string roomType_;
    const int startPage_;
    int maxPages_;
    std::shared_ptr<RoomTables> tables_;
    std::shared_ptr<TablePager> floor_;
};

} // namespace kelmora
