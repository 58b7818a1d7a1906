/*
 * Keeps the nicks at each table apart from the widgets that show them, so seats can change at
 * tables that have no widget yet. A change goes into the map first and then to the widget, if
 * there is one; widgetsFor makes missing widgets and fills them from the map.
 */
#include "mobile/graphics/lobby/RoomTables.h"

#include "mobile/graphics/lobby/TableGeometry.h"
#include "mobile/graphics/lobby/TableWidget.h"

namespace kelmora {

void RoomTables::setUsers(int table, std::vector<std::string> nicks) {
    usersMap_[table] = std::move(nicks);
    refresh(table);
}

void RoomTables::seat(const std::string& nick, int table, int seat) {
    if (seat < 0 || seat >= tableGeometry::MOST_SEATS)
        return;
    auto& nicks = usersMap_[table];
    // Entries are indexed by the server's seat number, so the list is brought to eight before the
    // write; setUsers may have stored a shorter one.
    nicks.resize(tableGeometry::MOST_SEATS);
    nicks[seat] = nick;
    refresh(table);
}

void RoomTables::unseat(const std::string& nick, int table) {
    auto& nicks = usersMap_[table];
    // The entry is blanked, not erased, since erasing would move everyone behind it to a lower
    // seat.
    if (const auto found = std::ranges::find(nicks, nick); found != nicks.end())
        found->clear();
    if (const auto widget = widgets_.find(table); widget != widgets_.end())
        widget->second->removePerson(nick);
}

void RoomTables::refresh(int table) {
    const auto widget = widgets_.find(table);
    const auto users = usersMap_.find(table);
    if (widget != widgets_.end() && users != usersMap_.end())
        widget->second->setUsers(users->second);
}

std::vector<std::shared_ptr<TableWidget>> RoomTables::widgetsFor(const std::vector<int>& numbers) {
    // A few pages are kept, so that scrolling to and fro over a page's edge builds nothing.
    constexpr std::size_t MOST_KEPT = 45;
    // With 45 widgets nothing is dropped; with 46, those outside the present request go.
    if (widgets_.size() > MOST_KEPT)
        std::erase_if(widgets_, [&](const auto& entry) { return std::ranges::count(numbers, entry.first) == 0; });
    std::vector<std::shared_ptr<TableWidget>> wanted;
    for (const int number : numbers) {
        if (!widgets_.contains(number)) {
            widgets_[number] = TableWidget::create(number, room_);
            refresh(number);
        }
        wanted.push_back(widgets_[number]);
    }
    return wanted;
}

} // namespace kelmora
