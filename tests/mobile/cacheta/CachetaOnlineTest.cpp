/*
 * Drives the online Cacheta and PifPaf table with the calls a server would send, and checks the
 * hand, the piles and the messages that go back. A test usually opens a game, deals, lets the
 * animations rest and then sets with server.reply what the next play is answered. Calls from the
 * server can wait in the table's animation queue while touches arrive at once, and many tests aim
 * at the moments between the two. Two plain tests at the start need no table: they check the
 * jokers and how a shared card is assigned to a meld.
 */
#include "CachetaFixture.h"

namespace kelmora::cacheta {
namespace {

// Three melds: the sevens, o08 to o10 and e11 to e13. They are listed out of order so that the
// tests can see the hand being arranged.
const rummy::Ids MINE{"e13a13", "c07a07", "o07a07", "p07a07", "o08a08", "o09a09", "o10a10", "e11a11", "e12a12"};
const rummy::Ids THEIRS{"c01a01", "c02a02", "c03a03", "p04a04", "p05a05", "p06a06", "e02a02", "o02a02", "p02a02"};

class CachetaOnline : public CachetaFixture {
protected:
    void open(const std::string& game) {
        openOnline<CachetaGameScreen>(game);
        seatPlayers();
    }

    // Sends the two calls that make up a deal. The player whose turn it is comes as current, and
    // refresh marks a deal that restores a running game. WEST has 0 in the last map, which the
    // refresh test relies on.
    void deal(const std::string& current, const Ids& mine = MINE, bool refresh = false, bool onGood = false) {
        call("beginDistributionCacheta", table().directions, Map(), refresh);
        call("distributeCardsCacheta", 60, Ids{"c05b05"}, Map{{"SOUTH", mine}, {"NORTH", THEIRS}}, "SOUTH", "c13b13",
             "e04b04", refresh, current, Map{{"SOUTH", 10}, {"NORTH", 2}, {"WEST", 0}, {"EAST", 1}}, onGood);
    }
};

TEST(CachetaJokers, FollowTheViraInItsColour) {
    // The jokers are one face above the given card, in both suits of its colour and both copies;
    // after 13 comes the ace.
    EXPECT_EQ(jokersOf("c13a13", false), (rummy::Ids{"o01a01", "o01b01", "c01a01", "c01b01"}));
    // With true, the last two digits rank the ace highest: a 13 ends in 12, a 10 in 09 and an ace
    // in 13.
    EXPECT_EQ(jokersOf("c13a12", true).front(), "o01a13");
    EXPECT_EQ(jokersOf("p09b08", true), (rummy::Ids{"e10a09", "e10b09", "p10a09", "p10b09"}));
}

TEST(RummyMelds, ASharedCardGoesToTheMeldThatNeedsIt) {
    const auto marked = [](const rummy::Ids& hand) {
        return rummy::separateMelds(hand, MeldsHandler::getMeldsInHandOrder(hand, {}), {},
                                    rummy::ShortMeld::TakesNextCard);
    };
    // The run needs o07 to reach three cards, so the other two sevens stay unmarked. With o04 in
    // front, the run has three without o07 and leaves it to the sevens.
    EXPECT_EQ(marked({"o05a04", "o06a05", "o07a06", "c07a06", "p07a06"}),
              (rummy::Melds{{"o05a04", "o06a05", "o07a06"}}));
    EXPECT_EQ(marked({"o04a03", "o05a04", "o06a05", "o07a06", "c07a06", "p07a06"}),
              (rummy::Melds{{"o04a03", "o05a04", "o06a05"}, {"o07a06", "c07a06", "p07a06"}}));
}

TEST_F(CachetaOnline, SortsReordersAndMarksTheHand) {
    open("CACHETA");
    deal("NORTH");
    rest();
    EXPECT_EQ(server.count("PifPafController.onReadyToPlay"), 1);
    EXPECT_EQ(marks(), "111222333");
    carry(card("c07a07"), card("e13a13").position() + Point{30, 0});
    rest();
    // Without c07 the eight others move up and e13 is at index 7; the card goes in there and
    // pushes e13 to 8.
    EXPECT_EQ(hand().at(7), "c07a07") << "in front of the last card that it touches";
    EXPECT_FALSE(card("c07a07").selected);
    tap("sort_button");
    rest();
    EXPECT_EQ(hand(), (Ids{"c07a07", "e11a11", "e12a12", "e13a13", "o07a07", "o08a08", "o09a09", "o10a10", "p07a07"}));
    // Sorted by suit, o07 lengthens the run to four, and c07 and p07 are left without a meld.
    EXPECT_EQ(marks(), "-1112222-");
    expectTidyHand();

    const Ids sorted = hand();
    deal("NORTH", sorted);
    rest();
    tap(card("o07a07"));
    EXPECT_TRUE(card("o07a07").selected) << "a hand dealt in order is selectable too";
}

TEST_F(CachetaOnline, ARefusedOrLateDiscardGoesBack) {
    open("CACHETA");
    deal("SOUTH");
    rest();
    // The answer false refuses each play, so the card has to return to the hand.
    server.reply("onPlayMobile", false);
    tap(*cards().deckList.back());
    EXPECT_EQ(server.last("onPlayMobile"), listOf("BUYPILE_CLIKED", Ids()));
    call("boughtFromDrawDeck", "SOUTH", "e04b04", "e05b05");
    rest();
    EXPECT_TRUE(hand().front() == "e04b04" && card("e04b04").highlight3());

    dropOnPile(card("e04b04"));
    EXPECT_EQ(server.last("onPlayMobile"), listOf("DISCARDPILE_CLIKED", Ids{"e04b04"}));
    rest();
    expectTidyHand();

    // The turn passes to WEST while the card is still being carried. The drop must then send
    // nothing, so the count stays at the draw and the first discard.
    after(0.01s, table().own([] { table().setCurrentPlayer("WEST"); }));
    carry(card("e04b04"), table().obj("discard").position());
    rest();
    EXPECT_EQ(server.count("onPlayMobile"), 2);
    expectTidyHand();
}

TEST_F(CachetaOnline, ADoubleClickOnThePileTakesItsCardAndThrowsNoneAway) {
    open("CACHETA");
    deal("NORTH");
    call("discardCard", "NORTH", "p02a02", 2);
    call("setCurrentPlayer", "SOUTH");
    rest();
    server.reply("onPlayMobile", true);
    tap(card("e13a13"));
    // The point lies 6 inside the right edge of the top card, so besideIt is 6 outside it: a
    // second click that slips off the card is covered too.
    const Rect top = card("p02a02").stageBounds();
    const Point pile{top.right() - 6, top.center().y}, besideIt = pile + Point{12, 0};
    // This tween keeps the queue busy, so the take called below has to wait and the clicks after
    // 0.3 and 0.6 s come before it has been shown.
    table().animTimeline.append(tween(0.8s));
    tapAt(pile);
    call("boughtDiscardPile", "SOUTH", "p02a02");
    for (const Point again : {besideIt, pile}) {
        wait(0.3s);
        clickAt(again);
    }
    // The selected e13 is not sent along, because this click draws, and neither repeat sends
    // anything.
    EXPECT_EQ(server.calls("onPlayMobile"), std::vector<Value::List>{listOf("DISCARDPILE_CLIKED", Ids())});
    // A click well away from the pile is no repeat, so it goes out at once with the selected card.
    clickAt(pile + Point{150, 0});
    EXPECT_EQ(server.last("onPlayMobile"), listOf("BOARD_CLIKED", Ids{"e13a13"})) << "meant for the felt";
    rest();
    tapAt(pile);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("DISCARDPILE_CLIKED", Ids{"e13a13"}));
}

TEST_F(CachetaOnline, ADoubleClickOnThePileBeforeTheTurnShowsThrowsNoneAwayEither) {
    open("CACHETA");
    deal("EAST");
    rest();
    call("discardCard", "EAST", "p02a02", 2);
    rest();
    server.reply("onPlayMobile", true);
    tap(card("e13a13"));
    // The turn is held up behind this tween, so the player clicks the pile before the table shows
    // whose turn it is. The first click must still take the card, and the second must not throw
    // e13.
    table().animTimeline.append(tween(1s));
    call("setCurrentPlayer", "SOUTH");
    tap(card("p02a02"));
    call("boughtDiscardPile", "SOUTH", "p02a02");
    clickAt(card("p02a02").stageBounds().center());
    EXPECT_EQ(server.count("onPlayMobile"), 1);
}

TEST_F(CachetaOnline, ACardThatIsChosenRightAfterATakeCanBeThrownAtOnce) {
    open("CACHETA");
    deal("NORTH");
    call("discardCard", "NORTH", "p02a02", 2);
    call("setCurrentPlayer", "SOUTH");
    rest();
    server.reply("onPlayMobile", true);
    const Point pile = card("p02a02").stageBounds().center();
    tapAt(pile);
    wait(0.1s);
    call("boughtDiscardPile", "SOUTH", "p02a02");
    // Choosing a card after the take shows that the next click on the pile is meant as a discard,
    // even 0.15 s later. A card selected before the take gets no such treatment in the tests
    // above.
    tap(card("o07a07"));
    wait(0.15s);
    tapAt(pile);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("DISCARDPILE_CLIKED", Ids{"o07a07"}));
}

TEST_F(CachetaOnline, AClickThatMeetsTheTakenCardOnItsWayLetsNoFurtherOneThrowIt) {
    open("CACHETA");
    deal("NORTH");
    call("discardCard", "NORTH", "p02a02", 2);
    call("setCurrentPlayer", "SOUTH");
    rest();
    server.reply("onPlayMobile", true);
    const Point pile = card("p02a02").stageBounds().center();
    clickAt(pile);
    call("boughtDiscardPile", "SOUTH", "p02a02");
    wait(0.1s);
    // The offset click hits the card on its way to the hand and selects it. The next click on the
    // pile would then throw the card just taken, so it has to be ignored.
    clickAt(pile + Point{30, 30});
    ASSERT_TRUE(card("p02a02").selected);
    wait(0.1s);
    clickAt(pile);
    EXPECT_EQ(server.count("onPlayMobile"), 1);
}

TEST_F(CachetaOnline, ACardIsDiscardedWhereTheFingerIsOnThePileOrTheCardHasLeftTheHand) {
    open("PIFPAF");
    deal("SOUTH");
    call("boughtFromDrawDeck", "SOUTH", "e04b04", "e05b05");
    rest();
    // Refusing each discard brings the card back, so every case starts from the same ten cards.
    server.reply("onPlayMobile", false);
    const Rect area = table().obj("myPlayerArea").bounds(), pile = table().obj("discard").bounds();
    // The grips are points on the card itself, so the same finger position leaves the card lying
    // in different places.
    const Point middle{-40, 0}, index{-60, -80}, foot{-40, 70};
    struct Case {
        const char* what;
        Point grip, finger;
        /// In the hand, or none.
        int place;
    };
    // The finger decides while it is in the player's area: held by its foot, the card covers the
    // pile but is only sorted. Between hand and pile it is discarded.
    for (const Case& c : std::vector<Case>{
             {"a card that is sorted with a lift", middle, {600, 496}, 6},
             {"the same, held by its index", index, {600, 428}, 6},
             {"held by its foot, it covers the pile", foot, {pile.x + 5, area.y + 5}, 5},
             {"low on the pile", index, {pile.center().x, pile.bottom() - 10}, -1},
             {"high on the pile", foot, {pile.center().x, pile.y + 10}, -1},
             {"between the two", middle, {pile.center().x, pile.bottom() + 20}, -1},
         }) {
        SCOPED_TRACE(c.what);
        // Earlier plays are cleared, as each case compares the whole list of calls.
        server.forget();
        const bool discards = c.place < 0;
        EXPECT_EQ(glowsWhenDropped(card("o07a07"), c.grip, c.finger), discards);
        // The flag serves as the length of the list: one call for a discard, none for a sort.
        EXPECT_EQ(server.calls("onPlayMobile"),
                  std::vector<Value::List>(discards, listOf("DISCARDPILE_CLIKED", Ids{"o07a07"})));
        rest();
        EXPECT_TRUE(discards || hand().at(c.place) == "o07a07");
        expectTidyHand();
    }
}

TEST_F(CachetaOnline, ADiscardBeforeTheDrawIsToldToAwaitIt) {
    open("CACHETA");
    deal("SOUTH");
    rest();
    expectDiscardsToAwaitTheDraw("o07a07");
}

TEST_F(CachetaOnline, ACardDroppedNowhereGoesBackAfterWhatIsQueued) {
    open("CACHETA");
    deal("NORTH");
    rest();
    const Point slot = card("c07a07").position();
    // The card waits behind these 3 s. After 0.5 s it is still away from its slot, and after 3.5 s
    // it must be back.
    table().animTimeline.append(tween(3s));
    carry(card("c07a07"), slot - Point{0, 250});
    wait(0.5s);
    EXPECT_NE(card("c07a07").position(), slot);
    wait(3s);
    EXPECT_EQ(card("c07a07").position(), slot);
}

TEST_F(CachetaOnline, ACardWhoseDragWasCancelledIsNotThrownByTheNextClick) {
    open("CACHETA");
    deal("SOUTH");
    call("boughtFromDrawDeck", "SOUTH", "e04b04", "e05b05");
    rest();
    const Point felt = onStage({560, 300});
    // The press and the move start a drag that ends without a release. The card must not stay
    // selected, or the tap on the felt below would send it as a discard.
    stage.pointers().press(card("c07a07").localToGlobal({-60, -80}));
    stage.pointers().move(felt);
    stage.pointers().cancel();
    rest();
    expectTidyHand();
    tapAt(felt);
    EXPECT_EQ(server.last("onPlayMobile"), listOf("BOARD_CLIKED", Ids()));
}

TEST_F(CachetaOnline, DeclaresClaimsABlinkingDiscardAndGoesOut) {
    open("CACHETA");
    deal("SOUTH");
    rest();
    server.reply("onOnGoodClikedMobile", true);
    // The first click knocks and turns the label to "Bater"; the second must not count as going
    // out.
    doubleClick("cacheta_na_boa");
    EXPECT_EQ(server.count("onGoOutPlayMobile"), 0) << "the button knocks now, which nobody has read";
    call("showOnGoodBaloon", "SOUTH", "");
    call("setCurrentPlayer", "NORTH");
    call("discardCard", "NORTH", "p02a02", 2);
    // It is EAST's turn, so the claim is made out of turn and goes out as onGoOutJump instead of a
    // normal play.
    call("setCurrentPlayer", "EAST");
    call("showHighlightOnTrashCard", "p02a02");
    waitUntil([] { return card("p02a02").highlight(); }, 5s);
    EXPECT_TRUE(findShowing("na_boa_ballon_south"));
    EXPECT_EQ(buttonLabel(), "Bater");
    shot("cacheta-claim");

    server.reply("onGoOutJump", true);
    tap("cacheta_na_boa");
    EXPECT_EQ(server.count("onGoOutJump"), 1);
    tap(card("p02a02"));
    EXPECT_EQ(server.last("onPlayMobile"), listOf("DISCARDPILE_CLIKED", Ids()));
    call("stopHighlightOnTrashCard", "p02a02");
    rest();
    EXPECT_FALSE(card("p02a02").highlight());

    // The unknown id in the second meld is skipped and takes up no room.
    call("moveHandToBoard", "SOUTH", rummy::Melds{{"c07a07", "o07a07", "p07a07"}, {"nothing", "o08a08"}},
         Map{{"NORTH", 1}});
    call("endMatch", Value());
    // The end of the match is reported only after the melds have been on view: not yet after 7 s,
    // but by 10 s.
    wait(7s);
    EXPECT_EQ(server.count("onEndMatch"), 0);
    // The first meld takes three steps of 48 and the gap to the next is 20, so o08 starts 164
    // further right.
    EXPECT_EQ(card("o08a08").x() - card("c07a07").x(), 3 * 48 + 20);
    EXPECT_FALSE(card("c01a01").fliped());
    EXPECT_FALSE(card("p07a07").child("figure").visible()) << "the next meld lies across it";
    EXPECT_TRUE(card("o08a08").child("figure").visible());
    shot("cacheta-melds");
    wait(3s);
    EXPECT_EQ(server.count("onEndMatch"), 1);
}

TEST_F(CachetaOnline, WhoBurnsIsNoLongerOnGoodAndMayDeclareAgain) {
    open("CACHETA");
    deal("SOUTH");
    rest();
    server.reply("onOnGoodClikedMobile", true);
    server.reply("onGoOutJump", false);
    // The player burns once out of turn and once on turn. Only on turn does the button come back,
    // since declaring again needs the turn.
    for (const std::string turn : {"NORTH", "SOUTH"}) {
        call("setCurrentPlayer", "SOUTH");
        rest();
        tap("cacheta_na_boa");
        rest();
        // The message about waiting leaves the player on good; the one about burning ends it.
        call("setCurrentPlayer", turn);
        call("errorMessage", "watingPlayerOnGood");
        rest();
        EXPECT_TRUE(findShowing("cacheta_na_boa") && screen().isOnGood());

        call("errorMessage", "burned");
        wait(0.2s);
        EXPECT_TRUE(showsText(tr("burned")));
        EXPECT_FALSE(screen().isOnGood());
        EXPECT_EQ(findShowing("cacheta_na_boa") != nullptr, turn == "SOUTH");
        EXPECT_EQ(screen().isBuying(), turn == "SOUTH");
        EXPECT_EQ(buttonLabel(), "Na boa");
    }
}

TEST_F(CachetaOnline, AHiddenPageOfTheLessonKeepsNobodyOnGood) {
    open("CACHETA");
    deal("SOUTH");
    call("setShowTutorial", true);
    rest();
    server.reply("onOnGoodClikedMobile", true);
    tap("cacheta_na_boa");
    // Taps turn the pages up to a point, then a new turn is set so that the lesson can go on from
    // there.
    for (const int upTo : {6, 9}) {
        while (page() < upTo)
            tap("TutorialCacheta/bg");
        call("setCurrentPlayer", "SOUTH");
        rest();
    }
    call("discardCard", "SOUTH", MINE.front(), 2);
    call("setCurrentPlayer", "WEST");
    rest();
    EXPECT_EQ(page(), 10);
    // The turn is WEST's, yet the button stays because the player is on good.
    EXPECT_TRUE(findShowing("cacheta_na_boa"));

    // After burning, the button has to go with the turn even though the lesson has reached page
    // 10.
    call("errorMessage", "burned");
    call("setCurrentPlayer", "NORTH");
    rest();
    EXPECT_FALSE(findShowing("cacheta_na_boa"));
    call("setCurrentPlayer", "SOUTH");
    rest();
    EXPECT_EQ(buttonLabel(), "Na boa");
}

TEST_F(CachetaOnline, ARefreshDropsTheOldHandAndRestoresADrawnCard) {
    open("CACHETA");
    deal("NORTH");
    call("setCurrentPlayer", "NORTH");
    // This leaves NORTH with one card too many, so the check against THEIRS shows that the refresh
    // replaced the old hand and did not add to it.
    call("boughtFromDrawDeck", "NORTH", "e04b04", "e05b05");
    call("beginRefresh");
    Ids drawn = MINE;
    // Ten cards on turn mean that the draw has already been made, so the table must wait for a
    // discard.
    drawn.push_back("p12b12");
    deal("SOUTH", drawn, true, true);
    call("endRefresh");
    rest();
    EXPECT_EQ(hand().size(), 10u);
    EXPECT_EQ(hand("NORTH"), THEIRS);
    EXPECT_TRUE(table().isMyTurn() && !screen().isBuying() && screen().isOnGood());
    EXPECT_FALSE(findShowing("west_points"));
    expectTidyHand();
}

TEST_F(CachetaOnline, TheDealDoesNotTakeBackATurnThatHasPassed) {
    open("PIFPAF");
    deal("NORTH");
    // The turn changes before the deal has been played out, and the deal names NORTH. The later
    // call has to win.
    call("setCurrentPlayer", "SOUTH");
    rest();
    EXPECT_TRUE(table().isMyTurn());
    EXPECT_FALSE(findShowing("jokers_panel"));
}

TEST_F(CachetaOnline, SkipsWhatAShortHandOrAnEmptyPileLacksAndGoesOn) {
    open("PIFPAF");
    deal("NORTH", {"c07a07", "o07a07"});
    rest();
    EXPECT_EQ(hand(), (Ids{"c07a07", "o07a07"}));

    call("createDeck", 0, Ids{}, false);
    // The deck and the discard pile are empty now and the hand is gone, so none of these three
    // plays can find its card. The turn after them must still be carried out.
    call("boughtFromDrawDeck", "SOUTH", "e04b04", Value());
    call("boughtDiscardPile", "SOUTH", "c05b05");
    call("discardCard", "SOUTH", "c07a07", 1);
    call("setCurrentPlayer", "SOUTH");
    rest();
    EXPECT_TRUE(test::takeError("Cannot draw"));
    EXPECT_TRUE(hand().empty() && cards().discardList.empty());
    EXPECT_TRUE(table().isMyTurn());
}

TEST_F(CachetaOnline, TurnsTheDiscardsOverAndRefusesImpossiblePiles) {
    open("PIFPAF");
    call("createDeck", 0, Ids{"c01a01", "c02a02", "c03a03"}, false);
    call("moveTrashToDrawDeck", Ids{"c01a01", "c02a02", "unknown"});
    rest();
    // The pile is turned over, so the first card comes to lie last; the unknown id is skipped and
    // c03, which was not named, stays.
    EXPECT_EQ(rummy::idsOf(cards().deckList), (Ids{"c02a02", "c01a01"}));
    EXPECT_EQ(rummy::idsOf(cards().discardList), Ids{"c03a03"});
    // A refused size must leave the deck as it was, which the last check confirms.
    for (const double size : {-1.0, 1e9})
        EXPECT_THROW(screen().createDeck(size, {}), std::invalid_argument);
    EXPECT_EQ(cards().deckList.size(), 2u);
}

} // namespace
} // namespace kelmora::cacheta
