/*
 * Sets the panel's two translated captions once, when it is built; the figures beside them come
 * later.
 */
#include "mobile/hearts/HeartsGameMatchScreen.h"

#include "mobile/utils/ResourceBundle.h"

namespace kelmora::hearts {

HeartsGameMatchScreen::HeartsGameMatchScreen(const GameScreen& table) : MatchPanel("HeartsMatchScreen", table) {
    text("matchPtsText").setText(tr("match") + ":");
    text("totalText").setText(tr("total") + ":");
}

} // namespace kelmora::hearts
