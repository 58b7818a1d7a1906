#pragma once

#include "mobile/graphics/table/rummy/RummyGameScreen.h"
#include "mobile/graphics/table/rummy/RummyTutorial.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"

namespace kelmora::test {

/// A rummy table, and a finger that knows its cards.
class RummyTest : public TableTest {
protected:
    using Ids = rummy::Ids;

    static rummy::RummyGameScreen& rummyTable() { return dynamic_cast<rummy::RummyGameScreen&>(table()); }
    static rummy::RummyCards& cards() { return rummyTable().cards(); }
    static int page() { return rummyTable().tutorial().page(); }
    static Ids hand(const std::string& seat = "SOUTH") { return rummy::idsOf(cards().getHandList(seat)); }
    static Point onStage(Point onTable) { return table().gameScreen->localToGlobal(onTable); }

    static Card& card(const std::string& id) {
        const auto found = cards().getCard(id);
        if (!found)
            throw std::runtime_error("No card " + id);
        return *found;
    }

    /// The look of each card's meld mark from left to right, "-" for none.
    static std::string marks() {
        std::string looks;
        for (const auto& held : cards().myHand()) {
            const Clip& mark = held->child("cardMeldMark");
            looks += mark.visible() ? std::to_string(mark.currentFrame()) : "-";
        }
        return looks;
    }

    /// Takes the card by its corner and carries its centre to a point of the table.
    void carry(Card& moved, Point to) {
        const Point grip = moved.localToGlobal({-60, -80});
        dragAt(grip, onStage(to) + grip - moved.localToGlobal({}));
    }

    /// Takes the card by a point of it, carries it until the finger is at that point of the table and lets go. Tells
    /// whether it glowed.
    bool glowsWhenDropped(Card& moved, Point grip, Point finger) {
        stage.pointers().press(moved.localToGlobal(grip));
        stage.pointers().move(onStage(finger));
        const bool glows = moved.highlight();
        wait(0.1s);
        stage.pointers().release(onStage(finger));
        settle();
        return glows;
    }

    /// Drops the card with the finger low on the discard pile, still holding it by its corner.
    void dropOnPile(Card& moved) {
        const Rect pile = table().obj("discard").stageBounds();
        dragAt(moved.localToGlobal({-60, -80}), {pile.center().x, pile.bottom() - 10});
    }

    /// Before the draw, only an attempt to discard is answered.
    void expectDiscardsToAwaitTheDraw(const std::string& id) {
        const Point pile = table().obj("discard").position();
        const Point besideItsNeighbour = cards().myHand().at(3)->position() + Point{30, 0};
        for (const auto& [seat, to, told] :
             {std::tuple{"SOUTH", besideItsNeighbour, false}, {"SOUTH", pile, true}, {"WEST", pile, false}}) {
            call("setCurrentPlayer", seat);
            rest();
            carry(card(id), to);
            wait(0.2s);
            EXPECT_EQ(showsText(tr("mustbuy")), told) << seat << " " << to.x;
            rest();
            expectTidyHand();
        }
        EXPECT_EQ(server.count("onPlayMobile"), 0);
    }

    /// Until nothing moves.
    void rest() {
        drain();
        wait(0.6s);
    }

    static void expectTidyHand() {
        Point slot = table().obj("hand_south").position();
        for (const auto& held : cards().myHand()) {
            EXPECT_LT((held->position() - slot).length(), 0.01) << held->value();
            EXPECT_TRUE(held->showing() && !held->fliped() && held->alpha() == 1) << held->value();
            slot.x += cards().layout.southStep;
        }
    }
};

} // namespace kelmora::test
