#pragma once

#include "mobile/poker/PokerPart.h"
#include "mobile/poker/PokerPlate.h"

namespace kelmora::poker {

/// The people at the table: their plates, cash and faces, the empty-seat marks, and whose turn it is.
class PokerSeats : public PokerPart {
public:
    explicit PokerSeats(GameScreen& table);

    PokerPlate& getHand(const Seat& seat) const;

    /// Queued. `seatAvatar` brings the avatar in.
    void enter(const Seat& seat, const std::string& nick, bool inHand, std::function<void()> seatAvatar);
    /// At once.
    void leave(const Seat& seat);
    /// The user is alone at a table of eight.
    bool allOthersGone() const;

    void updatePlayerCash(const Seat& seat, int cash);
    /// Takes the chips now; the count that shows it is not queued.
    Tween pay(const Seat& seat, Chips value);

    void setInHand(const Seat& seat, bool inHand);
    void showTurn(const Seat& seat);
    void endTurn(const Seat& seat);
    void endAllTurns();
    void showWinner(const Seat& seat);
    void showPokerPlayTime(int milliseconds, const Seat& seat);
    /// Not queued.
    Steps fadeLabels();

private:
    struct Player {
        std::optional<Chips> cash;
        /// Goes up at each leave, so that what was queued for one player is not shown on the next.
        int visit = 0;
        Tween fade;
        /// The count of the last cash update, and by how much it lowered the cash.
        Tween update;
        Chips drop = 0;
    };

    Tween countCash(const Seat& seat, Chips to);
    void showEmptyMark(const Seat& seat, bool shown);
    void light(const Seat& seat, std::string_view background, std::string_view halo);

    Seats inUse_;
    std::map<Seat, Player> players_;
    Tween playTimeTween_;
};

} // namespace kelmora::poker
