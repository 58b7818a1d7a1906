/*
 * Builds the list rows from symbols and fills them with a team's standing or a game's sides. A
 * game of exactly two sides becomes a duel row, and any other number becomes a grid whose height
 * grows with its lines. Both kinds and the standing row start from the same helper, which sets the
 * highlight.
 */
#include "mobile/tournament/RoundRows.h"

#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/tournament/TournamentLook.h"

namespace kelmora::tournament {
namespace {

constexpr double GRID_PITCH = 30;
constexpr double GRID_MARGIN = 8;

std::shared_ptr<Clip> makeRow(std::string_view symbol, bool mine) {
    const auto row = make<lobbyLook::NameClip>(symbol);
    row->child("myPlayerListBackground").setVisible(mine);
    return row;
}

std::shared_ptr<Clip> makeDuel(const Side& left, const Side& right, bool mine) {
    const auto row = makeRow("TournamentGameRow", mine);
    const auto show = [&row](const std::string& name, const Side& side, const Side& other) {
        showLines(row->child(name), side.players);
        // At 0 to 0 the point texts stay as the symbol has them. At 3 to 0 both are written, the
        // zero included.
        if (side.points != 0 || other.points != 0)
            row->text(name + "Points").setText(side.points);
        // A tie shows no trophy on either side.
        row->child(name + "Trophy").setVisible(side.points > other.points);
    };
    show("left", left, right);
    show("right", right, left);
    return row;
}

/// Two teams to a line.
std::shared_ptr<Clip> makeGrid(const std::vector<Side>& sides, bool mine) {
    const auto row = makeRow("TournamentGridRow", mine);
    // Starts one line too high because the first left cell moves down before it is placed: -22
    // becomes 8.
    double y = GRID_MARGIN - GRID_PITCH;
    for (std::size_t place = 0; place < sides.size(); ++place) {
        const bool left = place % 2 == 0;
        y += left ? GRID_PITCH : 0;
        Clip& cell = row->addChild(makeClip("TournamentGridCell"));
        cell.gotoAndStop(left ? "left" : "right");
        cell.setY(y);
        // A side without players is a bye. Of a larger team the first player alone is named.
        cell.text("nick").setText(sides[place].players.empty() ? "BYE" : sides[place].players.front());
        cell.text("points").setText(sides[place].points);
    }
    // Four sides put cells at 8, 8, 38 and 38, which gives a height of 76. Three sides give the
    // same, with the right half of the last line empty.
    const double height = y + GRID_PITCH + GRID_MARGIN;
    row->child("myPlayerListBackground").setHeight(height);
    row->child("versus").setY(height / 2);
    row->child("separator").setY(height);
    return row;
}

} // namespace

std::shared_ptr<Clip> makeStandingRow(const QXMETournamentTeam& team, bool mine) {
    const auto row = makeRow("TournamentStandingRow", mine);
    row->text("pos").setText(team.pos);
    showLines(row->child("players"), team.players);
    row->text("pv").setText(team.pv);
    row->text("pj").setText(team.pj);
    return row;
}

std::shared_ptr<Clip> makeGameRow(const QXMETournamentGame& game, bool mine) {
    const std::vector<Side> sides = sidesOf(game);
    return sides.size() == 2 ? makeDuel(sides[0], sides[1], mine) : makeGrid(sides, mine);
}

} // namespace kelmora::tournament
