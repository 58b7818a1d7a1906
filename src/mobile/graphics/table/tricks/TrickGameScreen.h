#pragma once

#include "mobile/graphics/table/tricks/BidLabels.h"
#include "mobile/graphics/table/tricks/SouthHand.h"
#include "mobile/graphics/table/tricks/TurnClocks.h"

namespace kelmora::tricks {

class MatchPanel;

/// What Hearts, Spades and Sueca share: the deal, the sort, turns, tricks, the end-of-hand panel and the refresh after
/// a reconnection. The server runs the game; a table only refuses early what the server would refuse.
class TrickGameScreen : public GameScreen {
public:
    void setUp() override;

    TrickCards cards;
    SouthHand southHand{*this, cards, [this](const std::string& id) { return refusal(id, cards.situation()); }};
    TurnClocks clocks{*this};
    BidLabels labels{*this};

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    std::string getBeganAvatarEnter(const Position& position) const override { return "avatar_game_" + position; }
    std::string getVipMark(const Position& position) const override;

    void beginDistribution() override;
    void setCurrentPlayer(const Position& position) override;
    /// The lights here run by the games' own calls.
    void showPlayTime(int /*milliseconds*/) override {}
    void onGameEnded() override;

protected:
    /// How an end-of-hand panel is shown.
    struct PanelStyle {
        double y = 330;
        /// From the start of its fade-in to its last second.
        Seconds shown = 5s;
        bool fadesOut = true;
    };

    explicit TrickGameScreen(const TableSetup& setup, Fan fan = {}) : GameScreen(setup), cards(*this, fan) {}
    void registerCalls(CallTable& calls) override;

    /// The game's play rule, asked on the player's turn.
    virtual Refusal refusal(const std::string& id, const Situation& situation) const = 0;
    virtual void writeOnScoreboard(const Position& position, const std::string& nick) = 0;
    virtual void endMatch(const Map& gameInfo) = 0;

    // These run as the server's call arrives.

    virtual void onCardPlayed(const std::string& /*id*/) {}
    virtual void endTurn(Seat winner);
    virtual void refreshCaptured(Seat seat, const Ids& ids) { cards.restoreCaptured(seat, ids); }
    virtual void endRefresh() { southHand.isCardsSelectable = true; }
    virtual void handSorted(const Ids& ids);

    // These run when the timeline gets there.

    virtual void showTurn(Seat seat) { clocks.hideAll(seat); }
    /// Takes what belongs to the hand off the table.
    virtual void hideScreen();

    /// Deals all four hands together, and tells the server when they have landed.
    void dealAll(const std::vector<std::pair<Seat, Ids>>& hands, bool showSouth);
    bool isSorted() const { return sorted_; }
    void sortHand() { propagateMethod("onSortBySuit"); }
    /// Restores the suit of the trick that `leader` led, if its card lies there.
    void refreshFirstSuit(const Position& leader);
    void refreshBid(const Position& position, int tricks, int bid);

    /// Clears the table behind the panel, and tells the server when it has run its time. `onShown` runs as it starts
    /// to appear, and `onClosed` after it has gone.
    void showMatchPanel(MatchPanel& panel, PanelStyle style, Callback<> onShown = {}, Callback<> onClosed = {});
    void showAvatars();

private:
    void clearLists();
    /// The first sorted hand of a deal starts to lay out.
    void endDistribution();
    void playPiece(Seat seat, const std::string& id);
    /// The last turn of a hand must not let the player lead the next.
    void endPlay();

    /// This deal has had its first sorted hand, or was restored.
    bool sorted_ = false;
    /// Turns named and cards played by south so far. A turn that either has followed before it shows is nobody's.
    int turn_ = 0;
};

} // namespace kelmora::tricks
