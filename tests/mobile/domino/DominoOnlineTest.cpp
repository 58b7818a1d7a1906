/*
 * Plays Domino against a scripted server and checks what the screen sends, what it shows and how
 * it recovers when the two disagree. A test opens a table, brings it to a known state with refresh
 * or deal, then mixes touches with server calls. Time passes only through waits, gestures and
 * drain, so calls made in a row reach the screen as one burst, which is how stalls and races are
 * staged. The game DOMINO seats four; DOMINOMANO seats two and keeps the boneyard as the hand of
 * WEST.
 */
#include "DominoFixture.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::domino {
namespace {

class DominoOnline : public DominoFixture {
protected:
    void sitDown(const std::string& game) {
        screen = &openOnline<DominoGameScreen>(game);
        seatPlayers();
    }

    static Value::List list(const Ids& ids) { return {ids.begin(), ids.end()}; }

    /// The user is to play.
    void refresh(const Ids& onTable, const std::string& opening, const Ids& south, const Ids& north,
                 const Ids& east = {}, const Ids& west = {}) {
        call("refreshFull", list(onTable), list(south), list(north), list(east), list(west), opening);
        call("setCurrentPlayer", "SOUTH");
        wait(2.1s);
        drain();
    }

    // Sends the tiles one by one, as a live deal does, and then gives SOUTH the turn.
    void deal(const Ids& south, const Ids& north) {
        call("beginDistribution");
        for (const std::string& id : south)
            call("distribute", "SOUTH", id);
        for (const std::string& id : north)
            call("distribute", "NORTH", id);
        call("setCurrentPlayer", "SOUTH");
        drain();
    }

    const std::string& panelText(const std::string& field) { return showing("matchScreen").text(field).text(); }
};

TEST_F(DominoOnline, OnlyADropThatFitsAnEndIsSent) {
    sitDown("DOMINO");
    // The ends are 3 and 5, so 56 and 13 fit and 00 does not. Holding a tile that fits is what
    // makes the pass below refused.
    refresh({"35"}, "35", {"56", "13", "00"}, {"11"}, {"22"}, {"44"});

    tap("dominoPassButton");
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("youCannotPass")));
    dragTo("00", RIGHT_SIDE);
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("pieceNotConnect")));
    // This point lies away from both ends, so the tile goes back without a message to the server.
    drag(piece("56"), Point{900, 300});
    drain();
    EXPECT_EQ(server.count("onPlay") + server.count("onPass"), 0);
    expectTidyPicture();

    tap(piece("56"));
    wait(0.5s);
    EXPECT_EQ(piece("56").y(), piece("56").slot.y - DominoRow::RAISE);
    EXPECT_TRUE(findShowing("rightHelp") && !findShowing("leftHelp"));

    // Beside a lone tile either side will do.
    dragTo("56", LEFT_SIDE);
    // The tile was dropped on the left, yet the right side is sent: 56 connects only to the 5, and
    // that is the right end of 35.
    EXPECT_EQ(server.last("DominoController.onPieceSelection"), listOf("56", 1, false));
    EXPECT_EQ(server.calls("onPlay"), std::vector<Value::List>(1, listOf(RIGHT_SIDE)));
    call("playPiece", "56", RIGHT_SIDE);
    drain();
    EXPECT_EQ(line(), (Ids{"35", "56"}));
    expectTidyPicture();
}

TEST_F(DominoOnline, APlayThatTheServerReplacesIsUndone) {
    sitDown("DOMINO");
    refresh({"46", "66", "16"}, "66", {"12", "34", "00"}, {"11"}, {"22"}, {"44"});
    EXPECT_EQ(piece("66").position(), (Point{568, 265}));

    // The tile joins the line at once, before the server has answered.
    dragTo("12", RIGHT_SIDE);
    EXPECT_EQ(line(), (Ids{"46", "66", "16", "12"}));
    call("playPiece", "34", LEFT_SIDE);
    call("setCurrentPlayer", "EAST");
    drain();
    EXPECT_EQ(line(), (Ids{"34", "46", "66", "16"}));
    // The tile taken back goes to the end of the hand, behind 00, and regains the size and the
    // unselected state of a held tile.
    EXPECT_EQ(hand("SOUTH"), (Ids{"00", "12"}));
    EXPECT_EQ(piece("12").scaleX(), 1.5);
    EXPECT_FALSE(piece("12").selected);
    expectTidyPicture();
}

TEST_F(DominoOnline, AConsentToLeaveFromBeforeTheDealDoesNotLeaveTheGameThatIsYetToShow) {
    sitDown("DOMINO");
    drain();
    // The question is opened before the deal and answered after it, so the answer belongs to a
    // state that has passed. The ASSERT stops the test if the table is gone, as the next tap needs
    // it.
    pressBack();
    call("beginDistribution");
    tap("confirmation/option2");
    ASSERT_TRUE(ScreenStack::isTableActive());
    tap("confirmation/option1");
    drain();
    leave();
}

TEST_F(DominoOnline, TheServersPlayClosesTheHandAtOnce) {
    sitDown("DOMINO");
    refresh({"46", "66", "16"}, "66", {"12", "34", "00"}, {"11"}, {"22"}, {"44"});
    tap(piece("12"));
    wait(0.2s);
    // No time passes between this call and the tap, so the hand has to close when the play arrives
    // and not when its animation is over.
    call("playPiece", "34", LEFT_SIDE);
    tapAt(dropPoint("12", RIGHT_SIDE));
    drain();
    EXPECT_EQ(server.count("onPlay"), 0);
    EXPECT_EQ(line(), (Ids{"34", "46", "66", "16"}));
    expectTidyPicture();
}

TEST_F(DominoOnline, ATileWhoseDragWasCancelledIsNotPlayedByTheNextClick) {
    sitDown("DOMINO");
    refresh({"46", "66", "16"}, "66", {"12", "34", "00"}, {"11"}, {"22"}, {"44"});
    // Taken before the drag starts, so that the later tap hits exactly the spot where the outline
    // was.
    const Point end = dropPoint("12", RIGHT_SIDE);
    // The pointer is driven by hand here because the drag helper would end with a release, and
    // this gesture has to be cancelled on its way.
    stage.pointers().press(*touchPoint(piece("12")));
    stage.pointers().move(end);
    wait(0.1s);
    stage.pointers().cancel();
    drain();
    EXPECT_EQ(piece("12").position(), piece("12").slot);
    tapAt(end);
    EXPECT_EQ(server.count("onPlay"), 0);
}

TEST_F(DominoOnline, ATurnNamedAgainLeavesTheTileInTheFinger) {
    sitDown("DOMINO");
    refresh({"46", "66", "16"}, "66", {"12", "34", "00"}, {"11"}, {"22"}, {"44"});
    // The repeated turn falls in the middle of the drag below. If it reset the hand, the tile
    // would drop from the finger and no play would be sent.
    after(0.15s, screen->own([this] { call("setCurrentPlayer", "SOUTH"); }));
    dragTo("12", RIGHT_SIDE);
    drain();
    EXPECT_EQ(server.count("onPlay"), 1);
}

TEST_F(DominoOnline, AMissedTurnOpensNoHand) {
    sitDown("DOMINO");
    refresh({"46", "66", "16"}, "66", {"34", "00"}, {"11"}, {"45"}, {"44"});
    // This turn is already over when the calls below arrive in one burst, and another follows
    // after EAST has played.
    call("setCurrentPlayer", "SOUTH");
    wait(0.25s);
    call("onPass");
    call("setCurrentPlayer", "EAST");
    call("playPiece", "45", LEFT_SIDE);
    call("setCurrentPlayer", "SOUTH");
    // 34 fits the 4 at the left end until 45 lands there and turns that end into a 5. The quick
    // drags go on until the line grows, to catch a moment in which the hand is open for a turn
    // that has been missed.
    while (line().size() == 3)
        drag(piece("34"), dropPoint("34", LEFT_SIDE), 20ms);
    drain();
    EXPECT_EQ(server.count("onPlay"), 0);
    EXPECT_EQ(line(), (Ids{"45", "46", "66", "16"}));
}

TEST_F(DominoOnline, AReplacedPlayThatTheServerMakesInTheNextRoundStaysOnTheLine) {
    sitDown("DOMINO");
    refresh({"46", "66", "16"}, "66", {"12", "34", "00"}, {"11"}, {"22"}, {"44"});
    dragTo("12", RIGHT_SIDE);
    // After a stall a whole round comes at once.
    call("playPiece", "34", LEFT_SIDE);
    for (const char* seat : {"EAST", "NORTH", "WEST"}) {
        call("setCurrentPlayer", seat);
        call("onPass");
    }
    call("setCurrentPlayer", "SOUTH");
    call("playPiece", "12", RIGHT_SIDE);
    call("setCurrentPlayer", "EAST");
    drain();
    EXPECT_EQ(line(), (Ids{"34", "46", "66", "16", "12"}));
    EXPECT_EQ(hand("SOUTH"), Ids{"00"});
    expectTidyPicture();
}

TEST_F(DominoOnline, TheServersPlayOfTheSameTileAtTheOtherEndHolds) {
    sitDown("DOMINO");
    // Both ends are 1, so 12 fits either of them. The screen has it on the right and the server
    // puts it on the left, and the server's side must win without leaving a second copy.
    refresh({"13", "36", "66", "16"}, "66", {"12", "00"}, {"11"}, {"22"}, {"44"});
    dragTo("12", RIGHT_SIDE);
    call("playPiece", "12", LEFT_SIDE);
    call("setCurrentPlayer", "EAST");
    drain();
    EXPECT_EQ(line(), (Ids{"12", "13", "36", "66", "16"}));
    EXPECT_EQ(hand("SOUTH"), Ids{"00"});
    expectTidyPicture();
}

TEST_F(DominoOnline, TwoPlayersOpenWithTheHighestDoubleAndBuyFromTheBoneyard) {
    sitDown("DOMINOMANO");
    deal({"00", "44", "56", "01", "02", "03", "04"}, {"11", "12", "13", "14", "15", "16", "22"});
    EXPECT_EQ(server.count("onReadyToPlay"), 1);
    // Of the 28 tiles 14 are dealt, and the other 14 form the boneyard.
    EXPECT_EQ(hand("WEST").size(), 14u);
    EXPECT_EQ(screen->scoreboard->getTeamNames()[1], Ids{screen->getNick("NORTH")});

    // 56 is sent although 44 has to open. With no play coming back from the server, the line is
    // empty again after the drain.
    dragTo("56", RIGHT_SIDE);
    drain();
    EXPECT_EQ(server.count("onPlay"), 1);
    EXPECT_TRUE(line().empty());
    EXPECT_FALSE(piece("44").selected) << "only practice knows which tile must open";
    tapTo("44", RIGHT_SIDE);
    EXPECT_EQ(line(), Ids{"44"});
    call("playPiece", "44", RIGHT_SIDE);
    call("setCurrentPlayer", "SOUTH");
    drain();
    EXPECT_TRUE(showsText(tr("dominoBuyPiece")));

    tap(piece("66"));
    tap(piece("55"));
    // The second tap sends nothing, since the first purchase is still unanswered.
    EXPECT_EQ(server.calls("onBuyOrPass"), std::vector<Value::List>(1, listOf("66")));
    server.answer("onBuyOrPass", true);
    // hand returns a copy, so the loop is not disturbed while tiles leave the boneyard.
    for (const std::string& id : hand("WEST"))
        call("distribute", "SOUTH", id);
    drain();
    shot("dominomano-full-hand");
    EXPECT_EQ(hand("SOUTH").size(), 20u);
    // Six tiles were left after 44 and the boneyard adds 14. The twenty share a width of 667,
    // which makes 33.35 for a tile with its gap of 10 and a scale of about 0.58.
    EXPECT_NEAR((40 * piece("00").scaleX() + 10) * 20, 667, 1e-6);
    EXPECT_TRUE(showsText(tr("dominoPass")));
    expectTidyPicture();
}

TEST_F(DominoOnline, ANeedlessBuyIsRefusedInThePlayersLanguage) {
    boot({.user = "ana", .locale = "_en_US"});
    sitDown("DOMINOMANO");
    deal({"00", "44", "56", "01", "02", "03", "04"}, {"11", "12", "13", "14", "15", "16", "22"});
    // SOUTH holds the opening 44. With a boneyard the refusal speaks of buying, not of passing as
    // at a table for four.
    tap("dominoPassButton");
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("youCannotBuy")));
    EXPECT_EQ(server.count("onPass"), 0);
}

TEST_F(DominoOnline, AnAwayUsersPlaysKeepTheirPlaceInTheLine) {
    for (const char* game : {"DOMINO", "DOMINOMANO"}) {
        SCOPED_TRACE(game);
        sitDown(game);
        deal({"56", "13", "34", "00", "01", "02", "04"}, {"66", "15", "11", "12", "14", "16", "22"});
        // The tiles of SOUTH are played by the server without a touch. They chain to the right as
        // 6-6, 6-5, 5-1, 1-3, so 34 fits afterwards.
        for (const auto& [seat, id] : {std::pair{"NORTH", "66"}, {"SOUTH", "56"}, {"NORTH", "15"}, {"SOUTH", "13"}}) {
            call("setCurrentPlayer", seat);
            call("playPiece", id, RIGHT_SIDE);
        }
        call("setCurrentPlayer", "SOUTH");
        drain();
        EXPECT_EQ(line(), (Ids{"66", "56", "15", "13"}));
        expectTidyPicture();
        server.forget();
        dragTo("34", RIGHT_SIDE);
        EXPECT_EQ(server.count("onPlay"), 1) << "back at the table";
        leave();
    }
}

TEST_F(DominoOnline, ALongLineShrinksAndASecondRefreshReplacesIt) {
    sitDown("DOMINOMANO");
    refresh({"66", "06", "00", "01", "11", "12", "22", "23", "33", "34", "44", "45", "55"}, "66", {"56", "36"}, {"03"});
    // With 04 these are the twelve tiles that the first refresh left in the boneyard. Played to
    // the right after 56 they fit in this order, and the last, 14, leaves a 4 for 04.
    const Ids rest{"16", "13", "35", "05", "02", "24", "46", "26", "25", "15", "14"};
    Ids north = rest;
    north.push_back("03");
    refresh(line(), "66", {"56", "04", "36"}, north);
    // The whole set is now in play: 13 on the line, 3 in the south and 12 in the north. A higher
    // number would mean that tiles of the first refresh had stayed behind.
    EXPECT_EQ(board().layer->numChildren(), 28);

    tapTo("56", RIGHT_SIDE);
    call("playPiece", "56", RIGHT_SIDE);
    call("setCurrentPlayer", "NORTH");
    for (const std::string& id : rest)
        call("playPiece", id, RIGHT_SIDE);
    call("setCurrentPlayer", "SOUTH");
    drain();
    tap(piece("04"));
    wait(0.5s);
    shot("dominomano-long-line");
    EXPECT_LT(board().line().pieceScale(), 1);
    expectTidyPicture();
}

TEST_F(DominoOnline, ABlockedHandIsRevealedAndScoredFromTheRefreshedTotals) {
    sitDown("DOMINO");
    // The ends are 4 and 1, and no hand holds either number. EAST has 10 + 8 points and WEST 6 +
    // 5, together 29.
    refresh({"46", "66", "16"}, "66", {"00", "23"}, {"22", "25"}, {"55", "35"}, {"33", "05"});
    call("refreshScoreboard", 10, 5);
    tap("dominoPassButton");
    EXPECT_EQ(server.count("onPass"), 1);
    call("onPass");
    call("errorMessage", "dominoTrancado");
    wait(0.6s);
    shot("domino-blocked");
    // The new total of 39 less the refreshed 10 gives the 29 shown for this hand; a count that
    // started from zero would show 39. The game goes to 50, hence 11 points left.
    call("updateScore", 39, 5);
    call("endMatch");
    waitUntil([&] { return !piece("55").isFlipped(); });
    wait(1.5s);
    shot("domino-revealed");

    waitUntil([&] { return server.count("onEndMatch") == 1; });
    wait(1s);
    EXPECT_EQ(panelText("t1Current"), "29");
    EXPECT_EQ(panelText("t2Current"), "0");
    EXPECT_EQ(panelText("t1Total"), "39");
    EXPECT_EQ(panelText("missingPoints"), tr("pointsLeft", 11));
    EXPECT_TRUE(panelText("winText").starts_with(tr("youWon")));
    drain();
    EXPECT_EQ(board().layer->numChildren(), 0);
}

TEST_F(DominoOnline, UnknownAndRepeatedTilesAreLoggedAndSkipped) {
    sitDown("DOMINOMANO");
    // There is no tile 77, and the second 00 is already in the hand. The 33 played below was not
    // dealt to anyone.
    deal({"00", "77", "00"}, {"11"});
    call("distribute", "EAST", "22");
    call("playPiece", "33", LEFT_SIDE);
    drain();
    EXPECT_EQ(hand("SOUTH"), Ids{"00"});
    EXPECT_TRUE(line().empty());
    for (const char* id : {"77", "00", "33"})
        EXPECT_TRUE(server.logged(std::string("piece not found: ") + id));
}

TEST_F(DominoOnline, TheRankingShowsSixSecondsAfterItCame) {
    sitDown("DOMINO");
    const Map ranking{{"ana", "3/12/150/x/25/120"}};
    call("setFinalScreenRankingData", ranking, "x/25");
    call("endGame", Map());
    // The ranking came just before, so the two waits look at 5.9 s and 6.1 s, on either side of
    // the six seconds.
    wait(5.9s);
    EXPECT_FALSE(showsText("(12º)"));
    wait(0.2s);
    EXPECT_TRUE(showsText("(12º)"));
    passFinalScreen();
    drain();

    // The last hand takes longer than that to show.
    call("updateScore", 55, 0);
    call("setFinalScreenRankingData", ranking, "x/25");
    call("endGame", Map());
    drain();
    EXPECT_TRUE(showsText("(12º)"));
}

TEST_F(DominoOnline, TheResultIgnoresWhatTheNextGameChangedWhileTheLastHandWasShown) {
    sitDown("DOMINOMANO");
    call("updateScore", 55, 0);
    call("endGame", Map());
    wait(2s);
    // These calls belong to the next game and arrive while the last hand is still on show, so the
    // result has to be fixed before them.
    call("hideHand", "NORTH");
    call("enterPlayer", "NORTH", "edu", "av01");
    call("refreshScoreboard", 0, 0);
    drain();
    EXPECT_EQ(screen->finalScreen->result().team2names, Ids{"bia"});
    EXPECT_EQ(screen->finalScreen->result().team1points, 55);
}

TEST_F(DominoOnline, ADealRightAfterTheFinalScreenStaysFaceDown) {
    sitDown("DOMINOMANO");
    const Ids south{"00", "01", "02", "03", "04", "05", "06"}, north{"11", "12", "13", "14", "15", "16", "22"};
    deal(south, north);
    // Given up in the middle of the hand.
    call("endGame", Map());
    drain();
    tap("nextBtn");
    EXPECT_EQ(server.count("onEndGame"), 1);
    // The hands are swapped, so the tiles that lay face up for SOUTH now go to NORTH. One that
    // kept its old state would show there.
    deal(north, south);
    EXPECT_EQ(hand("SOUTH"), north);
    expectTidyPicture();
}

} // namespace
} // namespace kelmora::domino
