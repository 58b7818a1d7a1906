/*
 * Fills a drawn two-option box and ties each option to its own callback; both the constructor and
 * areYouSure end up in bind, which hides an option that has no label.
 */
#include "mobile/graphics/component/ConfirmOverlay.h"

#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

ConfirmOverlay::ConfirmOverlay(const std::string& question, Button left, Button right) : Clip("ConfirmOverlay") {
    text("msg").setText(question);
    bind("option1", std::move(left));
    bind("option2", std::move(right));
    Clip& option1 = child("option1");
    Clip& option2 = child("option2");
    // Runs after both binds, which decide visibility. With the options at x 100 and 300 and one
    // hidden, the other moves to 200.
    if (option1.visible() != option2.visible())
        (option1.visible() ? option1 : option2).setX((option1.x() + option2.x()) / 2);
}

std::shared_ptr<ConfirmOverlay> ConfirmOverlay::areYouSure(const std::string& question, PointerListener yes) {
    return make<ConfirmOverlay>(question, Button{tr("no")}, Button{tr("yes"), std::move(yes)});
}

void ConfirmOverlay::bind(std::string_view name, Button button) {
    Clip& option = child(name);
    // Has to read the label before the next line moves it away.
    option.setVisible(!button.label.empty());
    option.text("label").setText(std::move(button.label));
    option.onTap(own([this, answer = std::move(button.onTap)](PointerEvent& tap) {
        tap.stopPropagation();
        removeFromParent();
        answer(tap);
    }));
    Dialogs::ignoreBefore(button.earliest, option);
}

} // namespace kelmora
