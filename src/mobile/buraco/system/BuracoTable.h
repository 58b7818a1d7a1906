#pragma once

#include "mobile/system/LocalTable.h"
#include "mobile/system/SysCard.h"
#include "platform/time/Duration.h"

namespace kelmora::buraco {

/// What the local Buraco engine tells its table: the calls that the server makes online, with the same arguments.
/// A `hand` is always the seat's whole hand after the play; `refresh` is true only when the server restores a game.
class BuracoTable : public virtual LocalTable {
public:
    /// Offers the game length; the table answers "onMatchesChoice".
    virtual void beginConfirmation() = 0;

    virtual void createDeck(int deckSize) = 0;
    virtual void beginDistribution() = 0;
    /// No position and 0 show both mortos.
    virtual void updateFoot(const std::string& position, int chosenFootNumber) = 0;
    /// One dealt card; `topCard` is a deck letter. The table sends "onReadyToPlay" when the user's last has landed.
    virtual void distributeBuraco(const std::string& position, const std::string& cardId, int deckSize,
                                  const CardIds& hand, const std::string& topCard, bool refresh) = 0;
    virtual void handSorted(const std::string& position, const CardIds& hand) = 0;

    /// `topCard` is the deck letter of the back to show on the draw pile, empty when the pile has run out.
    virtual void boughtFromDrawDeck(const std::string& position, const std::string& cardId, const CardIds& hand,
                                    const std::string& topCard) = 0;
    virtual void boughtDiscardPile(const std::string& position, const CardIds& hand, const CardIds& pile) = 0;
    /// `meld` is the whole meld in laid-out order.
    virtual void meldPlayed(const std::string& position, int indexMeld, const CardIds& meld, const CardIds& hand,
                            bool refresh) = 0;
    virtual void discardCard(const std::string& position, const std::string& cardId, const CardIds& hand,
                             int discardSize) = 0;
    virtual void adjustCardsOnHand(const std::string& position, const CardIds& hand) = 0;
    virtual void moveFootToDeck() = 0;
    virtual void moveFootToHand(const std::string& position, const CardIds& foot) = 0;

    /// The points on the table, the user's team first.
    virtual void updateScore(int total1, int total2) = 0;
    /// The table answers "onEndMatch" when its score screen closes.
    virtual void endMatch(const Value& gameInfo) = 0;

    /// How long one card flies.
    virtual Seconds getCardTime(bool refresh) const = 0;
};

} // namespace kelmora::buraco
