/*
 * Shows the converted amount in the layout for the current orientation; either button simply takes
 * the dialog off the stage.
 */
#include "mobile/graphics/bonus/TablesToCoinsConversionDialog.h"

namespace kelmora {

TablesToCoinsConversionDialog::TablesToCoinsConversionDialog(int convertedCoins)
    : Clip("TablesToCoinsConversionDialog") {
    gotoAndStop(Layout::orientationFrame());
    Layout::scaleWide(*this);
    text("convertedCoins").setText(convertedCoins);
    for (const char* button : {"cool", "close"})
        child(button).onTap(own(&Clip::removeFromParent));
}

} // namespace kelmora
