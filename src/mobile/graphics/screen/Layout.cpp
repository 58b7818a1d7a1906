/*
 * Decides the orientation, measures the stage and stretches drawn layouts to it. The orientation
 * comes from the stored preference or, failing that, from the tablet test on first use. turnTo()
 * sets it together with the sizes that the scaling reads, so layouts are scaled after it;
 * initScreenSize() does the same and may store the result as the preference.
 */
#include "mobile/graphics/screen/Layout.h"

#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/Register.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr double TABLET_INCHES = 5;
const std::string PREFERENCE = "preferredOrientation";
/// Whether it was a tablet on which the preference was stored: one data folder may stand in for several devices.
const std::string PREFERRED_ON_TABLET = "preferredOnTablet";

bool isWide(const DisplayObject* object) {
    const auto* screen = dynamic_cast<const Screen*>(object);
    return dynamic_cast<const WideLayout*>(object) || (screen && screen->isTable());
}

void stretch(DisplayObject& object, double longSide) {
    const bool landscape = Layout::isLandscape();
    // On a landscape stage of 1920 x 1280, a long side of 960 gives 2 by 2, and one of 1137 about
    // 1.69 by 2. In portrait the long side divides the height instead.
    object.setScale(Layout::stageWidth / (landscape ? longSide : Layout::SHORT_SIDE),
                    Layout::stageHeight / (landscape ? Layout::SHORT_SIDE : longSide));
}

} // namespace

Stage& Layout::stage() {
    return Stage::getInstance();
}

bool Layout::isTablet() {
    // The longer side in inches: 2048 pixels at 264 dpi make about 7.8, a tablet; 1334 at 326 make
    // about 4.1, none.
    return std::max(stage().stageWidth(), stage().stageHeight()) / stage().dpi() > TABLET_INCHES;
}

bool Layout::isLandscape() {
    if (!isLand)
        isLand = isTablet();
    return *isLand;
}

bool Layout::isLandscapeAndNotInGame() {
    return isLandscape() && !ScreenStack::isTableActive();
}

int Layout::getBaseH() {
    return static_cast<int>(isLandscape() ? SHORT_SIDE : LONG_SIDE);
}

bool Layout::isWidescreen(const DisplayObject& object) {
    // An object without a parent is fine: the casts turn null into null, which is not wide.
    return isWide(&object) || isWide(object.parent());
}

void Layout::scaleObj(DisplayObject& object) {
    stretch(object, isWidescreen(object) ? WIDE_SIDE : LONG_SIDE);
}

void Layout::scaleWide(DisplayObject& object) {
    stretch(object, WIDE_SIDE);
}

void Layout::loadPreferredOrientation() {
    const Register& store = Register::getInstance();
    // A preference stored on a tablet is ignored on a phone, and the other way round.
    if (store.getValue(PREFERRED_ON_TABLET) == Value(!isTablet()))
        return;
    const Value preferred = store.getValue(PREFERENCE);
    if (preferred == "landscape" || preferred == "portrait")
        isLand = preferred == "landscape";
}

void Layout::initScreenSize() {
    turnTo(isLandscape());
    // The present orientation may then be the table's rather than the player's choice, so it is
    // not stored.
    if (ScreenStack::isTableActive() || Screen::loadingBanner)
        return;
    Register::getInstance().setValue(PREFERRED_ON_TABLET, isTablet());
    Register::getInstance().saveValue(PREFERENCE, isLandscape() ? "landscape" : "portrait");
}

void Layout::turnTo(bool landscape) {
    isLand = landscape;
    stage().setOrientation(landscape ? Orientation::Landscape : Orientation::Portrait);
    // Measured only after the turn, to get the sides of the new orientation.
    stageWidth = stage().stageWidth();
    stageHeight = absolutH = stage().stageHeight();
    initW = std::min(stageWidth, stageHeight);
    initH = std::max(stageWidth, stageHeight);
    // Comes last, because layouts that follow the turn scale themselves by the sizes set above.
    StageBands::followTurn();
}

} // namespace kelmora
