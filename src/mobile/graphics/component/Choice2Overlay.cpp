#include "mobile/graphics/component/Choice2Overlay.h"

#include "mobile/graphics/screen/Layout.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

Choice2Overlay::Choice2Overlay(const std::string& title, const std::string& description, std::optional<Button> cancel,
                               Button confirm)
    : Clip("Choice2Overlay"), title_(title), description_(description), cancel_(std::move(cancel)),
      confirm_(std::move(confirm)) {
    layOut();
}

void Choice2Overlay::layOut() {
    gotoAndStop(Layout::orientationFrame());
    text("title").setText(title_);
    text("title").setVisible(!title_.empty());
    text("desc").setText(description_);
    if (title_.empty())
        text("desc").moveBy(0, -text("title").height() / 4);
    const auto answer = [this](PointerListener listener) {
        return own([this, listener](PointerEvent& event) {
            removeFromParent();
            listener(event);
        });
    };
    text("confirm.text").setText(confirm_.label);
    child("confirm").off(Pointer::Tap);
    child("cancel").off(Pointer::Tap);
    child("confirm").onTap(answer(confirm_.onTap));
    if (cancel_) {
        text("cancel.msg.text").setText(cancel_->label);
        child("cancel").onTap(answer(cancel_->onTap));
    } else {
        child("cancel").hide();
        child("confirm").setX((child("cancel").x() + child("confirm").x()) / 2);
    }
}

StageBands::Rules& Choice2Overlay::showIn(Band band) {
    return StageBands::show(*this, band).onTurn(own([this] {
        layOut();
        Layout::scaleObj(*this);
    }));
}

std::shared_ptr<Choice2Overlay> Choice2Overlay::ask(const std::string& question,
                                                    const std::optional<std::string>& option1,
                                                    const std::string& option2, PointerListener callback1,
                                                    PointerListener callback2) {
    std::optional<Button> cancel;
    if (option1)
        cancel = Button{tr(*option1), std::move(callback1)};
    const bool isKey = ResourceBundle::getMessages().has(option2) || ResourceBundle::getMessages(true).has(option2);
    return make<Choice2Overlay>("", question, std::move(cancel),
                                Button{isKey ? tr(option2) : option2, std::move(callback2)});
}

} // namespace kelmora
