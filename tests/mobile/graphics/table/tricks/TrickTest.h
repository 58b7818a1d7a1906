#pragma once

#include "mobile/graphics/table/tricks/TrickGameScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"

namespace kelmora::test {

using tricks::Ids;

inline Ids ids(const std::string& spaced) {
    return QXStringUtils::split(spaced, " ");
}

/// A trick table with four players seated, and the server's side of its common steps.
class TrickTest : public TableTest {
protected:
    // A whole deck, for Hearts and Spades.
    const Ids south = ids("p02 p09 p13 o03 o10 o12 e04 e12 e01 c05 c10 c11 c01");
    const Ids west = ids("p03 p04 p05 o02 o04 o05 e02 e03 e05 c02 c03 c04 c06");
    const Ids north = ids("p06 p07 p08 o06 o07 o08 e06 e07 e08 c07 c08 c09 c12");
    const Ids east = ids("p10 p11 p12 p01 o09 o11 o13 o01 e09 e10 e11 e13 c13");

    void open(const std::string& gameType) {
        openOnline<tricks::TrickGameScreen>(gameType);
        seatPlayers();
    }
    static tricks::TrickGameScreen& game() { return dynamic_cast<tricks::TrickGameScreen&>(table()); }
    static tricks::TrickCard& card(const std::string& id) {
        if (const auto found = game().cards.inHands(id))
            return *found;
        throw std::runtime_error("No hand holds " + id);
    }
    static Ids hand() { return tricks::idsOf(game().cards.hand(Seat::South)); }
    static bool isLit(const std::string& position) { return table().obj("current_player_" + position).visible(); }
    static std::string label(Seat seat) { return game().labels.label(seat).text("label").text(); }

    void turn(const std::string& position) {
        call("setCurrentPlayer", position);
        call("show" + table().getGameName() + "PlayTime", 20000, position);
        drain();
    }
    /// Pairs of seat and card: "WEST p03 NORTH p06".
    void play(const std::string& plays) {
        const Ids words = ids(plays);
        for (std::size_t i = 0; i < words.size(); i += 2)
            call("playPiece", words[i], words[i + 1]);
        drain();
    }
    void tapFelt() { tapAt({320, 400}); }

    /// Selects the card and taps the felt: it must be sent, or refused with that message.
    void expectPlay(const std::string& id, const std::string& refusal = {}) {
        const int before = server.count("onPlay");
        tap(card(id));
        tapFelt();
        wait(0.6s);
        ASSERT_EQ(server.count("onPlay"), before + (refusal.empty() ? 1 : 0)) << id;
        if (refusal.empty())
            EXPECT_EQ(server.last("onPlay"), listOf(id));
        else
            EXPECT_TRUE(showsText(tr(refusal))) << refusal;
    }
};

} // namespace kelmora::test
