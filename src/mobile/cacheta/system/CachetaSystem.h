#pragma once

#include "mobile/cacheta/system/CachetaBot.h"
#include "mobile/cacheta/system/CachetaState.h"
#include "mobile/cacheta/system/CachetaTable.h"
#include "mobile/system/LocalEngine.h"

namespace kelmora::cacheta {

/// The play kinds of "onPlayMobile".
inline constexpr const char* BUYPILE_CLIKED = "BUYPILE_CLIKED";
inline constexpr const char* DISCARDPILE_CLIKED = "DISCARDPILE_CLIKED";
inline constexpr const char* BOARD_CLIKED = "BOARD_CLIKED";

/// The local engine of Cacheta and Pif-Paf. A turn is a take followed by a discard or by going out. While another
/// seat is on good, the turn begins with a dispute window in which seats on good may claim the last discard.
///
/// The operations that answer a Boolean answer false on every refusal.
class CachetaSystem : public LocalEngineFor<CachetaTable> {
public:
    /// Any game type but "PIFPAF" is played as Cacheta.
    CachetaSystem(CachetaTable& table, EngineContext context, std::string gameType);

    void onBeginConfirmation();
    /// Starts a new game.
    void onFillWithBots(int level);
    /// Also false for a take that has to wait for the end of the dispute window, so that the card goes back.
    bool onPlayMobile(const std::string& kind, const CardIds& cardIds);
    bool onOnGoodClikedMobile();
    bool onGoOutPlayMobile();
    /// The user claims the discard in the dispute window.
    bool onGoOutJump();
    void onEndMatch();
    void onEndGame();

    /// The first hand ever of a game type is rigged, and its bots wait for `continueTutorialMatch`.
    bool needShowTutorial() const;
    void continueTutorialMatch();
    void tutorialEnded();

    static Melds getMeldsInHandOrder(const CardIds& hand, const CardIds& jokers) {
        return MeldsHandler::getMeldsInHandOrder(hand, jokers);
    }

    const CachetaState& state() const { return state_; }
    bool isUserOnTurn() const;
    bool isDisputeOpen() const { return dispute_.has_value(); }
    /// Goes on from a position, in place of the hand being played. The table is not told.
    void resumeFrom(CachetaState state);

private:
    struct Dispute {
        std::set<Seat> claimants;
        /// What the current player asked for meanwhile, to be carried out unless somebody claims.
        bool wantsToBuyDeck = false;
        bool wantsToBuyDiscard = false;
    };

    void registerCalls(CallTable& calls) override;
    void startGame();
    void startMatch();
    void announceDeal();
    void dropPendingSteps();

    bool playInDispute(const std::string& kind);
    bool play(const std::string& kind, const CardIds& cardIds = {});
    void logPlay(const std::string& kind, const CardIds& cardIds) const;
    void buyFromDeck();
    bool buyDiscard();
    bool discardAndPassTurn(const std::string& cardId);
    void discardPlay(const std::string& cardId);
    bool addOnGood();
    bool goOut(const CardIds& cardIds);
    void goOutWithDiscard();
    void goOutPlay(const Melds& melds);
    bool refuse(const std::string& messageKey);

    void nextPlayer();
    void openTrashCardDispute();
    void endTrashCardDispute();
    bool canGoOutWithTrashCard(Seat seat) const;

    CachetaBot bot() const { return {state_.rules, botLevel()}; }
    void scheduleBot(Seconds delay);
    void playBot();
    void finishBotTurn(const CachetaBot::Plan& plan);

    bool isHandInPlay() const { return state_.phase != Phase::Idle && state_.phase != Phase::MatchEnded; }
    std::string currentName() const { return seatName(state_.currentPlayer); }
    std::string topDiscard() const { return state_.discard.getTopCard().getCardId(); }
    Map pointsBySeat() const;

    std::string tutorialKey_;
    CachetaState state_;
    Map nickPerPosition_;
    std::optional<Dispute> dispute_;
    DelayedCall botMove_;
    bool botsWaitForTutorial_ = false;
};

} // namespace kelmora::cacheta
