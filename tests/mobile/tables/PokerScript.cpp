/*
 * Plays one hand each of Hold'em and of draw poker, on a base that holds the betting steps they
 * share. A round sends the opponents' moves, readies the user with awaitUser, and has userStays
 * tap and then send the server's echo of that move. E and G leave the betting early through run,
 * so C is the opponent who stays, and restoreAndPlayOn brings a reconnected table to the same
 * point. userWins decides the winner, and expectResult looks for the showdown at that seat.
 */
#include "TableScript.h"
#include "mobile/poker/CardPoker.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::test {
namespace {

// Must stay above the constant at the end of the file, which copies it during static
// initialisation, in order of definition.
const std::vector<std::string> SEATS{"A", "C", "E", "G"};

/// A game of Poker is one hand, and its result is the showdown.
class PokerScript : public TableScript {
protected:
    void sitDown(const std::string& seat) override {
        // The seat is taken before it is given cash.
        TableScript::sitDown(seat);
        call("updatePlayerCash", seat, 1000);
    }

    void beginHand() {
        call("beginDistribution2", false);
        for (const std::string& seat : SEATS)
            call("updatePlayerCash", seat, 1000);
    }
    Steps turnOf(const char* seat) {
        return inOrder({step("setCurrentPlayer", seat), step("showPokerPlayTime", 20000, seat)});
    }
    void bet(const char* seat, int chips, const char* action) {
        send(turnOf(seat));
        call("playerBet", seat, chips, action);
    }
    // The range goes out before the turn, and waiting for the timer keeps a tap from coming before
    // the user's turn has begun.
    void awaitUser(int toCall) {
        call("setBetRange", toCall, 20, -1);
        send(turnOf("A"));
        await("startCurrentPlayerTimer");
    }
    /// Checks, or calls that much.
    void userStays(int toCall) {
        userTurn();
        tap(toCall > 0 ? "button_call" : "button_check");
        // A call is reported with 0 chips as well; the amount comes with the server's playerBet.
        EXPECT_EQ(await("onPlayMobile", 1s), listOf(toCall > 0 ? "CALL" : "CHECK", 0));
        toCall > 0 ? call("playerBet", "A", toCall, "CALL") : call("check", "A");
    }
    // For use once E and G are out: C and the user alone close the round.
    void checkAround() {
        send(turnOf("C"));
        call("check", "C");
        awaitUser(0);
        userStays(0);
    }

    /// The user has put in 40 of C's 100, and E is to act.
    void restoreAndPlayOn(const Steps& dealer, std::vector<Steps> cards) {
        // Added to the cards so that it may arrive among them in any order, but not before the
        // dealer.
        cards.push_back(step("refreshHands", listOf("C", "E")));
        send(anyOrder({step("beginDistribution2", true), step("refreshPlayerBet", "A", 40),
                       step("refreshPlayerBet", "C", 100), step("updatePotCash", 250, true),
                       inOrder({dealer, anyOrder(cards)}), turnOf("E")}));
        // 390 is the pot of 250 plus the bets of 40 and 100.
        call("endRefresh", 390);
        look();
        EXPECT_TRUE(findShowing("current_e"));
        EXPECT_EQ(showing<TextField>("checkbox_call/texto").text(), tr("call"));
        // C's 100 less the 40 the user has already put in.
        EXPECT_EQ(table().obj<TextField>("checkbox_call.value1").text(), "+60");
        wait(0.5s); // a price that has just come up takes no tap
        // Ticked while E is to act, the box answers for the user: the CALL below comes without
        // another tap.
        tap("checkbox_call");
        call("run", "E");
        awaitUser(60);
        EXPECT_EQ(await("onPlayMobile", 1s), listOf("CALL", 0));
        call("playerBet", "A", 60, "CALL");
        look();
    }

    std::vector<poker::CardPoker*> faces() const {
        auto cards = allShowing<poker::CardPoker>();
        // Cards that are fliped are dropped, which leaves those lying face up.
        std::erase_if(cards, std::mem_fn(&Card::fliped));
        return cards;
    }

    std::string winner() const { return userWins() ? "A" : "C"; }
    void expectResult() override {
        await("removeNoCash");
        EXPECT_EQ(table().obj("hand_" + winner() + ".background").currentLabel(), "showdown");
        EXPECT_NE(table().obj(userWins() ? "hand_c.background" : "hand_a.background").currentLabel(), "showdown");
    }
    void closeResult() override { await("onEndMatch"); }
};

class HoldemScript : public PokerScript {
    const Value mine = listOf("e01a", "c13a");

    void playHand() override {
        beginHand();
        call("setDealer", "C", "E", "G", 0);
        call("playerBet", "E", 10, "SMALL_BLIND");
        call("playerBet", "G", 20, "BIG_BLIND");
        call("updatePotCash", 30);
        call("distributePokerTexas", SEATS, mine);
        awaitUser(20);
        userStays(20);
        bet("C", 20, "CALL");
        call("run", "E");
        call("run", "G");
        // The blinds of 10 and 20 made 30, and 20 each from A and C bring it to 70.
        call("updatePotCash", 70);
        // Two cards go down without betting, so the third completes the flop. After it, after the
        // turn and after the river there is a round of checks.
        for (const char* id : {"o01a", "p13a"})
            call("distributeCommunityCard", id);
        for (const char* id : {"c07a", "e10a", "p04a"}) {
            call("distributeCommunityCard", id);
            checkAround();
        }
    }

    void endGame() override {
        const Map cards{{"A", mine}, {"C", listOf("o07a", "e07a")}};
        const Map names{{"A", "Dois pares"}, {"C", "Trinca"}};
        call("showdown", nickAt(winner()), 70, cards, names, listOf("o01a"), listOf("e10a"), false);
        call("endMatch", 70, cards, names, listOf("o01a"), listOf("e10a"));
    }

    void reconnect() override {
        std::vector<Steps> board;
        for (const char* id : {"o01a", "p13a", "c07a"})
            board.push_back(step("distributeCommunityCard", id, true));
        // The board is dealt in order, so that e10a below comes fourth, while the user's own cards
        // may arrive before or after it.
        restoreAndPlayOn(step("setDealer", "C", "E", "A", 0),
                         {step("distributePokerTexas", listOf("A"), mine, true), inOrder(board)});
        call("distributeCommunityCard", "e10a");
        checkAround();
        // Two cards in hand and four on the board; the newest is last in the list and must lie in
        // the turn's place.
        EXPECT_EQ(faces().size(), 6U);
        EXPECT_EQ(faces().back()->position(), table().obj("turn").position());
    }
};

class DrawScript : public PokerScript {
    const Value mine = listOf("c07a", "p13a", "e01a", "c01a", "o10a");
    const Value exchanged = listOf("o01a", "p01a", "e08a", "o08a", "c09a");

    void playHand() override {
        beginHand();
        call("setDealerClassic", "G", 0);
        call("showHandsOrder", 7, "Flush", "Full house", "Sequência");
        call("playersPingo", SEATS, 10);
        call("distributePokerClassic", SEATS, mine);
        bet("C", 20, "RAISE");
        call("run", "E");
        call("run", "G");
        awaitUser(20);
        userStays(20);
        // Four times 10 to begin with and 20 each from C and A make 80.
        call("updatePotCash", 80);
        exchange();
    }

    /// The user changes all five.
    void exchange() {
        call("setPlayerInterfaceChange", false, true);
        call("setPlayerInterfaceChange", true);
        send(turnOf("C"));
        call("changeCards", "C", Value(), 2);
        call("changeCards2", "C");
        awaitUser(0);
        userTurn();
        // faces returns its own list, so a tap cannot upset the loop. Just the user's five cards
        // are face up at this point.
        for (poker::CardPoker* card : faces())
            tap(*card);
        tap("button_change");
        EXPECT_EQ(await("onChangeMobile", 1s).at(0).size(), 5U);
        call("changeCards", "A", Value(), 5);
        // The new cards come with this call; the one before gives only their number.
        call("changeCards2", "A", exchanged);
        call("setPlayerInterfaceChange", false);
        checkAround();
        EXPECT_EQ(faces().size(), 5U);
    }

    void endGame() override {
        call("endMatch", 80, Map{{"A", exchanged}, {"C", mine}}, Map{{"A", "Dois pares"}, {"C", "Um par"}},
             listOf("o01a", "p01a"), listOf("c09a"), listOf(winner()));
    }

    void reconnect() override {
        restoreAndPlayOn(step("setDealerClassic", "G", 0), {step("distributePokerClassic", listOf("A"), mine, true)});
        // The table is restored to a point before the change of cards, so exchange runs here just
        // as in a fresh hand.
        exchange();
    }
};

// The two games share all their facts but the name and the type.
TableFacts factsOf(const char* name, const char* gameType) {
    return {.name = name,
            .gameType = gameType,
            .seats = SEATS,
            .extraArg = listOf(0, 4, ""),
            .raises = false,
            .winnerMayLeave = false};
}

const bool entered = TableScript::enter<HoldemScript>(factsOf("Holdem", "POKERTEXAS")) &&
                     TableScript::enter<DrawScript>(factsOf("Poker", "POKER"));

} // namespace
} // namespace kelmora::test
