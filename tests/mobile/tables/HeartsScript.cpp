#include "TrickScript.h"

namespace kelmora::test {
namespace {

class HeartsScript : public TrickScript {
    void playHand() override {
        hands = {{"SOUTH", ids("p02 p09 p13 o03 o10 o12 e04 e12 e01 c05 c10 c11 c01")},
                 {"WEST", ids("p03 p04 p05 o02 o04 o05 e02 e03 e05 c02 c03 c04 c06")},
                 {"NORTH", ids("p06 p07 p08 o06 o07 o08 e06 e07 e08 c07 c08 c09 c12")},
                 {"EAST", ids("p10 p11 p12 p01 o09 o11 o13 o01 e09 e10 e11 e13 c13")}};
        call("updatePoints", listOf(0, 0, 0, 0));
        call("beginDistribution");
        call("createDeck", 52);
        call("distributeHearts", Ids(hands["SOUTH"].rbegin(), hands["SOUTH"].rend()), hands["WEST"], hands["NORTH"],
             hands["EAST"]);
        await("onScreenReady");
        call("sortHand");
        await("onSortBySuit");
        call("handSorted", "SOUTH", hands["SOUTH"]);
        await("onReadyToPlay");
        passCards();
        playTricks(0);
        call("updatePoints", points());
        call("endMatch", Map{{"SOUTH", 3}, {"WEST", 17}, {"NORTH", 0}, {"EAST", 6}});
        await("onEndMatch");
    }

    /// Everybody passes the last three cards to the left.
    void passCards() {
        call("needToPassCards");
        for (const char* seat : CLOCKWISE)
            call("showHeartsPlayTime", 20000, seat, true);
        look();
        for (const char* id : {"c10", "c11", "c01"})
            tap(card(id));
        tap("pass_cards");
        EXPECT_EQ(await("passCards"), listOf("c10", "c11", "c01"));

        auto before = hands;
        for (std::size_t i = 0; i < 4; ++i) {
            const Ids passed(before[CLOCKWISE[i]].end() - 3, before[CLOCKWISE[i]].end());
            call("moveCardsToChangePile", passed, CLOCKWISE[i]);
            std::ranges::copy(passed, hands[CLOCKWISE[(i + 1) % 4]].end() - 3);
        }
        call("updateHandAfterPass", hands["SOUTH"], hands["WEST"], hands["NORTH"], hands["EAST"]);
        await("onMustSetFirstPlayer");
    }

    Value::List points() const { return listOf(userWins() ? 40 : 70, 102, 55, 61); }
    void endGame() override { call("endGameHearts", Value(), points()); }

    void reconnect() override {
        hands = {{"SOUTH", ids("o03 e04 c05")},
                 {"WEST", ids("o02 e02 c02")},
                 {"NORTH", ids("o06 c07")},
                 {"EAST", ids("o09 c13")}};
        const Steps trick =
            inOrder({anyOrder({step("refreshMeld", "NORTH", "e06"), step("refreshMeld", "EAST", "e09")}),
                     step("refreshFirstHand", "NORTH", true)});
        const Steps restored = anyOrder({restoredHands(), trick, step("refreshBid", "WEST", 1, -1),
                                         step("refreshCaptured", "WEST", ids("p02 p03 p06 p10"))});
        send(inOrder({step("beginRefresh"), restored, step("endRefresh"), turnOf("SOUTH"),
                      step("updatePoints", listOf(4, 9, 0, 13))}));
        play("SOUTH", "e04");
        send(turnOf("WEST"));
        play("WEST", "e02");
        call("endTurn", "EAST");
        playTricks(3);
    }
};

const bool entered = TableScript::enter<HeartsScript>({.name = "Hearts", .gameType = "HEARTS"});

} // namespace
} // namespace kelmora::test
