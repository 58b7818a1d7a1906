/*
 * Supplies the steps of a rummy turn. A user's step drags or taps on the table, checks the
 * reported play with expectPlay, and then sends the server's answer that carries it out. userDraws
 * comes before userDiscards, and eastPlays ends by giving the turn back to the user.
 */
#pragma once

#include "TableScript.h"
#include "mobile/graphics/table/rummy/RummyGameScreen.h"
#include "support/app/BuracoScript.h"

namespace kelmora::test {

/// The turns that Cacheta and Scala 40 share: a card drawn and a card discarded.
class RummyScript : public TableScript {
protected:
    // Each play is answered with true, and the reply is in place before the first one can be made.
    RummyScript() { server.reply("onPlayMobile", true); }

    static rummy::RummyCards& cards() { return dynamic_cast<rummy::RummyGameScreen&>(table()).cards(); }

    Map nicks() const {
        Map all;
        for (const std::string& seat : facts().seats)
            all.putValue(seat, nickAt(seat));
        return all;
    }

    Value::List expectPlay(const char* kind, const Value& played) {
        const Value::List play = await("onPlayMobile", 1s);
        EXPECT_EQ(listOf(play.at(0), play.at(1)), listOf(kind, played));
        // Returned whole, as some plays carry a third value for the caller to check.
        return play;
    }

    void userDraws(const std::string& id) {
        userTurn();
        wait(0.6s);
        for (const auto& held : cards().myHand())
            expectTouchable(*held);
        EXPECT_TRUE(findShowing("current_player_south"));
        drag(*cards().deckList.back(), table().obj("myPlayerArea"));
        // The report names no card; the id comes with the server's answer below.
        expectPlay("BUYPILE_CLIKED", listOf());
        call("boughtFromDrawDeck", "SOUTH", id, "c01b01");
    }

    void userDiscards(const std::string& id) {
        look();
        wait(0.6s);
        tap(*cards().getCard(id));
        tapAt(table().obj("discard").localToGlobal({}));
        expectPlay("DISCARDPILE_CLIKED", listOf(id));
        call("discardCard", "SOUTH", id, 1);
    }

    /// Takes the user's discard and throws it back.
    void eastPlays(const std::string& id) {
        // Needs the card to be on the discard pile, so it follows userDiscards with the same id.
        call("setCurrentPlayer", "EAST");
        call("boughtDiscardPile", "EAST", id);
        call("discardCard", "EAST", id, 1);
        call("setCurrentPlayer", "SOUTH");
    }
};

} // namespace kelmora::test
