/*
 * Checks the Cacheta rules and the bots' choices directly, with no table or engine running. Hands
 * are written in short form and turned into full ids by `ids`. A rules object takes the vira, if
 * there is one, and a bot is built from such rules and a level. The tests share no state, and a
 * failure names the cards it concerns.
 */
#include "Ids.h"
#include "mobile/cacheta/system/CachetaBot.h"

#include <gtest/gtest.h>

namespace kelmora::cacheta {
namespace {

using enum BotLevel;

TEST(CachetaRules, JokersFollowTheViraInItsColour) {
    const CachetaRules rules(SysCard("o13a12"));
    // A joker is one rank above the vira, from either deck and in either suit of its colour, and
    // 13 wraps round to 1. So the vira o13 makes o01 and c01 jokers, while the other o13 stays an
    // ordinary card.
    for (const std::string& card : ids("o01 c01b"))
        EXPECT_TRUE(rules.isJoker(card)) << card;
    for (const std::string& card : ids("p01 e01 o13b o02"))
        EXPECT_FALSE(rules.isJoker(card)) << card;
    EXPECT_TRUE(CachetaRules(SysCard("p05a04")).isJoker("e06b05"));
}

TEST(CachetaRules, TellsAHandOnGood) {
    const std::pair<const char*, bool> cases[] = {
        {"c07 o07 p07 p07b o08 o09 o10 e11 e13", true}, {"c02 c03 c04 c09 o09 p09 e12 o12 p06", true},
        {"c02 c03 c04 c09 o09 p09 e12 e13 p06", true},  {"c02 c03 c04 c09 o09 p09 e12 o01 p06", false},
        {"c02 c03 c04 c09 o09 e12 e13 p06 p07", false},
    };
    // A hand is on good when one more card would let it go out. In the second row a third 12
    // completes the last meld and p06 is left to discard; the last row is two cards short.
    for (const auto& [hand, onGood] : cases)
        EXPECT_EQ(CachetaRules().isOnGood(ids(hand)), onGood) << hand;
}

TEST(CachetaRules, AClaimedCardMustBeMelded) {
    const CardIds cards = ids("c02 c03 c04 c09 o09 p09 e11 e12 e13 p06");
    EXPECT_TRUE(CachetaRules().findGoingOut(cards));
    EXPECT_TRUE(CachetaRules().findGoingOut(cards, Runs::Counted, "e13a12"));
    // The three melds leave p06 over, so a claim on p06 fails although the same ten cards go out
    // otherwise.
    EXPECT_FALSE(CachetaRules().findGoingOut(cards, Runs::Counted, "p06a05"));
}

TEST(CachetaBot, TakesADiscardThatPutsMoreCardsInMelds) {
    const CardIds hand = ids("e13 c02 c03 c04 c09 o09 p06 o01 e07");
    const struct {
        BotLevel level;
        const char* discard;
        bool takes;
    } cases[] = {{Medium, "c05", true}, {Easy, "c05", false}, {Easy, "p09", true}, {Hard, "o13", false}};
    // Here c05 merely lengthens the run c02 c03 c04, which an easy bot passes up, while p09
    // completes a set of nines. With o13 there would be just a pair, so even the hard bot
    // declines.
    for (const auto& c : cases) {
        const auto plan = CachetaBot(CachetaRules(), c.level).planWithDiscard(hand, ids(c.discard)[0]);
        EXPECT_EQ(plan ? plan->discard : "", c.takes ? "e13a12" : "") << c.discard;
    }
}

TEST(CachetaBot, OnlyAHardOneKeepsPairsAndDeclares) {
    const CachetaRules cacheta(SysCard("p07a06"));
    const struct {
        CachetaRules rules;
        BotLevel level;
        const char *loose, *discard;
        bool declares;
    } cases[] = {
        {cacheta, Medium, "e12 o12 p06 o01", "e12", false},      {cacheta, Hard, "e12 o12 p06 o01", "p06", true},
        {CachetaRules(), Hard, "e12 o12 p06 o01", "p06", false}, {cacheta, Hard, "e12 o12 p06 o06", "e12", true},
        {cacheta, Hard, "e12 o13 p06 o01", "e12", false},
    };
    // Six melded cards and four loose ones make the ten held after a draw. Medium throws the first
    // loose card; Hard throws p06 to keep the two 12s, which leaves it waiting for a third.
    for (const auto& c : cases) {
        const auto plan =
            CachetaBot(c.rules, c.level).planAfterDraw(ids("c02 c03 c04 c09 o09 p09 " + std::string(c.loose)));
        EXPECT_EQ(plan.discard, ids(c.discard)[0]) << c.loose;
        EXPECT_EQ(plan.declares, c.declares) << c.loose;
    }
}

} // namespace
} // namespace kelmora::cacheta
