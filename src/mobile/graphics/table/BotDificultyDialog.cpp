/*
 * Lets the user pick a bot level and may lay an invitation to the ranked-pro rooms over the
 * choice. PracticeProgress decides which levels are open and whether the invitation is due, and is
 * told of the answers. A chosen level goes to PracticeProgress, to the server if connected, and
 * last to onChosen_; the close button leaves the table instead. Accepting the invitation closes
 * the table, while declining it returns to the levels.
 */
#include "mobile/graphics/table/BotDificultyDialog.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/graphics/table/PracticeProgress.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

// The level reported is the one stored in PracticeProgress at the moment of the answer.
void trackAnswer(const char* action, const std::string& answer, int wins) {
    const int level = static_cast<int>(PracticeProgress::currentDificulty());
    ExtensionManager::getAnalytics().trackEvent("PLAYRANKEDTRAINING", action,
                                                answer + ", VENCEU " + std::to_string(wins) +
                                                    " VEZES OS BOTS E ESTAVA ATUALMENTE NO NIVEL " +
                                                    std::to_string(level) + " DE DIFICULDADE");
}

} // namespace

BotDificultyDialog::BotDificultyDialog(GameScreen& table, Callback<BotLevel> onChosen)
    : Clip("BotDificultyDialog"), table_(table), onChosen_(std::move(onChosen)) {
    setName("levelDialog");
    child("close").onTap(own([this] { table_.goBack(); }));
    showLevels();
    // Without the server it would lead to rooms that can't be entered.
    if (const auto wins = PracticeProgress::winsForInvitation();
        wins && QXMESharedController::getInstance().isConnected())
        showRakeadaOverlay(*wins);
}

void BotDificultyDialog::showLevels() {
    // Without coins to earn, the open levels can still be chosen; only the frames and texts
    // differ.
    const bool earnsCoins = !AppState::offlineMode && LoginScreen::loggedIn;
    for (const auto& [name, level] :
         {std::pair{"easy", BotLevel::Easy}, {"medium", BotLevel::Medium}, {"hard", BotLevel::Hard}}) {
        Clip& button = child(name);
        // Dropped on each run, so that a repeated call neither stacks handlers nor leaves one on a
        // locked level.
        button.off(Pointer::Tap);
        if (PracticeProgress::isOpen(level)) {
            button.gotoAndStop(earnsCoins ? "prize" : "nocoin");
            button.onTap(own([this, chosen = level] { choose(chosen); }));
        } else {
            button.gotoAndStop(earnsCoins ? "locked" : "nocoin2");
        }
    }
    if (!earnsCoins) {
        child("bg").gotoAndStop(2);
        text("bg.loginToRecive").setText(tr("youNeedBeLogedToEarn"));
        text("desc").setText(tr("botOfflineDesc"));
    }
}

// The level is stored and sent before onChosen_ runs, so whatever the callback starts finds it
// set, and the dialog is already off the screen.
void BotDificultyDialog::choose(BotLevel level) {
    PracticeProgress::setCurrentDificulty(level);
    if (QXMESharedController& link = QXMESharedController::getInstance(); link.isConnected())
        link.propagateMethod("selectBotLevel", static_cast<int>(level));
    removeFromParent();
    onChosen_(level);
}

void BotDificultyDialog::showRakeadaOverlay(int wins) {
    Clip& invitation = addChild(makeClip("Choice2OverlayCheckBox"));
    invitation.setName("invitation");
    invitation.text("title.label").setText(tr("treinoWinOverlayTitle"));
    invitation.text("desc").setText(tr("treinoWinOverlayDesc"));
    invitation.text("cancel.label").setText(tr("treinoWinOverlayAfter"));
    invitation.text("confirm.label").setText(tr("playCaps"));
    invitation.text("checkText").setText(tr("treinoWinOverlayDontShowAgain"));
    Clip& box = invitation.child("check");
    // Only flips the label between "on" and "off"; answerInvitation() reads it when the user
    // declines.
    invitation.child("checkArea").onTap(own([&box] { box.gotoAndStop(box.currentLabel() == "on" ? "off" : "on"); }));
    invitation.child("confirm").onTap(own([this, &invitation, wins] { answerInvitation(invitation, wins, true); }));
    invitation.child("cancel").onTap(own([this, &invitation, wins] { answerInvitation(invitation, wins, false); }));
}

// Either answer postpones the next invitation. A ticked box counts only on a refusal: it then also
// stops the invitations and is tracked as a second event.
void BotDificultyDialog::answerInvitation(Clip& invitation, int wins, bool accepted) {
    const std::string answer =
        std::string("APERTOU EM ") + (accepted ? "SIM" : "NÃO") + " PARA JOGAR RANKEADA PRO VINDO DO TREINO";
    trackAnswer(accepted ? "YES" : "NO", answer, wins);
    PracticeProgress::postponeInvitation();
    invitation.removeFromParent();
    if (accepted) {
        // The table must close first, because the rooms can be reached only once their screen is
        // the active one; if another screen is, nothing more happens.
        table_.close();
        if (auto* rooms = ScreenStack::activeAs<RoomChoiceScreen>())
            rooms->jogarClicked();
    } else if (invitation.child("check").currentLabel() == "on") {
        PracticeProgress::stopInvitations();
        trackAnswer("DONTSHOWAGAIN", answer + " E CLICOU EM NÃO MOSTRAR A DIALOG NOVAMENTE", wins);
    }
}

} // namespace kelmora
