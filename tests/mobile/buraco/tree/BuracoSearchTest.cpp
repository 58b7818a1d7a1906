/*
 * Pins what the Buraco bot considers and decides: the order of its candidate plays, the value it
 * gives a state, and the plan that getBestCombination settles on. Positions are built from card
 * texts by position(). The clock is passed in as a function, so tests can stop it and make the
 * results independent of the machine's speed, or let time advance with each reading to see the
 * search end early.
 */
#include "mobile/buraco/tree/BuracoSearch.h"
#include "mobile/buraco/tree/BuracoEvaluation.h"
#include "mobile/buraco/tree/Candidates.h"
#include "support/wire/CardText.h"

#include <gtest/gtest.h>

namespace kelmora::buraco {
namespace {

using test::cards;
using test::position;
using Texts = std::vector<std::string>;

const SearchClock stoppedClock = [] { return Seconds(); };

// Keeps the order in which the plays are generated, and any repeats, since the tests compare whole
// lists.
Melds candidatesOf(const BuracoState& state, NodeCount count = {1s, stoppedClock}) {
    Melds found;
    for (const auto& play : generateCandidates(state, count))
        found.emplace_back().addCards(play.cards());
    return found;
}

TEST(Candidates, ComeInThisOrder) {
    // The columns are hand, melds on the table and expected plays. A single card is a play onto a
    // meld, as c6 onto c3-5. A second copy adds nothing: c4b yields no further run beside c3-5 and
    // c4-6.
    const std::tuple<const char*, Texts, Texts> cases[] = {
        {"c3-6 c4b", {}, {"c3-5", "c4-6"}},
        {"c3 c4 c8 c9", {}, {}},
        {"c1 c12 c13", {}, {"c12 c1 c13"}},
        {"o1 o3 o10 o12 o13", {}, {}},
        {"c1 c2 c12 c13", {}, {"c2 c12 c13"}},
        {"c1-4", {}, {"c3 c4 c2", "c2-4"}},
        {"c5 c7 e2", {}, {"c5 e2 c7"}},
        {"c5 c6 o2 e2", {}, {"c5 c6 o2", "c5 c6 e2", "o2 c5 c6", "e2 c5 c6"}},
        {"c6 c9 o6 e2", {"c3-5"}, {"c6", "e2"}},
        {"e2", {"c2-4"}, {}},
        {"c1", {"c2-4"}, {}},
    };
    for (const auto& [hand, melds, expected] : cases)
        EXPECT_EQ(candidatesOf(position(hand, melds)), test::melds(expected)) << hand;

    BuracoState late = position("c1-4");
    // With the counter at zero the runs that start with the ace are offered too, and the same play
    // may be listed twice.
    late.mortoCounter = 0;
    EXPECT_EQ(candidatesOf(late), test::melds({"c1-3", "c2-4", "c1-3", "c3 c4 c2", "c2-4"}));
}

TEST(Candidates, ThinOutOnceTheirKindHasPassedItsCap) {
    NodeCount count(1s, stoppedClock);
    // With the clock stopped, it is the cap that ends this loop. The count is then handed over
    // already used up, and the shorter list leaves out c8, although it would fit behind c5-7.
    while (count.incNewMelds()) {
    }
    EXPECT_EQ(candidatesOf(position("c4 c8 o5-8 e2", {"c5-7"}), count), test::melds({"c4", "o5-7", "o6-8"}));
}

TEST(Evaluation, PenaltiesByLevelAndProgress) {
    using enum BotLevel;
    // The bot moves from before to after; penalty is what the heuristic adds on top of the meld
    // points.
    struct Case {
        Texts before;
        Texts after;
        int deckSize;
        BotLevel level;
        double penalty;
    };
    // The first rows show the distance rule: c8-10 leaves two places open behind c3-5 and costs
    // 50, while c9-11 leaves three and costs nothing. The wild in o8 o2 o10 costs 150 with 38
    // cards in the deck and nothing with 10.
    const Case cases[] = {
        {{"c3-5"}, {"c3-5", "c8-10"}, 38, Medium, -50},
        {{"c3-5"}, {"c3-5", "c8-10"}, 38, Easy, 0},
        {{"c3-5"}, {"c3-5", "c9-11"}, 38, Medium, 0},
        {{"c3-5"}, {"c3-5", "c3-5b"}, 38, Medium, 0},
        {{}, {"o3 c2 o5-7"}, 38, Hard, -50},
        {{}, {"o3 c2 o5-7"}, 38, Medium, 0},
        {{"o3 c2 o5"}, {"o3 c2 o5-7"}, 38, Hard, 0},
        {{}, {"o3 o2 o5-7"}, 38, Hard, 0},
        {{}, {"o8 o2 o10"}, 38, Hard, -150},
        {{}, {"o8 o2 o10"}, 10, Hard, 0},
        {{}, {"o9 o2 o11 o12"}, 10, Hard, -150},
        {{}, {"o9 o2 o11 o12"}, 0, Hard, 0},
        {{"c3-9"}, {"c3-9", "o9 o2 o11 o12"}, 38, Hard, 0},
        {{"o2-4 p2"}, {"o1-4 p2"}, 38, Hard, -80},
        {{"c3-9"}, {"c3-9 e2"}, 38, Medium, -160},
    };
    for (const auto& [before, after, deckSize, level, penalty] : cases) {
        // Meld points are scaled so that 3000 of them weigh 40; a total of 75 adds 1.
        const double points = getMeldPoints(test::melds(after)).total() * 40.0 / 3000;
        // The p9 keeps the hand after the move from being empty, which would bring in the 500 that
        // the next test checks.
        EXPECT_NEAR(applyHeuristicRules(position("", before, deckSize), position("p9", after, deckSize), level),
                    penalty + points, 1e-9)
            << after.back();
    }
}

TEST(Evaluation, AnEmptyHandCountsOnlyWithAMortoToTakeOrACleanCanastra) {
    // One thing changes at a time: the 500 for an empty hand is there, goes once the morto is
    // taken, and returns with the clean canastra c3-9.
    BuracoState state = position("", {"c3-5"});
    EXPECT_NEAR(evaluateState(state, state, BotLevel::Hard), 502.056932, 1e-5);
    state.team(Team::South).tookMorto = true;
    EXPECT_LT(evaluateState(state, state, BotLevel::Hard), 3);
    state.currentMelds() = test::melds({"c3-9"});
    EXPECT_EQ(applyHeuristicRules(state, state, BotLevel::Hard), 500);
}

TEST(Search, HardBotChoosesTheseMelds) {
    struct Case {
        const char* hand;
        Texts melds;
        int deckSize;
        const char* kept;
    };
    // The last column is the hand that remains, in hand order, and an empty text means that all
    // cards were laid. In the last row e12b and e13b repeat faces of the meld on the table, so
    // they need a new meld with e2b as its wild.
    const Case cases[] = {
        {"c1b p13 p13b", {"c10-13"}, 0, "p13 p13b"},
        {"c1 c8 c13b", {"p1-6", "o8 o2 o10-13", "e2b e12 e13 e1b", "c2-7", "o1-4b", "e6-8"}, 0, "c13b"},
        {"o1 p6 p6b p11b e1b e13 c1 c12 c13",
         {"p3 p4b p2", "c7 c2b c9b c6", "e4-11", "o1-4b"},
         0,
         "o1 p6b p11b e1b e13 c1 c12 c13"},
        {"o1b o3b o10 o12b o13 p12 p12b p13 e3 e5b e6 e8",
         {"e4-8b", "c7-9"},
         0,
         "o1b o3b o10 o12b o13 p12 p12b p13 e5b e6 e8"},
        {"c7 c8b c11 o9 o10 o10b p7 e13 c1b p11b c3b",
         {"o6 o2b o8b o5b o4b", "c10 c11b c12", "p2 p12 p13 p1 p10b p9b"},
         0,
         "c7 c8b c11 o10b e13 c1b c3b"},
        {"o2b o6 c7b e8b p9b", {"o3-5", "c3-6", "e3-7", "p3-8"}, 0, ""},
        {"o2b o7 e8b p9b c7b c10b c11b e12b", {"o3-6", "e3-7", "p3-8", "c3-6"}, 0, "c10b c11b e12b"},
        {"e13b e13 e12b e12 e11b e11 e10b e10 e9b e9 e8b", {}, 38, ""},
        {"e13b e12b e2b", {"e11b e12 e13"}, 42, ""},
    };
    for (const auto& [hand, melds, deckSize, kept] : cases) {
        const auto best = getBestCombination(position(hand, melds, deckSize), BotLevel::Hard, stoppedClock);
        ASSERT_TRUE(best) << hand;
        EXPECT_EQ(best->finalState.getCurrentHandCards(), cards(kept)) << hand;
    }
    EXPECT_NEAR(getBestCombination(position("c1b p13", {"c10-13"}), BotLevel::Hard, stoppedClock)->eval, 2.7616, 1e-4);
}

TEST(Search, HasNoResultWhenEveryPlanScoresBelowZero) {
    // The result is an optional, so a caller has to be ready for no plan at all.
    EXPECT_FALSE(getBestCombination(position("c3-5 o9", {}, 60, 2), BotLevel::Easy, stoppedClock));
    EXPECT_TRUE(getBestCombination(position("c3-5 o7-9 p9", {}, 60, 2), BotLevel::Easy, stoppedClock));
}

TEST(Search, StopsGrowingWhenTheLevelsTimeIsSpent) {
    const auto cardsKept = [](BotLevel level) {
        // Each reading moves the time on by 0.3 s, and each call of cardsKept starts again from
        // zero. The budget is thus measured in readings, whatever the real speed.
        const SearchClock slowClock = [now = Seconds()]() mutable { return now += 0.3s; };
        return getBestCombination(position("c3-5 o7-9 p9"), level, slowClock)->finalState.getCurrentHandCards().size();
    };
    // Of seven cards, four are left after one meld of three and one after two, so Medium searches
    // on where Easy has stopped.
    EXPECT_EQ(cardsKept(BotLevel::Easy), 4u);
    EXPECT_EQ(cardsKept(BotLevel::Medium), 1u);
}

} // namespace
} // namespace kelmora::buraco
