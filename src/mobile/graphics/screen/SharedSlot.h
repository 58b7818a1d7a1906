#pragma once

#include "mobile/graphics/screen/Dialogs.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// A confirmation closes by emptying the shared slot, which a later message box may have taken over. This makes the
/// dialog take the slot back when it is tapped, so that it is never stranded on the screen.
inline void keepSlotFor(Clip& dialog) {
    dialog.on(Pointer::Tap, dialog.own([&dialog] { Dialogs::co = ref(dialog); }), Phase::Capture);
}

} // namespace kelmora
