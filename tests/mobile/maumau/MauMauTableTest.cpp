/*
 * Checks the layout and ranking rules of Mau Mau on their own, then runs whole scenes on a table
 * fed with server calls. The fixture keeps its own copy of the seats' hands, because dealing,
 * discarding and buying send the full hand along with the cards that move. Scenes usually seat the
 * players, deal, give a turn and tap, then compare the requests sent and the cards shown. Many
 * checks depend on how much time has passed, since end screens, fades and zooms run on timers.
 */
#include "mobile/game/SeatLetters.h"
#include "mobile/maumau/MauMauGameScreen.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedKits.h"

namespace kelmora::maumau {
namespace {

TEST(MauMauRules, FansBendAtTheMiddleAndTheRowKeepsItsSpan) {
    // Poses run from first to middle and from middle to last, so a single card takes the middle
    // and the second of two stands halfway along the second half, at (45, 15).
    const Pose first{{0, 0}, 150};
    const Pose middle{{30, 30}, 180};
    const Pose last{{60, 0}, -150};
    const auto at = [&](std::size_t index, std::size_t size) { return fanPose(first, middle, last, index, size); };
    EXPECT_EQ(at(0, 1).position, middle.position);
    EXPECT_EQ(at(1, 2).position, (Point{45, 15}));
    EXPECT_NEAR(at(1, 4).position.x, 20, 1e-9);
    // Card 2 of 4 is a third of the way from 180 to -150. Turning the short way treats -150 as 210
    // and gives 190; plain interpolation would give 70.
    EXPECT_NEAR(at(2, 4).rotation, 190, 1e-9);
    EXPECT_EQ(at(3, 4).position, last.position);
    // Up to 11 cards the gap can be 77, a span of 10 * 77 = 770; the twelfth card keeps that span
    // with 11 * 70.
    EXPECT_EQ(getHandSpace(11), 77);
    EXPECT_EQ(getHandSpace(12), 70);
    // The count alone does not settle the letters: for the same six, P6 leaves out C and G while
    // P4 keeps all eight.
    EXPECT_EQ(seatLettersInUse(6, "P6"), "ABDEFH");
    EXPECT_EQ(seatLettersInUse(6, "P4"), "ABCDEFGH");
}

TEST(MauMauRules, FewestPointsComeFirstAndOfEqualsTheLaterSeat) {
    std::string order;
    // D leads with 0, C precedes A because they tie at 3 and C sits later, and the entry with -1
    // is dropped.
    for (const Standing& standing : getOrderedPlayers({{"A", 3}, {"B", 7}, {"C", 3}, {"D", 0}, {"nobody", -1}}))
        order += standing.seat;
    EXPECT_EQ(order, "DCAB");
}

// The hands in held must follow the calls made to the table; a test that moves cards by a direct
// call has to update them itself.
class MauMauTable : public test::TableTest {
protected:
    void open(const std::string& seats, const std::string& room = "GALERA") {
        openOnline<MauMauGameScreen>("MAUMAU", room, listOf(seats.size()));
        const char* nicks[] = {"ana", "bia", "caio", "duda", "Eduardo_1987", "fabi", "gil", "helo"};
        // Seats must be letters from A to H, as the letter indexes nicks. Odd character codes take
        // "a" and even ones "b", so A holds c07aA0 and B holds c07bB0; the seat letter keeps ids
        // distinct.
        for (const char letter : seats) {
            const std::string seat(1, letter);
            call("enterPlayer", seat, nicks[letter - 'A'], "av01");
            for (const char* face : {"c07", "p12", "o11", "e05", "c10"})
                held[seat].push_back(face + std::string(letter % 2 ? "a" : "b") + seat + "0");
        }
        drain();
    }
    // With refresh set, no card flies from the deck to the discard pile, so the test must create
    // the top discard itself if it needs one.
    void deal(bool refresh = false) {
        call("createDeck", 104);
        call("beginDistribution");
        for (const auto& [seat, hand] : held)
            for (const std::string& id : hand)
                call("distributeMauMau", seat, id, 0, hand, "a", refresh);
        if (!refresh)
            call("moveCardFromDeckToDiscard", "c03a99", "b");
        drain();
        wait(1s);
    }
    void turn(const std::string& seat) {
        call("setCurrentPlayer", seat);
        call("showMauMauPlayTime", 20000, seat);
        drain();
    }
    void play(const std::string& seat, const std::string& id, int direction = 1) {
        // Erased first, because the call carries the hand that is left after the discard.
        std::erase(held[seat], id);
        call("discardCard", seat, id, held[seat], direction, 2);
    }
    void buy(const std::string& seat, const CardIds& ids) {
        // Added first, because the call carries the new cards and also the complete hand that
        // includes them.
        held[seat].insert(held[seat].end(), ids.begin(), ids.end());
        call("boughtFromDrawDeck", seat, ids, held[seat], "a");
    }
    void select(const std::string& id) {
        tap(id);
        wait(0.2s);
    }
    static MauMauGameScreen& game() { return dynamic_cast<MauMauGameScreen&>(table()); }
    // The result is dereferenced, so the id must belong to a card that hands knows; cards on the
    // piles can be looked up too.
    static Card& card(const std::string& id) { return *game().hands.getCard(id); }

    std::map<std::string, CardIds> held;
};

TEST_F(MauMauTable, AMatchRunsFromTheDealToTheNextWait) {
    open("ABCDEFGH");
    call("hideHand", "D");
    shot("maumau-waiting");
    call("enterPlayer", "D", "duda", "av01");
    deal();
    EXPECT_EQ(server.count("onReadyToPlay"), 1);
    EXPECT_EQ(server.last("sortbyNumber"), listOf("A"));
    EXPECT_EQ(server.last("animationEnd"), listOf("c03a99"));
    // The reversed order puts c07 last, just right of p12, so their distance is one full gap of
    // 77.
    std::ranges::reverse(held["A"]);
    call("handSorted", "A", held["A"]);
    turn("H");
    EXPECT_EQ(card("c07aA0").x() - card("p12aA0").x(), 77);
    EXPECT_TRUE(card("c07bB0").fliped());

    // Choosing c07 must lower e05 again, so the two differ by the 20 of the lift. The choice also
    // outlasts the change of turn: the discard refused during H's turn later sends c07 without a
    // new tap.
    select("e05aA0");
    select("c07aA0");
    EXPECT_EQ(card("e05aA0").y() - card("c07aA0").y(), 20);
    tap("discard");
    EXPECT_EQ(server.count("onPlayMobile"), 0);
    call("setPassButtonVisible", true);
    call("setMauMauButtonVisible", "A", true);
    turn("A");
    wait(5s);
    shot("maumau-turn");
    tap("discard");
    EXPECT_EQ(server.last("onPlayMobile"), listOf("normal", "c07aA0"));
    play("A", "c07aA0");
    drain();
    EXPECT_EQ(server.last("animationEnd"), listOf("c07aA0"));
    play("B", "p12bB0");
    call("showMaumau", "B");
    wait(3.6s);
    EXPECT_EQ(table().obj("sentido").currentLabel(), "antihorario");
    shot("maumau-call");

    call("endMatch", Map{{"A", 12}, {"B", 0}, {"C", 31}, {"D", 8}, {"E", 45}, {"F", 20}, {"G", 9}, {"H", 60}});
    drain();
    EXPECT_EQ(showing<TextField>("first/player").text(), "bia");
    shot("maumau-end");
    // The end screen closes by itself between 8 and 10 seconds after the drain, and both reports
    // must go out once, not early.
    wait(8s);
    EXPECT_EQ(server.count("onEndMatch"), 0);
    wait(2s);
    EXPECT_EQ(server.count("onEndMatch"), 1);
    EXPECT_EQ(server.count("onEndGame"), 1);
    EXPECT_TRUE(allShowing<Card>().empty());
    EXPECT_FALSE(findShowing("pass_button"));
    leave();
}

TEST_F(MauMauTable, TheZoomOutSoundsAtItsEndAndStartsNoMusicInTheNextMatch) {
    open("ACEG");
    const double waitingWidth = table().obj("table").width();
    auto& speaker = test::scripted<test::ScriptedSpeaker>();
    // The first pass returns to waiting, where the music starts; in the second a new distribution
    // begins straight after the tap, so the music must stay silent.
    for (const bool dealsAtOnce : {false, true}) {
        deal();
        call("endMatch", Map{{"A", 0}, {"C", 7}});
        drain();
        tap("jogarButton");
        if (dealsAtOnce)
            call("beginDistribution");
        // Cleared after the tap and the possible new distribution, so that the counts below cover
        // just the zoom. It is silent at 0.75 seconds, at full width by 0.8, and heard by 1.0.
        speaker.played.clear();
        wait(0.75s);
        EXPECT_TRUE(speaker.played.empty());
        wait(0.05s);
        EXPECT_NEAR(table().obj("table").width(), waitingWidth, 0.01);
        wait(0.2s);
        EXPECT_EQ(std::ranges::count(speaker.names(), "ZoomOutSound"), 1);
        EXPECT_EQ(std::ranges::count(speaker.names(), "StartGameMusic"), dealsAtOnce ? 0 : 1);
    }
}

TEST_F(MauMauTable, AMatchDealtUnderTheEndScreenIsKept) {
    open("ACEG");
    deal();
    const std::size_t dealt = allShowing<Card>().size();
    int ended = 0;
    // The new match arrives at once or 5 seconds into the end screen. The 15 seconds that follow
    // outlast the screen's own timer, which must report the old match without clearing the new
    // cards, buttons or turn.
    for (const Seconds pause : {0s, 5s}) {
        call("endMatch", Map{{"A", 0}, {"C", 7}});
        wait(pause);
        deal();
        turn("A");
        wait(15s);
        EXPECT_FALSE(findShowing("jogarButton"));
        EXPECT_EQ(server.count("onEndGame"), ++ended);
        EXPECT_EQ(allShowing<Card>().size(), dealt);
        EXPECT_TRUE(findShowing("pass_button"));
        EXPECT_TRUE(table().gameBegan && table().myTurn);
    }
}

TEST_F(MauMauTable, TheButtonsSendOnlyWhenTheyMay) {
    open("ACEG");
    deal();
    // The hand is not sorted and no turn has been given, so none of these taps may send a request.
    for (const char* name : {"pass_button", "maumau_button", "acusate_button", "sort_button"})
        tap(name);
    EXPECT_EQ(server.count("onPlayMobile") + server.count("sortBySuit"), 0);

    call("handSorted", "A", held["A"]);
    call("setPassButtonVisible", true);
    call("setDedurateButtonVisible", true);
    call("setMauMauButtonVisible", "A", true);
    call("setMauMauButtonVisible", "C", false);
    turn("C");
    // During C's turn a pass is held back, but a call and an accusation go out, the accusation
    // once despite two taps.
    for (const char* name : {"pass_button", "maumau_button", "acusate_button", "acusate_button"})
        tap(name);
    turn("A");
    // On the user's turn pass and buy are sent. Two sort taps give one request by suit; the single
    // sort by number is the one the deal had already asked for.
    for (const char* name : {"pass_button", "drawPile", "sort_button", "sort_button"})
        tap(name);
    EXPECT_EQ(server.calls("onPlayMobile"),
              (std::vector{listOf("maumau"), listOf("dedurate", "C"), listOf("pass", nullptr), listOf("buy")}));
    EXPECT_EQ(server.count("sortBySuit"), 1);
    EXPECT_EQ(server.count("sortbyNumber"), 1);

    EXPECT_EQ(table().obj("sort_button.caption.order").currentLabel(), "suit");
    turn("A");
    EXPECT_EQ(table().obj("sort_button.caption.order").currentLabel(), "number") << "a turn puts the face back";
}

TEST_F(MauMauTable, SevensAddUpAndTheBallCountsTheCardsDown) {
    open("ACEG");
    deal();
    // Two sevens at 2 cards each make the +4. Halfway through the purchase the ball reads +2, and
    // it goes away once the debt is paid.
    play("E", "c07aE0");
    play("G", "c07aG0");
    call("showAnimation7", "G", 2);
    call("mustPayPunishment", "A");
    turn("A");
    call("showPunishmentMessage", "A");
    wait(1s);
    EXPECT_EQ(showing<TextField>("bola_a/numero").text(), "+4");
    EXPECT_TRUE(showsText(tr("maumauPunishment")));
    shot("maumau-punishment");
    buy("A", {"e01b01", "o09b02", "p13a03", "o02a04"});
    wait(0.3s);
    EXPECT_EQ(table().obj("bola_a").text("numero").text(), "+2");
    drain();
    EXPECT_FALSE(findShowing("bola_a"));
    EXPECT_TRUE(card("o09b02").highlight());

    call("showAcusate", "A", "C", "");
    call("mustPayPunishment", "A");
    wait(2.5s);
    shot("maumau-accusation");
    drain();
    EXPECT_EQ(table().obj("bola_a").text("numero").text(), "+5");
    // Five cards pay the accusation and bring the hand to 5 + 4 + 5 = 14, enough to show a crowded
    // row.
    buy("A", {"e02b05", "o03b06", "p04a07", "o06a08", "c08a09"});
    drain();
    shot("maumau-full-hand");
}

TEST_F(MauMauTable, AJackAsksForASuitUnlessTheServerHasChosen) {
    open("ACEG");
    deal();
    turn("A");
    play("A", "o11aA0");
    call("chooseSuit");
    // Waits for the button rather than a fixed time, as the chooser may open late; 0.2 seconds
    // later it is still opening and a tap must not count.
    waitUntil([this] { return findShowing("buttonCopas") != nullptr; }, 5s);
    wait(0.2s);
    tapAt(showing("buttonCopas").stageBounds().center());
    EXPECT_EQ(server.count("suitChosenMobile"), 0) << "the chooser is still opening";
    drain();
    shot("maumau-suit");
    tap("buttonPaus");
    EXPECT_EQ(server.last("suitChosenMobile"), listOf("P1", "p"));
    call("showChosenSuit", "p");
    drain();
    wait(1s);
    EXPECT_EQ(showing("chosenSuit/naipe").currentLabel(), "p");
    shot("maumau-chosen-suit");

    play("A", "e05aA0");
    // The chosen suit follows before the chooser has had time to open, so the chooser must not be
    // left on screen.
    call("chooseSuit");
    call("showChosenSuit", "e");
    drain();
    EXPECT_FALSE(findShowing("animacaoJ_A"));
}

TEST_F(MauMauTable, AReshuffledPileCanBeBoughtFrom) {
    open("ACEG");
    deal();
    play("C", "e05aC0");
    play("E", "c10aE0");
    call("resetDeckSize", 0);
    call("updateTopCard", "a");
    // The pile is the opening discard and C's card. E's c10 is the top one, so it is set aside
    // while the others turn and go to the deck, then put back.
    const CardIds pile{"c03a99", "e05aC0"};
    call("onMoveLastCardToTemp", "c10aE0");
    call("onFaceDownDiscardPile", pile);
    call("onDiscardToDeck", pile);
    call("moveLastCardToDiscardPile", "c10aE0");
    drain();
    tap("drawPile");
    EXPECT_EQ(server.last("onPlayMobile"), listOf("buy"));
    // The id still names C although A now holds the card: an id follows the card, not its holder.
    // It must lie face up again after its time in the deck.
    buy("A", {"e05aC0"});
    play("G", "c10aG0");
    drain();
    EXPECT_TRUE(card("e05aC0").showing());
    EXPECT_FALSE(card("e05aC0").fliped());
    EXPECT_FALSE(card("c03a99").showing());
}

TEST_F(MauMauTable, ARefreshLaysOutShortHandsAndFadesIn) {
    open("ACEG", "TORNEIO");
    // Two cards show that a short hand keeps the normal gap of 77 and is not stretched to the full
    // span.
    held["A"].resize(2);
    deal(true);
    call("createCardOnDiscard", "c03a99");
    call("setCurrentPlayer", "A");
    call("showButtons");
    call("refreshOrientation", -1);
    wait(1s);
    EXPECT_EQ(card("c07aA0").alpha(), 0);
    wait(9s);
    EXPECT_EQ(card("p12aA0").x() - card("c07aA0").x(), 77);
    EXPECT_EQ(card("c03a99").alpha(), 1);
    EXPECT_EQ(server.last("animationEnd"), listOf("c03a99"));
    tap("maumau_button");
    EXPECT_EQ(server.last("onPlayMobile"), listOf("maumau"));

    // A weak reference does not keep the screen alive, so expectFreed can tell whether the closed
    // table was released.
    const std::weak_ptr<GameScreen> closing = ref(table());
    call("endMatch", Map{{"A", 0}, {"C", 0}, {"E", 0}});
    drain();
    EXPECT_TRUE(showsText(tr("drawed")));
    EXPECT_FALSE(findShowing("jogarButton"));
    shot("maumau-draw");
    wait(10s);
    expectFreed(closing);
}

TEST_F(MauMauTable, RestoredCardsHaveLeftThePileBefore) {
    open("ACEG");
    // The deck counts 2 cards although five are restored to A. Restored cards must not be
    // subtracted again, so one purchase leaves a pile that can be tapped and the second empties
    // it.
    call("createDeck", 2);
    call("beginDistribution");
    for (const std::string& id : held["A"])
        call("distributeMauMau", "A", id, 0, held["A"], "a", true);
    wait(10s);
    buy("A", {"e01b01"});
    drain();
    tap("drawPile");
    EXPECT_EQ(server.last("onPlayMobile"), listOf("buy"));
    buy("A", {"o09b02"});
    drain();
    EXPECT_FALSE(touchPoint(table().obj("cardsLayer.drawPile")));
}

TEST_F(MauMauTable, RestoredButtonsFadeInWithTheCards) {
    openOnline<MauMauGameScreen>("MAUMAU", "GALERA", listOf(4));
    call("createDeck", 104);
    call("beginDistribution");
    call("distributeMauMau", "A", "c07aA0", 0, CardIds{"c07aA0"}, "a", true);
    call("setCurrentPlayer", "A");
    call("showButtons");
    // This moment falls within the fade, where buttons and cards must have nearly the same alpha;
    // 0.6 seconds later a button must already respond.
    wait(8.5s);
    for (const char* name : {"pass_button", "maumau_button", "acusate_button", "sort_button"})
        EXPECT_NEAR(table().obj(name).alpha(), card("c07aA0").alpha(), 0.1) << name;
    wait(0.6s);
    tap("pass_button");
    EXPECT_EQ(server.last("onPlayMobile"), listOf("pass", nullptr));
}

TEST_F(MauMauTable, ASharePausesTheEndScreenAndACancelledOneLeavesItWaiting) {
    auto& social = test::scripted<test::ScriptedSocialKit>();
    social.loggedIn = true;
    open("ACEG");
    deal();
    call("endMatch", Map{{"A", 0}, {"C", 7}, {"E", 3}, {"G", 12}});
    drain();
    tap("shareButton");
    // Twenty seconds is twice what an untouched end screen lasts, yet the countdown still shows 7
    // a second after the response, so it stood still during the share.
    wait(20s);
    social.noticed.emit({.kind = SocialKit::Notice::Kind::RequestResponse,
                         .path = "me/photos",
                         .response = "{}",
                         .error = "",
                         .records = std::vector<SocialProfile>()});
    wait(1s);
    EXPECT_TRUE(showsText(tr("victory_shared")));
    EXPECT_TRUE(showsText(tr("maumauSeconds", 7)));
    tap("box/ok");

    // Going back from the second share does not restart the countdown, so the match ends only when
    // the button is tapped.
    tap("shareButton");
    pressBack();
    wait(20s);
    EXPECT_EQ(server.count("onEndMatch"), 0);
    tap("jogarButton");
    EXPECT_EQ(server.count("onEndGame"), 1);
}

} // namespace
} // namespace kelmora::maumau
