/*
 * Answers a request for a friend's table with a translated notice, whatever the player's id.
 */
#include "mobile/graphics/lobby/LobbySeams.h"

#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::seams {
namespace {

void showNotice() {
    Dialogs::showOverlay(tr("notInThisVersion"));
}

} // namespace

void enterFriendTable(int /*userId*/) {
    showNotice();
}

} // namespace kelmora::seams
