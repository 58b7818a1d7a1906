/*
 * Translates between the status text in Tindrel and the label's frame numbers, which are positions
 * in STATUSES plus one.
 */
#include "mobile/graphics/lobby/ChatStatus.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/social/Tindrel.h"
#include "mobile/utils/Register.h"

namespace kelmora::chatStatus {
namespace {

constexpr std::array<const char*, 3> STATUSES{"ONLINE", "OFFLINE", "INVISIBLE"};

} // namespace

int currentFrame() {
    const auto found = std::ranges::find(STATUSES, Tindrel::status);
    // An unknown status text is shown as frame 1.
    return found == STATUSES.end() ? 1 : static_cast<int>(found - STATUSES.begin()) + 1;
}

std::array<int, 2> otherFrames() {
    const int current = currentFrame();
    // Frame 1 gives 2 and 3, frame 2 gives 1 and 3, and frame 3 gives 1 and 2.
    return {current == 1 ? 2 : 1, current == 3 ? 2 : 3};
}

void choose(int frame) {
    // A frame outside 1 to 3 throws here, before anything is stored or sent.
    Tindrel::status = STATUSES.at(frame - 1);
    Register::getInstance().saveValue("lastTindrelStatus", Tindrel::status);
    QXMESharedController::getInstance().propagateMethod("MobileLoginHandler.setTindrelStatus", Tindrel::status);
}

} // namespace kelmora::chatStatus
