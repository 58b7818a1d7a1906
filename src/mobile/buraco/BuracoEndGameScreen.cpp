/*
 * Fills and shows the score sheet of one hand. setUp places the logo, fills four player slots and
 * one column of scores per side, then starts the music and the reading clock. The clock and the
 * button both end in close, which takes the sheet away and hands control back to the table.
 */
#include "mobile/buraco/BuracoEndGameScreen.h"

#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/sound/SoundMananger.h"

namespace kelmora::buraco {
namespace {

constexpr Seconds READING_TIME = 10s;

// `field` is a text field's name without its column digit, and `key` is the entry in the side's
// scores.
struct Row {
    const char* field;
    const char* key;
};

/// A sheet draws only the rows of its own game.
constexpr std::array<Row, 10> ROWS{{
    {"mesa", "MELD"},
    {"limpas", "PURE_CANASTA"},
    {"sujas", "DIRTY_CANASTA"},
    {"c500", "500_CANASTA"},
    {"c1000", "1000_CANASTA"},
    {"redThree", "RED_THREE"},
    {"batida", "WINNER_BONUS"},
    {"morto", "FOOT"},
    {"maos", "CARDS_IN_HAND"},
    {"totalMatch", "TOTAL"},
}};

using Slots = std::array<const char*, 4>;
constexpr Slots FOUR_SEATS{"SOUTH", "NORTH", "WEST", "EAST"};
// Two players take the middle slots, so SOUTH stays on the left half (slots 0 and 1) and NORTH on
// the right.
constexpr Slots TWO_SEATS{"", "SOUTH", "NORTH", ""};

} // namespace

BuracoEndGameScreen::BuracoEndGameScreen(GameScreen& table, const Variant& variant, HandResult result,
                                         std::array<std::int64_t, 2> earlierTotals)
    : Clip(variant.isTranca ? "TrancaEndGameScreen" : "BuracoEndGameScreen"), table_(table),
      fourSeats_(variant.isFourPlayers), result_(std::move(result)), earlierTotals_(earlierTotals) {}

void BuracoEndGameScreen::setUp() {
    addChild(table_.getGameLogo()).fitInto(child("logo").bounds());
    const Slots& slots = fourSeats_ ? FOUR_SEATS : TWO_SEATS;
    for (std::size_t slot = 0; slot < slots.size(); ++slot)
        fillSlot(slot, slots[slot]);
    for (std::size_t side = 0; side < result_.scores.size(); ++side)
        fillRows(side);

    SoundMananger::playLoop("EndGameMusic");
    after(READING_TIME, own(&BuracoEndGameScreen::close));
    child("nextBtn").onTap(own(&BuracoEndGameScreen::close));
}

void BuracoEndGameScreen::fillRows(std::size_t side) {
    const std::string column = std::to_string(side + 1);
    const Map& scores = result_.scores[side];
    // Side 0 fills "mesa1" and side 1 "mesa2". A field that the sheet does not draw is skipped,
    // and a score that the result lacks shows as 0.
    for (const auto& [field, key] : ROWS)
        if (auto* cell = find<TextField>(field + column))
            cell->setText(scores.hasValue(key) ? scores.getValue(key).toString() : "0");
    text("lastMatchs" + column).setText(std::to_string(earlierTotals_[side]));
    text("total" + column).setText(result_.gameTotals[side]);
}

void BuracoEndGameScreen::fillSlot(std::size_t slot, const std::string& position) {
    auto& avatar = child<Avatar>("player_" + std::to_string(slot));
    const Avatar* seated = table_.seats().avatarAt(position);
    avatar.setVisible(seated != nullptr);
    if (!seated)
        return;
    const std::string nick = table_.getNick(position);
    text("player_name_" + std::to_string(slot)).setText(nick);
    avatar.gotoAndStop("buraco");
    // A seat without a player name keeps the plain "buraco" frame.
    if (!seated->playerName.empty())
        avatar.showSameAs(*seated);
    avatar.child(slot < 2 ? "bottom_left" : "bottom_right").setVisible(!nick.empty() && table_.getUserVip(position));
}

void BuracoEndGameScreen::close() {
    // Cancels the clock first, or it could close the sheet a second time after a tap on the
    // button.
    cancelCallbacks();
    SoundMananger::stopLoop();
    removeFromParent();
    table_.onMatchEnded();
}

} // namespace kelmora::buraco
