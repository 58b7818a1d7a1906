#pragma once

#include "TableScript.h"
#include "mobile/graphics/table/tricks/TrickGameScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::test {

/// What the scripts of Hearts, Spades and Sueca share. Everybody follows suit where they can.
class TrickScript : public TableScript {
protected:
    using Ids = tricks::Ids;
    static constexpr std::array<const char*, 4> CLOCKWISE{"SOUTH", "WEST", "NORTH", "EAST"};

    static Ids ids(const std::string& spaced) { return QXStringUtils::split(spaced, " "); }
    static tricks::TrickGameScreen& game() { return dynamic_cast<tricks::TrickGameScreen&>(table()); }
    static tricks::TrickCard& card(const std::string& id) {
        if (const auto found = game().cards.inHands(id))
            return *found;
        throw std::runtime_error("No hand holds " + id);
    }

    /// The server's record of who holds what.
    std::map<std::string, Ids> hands;

    static std::map<std::string, Ids> wholeDeck() {
        return {{"SOUTH", ids("p02 p09 p13 o03 o10 o12 e04 e12 e01 c05 c10 c11 c01")},
                {"WEST", ids("p03 p04 p05 o02 o04 o05 e02 e03 e05 c02 c03 c04 c06")},
                {"NORTH", ids("p06 p07 p08 o06 o07 o08 e06 e07 e08 c07 c08 c09 c12")},
                {"EAST", ids("p10 p11 p12 p01 o09 o11 o13 o01 e09 e10 e11 e13 c13")}};
    }

    Steps turnOf(const std::string& seat) {
        return inOrder({step("setCurrentPlayer", seat), step("show" + facts().name + "PlayTime", 20000, seat)});
    }

    void sortHand() {
        await("onSortBySuit");
        call("handSorted", "SOUTH", hands["SOUTH"]);
        await("onReadyToPlay");
    }
    void sortAgain() {
        Ids byRank = hands["SOUTH"];
        std::ranges::stable_sort(byRank, {}, [](const std::string& id) { return id.substr(1); });
        call("handSorted", "SOUTH", byRank);
    }

    /// The seat, which has the turn, plays that card; the user by a tap and a drag in turn.
    void play(const std::string& seat, const std::string& id) {
        if (seat == "SOUTH") {
            userTurn();
            for (const std::string& held : hands[seat])
                expectTouchable(card(held));
            if (hands[seat].size() % 2) {
                tap(card(id));
                tapAt({320, 400});
            } else {
                drag(card(id), Point{560, 300});
            }
            EXPECT_EQ(await("onPlay", 1s), listOf(id));
        }
        std::erase(hands[seat], id);
        call("playPiece", seat, id);
    }

    /// Plays the hands out. The leader plays the first card that it holds, and the lead goes round.
    void playTricks(std::size_t leader) {
        while (!hands["SOUTH"].empty()) {
            const char suit = hands[CLOCKWISE[leader % 4]].front()[0];
            for (std::size_t i = 0; i < 4; ++i) {
                const std::string seat = CLOCKWISE[(leader + i) % 4];
                const auto follows = std::ranges::find(hands[seat], suit, [](const auto& id) { return id[0]; });
                send(turnOf(seat));
                play(seat, std::string(follows == hands[seat].end() ? hands[seat].front() : *follows));
            }
            call("endTurn", CLOCKWISE[++leader % 4]);
        }
    }

    /// North has led a spade and the user is to follow. `afterTrick` needs the cards of the trick on the table.
    void restoreAndPlayOn(const Steps& marks, const Steps& afterTrick = {}) {
        hands = {{"SOUTH", ids("o03 e04 c05")},
                 {"WEST", ids("o02 e02 c02")},
                 {"NORTH", ids("o06 c07")},
                 {"EAST", ids("o07 c13")}};
        const Steps trick = anyOrder({step("refreshMeld", "NORTH", "e06"), step("refreshMeld", "EAST", "e07")});
        std::vector<Steps> restored{inOrder({trick, afterTrick}), marks,
                                    step("refreshCaptured", "WEST", ids("p02 p03 p06 p13"))};
        for (const auto& [seat, held] : hands)
            restored.push_back(step("refreshHand", seat, held));
        send(anyOrder({inOrder({step("beginRefresh"), anyOrder(restored), step("endRefresh")}), turnOf("SOUTH")}));

        look();
        EXPECT_TRUE(findShowing("current_player_south"));
        drag(card("o03"), Point{560, 300});
        wait(0.5s);
        EXPECT_TRUE(showsText(tr("firstsuit")));
        play("SOUTH", "e04");
        send(turnOf("WEST"));
        play("WEST", "e02");
        call("endTurn", "EAST");
        playTricks(3);
    }

    /// The end of a hand of Spades or Sueca that brings the winners to `total`.
    void endTeamHand(int total) {
        call("endMatch", Map{{"TEAM1", userWins() ? 80 : 40},
                             {"TEAM2", userWins() ? 40 : 80},
                             {"TOTAL1", userWins() ? total : 1},
                             {"TOTAL2", userWins() ? 1 : total}});
        await("onEndMatch");
    }
};

} // namespace kelmora::test
