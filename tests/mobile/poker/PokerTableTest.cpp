/*
 * Plays the server's part against the poker screen: `call` sends the messages of a hand, the test
 * taps as the user in seat A, and the checks read text fields, cards on the table and the requests
 * that came back. Messages may wait for the table's timeline, so a `drain` or `wait` comes before
 * a check that needs them done, and its absence is deliberate where a test wants them still
 * pending. The fixture holds the common path: `open` fills the seats, `dealTexas` starts a hand,
 * and `turn` or `ownTurn` passes the play on.
 */
#include "mobile/poker/CardPoker.h"
#include "mobile/poker/PokerGameScreen.h"
#include "mobile/poker/PokerRules.h"
#include "support/app/TableTest.h"

#include <gmock/gmock.h>

namespace kelmora::poker {
namespace {

using testing::ElementsAre;

class PokerTable : public test::TableTest {
protected:
    const Value everybody = listOf("A", "B", "C", "D", "E", "F", "G", "H");

    /// Every seat is taken, with 1000 chips.
    void open(const char* game, int size = 8, const char* type = "") {
        openOnline<PokerGameScreen>(game, "GALERA", listOf(0, size, type));
        const char* nicks[] = {"ana", "bia", "caio", "duda", "bot-edu", "fernanda_1987", "gil", "helena"};
        // The nick follows the seat's letter and not the loop, so E is "bot-edu" (index 4) at
        // every table size and tests can name players by seat.
        for (const Position& seat : seatsInUse(size, "P1")) {
            call("enterPlayer", seat, nicks[seat[0] - 'A'], "av01");
            call("updatePlayerCash", seat, 1000);
        }
        wait(3s);
    }

    /// The dealer is E, and F and G have posted blinds of 10 and 20.
    void dealTexas() {
        call("beginDistribution2", false);
        call("setDealer", "E", "F", "G", 0);
        call("playerBet", "F", 10, "SMALL_BLIND");
        call("playerBet", "G", 20, "BIG_BLIND");
        call("updatePotCash", 30);
        call("distributePokerTexas", everybody, listOf("e01a", "c13a"));
        turn("H");
    }

    /// Leaves her time to read the prices.
    void turn(const char* seat) {
        call("setCurrentPlayer", seat);
        drain();
        // Shortly after a turn changes, a tap on a button that now says something else is ignored.
        // Half a second is enough for such a tap to count again.
        wait(0.5s);
    }

    // The range goes out before the turn, so the buttons already have their prices when they
    // appear. A cap of -1 means none, which leaves her cash as the only limit.
    void ownTurn(int toCall, int step, int cap = -1) {
        call("setBetRange", toCall, step, cap);
        turn("A");
    }

    static std::string text(const char* path) { return table().obj<TextField>(path).text(); }
    static bool shown(const char* path) { return table().obj<DisplayObject>(path).visible(); }

    /// The ids of the cards that lie face up, or of the marked ones among them, from left to right.
    CardIds faces(bool markedOnly = false) {
        auto cards = allShowing<CardPoker>();
        // Sorting by x makes the result independent of the order in which the cards are found.
        std::ranges::sort(cards, {}, &CardPoker::x);
        CardIds ids;
        for (const CardPoker* card : cards)
            if (!card->fliped() && (card->selected || !markedOnly))
                ids.push_back(card->value());
        return ids;
    }

    /// Those of `faces` whose pips or figure show.
    CardIds pictures() {
        CardIds ids = faces();
        // `std::erase` takes out every entry with the id, which fits as long as no card lies face
        // up twice.
        for (CardPoker* card : allShowing<CardPoker>())
            if (!card->child("figure").visible())
                std::erase(ids, card->value());
        return ids;
    }

    // An id that is not on the table taps nothing and raises no failure here, so a wrong id only
    // shows in the checks that follow.
    void tapCard(const std::string& id) {
        for (CardPoker* card : allShowing<CardPoker>())
            if (card->value() == id)
                tap(*card);
    }
};

TEST_F(PokerTable, PlaysAHandOfHoldemToTheShowdown) {
    open("POKERTEXAS");
    call("beginConfirmation");
    wait(1s);
    shot("poker-waiting");
    tap("botsButton");
    dealTexas();
    call("playerBet", "H", 40, "RAISE");
    call("updateRisco", 3);
    ownTurn(40, 20);
    call("showPokerPlayTime", 20000, "A");
    wait(5s);
    EXPECT_EQ(server.count("PokerController.startCurrentPlayerTimer"), 1);
    // Five of the 20 seconds are gone, so three quarters of a full width of 100 are left.
    EXPECT_NEAR(table().obj("current_a.bar").width(), 75, 1);
    EXPECT_EQ(text("button_call.value"), "+40");

    // Dragging the coin as far as the plus button reaches the end of the track, which is her whole
    // 1000. One tap on minus then takes off a step of 20 and gives 980.
    drag(showing("coin"), table().obj("button_plus").stageBounds().center());
    EXPECT_EQ(text("button_raise.texto"), "All-in");
    tap("button_minus");
    EXPECT_EQ(text("button_raise.value"), "+980");
    // The far left is the smallest raise, 40 to call plus a step of 20. The plus adds another
    // step, hence the 80 that the server gets.
    drag(showing("coin"), Point{10, 300});
    tap("button_plus");
    shot("poker-turn");
    EXPECT_THAT(pictures(), ElementsAre("c13a")) << "the ace's pip would be cut";
    tap("button_raise");
    EXPECT_EQ(server.last("PokerController.onPlayMobile"), listOf("RAISE", 80));
    // Once a play is sent the buttons take no touch, so one turn cannot send two plays.
    EXPECT_TRUE(table().isLoadingIconVisible());
    EXPECT_FALSE(touchPoint(showing("button_call")));

    call("playerBet", "A", 80, "RAISE");
    for (const char* seat : {"B", "D", "F"})
        call("run", seat);
    // Each value is what the seat adds, not its total. G has 20 in the blind and H has 40 from the
    // raise, so all five who stay reach 80; with F's lost blind of 10 that makes the pot of 410.
    for (const auto& [seat, value] : {std::pair{"C", 80}, {"E", 80}, {"G", 60}, {"H", 40}})
        call("playerBet", seat, value, "CALL");
    call("updatePotCash", 410);
    for (const char* id : {"o01a", "p13a", "c07a"})
        call("distributeCommunityCard", id);
    call("check", "G");
    call("playerBet", "H", 120, "RAISE");
    call("userMessage", "caio", "Boa sorte a todos!", "C");
    turn("E");
    call("userMessage", "gil", "Essa é minha", "G");
    tap("risco");
    tap("checkbox_call");
    shot("poker-flop");
    tap("risco");
    // H's new 120 is not in this figure, as a bet stays in front of its seat until the next
    // `updatePotCash`.
    EXPECT_EQ(text("pot_value"), "410");
    // H has paid 40, 40 and 120 out of 1000.
    EXPECT_EQ(text("hand_h.value"), "800");
    EXPECT_EQ(text("checkbox_call.value1"), "+120");
    EXPECT_FALSE(shown("bet_value_a"));

    call("distributeCommunityCard", "e10a");
    call("distributeCommunityCard", "p04a");
    const Map cards{{"A", listOf("e01a", "c13a")},
                    {"C", listOf("o07a", "o08a")},
                    {"E", listOf("c10a", "c11a")},
                    {"G", listOf("p02a", "e02a")},
                    {"H", listOf("e12a", "p12a")}};
    const Map names{{"A", "Dois pares"}, {"C", "Um par"}, {"E", "Um par"}, {"G", "Um par"}, {"H", "Um par"}};
    // The ace e01a is in both lists and must still be marked, while e10a is only a kicker and must
    // not be. That is why the marked cards below are exactly the four of `best`.
    const Value best = listOf("e01a", "o01a", "c13a", "p13a"), kickers = listOf("e10a", "e01a");
    drain();
    // The prize is the pot of 410 plus H's uncalled 120.
    call("showdown", "ana", 530, cards, names, best, kickers, false);
    call("endMatch", 530, cards, names, best, kickers, Value());
    wait(3s);
    shot("poker-showdown");
    EXPECT_THAT(faces(true), ElementsAre("o01a", "e01a", "c13a", "p13a"));
    EXPECT_EQ(text("show_game_a.texto"), "DOIS PARES");
    EXPECT_EQ(pictures().size(), faces().size() - 1) << "only the user's ace is covered";
    // With the earlier requests forgotten, `names` can be compared as a whole. The two requests
    // are due between 5 and 5.2 seconds after `endMatch`, and `removeNoCash` has to come first.
    server.forget();
    wait(2s);
    EXPECT_EQ(server.count("onEndMatch"), 0);
    wait(0.2s);
    EXPECT_THAT(server.names(), ElementsAre("PokerController.removeNoCash", "PokerController.onEndMatch"));

    // The box that was left armed does not act in the next hand.
    dealTexas();
    ownTurn(20, 20);
    EXPECT_EQ(server.count("onPlayMobile"), 0);
    // Eight hands of two cards: neither the board nor the open hands of the last game may remain.
    EXPECT_EQ(allShowing<CardPoker>().size(), 16u);
    leave();
}

TEST_F(PokerTable, ArmedBoxesActWhenTheTurnComes) {
    open("POKERTEXAS");
    dealTexas();
    tap("checkbox_call");
    ownTurn(20, 20);
    // A call carries no amount; only a raise names its chips.
    EXPECT_EQ(server.last("onPlayMobile"), listOf("CALL", 0));
    EXPECT_FALSE(shown("button_run"));
    EXPECT_TRUE(shown("button_call"));

    call("distributeCommunityCard", "o02a");
    turn("H");
    tap("checkbox_run");
    // Nothing is to be paid, so the check-or-fold box resolves to a check.
    ownTurn(0, 20);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("CHECK", 0));

    // A raise disarms the call box, and turns check-or-fold into a fold.
    turn("H");
    tap("checkbox_call");
    call("playerBet", "H", 50, "RAISE");
    ownTurn(50, 50);
    // The two are the CALL and the CHECK from before. The box was ticked at another price, so it
    // must not pay the 50, and the buttons wait for her instead.
    EXPECT_EQ(server.count("onPlayMobile"), 2);
    EXPECT_TRUE(shown("button_run"));
    call("playerBet", "H", 50, "RAISE");
    turn("H");
    tap("checkbox_run");
    // H has raised by 50 twice, so there are 100 to call. The same box that checked above now
    // folds.
    ownTurn(100, 50);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("RUN", 0));

    call("run", "A");
    drain();
    // Her own cards are turned down when she folds, which leaves only the board.
    EXPECT_THAT(faces(), ElementsAre("o02a"));
    // This turns her two cards up again, so three faces show, and B's later bet must not bring the
    // boxes back for someone who has folded.
    tap("button_see_cards");
    call("playerBet", "B", 200, "RAISE");
    turn("C");
    shot("poker-folded");
    EXPECT_EQ(faces().size(), 3u);
    EXPECT_FALSE(shown("checkbox_run"));
}

TEST_F(PokerTable, AConsentToLeaveFromBeforeTheDealDoesNotLeaveTheGameThatIsYetToShow) {
    open("POKERTEXAS");
    drain();
    pressBack();
    // There is no `drain` after this call: the consent below has to fall between the arrival of
    // the deal and its showing.
    call("beginDistribution2", false);
    tap("confirmation/option2");
    ASSERT_TRUE(ScreenStack::isTableActive());
    // A question still stands after that consent, and it is answered with the other option before
    // the test leaves.
    tap("confirmation/option1");
    drain();
    leave();
}

TEST_F(PokerTable, ATapMeantForThePriceBeforeDoesNothing) {
    open("POKERTEXAS");
    dealTexas();
    // The points are taken while the boxes show. The buttons of her own turn come up in the same
    // places, so a later `tapAt` lands on whatever has replaced the box.
    const Point fold = showing("checkbox_run").stageBounds().center();
    const Point stay = showing("checkbox_call").stageBounds().center();
    call("playerBet", "H", 400, "RAISE");
    wait(0.2s);
    EXPECT_EQ(text("checkbox_call.value1"), "+400");
    // This comes 0.2 seconds after the price went from 20 to 400, so it must not arm the box; an
    // armed box would send a CALL as soon as the turn comes.
    tapAt(stay);
    // These are the calls of `ownTurn` without its half second, so that the next tap meets buttons
    // that are brand new.
    call("setBetRange", 400, 20, -1);
    call("setCurrentPlayer", "A");
    drain();
    EXPECT_EQ(server.count("onPlayMobile"), 0) << "the box said +20 a moment ago";
    tapAt(stay);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("CALL", 0)) << "the button says what the box has said";

    call("playerBet", "A", 400, "CALL");
    call("distributeCommunityCard", "o02a");
    turn("H");
    EXPECT_EQ(text("checkbox_run.texto"), "Dar mesa /\nDesistir");
    // With nothing to pay, the place of "check or fold" becomes a plain fold. A tap meant for the
    // box would throw away a free hand, so it has to be ignored at first.
    call("setBetRange", 0, 20, -1);
    call("setCurrentPlayer", "A");
    drain();
    tapAt(fold);
    EXPECT_EQ(server.count("onPlayMobile"), 1) << "the hand is free";
    wait(0.5s);
    tapAt(fold);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("RUN", 0));
}

TEST_F(PokerTable, OffersOnlyWhatTheRangeAllows) {
    open("POKERTEXAS");
    dealTexas();
    // The price equals her 1000 chips: calling already takes everything, and nothing is left to
    // raise with.
    ownTurn(1000, 20);
    EXPECT_EQ(text("button_call.texto"), "All-in");
    EXPECT_FALSE(shown("button_raise"));
    // A cap equal to the price leaves no room for a raise either, although she has the cash for
    // one.
    ownTurn(100, 20, 100);
    EXPECT_FALSE(shown("button_raise"));
    EXPECT_FALSE(touchPoint(showing("coin")));
    ownTurn(100, 20);
    EXPECT_EQ(text("button_call.texto"), "Cobrir");
    EXPECT_TRUE(shown("button_raise"));

    // A press that slides off is no play.
    drag(showing("button_run"), showing("button_call"));
    EXPECT_EQ(server.count("onPlayMobile"), 0);

    // All her chips are in, so a turn that still reaches her must offer nothing that can be
    // pressed.
    call("playerBet", "A", 1000, "ALL_IN_CALL");
    ownTurn(0, 20);
    EXPECT_FALSE(touchPoint(showing("button_check")));
}

TEST_F(PokerTable, ExchangesCardsInFiveCardDrawAndSplitsThePot) {
    open("POKER", 8, "ABONADOS_2SL");
    call("beginDistribution2", false);
    call("setDealerClassic", "C", 0);
    call("showHandsOrder", 7, "Flush", "Full house", "Sequência");
    call("playersPingo", everybody, 10);
    call("distributePokerClassic", everybody, listOf("c07a", "p13a", "e01a", "c01a", "o10a"));
    call("playerBet", "B", 20, "RAISE");
    drain();
    // The hand is shown sorted and not as dealt: 7, 10, king, then the aces, with c before e at
    // equal rank.
    EXPECT_THAT(faces(), ElementsAre("c07a", "o10a", "p13a", "c01a", "e01a"));
    // Eight antes of 10. B's 20 is counted at the seat until the pot is updated.
    EXPECT_EQ(text("pot_value"), "80");
    EXPECT_EQ(text("bet_value_b"), "20");

    call("setPlayerInterfaceChange", false, true);
    call("setPlayerInterfaceChange", true);
    call("changeCards", "H", Value(), 3);
    drain();
    // Five cards for each of the eight seats, less the three that H has put away and not yet
    // replaced.
    EXPECT_EQ(allShowing<CardPoker>().size(), 37u);
    call("changeCards2", "H");
    turn("A");
    // The second tap on p13a takes it out of the choice again. The request lists the other two in
    // the order of the hand, c07a before o10a, though o10a was tapped first.
    for (const char* id : {"o10a", "p13a", "c07a", "p13a"})
        tapCard(id);
    shot("poker-exchange");
    // Kept from before the tap, since the button is gone by the time the test presses its old
    // place.
    const Rect change = showing("button_change").stageBounds();
    tap("button_change");
    EXPECT_EQ(server.last("onChangeMobile"), listOf(Value(listOf("c07a", "o10a"))));
    call("changeCards", "A", Value(), 2);
    // This list is the whole new hand, three kept cards and two new ones, and it is sorted again
    // when shown.
    call("changeCards2", "A", listOf("p13a", "c01a", "e01a", "o01a", "e08a"));
    call("setPlayerInterfaceChange", false);
    call("setBetRange", 0, 10, -1);
    call("setCurrentPlayer", "A");
    drain();
    tapAt({change.right() - 5, change.center().y});
    EXPECT_EQ(server.count("onPlayMobile"), 0) << "the exchange was there a moment ago";
    wait(0.5s);
    EXPECT_THAT(faces(), ElementsAre("e08a", "p13a", "c01a", "e01a", "o01a"));
    EXPECT_THAT(pictures(), ElementsAre("p13a", "o01a"));
    EXPECT_EQ(allShowing<CardPoker>().size(), 40u);
    tap("button_check");
    call("check", "A");

    Map cards, names;
    for (const Position& seat : allSeats()) {
        cards.putValue(seat, listOf("c09a", "o09a", "p10a", "e11a", "c12a"));
        names.putValue(seat, "Um par");
    }
    drain();
    call("endMatch", 80, cards, names, listOf("c01a", "e01a", "o01a"), listOf("p13a"), listOf("A", "E"));
    wait(3s);
    shot("poker-draw-showdown");
    wait(1.5s);
    // A and E share the pot, so it is parted into one pile for each. Objects that are not clips
    // yield an empty name and are not counted.
    EXPECT_EQ(std::ranges::count(showingObjects(stage), "PokerPilha",
                                 [](DisplayObject* object) {
                                     const auto* clip = dynamic_cast<Clip*>(object);
                                     return clip ? clip->symbolName() : "";
                                 }),
              2);
    drain();
    EXPECT_EQ(server.count("onEndMatch"), 1);
    leave();
}

TEST_F(PokerTable, AnExchangeThatOpensByItselfTakesCardsInEveryHand) {
    open("POKER");
    // The second round starts from what the first left behind, a hand that broke off in the middle
    // of an exchange. Nothing of that may keep her from choosing cards again.
    for (int hand = 1; hand <= 2; ++hand) {
        call("beginDistribution2", false);
        call("setDealerClassic", "C", 0);
        call("distributePokerClassic", everybody, listOf("c07a", "p13a", "e01a", "c01a", "o10a"));
        call("playerBet", "B", 20, "RAISE");
        ownTurn(20, 20);
        EXPECT_TRUE(findShowing("button_call")) << "in hand " << hand;
        call("playerBet", "A", 20, "CALL");
        call("updatePotCash", 40);
        call("setPlayerInterfaceChange", true);
        turn("A");
        EXPECT_EQ(text("pot_value"), "40");
        tapCard("o10a");
        tap("button_change");
        EXPECT_EQ(server.last("onChangeMobile"), listOf(Value(listOf("o10a")))) << "in hand " << hand;
        // It ends in the exchange, as everybody else leaves.
        call("endMatch", 40, Map(), Map(), listOf(), listOf(), listOf("A"));
        drain();
    }
}

TEST_F(PokerTable, ABurstOfCallsEndsAsTheyWouldOneByOne) {
    open("POKERTEXAS", 4, "ABONADOS_3");
    // From here to the `drain` no call waits for the one before, so bets, folds and seat changes
    // overlap.
    call("beginDistribution2", false);
    call("distributePokerTexas", listOf("A", "C", "E", "G"), listOf("e01a", "c13a"));
    call("playerBet", "C", 20, "BIG_BLIND");
    call("playerBet", "C", 30, "RAISE");
    // This cash already allows for the bet that follows, so the 50 must not come off a second
    // time. C gets no such message, and there the screen itself reckons 1000 - 20 - 30 = 950.
    call("updatePlayerCash", "A", 950);
    call("playerBet", "A", 50, "CALL");
    call("run", "E");
    call("hideHand", "G");
    call("enterPlayer", "G", "ivo", "av01");
    call("hideHand", "G");
    call("updatePotCash", 100);
    call("distributeCommunityCard", "o02a");
    drain();
    shot("poker-four-seats");
    EXPECT_EQ(text("hand_c.value"), "950");
    EXPECT_EQ(text("hand_a.value"), "950");
    EXPECT_FALSE(shown("coin_bet_c"));
    // Two cards each for A and C and one on the board. E has folded, and G's cards went with the
    // player.
    EXPECT_EQ(allShowing<CardPoker>().size(), 5u);
    EXPECT_TRUE(shown("empty_chair_g"));
    EXPECT_FALSE(shown("empty_chair_b"));

    // The newcomer sits down in the middle of the hand and has no cards, so the seat has to stay
    // "off" through the showdown.
    call("enterPlayer", "G", "ivo", "av01");
    call("showdown", "caio", 100, Value(), Value(), Value(), Value(), true);
    drain();
    EXPECT_EQ(table().obj("hand_g").currentLabel(), "off");
    EXPECT_EQ(table().obj("hand_c.background").currentLabel(), "showdown");
    EXPECT_FALSE(shown("pot"));
}

TEST_F(PokerTable, RebuildsAHandAfterAReconnection) {
    open("POKERTEXAS", 6, "ABONADOS_4");
    call("beginDistribution2", true);
    // B is dealer and small blind at once, and the button at B has to show the second of these.
    call("setDealer", "B", "B", "C", 0);
    call("distributePokerTexas", listOf("A"), listOf("e01a", "c13a"), true);
    call("refreshHands", listOf("A", "B", "C"));
    call("refreshPlayerBet", "A", 40);
    call("refreshPlayerBet", "C", 100);
    call("updatePotCash", 250, true);
    call("endRefresh", 390);
    turn("B");
    shot("poker-restored");
    EXPECT_THAT(faces(), ElementsAre("e01a", "c13a"));
    EXPECT_EQ(table().obj("dealer_button_b").currentLabel(), "small");
    // The 390 of `endRefresh` includes the open bets: 250 in the pot, 40 from A and 100 from C.
    EXPECT_EQ(text("total_pot.texto"), "Pote: 390");
    // C's 100 less the 40 that A has already paid.
    EXPECT_EQ(text("checkbox_call.value1"), "+60");
    EXPECT_FALSE(table().obj<TextField>("pot_value").overlaps(table().obj("pot"))) << "a long pot would start there";
}

TEST_F(PokerTable, ABoardRestoredOnTheUsersTurnLeavesHerButtonsAndAnEndIsShownOnce) {
    open("POKERTEXAS", 4);
    call("beginDistribution2", true);
    call("distributePokerTexas", listOf("A", "C"), listOf("e01a", "c13a"), true);
    ownTurn(0, 20);
    // The same card is restored twice and must lie on the board once: with her two cards that
    // makes three faces.
    for (int refreshes = 0; refreshes < 2; ++refreshes)
        call("distributeCommunityCard", "o02a", true);
    call("endRefresh", 40);
    drain();
    EXPECT_EQ(faces().size(), 3u);
    tap("button_check");

    call("showdown", "ana", 40, Value(), Value(), Value(), Value(), true);
    drain();
    // The request is expected within 0.2 seconds. In the full hand, where `showdown` ended in
    // `false`, it took five seconds, because the end was still to be shown.
    call("endMatch", 40, Map{{"C", listOf("o07a", "o08a")}}, Value(), Value(), Value(), listOf("A"));
    wait(0.2s);
    EXPECT_EQ(server.count("onEndMatch"), 1);
}

TEST_F(PokerTable, ASingleAnteIsNoBetToCall) {
    open("POKERTEXAS", 4);
    call("beginDistribution2", false);
    call("distributePokerTexas", listOf("A", "C"), listOf("e01a", "c13a"));
    // Only C pays this, and yet it sets no price as a blind would. The call box names no amount,
    // and check-or-fold comes out as a check.
    call("playerBet", "C", 10, "PINGO");
    turn("C");
    EXPECT_EQ(text("checkbox_call.value1"), "");
    tap("checkbox_run");
    ownTurn(0, 20);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("CHECK", 0));
}

TEST_F(PokerTable, CourtCardsReadTheSameInFrench) {
    boot({.user = "ana", .locale = "_fr_FR"});
    // French packs often print V, D and R here; the table keeps J, Q and K in that locale too.
    for (const auto& [id, rank] : {std::pair{"c11a", "J"}, {"o12a", "Q"}, {"e13a", "K"}}) {
        const auto card = make<CardPoker>();
        card->reveal(id);
        EXPECT_EQ(card->text("valueTxt").text(), rank);
    }
}

TEST_F(PokerTable, TheChoiceOfALevelEndsWithTheOfferOfBots) {
    open("POKER");
    // Makes the offer afresh each time, since the call under test closes it. The first check keeps
    // the last one from passing merely because no dialog ever opened.
    const auto offerUntil = [this](const std::string& method, const auto&... args) {
        call("drawBotsButton");
        EXPECT_TRUE(findShowing("levelDialog"));
        call(method, args...);
        drain();
        EXPECT_FALSE(findShowing("levelDialog")) << method;
    };
    offerUntil("hideBotsButton");
    offerUntil("beginConfirmation");
    tap("botsButton");
    EXPECT_EQ(server.count("onBeginConfirmation"), 1);
    offerUntil("wannaPayForPlay");
    offerUntil("beginDistribution2", false);

    // The offer follows without a `drain`, so the deal has arrived but not yet played. When it
    // does, it must not close a dialog that was opened after it.
    call("beginDistribution2", false);
    call("drawBotsButton");
    drain();
    EXPECT_TRUE(findShowing("levelDialog")) << "offered in the hand, while the deal still waited for the timeline";
}

TEST_F(PokerTable, OffersBotsAndSkipsCallsThatMakeNoSense) {
    open("POKER");
    call("drawBotsButton");
    chooseLevel(BotLevel::Easy);
    EXPECT_EQ(server.last("PokerController.onFillWithBots"), listOf(1));

    // No hand has been dealt, Z is not a seat, A is named twice, one kind of bet is unknown and
    // the amounts reach the limits of an int. The screen has to survive all of it, report the end
    // once and still let her leave.
    call("run", "B");
    call("playerBet", "Z", 10, "CALL");
    call("playerBet", "B", INT32_MIN, "SHRUG");
    call("distributePokerClassic", listOf("A", "A", "Z", "B"), listOf("c02a"));
    call("changeCards", "B", Value(), INT32_MAX);
    call("changeCards2", "C");
    call("showCardsHand", "D", listOf("c02a"));
    call("updateRisco", INT32_MAX);
    call("showPokerPlayTime", -5, "B");
    call("endMatch", 0, Map{{"A", 3}, {"Z", listOf()}}, Value(), Value(), Value(), listOf("Z"));
    drain();
    EXPECT_EQ(allShowing<CardPoker>().size(), 5u);
    EXPECT_EQ(server.count("onEndMatch"), 1);
    leave();
}

} // namespace
} // namespace kelmora::poker
