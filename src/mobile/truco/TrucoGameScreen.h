#pragma once

#include "mobile/truco/CardInput.h"
#include "mobile/truco/Raises.h"
#include "mobile/truco/Signs.h"
#include "mobile/truco/TableCards.h"
#include "mobile/truco/TrucoRules.h"
#include "mobile/truco/UserHand.h"
#include "platform/time/Timer.h"

namespace kelmora::truco {

/// The table of Truco and Truco Mineiro. It has no engine: in every room the server deals, judges and seats the bots.
class TrucoGameScreen : public GameScreen {
public:
    explicit TrucoGameScreen(const TableSetup& setup);
    void setUp() override;

    const Variant variant;
    PlayState state;
    TableCards cards{*this};
    UserHand hand{*this};
    CardInput input{*this};
    Raises raises{*this};
    Signs signs{*this};

    bool isInIronHand() const;
    /// The table is still in its waiting form.
    bool isFirstDeal() const { return firstDist_; }
    /// Lays the user's cards out for the seat that is lit, unless they are being dealt or a question is open.
    void followTurn();

    std::string getGameName() const override { return "Truco"; }
    std::string getRealName() const override { return variant == Variant::Mineiro ? "Truco Mineiro" : "Truco"; }
    std::string getVipMark(const Position&) const override { return "bottom_left"; }
    Seconds onPayDelay() const override { return 2s; }
    void changeCardType(const std::string& cardType) override { cards.changeCardType(cardType); }

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void beginDistribution() override;
    void distribute(const Position& position, const std::string& id) override { cards.distribute(position, id); }
    void setCurrentPlayer(const Position& position) override;
    void onCurrentPlayerAnimEnd(const Position& position, bool forceShowLight) override;
    void hidePlayTime() override;
    void endGame(const Value& gameInfo) override;
    void onGameEnded() override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("TrucoScreen"); }
    void registerCalls(CallTable& calls) override;

private:
    void initStuffFirstDist();
    void onTableCompleted();
    void resetScoreboard();
    /// Clears the table and shows the result, if one is waiting. A new deal cuts the wait short, or it would be cleared
    /// too.
    void endGameTruco();

    std::optional<Value> endedGame_;
    Timer resultTimer_;
    /// Turns named so far, and the one that the lights have reached.
    int turn_ = 0;
    int shownTurn_ = 0;
    bool firstDist_ = true;
    bool firstGame_ = true;
};

} // namespace kelmora::truco
