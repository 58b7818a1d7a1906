#include "mobile/graphics/component/ConfirmOverlay2.h"

#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {
namespace {

const SymbolClass<ConfirmOverlay2> messageBox{"ConfirmOverlay2"};

} // namespace

QXButton& ConfirmOverlay2::okButton() const {
    return child<QXButton>("box.ok");
}

void ConfirmOverlay2::dismiss() {
    const auto self = ref(*this);
    if (Dialogs::co == self)
        Dialogs::co.reset();
    closed.emit();
    removeFromParent();
}

} // namespace kelmora
