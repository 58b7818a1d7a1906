#pragma once

#include "mobile/buraco/system/BuracoReplay.h"
#include "mobile/buraco/system/BuracoRules.h"
#include "mobile/buraco/system/BuracoScore.h"
#include "mobile/buraco/system/BuracoTable.h"
#include "mobile/system/LocalEngine.h"

namespace kelmora::buraco {

struct Decision;

/// Who sits at one seat.
struct BuracoPlayer {
    Seat position = Seat::South;
    std::string nick;
    BotLevel botLevel = BotLevel::Easy;

    bool isIA() const { return position != Seat::South; }
};

/// The engine of practice Buraco (two teams of two) and Buraco mano (one against one): the seats, the deal, the turn
/// cycle and the game's totals. What a play may do is in `BuracoRules`; what a bot wants, in `BuyDecision` and
/// `DiscardChoice`.
///
/// The user's plays arrive as "onPlay" (buy from the draw pile) and "selectCardsAndPlay" with "DISCARD", "PLAY_MELD" or
/// "INSERT_MELD", a meld number or null, and card ids. "DISCARD" before the turn's buy takes the discard pile.
class BuracoSystem : public LocalEngineFor<BuracoTable> {
public:
    /// The game is one hand long; any other mode is the total that ends it.
    static constexpr int MODE_BURACO_1_MATCH = 1;

    /// Every game type but "BURACOMANO" has four seats.
    BuracoSystem(BuracoTable& table, std::string_view gameType, EngineContext context,
                 BuracoReplay& replay = BuracoReplay::get());

    /// Starts a game with the level dialog.
    void init();
    /// Takes these cards as just dealt; at "onReadyToPlay" the turn of their `currHandPos` begins.
    void setUpHand(BuracoState dealt);

    bool isBuracoMano() const { return state_.manoAmano(); }
    const BuracoState& state() const { return state_; }
    /// By seat number; empty until a level is chosen.
    const std::vector<BuracoPlayer>& players() const { return players_; }
    const SysContainer& getHand(Seat seat) const;
    /// Nothing while no seat may play: during the deal, between two turns and after the hand.
    std::optional<Seat> seatOnTurn() const;
    bool hasBought() const { return turn_.stateComprou; }
    /// The card last taken as a pile of one, which may not be discarded.
    std::optional<SysCard> lastDiscard() const { return lastDiscard_; }
    int getTotalPointsGame(Team team) const { return runningTotal(handTotals(team)); }

    std::string getGameStateAsString() const;
    /// Writes the replay record between its markers and then the state text to the server's log, a line at a time.
    void logProblemReport() const;

protected:
    void registerCalls(CallTable& calls) override;

private:
    enum class Phase { Idle, Dealt, InTurn, BetweenTurns };

    struct Turn {
        bool stateComprou = false;
        bool broughtMorto = false;
    };

    void startPlayersConfig();
    void onMatchesChoice(int mode);
    void startMatch();
    void onReadyToPlay();
    void beginTurn(int seatNumber);
    void nextCurrentPlayer();

    void selectCardsAndPlay(const std::string& kind, std::optional<int> meldIdx, const CardIds& ids);
    void playerBuyDeckCard(Seat seat);
    void playerBuyDiscardPile(Seat seat);
    void playerMeld(Seat seat, CardSpan cards, std::optional<int> meldIdx);
    void playerDiscardCard(Seat seat, CardSpan cards);
    void playerHasNoCardsLeft();
    bool isRefused(Seat seat, std::optional<Refusal> refusal);
    std::optional<Refusal> checkTurn(Seat seat, bool mustHaveBought) const;

    void startIA();
    void carryOut(const Decision& decision);
    void discardACardOnDiscard();

    void endMatch();
    void onEndMatch();
    void endGame();
    void onEndGame();
    Map getGameInfo() const;

    const BuracoPlayer& currentPlayer() const;
    const std::vector<int>& handTotals(Team team) const { return handTotals_[static_cast<std::size_t>(team)]; }
    /// Logs an error instead of passing it on, so that the game does not hang halfway through a turn.
    void attempt(const std::function<void()>& step) const;
    template <class Method, class... Arguments>
    void tell(Method method, const Arguments&... arguments) const;

    BuracoReplay& replay_;
    std::vector<BuracoPlayer> players_;
    int currentGameMode_ = MODE_BURACO_1_MATCH;
    std::array<std::vector<int>, 2> handTotals_;

    BuracoState state_;
    Phase phase_ = Phase::Idle;
    Turn turn_;
    std::optional<SysCard> lastDiscard_;
    UnplayedMortos unplayedMortos_;
};

} // namespace kelmora::buraco
