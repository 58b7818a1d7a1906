#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/truco/TrucoGameScreen.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"

#include <gmock/gmock.h>

namespace kelmora::truco {
namespace {

using testing::ElementsAre;

TEST(TrucoRules, TheManilhaFollowsTheViraExceptInMineiro) {
    for (const auto& [vira, card] :
         {std::pair{"o03", "c04"}, {"e07a06", "p12"}, {"c12", "o11"}, {"p13", "e01a13"}, {"o09", "o04"}}) {
        EXPECT_TRUE(isManilha(Variant::Paulista, card, vira)) << vira;
        EXPECT_FALSE(isManilha(Variant::Paulista, vira, vira)) << vira;
    }
    EXPECT_FALSE(isManilha(Variant::Paulista, "p04", ""));
    EXPECT_FALSE(isManilha(Variant::Paulista, "", "o03"));
    EXPECT_TRUE(isManilha(Variant::Mineiro, "c07a06", "o03"));
    EXPECT_FALSE(isManilha(Variant::Mineiro, "c04", "o03"));
}

class Truco : public test::TableTest {
protected:
    void open(const std::string& game = "TRUCO") {
        game_ = &openOnline<TrucoGameScreen>(game);
        server.reply("trucoPlay", true);
        seatPlayers();
    }

    void deal(const std::string& firstSeat = "SOUTH") {
        call("createDeck");
        call("beginDistribution");
        for (const auto& [seat, ids] : {std::pair{"SOUTH", std::array{"p04", "c13", "o02"}},
                                        {"EAST", {"e05", "e06", "e07"}},
                                        {"NORTH", {"c01", "o12", "p03"}},
                                        {"WEST", {"o05", "o06", "c11"}}})
            for (const char* id : ids)
                call("distribute", seat, id);
        call("showVira", "e03");
        call("signsMappingAcquired", listOf(2, 4, 3, 1));
        drain();
        turn(firstSeat);
    }

    void turn(const std::string& seat) {
        call("setCurrentPlayer", seat);
        drain();
        wait(1.1s);
    }

    void opponentCalls(int level) {
        call("trucoCalled", level, true, "caio");
        wait(3s);
    }

    Card& mine(std::size_t index) { return *game_->cards.mine().at(index); }
    std::size_t held() { return game_->cards.mine().size(); }
    static bool showsPip(const Card& card) { return card.child("figure").visible(); }
    void tapFelt() { tapAt({290, 220}); }
    void tapPile() { tapAt(game_->obj("deck").stageBounds().center()); }
    Clip& board() { return game_->scoreboard->child("bottom"); }
    auto answers() { return server.calls("TrucoController.onTrucoButtonClicked"); }

    TrucoGameScreen* game_ = nullptr;
};

TEST_F(Truco, AGameFromTheDealToTheNextWait) {
    open();
    deal("WEST");
    EXPECT_EQ(server.count("onReadyToPlay"), 1);
    call("playPiece", "c11", listOf("WEST", false));
    turn("SOUTH");
    shot("truco-turn");
    tapFelt();
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("nocardselected")));

    const CardRef zap = ref(mine(0));
    EXPECT_FALSE(showsPip(*zap)) << "the next card would cut it in two";
    EXPECT_TRUE(showsPip(mine(2)));
    drag(*zap, game_->obj("playArea"));
    EXPECT_EQ(server.last("trucoPlay"), listOf("p04"));
    EXPECT_TRUE(showsPip(*zap));
    call("playPiece", "p04", listOf("SOUTH", false));
    wait(0.8s);
    EXPECT_TRUE(findShowing("GlassBreakMovie"));
    shot("truco-zap");
    call("playPiece", "e07", listOf("EAST", false));
    call("playPiece", "c01", listOf("NORTH", false));
    drain();
    call("endTurn", "SOUTH");
    wait(0.7s);
    shot("truco-trick");
    call("endTurnTied", listOf("SOUTH", "EAST"));
    call("endMatch");
    drain();
    EXPECT_EQ(board().child("team1_turn1").currentFrame(), 2);
    EXPECT_EQ(board().child("team2_turn1").currentFrame(), 3);
    EXPECT_EQ(board().child("team2_turn2").currentFrame(), 4);
    EXPECT_EQ(allShowing<Card>().size(), 4U) << "the rest of the pile, and the vira";

    call("endGame", Map{});
    call("updateScore", 12, 7, 1);
    wait(4s);
    shot("truco-final");
    EXPECT_TRUE(showsText("12"));
    passFinalScreen();
    wait(2s);
    EXPECT_EQ(server.count("onEndGame"), 1);
    EXPECT_TRUE(allShowing<Card>().empty());
    EXPECT_FALSE(game_->scoreboard->visible());
    call("createDeck");
    call("beginDistribution");
    drain();
    EXPECT_FALSE(findShowing("smilePanel")) << "it has no signs yet";
    deal();
    EXPECT_TRUE(findShowing("smilePanel"));
    EXPECT_EQ(held(), 3U);
    leave();
}

TEST_F(Truco, AnotherDeckDressesEveryCardAtOnce) {
    open();
    deal("WEST");
    call("playPiece", "o05", listOf("WEST", false));
    drain();
    tap("MenuIcon");
    wait(0.6s);
    tap("menuModern/customise");
    wait(0.6s);
    tap("card2");
    tap("confirmBtn");
    call("playPiece", "c01", listOf("NORTH", false));
    drain();
    shot("truco-spanish");
    int faces = 0;
    for (const Card* card : allShowing<Card>())
        if (!card->fliped() && !card->value().empty()) {
            ++faces;
            EXPECT_GE(card->child("suit").currentFrame(), 14) << card->value();
        }
    EXPECT_EQ(faces, 6) << "the hand, the vira and two on the felt";
}

TEST_F(Truco, ACardWhoseDragWasCancelledIsNotPlayedByTheNextClick) {
    open();
    deal();
    stage.pointers().press(*touchPoint(mine(0)));
    stage.pointers().move(game_->obj("playArea").stageBounds().center());
    wait(0.1s);
    stage.pointers().cancel();
    wait(0.5s);
    EXPECT_EQ(mine(0).position(), game_->hand.mark(0).position());
    tapFelt();
    EXPECT_EQ(server.count("trucoPlay"), 0);
}

TEST_F(Truco, ADealThatComesBeforeTheResultIsKept) {
    open();
    deal();
    call("endMatch");
    drain();
    call("updateScore", 12, 7, 1);
    call("endGame", Map{});
    wait(1s);
    deal();
    EXPECT_TRUE(showsText("12"));
    passFinalScreen();
    wait(2s);
    ASSERT_EQ(held(), 3U);
    EXPECT_TRUE(game_->scoreboard->visible());
    drag(mine(0), game_->obj("playArea"));
    EXPECT_EQ(server.last("trucoPlay"), listOf("p04"));
}

TEST_F(Truco, APlayThatTheServerRefusesOrOverrulesReturnsToTheHand) {
    open();
    deal();
    server.reply("trucoPlay", false);
    tap(mine(1));
    tapFelt();
    wait(2s);
    EXPECT_EQ(mine(2).value(), "c13");

    server.hold("trucoPlay");
    tap(mine(2));
    tapFelt();
    EXPECT_EQ(held(), 2U);
    call("playPiece", "o02", listOf("SOUTH", false));
    drain();
    EXPECT_EQ(mine(1).value(), "c13");
    EXPECT_EQ(mine(1).position(), game_->hand.mark(1).position());
    EXPECT_TRUE(showsText(tr("automaticPlay")));

    // The same, but the server has chosen the user's own card.
    server.answer("trucoPlay", false);
    turn("SOUTH");
    tap(mine(0));
    tapFelt();
    call("playPiece", "p04", listOf("SOUTH", false));
    server.answer("trucoPlay", false);
    drain();
    EXPECT_EQ(held(), 1U);
}

TEST_F(Truco, ATurnThatTheServerHasPlayedOpensNoHand) {
    open();
    deal("WEST");
    server.reply("trucoPlay", false);
    // The user comes back while the table still shows what he has missed.
    call("playPiece", "c11", listOf("WEST", false));
    call("setCurrentPlayer", "SOUTH");
    call("playPiece", "p04", listOf("SOUTH", false));
    call("setCurrentPlayer", "EAST");
    tap(mine(1));
    for (int i = 0; i < 6; ++i)
        tapFelt();
    drain();
    EXPECT_EQ(server.count("trucoPlay"), 0);
    EXPECT_EQ(held(), 2U);

    // By now it is his turn again.
    call("endTurn", "SOUTH");
    for (const auto& [seat, id] : {std::pair{"SOUTH", "c13"}, {"EAST", "e05"}, {"NORTH", "c01"}, {"WEST", "o05"}}) {
        call("setCurrentPlayer", seat);
        call("playPiece", id, listOf(seat, false));
    }
    call("endTurn", "SOUTH");
    call("setCurrentPlayer", "SOUTH");
    tap(mine(0));
    for (int i = 0; i < 6; ++i)
        tapFelt();
    EXPECT_EQ(server.count("trucoPlay"), 0);
    drain();
    tapFelt();
    EXPECT_EQ(server.count("trucoPlay"), 1);
}

TEST_F(Truco, TheHandLiesAsTheTurnHasItWhenTheTableCatchesUp) {
    open();
    const auto expectLowered = [this](std::size_t cards) {
        drain();
        wait(1.1s);
        ASSERT_EQ(held(), cards);
        EXPECT_EQ(game_->hand.layout(), HandLayout::Waiting);
        for (std::size_t i = 0; i < cards; ++i) {
            EXPECT_EQ(mine(i).position(), game_->hand.mark(i).position()) << i;
            EXPECT_EQ(mine(i).scaleX(), game_->hand.mark(i).scaleX()) << i;
        }
    };
    call("createDeck");
    call("beginDistribution");
    for (const char* id : {"p04", "c13", "o02"})
        call("distribute", "SOUTH", id);
    call("setCurrentPlayer", "SOUTH");
    call("playPiece", "p04", listOf("SOUTH", false));
    call("setCurrentPlayer", "EAST");
    expectLowered(2);

    // A re-entry in the second trick, whose turn is named before the cards come.
    call("endMatch");
    call("createDeck");
    call("beginDistribution");
    call("setCurrentPlayer", "EAST");
    for (const char* id : {"c13", "o02"})
        call("distribute", "SOUTH", id);
    call("updateScoreLigth", listOf("WEST"), 0);
    expectLowered(2);
}

TEST_F(Truco, OneCardMayBeHiddenButNotInTheFirstTrick) {
    open();
    deal();
    tap(mine(1));
    tapPile();
    wait(1s);
    EXPECT_THAT(server.calls("onPieceSelection"), ElementsAre(listOf("c13", 3, true), listOf("c13", 0, false)));
    EXPECT_EQ(server.count("trucoPlay"), 0);

    call("endTurn", "SOUTH");
    turn("SOUTH");
    const Point card = mine(2).stageBounds().center();
    dragAt(card, card, 1s);
    wait(0.3s);
    shot("truco-flip");
    tap("FlipCardButton");
    wait(0.5s);
    EXPECT_TRUE(mine(2).fliped());

    tap(mine(0));
    tapPile();
    wait(0.9s);
    EXPECT_EQ(server.last("trucoPlay"), listOf("p04"));
    EXPECT_FALSE(mine(1).fliped());
    EXPECT_FALSE(findShowing("GlassBreakMovie"));
}

TEST_F(Truco, RaisesGoBackAndForthUpToTwelve) {
    open("TRUCOMINEIRO");
    deal();
    tap(mine(1));
    doubleClick("truco_button", {0, 18});
    EXPECT_EQ(server.count("trucoPlay"), 0) << "the felt lies beside the button, and under it";
    call("trucoCalled", 4, false, "ana");
    wait(1s);
    shot("truco-call");
    wait(2s);
    opponentCalls(6);
    shot("truco-answer");
    EXPECT_TRUE(showsText("10+"));
    tap("truco_button");
    call("trucoCalled", 10, false, "ana");
    opponentCalls(12);
    EXPECT_FALSE(findShowing("truco_button"));
    tap("accept_button");
    call("trucoAnswered", "ACCEPT", "bia");
    call("trucoAccepted", 12);
    wait(1s);
    shot("truco-accepted");
    wait(20s);
    EXPECT_THAT(answers(), ElementsAre(listOf("RAISE"), listOf("RAISE"), listOf("ACCEPT")));
    EXPECT_EQ(board().text("truco_points").text(), "12");
    EXPECT_FALSE(findShowing("DozeBallon"));
    tapFelt();
    EXPECT_EQ(held(), 2U);
    deal();
    EXPECT_TRUE(findShowing("truco_button"));
}

TEST_F(Truco, SilenceRunsAwayUnlessThePartnerHasAnswered) {
    open();
    deal("WEST");
    call("trucoCalled", 3, true, "caio");
    call("trucoAccepted", 3);
    wait(3s);
    EXPECT_FALSE(findShowing("accept_button")) << "answered while the balloon flew";

    opponentCalls(6);
    call("runawayTruco");
    wait(15s);
    EXPECT_FALSE(findShowing("accept_button"));
    EXPECT_TRUE(answers().empty());

    opponentCalls(9);
    wait(10s);
    EXPECT_TRUE(answers().empty());
    wait(2s);
    EXPECT_THAT(answers(), ElementsAre(listOf("RUNAWAY")));
}

TEST_F(Truco, RunningAwayDoesNotStartTheTurnAgain) {
    game_ = &openOnline<TrucoGameScreen>("TRUCO");
    call("enterPlayer", "SOUTH", "ana", "av01");
    for (const std::string seat : {"NORTH", "WEST", "EAST"})
        call("enterPlayer", seat, "bot-" + seat, "av01");
    deal();
    call("trucoCalled", 3, true, "bot-WEST");
    wait(3s);
    auto& speaker = test::scripted<test::ScriptedSpeaker>();
    speaker.played.clear();
    tap("runaway_button");
    call("runawayTruco");
    drain();
    EXPECT_THAT(speaker.names(), testing::Not(testing::Contains("MyTurnSound")));
    EXPECT_FALSE(findShowing("current_player_south"));
}

TEST_F(Truco, TheHandOfElevenShowsThePartnersCardsAndTheIronHandNone) {
    open();
    deal();
    call("elevenHand", false);
    wait(0.3s);
    for (const char* answer : {"accept_button", "runaway_button"})
        tap(answer);
    EXPECT_TRUE(answers().empty()) << "the cards lay there";
    wait(1.2s);
    shot("truco-eleven");
    const CardRef partners = game_->cards.of("NORTH").front();
    EXPECT_FALSE(partners->fliped());
    EXPECT_FALSE(showsPip(*partners));
    tap("accept_button");
    EXPECT_TRUE(partners->fliped());
    call("elevenHandAccepted", false);
    EXPECT_EQ(server.count("onScreenReady"), 1);
    EXPECT_EQ(board().text("truco_points").text(), "3");
    call("setCurrentPlayer", "SOUTH");
    EXPECT_TRUE(game_->obj("player_hand.truco_button").visible()) << "until the turn's light is up";
    drain();
    EXPECT_FALSE(game_->obj("player_hand.truco_button").visible());

    call("endMatch");
    call("updateScore", 11, 11, 1);
    deal();
    EXPECT_FALSE(findShowing("truco_button"));
    tap(mine(1));
    const auto blind = ref(mine(1));
    EXPECT_TRUE(blind->fliped());
    tapFelt();
    drain();
    EXPECT_EQ(server.last("trucoPlay"), listOf("c13"));
    EXPECT_FALSE(blind->fliped());
}

TEST_F(Truco, TheHandOfElevenKeepsItsCountdownWhenAnotherSeatIsToLead) {
    open();
    for (const Seconds gap : {0s, 2s}) {
        deal("WEST");
        call("elevenHand", false);
        wait(gap);
        turn("EAST");
        EXPECT_TRUE(findShowing("current_player_south")) << gap.count();
        wait(Dialogs::NOTICE_TIME);
        tap("accept_button");
        call("elevenHandAccepted", false);
        EXPECT_FALSE(findShowing("current_player_south"));
        call("endMatch");
    }
}

TEST_F(Truco, SignsAreSentAndEachFaceBlinksByItself) {
    open();
    deal();
    tap("panel_2");
    EXPECT_EQ(server.last("onSignClicked"), listOf("MANILHA_ESPADA"));
    call("playerSign", "NORTH", 2);
    call("playerSign", "EAST", 2147483647);
    EXPECT_EQ(game_->obj("smile_north").currentFrame(), 3);
    wait(0.13s);
    EXPECT_EQ(game_->obj("smile_north").currentFrame(), 1);
}

} // namespace
} // namespace kelmora::truco
