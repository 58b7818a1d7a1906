/*
 * Checks the lobby's rules on plain values, without a booted app or a stage: the order of games,
 * room lists and head counts, bet labels, the level picked for a quick start, table colours and
 * list pages. The functions get all their input as arguments, so the tests share no state and can
 * run in any order. Many inputs sit on either side of a limit, so a shifted limit shows up as a
 * failing row.
 */
#include "mobile/graphics/lobby/BetLevels.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomList.h"
#include "mobile/graphics/lobby/TableGeometry.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

using testing::ElementsAre;
using testing::Field;
using Games = std::vector<std::string>;

TEST(GameList, MovesOrInsertsAGameInFrontUnlessItIsEmpty) {
    // Copied by value because the call changes the list in place. A game already in the list moves
    // to the front, one not in it is inserted there, and an empty list stays empty.
    for (auto [game, list, expected] :
         std::vector<std::tuple<std::string, Games, Games>>{{"b", {"a", "b", "c"}, {"b", "a", "c"}},
                                                            {"d", {"a", "b"}, {"d", "a", "b"}},
                                                            {"a", {"a"}, {"a"}},
                                                            {"a", {}, {}}}) {
        GameChoiceScreen::swapListFirstElement(game, list);
        EXPECT_EQ(list, expected);
    }
}

TEST(RoomList, PricesBingoCardsByArgumentOrPlaceAndSkipsUnknownRooms) {
    // Without an argument the price follows from the level, 10 for LEVEL_1 and 2000 for LEVEL_3,
    // while LEVEL_2 takes its own 300. CASINO yields no entry, and the argument of GALERA is
    // dropped.
    EXPECT_THAT(parseRoomList({"LEVEL_1", "LEVEL_2:300", "LEVEL_3", "CASINO", "GALERA:5"}),
                ElementsAre(Field(&RoomEntry::argument, "10"), Field(&RoomEntry::argument, "300"),
                            Field(&RoomEntry::argument, "2000"), Field(&RoomEntry::argument, "")));
}

TEST(RoomList, SumsTheTournamentLevelsOnlyWhenAllAreThere) {
    Map counts{
        {"torneio_truco_Level0", 1}, {"torneio_truco_Level1", 2}, {"torneio_truco_Level30", 3}, {"bingo_level_2", 9}};
    // With Level50 absent the answer is 2, the same as the Level1 count, and not the partial sum
    // of 6. Once it is there, 1 + 2 + 3 + 4 gives 10.
    EXPECT_EQ(playersInRoom(counts, "TORNEIO", "truco"), 2);
    counts.putValue("torneio_truco_Level50", 4);
    EXPECT_EQ(playersInRoom(counts, "TORNEIO", "truco"), 10);
    EXPECT_EQ(playersInRoom(counts, "LEVEL_2", "bingo"), 9);
    EXPECT_EQ(playersInRoom(counts, "GALERA", "truco"), 0);
}

TEST(BetLevels, BetsAreShortenedWithoutLosingTheirSize) {
    // Small thousands are cut down to halves, so 1499 reads 1k and 1999 reads 1.5k, while millions
    // are cut down to whole ones, so 2,500,000 reads 2mi. The value -1 is a mark for no limit, not
    // an amount.
    for (const auto& [bet, text] : std::map<int, std::string>{{-1, "SEM LIMITE"},
                                                              {999, "999"},
                                                              {1000, "1k"},
                                                              {1499, "1k"},
                                                              {1500, "1.5k"},
                                                              {1999, "1.5k"},
                                                              {2000, "2k"},
                                                              {400'000, "400k"},
                                                              {2'500'000, "2mi"},
                                                              {25'000'000, "25mi"}})
        EXPECT_EQ(formatBet(bet), text);
}

TEST(BetLevels, PlayNowPicksByCoinsWherePeopleArePlaying) {
    struct Case {
        std::optional<int> coins;
        std::vector<int> counts;
        int level;
    };
    // The level can lie beyond the counts: 1,000,000 coins with a single count gives 5, so it must
    // not be used as an index unchecked. With 2,000,000 coins the busiest place wins, index 2 with
    // 4 people. Unknown coins go by the people too, and no counts at all gives 0 even for 50,000
    // coins.
    for (const Case& c : std::vector<Case>{{3000, {0, 0, 5}, 0},
                                           {3000, {2, 0}, 1},
                                           {2000, {9, 9, 9}, 0},
                                           {1'000'000, {2}, 5},
                                           {2'000'000, {3, 0, 4, 0, 0, 0, 1}, 2},
                                           {std::nullopt, {0, 2}, 1},
                                           {50'000, {}, 0}})
        EXPECT_EQ(playNowLevel(c.coins, c.counts), c.level) << c.coins.value_or(-1);
}

TEST(BetLevels, APageHasTheColourOfTheLastTypeThatStartsBeforeIt) {
    // The last element is the page where a type starts, accepted as a number or as text. The entry
    // with one element is skipped instead of failing, so the starts are 1, 5 and 9.
    const auto types =
        BetLevel::parseAll(listOf(listOf("A_SL1", 1, 1, 1, 1, 1), listOf("short"),
                                  listOf("A_SL2", "1", "1", "1", "1", "5"), listOf("A_SL3", 1, 1, 1, 1, 9)));
    EXPECT_EQ(tableColorOfPage(types, 4), "green");
    // A start page already belongs to the new type: page 5 is blue, while page 4 still takes green
    // from the type that starts at 1.
    EXPECT_EQ(tableColorOfPage(types, 5), "blue");
    EXPECT_EQ(tableColorOfPage(types, 12), "red");
    EXPECT_EQ(tableColorOfPage({}, 3), "green");
}

TEST(TableGeometry, TheNextPageCountsAsShownAfterAHundredUnits) {
    const tableGeometry::ListLayout list{9};
    // Pages count from 1, and the limit itself still belongs to the earlier page: 100 units is
    // page 1, 101 is page 2. Six full page heights put page 7 at the top.
    EXPECT_EQ(list.pageAt(100), 1);
    EXPECT_EQ(list.pageAt(101), 2);
    EXPECT_EQ(list.pageAt(list.pageHeight() * 6), 7);
}

} // namespace
} // namespace kelmora
