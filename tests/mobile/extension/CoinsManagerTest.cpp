/*
 * Tests the cached coin balance and the spacing of credits against a scripted server. Answers from
 * the callbacks gather in one list, so its order and length show who was called back and with
 * what.
 */
#include "mobile/extension/CoinsManager.h"

#include "mobile/game/QXMEUser.h"
#include "support/app/AppTest.h"

namespace kelmora::test {
namespace {

class CoinsManagerTest : public AppTest {
protected:
    void SetUp() override { server.connectClient(); }

    void askBalance() {
        CoinsManager::getCoins(collect());
        wait(10ms);
    }
    CoinsManager::CoinsCallback collect() {
        return own([this](int coins) { answers.push_back(coins); });
    }

    std::vector<int> answers;
};

TEST_F(CoinsManagerTest, TheBalanceIsCachedUntilAPrizeIsCredited) {
    // With no user yet the answer is 0 and no request is sent, so the single request counted below
    // belongs to the two asks after the user is set.
    askBalance();
    QXMEUser::setInstance(std::make_shared<QXMEUser>("7", "ana"));
    askBalance();
    askBalance();
    EXPECT_EQ(server.count("getUserCoins"), 1);

    CoinsManager::incrementUserCash({}, 40, "CHESS", "TREINO");
    // The new balance shows up only if the credit dropped the cached 5000.
    server.reply("getUserCoins", 5040);
    askBalance();
    askBalance();
    EXPECT_EQ(server.count("getUserCoins"), 2);
    EXPECT_EQ(answers, (std::vector{0, 5000, 5000, 5040, 5040}));
}

TEST_F(CoinsManagerTest, CreditsAreSpacedAndARefusedOneCallsNobodyBack) {
    // Echoing the amount lets the answers show which credits went through. The one for 50 comes at
    // 9999 ms and is dropped, while the one for 60 comes at 10000 ms and is sent.
    server.replyWith("incrementUserCash", [](const Value::List& args) { return args.at(0); });
    CoinsManager::incrementUserCash(collect(), 40, "CHESS", "TREINO");
    wait(9999ms);
    CoinsManager::incrementUserCash(collect(), 50, "CHESS", "TREINO");
    wait(1ms);
    CoinsManager::incrementUserCash(collect(), 60, "CHESS", "TREINO");
    wait(10s);
    server.fail("incrementUserCash", "refused");
    CoinsManager::incrementUserCash(collect(), 70, "CHESS", "TREINO");
    EXPECT_EQ(server.count("incrementUserCash"), 3);
    EXPECT_EQ(answers, (std::vector{40, 60}));

    // The device's clock is set back by an hour.
    CoinsManager::lastIncrement += 3'600'000;
    // The last credit now seems to lie in the future. It must not hold this one back until the
    // clock has caught up.
    CoinsManager::incrementUserCash(collect(), 80, "CHESS", "TREINO");
    EXPECT_EQ(server.count("incrementUserCash"), 4);
}

} // namespace
} // namespace kelmora::test
