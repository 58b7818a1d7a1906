/*
 * Deals fixed hands of dominoes, drags the user's tiles to the line and plays or passes for NORTH.
 * The hands_ map mirrors what each seat still holds: deal and reconnect fill it, a play removes
 * its tile, and userPlays checks the table against it. The script is entered twice, once with the
 * default seats and once with two.
 */
#include "TableScript.h"
#include "mobile/domino/DominoBoard.h"
#include "mobile/domino/DominoGameScreen.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora::test {
namespace {

/// The user plays out, always on the left end; the others pass unless they hold the next tile of the line.
class DominoScript : public TableScript {
    using Ids = std::vector<std::string>;

    static Ids ids(const std::string& spaced) { return QXStringUtils::split(spaced, " "); }
    static domino::DominoGameScreen& game() { return dynamic_cast<domino::DominoGameScreen&>(table()); }
    static domino::DominoPiece& piece(const std::string& id) {
        return game().board().layer->child<domino::DominoPiece>("piece" + id);
    }

    void deal() {
        // Chosen so that the left end fits each time: 66, 56, 55, NORTH's 45, 34, 33, 23 and 22
        // leave 6, 5, 5, 4, 3, 3, 2 and 2 there.
        hands_ = {{"SOUTH", ids("66 56 55 34 33 23 22")},
                  {"NORTH", ids("45 00 01 02 03 04 05")},
                  {"EAST", ids("06 11 12 13 14 15 16")},
                  {"WEST", ids("24 25 26 35 36 44 46")}};
        call("beginDistribution");
        // One tile per seat and round; with two seats the hands of EAST and WEST stay in the map
        // undealt.
        for (std::size_t i = 0; i < 7; ++i)
            for (const std::string& seat : facts().seats)
                call("distribute", seat, hands_[seat][i]);
        await("onReadyToPlay");
        call("setCurrentPlayer", "SOUTH");
    }

    void userPlays(const std::string& id) {
        userTurn();
        for (const std::string& seat : facts().seats)
            for (const std::string& held : hands_[seat]) {
                EXPECT_EQ(piece(held).isFlipped(), seat != "SOUTH") << held;
                if (seat == "SOUTH")
                    expectTouchable(piece(held));
            }
        // The line is asked for the place before the drag, while its left end is still the old
        // one, and the answer is turned from the screen's coordinates into global ones.
        const auto place = game().board().line().getNextPosition(piece(id).tile(), domino::LEFT_SIDE);
        drag(piece(id), game().gameScreen->localToGlobal(place.position()));
        EXPECT_EQ(await("onPieceSelection", 1s), listOf(id, 1, false));
        std::erase(hands_["SOUTH"], id);
        // The side sent back is the one the table reported.
        call("playPiece", id, await("onPlay", 1s).at(0));
    }

    void opponentPlays(const std::string& id = {}) {
        call("setCurrentPlayer", "NORTH");
        // With no id NORTH passes, and this erase finds nothing to remove.
        std::erase(hands_["NORTH"], id);
        id.empty() ? call("onPass") : call("playPiece", id, domino::LEFT_SIDE);
    }

    void endHand(int ours, int theirs) {
        call("updateScore", ours, theirs);
        call("endMatch");
    }

    void playHand() override {
        deal();
        // Runs over a copy, because userPlays erases from the hand itself.
        for (const std::string& id : Ids(hands_["SOUTH"])) {
            userPlays(id);
            opponentPlays(id == "55" ? "45" : "");
            if (!hands_["SOUTH"].empty())
                call("setCurrentPlayer", "SOUTH");
        }
        // The next hand is dealt without waiting for the last one to be shown.
        endHand(20, 0);
        // Refills hands_, where SOUTH has just run out. The 55 and 45 below leave this hand
        // unfinished for endGame.
        deal();
        await("onEndMatch");
        userPlays("55");
        opponentPlays("45");
    }

    /// The first game is played to its end, the second given up in the middle of a hand.
    void endGame() override {
        userWins() ? endHand(55, 0) : call("refreshScoreboard", 20, 50);
        call("endGame", Map());
        // Only the winning branch sent endMatch, so only there is a report due.
        if (userWins())
            await("onEndMatch");
    }

    void reconnect() override {
        hands_ = {{"SOUTH", ids("12 34 00")}, {"NORTH", ids("23 11")}, {"EAST", ids("22")}, {"WEST", ids("44 55")}};
        send(anyOrder({step("refreshFull", ids("16 66 46"), hands_["SOUTH"], hands_["NORTH"], hands_["EAST"],
                            hands_["WEST"], "66"),
                       step("refreshScoreboard", 10, 5), step("setCurrentPlayer", "SOUTH")}));
        userPlays("12");
        opponentPlays("23");
        call("setCurrentPlayer", "SOUTH");
        userPlays("34");
    }

    std::map<std::string, Ids> hands_;
};

const bool entered =
    TableScript::enter<DominoScript>(
        {.name = "Domino", .gameType = "DOMINO", .dealsUnderResult = true, .reportsLateClosing = false}) &&
    TableScript::enter<DominoScript>({.name = "DominoMano",
                                      .gameType = "DOMINOMANO",
                                      .seats = {"SOUTH", "NORTH"},
                                      .dealsUnderResult = true,
                                      .reportsLateClosing = false});

} // namespace
} // namespace kelmora::test
