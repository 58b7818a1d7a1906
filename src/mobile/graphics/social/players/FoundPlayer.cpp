/*
 * Turns one colon-separated search record into a player, and works out which game and room the app
 * can open for it and which status to show. The server's words are kept as sent; gameType() and
 * roomType() translate them on each call, and reachable(), hasOpenTable() and statusText() rest on
 * those two.
 */
#include "mobile/graphics/social/players/FoundPlayer.h"

#include "mobile/game/GameType.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

using QXStringUtils::toLowerCase;

constexpr std::size_t SHORT_FORM = 3;
enum Field : std::size_t { Nick, Game, Room, Table, Online, Running, Friend, Kind, Target, FieldCount };

} // namespace

FoundPlayer FoundPlayer::parse(const std::string& record) {
    std::vector<std::string> fields = QXStringUtils::split(record, ":");
    const bool isShort = fields.size() <= SHORT_FORM;
    // Filling up with empty fields lets a record that is cut short be read by index: a missing
    // table becomes 0 and a missing flag false.
    fields.resize(FieldCount);
    FoundPlayer player;
    player.nick = fields[Nick];
    // The short form has the flag at index 1, where the long form has the game: "ana:true:false"
    // is online.
    player.online = fields[isShort ? Nick + 1 : std::size_t{Online}] == "true";
    if (isShort)
        return player;
    player.game = fields[Game];
    player.room = fields[Room];
    player.table = QXStringUtils::parseInt(fields[Table]).value_or(0);
    player.running = fields[Running] == "true";
    player.tournament = fields[Kind] == "TORNEIO";
    player.target = fields[Target];
    return player;
}

std::optional<std::string> FoundPlayer::gameType() const {
    // The app once called Parchis so, and the server may still.
    if (toLowerCase(game) == "ludo")
        return toLowerCase(GameType::PARCHIS);
    // The server may word the name in the base locale.
    for (const std::string& name : {game, ResourceBundle::getI18nMessage(game)})
        if (const auto type = GameType::getGameType(name))
            return toLowerCase(*type);
    return std::nullopt;
}

std::optional<std::string> FoundPlayer::roomType() const {
    const std::string name = toLowerCase(room);
    for (const auto& [key, type] : {std::pair{"ranked", "RANKEADA"}, std::pair{"galera", "GALERA"}})
        if (name == toLowerCase(tr(key)) || name == toLowerCase(type))
            return type;
    return std::nullopt;
}

bool FoundPlayer::sitsAt(const std::string& gameType, int tableNumber) const {
    // A tournament player matches by game type alone, whatever the table number. An empty game
    // type matches nobody, not even a player whose target is empty too.
    return !gameType.empty() && toLowerCase(target) == toLowerCase(gameType) && (tournament || table == tableNumber);
}

std::string FoundPlayer::statusText() const {
    if (!online)
        return tr("statusOffline");
    if (seated() && !hasOpenTable())
        return tr("playing");
    return tr(reachable() ? "avaible" : "statusOnline");
}

} // namespace kelmora
