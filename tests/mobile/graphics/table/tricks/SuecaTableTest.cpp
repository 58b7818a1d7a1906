/*
 * Drives a Sueca table with the calls a server makes and checks what the user sees and what is
 * sent back. A test opens the table, then deals four hands, restores a game in progress or goes
 * straight to a result, and drains pending steps before looking. South and North score together
 * against East and West, so captured points are read as ours or theirs. Several checks sit just
 * before or just after a timed step, so the waits belong to what is tested.
 */
#include "TrickTest.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "platform/display/Image.h"

namespace kelmora::test {
namespace {

class SuecaTable : public TrickTest {
protected:
    /// South gets nine cards worth 6 points, and the trump.
    void deal(const std::string& trump) {
        call("beginDistribution");
        call("createDeck", 40);
        // These 39 cards are the 40-card deck (01 to 07 and 11 to 13 in four suits) without c01,
        // so a different trump must not repeat a card listed here.
        call("distributeSueca", "EAST", ids("p01 p07 p11 o02 o07 o11 e02 e03 c07 c11"));
        call("distributeSueca", "NORTH", ids("p04 p05 o01 o04 o05 e01 e07 e13 c04 c05"));
        call("distributeSueca", "WEST", ids("p06 p12 o06 o13 e04 e11 e12 c06 c12 c13"));
        call("distributeSueca", "SOUTH", ids("p02 p03 p13 o03 o12 e05 e06 c02 c03"));
        call("distributeTrunfo", "SOUTH", trump);
    }
    std::string points(const std::string& field) { return table().obj("points.rows").text(field).text(); }
};

TEST_F(SuecaTable, HoldsTheFirstTurnBackUntilTheHandIsSorted) {
    open("SUECA");
    call("setMatchPointsValue", 2);
    deal("c01");
    // The turn arrives before handSorted, so West must stay unlit until the sorted hand comes
    // back; South's 17 points are the 6 dealt plus 11 for the trump ace.
    call("setCurrentPlayer", "WEST");
    drain();
    EXPECT_EQ(server.count("SuecaController.onSortBySuit"), 1);
    EXPECT_TRUE(showsText(tr("pointsInHand", 17)));
    EXPECT_FALSE(findShowing("hand_points_msg"));
    EXPECT_EQ(showing("trunfo_moving").currentLabel(), "c");
    EXPECT_FALSE(isLit("WEST"));
    shot("sueca-deal");

    call("handSorted", "SOUTH", ids("c01 c03 c02 p13 p03 p02 o12 o03 e06 e05"));
    drain();
    EXPECT_TRUE(isLit("WEST"));
    EXPECT_EQ(server.count("onReadyToPlay"), 1);
    EXPECT_EQ(server.count("onScreenReady"), 0);

    // Spades are led and South still holds some, so the trump c01 is refused. The trick is worth 2
    // + 0 + 11 + 4 = 17 and goes to East, hence to the other side.
    play("WEST p12 NORTH p04 EAST p01");
    turn("SOUTH");
    wait(3s);
    shot("sueca-turn");
    expectPlay("c01", "firstsuit");
    expectPlay("p13");
    play("SOUTH p13");
    call("endTurn", "EAST");
    wait(0.5s);
    EXPECT_EQ(points("eles_pts"), "17");
    EXPECT_EQ(points("nos_pts"), "0");
    leave();
}

TEST_F(SuecaTable, APoorHandIsLaidOpenAndDealtAgain) {
    open("SUECA");
    // The o10 adds nothing, so South stays at 6 points and the message remains. The second pass
    // deals on the same table, which works only if the first pass cleared its cards.
    for (const std::string position : {"NORTH", "WEST"}) {
        deal("o10");
        drain();
        EXPECT_TRUE(findShowing("hand_points_msg"));
        call("onLessThanTenPoints", position);
        wait(2s);
        EXPECT_TRUE(showsText(tr("lessThan10Points", table().getNick(position))));
        shot("sueca-open-" + QXStringUtils::toLowerCase(position));
        wait(1.1s);
        EXPECT_TRUE(allShowing<tricks::TrickCard>().empty());
    }
}

TEST_F(SuecaTable, ARefreshRestoresTrumpPointsAndTheSuitLed) {
    open("SUECA");
    call("beginRefresh");
    call("refreshHand", "SOUTH", ids("p02 c03"));
    call("refreshHand", "NORTH", ids("p04 c04"));
    call("refreshHand", "EAST", ids("p05 c05"));
    call("refreshHand", "WEST", ids("p06"));
    call("refreshMeld", "WEST", "c06");
    call("refreshTrunfo", "e01");
    // South's pile holds 11 points (the ace) and North's 14 (a seven for 10, a king for 4), which
    // makes 25 for the pair.
    call("refreshCaptured", "SOUTH", ids("o01 o02 o03 o04"));
    call("refreshCaptured", "NORTH", ids("e07 e02 e03 e13"));
    call("setCurrentPlayer", "SOUTH");
    call("endRefresh");
    drain();
    EXPECT_EQ(points("nos_pts"), "25");
    EXPECT_EQ(showing("trunfo_moving").currentLabel(), "e");
    shot("sueca-restored");
    expectPlay("p02", "firstsuit");
    expectPlay("c03");
}

TEST_F(SuecaTable, ASentPictureStaysAtItsSeat) {
    open("SUECA");
    call("setAvatarImg", table().getNick("NORTH"), Image(8, 8, 0xFF0000, 1).encodePng());
    call("endMatch", Map());
    wait(2s);
    const auto& onPanel = showing("SuecaMatchScreen").child<Avatar>("northPlayer.avatar");
    EXPECT_EQ(onPanel.playerName, table().getNick("NORTH"));
    EXPECT_TRUE(onPanel.avatarImg.empty());
}

TEST_F(SuecaTable, ThePanelShowsOnlyTheRowsThatCount) {
    struct Case {
        int ours, accumulated;
        bool bandeirada;
        double totalsY;
        const char* theirScore;
    };
    open("SUECA");
    int hands = 0;
    // The other side has 120 minus ours: 90 scores 1, 91 scores 2, and 95 with 2 accumulated
    // scores 4. A 60-60 tie gives nothing even with 2 accumulated. The totals row moves down as
    // the extra rows appear.
    for (const Case& c : {Case{60, 2, false, 90, "0"},
                          {30, 0, false, 90, "1"},
                          {29, 0, false, 175.3, "2"},
                          {25, 2, false, 213.35, "4"},
                          {120, 0, true, 90, "0"}}) {
        call("beginDistribution");
        drain();
        call("setMatchPointsValue", c.accumulated);
        if (c.bandeirada)
            call("setBandeirada");
        call("endMatch",
             Map{{"TEAM1", c.ours}, {"TEAM2", 120 - c.ours}, {"TOTAL1", c.bandeirada ? 4 : 1}, {"TOTAL2", 3}});
        wait(2s);
        const Clip& rows = showing("SuecaMatchScreen").child("rows");
        EXPECT_NEAR(rows.child("totals").y(), c.totalsY, 0.01) << c.ours;
        EXPECT_EQ(rows.text("rodada.t2Rodada").text(), c.theirScore);
        EXPECT_EQ(rows.text("victory.t1Victory").text(), c.bandeirada ? "*" : "0");
        if (c.ours == 25 || c.bandeirada)
            shot(c.bandeirada ? "sueca-bandeirada" : "sueca-score");
        wait(4.9s);
        // At 6.9 seconds this hand must still be unreported, so the count equals the hands before
        // it; the next pass proves that the report did go out.
        EXPECT_EQ(server.count("onEndMatch"), hands++);
        wait(0.2s);
        EXPECT_EQ(table().obj("avatar_hide_west").visible(), !c.bandeirada);
    }
    // The map is empty, so the 4 points come from TOTAL1 of the last hand, while the scoreboard is
    // already back at zero.
    call("endGame", Map());
    EXPECT_EQ(table().finalScreen->result().team1points, 4);
    EXPECT_EQ(table().scoreboard->getScores(), (std::array{0, 0}));
}

} // namespace
} // namespace kelmora::test
