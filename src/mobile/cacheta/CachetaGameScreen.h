/*
 * Declares one screen for two games, which isCacheta() tells apart wherever they differ. Calls
 * from the server or the local engine arrive through the CachetaTable methods and are mostly
 * passed to the shared rummy display, while the private methods handle the vira, the declaration
 * and the points. The fields below last for a hand or longer and are reset by the next deal or by
 * later calls, not by clearTable().
 */
#pragma once

#include "mobile/cacheta/system/CachetaTable.h"
#include "mobile/graphics/table/rummy/RummyGameScreen.h"

namespace kelmora::cacheta {

class CachetaSystem;

/// The four ids that a vira makes jokers. The server and the local engine weigh a card differently.
std::vector<std::string> jokersOf(const std::string& vira, bool practice);

/// The table of Cacheta (four seats, and a vira that fixes the jokers) and of Pif-Paf (two seats, no jokers).
class CachetaGameScreen : public rummy::RummyGameScreen, public CachetaTable {
public:
    explicit CachetaGameScreen(const TableSetup& setup);

    void setUp() override;

    bool isCacheta() const;
    // Also true on a Cacheta tutorial page that lends the knock, as long as that page frames the
    // button. The label, the taps and the right to take a discard out of turn all depend on it.
    bool isOnGood() const override;
    /// Null online.
    CachetaSystem* engine() const;

    void setShowTutorial(bool show) override;
    void beginDistributionCacheta(const std::vector<Position>& positions, const Map& nicks, bool refresh) override;
    void distributeCardsCacheta(int deckSize, const Ids& discardPile, const Map& hands, const Position& firstPosition,
                                const std::optional<std::string>& vira, const std::string& topDeckCard, bool refresh,
                                const Position& currentPlayer, const Map& playersPoints, bool playerOnGood) override;
    // The top card may be absent, and is then passed on as an empty id.
    void boughtFromDrawDeck(const Position& position, const std::string& cardId,
                            const std::optional<std::string>& topDeckCard) override;
    void boughtDiscardPile(const Position& position, const std::string&) override { showTake(position); }
    void discardCard(const Position& position, const std::string& id, int) override { showDiscard(position, id); }
    void moveTrashToDrawDeck(const Ids& deck) override { showTurnOver(deck); }
    void showHighlightOnTrashCard(const std::string& topCard) override;
    void stopHighlightOnTrashCard(const std::string& topCard) override;
    void showOnGoodBaloon(const Position& position, const std::string& alias) override;
    void moveHandToBoard(const Position& position, const std::vector<Ids>& melds, const Map& playersPoints) override;
    void endMatch(const Value& gameInfo) override;
    void endGame(const Value&) override { finishGame(); }

    // Both games answer to this one name and send their requests to the same remote class.
    bool hasClassAvailableForInvocation(const std::string& name) const override {
        return name == "CachetaScreenUserInterface";
    }
    std::string getRemoteClassName() const override { return "PifPafController"; }
    Seconds getDefaultPlaytime() const override { return 30s; }
    std::string getVipMark(const Position& position) const override {
        return position == "WEST" ? "bottom_right" : "bottom_left";
    }
    void languageChanged() override;
    using RummyGameScreen::errorMessage;
    // Besides showing the text, the key "burned" ends the user's declaration.
    void errorMessage(const std::string& text) override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("CachetaScreen"); }
    void registerCalls(CallTable& calls) override;

    Clip& actionButton() const override { return obj("cacheta_na_boa"); }
    void showMeldsInHand() override;
    Position scoreboardRow(const Position& position) const override;
    void onTurnChanged(const Position& previous) override;
    void onBought(const Position& position) override;
    void clearTable() override;

private:
    void startPractice();
    void turnUpVira(const std::string& vira, bool refresh);
    void showJokers(const Ids& jokers);
    void blink(const std::shared_ptr<Card>& card, int step);
    void stopBlink();

    void onGoodClicked(PointerEvent& tap);
    void onGoodResult(bool onGood);
    void onGoOutResult(bool wentOut);
    void updateOnGoodButton();

    void makeRoomForMelds();
    void layDown(const Ids& meld, double offset, bool last);
    void updatePoints(const Map& points, bool refresh);
    void showPoints(const Position& position, int points);

    // Empty in Pif-Paf and until a vira is known; the ids carry the weights of the side that
    // dealt.
    Ids jokers_;
    // Null when the hand has no vira, so check it before use.
    std::shared_ptr<Card> viraCard_;
    // The next step of the blinking discard; at most one run is pending.
    DelayedCall blink_;
    // Pending hides of the losers' balls, one for each seat, cancelled when new points are shown
    // there.
    std::map<Position, DelayedCall> ballsLeaving_;
    // What the last answer or deal said, without the tutorial's part in isOnGood().
    bool declaredOnGood_ = false;
};

} // namespace kelmora::cacheta
