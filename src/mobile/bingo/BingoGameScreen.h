#pragma once

#include "mobile/graphics/table/GameScreen.h"

namespace kelmora::bingo {

class BallCaller;
class BingoSounds;
class CardPlay;
class CardRack;
class CardShop;
class ChatPanel;
class GiftBar;
class PowerUps;
class RoundFlow;
class Tutorial;

/// A seat in a bingo lounge, where the server runs one round after another. All rules are the server's. A player who
/// has not done the tutorial gets that instead: a scripted round, of which the server is told next to nothing.
class BingoGameScreen : public GameScreen {
public:
    /// The opening arguments are whether the tutorial was done and whether its reward was given.
    explicit BingoGameScreen(const TableSetup& setup);
    ~BingoGameScreen() override;
    void setUp() override;

    std::unique_ptr<BingoSounds> sounds;
    std::unique_ptr<ChatPanel> chatPanel;
    std::unique_ptr<BallCaller> balls;
    std::unique_ptr<CardRack> cards;
    std::unique_ptr<CardPlay> cardPlay;
    std::unique_ptr<GiftBar> giftBar;
    std::unique_ptr<PowerUps> powerUps;
    std::unique_ptr<CardShop> shop;
    std::unique_ptr<RoundFlow> round;
    /// Null in normal play.
    std::unique_ptr<Tutorial> tutorial;

    /// `propagateMethod`, held back during the tutorial.
    void report(const std::string& method, const Args& args, Reply reply = {});
    /// Keeps the round as the game to come back to.
    void registerRound(int bingoGameId);

    std::string getRemoteClassName() const override { return "BingoGameBridge"; }
    bool hasGameSettings() const override { return true; }
    void openGameSettings() override;
    void goBack() override;
    void onHandleActivate() override;
    void onHandleDeactivate() override;
    void deInit() override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("BingoScreen"); }
    void initStuff() override;
    void registerCalls(CallTable& calls) override;
    void notifyServerGameEnded() override;

private:
    bool openingFlag(std::size_t index) const;
    void setUpDemo();
};

} // namespace kelmora::bingo
