#include "mobile/graphics/lobby/LobbySeams.h"

#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::seams {
namespace {

void showNotice() {
    Dialogs::showOverlay(tr("notInThisVersion"));
}

} // namespace

ScreenKind kindOf(const Screen& screen) {
    const auto* known = dynamic_cast<const KindOfScreen*>(&screen);
    return known ? known->kind() : ScreenKind::Other;
}

void openTournamentChoice() {
    showNotice();
}

void resumeTournament(std::optional<int> /*index*/) {
    showNotice();
}

void enterFriendTable(int /*userId*/) {
    showNotice();
}

} // namespace kelmora::seams
