#include "mobile/graphics/component/ConfirmOverlay.h"

#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

ConfirmOverlay::ConfirmOverlay(const std::string& question, Option option1, Option option2, Main main)
    : Clip("ConfirmOverlay") {
    gotoAndStop(main == Main::First ? "firstMain" : "secondMain");
    text("msg").setText(question);
    bind("option1", std::move(option1));
    bind("option2", std::move(option2));
    Clip& left = child("option1");
    Clip& right = child("option2");
    if (left.visible() != right.visible())
        (left.visible() ? left : right).setX((left.x() + right.x()) / 2);
}

std::shared_ptr<ConfirmOverlay> ConfirmOverlay::yesOrNo(const std::string& question, PointerListener yes,
                                                        PointerListener no) {
    return make<ConfirmOverlay>(question, Option{tr("yes"), std::move(yes)}, Option{tr("no"), std::move(no)},
                                Main::First);
}

std::shared_ptr<ConfirmOverlay> ConfirmOverlay::areYouSure(const std::string& question, PointerListener yes) {
    return make<ConfirmOverlay>(question, Option{tr("no"), {}}, Option{tr("yes"), std::move(yes)}, Main::Second);
}

void ConfirmOverlay::bind(std::string_view name, Option option) {
    Clip& button = child(name);
    button.setVisible(!option.label.empty());
    button.text("label").setText(std::move(option.label));
    button.onTap(own([this, answer = std::move(option.onTap)](PointerEvent& tap) {
        tap.stopPropagation();
        removeFromParent();
        answer(tap);
    }));
}

} // namespace kelmora
