#pragma once

#include "HeadlessTable.h"
#include "mobile/cacheta/system/CachetaSystem.h"

namespace kelmora::selfplay {

/// The table of Cacheta and Pif-Paf. The tutorial counts as seen unless `flags` is emptied before the start.
class CachetaPlay : public HeadlessTable, public cacheta::CachetaTable {
public:
    CachetaPlay(GameSetup setup, const std::string& gameType);

    cacheta::CachetaSystem& engine() override { return engine_; }
    void playUser() override;
    void checkInvariants() override;

    /// Whether the user claims discards by chance; off for a test that sends every request itself.
    bool claimsDiscards = true;

    void setShowTutorial(bool show) override { record("setShowTutorial", {show}); }
    void beginDistributionCacheta(const std::vector<std::string>& positions, const Map& nicks, bool refresh) override {
        record("beginDistributionCacheta", {positions, nicks, refresh});
    }
    void distributeCardsCacheta(int deckSize, const Ids& discardPile, const Map& hands,
                                const std::string& firstPosition, const std::optional<std::string>& vira,
                                const std::string& topDeckCard, bool refresh, const std::string& currentPlayer,
                                const Map& playersPoints, bool playerOnGood) override;
    void boughtFromDrawDeck(const std::string& position, const std::string& cardId,
                            const std::optional<std::string>& topDeckCard) override {
        record("boughtFromDrawDeck", {position, cardId, topDeckCard});
    }
    void boughtDiscardPile(const std::string& position, const std::string& cardId) override {
        record("boughtDiscardPile", {position, cardId});
    }
    void discardCard(const std::string& position, const std::string& cardId, int trashSize) override {
        record("discardCard", {position, cardId, trashSize});
    }
    void moveTrashToDrawDeck(const Ids& deck) override { record("moveTrashToDrawDeck", {deck}); }
    void showHighlightOnTrashCard(const std::string& topCard) override;
    void stopHighlightOnTrashCard(const std::string& topCard) override {
        record("stopHighlightOnTrashCard", {topCard});
    }
    void showOnGoodBaloon(const std::string& position, const std::string&) override {
        record("showOnGoodBaloon", {position});
    }
    void moveHandToBoard(const std::string& position, const std::vector<Ids>& melds, const Map& playersPoints) override;
    void endMatch(const Value& gameInfo) override;

private:
    cacheta::CachetaSystem engine_;
    /// Each seat's points at the deal, less what it has lost since.
    Map points_;
};

} // namespace kelmora::selfplay
