/*
 * Gives the Domino tests a common way to look at the board and to play on it by touch. Tiles are
 * named by their two numbers, as in "35", and looked up on the board's layer. The gestures aim at
 * the spot where the line would take the tile next, so they follow the line as it grows or
 * shrinks.
 */
#pragma once

#include "mobile/domino/DominoBoard.h"
#include "mobile/domino/DominoGameScreen.h"
#include "support/app/TableTest.h"

namespace kelmora::domino {

/// A Domino table, and a finger that knows its tiles.
class DominoFixture : public test::TableTest {
protected:
    using Ids = std::vector<std::string>;

    const DominoBoard& board() const { return screen->board(); }
    DominoPiece& piece(const std::string& id) const { return board().layer->child<DominoPiece>("piece" + id); }

    Ids hand(const std::string& position) const {
        Ids ids;
        for (const auto& held : board().hand(position).pieces())
            ids.push_back(held->getID());
        return ids;
    }

    Ids line() const {
        Ids ids;
        for (const PlacedTile& placed : board().line().getPieces())
            ids.push_back(placed.tile.id());
        return ids;
    }

    /// Where the outline for that end is drawn, on the stage.
    Point dropPoint(const std::string& id, int side) const {
        return screen->gameScreen->localToGlobal(board().line().getNextPosition(piece(id).tile(), side).position());
    }

    void dragTo(const std::string& id, int side) { drag(piece(id), dropPoint(id, side)); }

    // The first tap picks the tile up, and the pause gives it time to rise before the second tap
    // names the end.
    void tapTo(const std::string& id, int side) {
        tap(piece(id));
        wait(0.2s);
        tapAt(dropPoint(id, side));
    }

    /// Every tile is drawn where, and the way up, it belongs.
    void expectTidyPicture() const {
        for (const PlacedTile& placed : board().line().getPieces()) {
            const DominoPiece& shown = piece(placed.tile.id());
            EXPECT_EQ(shown.position(), placed.position()) << shown.getID();
            // Normalizing the difference lets angles that are a full turn apart count as equal.
            EXPECT_NEAR(normalizedAngle(shown.rotation() - placed.rotation), 0, 1e-6) << shown.getID();
            EXPECT_DOUBLE_EQ(shown.scaleX(), board().line().pieceScale());
            EXPECT_TRUE(shown.showing() && shown.alpha() == 1 && !shown.isFlipped()) << shown.getID();
        }
        for (const std::string& position : screen->directions)
            for (const auto& held : board().hand(position).pieces()) {
                // A selected tile stands RAISE above its slot, so that much distance is still
                // tidy.
                EXPECT_LE((held->position() - held->slot).length(), DominoRow::RAISE) << held->getID();
                EXPECT_EQ(held->isFlipped(), position != "SOUTH") << held->getID();
                EXPECT_TRUE(held->showing() && held->alpha() == 1) << held->getID();
            }
    }

    // Null until a test opens a table; the helpers above use it unchecked, so open one first.
    DominoGameScreen* screen = nullptr;
};

} // namespace kelmora::domino
