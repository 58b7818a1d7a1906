#pragma once

#include "TableScript.h"
#include "mobile/graphics/table/tricks/TrickGameScreen.h"
#include "mobile/utils/QXStringUtils.h"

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

    Steps turnOf(const std::string& seat) {
        return inOrder({step("setCurrentPlayer", seat), step("show" + facts().name + "PlayTime", 20000, seat)});
    }
    Steps restoredHands() {
        std::vector<Steps> each;
        for (const auto& [seat, held] : hands)
            each.push_back(step("refreshHand", seat, held));
        return anyOrder(each);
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
};

} // namespace kelmora::test
