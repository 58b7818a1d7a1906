/*
 * Plays server calls and taps against a demo table to check its questions to the player: draw
 * offers, votes to annul a match or unblock the chat, and raises of the bet. A server call opens a
 * question, a tap or the running out of time answers it, and the recorded server calls show what
 * was sent. Annulments, chat votes and raises share the same decision and finish calls, so the
 * open vote decides what an answer means. Much depends on simulated time, so the waits are part of
 * what is checked.
 */
#include "DemoTable.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/table/GameMenu.h"
#include "mobile/graphics/table/TurnLights.h"

namespace kelmora::test {
namespace {

class TableVotesTest : public DemoTableTest {
protected:
    const Map four{{"P1", "ana"}, {"P2", "caio"}, {"P3", "bia"}, {"P4", "duda"}};
    const Map two{{"P1", "ana"}, {"P2", "bia"}};

    /// One letter for each slot: yes, no, pending, or "-" for a hidden one.
    std::string marks() {
        // The voters sit in the middle of the eight slots: two fill slots 3 and 4, four fill slots
        // 2 to 5.
        std::string letters;
        for (int i = 0; i < 8; ++i) {
            const Clip& slot = showing("anulScreen").child("result" + std::to_string(i));
            letters += slot.visible() ? slot.currentLabel()[0] : '-';
        }
        return letters;
    }

    DemoTable& openWithStakes() {
        auto& demo = openRunning("RANKEADAPRO");
        // The table allows bets from 100 to 1000, but each seat gets 800 below, which is the limit
        // the slider meets.
        call("showInitialBetDialog", 100, 1000);
        for (const std::string& seat : demo.directions)
            call("setPlayerCash", seat, 800, 5000, 100);
        return demo;
    }
};

TEST_F(TableVotesTest, OffersADrawOnceAndOnlyOnTheUsersTurn) {
    auto& demo = openRunning();
    giveTurnTo("NORTH");
    demo.onAskForDraw();
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("canDrawOnYourTurnOnly")));

    giveTurnTo("SOUTH");
    demo.onAskForDraw();
    tapText(tr("yes"));
    // The second request must end in a notice. The count of one at the end covers the refused
    // request on NORTH's turn as well.
    demo.onAskForDraw();
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("alreadyAskedForDraw")));
    EXPECT_EQ(server.count("offerDraw"), 1);
}

TEST_F(TableVotesTest, AnswersADrawOfferWithTwoCalls) {
    openRunning();
    call("wannaDraw", "bia");
    // A second offer while the first is open does not replace it, so the text still names bia.
    call("wannaDraw", "caio");
    shot("table-draw-offer");
    EXPECT_TRUE(showsText(tr("drawOffered", "bia")));
    for (const bool byBack : {false, true}) {
        server.forget();
        // The back button counts as a no and must send the same two calls in the same order as the
        // button.
        byBack ? pressBack() : tapText(tr("no"));
        EXPECT_EQ(server.names(),
                  (std::vector<std::string>{"SpadesController.setDrawOffered", "SpadesController.drawAccepted"}));
        EXPECT_EQ(server.last("drawAccepted"), listOf(false));
        EXPECT_FALSE(findShowing("drawDialog") || findShowing("confirmation"));
        // Opens the question again for the next way of answering.
        call("wannaDraw", "bia");
    }
}

TEST_F(TableVotesTest, DrawOffersWithoutEndDoNotTakeTheUsersTurn) {
    openRunning();
    giveTurnTo("SOUTH");
    call("wannaDraw", "bia");
    tapText(tr("no"));
    server.forget();
    // After one refusal in the user's own turn, the next offer is declined without a dialog, and
    // the server still gets both calls.
    call("wannaDraw", "bia");
    EXPECT_FALSE(findShowing("drawDialog"));
    EXPECT_EQ(server.calls("setDrawOffered"), std::vector<Value::List>{listOf(false)});
    EXPECT_EQ(server.calls("drawAccepted"), std::vector<Value::List>{listOf(false)});

    // Uses the bare call because the offer must be judged by the turn the server has announced,
    // before the light catches up.
    call("setCurrentPlayer", "NORTH");
    call("wannaDraw", "bia");
    EXPECT_TRUE(findShowing("drawDialog")) << "the opponent's turn has come, though its light has not";
    tapText(tr("no"));
    call("setCurrentPlayer", "SOUTH");
    // The refusal wears off with time, even within the user's turn: nine seconds are too few, one
    // more is enough. The offer declined in between does not start the period again, or the last
    // one would be declined too.
    wait(9s);
    call("wannaDraw", "bia");
    EXPECT_FALSE(findShowing("drawDialog"));
    wait(1s);
    call("wannaDraw", "bia");
    EXPECT_TRUE(findShowing("drawDialog"));
}

TEST_F(TableVotesTest, ATapMeantForTheTableAcceptsNothingThatHasJustComeUp) {
    openWithStakes();
    struct Question {
        std::function<void()> ask;
        const char* accept;
        const char* refuse;
        const char* answer;
    };
    for (const Question& question :
         {Question{[&] { call("wannaDraw", "bia"); }, "drawDialog/option2", "drawDialog/option1", "drawAccepted"},
          Question{[&] { call("onEndFriendlyPropose", "P2", four, "P1", "caio"); }, "anulScreen/accept",
                   "anulScreen/refuse", "endFriendlyDecision"},
          Question{[&] { call("onBetPropose", "P2", four, "P1", 300); }, "rankeadaBetDialog/acceptButton",
                   "rankeadaBetDialog/refuseButton", "endFriendlyDecision"}}) {
        SCOPED_TRACE(question.accept);
        server.forget();
        question.ask();
        // Refusing works at once. The delay guards the accepting button, where a stray tap would
        // bind the player.
        tap(question.refuse);
        EXPECT_EQ(server.last(question.answer), listOf(false));

        server.forget();
        question.ask();
        // A click after 0.7 seconds is still ignored and one 0.1 seconds later counts, so the
        // limit lies between the two.
        wait(0.7s);
        const Point accept = showing(question.accept).stageBounds().center();
        clickAt(accept);
        EXPECT_EQ(server.count(question.answer), 0);
        wait(0.1s);
        clickAt(accept);
        EXPECT_EQ(server.last(question.answer), listOf(true));
        // Closes the vote on the server's side, and the wait lets its result leave the screen
        // before the next question is asked.
        call("onEndFriendlyFinished", true);
        wait(6s);
    }
}

TEST_F(TableVotesTest, AQuestionThatCameUpBehindAScreenIsNewOnceThatHasGone) {
    openRunning();
    Areas::get().openPlayerCard("bia");
    wait(1s);
    call("wannaDraw", "bia");
    // Five seconds behind the player card do not count. The delay starts when the question can be
    // seen, so the first tap after the card closes is still ignored.
    wait(5s);
    pressBack();
    tap("drawDialog/option2");
    EXPECT_EQ(server.count("drawAccepted"), 0);
    wait(Dialogs::NOTICE_TIME);
    tap("drawDialog/option2");
    EXPECT_EQ(server.last("drawAccepted"), listOf(true));
}

TEST_F(TableVotesTest, ProposesAnAnnulmentAfterTwoQuestions) {
    openRunning("RANKEADA");
    // The reply must be in place before the offer is made, because the question depends on the
    // server's permission.
    server.reply("checkIfCanCallEndFriendlyPropose", true);
    GameMenu::offerAnulation();
    settle();
    shot("table-annul-question");
    tap("anulScreen/yes");
    EXPECT_TRUE(showsText("Deseja anular esta partida?"));
    tapText(tr("yes"));
    // An annulment is proposed with 0, where a raise sends its amount.
    EXPECT_EQ(server.last("endFriendlyPropose"), listOf(0));

    call("onEndFriendlyPropose", "P1", two, "P1", "ana");
    // The proposer P1 counts as yes from the start, so the user is shown no accept button for
    // their own proposal.
    EXPECT_EQ(marks(), "---yp---");
    EXPECT_FALSE(findShowing("anulScreen/accept"));
}

TEST_F(TableVotesTest, AnnullingBeforeTheDealLeavesTheTable) {
    // A weak reference lets the test see the screen being freed without keeping it alive itself.
    const std::weak_ptr<GameScreen> demo = ref(open("RANKEADA"));
    table().onOfferAnulation();
    tapText(tr("yes"));
    expectFreed(demo);
    EXPECT_EQ(server.count("endFriendlyPropose"), 0);
}

TEST_F(TableVotesTest, RunsTheAnnulmentVote) {
    openRunning("RANKEADA");
    call("onEndFriendlyPropose", "P2", four, "P1", "caio");
    // Decisions from seats outside the vote must change no mark. P11 also shows that a seat is not
    // matched by its first characters.
    for (const char* stranger : {"P0", "P9", "P11", "X", ""})
        call("onEndFriendlyDecision", stranger, false);
    call("onEndFriendlyDecision", "P4", false);
    // In seat order P1 is pending, the proposer P2 is yes, P3 is pending and P4 is no.
    EXPECT_EQ(marks(), "--pypn--");
    shot("table-annul-vote");
    wait(Dialogs::NOTICE_TIME);
    tap("anulScreen/accept");
    EXPECT_EQ(server.last("endFriendlyDecision"), listOf(true));
    // The user's own mark stays pending after the tap, since marks change on the server's decision
    // call and not on the answer sent.
    EXPECT_EQ(marks(), "--pypn--");

    call("onEndFriendlyFinished", false);
    EXPECT_TRUE(showsText(tr("matchWillNotBeAnuled")));
    shot("table-annul-result");
    wait(5.1s);
    EXPECT_FALSE(findShowing("anulScreen"));
    // Far longer than a vote lasts: once the result is in, the countdown must not send a refusal
    // after the yes.
    wait(30s);
    EXPECT_EQ(server.count("endFriendlyDecision"), 1);
}

TEST_F(TableVotesTest, AVoteWithNoResultIsRefusedAndALateResultStillShows) {
    openRunning("TORNEIO");
    call("onEndFriendlyPropose", "P2", four, "P1", "caio");
    EXPECT_TRUE(showsText(tr("chatUnblockProposeOther", "caio")));
    wait(Dialogs::NOTICE_TIME);
    tap("anulScreen/accept");
    // Closing the screen hides the vote but does not end it, and its countdown goes on.
    tap("anulScreen/closeBtn");
    wait(18.7s);
    EXPECT_EQ(server.last("endFriendlyDecision"), listOf(true));
    wait(0.5s);
    // With no result by the end of the countdown, a refusal is sent even though the player had
    // accepted.
    EXPECT_EQ(server.last("endFriendlyDecision"), listOf(false));
    call("onEndFriendlyFinished", true);
    EXPECT_TRUE(showsText(tr("chatUnblockAcept")));

    call("showProposeChatConfirmation");
    tap("anulScreen/yes");
    EXPECT_EQ(server.last("endFriendlyPropose"), listOf(0));
}

TEST_F(TableVotesTest, AskingWhetherToProposeBringsTheRunningVoteForward) {
    openRunning("TORNEIO");
    call("onEndFriendlyPropose", "P2", four, "P1", "caio");
    tap("anulScreen/closeBtn");
    // A second proposal cannot start while a vote runs, so the hidden vote is shown again in place
    // of the question.
    call("showProposeChatConfirmation");
    EXPECT_TRUE(showsText(tr("chatUnblockProposeOther", "caio")));
    wait(Dialogs::NOTICE_TIME);
    tap("anulScreen/accept");
    EXPECT_EQ(server.last("endFriendlyDecision"), listOf(true));

    wait(20s);
    call("showProposeChatConfirmation");
    EXPECT_TRUE(findShowing("anulScreen/yes")) << "the vote is over, though its result never came";
}

TEST_F(TableVotesTest, ProposesOneRaiseATurnWithTheSlider) {
    auto& demo = openWithStakes();
    EXPECT_EQ(server.count("onAcceptPingo"), 1);
    giveTurnTo("WEST");
    tap("pro_ficha");
    wait(0.6s);
    EXPECT_TRUE(showsText(tr("waitYourTurnToBet")));

    giveTurnTo("SOUTH");
    wait(0.6s);
    const TextField& value = showing("betSlider").text("betValue");
    tap("plusButton");
    EXPECT_EQ(value.text(), "200");
    // The drag goes past the end of the slider, and the value stops at the player's 800 rather
    // than the table's 1000.
    drag(showing("moeda"), Point{1100, 590});
    EXPECT_EQ(value.text(), "800");
    tap("minusButton");
    shot("table-bet-panel");

    server.reply("canRaiseBet", true);
    tap("betButton");
    settle();
    // One step down from 800 gives the 700 proposed, sent after the server has agreed to a raise.
    EXPECT_EQ(server.last("endFriendlyPropose"), listOf(700));
    EXPECT_FALSE(demo.showingProInfo());

    demo.onShowRankeadaProOptions();
    wait(0.6s);
    tap("betButton");
    // The panel can be reopened in the same turn, but its button no longer even asks the server.
    EXPECT_EQ(server.count("canRaiseBet"), 1);

    call("onBet", "WEST", 700, 100);
    wait(0.5s);
    EXPECT_EQ(showing("tableCoin").text("value").text(), "700");
    // The seat's total is the raise and the earlier bet together, 700 + 100.
    EXPECT_EQ(demo.guiLayer->text("proInfo_WEST.aposta").text(), "V$ 800");
}

TEST_F(TableVotesTest, ExplainsTheChipThreeTimes) {
    auto& demo = openWithStakes();
    for (int turn = 1; turn <= 4; ++turn) {
        giveTurnTo("SOUTH");
        EXPECT_EQ(demo.scoreboard->child("tutorial").visible(), turn <= 3);
        if (turn == 1)
            shot("table-pro-tutorial");
        // Hidden by hand each round, so a visible tutorial in the next one must come from the new
        // turn.
        demo.scoreboard->hideProTutorial();
    }
    // On the fourth turn the explanation is gone, but the chip still moves to draw attention.
    EXPECT_TRUE(demo.scoreboard->child("pro_ficha").playing());
}

TEST_F(TableVotesTest, ARaiseVoteHoldsThePlayTimer) {
    auto& demo = openWithStakes();
    giveTurnTo("SOUTH");
    call("showPlayTime", 20000);
    wait(3s);
    const Clip& light = *demo.lights().light("SOUTH");
    // The light's frame stands for the time used up, so an equal frame later means the clock stood
    // still.
    const int frame = light.currentFrame();

    call("onBetPropose", "P2", four, "P1", 300);
    call("onEndFriendlyDecision", "P2", true);
    // P7 has no part in the vote and must be ignored.
    call("onEndFriendlyDecision", "P7", true);
    wait(4s);
    EXPECT_FALSE(demo.scoreboard->child("tutorial").visible()) << "its tail would stick out from under the vote";
    shot("table-raise-vote");
    tap("acceptButton");
    EXPECT_EQ(server.last("endFriendlyDecision"), listOf(true));
    call("onEndFriendlyFinished", true);
    EXPECT_TRUE(showsText(tr("resultRaiseBet", 300)));
    // The clock is held for the vote and for the five seconds of its result, and runs on once the
    // dialog has gone.
    wait(4.9s);
    EXPECT_EQ(light.currentFrame(), frame);
    wait(1s);
    EXPECT_FALSE(findShowing("rankeadaBetDialog"));
    EXPECT_GT(light.currentFrame(), frame);
}

TEST_F(TableVotesTest, RefusesLaterRaisesWhenToldTo) {
    openWithStakes();
    call("onBetPropose", "P2", two, "P1", 300);
    tap("rankeadaBetDialog/checkbox");
    call("onEndFriendlyFinished", false);
    wait(5.1s);

    call("onBetPropose", "P2", two, "P1", 300);
    EXPECT_FALSE(findShowing("acceptButton"));
    wait(15.1s);
    // The list covers both votes: the second is refused without a dialog, and waiting past its
    // time adds no further answer.
    EXPECT_EQ(server.calls("endFriendlyDecision"), std::vector<Value::List>{listOf(false)});
}

} // namespace
} // namespace kelmora::test
