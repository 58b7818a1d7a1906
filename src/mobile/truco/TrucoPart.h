#pragma once

#include "mobile/graphics/component/Card.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora::truco {

class TrucoGameScreen;

using CardRef = std::shared_ptr<Card>;

/// Where the hand in play stands, as far as more than one part of the table needs to know.
struct PlayState {
    /// The index of the trick.
    int currentTurn = 0;
    /// The user's cards are on their way.
    bool distributing = true;
    /// The server has named the user, who has not played since. It is ahead of the light.
    bool isMe = false;
    /// The turn light has reached the user.
    bool isMyturn = false;
    /// A raise waits for its answer.
    bool askTruco = false;
    /// The user is the one to answer it, or to decide a hand of eleven.
    bool inTruco = false;
    bool isInElevenHand = false;
    bool myTeamIsInElevenHand = false;
    bool waitingElevenHandResponse = false;
};

/// The base of the Truco table's collaborators, which reach each other through `game_`.
class TrucoPart : public GamePart<TrucoGameScreen> {
protected:
    explicit TrucoPart(TrucoGameScreen& game);

    Timeline& timeline() const { return table_.animTimeline; }
    static void showPress(DisplayObject& button);

    PlayState& state_;
};

} // namespace kelmora::truco
