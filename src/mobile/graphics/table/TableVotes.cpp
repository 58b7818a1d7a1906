/*
 * Turns server calls about draws and votes into dialogs or steps of a vote, and sends the user's
 * choices back through the table. The decision and finish calls are shared by two votes, so
 * whether the raise vote is open at that moment decides which one gets them. Draw offers skip the
 * vote objects: they go through a dialog here, and a refusal is remembered for a while to answer
 * the next offer.
 */
#include "mobile/graphics/table/TableVotes.h"

#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

/// How long a "no" to a draw holds on the user's own turn.
constexpr Seconds REFUSAL_LASTS = 10s;

} // namespace

void TableVotes::registerCalls(CallTable& calls) {
    calls.add("wannaDraw", this, &TableVotes::wannaDraw);
    calls.add("showProposeChatConfirmation", &annulment_, &AnnulmentVote::askToUnblockChat);
    calls.add("onEndFriendlyPropose", &annulment_, &AnnulmentVote::onPropose);
    calls.add("onBetPropose", &raise_, &RaiseVote::onPropose);
    calls.add("onEndFriendlyDecision", [this](const std::string& voterId, bool vote) {
        raise_.isOpen() ? raise_.onDecision(voterId, vote) : annulment_.onDecision(voterId, vote);
    });
    calls.add("onEndFriendlyFinished",
              [this](bool success) { raise_.isOpen() ? raise_.onFinished(success) : annulment_.onFinished(success); });
}

void TableVotes::offerDraw() {
    // The turn is tested first, so asking at the wrong time does not use up the offer. Once the
    // flag is set, saying no in the dialog does not clear it here.
    if (!table_.isMyTurn())
        table_.errorMessage("canDrawOnYourTurnOnly");
    else if (std::exchange(table_.askedForDraw, true))
        table_.errorMessage("alreadyAskedForDraw");
    else
        table_.showConfirmDialog(tr("considerDraw"), {tr("no")},
                                 {tr("yes"), own([this] { table_.propagateMethod("offerDraw"); })});
}

void TableVotes::wannaDraw(const std::string& nick) {
    // Players offer on their own turns. One question after another on the user's would keep him from his board.
    if (table_.getCurrentPlayerPosition() == table_.myPlayerPos && drawRefusal_.pending())
        return sendDrawAnswer(false);
    table_.showConfirmDialog(tr("drawOffered", nick), {tr("no"), own([this] { answerDraw(false); })},
                             {tr("yes"), own([this] { answerDraw(true); }), Dialogs::onceNoticed()});
}

void TableVotes::answerDraw(bool accepted) {
    // The delayed call has nothing to do when it fires; wannaDraw only looks at whether it is
    // still pending.
    if (!accepted)
        drawRefusal_ = after(REFUSAL_LASTS, own([] {}));
    sendDrawAnswer(accepted);
}

void TableVotes::sendDrawAnswer(bool accepted) {
    table_.propagateMethod("setDrawOffered", {accepted});
    table_.propagateMethod("drawAccepted", {accepted});
}

void TableVotes::offerAnnulment() {
    if (table_.roomType == "TORNEIO")
        return proposeAnnulment();
    // Whether the game has begun is read at the moment of the answer, not when the question is
    // put. Before the game, yes closes the table with no vote.
    table_.showConfirmDialog("Deseja anular esta partida?", {tr("no")},
                             {tr("yes"), own([this] { table_.gameBegan ? proposeAnnulment() : table_.close(); })});
}

void TableVotes::proposeAnnulment() {
    table_.propagateMethod("endFriendlyPropose", {0});
}

void TableVotes::checkAndOfferAnnulment() {
    table_.propagateMethod("checkIfCanCallEndFriendlyPropose", {}, own([this](const Value& allowed) {
                               if (allowed.toBool())
                                   annulment_.askToPropose();
                           }),
                           plainError(table_));
}

void TableVotes::stopTimers() {
    annulment_.close();
    raise_.close();
}

} // namespace kelmora
