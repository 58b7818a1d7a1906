#pragma once

#include "mobile/truco/CallBalloons.h"
#include "mobile/truco/TrucoPart.h"

namespace kelmora::truco {

/// The truco button, and the question that the user is asked after the other team's raise or in a hand of eleven.
class Raises : public TrucoPart {
public:
    explicit Raises(TrucoGameScreen& game) : TrucoPart(game) {}

    void setUp();
    void registerCalls(CallTable& calls);

    void beginHand();
    void endGame();
    void onTurnAnnounced(bool toUser);
    void hideButton() { button().hide(); }

private:
    Clip& button() const { return table_.obj("player_hand.truco_button"); }
    void setButtonFrame(int frame);

    void trucoCalled(int level, bool opponent, const std::string& nick);
    void onCallShown(bool opponent);
    void trucoAccepted(int value);
    void trucoAnswered(const std::string& answer, const std::optional<std::string>& nick);
    void runawayTruco();
    /// The raise has its answer, whoever gave it.
    void settleCall();

    void elevenHand(bool opponent);
    void elevenHandAccepted();
    void coverPartnersCards(bool covered);

    bool isAsking() const;
    void askUser();
    /// Takes the buttons and their timer away.
    void closeQuestion();
    /// The same, and gives the light back to the seat on turn.
    void playOn();
    /// Closes the question if the user has not answered yet, and ends the answer mode.
    void withdrawQuestion();
    void onAcceptButtonPressed();
    void onRunaway();
    void onTrucoButtonPressed();

    CallBalloons balloons_{table_};
    /// Owns what a call has still to do when its balloon has flown; an early answer cancels it.
    Owner pendingCall_;
    int trucoLevel_ = 1;
    bool opponentAskTruco_ = false;
    /// A raise has been accepted in this hand.
    bool trucoRunning_ = false;
};

} // namespace kelmora::truco
