/*
 * Carries a vote at the table on annulling the match or, in a TORNEIO room, on unblocking the
 * chat. ask() puts the question, onPropose() opens the vote and its countdown, onDecision() marks
 * the votes in a row of slots, and onFinished() shows the outcome for a few seconds. These stages
 * share one panel and one countdown, and votationRunning_ tells whether the vote is still
 * undecided. The close button merely hides the panel, so bringVoteForward() can show it again.
 */
#include "mobile/graphics/table/AnnulmentVote.h"

#include "mobile/graphics/table/VotePanel.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

namespace kelmora {

namespace {

enum Page { QUESTION = 1, WAITING, VOTING };

constexpr Point PANEL_PLACE{225.3, 62};
constexpr int SLOTS = 8;
constexpr int VOTE_SECONDS = 20;
constexpr int RESULT_SECONDS = 5;
constexpr Color ACCEPTED = 0x00CC00;
constexpr Color REFUSED = 0xCC0000;

std::string slotName(int index) {
    return "result" + std::to_string(index);
}

} // namespace

// Accepts "P1" to "P8" and gives 1 to 8; "P0", "P9" and "P10" give none.
std::optional<int> voterNumber(const std::string& voterId) {
    if (voterId.size() != 2 || voterId[0] != 'P' || voterId[1] < '1' || voterId[1] > '0' + SLOTS)
        return std::nullopt;
    return voterId[1] - '0';
}

bool AnnulmentVote::aboutChat() const {
    return table_.roomType == "TORNEIO";
}

void AnnulmentVote::openPanel(int page) {
    // An earlier countdown must stop first, or its end would take away the new panel.
    close();
    panel_ = makeClip("AnulationScreen");
    panel_->setName("anulScreen");
    panel_->child("closeBtn").onTap(own([this] { panel_->hide(); }));
    showPanel();
    showPage(page);
}

void AnnulmentVote::showPanel() {
    panel_->show();
    showVotePanel(*panel_, table_, PANEL_PLACE).onBack(own([this] { panel_->hide(); }));
}

void AnnulmentVote::showPage(int page) {
    panel_->gotoAndStop(page);
    if (aboutChat())
        panel_->text("description").setText(tr("chatUnblockProposeDesc"));
}

bool AnnulmentVote::bringVoteForward() {
    // Both are needed: the countdown also runs while a result is shown, and the vote counts as
    // running after the time is up until onFinished() comes.
    if (!votationRunning_ || !countdown_.running())
        return false;
    // Looked up with find() because the button need not be there once the user has answered and
    // the page has changed.
    if (Clip* accept = panel_->find("accept"))
        Dialogs::ignoreBefore(Dialogs::onceNoticed(), *accept);
    showPanel();
    return true;
}

void AnnulmentVote::askToPropose() {
    if (!bringVoteForward())
        ask();
}

void AnnulmentVote::ask() {
    openPanel(QUESTION);
    panel_->child("yes").onTap(own([this] {
        close();
        table_.onOfferAnulation();
    }));
    panel_->child("no").onTap(own([this] {
        close();
        table_.onCancelAnulation();
    }));
    Layout::stage().setCursorVisible(true);
}

void AnnulmentVote::askToUnblockChat() {
    if (bringVoteForward())
        return;
    // By itself ask() sets the chat wording only in a TORNEIO room, and never the title, so both
    // texts are set after it has made the panel.
    ask();
    panel_->text("title").setText(tr("chatUnblockPropose"));
    panel_->text("description").setText(tr("chatUnblockProposeDesc"));
}

void AnnulmentVote::onPropose(const std::string& proposerId, const Map& voters, const std::string& myId,
                              const std::string& proposerNick) {
    const bool mine = proposerId == myId;
    openPanel(mine ? WAITING : VOTING);
    votationRunning_ = true;
    if (!mine) {
        panel_->text("title").setText(tr(aboutChat() ? "chatUnblockProposeOther" : "endFriendlyPropose", proposerNick));
        panel_->child("accept").onTap(own([this] { decide(true); }));
        Dialogs::ignoreBefore(Dialogs::onceNoticed(), panel_->child("accept"));
        panel_->child("refuse").onTap(own([this] { decide(false); }));
    }

    // The slots in use stand in the middle of the row.
    const int count = std::clamp(static_cast<int>(voters.length()), 1, SLOTS);
    // Four voters give an offset of 2 and show slots 2 to 5; three also give 2, rounded down, and
    // show slots 2 to 4.
    playerOffset_ = (SLOTS - count) / 2;
    for (int i = 0; i < SLOTS; ++i) {
        Clip& slot = panel_->child(slotName(i));
        slot.gotoAndStop("pending");
        slot.setVisible(i >= playerOffset_ && i < playerOffset_ + count);
    }
    // The proposer counts as in favour from the start. This must follow the offset and the reset
    // of the slots, which would otherwise put the mark in the wrong place or wipe it.
    onDecision(proposerId, true);
    countdown_.start(panel_->text("timeLeft"), "timeLeft", VOTE_SECONDS, own(&AnnulmentVote::onTimeUp));
}

void AnnulmentVote::decide(bool accept) {
    table_.propagateMethod("endFriendlyDecision", {accept});
    showPage(WAITING);
}

void AnnulmentVote::onDecision(const std::string& voterId, bool accepted) {
    const auto number = voterNumber(voterId);
    // With an offset of 2, "P3" marks "result4". An unknown voter or a missing panel is passed
    // over.
    if (Clip* slot = panel_ && number ? panel_->find(slotName(*number - 1 + playerOffset_)) : nullptr)
        slot->gotoAndStop(accepted ? "yes" : "no");
}

void AnnulmentVote::onFinished(bool success) {
    votationRunning_ = false;
    // A question that the user is just being asked is not replaced by a result.
    if (!panel_ || panel_->currentFrame() == QUESTION)
        return;
    showPage(WAITING);
    TextField& response = panel_->text("response");
    if (aboutChat())
        response.setText(tr(success ? "chatUnblockAcept" : "chatUnblockDecline"));
    else
        response.setText(tr(success ? "matchWillBeAnuled" : "matchWillNotBeAnuled"));
    response.setColor(success ? ACCEPTED : REFUSED);
    // The green is legible only on a dark ground.
    panel_->child("band").setVisible(success);
    // Brings the result into view even if the user had hidden the panel or the time was up.
    showPanel();
    countdown_.start(panel_->text("timeLeft"), "timeLeft", RESULT_SECONDS, own(&AnnulmentVote::close));
}

void AnnulmentVote::onTimeUp() {
    // The server takes this refusal as the end of the vote, so it goes out whatever the user has answered.
    if (votationRunning_)
        decide(false);
    // The member keeps the panel, so that onFinished() can still show the result on it.
    panel_->removeFromParent();
}

void AnnulmentVote::close() {
    countdown_.stop();
    dismiss(panel_);
}

} // namespace kelmora
