/*
 * Shows a level's fee and lets the player go on to the waiting room if the cached coins cover it.
 * Going on stores the current time under a key for that game, level, start and user. The static
 * check reads the same key, so a caller can ask it first and skip the dialog while the acceptance
 * is recent.
 */
#include "mobile/tournament/SubscriptionDialog.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/component/UserCredit.h"
#include "mobile/tournament/TournamentPreScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr std::chrono::milliseconds REMEMBERED_FOR = 3h;
constexpr Color FEE_COLOR = 0xFCCA47;
enum ButtonLook { Neutral = 2, Unavailable = 3 };

// Saving and checking both build the key here, so a change to its form makes earlier acceptances
// unfindable.
std::string confirmationKey(int level, const std::string& hour) {
    return "alertViewed;" + QXStringUtils::toUpperCase(Selection::selectedGameType) + ";" + std::to_string(level) +
           hour + ";" + QXMEUser::currentAlias();
}

} // namespace

bool SubscriptionDialog::hasAlreadyShownSubscriptionDialog(int selectedLevel, const std::string& selectedHour) {
    const Value confirmed = Register::getInstance().getValue(confirmationKey(selectedLevel, selectedHour));
    const auto since = static_cast<double>(Scheduler::getInstance().wallClock() - REMEMBERED_FOR.count());
    // A fee accepted at 12:00 still counts at 14:59 but no longer at 15:00 sharp.
    return !confirmed.isNull() && confirmed.toDouble() > since;
}

void SubscriptionDialog::init(int selectedLevel, const std::string& selectedHour, int inscriptionValue) {
    gotoAndStop(Layout::orientationFrame());
    showFee(inscriptionValue);
    auto& cancel = child<QXButton>("closeBtn");
    cancel.gotoAndStop(Neutral);
    cancel.setLabel(tr("cancel"));
    // Both ways of closing leave nothing saved, so the question comes up again next time.
    for (const char* name : {"close", "closeBtn"})
        child(name).onTap(own([this] { removeFromParent(); }));

    auto& ok = child<QXButton>("ok");
    ok.setLabel(tr("continue"));
    // Coins equal to the fee are enough. With fewer, the button returns without a tap handler.
    if (UserCredit::userCoinsCache < inscriptionValue)
        return ok.gotoAndStop(Unavailable);
    ok.onTap(own([this, selectedLevel, selectedHour] {
        removeFromParent();
        ScreenStack::getActiveScreen().push<TournamentPreScreen>(selectedLevel, selectedHour);
        Register::getInstance().saveValue(confirmationKey(selectedLevel, selectedHour),
                                          Scheduler::getInstance().wallClock());
    }));
}

void SubscriptionDialog::showFee(int fee) {
    const std::string digits = std::to_string(fee);
    const std::string sentence = tr("tournamentFeeDesc", digits);
    // The fee is looked up in the finished sentence because its place depends on the language. A
    // fee of 500 in "Pay 500 coins" splits into "Pay ", the coloured "500" and " coins".
    const std::size_t start = sentence.find(digits);
    if (start == std::string::npos)
        return text("descTxt").setText(sentence);
    text("descTxt").setRuns({{sentence.substr(0, start), {}, {}, {}},
                             {digits, FEE_COLOR, {}, {}},
                             {sentence.substr(start + digits.size()), {}, {}, {}}});
}

} // namespace kelmora
