/*
 * Shows a message box whose two buttons do the same: ask the table to leave away mode, then remove
 * the box.
 */
#include "mobile/graphics/table/AwayNotice.h"

#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

void AwayNotice::show() {
    // A repeated call replaces the earlier box, so there is one at most.
    close();
    auto& box = table_.guiLayer->add<ConfirmOverlay2>();
    box_ = ref(box);
    box.setName("awayOverlay");
    box.gotoAndStop(2);
    box.setX(75);
    box.setMessage(tr("awayMsg"));
    box.okButton().setLabel(tr("awayOK"));
    box.okButton().onTap(own(&AwayNotice::comeBack));
    box.closeButton().onTap(own(&AwayNotice::comeBack));
}

void AwayNotice::comeBack() {
    table_.propagateMethod("disableAwayMode");
    close();
}

} // namespace kelmora
