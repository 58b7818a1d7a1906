/*
 * Plays a game of Truco on the table screen by sending the calls a server would send and making
 * the user's own moves by touch. playHand runs two dealt hands, endGame sends the closing score,
 * and reconnect rebuilds a half-played hand in one batch. All three work on the same fixed cards,
 * so deal, the plays and the reconnect batch have to change together. The constant at the end
 * registers the script with TableScript.
 */
#include "TableScript.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/truco/TrucoGameScreen.h"

namespace kelmora::test {
namespace {

class TrucoScript : public TableScript {
public:
    TrucoScript() {
        server.reply("trucoPlay", true);
        // It slides open by itself only in the first game at a table.
        mayDiffer = {"smilePanel"};
    }

private:
    // The cast is to a reference, so it throws std::bad_cast when another kind of table is open.
    static truco::TrucoGameScreen& game() { return dynamic_cast<truco::TrucoGameScreen&>(table()); }

    void deal() {
        call("createDeck");
        call("beginDistribution");
        // The second hand of playHand uses each of these twelve cards exactly once, and reconnect
        // deals the same cards less the first trick: e05, c01, o05 and c13.
        send(inOrder({dealTo("SOUTH", {"p04", "c13", "o02"}), dealTo("EAST", {"e05", "e06", "e07"}),
                      dealTo("NORTH", {"c01", "o12", "p03"}), dealTo("WEST", {"o05", "o06", "c11"})}));
        call("showVira", "e03");
        call("signsMappingAcquired", listOf(2, 4, 3, 1));
        await("onReadyToPlay");
    }

    void playHand() override {
        // Nothing acknowledges the end of a hand, so the next deal follows a run-away at once.
        deal();
        // Two cards are enough here, because West's RUNAWAY ends the hand in the middle of its
        // first trick.
        play({{"SOUTH", "o02"}, {"EAST", "e07"}});
        call("setCurrentPlayer", "NORTH");
        call("trucoCalled", 3, false, nickAt("NORTH"));
        call("trucoAnswered", "RUNAWAY", nickAt("WEST"));
        call("runawayTruco");
        call("endMatch");
        call("updateScore", 1, 0, 1);

        deal();
        play({{"EAST", "e05"}, {"NORTH", "c01"}, {"WEST", "o05"}, {"SOUTH", "c13"}});
        call("endTurn", "NORTH");

        // The partner raises while the user's card is still on its way to the pile.
        call("setCurrentPlayer", "NORTH");
        call("trucoCalled", 3, false, nickAt("NORTH"));
        call("trucoAnswered", "ACCEPT", nickAt("WEST"));
        call("trucoAccepted", 3);
        look();
        // South has just played the last card of the trick, and the partner's accepted raise must
        // not hand the turn back to the user.
        EXPECT_FALSE(table().isMyTurn());
        play({{"NORTH", "o12"}});

        call("setCurrentPlayer", "WEST");
        // This raise comes from the other side, so the user has to answer it by touch, where the
        // script answered the raise to 3 itself.
        call("trucoCalled", 6, true, nickAt("WEST"));
        waitUntil([this] { return findShowing("accept_button") != nullptr; });
        wait(1s);
        tap("accept_button");
        EXPECT_EQ(await("onTrucoButtonClicked"), listOf("ACCEPT"));
        call("trucoAccepted", 6);
        play({{"WEST", "c11"}, {"SOUTH", "o02"}, {"EAST", "e06"}});
        call("endTurnTied", listOf("SOUTH", "WEST"));

        play({{"SOUTH", "p04"}, {"EAST", "e07"}, {"NORTH", "p03"}, {"WEST", "o06"}});
        call("endTurn", "SOUTH");
        call("endMatch");
    }

    Steps dealTo(const char* seat, const std::vector<const char*>& ids) {
        std::vector<Steps> cards;
        for (const char* id : ids)
            cards.push_back(step("distribute", seat, id));
        return inOrder(cards);
    }

    // For South the touch comes first and playPiece follows as the server's confirmation. For the
    // other seats playPiece alone brings the card.
    void play(const std::vector<std::pair<std::string, std::string>>& plays) {
        for (const auto& [seat, id] : plays) {
            call("setCurrentPlayer", seat);
            if (seat == "SOUTH")
                userPlays(id);
            call("playPiece", id, listOf(seat, false));
        }
    }

    void userPlays(const std::string& id) {
        call("showPlayTime", 20000);
        userTurn();
        wait(1s);
        // The named copy gives find a range that outlives the call, so its iterator is still valid
        // in the drag. The id must be among the held cards, since the result is dereferenced at
        // once.
        const auto held = game().cards.mine();
        for (const auto& card : held)
            expectTouchable(*card);
        drag(**std::ranges::find(held, id, &Card::value), table().obj("playArea"));
        EXPECT_EQ(await("trucoPlay", 1s), listOf(id));
        call("hidePlayTime");
    }

    void endGame() override {
        call("updateScore", userWins() ? 12 : 7, userWins() ? 7 : 12, 1);
        call("endGame", Map());
    }

    /// The first trick was lost, and West has led to the second.
    void reconnect() override {
        // West's cards must be dealt before c11 can leave the hand, so this part keeps its order
        // inside the looser group below.
        const Steps trick = inOrder({dealTo("WEST", {"o06", "c11"}), step("playPiece", "c11", listOf("WEST", false)),
                                     step("setCurrentPlayer", "SOUTH")});
        send(inOrder({anyOrder({step("createDeck"), step("beginDistribution")}),
                      anyOrder({dealTo("SOUTH", {"p04", "o02"}), dealTo("EAST", {"e06", "e07"}),
                                dealTo("NORTH", {"o12", "p03"}), step("showVira", "e03"), step("updateScore", 4, 6, 1),
                                step("updateScoreLigth", listOf("WEST"), 0), trick, step("setElevenHand", false)})}));
        await("onReadyToPlay");
        look();
        EXPECT_TRUE(findShowing("current_player_south"));
        userPlays("o02");
        play({{"EAST", "e06"}, {"NORTH", "o12"}});
        call("endTurn", "SOUTH");
        play({{"SOUTH", "p04"}});
        EXPECT_EQ(table().scoreboard->child("bottom.team2_turn1").currentFrame(), 2) << "they won the first trick";
        EXPECT_EQ(table().scoreboard->child("bottom.team1_turn2").currentFrame(), 2) << "and we the second";
    }
};

// Initialising the constant is what enters the script; nothing here reads its value.
const bool entered = TableScript::enter<TrucoScript>(
    {.name = "Truco", .gameType = "TRUCO", .dealsUnderResult = true, .reportsLateClosing = false});

} // namespace
} // namespace kelmora::test
