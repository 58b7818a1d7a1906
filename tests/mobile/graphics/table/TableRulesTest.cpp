/*
 * Checks the table's rules as plain values: how far a bet may go, which felt colour applies, who
 * won a match and how the change in points and credits is worded. Bet ranges and match results
 * stay as they were built, so their expectations stand alone. A FeltColor remembers earlier calls,
 * so its lines build on each other and must keep their order.
 */
#include "mobile/graphics/table/BetRange.h"
#include "mobile/graphics/table/FeltColor.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/utils/ResourceBundle.h"

#include <gtest/gtest.h>

namespace kelmora {
namespace {

TEST(BetRange, StaysBetweenTheMinimumAndWhatThePlayerMayBet) {
    const BetRange range{100, 1000, 800};
    EXPECT_EQ(range.betAt(0), 100);
    // The span runs from 100 to 800, because the player's 800 is below the table's 1000. Whole
    // numbers lose a little on the way: offset 150 gives 451, while a bet of 450 gives offset 149.
    EXPECT_EQ(range.betAt(150), 451);
    EXPECT_EQ(range.betAt(BetRange::TRAVEL), 800);
    EXPECT_EQ(range.stepUp(750), 800);
    EXPECT_EQ(range.stepDown(150), 100);
    EXPECT_EQ(range.knobOffsetOf(450), 149);
    // A maximum of -1 sets no table limit, so the player's 800 is the cap. With a real maximum of
    // 300 the lower of the two counts.
    EXPECT_EQ((BetRange{100, -1, 800}.stepUp(800)), 800);
    EXPECT_EQ((BetRange{100, 300, 800}.betAt(BetRange::TRAVEL)), 300);
    // Minimum and cap are both 100 here, so the span is zero and must not be divided by.
    EXPECT_EQ((BetRange{100, -1, 100}.knobOffsetOf(100)), 0);
}

TEST(FeltColor, ThePlayersColourWinsAndTheServersComesBack) {
    FeltColor felt;
    EXPECT_EQ(felt.choose("RANKEADAPRO_5", std::nullopt), 3);
    EXPECT_EQ(felt.choose("RANKEADAPRO_7", "blue"), 2);
    // The 4 cannot be left over from the first call, which gave 3. It belongs to level 7 and was
    // kept while blue was shown.
    EXPECT_EQ(felt.choose("", ""), 4) << "also what came while the player's colour hid it";
    EXPECT_EQ(felt.choose("RANKEADAPRO_2", ""), 4) << "a level without a colour";

    FeltColor plain;
    EXPECT_EQ(plain.choose("GALERA", std::nullopt), std::nullopt);
    EXPECT_EQ(plain.choose("RANKEADAPRO_2", "blue"), 2);
    EXPECT_EQ(plain.choose("", ""), 1);
}

TEST(MatchResult, DecidesTheWinner) {
    const struct {
        const char* game;
        int mine, theirs;
        // A nick given here outranks the points: 9 against 3 is still lost when bia is the winner.
        const char* winnerNick;
        // HEARTS is won by the fewer points, so 30 beats 45. A tie ranks as won in BURACO but not
        // in CHESS, hence the separate flag below.
        Outcome outcome;
        bool ranksAsWon;
    } cases[] = {
        {"BURACO", 2000, 1500, "", Outcome::Won, true}, {"BURACO", 1500, 1500, "", Outcome::Tied, true},
        {"CHESS", 1, 1, "", Outcome::Tied, false},      {"DAMAS", 0, 1, "", Outcome::Lost, false},
        {"HEARTS", 30, 45, "", Outcome::Won, true},     {"TRILHA", 9, 3, "bia", Outcome::Lost, false},
        {"TRILHA", 3, 9, "ana", Outcome::Won, true},
    };
    for (const auto& c : cases) {
        const MatchResult result{{"ana"}, {"bia"}, c.mine, c.theirs, c.winnerNick};
        EXPECT_EQ(result.outcome(c.game), c.outcome) << c.game << c.mine;
        EXPECT_EQ(result.isWinner(c.game), c.ranksAsWon) << c.game << c.mine;
    }
}

TEST(MatchResult, SetsThePlayerAgainstTheBestOfTheOthers) {
    const std::map<std::string, std::string> nicks{{"SOUTH", "s"}, {"NORTH", "n"}, {"EAST", "e"}, {"WEST", "w"}};
    const auto hearts =
        MatchResult::singleGameFinal(nicks, {{"SOUTH", 30}, {"NORTH", 45}, {"EAST", 52}, {"WEST", 60}}, "HEARTS");
    // The best of the others is the lowest in HEARTS: 45 out of 45, 52 and 60.
    EXPECT_EQ(hearts.team2points, 45);
    EXPECT_TRUE(hearts.leads("SOUTH", "HEARTS"));
    EXPECT_FALSE(hearts.leads("WEST", "HEARTS"));
    EXPECT_EQ(hearts.nickInSlot(2), "w");
    // All scores but the player's are negative, so a maximum that started from 0 would give 0
    // instead of -1.
    EXPECT_EQ(MatchResult::singleGameFinal(nicks, {{"SOUTH", 0}, {"NORTH", -2}, {"EAST", -1}}, "CACHETA").team2points,
              -1);

    const auto pair =
        MatchResult::singleGameFinal({{"SOUTH", "s"}, {"NORTH", "n"}}, {{"SOUTH", 1}, {"NORTH", 4}}, "PIFPAF");
    EXPECT_FALSE(pair.single());
    EXPECT_EQ(pair.nickInSlot(3), "n");
}

TEST(MatchResult, ReadsTheRankingAndWordsIt) {
    EXPECT_EQ(RankingEntry::parse("3/12/150/x/25/120")->positionText(), "+25 pts  (12º)");
    // An unreadable number counts as 0 and keeps the entry, whereas too few fields give no entry
    // at all.
    EXPECT_EQ(RankingEntry::parse("3/7/-40/x/oops/0")->positionText(), "0 pts  (7º)");
    EXPECT_FALSE(RankingEntry::parse("3/12"));
    EXPECT_EQ(ownPointChange("x"), 0);

    EXPECT_EQ(creditsMessage(true, 150, 25), tr("youGainCreditsAndPoints", 150, 25));
    EXPECT_EQ(creditsMessage(true, 0, 25), tr("youGainPoints", 25));
    // A winner's credit loss goes unmentioned, and losses are worded as positive amounts, so -8
    // becomes 8.
    EXPECT_EQ(creditsMessage(true, -5, -8), tr("youLostPoints", 8));
    EXPECT_EQ(creditsMessage(false, 10, -3), tr("youGainCreditsAndLosePoints", 10, 3));
    EXPECT_EQ(creditsMessage(false, -40, -8), tr("youLostCreditsAndPoints", 40, 8));
    EXPECT_EQ(creditsMessage(false, -40, 0), tr("youLostCredits", 40));
    // A point gain after a lost match has its own text, and the 40 credits lost are left out of
    // it.
    EXPECT_EQ(creditsMessage(false, -40, 2), tr("youGainPoints2", 2));
    EXPECT_EQ(creditsMessage(false, 0, -8), tr("youLostPoints", 8));
}

} // namespace
} // namespace kelmora
