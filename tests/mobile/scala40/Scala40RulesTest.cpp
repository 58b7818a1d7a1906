/*
 * Checks the rule functions of Scala 40 on card ids given as plain text, without a table or a
 * server. Most tests walk through inputs with their expected results, so a further case is often
 * one more row. The last one checks a property instead: no card sticks out of the board, however
 * many melds lie on it up to 30.
 */
#include "mobile/scala40/Scala40Rules.h"

#include <gtest/gtest.h>

namespace kelmora::scala40 {
namespace {

const std::string JOKER = "x00a00";

TEST(Scala40Rules, CountsAMeld) {
    // An ace counts 1 below a two but 11 above a king or in a set: 12-13-1 gives 10 + 10 + 11 =
    // 31. A joker counts as the card it stands for, so 5-joker-7 is 5 + 6 + 7 = 18.
    const std::vector<std::pair<Ids, int>> cases{{{"o07", "o08", "o09"}, 24},        {{"o12", "o13", "o01"}, 31},
                                                 {{"o01", "o02", "o03"}, 6},         {{"o05", JOKER, "o07"}, 18},
                                                 {{"o13", "c13", JOKER}, 30},        {{"o01", "c01", JOKER}, 33},
                                                 {{"o11", "o12", JOKER}, 30},        {{"o12", "o13", JOKER}, 31},
                                                 {{"o12", "o13", "o01", JOKER}, 42}, {{"o01", JOKER, "o03"}, 6}};
    for (const auto& [meld, points] : cases)
        EXPECT_EQ(calcMeldPoints(meld), points) << testing::PrintToString(meld);
}

TEST(Scala40Rules, TellsAnExchangeFromAnAddition) {
    EXPECT_TRUE(replacesJoker({"o05a04", JOKER, "o07a06"}, {"o06a05"}));
    EXPECT_FALSE(replacesJoker({"o05a04", JOKER, "o07a06"}, {"o08a07"}));
    EXPECT_TRUE(replacesJoker({"o05a04", "c05a04", JOKER}, {"p05a04"}));
    EXPECT_FALSE(replacesJoker({"o05a04", "o06a05", "o07a06"}, {"o08a07"}));
}

TEST(Scala40Rules, HoldsBackACardThatAMeldCanSpare) {
    Melds melds{{"o13a12", "c13a12", "p13a12"},
                {"e02a01", "e03a02", "e04a03", "e05a04"},
                {"c02a01", "c03a02", "c04a03", "c05a04"}};
    holdBackDiscard(melds);
    EXPECT_EQ(melds[1], (Ids{"e03a02", "e04a03", "e05a04"}));
    // The set of three and the other run of four must stay whole, 3 + 4 = 7, so a single card is
    // held back.
    EXPECT_EQ(melds[0].size() + melds[2].size(), 7u);
}

TEST(Scala40Rules, GradesATotal) {
    for (const auto& [points, danger] :
         {std::pair{60, Danger::Low}, {61, Danger::Medium}, {81, Danger::High}, {101, Danger::Out}})
        EXPECT_EQ(dangerOf(points, 101), danger);
}

TEST(Scala40Rules, ShrinksTheBoardUntilEveryCardIsInside) {
    constexpr Size CARD{95, 132}, AREA{750, 368};
    for (std::size_t melds = 1; melds <= 30; ++melds) {
        const BoardLayout board = layOutBoard(std::vector<std::size_t>(melds, 3 + melds % 2), CARD, AREA);
        for (const auto& meld : board.places) {
            // Places are card centres, so half of the scaled card is added to reach its edge.
            EXPECT_LE(meld.back().x + CARD.width / 2 * board.scale, AREA.width);
            EXPECT_LE(meld.back().y + CARD.height / 2 * board.scale, AREA.height);
        }
    }
    EXPECT_EQ(layOutBoard({3, 4}, CARD, AREA).scale, 1);
}

} // namespace
} // namespace kelmora::scala40
