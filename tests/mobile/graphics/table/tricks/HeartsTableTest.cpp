/*
 * Drives a hearts table through server calls and card gestures, from the deal through passing and
 * tricks to the final score, and checks what is shown and sent back. Server calls feed a queue of
 * animations, so the tests drain it or wait before reading positions, and some leave it busy on
 * purpose to see what the player may do meanwhile. A card goes to the server only if the turn, the
 * rules and the place of the drop allow it. Two tests at the start check the rules and the fan of
 * cards without a table.
 */
#include "TrickTest.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/hearts/HeartsRules.h"

namespace kelmora::test {
namespace {

using namespace tricks;

class HeartsTable : public TrickTest {
protected:
    void deal() {
        call("beginDistribution");
        call("createDeck", 52);
        // South's cards are dealt in reverse so that the sort after them has work to do. The hands
        // go round as south, west, north, east.
        call("distributeHearts", Ids(south.rbegin(), south.rend()), west, north, east);
        call("handSorted", "SOUTH", south);
        drain();
    }
    void openAndDeal() {
        open("HEARTS");
        deal();
    }
};

TEST(HeartsRules, RefuseWhatTheServerWould) {
    struct Case {
        const char* hand;
        const char* card;
        char led;
        bool firstTrick;
        bool broken;
        Refusal expected;
    };
    // A ban holds only while the hand has a legal card instead. On the first trick c02 is refused
    // beside o03, but allowed beside c03 or e12, which are banned too. With no suit led the player
    // leads, and hearts must wait until they are broken.
    for (const Case& c : std::vector<Case>{
             {"e12 o03", "e12", 'p', true, false, "cantPlayQSpadesOnFirstTurn"},
             {"e12 o03", "e12", 'e', true, false, {}},
             {"c02 o03", "c02", 'p', true, false, "cantPlayHeartsOnFirstTurn"},
             {"c02 c03", "c02", 'p', true, false, {}},
             {"c02 e12", "c02", 'p', true, false, {}},
             {"c02 o03", "c02", NO_SUIT, false, false, "cantPlayHearts"},
             {"c02 o03", "c02", NO_SUIT, false, true, {}},
             {"c02 c03", "c02", NO_SUIT, false, false, {}},
             {"c02 o03", "c02", 'o', false, true, "firstsuit"},
             {"c02 o03", "c02", 'p', false, false, {}},
         })
        EXPECT_EQ(hearts::refusal(c.card, {ids(c.hand), c.led == NO_SUIT, c.led, c.firstTrick}, {false, c.broken}),
                  c.expected)
            << c.card << " of " << c.hand;
}

TEST(TrickFan, KeepsItsWidthUntilFewCardsAreLeft) {
    // Taken as even steps, 12 cards lie about 59 apart and 7 lie 85 apart. The gap grows as cards
    // go, but the 7 span only 510 where the 12 span about 650.
    EXPECT_EQ(Fan().offset(Seat::South, 3, 12).x, 178);
    EXPECT_EQ(Fan().offset(Seat::South, 2, 7).x, 170);
    EXPECT_EQ(Fan().offset(Seat::West, 1, 7).y, 94);
}

TEST_F(HeartsTable, PassesThreeCardsAndTakesTheNewHand) {
    openAndDeal();
    EXPECT_EQ(server.count("HeartsController.onScreenReady"), 1);
    EXPECT_EQ(hand(), south);
    call("handSorted", "SOUTH", south);
    call("needToPassCards");
    drain();
    EXPECT_EQ(server.count("onReadyToPlay"), 1);
    call("showHeartsPlayTime", 20000, "SOUTH", true);
    // While cards are being passed, several seats can be lit at once. The call for NORTH lacks the
    // flag and leaves its light off.
    call("showHeartsPlayTime", 20000, "WEST", true);
    call("showHeartsPlayTime", 20000, "NORTH");
    drain();
    EXPECT_TRUE(isLit("SOUTH") && isLit("WEST") && !isLit("NORTH"));

    tap(card("c01"));
    tap(card("e12"));
    tap("pass_cards");
    // Two cards are chosen so far, and the button sends nothing until there are three.
    EXPECT_EQ(server.count("passCards"), 0);
    tap(card("p13"));
    // A fourth choice is ignored, as the cards sent below show.
    tap(card("o03"));
    call("moveCardsToChangePile", ids("p03 p04 p05"), "WEST");
    call("moveCardsToChangePile", ids("p06 p07 p08"), "NORTH");
    drain();
    shot("hearts-pass");
    tap("pass_cards");
    // The order sent is not the order of the taps, which was c01, e12, p13.
    EXPECT_EQ(server.last("passCards"), listOf("p13", "e12", "c01"));

    call("moveCardsToChangePile", ids("p13 e12 c01"), "SOUTH");
    const Ids mine = ids("p02 p03 p04 p05 p09 o03 o10 o12 e04 e01 c05 c10 c11");
    // South gives p13, e12 and c01 to WEST and gets p03, p04 and p05 from it, so the faces of
    // these cards must turn as well.
    call("updateHandAfterPass", mine, ids("p13 e12 c01 o02 o04 o05 e02 e03 e05 c02 c03 c04 c06"), north, east);
    drain();
    EXPECT_EQ(server.count("onMustSetFirstPlayer"), 1);
    EXPECT_EQ(hand(), mine);
    EXPECT_FALSE(card("p03").face().fliped());
    EXPECT_TRUE(card("e12").face().fliped());
    turn("SOUTH");
    expectPlay("p03", "youHaveToPlay2Clubs");
    expectPlay("p02");
    leave();
}

TEST_F(HeartsTable, CardsPassedBeforeAReconnectionComeIntoTheNewHands) {
    open("HEARTS");
    call("beginRefresh");
    // South and West come back with ten cards each. The six being passed are in no hand until the
    // update below brings them in.
    call("refreshHand", "SOUTH", ids("p02 p09 o03 o10 o12 e04 e01 c05 c10 c11"));
    call("refreshHand", "WEST", ids("o02 o04 o05 e02 e03 e05 c02 c03 c04 c06"));
    call("refreshHand", "NORTH", north);
    call("refreshHand", "EAST", east);
    call("endRefresh");
    wait(12s);
    const Ids mine = ids("p02 p03 p04 p05 p09 o03 o10 o12 e04 e01 c05 c10 c11");
    call("updateHandAfterPass", mine, ids("p13 e12 c01 o02 o04 o05 e02 e03 e05 c02 c03 c04 c06"), north, east);
    drain();
    shot("hearts-pass-restored");
    EXPECT_EQ(hand(), mine);
    // All 52 cards must be shown, each once: the passed ones may be neither lost nor doubled.
    EXPECT_EQ(allShowing<TrickCard>().size(), 52U);
    EXPECT_EQ(card("p04").alpha(), 1);
    EXPECT_FALSE(card("p04").face().fliped());
    EXPECT_TRUE(card("e12").face().fliped());
    turn("SOUTH");
    expectPlay("p03", "youHaveToPlay2Clubs");
}

TEST_F(HeartsTable, PlaysByDraggingOnlyWhatIsAllowed) {
    openAndDeal();
    turn("WEST");
    // Choosing a card and tapping the felt in WEST's turn must play nothing, which the count of
    // zero further down also covers.
    tap(card("p02"));
    tapFelt();
    turn("SOUTH");
    const Point slot = card("o03").position();
    drag(card("o03"), Point{560, 300});
    wait(0.6s);
    EXPECT_TRUE(showsText(tr("youHaveToPlay2Clubs")));
    // A refused card returns exactly to its slot.
    EXPECT_EQ(card("o03").position(), slot);
    // Dropped short of the play area, even a legal card stays in the hand.
    drag(card("p02"), Point{700, 600});
    wait(0.3s);
    EXPECT_EQ(server.count("onPlay"), 0);

    drag(card("p02"), Point{560, 300});
    // The tap after the drop must not send the card a second time.
    tapFelt();
    EXPECT_EQ(server.calls("onPlay"), std::vector<Value::List>{listOf("p02")});
    // The table shows that it is waiting from the moment the card is sent until the server plays
    // it.
    EXPECT_TRUE(table().isLoadingIconVisible());
    play("SOUTH p02 WEST p03 NORTH p06 EAST p01");
    EXPECT_FALSE(table().isLoadingIconVisible());
    call("endTurn", "EAST");
    play("EAST o09");
    EXPECT_EQ(game().cards.captured(Seat::East).size(), 4U);
    turn("SOUTH");
    // EAST led o09 and South still holds that suit, so a heart may not be played.
    expectPlay("c05", "firstsuit");
    wait(6s);
    shot("hearts-turn");

    play("SOUTH o10 WEST o02 NORTH o06");
    call("endTurn", "SOUTH");
    turn("SOUTH");
    expectPlay("c10", "cantPlayHearts");
    // The flag tells the table that hearts are broken, so leading one is allowed from here on.
    call("refreshFirstHand", "SOUTH", true);
    expectPlay("c11");
}

TEST_F(HeartsTable, ACardWhoseDragWasCancelledIsNotPlayedByTheNextClick) {
    openAndDeal();
    turn("SOUTH");
    const Point slot = card("p02").position();
    stage.pointers().press(*touchPoint(card("p02")));
    // The pointer is over the play area when the drag is cancelled, so a card still held as chosen
    // would be played by the tap that follows.
    stage.pointers().move(table().obj("playArea").stageBounds().center());
    wait(0.1s);
    stage.pointers().cancel();
    wait(0.5s);
    EXPECT_EQ(card("p02").position(), slot);
    tapFelt();
    EXPECT_EQ(server.count("onPlay"), 0);
    expectPlay("p02");
}

TEST_F(HeartsTable, ATurnThatTheServerHasPlayedIsNobodys) {
    openAndDeal();
    call("setCurrentPlayer", "SOUTH");
    // The server plays for South right after giving it the turn. The turn is used up at once, even
    // while the animations still run.
    call("playPiece", "SOUTH", "p02");
    wait(1s);
    const Point slot = card("p09").position();
    drag(card("p09"), Point{560, 300});
    EXPECT_EQ(server.count("onPlay"), 0);
    drain();
    EXPECT_EQ(card("p09").position(), slot);
    play("WEST p03 NORTH p06 EAST p01");
    call("endTurn", "EAST");
    turn("SOUTH");
    expectPlay("p13");
}

TEST_F(HeartsTable, TheClockCountsItsWaitInTheQueue) {
    openAndDeal();
    // Holds up the queue, so the clock's own step starts five seconds after its call.
    table().appendStep(5s, [] {});
    call("showHeartsPlayTime", 20000, "WEST");
    const Clip& ring = table().obj("current_player_west");
    wait(19s);
    // The ring fills 20 seconds after the call, not after the step began, so only 15 seconds are
    // left when it starts to move.
    EXPECT_LT(ring.currentFrame(), ring.totalFrames());
    wait(1.1s);
    EXPECT_EQ(ring.currentFrame(), ring.totalFrames());
    // A time of -1 stops the clock and puts the ring back to its first frame.
    call("showHeartsPlayTime", -1, "WEST");
    wait(10s);
    EXPECT_EQ(ring.currentFrame(), 1);
}

TEST_F(HeartsTable, EndsAHandAndThenTheGame) {
    openAndDeal();
    turn("SOUTH");
    call("updatePoints", listOf(40, 102, 55, 61));
    call("endMatch", Map{{"SOUTH", 3}, {"WEST", 17}, {"NORTH", 0}, {"EAST", 6}});
    wait(2.9s);
    shot("hearts-score");
    EXPECT_EQ(showing("HeartsMatchScreen").text("westTotal").text(), "102");
    EXPECT_EQ(showing("HeartsMatchScreen").text("westCurrent").text(), "17");
    EXPECT_TRUE(allShowing<TrickCard>().empty());
    wait(3s);
    // The server is told about 6 seconds after the call, when the score panel has had its time:
    // nothing at 5.9 seconds, one call at 6.1.
    EXPECT_EQ(server.count("onEndMatch"), 0);
    wait(0.2s);
    EXPECT_EQ(server.count("onEndMatch"), 1);

    deal();
    tap(card("p02"));
    tapFelt();
    EXPECT_EQ(server.count("onPlay"), 0) << "the turn of the hand before is over";

    call("endGameHearts", Value(), listOf(40, 102, 55, 61));
    wait(2s);
    shot("hearts-final");
    EXPECT_EQ(table().finalScreen->result().team1points, 40);
    // Set against South's 40 is the lowest of 102, 55 and 61.
    EXPECT_EQ(table().finalScreen->result().team2points, 55);
    passFinalScreen();
    wait(2s);
    EXPECT_EQ(server.count("onEndGame"), 1);
    EXPECT_TRUE(allShowing<TrickCard>().empty());
    shot("hearts-waiting");
    leave();
}

TEST_F(HeartsTable, ACardSnapsBackAfterWhatIsQueuedAndNoneIsDraggedMeanwhile) {
    openAndDeal();
    turn("SOUTH");
    const Point slot = card("o03").position();
    // Keeps the queue busy for three seconds, so the returning card has to wait its turn.
    table().animTimeline.append(tween(3s));
    drag(card("o03"), Point{1000, 620});
    wait(0.5s);
    EXPECT_NE(card("o03").position(), slot);
    // While o03 is still out of its slot no other card can be dragged, even the legal p02.
    drag(card("p02"), Point{560, 300});
    EXPECT_EQ(server.count("onPlay"), 0);

    wait(3s);
    EXPECT_EQ(card("o03").position(), slot);
    drag(card("p02"), Point{560, 300});
    EXPECT_EQ(server.count("onPlay"), 1);
}

TEST_F(HeartsTable, ACardThatSnapsBackAfterASecondSortCoversNoOther) {
    openAndDeal();
    const Ids shown(south.rbegin(), south.rend());
    // The second sort turns the hand round, so both the slots and the drawing order have to follow
    // the new list.
    call("handSorted", "SOUTH", shown);
    turn("SOUTH");
    const Point place = card("o03").position();
    const DisplayObject& pip = card("o03").face().child("figure");
    EXPECT_FALSE(pip.visible());
    stage.pointers().press(touchPoint(card("o03")).value());
    stage.pointers().move({1000, 620});
    wait(0.1s);
    // The figure is hidden while the card lies in the fan and appears once it is lifted.
    EXPECT_TRUE(pip.visible());
    stage.pointers().release({1000, 620});
    wait(0.5s);
    EXPECT_FALSE(pip.visible());
    EXPECT_EQ(card("o03").position(), place);
    // Drawing order must match hand order, so a card that was lifted goes back between its
    // neighbours and not on top of them.
    EXPECT_TRUE(std::ranges::is_sorted(
        shown, {}, [](const std::string& id) { return game().cards.layer().childIndex(card(id)); }));
}

TEST_F(HeartsTable, SurvivesCallsThatMakeNoSense) {
    open("HEARTS");
    call("endTurn", "WEST");
    call("playPiece", "WEST", "p03");
    // The hands come before any deck exists, so there are no cards to deal yet.
    call("distributeHearts", south, west, north, east);
    // The size must be bounded before cards are made from it. The 8 cards shown at the end prove
    // that it was not taken as given.
    call("createDeck", 2'000'000'000);
    call("handSorted", "SOUTH", south);
    call("moveCardsToChangePile", south, "EAST");
    call("refreshFirstHand", "", true);
    drain();
    EXPECT_EQ(allShowing<TrickCard>().size(), 8U);
    EXPECT_EQ(server.count("onReadyToPlay"), 0);
    leave();
}

} // namespace
} // namespace kelmora::test
