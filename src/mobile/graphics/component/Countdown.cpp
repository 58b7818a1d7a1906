/*
 * Writes the starting number at once, then lets a one-second timer rewrite the label on its ticks.
 */
#include "mobile/graphics/component/Countdown.h"

#include "mobile/utils/ResourceBundle.h"
#include "platform/display/TextField.h"

namespace kelmora {

void Countdown::start(TextField& label, std::string messageKey, int seconds, Callback<> onEnd) {
    label.setText(tr(messageKey, seconds));
    auto tick = [this, label = ref(label), key = std::move(messageKey), seconds] {
        // With 12 seconds, the third tick shows 9.
        label->setText(tr(key, seconds - timer_.ticks()));
    };
    timer_.start(1s, self_.own(std::move(tick)), seconds, std::move(onEnd));
}

} // namespace kelmora
