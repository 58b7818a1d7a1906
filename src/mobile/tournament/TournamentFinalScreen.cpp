/*
 * Shows how a tournament ended, from standings handed over when the screen is made. Each team
 * becomes one row, and the list draws the rows in batches as the player scrolls. The figures
 * beside the teams go through a lookup that tolerates short lists. The screen lasts until a server
 * call switches to the round screen or back to the waiting room.
 */
#include "mobile/tournament/TournamentFinalScreen.h"

#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/tournament/TournamentLook.h"
#include "mobile/tournament/TournamentPreScreen.h"
#include "mobile/tournament/TournamentRoundScreen.h"

namespace kelmora {
namespace {

/// The server pays the prizes a moment after it has sent the standings.
constexpr Seconds COINS_DELAY = 2s;
constexpr std::size_t BATCH = 50;
/// The winner stands alone, and the next three are a group.
constexpr std::size_t FIRST_OF_THE_REST = 4;
constexpr double GROUP_GAP = 20;

template <class T>
T valueAt(const std::vector<T>& values, std::size_t index) {
    // A missing entry becomes the empty value of its type: with three bonuses, place 5 gives 0,
    // and a team without levels gives an empty list.
    return index < values.size() ? values[index] : T();
}

/// A level or the coins for each player; a second figure of 0 is left out.
std::vector<std::string> lastColumn(const FinalStandings& standings, std::size_t place) {
    const bool pair = standings.teams[place].players.size() > 1;
    // Coins come as one figure per team, so it is doubled to give both partners a line, while
    // levels have a figure for each player. A pair with 40 coins reads 40 and 40; a pair with
    // levels 12 and 0 reads just 12.
    const std::vector<int> figures =
        standings.coins ? std::vector(2, valueAt(*standings.coins, place)) : valueAt(standings.levels, place);
    std::vector<std::string> lines{std::to_string(valueAt(figures, 0))};
    // A second figure other than 0 proves that index 1 exists, so the next line can read it
    // directly.
    if (pair && valueAt(figures, 1) != 0)
        lines.push_back(std::to_string(figures[1]));
    return lines;
}

std::shared_ptr<Clip> makeRow(const FinalStandings& standings, std::size_t place) {
    const QXMETournamentTeam& team = standings.teams[place];
    const auto holder = make<lobbyLook::NameClip>();
    Clip& row = holder->addChild(makeClip(Layout::isLandscape() ? "TournamentFinalRowHoriz" : "TournamentFinalRow"));
    // The frame follows the index in the list, not the team's position: 0 is the winner, 1 to 3
    // are runners-up, 4 and on are the rest.
    row.gotoAndStop(place == 0 ? "winner" : place < FIRST_OF_THE_REST ? "runnerUp" : "rest");
    // The gap is set on the row inside the holder, because the list sets the holder's own y and
    // would overwrite it there.
    row.setY(place == 1 || place == FIRST_OF_THE_REST ? GROUP_GAP : 0);
    row.child("trophy").gotoAndStop(team.pos);
    row.text("pos").setText(std::to_string(team.pos) + "º");
    tournament::showLines(row.child("players"), team.players);
    row.text("pv").setText(team.pv);
    row.text("pj").setText(team.pj);
    row.text("bonus").setText(valueAt(standings.bonus, place));
    tournament::showLines(row.child("level"), lastColumn(standings, place));
    return holder;
}

} // namespace

void TournamentFinalScreen::registerCalls(CallTable& calls) {
    TournamentRoomScreen::registerCalls(calls);
    calls.add("initTournamentRound", [this](int /*round*/) { switchTo(make<TournamentRoundScreen>(selectedLevel)); });
    calls.add("onNextTournamentStarts",
              [this](const std::string& time) { switchTo(make<TournamentPreScreen>(selectedLevel, time)); });
    calls.add("onErrorMessage", [](const std::string& text) { showOverlay(text); });
}

void TournamentFinalScreen::init() {
    Clip& layout = openRoom("TournamentFinalScreenBg");
    if (standings_.coins)
        layout.text("levelHeader").setText("V$");
    // Each `init` opens a new layout, so the list has to be made again for the new panel.
    list_ = std::make_unique<tournament::List>(layout.child("sc"));
    list_->show(standings_.teams.size(), BATCH, [this](std::size_t place) { return makeRow(standings_, place); });
    after(COINS_DELAY, own(&Screen::updateCoins));
}

} // namespace kelmora
