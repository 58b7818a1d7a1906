/*
 * Sets up the portal tests: the constructor scripts the server's answers to the lobby, and the
 * helpers walk from the choice of games to a room, a round or a seated table. Each `open` helper
 * builds on the one before it, so they start where a game can be chosen. Answers that the real
 * server would send as separate messages are played back through `server.call` from inside the
 * handlers. Tests that need other answers can script them after construction.
 */
#pragma once

#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedKits.h"
#include "support/wire/TournamentRecords.h"

#include <gmock/gmock.h>

namespace kelmora::test {

/// The whole app against a server that answers the lobby's requests and sends nothing unasked.
class PortalTest : public TableTest {
protected:
    // Written as `stack()` gives it, with the lowest screen first.
    static inline const std::string ROOMS = "GameChoiceScreen > RoomChoiceScreen";

    PortalTest() {
        server.reply("getAvaibleRooms", listOf("TREINO", "RANKEADAPRO", "TORNEIO", "GALERA"));
        server.on("initRoom", [this](const Value::List& args) {
            if (args.at(3) != Value("TREINO"))
                roomCall("setPages", 20);
        });
        server.on("requestRoomTableUses", [this](const Value::List& args) {
            // Fills one page of nine tables. Page 2 starts at 9 * 2 - 8 = 10 and runs to 18, each
            // with one player.
            Map tables;
            for (int number = 9 * args.at(1).toInt() - 8; tables.length() < 9; ++number)
                tables.putValue(number, listOf("bia"));
            roomCall("setTableUsers", tables);
        });
        server.reply("getAvaibleRankeadaProRooms", Value::List{listOf("RANKEADAPRO_1", 100, 1500, 100, 0, 0)});
        server.reply("getUsersOnlineAtRankeadaPro", listOf(3));
        server.reply("getOrderedTournamentTimes", listOf("14:00", "15:00", "16:00", "17:00"));
        server.reply("getTournamentDataAndType", listOf(tournamentLevel(2, "beginner", "kelTournament", 0)));
        server.reply("getTournamentBonus", 35);
        server.reply("checkIfSubscribed", false);
        server.reply("getTindrelFriends", listOf(listOf("bia"), Value::List()));
        server.reply("requestPlayerData", listOf(7, 12, 30, true, false));
        server.reply("getPlayersSearch",
                     listOf("bia:Dominó:Galera:4:true:false:true::DOMINO", "caio:Dominó:Rankeada:0:true"));
        server.reply("onAncorageBonus", 500);
        // The login comes back as a message to the listener and not as the result of the request.
        server.on("facebookConnect", [this](const Value::List&) {
            server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "secret"));
        });
    }

    template <class... A>
    void roomCall(const std::string& method, const A&... args) {
        server.call("QXMERoomSystemListener." + method, args...);
    }

    void press(std::string_view name) {
        tap(name);
        wait(1s);
    }

    void openRooms(const std::string& game) {
        chooseGame(game);
        showAllRooms();
    }

    void openRoom(const std::string& game, const std::string& room) {
        openRooms(game);
        press(room);
    }

    void openRound(const std::string& game) {
        openRoom(game, "TORNEIO");
        press("choice1");
        roomCall("initTournamentRound", 1);
    }

    /// The server opens a table in the room that it is talking to, and seats the players.
    void seatAt(const std::string& gameId) {
        // The table needs its time to open before anyone can be seated at it.
        roomCall("showGameUserInterface", gameId, "P1", nullptr);
        wait(2.1s);
        seatPlayers();
    }

    void startGame(const std::string& seed) {
        call("registerGameStart", seed, "P1", 1, 4, table().getRoomType(), table().getGameType());
        // The qualified name calls the version of `GameScreen` itself, even where the table's own
        // class overrides it.
        table().GameScreen::beginDistribution();
    }

    void invite(const std::string& game, const std::string& room, int table) {
        server.call("Tindrel.showInviteGameNotification", "bia", game, room, table);
        wait(Dialogs::NOTICE_TIME);
    }

    void acceptTableBonus() {
        // Both windows have to be dismissed, first the bonus and then the coins that it pays out.
        server.call("GameChoiceScreen.showAncorageBonus", "domino", 500, "RANKEADAPRO_2");
        wait(Dialogs::NOTICE_TIME);
        press("AncorageBonus/ok");
        press("GotCoin");
    }

    /// The social network tells what the request of `REQUEST_LINK` is.
    void describeRequest(const std::string& room) {
        // The inner object is dumped to a string and placed in another JSON that is dumped in
        // turn, so the reader has to parse twice. The id "77" must stay the one in `REQUEST_LINK`,
        // or the answer belongs to no request.
        const Json data = Json::Object{{"gameType", "DOMINO"}, {"roomType", room}, {"tableNumber", 4}, {"userId", 42}};
        social.noticed.emit(
            {SocialKit::Notice::Kind::RequestResponse, "77", Json(Json::Object{{"data", data.dump()}}).dump()});
        wait(1.1s);
    }

    static Value storedGame() { return Register::getInstance().getValue("lastGameData"); }

    static inline const std::string FEED_LINK = "kelmora://open?feed=1&userId=42&gameType=domino";
    static inline const std::string REQUEST_LINK = "kelmora://open?app_request_type=user_to_user&request_ids=77";

    ScriptedSocialKit& social = scripted<ScriptedSocialKit>();
};

} // namespace kelmora::test
