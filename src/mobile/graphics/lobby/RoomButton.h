#pragma once

#include "mobile/graphics/lobby/RoomList.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// One room of the room choice screen, named by its id.
class RoomButton : public Clip {
public:
    explicit RoomButton(const RoomEntry& room);

    /// From this button's top to the next one's.
    double pitch() const;
    void showCount(int players);
    void greyOut();
};

} // namespace kelmora
