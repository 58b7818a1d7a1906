#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora::sketch {

/// The picture and points of each player, in a column on either side of the board.
class PlayerBoxes : public TablePart {
public:
    enum class Role { Guessing = 1, Drawing, Guessed };

    explicit PlayerBoxes(GameScreen& table) : TablePart(table) {}

    static bool isOnTheLeft(const Position& seat) { return seat < "E"; }

    void setUp(int tableSize);
    void enter(const Position& seat, const std::string& nick);
    void leave(const Position& seat);
    /// The big board takes their room.
    void setCovered(bool covered);

    void setRole(const Position& seat, Role role);
    void resetRoles();
    void setPoints(const Position& seat, int points);

private:
    Clip& box(const Position& seat) const { return table_.obj("avatar_box_" + seat); }

    bool covered_ = false;
};

} // namespace kelmora::sketch
