/*
 * Plays the Scala 40 table from both ends: call() stands in for the server's messages, taps and
 * drags for the user, and lastPlay() shows what the screen sent back. start() opens the table,
 * seats the players and deals, with the current player as its argument. A turn begins with a draw,
 * so tests that lay melds or discard let the server grant a card first or restore a hand that has
 * already drawn. The last test checks the tutorial pages of two games in each available language.
 */
#include "mobile/scala40/Scala40GameScreen.h"

#include "mobile/utils/ResourceBundle.h"
#include "support/app/RummyTest.h"
#include "support/platform/Sandbox.h"

#include <gmock/gmock.h>

namespace kelmora::scala40 {
namespace {

const std::string JOKER = "x00a00";
const Ids RUN{"o07a06", "o08a07", "o09a08"};
const Ids KINGS{"c13a12", "e13a12", "p13a12"};
// Holds RUN and KINGS, worth 24 + 30 = 54 points, and also c04b03 and c06a05, which fit THEIR_RUN
// as an addition and in place of its joker.
const Ids MINE{"c02a01", "e02b01", "p04a03", "c04b03", "e05a04", "c06a05", "o07a06",
               "o08a07", "o09a08", "p11a10", "c13a12", "e13a12", "p13a12"};
const Ids THEIR_RUN{"c05b04", JOKER, "c07b06"};

class Scala40Table : public test::RummyTest {
protected:
    // Gives one card per rank, such as p01b99 to p13b99. The ending 99 keeps these ids apart from
    // those in the named hands.
    static Ids filler(char suit, char deck) {
        Ids ids;
        for (int rank = 1; rank <= 13; ++rank)
            ids.push_back(suit + std::string(rank < 10 ? "0" : "") + std::to_string(rank) + deck + "99");
        return ids;
    }

    static std::string textOf(const std::string& field) { return table().obj<TextField>(field).text(); }
    // The list holds the action, the cards and the index of the meld, with -1 for a play that aims
    // at no meld.
    Value::List lastPlay() { return server.last("Scala40Controller.onPlayMobile"); }

    void deal(const std::string& current, const Ids& mine = MINE, bool refresh = false, bool buying = true) {
        Ids north = filler('p', 'b');
        std::ranges::copy(THEIR_RUN, north.begin());
        call("beginDistributionScala40", table().directions, Map(), refresh, 101);
        call("distributeCardsScala40", 108, Ids(),
             Map{{"SOUTH", mine}, {"NORTH", north}, {"WEST", filler('o', 'b')}, {"EAST", filler('e', 'b')}}, "SOUTH",
             "o03a02", refresh, current, buying);
    }

    // Leaves the table with the first card on the pile, no draw made yet and plays granted by the
    // server. The scores 12, 61 and 81 fall into three grades of danger.
    void start(const std::string& current) {
        openOnline<Scala40GameScreen>("SCALA40");
        seatPlayers();
        server.reply("onPlayMobile", true);
        deal(current);
        call("moveFirstCardToTrash", "o03a02", "e10a09");
        call("updateScore", Map{{"SOUTH", 0}, {"NORTH", 61}, {"WEST", 81}, {"EAST", 12}});
        rest();
    }

    void draw() {
        call("boughtFromDrawDeck", "SOUTH", "e10a09", "c01a13");
        rest();
    }
};

TEST_F(Scala40Table, DrawsOpensAndDiscards) {
    start("EAST");
    EXPECT_EQ(server.count("onReadyToPlay"), 1);
    call("boughtDiscardPile", "EAST", "o03a02");
    call("discardCard", "EAST", "e01b99", 1);
    call("setCurrentPlayer", "SOUTH");
    call("showPlayTime", 60000);
    rest();
    // One character stands for each card of the hand: cards 7 to 9 are RUN, p11a10 belongs to no
    // meld, and the last three are KINGS.
    EXPECT_EQ(marks(), "------111-222");
    EXPECT_EQ(textOf("scala40_open.pts"), "54 PTS");
    EXPECT_TRUE(rummyTable().isBuying()) << "another seat's take is not the user's";
    waitUntil([] { return table().obj("count_back").tint() != table().obj("count_discard_back").tint(); }, 5s);

    stage.pointers().press(touchPoint(*cards().deckList.back()).value());
    stage.pointers().cancel();
    rest();
    EXPECT_EQ(server.count("Scala40Controller.onPlayMobile"), 0) << "a cancelled touch draws no card";

    carry(*cards().deckList.back(), {600, 560});
    EXPECT_EQ(lastPlay(), listOf("BUYPILE_CLIKED", Ids(), -1));
    draw();
    // Of 108 cards, 4 x 13 are dealt, one starts the pile and one is drawn: 108 - 52 - 1 - 1 = 54.
    // EAST took its card from the pile, which leaves the deck alone.
    EXPECT_EQ(textOf("deck_size_text"), "54");
    expectTidyHand();
    wait(3s);
    shot("scala40-turn");

    tap("scala40_open");
    EXPECT_EQ(lastPlay(), listOf("PLAY_MELDS", Melds{RUN, KINGS}, -1));
    call("moveMeldToBoard", "SOUTH", Melds{RUN, KINGS}, 0);
    rest();
    EXPECT_EQ(textOf("scala40_open.txt"), "Baixar jogos");

    // The server now refuses, so the card dropped on the pile has to find its way back into a tidy
    // hand.
    server.reply("onPlayMobile", false);
    dropOnPile(card("p11a10"));
    EXPECT_EQ(lastPlay(), listOf("DISCARDPILE_CLIKED", Ids{"p11a10"}, -1));
    rest();
    expectTidyHand();
    leave();
}

TEST_F(Scala40Table, ThePileTakesNoDiscardRightAfterGivingItsCardButDoesAfterADraw) {
    start("SOUTH");
    tap(card("p11a10"));
    const Point besideTheCard = onStage({12, 468});
    tapAt(besideTheCard);
    call("boughtDiscardPile", "SOUTH", "o03a02");
    wait(0.1s);
    // The first tap asked for the pile's card while p11a10 was selected. This one comes 0.1 s
    // after the card was given and would otherwise be taken as the discard of p11a10.
    clickAt(besideTheCard);
    EXPECT_EQ(server.count("onPlayMobile"), 1) << "a double click";
    call("setCurrentPlayer", "EAST");
    call("setCurrentPlayer", "SOUTH");
    rest();
    call("boughtFromDrawDeck", "SOUTH", "e10a09", "c01a13");
    // After a change of turns and a draw from the deck, the same tap does discard; p11a10 is still
    // selected from the start.
    tapAt(besideTheCard);
    EXPECT_EQ(lastPlay(), listOf("DISCARDPILE_CLIKED", Ids{"p11a10"}, -1));
}

TEST_F(Scala40Table, ADiscardBeforeTheDrawIsToldToAwaitIt) {
    start("SOUTH");
    expectDiscardsToAwaitTheDraw("o07a06");
}

TEST_F(Scala40Table, GathersSelectedCardsForTheBoard) {
    start("SOUTH");
    draw();
    for (const char* id : {"c02a01", "c04b03", "p11a10"}) {
        tap(card(id));
        wait(0.3s);
    }
    tapAt(onStage({600, 300}));
    EXPECT_EQ(lastPlay(), listOf("BOARD_CLIKED", Ids{"c02a01", "c04b03", "p11a10"}, -1));
    EXPECT_EQ(hand()[2], "p11a10");
}

TEST_F(Scala40Table, ADroppedCardGoesBeforeTheLastItTouchesOrFarRightAfterIt) {
    start("WEST");
    const double y = table().obj("hand_south").y();
    // The hand is not dealt anew between drops, so each round takes whichever card is first by
    // then. 879 and 881 lie on either side of the border between index 10 and 11, and 1040 gives
    // the last of the 13 places.
    for (const auto& [x, index] : {std::pair{490, 3}, {879, 10}, {881, 11}, {1040, 12}}) {
        const std::string id = hand().front();
        carry(card(id), {1.0 * x, y});
        rest();
        EXPECT_EQ(hand().at(index), id) << x;
        expectTidyHand();
    }
}

TEST_F(Scala40Table, ADropNamesTheMeldUnderTheFingerOrElseTheFirstThatItTouches) {
    start("SOUTH");
    draw();
    call("moveMeldToBoard", "SOUTH", Melds{RUN, filler('o', 'b')}, 0);
    rest();
    // A refused card returns to the hand, which lets the same card be dropped three times.
    server.reply("onPlayMobile", false);
    // The long run takes a second line.
    const Point first = card(RUN.front()).position(), second = card("o01b99").position();
    const Point index{-60, -80};
    for (const auto& [finger, meld] :
         {std::pair{first + Point{0, 15}, 0}, {second + Point{0, 55}, 1}, {first - Point{52, 20}, 0}}) {
        EXPECT_TRUE(glowsWhenDropped(card("p11a10"), index, finger));
        EXPECT_EQ(lastPlay(), listOf("INSERT_IN_MELD", Ids{"p11a10"}, meld)) << finger.x << " " << finger.y;
        rest();
    }
}

TEST_F(Scala40Table, TheCountersShowBeforeTheDealAndCountItDown) {
    openOnline<Scala40GameScreen>("SCALA40");
    seatPlayers();
    call("updateScore", Map{{"SOUTH", 7}});
    rest();
    EXPECT_TRUE(findShowing("south_points"));
    deal("SOUTH");
    waitUntil([] { return cards().getHandList("EAST").at(1)->visible(); });
    EXPECT_TRUE(findShowing("count_back") && findShowing("count_discard_back"));
    EXPECT_EQ(textOf("discard_size_text"), "0");
    // When EAST's second card shows, two rounds of four are dealt: 108 - 8 = 100. The whole deal
    // leaves 108 - 52 = 56.
    EXPECT_EQ(textOf("deck_size_text"), "100");
    rest();
    EXPECT_EQ(textOf("deck_size_text"), "56");
}

TEST_F(Scala40Table, AddsToAMeldAndExchangesItsJoker) {
    start("NORTH");
    call("moveMeldToBoard", "NORTH", Melds{THEIR_RUN}, 0);
    call("setSuitReplace", JOKER, "c");
    call("setCurrentPlayer", "SOUTH");
    draw();
    // The server sends the whole board along with the index of the first meld that is new or
    // changed: 1 here, as THEIR_RUN already lies at 0.
    call("moveMeldToBoard", "SOUTH", Melds{THEIR_RUN, RUN, KINGS}, 1);
    rest();
    EXPECT_EQ(card(JOKER).child("joker.suit").currentFrame(), 3);
    shot("scala40-play");

    tap(card("c04b03"));
    tap(card("c05b04"));
    EXPECT_EQ(lastPlay(), listOf("INSERT_IN_MELD", Ids{"c04b03"}, 0));
    // The six takes the very place of the joker between five and seven, so this is an exchange;
    // the four above extends the run and counts as an addition.
    carry(card("c06a05"), card(JOKER).position());
    EXPECT_EQ(lastPlay(), listOf("CHANGE_CARD", Ids{"c06a05"}, 0));
    call("moveMeldToBoard", "SOUTH", Melds{{"c05b04", "c06a05", "c07b06"}, RUN, KINGS}, 0);
    call("moveJokerToHand", "SOUTH", 0, JOKER);
    rest();
    EXPECT_EQ(hand().back(), JOKER);
    expectTidyHand();

    call("showChooseSuitDialog", Ids{"o", "p"}, Ids{"c02a01", "e02b01", JOKER});
    // A second question without cards must not replace the first: the second suit offered is still
    // p, where it would have become e.
    call("showChooseSuitDialog", Ids{"c", "e"}, Ids());
    shot("scala40-suit");
    tap("suitChoiceAnime/suit2");
    EXPECT_EQ(lastPlay(), listOf("CHOOSE_SUIT", Ids{"p"}, -1));
    EXPECT_TRUE(findShowing("suitChoiceAnime"));
    call("setCurrentPlayer", "WEST");
    rest();
    EXPECT_FALSE(findShowing("suitChoiceAnime"));
}

TEST_F(Scala40Table, ARefreshRestoresTheBoardAndTheLastCardDiscardsItself) {
    start("NORTH");
    Melds board{THEIR_RUN};
    // Ranks 1-3, 4-7, 8-10 and 11-13 split each suit into four runs, which makes 16 melds and,
    // with THEIR_RUN, 17. The letter a keeps these cards apart from the b cards dealt to the other
    // seats.
    for (const char suit : {'o', 'p', 'c', 'e'})
        for (const int from : {0, 3, 7, 10}) {
            const Ids run = filler(suit, 'a');
            board.emplace_back(run.begin() + from, run.begin() + from + (from == 3 ? 4 : 3));
        }
    call("beginRefresh");
    deal("SOUTH", {"o07a06", "o08a07", "o09a08", "p11a10"}, true);
    call("moveMeldToBoard", "SOUTH", board, -1);
    call("endRefresh");
    rest();
    EXPECT_EQ(textOf("scala40_open.txt"), "Baixar jogos");
    EXPECT_TRUE(table().obj("meldsArea").bounds().contains(card("e13a99").position()));
    EXPECT_FALSE(card("o10a99").child("figure").visible()) << "under the next line";
    EXPECT_TRUE(card("e10a99").child("figure").visible());
    shot("scala40-restored");
    tap(card("e13a99"));
    EXPECT_EQ(server.count("onPlayMobile"), 0) << "the user has still to draw";

    board.push_back(RUN);
    // Index 17 is RUN, behind the 17 melds on the board. It leaves p11a10 alone in the hand, and
    // the screen discards a last card without a tap.
    call("moveMeldToBoard", "SOUTH", board, 17);
    rest();
    EXPECT_EQ(lastPlay(), listOf("DISCARDPILE_CLIKED", Ids{"p11a10"}, -1));

    call("moveMeldToBoard", "WEST", Melds{Ids{"z00b20"}}, 0);
    rest();
    EXPECT_TRUE(test::takeError("Card not found: z00b20"));

    // Restored once more, after the draw.
    Ids drawn = MINE;
    drawn.push_back("c01a13");
    call("beginRefresh");
    // The last argument, false, says that the user has already drawn, so the discard below needs
    // no draw() before it.
    deal("SOUTH", drawn, true, false);
    call("endRefresh");
    rest();
    dropOnPile(card("c02a01"));
    EXPECT_EQ(lastPlay(), listOf("DISCARDPILE_CLIKED", Ids{"c02a01"}, -1));
}

TEST_F(Scala40Table, ASuitQuestionOutlastsARestoredDealButNotTheTurn) {
    start("SOUTH");
    const auto ask = [this] { call("showChooseSuitDialog", Ids{"o", "p"}, Ids{"c02a01", "e02b01", JOKER}); };
    // A question asked before the restored deal must survive it just as one asked after it; the
    // third round passes the turn, which closes the question.
    for (const auto& [early, turnPasses] : {std::pair{true, false}, {false, false}, {true, true}}) {
        server.forget();
        call("beginRefresh");
        if (early)
            ask();
        deal("SOUTH", MINE, true);
        if (!early)
            ask();
        call("endRefresh");
        if (turnPasses)
            call("setCurrentPlayer", "WEST");
        rest();
        ASSERT_EQ(findShowing("suitChoiceAnime") != nullptr, !turnPasses) << early;
        if (turnPasses)
            continue;
        tap("suitChoiceAnime/suit2");
        EXPECT_EQ(lastPlay(), listOf("CHOOSE_SUIT", Ids{"p"}, -1));
    }
}

TEST_F(Scala40Table, EndsAHandAndTheGame) {
    start("WEST");
    // Without a word from the server, the warning must appear between 107 and 111 seconds.
    wait(107s);
    EXPECT_FALSE(findShowing("CheckConnection"));
    wait(4s);
    EXPECT_TRUE(findShowing("CheckConnection"));
    call("setCurrentPlayer", "NORTH");
    call("moveMeldToBoard", "NORTH", Melds{THEIR_RUN}, 0);
    call("endMatch", Map{{"SOUTH", 102}, {"NORTH", 61}, {"WEST", 101}, {"EAST", 90}});
    wait(2.5s);
    EXPECT_TRUE(showsText("Você perdeu"));
    EXPECT_FALSE(card("e01b99").fliped());
    EXPECT_FALSE(card("e02b99").child("figure").visible()) << "half pips";
    shot("scala40-revealed");
    // The end is reported after the result has been on view for a while: not yet at 2.5 s, once by
    // 8.5 s.
    EXPECT_EQ(server.count("onEndMatch"), 0);
    wait(6s);
    EXPECT_EQ(server.count("onEndMatch"), 1);

    call("endGameScala40", Map(), Map{{"SOUTH", "ana"}, {"NORTH", "bia"}, {"WEST", "caio"}, {"EAST", "duda"}});
    wait(2s);
    shot("scala40-end");
    passFinalScreen();
    EXPECT_EQ(server.count("onEndGame"), 1);
    EXPECT_TRUE(allShowing<Card>().empty());
}

TEST_F(Scala40Table, TheEndOfAHandLeavesTheButtonAndShowsEveryPanel) {
    openOnline<Scala40GameScreen>("SCALA40");
    seatPlayers();
    deal("SOUTH", MINE, true);
    call("updateScore", Map{{"SOUTH", 0}, {"WEST", 101}}, true);
    rest();
    EXPECT_TRUE(findShowing("west_points"));
    call("endMatch", Map{{"SOUTH", 20}});
    rest();
    EXPECT_TRUE(findShowing("scala40_open"));
}

TEST_F(Scala40Table, ShowsTheTutorialOnlyWhenArmedAndTeachesItsOwnGame) {
    start("SOUTH");
    EXPECT_EQ(page(), 0);
    call("setShowTutorial", true);
    call("setCurrentPlayer", "EAST");
    rest();
    std::string taught;
    // Reads on from the page in view to upTo and gathers the texts on the way. The tap is the
    // loop's last part, so it turns the page after the reading, and page upTo stays open.
    const auto read = [&](int upTo) {
        for (;; tap("bg")) {
            wait(0.6s);
            shot("scala40-tutorial-" + std::to_string(page()));
            for (const TextField* text : allShowing<TextField>())
                taught += text->text() + "\n";
            if (page() == upTo)
                return;
        }
    };
    read(5);
    tap("bg");
    EXPECT_FALSE(findShowing("bg"));
    call("setCurrentPlayer", "SOUTH");
    rest();
    // The pages follow the game: up to 5 on another's turn, 6 on the user's own, 7 after the draw,
    // and the rest after the draw of the next turn.
    read(6);
    draw();
    read(7);
    call("discardCard", "SOUTH", "e10a09", 2);
    call("setCurrentPlayer", "EAST");
    call("setCurrentPlayer", "SOUTH");
    rest();
    EXPECT_FALSE(findShowing("bg")) << "the user has still to draw";
    call("boughtFromDrawDeck", "SOUTH", "c01a13", "c09a08");
    rest();
    read(13);
    for (const char* words : {"13 cartas", "40 pontos", "Troque um curinga", "descarte a última carta"})
        EXPECT_THAT(taught, testing::HasSubstr(words));
    for (const char* words : {"9 cartas", "Na boa", "Bater"})
        EXPECT_THAT(taught, testing::Not(testing::HasSubstr(words)));
}

TEST(RummyTutorial, EveryPageFitsItsBoxInEveryLanguage) {
    for (const std::string_view locale : ResourceBundle::availableLangs) {
        // The bundles are reset after the change of language, so that the texts made below are
        // loaded in it.
        ResourceBundle::userPreferredLocale = ResourceBundle::currentLocale = locale;
        ResourceBundle::resetBundles();
        for (const char* symbol : {"TutorialCacheta", "TutorialScala40"}) {
            const auto panel = makeClip(symbol);
            for (int page = 1; page <= panel->totalFrames(); ++page) {
                panel->gotoAndStop(page);
                Screen::translateTexts(*panel);
                for (const auto& child : panel->children())
                    if (const auto* text = dynamic_cast<TextField*>(child.get())) {
                        EXPECT_EQ(text->shrinkFactor(), 1) << locale << ": " << text->text();
                    }
            }
        }
    }
}

} // namespace
} // namespace kelmora::scala40
