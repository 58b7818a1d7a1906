/*
 * Fills a game's table with the shared template clips it does not draw itself, matching them by
 * name so that the game's own clip wins. One set goes in beneath or between the game's clips, the
 * other on top. Clips for seats the table lacks are left out.
 */
#include "mobile/graphics/table/TableTemplate.h"

#include "mobile/graphics/table/GameScreen.h"
#include "mobile/system/Seat.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {

namespace {

/// The seat that a child of the template belongs to, or the empty text.
std::string seatOf(const DisplayObject& child) {
    // Upper case lets a child's name match SEAT_NAMES however it is written.
    const std::string name = QXStringUtils::toUpperCase(child.name());
    for (const std::string_view seat : SEAT_NAMES)
        if (QXStringUtils::contains(name, seat))
            return std::string(seat);
    return {};
}

std::vector<std::shared_ptr<DisplayObject>> childrenFor(const GameScreen& table, const Clip& layer) {
    // A copy of the list, so that adding children to the table cannot disturb the loops over it.
    auto children = layer.children();
    std::erase_if(children, [&](const auto& child) {
        const std::string seat = seatOf(*child);
        if (seat.empty())
            return false;
        const bool followsAvatar = child->name().starts_with("avatar_") ||
                                   child->name().starts_with("current_player_") ||
                                   child->name().starts_with("msg_show_");
        // A seat whose avatar goes by another name gets none of the clips that belong with the
        // template's avatar.
        return !table.hasSeat(seat) || (followsAvatar && !table.getAvatarName(seat).starts_with("avatar_hide_"));
    });
    return children;
}

} // namespace

void completeFromTemplate(GameScreen& table) {
    Clip& clip = *table.gameScreen;

    const auto below = makeClip("TableTemplateBelow");
    int next = 0;
    for (const auto& child : childrenFor(table, *below)) {
        // Keeps the template's order around what the game drew. Take A, B, C with B drawn at 4: A
        // goes in at 0 and pushes B to 5, next becomes 6, and C lands just above B.
        if (const auto* drawn = clip.find<DisplayObject>(child->name()))
            next = std::max(next, clip.childIndex(*drawn) + 1);
        else
            clip.addChildAt(child, next++);
    }

    const auto above = makeClip("TableTemplateAbove");
    for (const auto& child : childrenFor(table, *above)) {
        if (clip.find<DisplayObject>(child->name()))
            continue;
        clip.addChild(child);
        // The turn ring goes round the avatar wherever the game seats it.
        if (child->name().starts_with("current_player_"))
            if (const auto* place = clip.find<DisplayObject>(table.getBeganAvatarEnter(seatOf(*child))))
                child->placeLike(*place);
    }
}

} // namespace kelmora
