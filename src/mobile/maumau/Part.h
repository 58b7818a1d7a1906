#pragma once

#include "mobile/graphics/component/Card.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora::maumau {

class MauMauGameScreen;

using CardIds = std::vector<std::string>;
using CardRef = std::shared_ptr<Card>;

inline constexpr const char* MY_SEAT = "A";
/// What a refresh rebuilds fades in after this long.
inline constexpr Seconds REFRESH_DELAY = 8s;

/// The base of the Mau-Mau table's collaborators, which reach one another through `game_`. A server call changes their
/// state at once, while what it shows waits its turn on the timeline.
class Part : public GamePart<MauMauGameScreen> {
public:
    explicit Part(MauMauGameScreen& game);

protected:
    Timeline& timeline_;
};

} // namespace kelmora::maumau
