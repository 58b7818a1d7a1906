/*
 * Fills the end-of-hand panels from two sources: the table gives names, pictures and VIP marks,
 * and TeamScores carries the points read from the game info. Children are found by name, so the
 * symbol needs a logo, a player block for each of the table's directions and the text fields
 * written here.
 */
#include "mobile/graphics/table/tricks/MatchPanel.h"

#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::tricks {

TeamScores TeamScores::read(const Map& gameInfo) {
    const auto number = [&](const char* key) { return gameInfo.getValue(key).toInt(); };
    return {{number("TEAM1"), number("TEAM2")}, {number("TOTAL1"), number("TOTAL2")}};
}

MatchPanel::MatchPanel(std::string_view symbol, const GameScreen& table) : Clip(symbol) {
    addChild(table.getGameLogo()).fitInto(child("logo").bounds());
    setTouchable(false);
}

void MatchPanel::showPlayers(const GameScreen& table) {
    for (const std::string& position : table.directions) {
        const Clip& block = child(position + "Player");
        block.text("playerName").setText(table.getNickByPosition(position));
        auto& avatar = block.child<Avatar>("avatar");
        avatar.gotoAndStop("buraco");
        // An empty seat, or one without a name, keeps the "buraco" frame set above.
        if (const Avatar* seated = table.seats().avatarAt(position); seated && !seated->playerName.empty())
            sharesSeatPictures ? avatar.showSameAs(*seated) : avatar.showPlayer(seated->playerName, std::nullopt);
        avatar.child("bottom_left").setVisible(table.getUserVip(position));
    }
}

void MatchPanel::writeTeamScores(const TeamScores& scores, Clip& totalsRow) {
    const auto [ours, theirs] = scores.hand;
    // The verdict compares this hand alone: 120 against 80 reads "youWon" even if the totals say
    // otherwise, and equal points read "youTied".
    text("winText").setText(tr(ours > theirs   ? "youWon"
                               : ours < theirs ? "youLose"
                                               : "youTied") +
                            "\n" + tr("thisTurn"));
    text("t1Current").setText(ours);
    text("t2Current").setText(theirs);
    // The totals are looked up in the row that the caller passes, the hand's points in the panel
    // itself.
    totalsRow.text("t1Total").setText(scores.totals[0]);
    totalsRow.text("t2Total").setText(scores.totals[1]);
}

} // namespace kelmora::tricks
