#pragma once

#include "mobile/game/GameType.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/system/LocalEngine.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"

namespace kelmora::test {

/// Seats the user and a bot once a level is chosen, and notes every call that it is sent.
class DemoEngine : public LocalEngine {
public:
    explicit DemoEngine(LocalTable& table) : LocalEngine(table, appEngineContext()) {}

    static inline std::vector<std::string> received;

    Value invoke(std::string_view name, const Args& args) override {
        received.push_back(std::string(name) + Value(args).debugText());
        return LocalEngine::invoke(name, args);
    }

private:
    void registerCalls(CallTable& calls) override {
        LocalEngine::registerCalls(calls);
        calls.add("onFillWithBots", [this](int) {
            seatUser();
            seatBot(Seat::North, 0);
            afterAnimations(1s, [this] { table().setCurrentPlayer("SOUTH"); });
        });
    }
};

/// The smallest table: the template alone, with teams on the scoreboard. In practice it is for two.
class DemoTable : public GameScreen {
public:
    explicit DemoTable(const TableSetup& setup) : GameScreen(setup) {
        if (autoBot)
            directions = {"NORTH", "SOUTH"};
    }

    void setUp() override {
        GameScreen::setUp();
        setUpScoreboard();
        makeChairsAnimations();
        showFacebookStuff();
        if (autoBot) {
            setLocalEngine(std::make_shared<DemoEngine>(*this));
            drawBotsButton();
        }
    }

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override {
        GameScreen::enterPlayer(position, nick, avatar);
        scoreboard->setTeamPlayer(position, nick);
        scoreboard->enterPlayerCacheta(position, nick);
    }

    void beginDistribution() override {
        GameScreen::beginDistribution();
        animTimeline.append(zoomTableIn());
        animTimeline.append(moveAvatars("avatar_mini_", 1s));
    }

    /// The result is the list of the two teams' points.
    void endGame(const Value& points) override {
        const auto teams = scoreboard->getTeamNames();
        showFinalScreen({teams[0], teams[1], points.at(0).toInt(), points.at(1).toInt()});
        GameScreen::endGame(points);
    }

protected:
    std::shared_ptr<Clip> getGameScreen() override { return make<Clip>(); }
};

/// The demo table stands in for Spades, Hearts and Truco online, and for Chess and Damas in practice.
class DemoTableTest : public TableTest {
protected:
    void start(const Launch& how) {
        boot(how);
        GameFactory::registerTable(
            {GameType::SPADES, GameType::HEARTS, GameType::TRUCO, GameType::CHESS, GameType::DAMAS},
            [](const TableSetup& setup) { return make<DemoTable>(setup); });
    }

    DemoTable& open(const std::string& room = "GALERA", const std::string& game = GameType::SPADES,
                    const Value& extraArg = {}) {
        if (!std::exchange(started_, true))
            start({.user = "ana"});
        auto& opened = openOnline<DemoTable>(game, room, extraArg);
        drain();
        return opened;
    }

    /// With four seated and the cards dealt.
    DemoTable& openRunning(const std::string& room = "GALERA", const std::string& game = GameType::SPADES) {
        auto& opened = open(room, game);
        seatPlayers();
        call("beginDistribution");
        drain();
        return opened;
    }

    void giveTurnTo(const std::string& position) {
        call("setCurrentPlayer", position);
        drain();
    }

    static Value stored(const std::string& key) { return Register::getInstance().getValue(key); }

private:
    bool started_ = false;
};

} // namespace kelmora::test
