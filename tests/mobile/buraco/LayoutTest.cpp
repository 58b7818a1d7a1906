/*
 * Checks the placement and scoring functions without opening a table: meld shapes, seats and
 * counts go in, and coordinates, wild positions or announcements come out. Expected values are
 * mostly offsets from a base point, so they show the steps between cards. Rows and columns fold
 * long melds by different rules, and each has its own table of cases.
 */
#include "mobile/buraco/Canastra.h"
#include "mobile/buraco/CardFacts.h"
#include "mobile/buraco/HandLayout.h"
#include "mobile/buraco/MeldColumns.h"
#include "mobile/buraco/MeldRows.h"
#include "support/app/BuracoScript.h"

#include <gmock/gmock.h>

namespace kelmora::buraco {
namespace {

using test::buracoCards;
using testing::DoubleNear;
using testing::ElementsAre;
using testing::Pointwise;
using Numbers = std::vector<double>;

constexpr Point BASE{100, 200};

Numbers along(double Point::*axis, const std::vector<Point>& points, double origin = 0) {
    Numbers numbers;
    for (const Point& point : points)
        numbers.push_back(point.*axis - origin);
    return numbers;
}

// Skips arrows that are not set, so an unfolded meld yields an empty list.
Numbers arrowsAlong(double Point::*axis, const MeldPlace& place, double origin) {
    Numbers numbers;
    for (const auto& arrow : place.arrows)
        if (arrow)
            numbers.push_back(*arrow.*axis - origin);
    return numbers;
}

struct PatternCase {
    MeldShape meld;
    Numbers cards;
    Numbers marks;
};

TEST(HandLayout, ThePlayersHandClosesUpAndThenTakesASecondLine) {
    const auto place = [](int index, int count) { return handPlace(Seat::South, {300, 580}, index, count); };
    EXPECT_EQ(place(0, 1), (Point{300, 580}));
    // Eleven cards span 760 in steps of 76. With more the step shrinks and the result is rounded
    // down: 760 / 24 = 31.67 gives 331.
    EXPECT_EQ(place(10, 11), (Point{1060, 580}));
    EXPECT_EQ(place(1, 12), (Point{369, 580}));
    EXPECT_EQ(place(1, 25), (Point{331, 580}));
    EXPECT_EQ(place(1, 26), (Point{363, 580}));
    EXPECT_EQ(place(13, 26), (Point{300, 637}));
    // Of 27 cards the first line takes 14, so index 13 ends it at 1060. Index 15 is second on the
    // lower line and uses the first line's step, 760 / 13 = 58.46.
    EXPECT_EQ(place(13, 27), (Point{1060, 580}));
    EXPECT_EQ(place(15, 27), (Point{358, 637}));
}

TEST(HandLayout, OtherHandsGrowToTheirOwnersRightAndAreRevealedAlongTheEdge) {
    // The gaps share a span of 100: 100 / 2 for three cards, 100 / 10 for eleven, and an unrounded
    // 100 / 3 for four.
    EXPECT_EQ(handPlace(Seat::North, BASE, 1, 3), (Point{50, 200}));
    EXPECT_EQ(handPlace(Seat::East, BASE, 10, 11), (Point{100, 100}));
    EXPECT_NEAR(handPlace(Seat::West, BASE, 1, 4).y, 233.33, 0.01);

    // West's cards are centred on y 280. Five stand 30 apart, so the first is at 280 - 2 * 30 =
    // 220; twenty close up to 20 and reach from 90 to 470.
    EXPECT_EQ(revealedPlace(Seat::West, BASE, 0, 5), (Point{110, 220}));
    EXPECT_EQ(revealedPlace(Seat::West, BASE, 0, 20).y, 90);
    EXPECT_EQ(revealedPlace(Seat::West, BASE, 19, 20).y, 470);
    EXPECT_EQ(revealedPlace(Seat::West, BASE, 0, 1).y, 280);
    EXPECT_EQ(revealedPlace(Seat::East, BASE, 0, 1), (Point{90, 300}));
    EXPECT_EQ(revealedPlace(Seat::North, BASE, 0, 11), (Point{360, 208}));
}

TEST(MeldRows, CloseUpThenCompactThenSqueezeInAThirdLine) {
    const RowLayout five = calculateAllXYs(MeldShapes(5, {7}), BASE, false);
    EXPECT_EQ(five.distance, 40);
    EXPECT_FALSE(five.compact);
    EXPECT_EQ(five.melds[2].cards.back(), (Point{1010, 200}));
    EXPECT_EQ(five.melds[3].cards.front(), (Point{100, 310}));
    EXPECT_EQ(five.melds[4].cards.front(), (Point{435, 310}));

    const RowLayout twelve = calculateAllXYs(MeldShapes(12, {5}), BASE, false);
    EXPECT_TRUE(twelve.compact);
    EXPECT_EQ(twelve.lines, 2);
    EXPECT_THAT(along(&Point::x, twelve.melds[0].cards, 100), ElementsAre(0, 50, 68.75, 68.75, 68.75));
    EXPECT_THAT(twelve.melds[0].covered, ElementsAre(false, true, false, false, false));

    // Eight melds fit in a line, so index 16 opens the third at y 310, with its arrow 15 above.
    // The 27.5 is a step of 20 plus three eighths of it, as 68.75 is for a step of 50.
    const RowLayout twenty = calculateAllXYs(MeldShapes(20, {5}), BASE, false);
    EXPECT_EQ(twenty.distance, 20);
    EXPECT_EQ(twenty.lines, 3);
    EXPECT_EQ(twenty.melds[8].cards.front(), (Point{100, 255}));
    EXPECT_EQ(twenty.melds[16].arrows[0], (Point{100 + 27.5 - 42, 295}));
}

TEST(MeldRows, ACompactedMeldKeepsItsEndsAndItsWildInSight) {
    // In {8, 4} the wild at index 4 splits the meld and both sides fold separately, hence two
    // marks; {4, 3} has nothing to fold.
    for (const auto& [meld, cards, marks] : std::vector<PatternCase>{
             {{3, 1}, {0, 50, 100}, {}},
             {{4, 3}, {0, 50, 100, 150}, {}},
             {{5, 0}, {0, 50, 100, 100, 118.75}, {118.75}},
             {{6, 2}, {0, 50, 100, 150, 150, 168.75}, {168.75}},
             {{8, 4}, {0, 50, 50, 68.75, 118.75, 168.75, 168.75, 187.5}, {68.75, 187.5}},
             {{6, 4}, {0, 50, 50, 68.75, 118.75, 168.75}, {68.75}},
             {{5, 4}, {0, 50, 50, 68.75, 118.75}, {68.75}},
         }) {
        const MeldPlace place = calculateAllXYs({meld}, BASE, true).melds.front();
        EXPECT_EQ(along(&Point::x, place.cards, BASE.x), cards);
        EXPECT_EQ(arrowsAlong(&Point::x, place, BASE.x - 49), marks);
    }
}

TEST(MeldRows, APeekStaysOnTheTable) {
    // Six gaps of 40 lead from 100 to 340. From 950 they would lead to 1190, so the last card is
    // held at 1045.
    EXPECT_EQ(peekedRow({.cards = std::vector<Point>(7, {100, 200})}).back(), (Point{340, 170}));
    EXPECT_EQ(peekedRow({.cards = std::vector<Point>(7, {950, 200})}).back(), (Point{1045, 170}));
    EXPECT_EQ(peekedColumn({.cards = std::vector<Point>(7, {100, 348})}).front(), (Point{100, 310}));
}

TEST(MeldColumns, ASideBorrowsColumnsBeforeItOpensASecondRow) {
    struct Case {
        int south, north;
        ColumnSplit ofSix, ofFive;
    };
    // Of twelve columns, 7 and 3 melds get 7 and 5 and both keep one row. 9 and 4 would need
    // thirteen, so the split stays even; 13 needs seven columns even for two rows and borrows
    // again.
    for (const auto& [south, north, ofSix, ofFive] : std::vector<Case>{
             {0, 0, {6, 6}, {5, 5}}, {7, 3, {7, 5}, {7, 3}}, {9, 4, {6, 6}, {5, 5}}, {13, 2, {7, 5}, {7, 3}}}) {
        EXPECT_EQ(splitColumns(south, north, 6), ofSix) << south << " and " << north;
        EXPECT_EQ(splitColumns(south, north, 5), ofFive) << south << " and " << north;
    }

    const ColumnLayout layout = calculateAllXYsVertical(MeldShapes(9, {5}), MeldShapes(4, {5}), 100);
    std::vector<Point> lastCards;
    for (const MeldPlace& meld : layout.south)
        lastCards.push_back(meld.cards.back());
    EXPECT_THAT(along(&Point::x, lastCards),
                Pointwise(DoubleNear(0.05), {114.0, 194.8, 275.6, 356.5, 437.3, 518.1, 114.0, 194.8, 275.6}));
    // Columns 3 to 5 hold one meld each and keep full steps, 4 * 36 = 144. The first three are
    // shared, so their melds fold to 126 and the second row lies 232 lower.
    EXPECT_THAT(along(&Point::y, lastCards, 100), ElementsAre(126, 126, 126, 144, 144, 144, 358, 358, 358));
    EXPECT_NEAR(layout.north.front().cards.front().x, 616.5, 0.05);
    EXPECT_NEAR(layout.dividerX, 568.5, 0.05);
}

TEST(MeldColumns, AMeldThatSharesItsColumnOrIsLongIsStacked) {
    const auto check = [](const PatternCase& expected, std::size_t melds) {
        const MeldPlace place = calculateAllXYsVertical(MeldShapes(melds, expected.meld), {}, 0).south.front();
        EXPECT_EQ(along(&Point::y, place.cards), expected.cards);
        EXPECT_EQ(arrowsAlong(&Point::y, place, -46), expected.marks);
    };
    constexpr std::size_t TWO_ROWS = 14;
    // Sharing a column limits a meld to 126: {8} is 36 + 36 + 18 + 36 with four cards stacked at
    // 72, while {8, 4} folds twice and leaves gaps of 9.
    check({{8}, {0, 36, 72, 72, 72, 72, 90, 126}, {72}}, TWO_ROWS);
    check({{6, 2}, {0, 36, 72, 108, 108, 126}, {108}}, TWO_ROWS);
    check({{8, 4}, {0, 36, 36, 45, 81, 117, 117, 126}, {36, 117}}, TWO_ROWS);
    check({{6, 4}, {0, 36, 36, 54, 90, 126}, {36}}, TWO_ROWS);
    check({{4}, {0, 36, 72, 108}, {}}, TWO_ROWS);
    // Alone in its column a meld may reach 342, but thirteen cards at full steps would need 432.
    check({{13}, {0, 36, 72, 108, 144, 180, 198, 198, 198, 234, 270, 306, 342}, {180}}, 1);
}

TEST(CardFacts, ATwoIsWildUnlessItStandsInItsOwnPlace) {
    // In "c02a c04-05a" the two fills the place of the three, so it is wild despite its suit;
    // "e02a" below "c03a" is wild because of its suit. With two wilds, as in the last case, the
    // first index is reported.
    for (const auto& [meld, wild] :
         std::vector<std::pair<const char*, std::optional<int>>>{{"c01-03a", {}},
                                                                 {"c02-04a", {}},
                                                                 {"c02a", {}},
                                                                 {"o01a c02-03a", 1},
                                                                 {"c02a c04-05a", 0},
                                                                 {"e02a c03-04a", 0},
                                                                 {"c04a c02a c06a", 1},
                                                                 {"c05a x00a c07a e02a", 1}}) {
        CardIds ids = buracoCards(meld);
        EXPECT_EQ(getJokerIndexOnMeld(ids, false), wild) << meld;
        std::ranges::reverse(ids);
        // Reversing moves the index, so only the presence of a wild is compared.
        EXPECT_EQ(getJokerIndexOnMeld(ids, true).has_value(), wild.has_value()) << meld << " from the top down";
    }
}

TEST(Canastra, AnnouncesEachChangeOfKindOnce) {
    struct Case {
        MeldShape before, now;
        int points;
        bool stars;
    };
    // Seven cards are worth 200 without a wild and 100 with one, and a later change announces the
    // difference: {7} to {8, 7} gives 100 - 200 = -100. Thirteen and fourteen announce their whole
    // 500 and 1000, so {13} to {14} is 1000, not 500.
    for (const auto& [before, now, points, stars] : std::vector<Case>{{{0}, {6}, 0, false},
                                                                      {{0}, {7}, 200, true},
                                                                      {{6}, {7, 3}, 100, false},
                                                                      {{7}, {8}, 0, false},
                                                                      {{7, 3}, {8, 3}, 0, false},
                                                                      {{7}, {8, 7}, -100, false},
                                                                      {{7, 0}, {8}, 100, true},
                                                                      {{12}, {13}, 500, true},
                                                                      {{12}, {14}, 1000, true},
                                                                      {{13}, {13}, 0, false},
                                                                      {{13}, {14}, 1000, true},
                                                                      {{14}, {14}, 0, false}}) {
        const Announcement announced = announcementFor(before, now, true).value_or(Announcement{});
        EXPECT_EQ(announced.points, points) << before.size << " to " << now.size;
        EXPECT_EQ(announced.stars, stars) << before.size << " to " << now.size;
    }
    EXPECT_EQ(announcementFor({6}, {7}, false)->sound, "CanastaOpp");
    EXPECT_EQ(announcementFor({7}, {8, 7}, false)->sound, "");
}

} // namespace
} // namespace kelmora::buraco
