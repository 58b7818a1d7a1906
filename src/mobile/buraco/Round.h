#pragma once

#include "mobile/buraco/CounterBlink.h"
#include "mobile/buraco/Deal.h"
#include "mobile/buraco/DiscardGestures.h"
#include "mobile/buraco/DiscardPile.h"
#include "mobile/buraco/DrawPile.h"
#include "mobile/buraco/HandSelection.h"
#include "mobile/buraco/Hands.h"
#include "mobile/buraco/MeldArea.h"
#include "mobile/buraco/MeldGestures.h"
#include "mobile/buraco/Mortos.h"
#include "mobile/buraco/TableCards.h"

namespace kelmora::buraco {

/// Everything that is on the table from one deal to its score screen. Making one puts the layout's pieces away, and
/// dropping it takes its cards, timers and listeners with it, so nothing has to be reset between hands.
///
/// No part applies a move by itself: a touch sends a request, and only the answer moves cards. An answer changes the
/// parts' lists at once and queues its flights, so the picture may lag behind them by the length of the timeline.
class Round {
public:
    Round(GameScreen& screen, const Variant& rules) : table(screen), variant(rules) {}

    GameScreen& table;
    const Variant variant;
    /// The seat on turn has taken a card or the discard pile.
    bool boughtThisTurn = false;

    TableCards cards{*this};
    Hands hands{*this};
    HandSelection selection{*this};
    DrawPile drawPile{*this};
    DiscardPile discardPile{*this};
    DiscardGestures discardGestures{*this};
    Mortos mortos{*this};
    MeldArea melds{*this};
    MeldGestures meldGestures{*this};
    CounterBlink blink{*this};
    Deal deal{*this};

    bool mustBuy() const { return table.isMyTurn() && !boughtThisTurn; }
    bool mayDiscard() const { return table.isMyTurn() && boughtThisTurn; }
};

} // namespace kelmora::buraco
