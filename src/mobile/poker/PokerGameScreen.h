#pragma once

#include "mobile/graphics/table/GameScreen.h"

namespace kelmora::poker {

/// The table of five-card draw and Texas hold'em, for four, six or eight seats. It is played online only: the server
/// deals, judges every bet and pays the pot. The opening call's extra values hold the table's size and its type.
class PokerGameScreen : public GameScreen {
public:
    explicit PokerGameScreen(const TableSetup& setup);
    ~PokerGameScreen() override;

    void setUp() override;

    std::string getRemoteClassName() const override { return "PokerController"; }
    bool hasClassAvailableForInvocation(const std::string& className) const override;

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& position) override;
    std::string getVipMark(const Position& position) const override;

    void drawBotsButton() override;
    void addBotsButton(Clip& button) override;
    void setCurrentPlayer(const Position& position) override;
    void onMatchEnded() override;
    void adjustBaloonTextY(TextField& field) override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("PokerScreen"); }
    void registerCalls(CallTable& calls) override;

private:
    struct Parts;

    void initScreen();
    void registerDealCalls(CallTable& calls);
    void registerBettingCalls(CallTable& calls);
    void updateRisco(int index);

    std::unique_ptr<Parts> poker_;
};

} // namespace kelmora::poker
