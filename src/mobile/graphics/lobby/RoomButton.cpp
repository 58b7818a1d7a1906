/*
 * Chooses the button's drawing by orientation and edition, then fills in the room's look and
 * texts; the screen adds the player count later and greys the button out when the room cannot be
 * entered.
 */
#include "mobile/graphics/lobby/RoomButton.h"

#include "mobile/graphics/screen/Layout.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr Color GREY = 0x929292;
constexpr Color GREY_TEXT = 0x818181;
/// Less than solid, so that the greyed picture can still be made out.
constexpr double GREYING = 0.75;

} // namespace

RoomButton::RoomButton(const RoomEntry& room)
    : Clip(Layout::isLandscape() && !Edition::isSkinsMode() ? "RoomButtonHoriz" : "RoomButton") {
    setName(room.id);
    setTouchChildren(false);
    if (Edition::isSkinsMode())
        gotoAndStop("skins");
    else
        child("side").gotoAndStop(room.look);
    child("icon").gotoAndStop(room.look);
    text("msg").setText(QXStringUtils::toUpperCase(tr(room.id)));
    // A numbered lounge without an argument keeps its description untouched; other rooms get
    // theirs even if the argument is empty.
    if (!loungeNumber(room.id) || !room.argument.empty())
        text("desc").setText(tr(room.id + "Desc", room.argument));
}

double RoomButton::pitch() const {
    // The skins drawing uses fixed distances in place of its hitbox.
    if (Edition::isSkinsMode())
        return Layout::isLandscape() ? 101.15 : 101.25;
    return child("hitbox").height();
}

void RoomButton::showCount(int players) {
    text("players").setText(players);
    child("playersPlate").show();
}

void RoomButton::greyOut() {
    child("icon").setTint(GREY, GREYING);
    // The constructor touches "side" outside skins mode alone, so here it is looked up in a way
    // that allows for its absence.
    if (Clip* side = find("side"))
        side->setTint(GREY);
    text("msg").setColor(GREY_TEXT);
    text("desc").setColor(GREY_TEXT);
}

} // namespace kelmora
