/*
 * Plays Buraco and Tranca tables with the same moves. A BuracoScript keeps each seat's cards and
 * turns moves into server calls, which relay passes on to the table. The user's taps are checked
 * as requests first, and only then does the script carry out the move, so its record and the
 * screen stay in step. A reconnection rebuilds the table from recorded calls and then brings that
 * record up to date in silence.
 */
#include "support/app/BuracoScript.h"

#include "TableScript.h"
#include "mobile/buraco/BuracoGameScreen.h"
#include "mobile/buraco/Round.h"

namespace kelmora::test {
namespace {

class BuracoTableScript : public TableScript {
    static buraco::Round& round() { return dynamic_cast<BuracoGameScreen&>(table()).round(); }
    static Card& card(std::string_view text) { return *round().cards.getCards(buracoCards(text)).at(0); }

    // The client asks for the sorting, and the answer must list the same cards the script holds
    // for SOUTH.
    void answerSort() {
        await("onSortBySuit");
        call("handSorted", "SOUTH", script.hand("SOUTH"));
    }

    // Checks touch on the cards the script believes the user holds, so a script out of step with
    // the screen fails here.
    void userMoves() {
        userTurn();
        for (const Card* held : round().cards.getCards(script.hand("SOUTH")))
            expectTouchable(*held);
    }

    void select(std::string_view cards) {
        look();
        for (Card* held : round().cards.getCards(buracoCards(cards)))
            tap(*held);
    }

    // A null meld means that no existing meld is involved; adding to one sends its index instead.
    void expectPlay(const char* kind, const Value& meld, std::string_view cards) {
        EXPECT_EQ(await("selectCardsAndPlay", 1s), listOf(kind, meld, buracoCards(cards)));
    }

    void userDiscards(std::string_view discarded) {
        select(discarded);
        tap("discard_area");
        expectPlay("DISCARD", nullptr, discarded);
        script.discard("SOUTH", discarded);
    }

    // EAST discards the very card it drew, so its hand is unchanged and that card ends up on the
    // pile for the user to take.
    void eastPlays(std::string_view drawn) {
        call("setCurrentPlayer", "EAST");
        script.buy("EAST", drawn);
        script.discard("EAST", drawn);
        call("setCurrentPlayer", "SOUTH");
    }

    /// Takes the pile, which holds the next card of the first meld.
    void userTakesAndExtends() {
        userMoves();
        tap("discard_area");
        look();
        tap(card("c13a"));
        // Taking the pile goes out as a DISCARD with no cards.
        expectPlay("DISCARD", nullptr, "");
        script.takePile("SOUTH");
        select("c06b");
        tap(round().melds.of(buraco::Team::South).at(0).touchBox());
        expectPlay("INSERT_MELD", 0, "c06b");
        // The meld is sent whole, old cards included, and not just the added c06b.
        script.meld("SOUTH", 0, "c03-05a c06b");
        userDiscards("c13a");
    }

    Map result() const {
        // The other team stays at 500, so 900 wins and 100 loses.
        const Map ours{{"TOTAL_POINTS", userWins() ? 900 : 100}};
        return {{"team1", listOf("ana", nickAt("NORTH"))},
                {"team2", listOf(nickAt("EAST"), nickAt("WEST"))},
                {"T1", ours},
                {"T2", Map{{"TOTAL_POINTS", 500}}},
                {"scores1", Map{{"TOTAL", 100}}},
                {"scores2", Map{{"TOTAL", 500}}}};
    }

    void playHand() override {
        script.deal({{"SOUTH", "c03-13a"}, {"NORTH", "o01-11a"}, {"WEST", "p01-11a"}, {"EAST", "e01-11a"}});
        await("onReadyToPlay");
        answerSort();
        call("setCurrentPlayer", "SOUTH");
        userMoves();
        tap("deck_area");
        EXPECT_EQ(await("onPlay", 1s), listOf("BUY"));
        script.buy("SOUTH", "o09b");
        select("c03-05a");
        // A tap on the open table lays the selected cards as a new meld, hence the null in the
        // expected play.
        tapAt(table().gameScreen->localToGlobal({400, 30}));
        expectPlay("PLAY_MELD", nullptr, "c03-05a");
        script.meld("SOUTH", 0, "c03-05a");
        call("updateScore", 15, 0);
        userDiscards("o09b");
        script.meld("EAST", 0, "e01-07a");
        eastPlays("c06b");
        userTakesAndExtends();

        // The other three hands come from the script's record, so they reflect what was drawn,
        // melded and discarded during the hand.
        Map info = result();
        for (const char* seat : {"WEST", "NORTH", "EAST"})
            info.putValue(seat, script.hand(seat));
        call("endMatch", info);
        await("onEndMatch");
    }

    void endGame() override { call("endGame", result()); }

    void reconnect() override {
        Steps dealt;
        // This dealer records its calls as steps instead of sending them, so that they can be
        // reordered below. The inner lambda copies method and args because it runs after those
        // references have gone.
        BuracoScript dealer(
            [&](const std::string& method, const Args& args) { dealt.push_back([=, this] { relay(method, args); }); });
        const BuracoScript::Hands hands{{"SOUTH", "c07-13a"}, {"NORTH", "o01-11a"}, {"EAST", "e08-11a"}};
        dealer.deal(hands, true);
        dealer.meld("SOUTH", 0, "c03-05a", true);
        dealer.meld("EAST", 0, "e01-07a", true);
        // The deck and the start come first, and a dealt card empties the melds.
        const Steps start(dealt.begin(), dealt.begin() + 2);
        const Steps cards(dealt.begin() + 2, dealt.end());
        send(anyOrder({step("updateScore", 15, 55),
                       inOrder({step("setCurrentPlayer", "SOUTH"), step("setBoughtThisTurn", true)}),
                       inOrder({start, anyOrder({cards, step("createCardOnDiscard", "p09b09", 1),
                                                 step("refreshDiscardSize", 1), step("updateTopCard", "b", true),
                                                 step("refreshFoots", false, false, true, false, 1)})})}));
        // The script learns the hands without sending them again.
        muted_ = true;
        // Without this the script would not know the restored hands, and the later checks and
        // moves take their cards from it.
        script.deal(hands);
        script.discard("EAST", "p09b");
        muted_ = false;
        answerSort();
        userMoves();
        // The hands show 7 + 11 + 4 cards, the melds 3 + 7 and the pile 1, which makes 33.
        EXPECT_EQ(allShowing<Card>().size(), 33U);
        EXPECT_TRUE(findShowing("current_player_south"));
        EXPECT_EQ(showing<TextField>("eles_pts").text(), "55");
        // The user gives up c07a because the steps below still need c13a in hand for the last
        // discard.
        userDiscards("c07a");
        eastPlays("c06b");
        userTakesAndExtends();
    }

    void relay(const std::string& method, const Args& args) {
        if (muted_)
            return;
        server.callWith("BuracoScreenUserInterface." + method, args);
        keepPace();
    }

    BuracoScript script{[this](const std::string& method, const Args& args) { relay(method, args); }};
    bool muted_ = false;
};

// One class serves both games. The && reaches the second registration only if the first returns
// true.
const bool entered =
    TableScript::enter<BuracoTableScript>(
        {.name = "Buraco", .gameType = "BURACO", .dealsUnderResult = true, .reportsLateClosing = false}) &&
    TableScript::enter<BuracoTableScript>(
        {.name = "Tranca", .gameType = "TRANCA", .dealsUnderResult = true, .reportsLateClosing = false});

} // namespace
} // namespace kelmora::test
