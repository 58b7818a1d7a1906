/*
 * Tests the engine by sending it the requests a table would send and comparing the calls it makes
 * in return, mostly as text. Game seats and deals a game, and resume replaces the deal with a
 * chosen position. Bots and pauses move on only when advance runs the shared Scheduler, so a test
 * can stop at a chosen moment of a turn. Other tests check the rule for going out directly, build
 * an engine with its own context, or run whole games of bots.
 */
#include "selfplay/BuracoGame.h"
#include "selfplay/SelfPlay.h"
#include "support/wire/CardText.h"

#include <gmock/gmock.h>

namespace kelmora::buraco {
namespace {

using selfplay::BuracoGame;
using test::cards;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;
using Texts = std::vector<std::string>;

void advance(Seconds span) {
    Scheduler::getInstance().advance(span);
}

/// A seated game, dealt, with the user on turn.
class Game : public BuracoGame {
public:
    // The short advance carries the game from the deal to South's first turn. The calls made until
    // then stay recorded, so a test can still read them.
    explicit Game(const char* gameType = "BURACO", int mode = 1) : BuracoGame({BotLevel::Easy, 7}, gameType, mode) {
        start();
        advance(0.1s);
    }

    using BuracoGame::context;

    /// Goes on from this position. Empty hands and an empty morto get cards that fit nothing.
    void resume(BuracoState state) {
        // A seat without cards would disturb the turn order or the score. The filler also counts
        // in the score: p5 and p9 left in the partner's hand cost 5 + 10 = 15 points.
        for (SysContainer& hand : state.hands)
            if (hand.isEmpty())
                hand.addCards(cards("p5 p9"));
        if (state.morto[1].isEmpty())
            state.morto[1].addCards(cards("o9b o4b"));
        // The engine waits for the table's acknowledgement before play goes on, so setting up the
        // hand is not enough.
        engine().setUpHand(std::move(state));
        request("onReadyToPlay");
    }

    /// Each returns what the engine told the table.
    Texts request(const char* name, const Args& args = {}) {
        // Calls left over from earlier steps are dropped first, so the result holds only what this
        // request caused.
        takeCalls();
        engine().invoke(name, args);
        return takeCalls();
    }
    Texts buy() { return request("onPlay", {"BUY"}); }
    Texts play(const char* kind, const char* text, Value meld = {}) {
        return request("selectCardsAndPlay", {kind, meld, getIdsFromCards(cards(text))});
    }
    // Before the buy this request takes the discard pile, whatever cards it names. After the buy
    // it discards, and then needs exactly one card.
    Texts discard(const char* text = "") { return play("DISCARD", text); }
    Texts meld(const char* text) { return play("PLAY_MELD", text); }
    Texts add(int meld, const char* text) { return play("INSERT_MELD", text, meld); }

    // Keeps the score sheet for the test before the base class handles the end of the hand.
    void endMatch(const Value& gameInfo) override {
        lastHand = gameInfo;
        BuracoGame::endMatch(gameInfo);
    }
    Value lastHand;
};

/// The next card to be drawn is the king of spades.
BuracoState position(const char* hand, const Texts& melds = {}, bool tookMorto = false) {
    BuracoState state = test::position(hand, melds, 20);
    state.team(Team::South).tookMorto = tookMorto;
    return state;
}

// Compared as the whole list, this also shows that a refused request caused no other call.
Texts refusal(const std::string& key) {
    return {"errorMessage[\"" + key + "\"]"};
}

TEST(BuracoSystem, SeatsAndDeals) {
    for (const auto& [gameType, seats, deckSize] : {std::tuple{"BURACO", 4, 38}, std::tuple{"BURACOMANO", 2, 60}}) {
        Game game(gameType);
        Texts names;
        // One card leaves per call: 82 down to 38 is 44 cards, eleven for each of four seats. With
        // two seats 22 cards go and 60 remain.
        int cardsLeft = 82;
        for (const auto& call : game.calls()) {
            // Repeated calls in a row count once, so the list shows the order of the stages and
            // not the number of cards or players.
            if (names.empty() || names.back() != call.name)
                names.push_back(call.name);
            if (call.name == "distributeBuraco") {
                EXPECT_EQ(call.args[2].asInt(), --cardsLeft);
            }
        }
        EXPECT_THAT(names, ElementsAre("showLevelDialog", "hideBotsButton", "enterPlayer", "beginConfirmation",
                                       "createDeck", "beginDistribution", "updateFoot", "distributeBuraco",
                                       "handSorted", "setCurrentPlayer"));
        EXPECT_EQ(cardsLeft, deckSize);
        EXPECT_EQ(game.engine().state().deck.getLenght(), deckSize);
        EXPECT_EQ(game.engine().seatOnTurn(), Seat::South);
        EXPECT_THAT(game.takeCalls(), Contains(seats == 4 ? R"(enterPlayer["NORTH", "bot-2", "avBot2"])"
                                                          : R"(enterPlayer["NORTH", "bot-1", "avBot1"])"));
        // The game was started with easy bots, yet with four seats the user's partner plays at the
        // hard level.
        for (const BuracoPlayer& player : game.engine().players())
            EXPECT_EQ(player.botLevel == BotLevel::Hard, seats == 4 && player.position == Seat::North);
    }
}

TEST(BuracoSystem, RefusedPlaysChangeNothing) {
    Game game;
    game.resume(position("c3-5 c9 o7", {"o3-5"}));
    EXPECT_EQ(game.meld("c3-5"), refusal("mustbuy"));
    game.buy();
    const BuracoState before = game.engine().state();
    EXPECT_EQ(game.buy(), refusal("alreadybuy"));
    EXPECT_EQ(game.discard(), refusal("noselected"));
    EXPECT_EQ(game.discard("c3 c4"), refusal("discard1"));
    // In turn: a run with gaps, a card not in the hand, a card that does not fit, a meld that does
    // not exist, a negative index, no cards, the twin from the other pack, and an unknown id.
    for (const Texts& told : {game.meld("c3 c4 c9"), game.meld("c4-6"), game.add(0, "o7"), game.add(1, "o7"),
                              game.add(-1, "c3-5"), game.add(0, ""), game.discard("c3b"),
                              game.request("selectCardsAndPlay", {"DISCARD", nullptr, CardIds{"junk"}})})
        EXPECT_EQ(told, refusal("invalidPlay"));
    EXPECT_EQ(game.engine().state(), before);

    game.discard("c9");
    advance(1.3s);
    // West has bought by now. The refusal below therefore comes from the turn and not from a
    // missing buy.
    ASSERT_TRUE(game.engine().hasBought());
    EXPECT_EQ(game.meld("c3-5"), refusal("notyourturn"));
}

TEST(BuracoSystem, ATurnIsToldToTheTableAndRecorded) {
    Game game;
    // Scores: the meld of spare spot cards is 10 for the two, 40 for 9, 10, queen and king, and 15
    // for the ace; with 15 for o3-5 that makes 80. Adding p11b brings 10 for the card and 100 for
    // a canastra with a two in it, so 190.
    game.resume(position("c9b o3-5 p11b", {"p2 p12 p13 p1 p10b p9b"}));
    EXPECT_THAT(game.buy(), ElementsAre(R"(boughtFromDrawDeck["SOUTH", "e13b12", )"
                                        R"(["c09b08", "o03a02", "o04a03", "o05a04", "p11b10", "e13b12"], "b"])"));
    EXPECT_THAT(game.meld("o5 o3 o4"), ElementsAre(R"(meldPlayed["SOUTH", 1, ["o03a02", "o04a03", "o05a04"], )"
                                                   R"(["c09b08", "p11b10", "e13b12"], false])",
                                                   "updateScore[80, 0]"));
    EXPECT_THAT(game.add(0, "p11b"), ElementsAre(HasSubstr(R"(0, ["p02a01", "p09b08", "p10b09", "p11b10", "p12a11")"),
                                                 "updateScore[190, 0]"));
    EXPECT_THAT(game.discard("c9b"),
                ElementsAre(R"(discardCard["SOUTH", "c09b08", ["e13b12"], 1])",
                            R"(adjustCardsOnHand["SOUTH", ["e13b12"]])", R"(setCurrentPlayer["WEST"])"));
    // The replay keeps the cards in the order they were played, here o5 o3 o4, although the table
    // was told the sorted meld. The meld that was added to is recorded as it stood before.
    EXPECT_EQ(game.replay().getPieces().back(),
              "replayList.push(\"1,2,|,0,false,3,o05a04,o03a02,o04a03,0,,0,,0,,1,|,0,false,1,p11b10,0,,0,,6,"
              "p02a01,p12a11,p13a12,p01a13,p10b09,p09b08,0,],0,|,0,,|,c09b08\");\n");
}

TEST(BuracoSystem, APileOfOneCardMayGoBackOnlyAsTheLastCard) {
    Game game;
    BuracoState state = position("c3-5 o9b");
    state.discard.addCards(cards("o9"));
    game.resume(state);
    // Nothing has been bought yet, so this takes the pile and c3 stays in the hand.
    EXPECT_THAT(game.discard("c3"), ElementsAre(StartsWith("boughtDiscardPile")));
    EXPECT_EQ(game.discard("o9"), refusal("discard2"));
    EXPECT_THAT(game.discard("o9b"), Contains(StartsWith("discardCard")));
    EXPECT_THAT(game.replay().toString(), HasSubstr("\"2,0,|,0,false,0,,0,|,0,,|,o09b08\""));

    // This state is the test's own copy and still has o9 on the pile. Without o9b, the o9 is the
    // only card left after the meld, and so it may go back.
    state.currentHand().removeCardWithId("o09b");
    game.resume(state);
    game.discard();
    game.meld("c3-5");
    EXPECT_THAT(game.discard("o9"), Contains(StartsWith("moveFootToHand")));
}

TEST(BuracoSystem, AMortoTakenByAMeldIsPlayedInTheSameTurn) {
    Game game;
    BuracoState state = position("e11 e12");
    state.morto[1].addCards(cards("c9 o6 e10 p4"));
    // With e13b drawn, the meld uses up the hand. The morto comes at once and the turn goes on, so
    // e10 can still be added before the discard.
    game.resume(state);
    game.buy();
    EXPECT_THAT(game.meld("e11 e12 e13b"),
                Contains(R"(moveFootToHand["SOUTH", ["c09a08", "o06a05", "p04a03", "e10a09"]])"));
    game.add(0, "e10");
    game.discard("c9");
    EXPECT_THAT(game.replay().toString(),
                HasSubstr(",0,],1,|,0,false,1,e10a09,0,,0,,3,e11a10,e12a11,e13b12,0,|,c09a08"));
}

TEST(BuracoSystem, NoPlayIsAcceptedInThePauseAfterAMorto) {
    Game game;
    game.resume(position("c3-5"));
    game.buy();
    game.meld("c3-5");
    game.discard("e13b");
    // Here the morto was taken by a discard, so South's turn is over although its new cards are
    // there. The pause ends between 1.4 and 1.6 seconds, and only then is West called.
    advance(1.4s);
    EXPECT_EQ(game.discard("o9b"), refusal("notyourturn"));
    advance(0.2s);
    EXPECT_THAT(game.takeCalls(), ElementsAre(R"(setCurrentPlayer["WEST"])"));
}

TEST(BuracoRules, GoingOutNeedsACleanCanastra) {
    // Each row holds hand, melds, meld index, cards played and whether that is allowed. Playing
    // c3-5 from c3-5 p9 leaves a single card, which could not be discarded without going out; with
    // p12 as well, two remain and the play is fine. Adding e2 to o3-9 spoils the only clean
    // canastra, but not if c3-9 is there too.
    const std::tuple<const char*, Texts, std::optional<int>, const char*, bool> cases[] = {
        {"c3-5 p9", {}, {}, "c3-5", false},
        {"c3-5 p9 p12", {}, {}, "c3-5", true},
        {"c3-9 p9", {}, {}, "c3-9", true},
        {"c3-5 p9", {"o1-13"}, {}, "c3-5", true},
        {"o9", {"o3-8"}, 0, "o9", true},
        {"e2 p9", {"o3-9"}, 0, "e2", false},
        {"e2 p9", {"o3-9", "c3-9"}, 0, "e2", true},
    };
    for (const auto& [hand, melds, meldIdx, played, isAllowed] : cases) {
        const auto expected = isAllowed ? std::nullopt : std::optional(Refusal::NeedsCleanCanastra);
        EXPECT_EQ(checkMeldPlay(position(hand, melds, true), cards(played), meldIdx), expected) << hand;
        // As long as the team can still take a morto, emptying the hand is no going out and the
        // rule does not apply. With mortoCounter at 0 it applies even to a team that took none.
        BuracoState state = position(hand, melds);
        EXPECT_FALSE(checkMeldPlay(state, cards(played), meldIdx)) << hand;
        state.mortoCounter = 0;
        EXPECT_EQ(checkMeldPlay(state, cards(played), meldIdx), expected) << hand;
    }
}

TEST(BuracoSystem, GoingOutScoresTheHandOnceAndEndsAGameThatHitsItsTarget) {
    Game game("BURACO", 320);
    BuracoState state = position("c9", {"c3-8"}, true);
    // South's side gets 45 for c3-9, 200 for the clean canastra and 100 for going out, less 25 for
    // the partner's p1 p13: 320, exactly the target. The other side has 30 - 100 - 20 = -90, but
    // its game total stays at 0.
    state.hands = test::melds({"c9", "o1", "p1 p13", "o5"});
    state.team(Team::North).melds = test::melds({"e8-10"});
    game.resume(state);
    game.buy();
    game.add(0, "c9");
    game.discard("e13b");
    const auto sheet = [](int meld, int pure, int bonus, int foot, int inHand, int total) {
        return Map{{"MELD", meld},     {"PURE_CANASTA", pure},    {"DIRTY_CANASTA", 0},
                   {"500_CANASTA", 0}, {"1000_CANASTA", 0},       {"WINNER_BONUS", bonus},
                   {"FOOT", foot},     {"CARDS_IN_HAND", inHand}, {"TOTAL", total}};
    };
    EXPECT_EQ(game.lastHand, Value(Map{{"team1", listOf("user", "bot-2")},
                                       {"team2", listOf("bot-1", "bot-3")},
                                       {"scores1", sheet(45, 200, 100, 0, -25, 320)},
                                       {"scores2", sheet(30, 0, 0, -100, -20, -90)},
                                       {"T1", Map{{"TOTAL_POINTS", 320}}},
                                       {"T2", Map{{"TOTAL_POINTS", 0}}}}));
    // The hand is closed once scored, so a repeated discard cannot score it again.
    EXPECT_EQ(game.discard("e13b"), refusal("notyourturn"));
    EXPECT_THAT(game.request("onEndMatch"), ElementsAre(StartsWith("endGame"), "iWon"));

    game.request("onEndGame");
    // The next game starts about two seconds after onEndGame: nothing is told at 1.9 seconds, and
    // at 2.1 South is on turn with the total back at 0.
    advance(1.9s);
    EXPECT_THAT(game.takeCalls(), IsEmpty());
    advance(0.2s);
    EXPECT_EQ(game.engine().players().size(), 4u);
    EXPECT_EQ(game.engine().getTotalPointsGame(Team::South), 0);
    EXPECT_EQ(game.engine().seatOnTurn(), Seat::South);
}

TEST(BuracoSystem, AMortoBecomesTheDrawPileAndTheLastCardEndsTheHand) {
    Game game;
    // The draw pile holds a single card, so this buy empties it.
    BuracoState state = test::position("c3 c9", {}, 1);
    game.resume(state);
    EXPECT_THAT(game.buy(), ElementsAre(testing::EndsWith(R"(""])"), "moveFootToDeck"));
    EXPECT_EQ(game.engine().state().deck.getCards(), cards("o9b o4b"));

    // With no morto left to refill the draw pile, the hand ends at the next discard. Nobody went
    // out, so there is no winner's bonus.
    state.mortoCounter = 0;
    game.resume(state);
    game.buy();
    EXPECT_THAT(game.discard("c3"), ElementsAre(StartsWith("discardCard"), StartsWith("endMatch")));
    EXPECT_EQ(game.lastHand.get("scores1").get("WINNER_BONUS").asInt(), 0);
    // The game was created with mode 1 and ends after one hand even without points. A tie counts
    // as lost for the user.
    EXPECT_THAT(game.request("onEndMatch"), Contains("iLost")) << "0 to 0";
}

TEST(BuracoSystem, BothTeamsMayEndWithAnUnplayedMorto) {
    Game game;
    BuracoState state = test::position("c3-5", {}, 3);
    state.hand(3).addCards(cards("e12"));
    state.team(Team::North).melds = test::melds({"e5-11"});
    state.morto[0].addCards(cards("c11b p7b"));
    state.deck = {};
    // Cards are drawn from the end, so South gets o11b. The three draws let South and West each
    // take a morto, but the hand is over before either of them can play from it.
    state.deck.addCards(cards("c13b o7b o11b"));
    game.resume(state);
    game.buy();
    game.meld("c3-5");
    game.discard("o11b");
    advance(20s);
    ASSERT_TRUE(game.engine().state().team(Team::North).tookMorto);
    for (const char* team : {"scores1", "scores2"})
        EXPECT_EQ(game.lastHand.get(team).get("FOOT").asInt(), -100) << team;
}

TEST(BuracoSystem, AnUnplayedMortoCountsAsNotTakenInItsOwnHandOnly) {
    const auto withWestAboutToGoOut = [](BuracoState state) {
        state.hand(3).addCards(cards("e12"));
        // West can add e12 to a clean canastra with its team's morto already taken, so its next
        // turn ends the hand.
        state.team(Team::North) = {test::melds({"e5-11"}), true};
        return state;
    };
    Game game("BURACO", 2000);
    game.resume(withWestAboutToGoOut(position("c3-5")));
    game.buy();
    game.meld("c3-5");
    game.discard("e13b");
    advance(5s);
    EXPECT_EQ(game.lastHand.get("scores1").get("FOOT").asInt(), -100);
    // The unplayed morto costs the flat 100, and its o9b o4b are not charged as well.
    EXPECT_EQ(game.lastHand.get("scores1").get("CARDS_IN_HAND").asInt(), -15) << "the partner's cards";

    game.request("onEndMatch");
    advance(0.1s);
    EXPECT_EQ(game.engine().seatOnTurn(), Seat::West);
    // The same two cards are now an ordinary hand with the morto taken before. There is no penalty
    // of 100, but they count: 15 here and 15 for the partner.
    BuracoState next = withWestAboutToGoOut(position("o4b o9b", {}, true));
    next.currHandPos = 3;
    game.resume(next);
    advance(5s);
    EXPECT_EQ(game.lastHand.get("scores1").get("FOOT").asInt(), 0);
    EXPECT_EQ(game.lastHand.get("scores1").get("CARDS_IN_HAND").asInt(), -30);

    // One that was held for a whole turn is taken. The hand ends with the draw pile.
    game.request("onEndMatch");
    advance(0.1s);
    BuracoState last = test::position("c3-5", {}, 5);
    last.morto[0].addCards(cards("o9b o4b"));
    // The counter at 1 leaves just morto[0]. Once South has it nothing can refill the draw pile,
    // whose five cards last through the three bots to South's second turn.
    last.mortoCounter = 1;
    game.resume(last);
    game.buy();
    game.meld("c3-5");
    game.discard("e13b");
    advance(10s);
    game.buy();
    EXPECT_THAT(game.discard("e13b"), Contains(StartsWith("endMatch")));
    EXPECT_EQ(game.lastHand.get("scores1").get("FOOT").asInt(), 0);
}

TEST(BuracoSystem, ABotWhoseThinkingFailsStillPlaysItsTurn) {
    Game table;
    Texts errors;
    EngineContext context = table.context();
    // The bot's decision reads this stopwatch, so the exception strikes in the middle of its
    // thinking. The engine has to log it and still buy, discard and pass the turn on.
    context.stopwatch = []() -> Seconds { throw std::runtime_error("no clock"); };
    context.logError = [&](const std::string& line) { errors.push_back(line); };
    BuracoSystem engine(table, "BURACOMANO", context);
    engine.init();
    advance(0.1s);
    BuracoState state = test::position("c3 c9", {}, 20, 2);
    state.hand(1).addCards(cards("p5 p9"));
    state.currHandPos = 1;
    engine.setUpHand(state);
    engine.invoke("onReadyToPlay");
    advance(2s);
    EXPECT_THAT(errors, testing::AllOf(testing::Not(IsEmpty()), testing::Each(HasSubstr("no clock"))));
    EXPECT_EQ(engine.state().discard.getCards(), cards("p5"));
    EXPECT_EQ(engine.seatOnTurn(), Seat::South);
}

TEST(BuracoSystem, NoBotStepReachesTheTableAfterQuit) {
    // The three moments fall in different stages of West's turn; at 1.3 seconds it has already
    // bought. Calls are cleared by the quit request, so a step still pending would show up below.
    for (const Seconds intoTheTurn : {0.1s, 0.5s, 1.3s}) {
        Game game;
        game.resume(position("c3 c9"));
        game.buy();
        game.discard("c9");
        advance(intoTheTurn);
        game.request("onPropagableAction", {"quit", nullptr});
        advance(10s);
        EXPECT_THAT(game.takeCalls(), IsEmpty());
    }
}

TEST(BuracoSystem, AProblemReportLogsTheReplayAndTheState) {
    Game table;
    Texts lines;
    EngineContext context = table.context();
    context.log = [&](const std::string& line) { lines.push_back(line); };
    BuracoReplay replay;
    replay.setDeck(cards("c1 c2"));
    BuracoSystem engine(table, "BURACOMANO", context, replay);
    engine.setUpHand(test::position("c3", {"o3-5"}, 0, 2));
    engine.logProblemReport();

    const std::string alias = "buraco_replay_begin_alias: user, buraco_replay_end_alias.";
    const std::string header = std::string(32, '-') + " print state " + std::string(30, '-') + "\n";
    // Four lines for the replay and sixteen for the state, which is logged line by line with the
    // header at both ends.
    ASSERT_EQ(lines.size(), 20u);
    EXPECT_THAT(Texts(lines.begin(), lines.begin() + 5),
                ElementsAre("BEGIN_BURACOREAPLAY", alias + "--- deck: c01a13,c02a01\n", alias + "NO REPLAY YET",
                            "END_BURACOREAPLAY", alias + header));
    EXPECT_EQ(engine.getGameStateAsString(),
              header +
                  "currentPlayer, as num: 0, as pos: SOUTH\nmainDeck: \ndiscard: \n--- hands ---\nhand SOUTH: c03a02\n"
                  "hand NORTH: \n--- morto ---\nmorto, i: 0, cards: \nmorto, i: 1, cards: \nmortoCounter: 2\n"
                  "stateComprou: false\n--- melds NORTH ---\n--- melds SOUTH ---\ni: 0, cards: o03a02,o04a03,o05a04\n" +
                  header);
}

TEST(BuracoSelfPlay, WholeGamesOfEveryLengthFinishSoundly) {
    for (const char* game : {"buraco", "buracomano"}) {
        for (const BotLevel level : {BotLevel::Easy, BotLevel::Medium, BotLevel::Hard}) {
            // Three games for each of the six pairings of game and level. The count of finished
            // games catches one that stops without reporting a problem.
            const selfplay::Report report = selfplay::run({game, level, 3, 1});
            EXPECT_THAT(report.problems, IsEmpty()) << game;
            EXPECT_EQ(report.finished, 3);
        }
    }
}

} // namespace
} // namespace kelmora::buraco
