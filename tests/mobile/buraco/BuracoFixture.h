/*
 * Gives table tests a Buraco vocabulary: cards and melds are looked up in the running round,
 * turned into touch points and fed to the stage's pointers. The helpers keep no copy of the game,
 * so a lookup reflects the round at that moment.
 */
#pragma once

#include "mobile/buraco/BuracoGameScreen.h"
#include "mobile/buraco/Round.h"
#include "support/app/BuracoScript.h"
#include "support/app/TableTest.h"

#include <gmock/gmock.h>

namespace kelmora::buraco {

using test::buracoCards;

class BuracoFixture : public test::TableTest {
protected:
    static BuracoGameScreen& buraco() { return dynamic_cast<BuracoGameScreen&>(table()); }
    static Round& round() { return buraco().round(); }

    /// By a whole or a short id.
    static Card& card(std::string_view id) {
        // Four characters, as in "c07a", go through buracoCards; a longer id such as "p09a09" is
        // looked up unchanged.
        Card* found = round().cards.getCard(id.size() == 4 ? buracoCards(id).front() : std::string(id));
        if (!found)
            throw std::runtime_error(std::string(id) + " is not on the table");
        return *found;
    }

    void tapCards(const CardIds& ids) {
        for (const std::string& id : ids) {
            tap(card(id));
            drain();
        }
    }

    /// Where no meld ever lies.
    void tapFelt() { tapAt(table().gameScreen->localToGlobal({400, 30})); }
    void tapMeld(Team team, int index) { tap(round().melds.of(team).at(index).touchBox()); }
    // The point is kept because the object may move before release() lifts the finger.
    void press(DisplayObject& object) { stage.pointers().press(pressed_ = touchPoint(object).value(), 0); }
    void release() { stage.pointers().release(pressed_, 0); }

    std::string textOf(std::string_view query) { return showing<TextField>(query).text(); }

private:
    Point pressed_;
};

} // namespace kelmora::buraco
