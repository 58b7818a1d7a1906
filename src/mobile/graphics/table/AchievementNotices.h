#pragma once

#include "mobile/game/Achievement.h"
#include "mobile/graphics/table/TablePart.h"

#include <deque>

namespace kelmora {

/// The achievements that the server announces during play. They wait behind an icon until the user opens them.
class AchievementNotices : public TablePart {
public:
    explicit AchievementNotices(GameScreen& table) : TablePart(table) {}

    void announce(Achievement achievement);

private:
    void showCount();
    void openOldest();
    void share(const Achievement& achievement);

    std::deque<Achievement> queue_;
    std::shared_ptr<Clip> icon_;
    std::shared_ptr<Clip> window_;
};

} // namespace kelmora
