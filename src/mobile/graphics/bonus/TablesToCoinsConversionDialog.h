#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// Tells the player that their tables were converted into coins. It scales itself; its maker puts it on the stage.
/// Nothing shows it so far: the server has no call that asks for it.
class TablesToCoinsConversionDialog : public Clip, public WideLayout {
public:
    explicit TablesToCoinsConversionDialog(int convertedCoins);
};

} // namespace kelmora
