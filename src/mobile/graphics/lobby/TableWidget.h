#pragma once

#include "mobile/graphics/screen/Translation.h"
#include "platform/display/Clip.h"
#include "platform/time/Timer.h"

namespace kelmora {

class RoomScreen;

/// One numbered table of a room: who sits where, and the taps that lead to a seat or to a player's card. Seats go by
/// the server's numbers; one that the table does not have is ignored.
class TableWidget : public Clip {
public:
    /// The widget that suits the room's game. A `personal` table is the player's own on the social network.
    static std::shared_ptr<TableWidget> create(int number, RoomScreen& room, bool personal = false);

    int number() const { return number_; }

    void addPerson(const std::string& nick, int seat);
    void removePerson(const std::string& nick);
    void removeAllUsers() { setUsers({}); }
    /// Nicks by seat, empty for a free one. Only the seats that differ are redrawn.
    void setUsers(const std::vector<std::string>& nicks);
    /// Empty for a free seat.
    std::string nickAt(int seat) const;
    bool isTableFull() const;

    void hideTableNumber() { numberLabel_->hide(); }
    /// One row instead of a table seen from above, for the widget that has such a view.
    virtual void setFlat(bool /*flat*/) {}

protected:
    struct Seat {
        int number = 0;
        /// What the finger touches.
        Clip* spot = nullptr;
        Clip* picture = nullptr;
        TextField* nameLabel = nullptr;
        std::string nick{};
    };

    TableWidget(std::string_view symbol, int number, RoomScreen& room, bool personal);

    static bool isBot(const std::string& nick);

    void initTable(Clip& tableMc, TextField& numberLabel, std::vector<Seat> seats);
    const std::vector<Seat>& seats() const { return seats_; }
    RoomScreen& room() const { return room_; }

    /// Draws every seat as free or taken.
    virtual void updateChairs();
    virtual void onTableTap();
    virtual void onSeatPress(const Seat& /*seat*/) {}
    virtual void onSeatTap(const Seat& seat);

    void toggleNames();
    /// Offers the player's card over the seat; asked again for the same seat, opens it.
    void offerProfile(const Seat& seat);
    bool offersProfile(const Seat& seat) const { return bubbleSeat_ == &seat; }

private:
    void occupy(Seat& seat, const std::string& nick);
    void removeBubble();

    const int number_;
    RoomScreen& room_;
    const bool facebookTable_;
    std::vector<Seat> seats_;
    TextField* numberLabel_ = nullptr;
    std::shared_ptr<Clip> bubble_;
    std::shared_ptr<Clip> bubbleTouch_; ///< unseen, under the seat
    const Seat* bubbleSeat_ = nullptr;
    Timer bubbleTimer_;
};

/// The table of the games whose tables all have two, or all four, seats.
class Table : public TableWidget, public Verbatim {
public:
    Table(int number, RoomScreen& room, int numChairs, bool personal)
        : TableWidget("TableBase", number, room, personal), numChairs_(numChairs) {}
    void setUp() override;
    void setFlat(bool flat) override;

private:
    void onTableTap() override;
    void onSeatPress(const Seat& seat) override;
    void onSeatTap(const Seat& seat) override;

    const int numChairs_;
    bool pressedAgain_ = false; ///< which may become a swipe, so it waits for the tap
};

/// A drawing desk of four, six or eight seats. Bots are not shown, and nobody can pick a seat beside one.
class SketchTable : public TableWidget, public Verbatim {
public:
    SketchTable(int number, RoomScreen& room, bool personal);
    void setUp() override;

private:
    void updateChairs() override;
    void onSeatTap(const Seat& seat) override;

    const std::vector<int> tableSlots_;
};

/// A card table of four, six or eight seats, in the colour of its stakes in the poker lounge.
class MauMauTable : public TableWidget, public Verbatim {
public:
    MauMauTable(int number, RoomScreen& room, bool personal);
    void setUp() override;

private:
    void showStakes();
    void onSeatTap(const Seat& seat) override;

    const std::vector<int> tableSlots_;
};

} // namespace kelmora
