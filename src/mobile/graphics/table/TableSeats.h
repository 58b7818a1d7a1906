#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

/// Who sits where, and the avatars and chairs that show it.
class TableSeats : public TablePart {
public:
    explicit TableSeats(GameScreen& table) : TablePart(table) {}

    /// How long an entering avatar slides.
    Seconds enterDuration = 0.5s;

    /// Notes who sits there and shows nothing, for a table whose players come in later.
    void record(const Position& position, const std::string& nick);
    /// Seats the player. An avatar with no "avatar_show_" marker just appears where it is drawn.
    void enter(const Position& position, const std::string& nick, const std::string& avatarId);
    /// Empties the seat. An avatar with no marker to leave by just disappears.
    void leave(const Position& position);
    void setVip(const Position& position, bool isVip);
    void setFacebookId(const std::string& nick, const std::string& id, const std::optional<std::string>& botRealNick);

    void bringInChairs();
    void showPlayers();
    std::vector<Tween> moveAvatars(const std::string& markerPrefix, Seconds duration,
                                   const std::string& markerSuffix = {});

    /// Null for a seat that the table does not have.
    Avatar* avatarAt(const Position& position) const;
    bool isVip(const Position& position) const;
    std::string nickAt(const Position& position) const;
    std::string latestNickAt(const Position& position) const;
    Position positionOf(const std::string& nick) const;
    bool onlyBotsOpposite() const;

    /// Everybody who has sat at the table, with the seat taken last.
    const std::map<std::string, Position>& players() const { return players_; }
    const std::map<Position, std::string>& playerByPosition() const { return playerByPosition_; }

private:
    /// Has the chair go where it belongs, once the timeline gets there.
    void moveChair(const Position& position);
    Tween chairFromTable(const Position& position);
    Tween chairToTable(const Position& position, Seconds delay = 0s);
    void showVipMark(const Position& position, bool shown);

    std::map<std::string, Position> players_;
    std::map<Position, std::string> playerByPosition_;
    std::map<Position, std::string> latestNick_;
    std::map<Position, bool> vips_;
    std::map<Position, Tween> slides_;
    std::map<Position, Tween> waitingChairs_;
    DelayedCall showingPlayers_;
    bool hasChairs_ = false;
};

} // namespace kelmora
