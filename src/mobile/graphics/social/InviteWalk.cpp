#include "mobile/graphics/social/InviteWalk.h"

namespace kelmora {

bool isGameRunning() { return false; }
void followInvitation(const Invitation&) {}
void walkTo(const Invitation&) {}

} // namespace kelmora
