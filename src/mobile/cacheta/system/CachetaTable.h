#pragma once

#include "mobile/system/LocalTable.h"

#include <optional>
#include <vector>

namespace kelmora {
class Map;
}

namespace kelmora::cacheta {

/// What the Cacheta and Pif-Paf engine needs of its table. Every map is keyed by seat name.
class CachetaTable : public virtual LocalTable {
public:
    using Ids = std::vector<std::string>;

    /// The hand about to be dealt is the tutorial's.
    virtual void setShowTutorial(bool show) = 0;
    virtual void beginDistributionCacheta(const std::vector<std::string>& positions, const Map& nicks,
                                          bool refresh) = 0;
    virtual void distributeCardsCacheta(int deckSize, const Ids& discardPile, const Map& hands,
                                        const std::string& firstPosition, const std::optional<std::string>& vira,
                                        const std::string& topDeckCard, bool refresh, const std::string& currentPlayer,
                                        const Map& playersPoints, bool playerOnGood) = 0;
    /// `topDeckCard` is none when the draw pile is now empty.
    virtual void boughtFromDrawDeck(const std::string& position, const std::string& cardId,
                                    const std::optional<std::string>& topDeckCard) = 0;
    virtual void boughtDiscardPile(const std::string& position, const std::string& cardId) = 0;
    virtual void discardCard(const std::string& position, const std::string& cardId, int trashSize) = 0;
    /// The new draw pile, top card first.
    virtual void moveTrashToDrawDeck(const Ids& deck) = 0;
    virtual void showHighlightOnTrashCard(const std::string& topCard) = 0;
    virtual void stopHighlightOnTrashCard(const std::string& topCard) = 0;
    virtual void showOnGoodBaloon(const std::string& position, const std::string& alias) = 0;
    virtual void moveHandToBoard(const std::string& position, const std::vector<Ids>& melds,
                                 const Map& playersPoints) = 0;
    /// The table requests "onEndMatch" once it has shown the end of the hand.
    virtual void endMatch(const Value& gameInfo) = 0;
};

} // namespace kelmora::cacheta
