/*
 * Offers a tile for each felt colour and each deck and marks the chosen ones. Taps change color_
 * and deck_ alone, and showChoice redraws the tiles from them. Register and the table hear of the
 * choice in confirm, so closing the overlay drops it.
 */
#include "mobile/graphics/table/CustomGameOverlay.h"

#include "mobile/graphics/component/Card.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

constexpr std::array<const char*, 2> DECKS{Card::TRADITIONAL, Card::SPANISH};

std::string colorTile(std::size_t index) {
    return "tableColor" + std::to_string(index + 1);
}

std::string deckTile(std::size_t index) {
    return "card" + std::to_string(index + 1);
}

} // namespace

CustomGameOverlay::CustomGameOverlay(GameScreen& table)
    : Clip("CustomGameOverlay"), table_(table), deck_(Card::TRADITIONAL) {
    setName("customGameOverlay");
    const Register& store = Register::getInstance();
    for (std::size_t i = 0; i < FELT_COLORS.size(); ++i) {
        const std::string color(FELT_COLORS[i]);
        // A stored value that matches no tile is passed over, which leaves color_ empty; the deck
        // falls back to the traditional one in the same way.
        if (store.getValue("tableColor") == Value(color))
            color_ = color;
        Clip& tile = child(colorTile(i));
        tile.child("color").gotoAndStop(color);
        tile.onTap(own([this, color] {
            // A second tap on the chosen colour clears it, while a deck, once tapped, can only be
            // replaced by the other.
            color_ = color_ == color ? "" : color;
            showChoice();
        }));
    }
    for (std::size_t i = 0; i < DECKS.size(); ++i) {
        const std::string deck = DECKS[i];
        if (store.getValue("cardType") == Value(deck))
            deck_ = deck;
        Clip& tile = child(deckTile(i));
        Card& sample = tile.addChildAt(make<Card>("c12"), 0);
        sample.changeCardType(deck);
        sample.fitInto(tile.child("naipe").bounds());
        text(deckTile(i) + "Text").setText(tr(deck));
        tile.onTap(own([this, deck] {
            deck_ = deck;
            showChoice();
        }));
    }
    child("close").onTap(own([this] { removeFromParent(); }));
    child("confirmBtn").onTap(own(&CustomGameOverlay::confirm));
    showChoice();
}

void CustomGameOverlay::showChoice() {
    for (std::size_t i = 0; i < FELT_COLORS.size(); ++i)
        child(colorTile(i)).gotoAndStop(FELT_COLORS[i] == color_ ? "selected" : "not");
    for (std::size_t i = 0; i < DECKS.size(); ++i)
        child(deckTile(i)).gotoAndStop(DECKS[i] == deck_ ? "selected" : "not");
}

// An empty color_ is stored as well, because FeltColor tells a colour given up, which is empty,
// from one never chosen, which is missing.
void CustomGameOverlay::confirm() {
    Register::getInstance().setValue("tableColor", color_);
    Register::getInstance().saveValue("cardType", deck_);
    table_.setTableType(color_);
    table_.changeCardType(deck_);
    removeFromParent();
}

} // namespace kelmora
