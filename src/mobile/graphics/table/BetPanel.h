#pragma once

#include "mobile/graphics/table/BetRange.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

/// The coins of a ranked-pro table: each seat's stake, shown in panels that slide in from the edges, and the slider
/// with which the user proposes a raise.
class BetPanel : public TablePart {
public:
    explicit BetPanel(GameScreen& table) : TablePart(table) {}

    void registerCalls(CallTable& calls);

    bool isOpen() const { return open_; }
    /// With `forceEnable` the slider works although the user's light is not on yet.
    void toggle(bool forceEnable);

    /// Lets the user at the slider, if the panel is open.
    void enable();
    /// Each turn brings one raise.
    void onUsersTurn();
    /// The scoreboard's chip, or its tutorial, invites a raise on the user's turn.
    void animateChip();

    /// A coin with the amount rises from the player's avatar.
    void showPayment(const std::string& nick, int bet);

private:
    struct Stake {
        int inGame = 0;
        int outGame = 0;
        int bet = 0;
    };

    void updateBetConfig(int minBet, int maxBet);
    void acceptInitialBet(int minBet, int maxBet);
    void setPlayerCash(const Position& position, int inGame, int outGame, int bet);
    void onBet(const Position& position, int added, int inGame);

    void open(bool forceEnable);
    void close();
    void refresh(const Position& position);
    void makeSlider();
    BetRange range() const;
    void choose(int bet, int knobOffset);
    void step(int bet) { choose(bet, range().knobOffsetOf(bet)); }
    void grabKnob();
    void propose(PointerEvent& press);

    std::map<Position, Stake> stakes_;
    std::map<Position, std::shared_ptr<Clip>> infos_;
    std::shared_ptr<DisplayObject> veil_;
    std::shared_ptr<Clip> slider_;
    Owner drag_;
    int minBet_ = 0;
    int maxBet_ = -1;
    int chosen_ = 0;
    bool open_ = false;
    bool alreadyBet_ = false;
};

} // namespace kelmora
