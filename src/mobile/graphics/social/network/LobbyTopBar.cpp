/*
 * Builds the strip of game buttons with its sliding marker, labels the room tabs and fills in the
 * numbers of players online. A tap on a game only emits gameChosen, so switching games is left to
 * whoever listens. The marker's last position is static and outlives the bar, which lets a new bar
 * continue the slide from where the former one left off. The counts are matched to games by
 * position, so showUsersOnline needs the games in the order of the counts.
 */
#include "mobile/graphics/social/network/LobbyTopBar.h"

#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Tween.h"
#include "platform/art/SymbolClass.h"

#include <ranges>

namespace kelmora {
namespace {

const SymbolClass<LobbyTopBar> barSymbol{"LobbyTopBar"};

constexpr Seconds SLIDE = 1s;
constexpr double STRIP_X = 8;
constexpr double GAME_STEP = 76;
constexpr Rect EMBLEM_AREA{8, 8, 60, 60};
constexpr std::array TABS{std::pair{"facebook", "privateTable"}, std::pair{"rankeada", "ranked"},
                          std::pair{"galera", "galera"}, std::pair{"treino", "pratice"}};

} // namespace

// Buttons are added without removing former ones, so this is meant to run once for each bar.
void LobbyTopBar::showGames(const std::vector<std::string>& games, const std::string& current) {
    Clip& marker = child("selectedGame");
    double x = STRIP_X;
    for (const std::string& game : games | std::views::take(MOST_GAMES)) {
        Clip& button = add<Clip>("LobbyStripGame");
        button.setName("strip_" + game);
        button.setX(x);
        const std::string emblem = "emblem_" + game;
        lobbyLook::placeLogo(button, hasSymbol(emblem) ? makeClip(emblem) : Screen::getGameLogoClip(game), EMBLEM_AREA);
        button.onTap(own([this, game] { gameChosen.emit(game); }));
        if (game == current) {
            marker.show();
            // The exchange stores the new position and yields the old one. Going from the first
            // game to the third, the marker starts at 8 and slides to 160; with no earlier
            // position it starts where it ends.
            marker.setX(std::exchange(lastSelectedGameX, x).value_or(x));
            tween(marker, SLIDE).x(x);
        }
        x += GAME_STEP;
    }
    for (const auto& [name, key] : TABS)
        tab(name).text("title").setText(QXStringUtils::toUpperCase(tr(key)));
    tab("treino").setVisible(current != "sketch");
}

void LobbyTopBar::selectTab(std::string_view selected) {
    for (const auto& entry : TABS)
        tab(entry.first).gotoAndStop(entry.first == selected ? "on" : "off");
}

void LobbyTopBar::slideTabsIn() {
    Clip& tabs = child("chooseRoom");
    stopTweens(tabs);
    // The tabs wait outside the left edge for one second before they slide in for another.
    tabs.setX(-Layout::LONG_SIDE);
    tween(tabs, SLIDE).delay(SLIDE).x(0);
}

void LobbyTopBar::showUsersOnline(const Value& counts, const std::vector<std::string>& games,
                                  const std::string& current) {
    if (!counts.isList())
        return;
    std::int64_t total = 0;
    for (std::size_t index = 0; index < std::min(games.size(), counts.size()); ++index) {
        const Value& rooms = counts.at(index);
        // Keys look like "galera_chess" or "torneio_chess_Level1". An entry that is not a map, or
        // a negative number, counts as 0.
        const auto players = [&](const std::string& room, const char* level = "") {
            return rooms.isMap() ? std::max(rooms.asMap().getValue(room + "_" + games[index] + level).toInt(), 0) : 0;
        };
        // The total covers all the games that have counts, but leaves out the "treino" players,
        // whose number appears only on the tab of the current game.
        for (const int count : {players("rankeada"), players("galera"), players("torneio", "_Level1"),
                                players("torneio", "_Level20"), players("torneio", "_Level30")})
            total += count;
        if (games[index] == current)
            for (const char* room : {"rankeada", "galera", "treino"})
                tab(room).text("online").setText(players(room));
    }
    text("chooseRoom.online").setText(std::to_string(total) + " " + tr("online"));
}

} // namespace kelmora
