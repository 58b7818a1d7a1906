/*
 * Drives practice games by taps and drags and compares what the table shows with the state of the
 * engine behind it. playHand waits for South's turn, checks the table and calls playTurn, which
 * buys, melds and discards on the advice of the bots' own functions. The kinds of play met on the
 * way are gathered in seen, so a test can demand them all. Further tests count acknowledgements of
 * the deal, leave during it and send a problem report.
 */
#include "BuracoFixture.h"
#include "mobile/buraco/HandLayout.h"
#include "mobile/buraco/system/BuracoSystem.h"
#include "mobile/buraco/system/BuyDecision.h"
#include "mobile/buraco/system/DiscardChoice.h"
#include "mobile/buraco/system/MeldOrder.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/RandomSource.h"

namespace kelmora::buraco {
namespace {

using testing::UnorderedElementsAreArray;

/// Plays by touch alone, with the hardest bot's advice.
class Practice : public BuracoFixture {
protected:
    static BuracoSystem& engine() { return *buraco().engine(); }

    // The level dialog has to be open already. The engine can name a seat on turn while cards are
    // still moving on the table, hence the drain after the wait.
    void start(const std::string& length) {
        chooseLevel(BotLevel::Easy);
        drain();
        tap(length);
        waitUntil([] { return engine().seatOnTurn().has_value(); }, 20s, "the deal");
        drain();
    }

    // Call this only once the animations are done, because a card has to lie within 0.01 of the
    // place its hand gives it. A failed ASSERT leaves just this method, not the test.
    void expectTheEnginesCards() {
        const BuracoState& state = engine().state();
        for (int number = 0; number < state.seatCount(); ++number) {
            const Seat seat = state.seatAt(number);
            const CardIds& shown = round().hands.of(seat);
            ASSERT_THAT(shown, UnorderedElementsAreArray(state.hand(number).getCardsId()));
            for (const std::string& id : shown) {
                EXPECT_TRUE(card(id).showing()) << id;
                EXPECT_EQ(card(id).fliped(), seat != Seat::South) << id;
                EXPECT_NEAR((card(id).position() - round().hands.placeOf(seat, id)).length(), 0, 0.01) << id;
            }
        }
        for (const Team team : {Team::South, Team::North}) {
            const Melds& melds = state.team(team).melds;
            ASSERT_EQ(round().melds.of(team).size(), melds.size());
            for (std::size_t i = 0; i < melds.size(); ++i) {
                const Meld& shown = round().melds.of(team)[i];
                // The engine keeps a meld in the order its cards were played, while the table
                // shows it sorted. Sorting first allows an exact comparison.
                ASSERT_EQ(shown.ids(), getIdsFromCards(sortGroup(melds[i].getCards()).value()));
                EXPECT_EQ(shown.label().clip().text("size").text(), std::to_string(shown.ids().size()));
                for (const std::string& id : shown.ids())
                    EXPECT_TRUE(!card(id).fliped() && card(id).showing() &&
                                shown.touchBox().bounds().contains(card(id).position()))
                        << id;
            }
        }
        CardIds pile;
        for (const Card* shown : round().discardPile.cards())
            pile.push_back(shown->value());
        EXPECT_EQ(pile, state.discard.getCardsId());
        EXPECT_EQ(textOf("count_back/size"), std::to_string(state.deck.getLenght()));
        EXPECT_EQ(textOf("count_discard_back/size"), std::to_string(pile.size()));
    }

    void playTurn() {
        // Taken before the buy, the advice covers the melds of the whole turn, including those
        // after a morto. A stopwatch that stays at zero keeps elapsed time out of the decision.
        const Decision advice = buyDecision(engine().state(), BotLevel::Hard, [] { return 0s; });
        if (advice.buy == Buy::Discard)
            drag(showing("discard_area"), showing("hand_south_base"));
        else
            tap("deck_area");
        seen.insert(advice.buy == Buy::Discard ? "pile" : "deck");
        drain();
        for (const auto* plays : {&advice.plays, &advice.playsAfterMorto})
            for (const Combination& play : *plays)
                meld(play);
        // A play that empties the hand can end it, and then there is nothing left to discard.
        if (engine().seatOnTurn() != Seat::South)
            return;
        expectTheEnginesCards();
        // Chosen from the state after the melds, not from the earlier advice. The last discard is
        // passed as the card to hold back while there is another choice.
        tapCards(
            {getLessUsefulCard(engine().state(), engine().lastDiscard(), RandomSource::getInstance())->getCardId()});
        tap("discard_area");
        wait(0.1s);
    }

    // Skips the play if South is no longer on turn or if checkMeldPlay returns a refusal. Tapping
    // the felt lays a new meld, and tapping a meld adds to it.
    void meld(const Combination& play) {
        const auto index = play.hasToCreateNewMeld() ? std::nullopt : std::optional(play.meldIdx);
        if (engine().seatOnTurn() != Seat::South || checkMeldPlay(engine().state(), play.getCardsToAddOnMeld(), index))
            return;
        tapCards(getIdsFromCards(play.getCardsToAddOnMeld()));
        index ? tapMeld(Team::South, *index) : tapFelt();
        seen.insert(index ? "insertion" : "meld");
        wait(1.5s);
        if (findShowing("CanastraLimpaEffect2"))
            seen.insert("canastra");
        if (engine().seatOnTurn())
            drain();
        if (!findShowing("foot1"))
            seen.insert("morto");
    }

    void playHand() {
        const auto over = [this] { return findShowing("BuracoEndGameScreen") != nullptr; };
        // A failed check inside a helper does not end the test by itself, so the loop stops here
        // instead of playing on with a table that is already wrong.
        while (!HasFailure()) {
            waitUntil([&] { return over() || (table().animTimeline.idle() && engine().seatOnTurn() == Seat::South); },
                      120s);
            if (over())
                return;
            expectTheEnginesCards();
            playTurn();
        }
    }

    std::set<std::string> seen;
};

class WholeGame : public Practice, public testing::WithParamInterface<std::string> {};

TEST_P(WholeGame, IsPlayedByTouchToTheFinalScreenAndIntoTheNext) {
    // The fixed seed makes the game repeatable, which matters because seen must end up holding
    // exactly the six kinds of play.
    RandomSource::getInstance().seed(1);
    boot();
    tap(GetParam());
    wait(2s);
    tapText("JOGAR AGORA");
    waitUntil(&ScreenStack::isTableActive, 5s, "the table");
    shot(GetParam() + "-level");
    chooseLevel(BotLevel::Easy);
    drain();
    shot(GetParam() + "-length");
    tap("button1");
    waitUntil([] { return table().isMyTurn(); }, 20s, "the first turn");
    drain();
    shot(GetParam() + "-first-turn");

    tapFelt();
    wait(0.5s);
    EXPECT_EQ(textOf("errorMessage/msg"), tr("mustbuy"));

    playHand();
    EXPECT_THAT(seen, testing::UnorderedElementsAre("deck", "pile", "meld", "insertion", "canastra", "morto"));
    wait(1s);
    shot(GetParam() + "-score");
    EXPECT_TRUE(allShowing<Card>().empty());
    EXPECT_EQ(textOf("total1"), std::to_string(engine().getTotalPointsGame(Team::South)));

    tap("nextBtn");
    wait(2s);
    shot(GetParam() + "-final");
    EXPECT_EQ(showing<GameFinalScreen>("GameFinalScreen").result().team2points,
              engine().getTotalPointsGame(Team::North));
    waitUntil([this] { return findShowing("levelDialog") != nullptr; }, 40s, "the next game");
    start("button2000");
    expectTheEnginesCards();
    playTurn();
    leave();
}

INSTANTIATE_TEST_SUITE_P(Buraco, WholeGame, testing::Values("buraco", "buracomano"),
                         [](const auto& game) { return game.param; });

/// Stands between a table and its engine, and counts the acknowledgements of the deal.
struct CountingRelay : CallTarget {
    // Static, so the test can read it without a handle on the relay inside the table. It outlives
    // a single test and has to be reset before each count.
    static inline int readyCalls = 0;
    std::shared_ptr<CallTarget> engine;

    Value invoke(std::string_view name, const Args& args) override {
        readyCalls += name == "onReadyToPlay";
        return engine->invoke(name, args);
    }
};

struct RelayedTable : BuracoGameScreen {
    using BuracoGameScreen::BuracoGameScreen;

    void setUp() override {
        // The base class goes first, since its localSystem is what gets wrapped. The exchange then
        // puts the relay in that place and hands the former target to the relay.
        BuracoGameScreen::setUp();
        const auto relay = std::make_shared<CountingRelay>();
        relay->engine = std::exchange(localSystem, relay);
    }
};

TEST_P(WholeGame, AcknowledgesTheDealOnce) {
    boot();
    GameFactory::registerTable({GameType::BURACO, GameType::BURACOMANO},
                               [](const TableSetup& setup) { return make<RelayedTable>(setup); });
    CountingRelay::readyCalls = 0;
    openPractice<RelayedTable>(GetParam());
    chooseLevel(BotLevel::Easy);
    drain();
    tap("button1");
    waitUntil([] { return table().isMyTurn(); }, 60s, "the first turn");
    // The first turn has already begun. The extra time gives a second acknowledgement the chance
    // to be counted.
    wait(20s);
    EXPECT_EQ(CountingRelay::readyCalls, 1);
}

TEST_F(Practice, LeavingInTheMiddleOfTheDealIsClean) {
    boot();
    openPractice<BuracoGameScreen>("buraco");
    chooseLevel(BotLevel::Easy);
    drain();
    tap("button3000");
    waitUntil([this] { return allShowing<Card>().size() > 28; }, 20s, "the deal");
    shot("buraco-deal");
    // A weak pointer does not keep the card alive, so it expires only when nothing else, such as
    // an unfinished animation, still owns the card.
    const std::weak_ptr<Card> flying = ref(*allShowing<Card>().back());
    leave();
    wait(20s);
    EXPECT_TRUE(flying.expired());
}

TEST_F(Practice, AProblemReportLogsTheReplayBeforeTheTicket) {
    boot({.user = "ana"});
    openPractice<BuracoGameScreen>("buraco");
    start("button1");
    table().sendTicket("the bot took my morto", {}, {});
    EXPECT_TRUE(server.logged("BEGIN_BURACOREAPLAY"));
    EXPECT_EQ(server.last("MobileLoginHandler.sendTicket").front(), Value("the bot took my morto"));
}

} // namespace
} // namespace kelmora::buraco
