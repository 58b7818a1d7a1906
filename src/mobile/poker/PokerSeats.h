#pragma once

#include "mobile/poker/PokerPart.h"
#include "mobile/poker/PokerPlate.h"

namespace kelmora::poker {

/// The people at the table: their plates, cash and faces, the empty-seat marks, and whose turn it is.
class PokerSeats : public PokerPart {
public:
    explicit PokerSeats(GameScreen& table);

    PokerPlate& getHand(const Position& seat) const;

    /// Queued. `seatAvatar` brings the avatar in.
    void enter(const Position& seat, const std::string& nick, bool inHand, std::function<void()> seatAvatar);
    /// At once.
    void leave(const Position& seat);
    /// The user is alone at a table of eight.
    bool allOthersGone() const;

    void updatePlayerCash(const Position& seat, int cash);
    /// Takes the chips now; the count that shows it is not queued.
    Tween pay(const Position& seat, Chips value);

    void setInHand(const Position& seat, bool inHand);
    void showTurn(const Position& seat);
    void endTurn(const Position& seat);
    void endAllTurns();
    void showWinner(const Position& seat);
    void showPokerPlayTime(int milliseconds, const Position& seat);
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

    Tween countCash(const Position& seat, Chips to);
    void showEmptyMark(const Position& seat, bool shown);
    void light(const Position& seat, std::string_view background, std::string_view halo);

    Positions inUse_;
    std::map<Position, Player> players_;
    Tween playTimeTween_;
};

} // namespace kelmora::poker
