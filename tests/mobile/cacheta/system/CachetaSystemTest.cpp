/*
 * Drives the Cacheta engine through a scripted table and compares the calls it sends to the
 * screen, in order, with those expected. A test edits `position`, hands it to the engine with
 * `resume`, acts as the user in the South seat and moves the scheduler's clock forward by hand, so
 * pauses cost no real time. Reading calls with `takeCalls` also empties the record, so each check
 * covers what happened since the one before. Seats are indexed in turn order: South 0, West 1,
 * North 2, East 3.
 */
#include "Ids.h"
#include "selfplay/CachetaPlay.h"
#include "selfplay/SelfPlay.h"

#include <gmock/gmock.h>

namespace kelmora::cacheta {
namespace {

using selfplay::CachetaPlay;
using namespace testing;
using enum Seat;

const std::string JUNK = "c01b e03b o05b p08b c10b e12b o13b p02b e06b";
/// Goes out with a ten of spades, among others.
const std::string READY = "c02 c03 c04 c09 o09 p09 e11 e12 p06";

void wait(Seconds span) {
    Scheduler::getInstance().advance(span);
}

SysContainer pile(const std::string& cards) {
    // The last card written ends up on top: a deck of "c07b o11b p04 e08" gives e08 first and then
    // p04.
    return SysContainer(createCardsWithStringArr(ids(cards)));
}

auto error(const std::string& key) {
    // Matches a record holding this error and nothing else, so a refusal that also sent another
    // call would fail.
    return ElementsAre("errorMessage[\"" + key + "\"]");
}

/// A Cacheta hand without jokers in which every seat holds junk and the user has to take.
class CachetaSystemTest : public Test {
protected:
    CachetaSystemTest() {
        table.claimsDiscards = false;
        for (const Seat seat : position.positions)
            position.hands[seat] = pile(JUNK);
        // With e08 on top, the card South draws first is known to the tests, and p04 is what lies
        // under it.
        position.deck = pile("c07b o11b p04 e08");
        position.beginTurn(0);
    }

    void resume() {
        // Changes to `position` have to be made before this point. The calls caused by resuming
        // are dropped, so that a test sees just the effects of its own actions.
        engine.resumeFrom(position);
        table.takeCalls();
    }

    /// The seat draws a ten of spades and discards it, and the next turn begins.
    void tenIsDiscardedBy(int index) {
        position.deck.addCard(SysCard("e10a09"));
        position.beginTurn(index);
        if (position.currentPlayer == South) {
            resume();
            play(BUYPILE_CLIKED);
            play(DISCARDPILE_CLIKED, "e10");
        } else {
            // An easy bot discards its first card.
            position.hands[position.currentPlayer] = pile("e10b " + JUNK.substr(5));
            resume();
            // The bot's turn is run step by step rather than by a fixed wait, so it stops exactly
            // when the turn is over and before the next one starts. Running out of steps ends the
            // helper with a failure.
            while (engine.state().phase != Phase::TurnOver)
                ASSERT_TRUE(selfplay::runNextStep());
        }
        // The calls of the turn just played are dropped before the frame that starts the next one,
        // so a test finds on record what that start sent, such as the new player and the
        // highlighted discard.
        table.takeCalls();
        wait(Scheduler::FRAME);
    }

    bool play(const char* kind, const std::string& cards = "") {
        return engine.invoke("onPlayMobile", {kind, ids(cards)}).asBool();
    }
    bool request(const char* name) { return engine.invoke(name).asBool(); }
    int points(Seat seat) const { return engine.state().playersPoints.at(seat); }

    // The engine belongs to the table and is held by reference, so `table` must be declared, and
    // thereby built, first.
    CachetaPlay table{{}, "CACHETA"};
    CachetaSystem& engine = table.engine();
    CachetaState position{Variant::Cacheta};
};

TEST(CachetaSystem, PlaysWholeGames) {
    for (const char* game : {"cacheta", "pifpaf"})
        for (const BotLevel level : {BotLevel::Easy, BotLevel::Medium, BotLevel::Hard})
            EXPECT_THAT(selfplay::run({game, level, 3}).problems, IsEmpty()) << game;
}

TEST(CachetaSystem, SeatsAndDeals) {
    for (const auto& [type, left, lastBot] :
         {std::tuple("CACHETA", 67, R"("EAST", "bot-4")"), {"PIFPAF", 86, R"("NORTH", "bot-2")"}}) {
        CachetaPlay table({.level = BotLevel::Medium}, type);
        table.start();
        wait(10s);
        // Of 104 cards, four hands of nine and one card more leave 67 in Cacheta; two hands of
        // nine leave 86 in Pifpaf.
        EXPECT_EQ(table.engine().state().deck.getLenght(), left);
        const auto calls = table.takeCalls();
        EXPECT_THAT(std::vector(calls.end() - 4, calls.end()),
                    ElementsAre(HasSubstr(lastBot), StartsWith("beginDistributionCacheta"),
                                StartsWith("distributeCardsCacheta[104, []"), R"(setCurrentPlayer["SOUTH"])"));
    }
}

TEST_F(CachetaSystemTest, TheFirstHandEverIsTheTutorial) {
    // With no flags stored the table counts as one that has not yet shown the tutorial, so the
    // hand is a fixed one, already on good, and West starts instead of South.
    table.flags.clear();
    table.start();
    wait(10s);
    EXPECT_EQ(engine.state().handIds(South), ids("c07 o07 p07 p07b o08 o09 o10 e11 e13"));
    const auto calls = table.takeCalls();
    EXPECT_THAT(calls, Contains("setShowTutorial[true]"));
    EXPECT_EQ(calls.back(), R"(setCurrentPlayer["WEST"])");

    // Asking twice must not make West play twice: one draw is all that follows.
    engine.continueTutorialMatch();
    engine.continueTutorialMatch();
    wait(0.3s);
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith(R"(boughtFromDrawDeck["WEST")")));
    engine.tutorialEnded();
    EXPECT_THAT(table.flags, ElementsAre("tutorialCACHETA"));
}

TEST_F(CachetaSystemTest, RefusalsAnswerFalse) {
    resume();
    // The request is an argument, so it has already run when the body looks at the calls it
    // recorded.
    const auto expectRefusal = [&](bool answer, const char* key) {
        EXPECT_FALSE(answer) << key;
        EXPECT_THAT(table.takeCalls(), error(key));
    };
    expectRefusal(play(BOARD_CLIKED, "c01b"), "mustbuy");
    expectRefusal(play(DISCARDPILE_CLIKED), "mustbuy");
    expectRefusal(request("onGoOutPlayMobile"), "mustBuyBeforeGoOut");
    expectRefusal(request("onOnGoodClikedMobile"), "youAreNotOnGood");

    EXPECT_TRUE(play(BUYPILE_CLIKED));
    EXPECT_THAT(table.takeCalls(), ElementsAre(R"(boughtFromDrawDeck["SOUTH", "e08a07", "p04a03"])"));
    expectRefusal(play(BUYPILE_CLIKED), "alreadybuy");
    expectRefusal(play(DISCARDPILE_CLIKED), "noselected");
    expectRefusal(play(BOARD_CLIKED, "c01b e03b"), "discard1");
    expectRefusal(play(BOARD_CLIKED, JUNK), "cantGoOut");
    // These nine cards would make three melds but are not in South's hand, while the junk above is
    // held but does not meld. Both get the same error.
    expectRefusal(play(BOARD_CLIKED, "c02 c03 c04 c09 o09 p09 e11 e12 e13"), "cantGoOut");
    // This refusal is silent: the next check expects the discard of c01b as the sole call on
    // record, and an error sent here would show up in it.
    EXPECT_FALSE(play(DISCARDPILE_CLIKED, "c02"));

    EXPECT_TRUE(play(BOARD_CLIKED, "c01b"));
    EXPECT_THAT(table.takeCalls(), ElementsAre(R"(discardCard["SOUTH", "c01b13", 1])"));
    expectRefusal(play(DISCARDPILE_CLIKED, "e03b"), "notyourturn");
}

TEST_F(CachetaSystemTest, GoesOutWithAnyMeldsThatLeaveOneCard) {
    // The cards can be grouped in several ways, such as three 2s with o02 o03 o04 and o05 o06 o07.
    // Each has to leave e04 as the tenth card, which becomes the discard.
    position.hands[South] = pile("c02 c02b e02 o02b o03b e04 o04b o05 o06 o07");
    position.phase = Phase::Discarding;
    resume();
    EXPECT_TRUE(request("onGoOutPlayMobile"));
    EXPECT_THAT(table.takeCalls(),
                ElementsAre(R"(discardCard["SOUTH", "e04a03", 1])", StartsWith("moveHandToBoard"), "endMatch"));
    EXPECT_FALSE(request("onGoOutPlayMobile"));
    EXPECT_EQ(points(West), 9);
    EXPECT_EQ(points(South), 10);
}

TEST_F(CachetaSystemTest, TenMeldedCardsCostTwoAndSeatsAtNoneLeave) {
    position.hands[East] = pile("c09 o09 p09 p09b c05 o05 p05 c13 o13");
    position.discard = pile("e13");
    position.playersPoints[West] = position.playersPoints[North] = 1;
    position.beginTurn(3);
    resume();
    wait(1.6s + 0.6s);
    // With e13 all ten of East's cards are melded, so South drops from 10 to 8. West and North had
    // one point and stop at zero rather than going to -1.
    EXPECT_EQ(engine.state().playersPoints, (std::map<Seat, int>{{South, 8}, {West, 0}, {North, 0}, {East, 10}}));

    // By now the next hand has been dealt, to the seats that still have points, and the turn is
    // South's.
    wait(7.1s);
    EXPECT_THAT(engine.state().hands, ElementsAre(Key(South), Key(East)));
    EXPECT_TRUE(engine.isUserOnTurn());
}

TEST_F(CachetaSystemTest, TheGameEndsOnceWithTheLastOpponent) {
    position.hands[South] = pile(READY + " e13");
    position.playersPoints = {{South, 1}, {West, 1}, {North, 1}, {East, 1}};
    position.phase = Phase::Discarding;
    resume();
    EXPECT_TRUE(play(BOARD_CLIKED, READY + " e13"));
    table.takeCalls();
    // The screen's own request and the time that passes afterwards must together give one ending,
    // not two.
    engine.invoke("onEndMatch");
    wait(10s);
    EXPECT_THAT(table.takeCalls(), ElementsAre("endGame[null]", "iWon"));
    engine.invoke("onFillWithBots", {2});
    EXPECT_EQ(points(West), 10);
}

TEST_F(CachetaSystemTest, TheDiscardPileReplacesAnEmptyDrawPile) {
    position.deck = pile("e08");
    position.discard = pile("c02 c03 c04");
    resume();
    play(BUYPILE_CLIKED);
    EXPECT_THAT(table.takeCalls(), ElementsAre(R"(boughtFromDrawDeck["SOUTH", "e08a07", null])"));
    EXPECT_TRUE(engine.state().discard.isEmpty());
    wait(0.6s);
    // The cards may come back in any order, but the list sent starts with the top of the new pile,
    // the opposite of the order `pile` takes.
    const auto newPile = table.calls().at(0).args.at(0).to<CardIds>();
    EXPECT_THAT(newPile, UnorderedElementsAreArray(ids("c02 c03 c04")));
    EXPECT_EQ(newPile.front(), engine.state().deck.getTopCard().getCardId());
}

TEST_F(CachetaSystemTest, TheFirstClaimantInSeatOrderWins) {
    // Either hand can use the ten. West discards it, so the seats are asked from North onwards and
    // East comes before South, although South is listed first and its claim is accepted.
    position.hands[South] = pile(READY);
    position.hands[East] = pile("c09 o09 p09 c05 o05 p05 c10 o10 p01");
    position.playerOnGood = {South, East};
    tenIsDiscardedBy(1);
    EXPECT_THAT(table.takeCalls(),
                ElementsAre(R"(setCurrentPlayer["NORTH"])", R"(showHighlightOnTrashCard["e10b09"])"));
    EXPECT_TRUE(play(DISCARDPILE_CLIKED));
    wait(5s);
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith("stopHighlight"), R"(setCurrentPlayer["EAST"])",
                                               R"(boughtDiscardPile["EAST", "e10b09"])", StartsWith("discardCard"),
                                               StartsWith(R"(moveHandToBoard["EAST")"), "endMatch"));
}

TEST_F(CachetaSystemTest, AWrongClaimBurnsTheUserAndTheBotPlaysOn) {
    position.playerOnGood = {South};
    tenIsDiscardedBy(0);
    table.takeCalls();
    EXPECT_FALSE(play(BUYPILE_CLIKED));
    EXPECT_THAT(table.takeCalls(), error("watingPlayerOnGood"));
    EXPECT_FALSE(request("onGoOutJump"));
    EXPECT_THAT(table.takeCalls(), error("burned"));
    // Just short of 4.5 seconds the window has closed but West has not moved yet; within the
    // following second it plays its whole turn.
    wait(4.49s);
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith("stopHighlight")));
    wait(1s);
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith(R"(boughtFromDrawDeck["WEST")"), StartsWith("discardCard"),
                                               R"(setCurrentPlayer["NORTH"])"));
}

TEST_F(CachetaSystemTest, TheUsersTakeWaitsForTheWindow) {
    position.playerOnGood = {West};
    tenIsDiscardedBy(3);
    EXPECT_FALSE(play(DISCARDPILE_CLIKED));
    table.takeCalls();
    // The click answered false but is remembered: once the window closes unclaimed, the card goes
    // to South without a second click.
    wait(3.5s);
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith("stopHighlight"), R"(boughtDiscardPile["SOUTH", "e10b09"])"));
}

TEST_F(CachetaSystemTest, TheOnlySeatOnGoodGoesOutWithTheDiscardAtOnce) {
    position.hands[South] = pile(READY);
    position.playerOnGood = {South};
    tenIsDiscardedBy(3);
    // South is on turn and is also the one seat on good, so nobody can contest the ten and no
    // window opens. It may then go out without drawing, which is refused in an ordinary turn.
    EXPECT_FALSE(engine.isDisputeOpen());
    EXPECT_TRUE(request("onOnGoodClikedMobile"));
    EXPECT_TRUE(request("onGoOutPlayMobile"));
    EXPECT_EQ(points(East), 9);
}

TEST_F(CachetaSystemTest, QuitEndsTheWindowAndTheBotsMove) {
    position.playerOnGood = {South};
    tenIsDiscardedBy(0);
    table.takeCalls();
    engine.invoke("onPropagableAction", {"quit", nullptr});
    // After a quit even an explicit request to go on must not wake the bots, and twenty seconds
    // pass without a call.
    engine.continueTutorialMatch();
    wait(20s);
    EXPECT_THAT(table.takeCalls(), IsEmpty());
}

} // namespace
} // namespace kelmora::cacheta
