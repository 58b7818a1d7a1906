#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace kelmora {

class RoomScreen;
class TableWidget;

/// Who sits at each table of a room, and the widgets of the few tables that are laid out.
class RoomTables {
public:
    explicit RoomTables(RoomScreen& room) : room_(room) {}

    void setUsers(int table, std::vector<std::string> nicks);
    void seat(const std::string& nick, int table, int seat);
    void unseat(const std::string& nick, int table);

    /// The widgets of these tables, made if need be. Other widgets may be let go of; they stay where they are.
    std::vector<std::shared_ptr<TableWidget>> widgetsFor(const std::vector<int>& numbers);

private:
    void refresh(int table);

    RoomScreen& room_;
    std::map<int, std::vector<std::string>> usersMap_;
    std::map<int, std::shared_ptr<TableWidget>> widgets_;
};

} // namespace kelmora
