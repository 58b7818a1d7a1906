/*
 * Carries one dialog through a vote on a higher bet. onPropose builds it, shows it and starts a
 * countdown; onDecision marks the answers of the voters; onFinished turns the same dialog into the
 * result, which closes after a countdown of its own. The value from the proposal is kept in
 * betValue_ for the later texts. onDecision and onFinished use the dialog without a check, so they
 * need a proposal that is still open.
 */
#include "mobile/graphics/table/RaiseVote.h"

#include "mobile/graphics/table/AnnulmentVote.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/graphics/table/VotePanel.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

constexpr Point PANEL_PLACE{172, 6};
constexpr int VOTERS = 4;
constexpr int VOTE_SECONDS = 15;
constexpr int RESULT_SECONDS = 5;
constexpr Color AMOUNT = 0xF4A338;
constexpr std::string_view COIN_SIGN = "V$ ";

} // namespace

void RaiseVote::onPropose(const std::string& proposerId, const Map& voters, const std::string& myId, int betValue) {
    // Resumed when a countdown runs out, of the vote or of the result; close() by itself does not
    // resume it.
    table_.lights().pausePlayTimer();
    betValue_ = betValue;
    dismiss(dialog_);
    // The tail of the chip's lesson would stick out from under this.
    if (table_.scoreboard)
        table_.scoreboard->hideProTutorial();
    dialog_ = makeClip("RankeadaProAnswerBet");
    dialog_->setName("rankeadaBetDialog");
    dialog_->text("title.label").setText(tr("betRaise"));
    showVoters(voters);

    const bool mine = proposerId == myId;
    if (mine) {
        dialog_->text("desc").setText(tr("waitForResult"));
        dialog_->text("text1").setText(tr("youProposedRaise", betValue));
    } else {
        dialog_->text("desc").setText(tr("playerWantsToRaise", voters.getValue(proposerId).to<std::string>()));
        dialog_->text("refuseNext").setText(tr("refuseNextBets"));
        showQuestion();
    }
    Clip& box = dialog_->child("checkbox");
    box.setVisible(!mine);
    // The flag belongs to this object and not to the dialog, so a tick from an earlier vote is
    // still there.
    box.gotoAndStop(refuseNextBets_ ? "on" : "off");
    box.onPress(own(&RaiseVote::toggleRefuseNext));
    dialog_->child("acceptButton").onPress(own([this] { decide(true); }));
    // Only accepting has an earliest moment; a refusal counts at once.
    Dialogs::ignoreBefore(Dialogs::onceNoticed(), dialog_->child("acceptButton"));
    dialog_->child("refuseButton").onPress(own([this] { decide(false); }));
    // With the box ticked before, no buttons appear, and the refusal at the end of the countdown
    // is the answer.
    showButtons(!mine && !refuseNextBets_);
    showDialog();

    countdown_.start(dialog_->text("closeWindow"), "thisWindowWillClose", VOTE_SECONDS, own([this] {
                         decide(false);
                         table_.lights().resumePlayTimer();
                     }));
}

/// It cannot be closed, so it lies among the table's own dialogs unless another screen would hide it there.
void RaiseVote::showDialog() {
    if (&ScreenStack::getActiveScreen() == &table_)
        return layOnTable();
    // Back moves the dialog down to the table before it closes the screen above, so the vote goes
    // on there.
    showVotePanel(*dialog_, table_, PANEL_PLACE).onBack(own([this] {
        layOnTable();
        ScreenStack::getActiveScreen().back();
    }));
}

void RaiseVote::layOnTable() {
    // Scale and place are set anew, since the dialog may come from the vote panel.
    dialog_->setScale(1);
    dialog_->setPosition(PANEL_PLACE);
    table_.guiLayer->addChild(dialog_);
}

void RaiseVote::showVoters(const Map& voters) {
    // Measured before the loop, which moves both fields. With places at 0, 100, 200 and 300 the
    // step is 100: two voters shift by 100 to 100 and 200, three by 50 to 50, 150 and 250.
    const double step = dialog_->text("player2").x() - dialog_->text("player1").x();
    for (int i = 1; i <= VOTERS; ++i) {
        const std::string number = std::to_string(i);
        TextField& name = dialog_->text("player" + number);
        Clip& mark = dialog_->child("checkbox" + number);
        name.setText(voters.getValue("P" + number).to<std::string>());
        mark.setVisible(voters.hasValue("P" + number));
        mark.child("mark").gotoAndStop("pending");
        // Fewer than four stand in the middle.
        const double shift = voters.hasValue("P4") ? 0 : voters.hasValue("P3") ? step / 2 : step;
        name.moveBy(shift, 0);
        mark.moveBy(shift, 0);
    }
}

void RaiseVote::showQuestion() {
    const std::string question = tr("youWantToRaise", betValue_);
    const std::string amount = std::to_string(betValue_);
    // For 500, "Raise to V$ 500?" splits into "Raise to ", "V$ ", "500" and "?", the middle two
    // coloured. The last match is taken; a translation without the sign and amount is shown plain.
    const auto sign = question.rfind(std::string(COIN_SIGN) + amount);
    if (sign == question.npos)
        return dialog_->text("text1").setText(question);
    dialog_->text("text1").setRuns({{question.substr(0, sign), {}, {}, {}},
                                    {std::string(COIN_SIGN), AMOUNT, {}, {}},
                                    {amount, AMOUNT, TextStyle::BOLD, 37},
                                    {question.substr(sign + COIN_SIGN.size() + amount.size()), {}, {}, {}}});
}

void RaiseVote::showButtons(bool shown) {
    dialog_->child("acceptButton").setVisible(shown);
    dialog_->child("refuseButton").setVisible(shown);
}

// Leaves the buttons of the running vote alone; the new setting counts from the next proposal.
void RaiseVote::toggleRefuseNext() {
    refuseNextBets_ = !refuseNextBets_;
    dialog_->child("checkbox").gotoAndStop(refuseNextBets_ ? "on" : "off");
}

// The dialog stays open after the answer, to show the marks of the others and the result.
void RaiseVote::decide(bool accept) {
    table_.propagateMethod("endFriendlyDecision", {accept});
    dialog_->text("text1").setText(tr(accept ? "acceptedWait" : "refusedWait", betValue_));
    showButtons(false);
}

void RaiseVote::onDecision(const std::string& voterId, bool accepted) {
    // An id without a number, or with one above four, has no mark here and is passed over.
    if (const auto number = voterNumber(voterId); number && *number <= VOTERS)
        dialog_->child("checkbox" + std::to_string(*number) + ".mark").gotoAndStop(accepted ? "yes" : "no");
}

void RaiseVote::onFinished(bool success) {
    showButtons(false);
    dialog_->text("text1").setText("");
    Clip& result = dialog_->child("result");
    result.gotoAndStop(success ? 1 : 2);
    result.text("result").setText(success ? tr("resultRaiseBet", betValue_) : tr("resultRefuseBet"));
    countdown_.start(dialog_->text("closeWindow"), "thisWindowWillClose", RESULT_SECONDS, own([this] {
                         close();
                         table_.lights().resumePlayTimer();
                     }));
}

void RaiseVote::close() {
    // A countdown left running would call decide(), which needs the dialog.
    countdown_.stop();
    dismiss(dialog_);
}

} // namespace kelmora
