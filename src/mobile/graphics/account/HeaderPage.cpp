#include "mobile/graphics/account/HeaderPage.h"

#include "mobile/graphics/screen/Feedback.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {

HeaderPage::HeaderPage(ProfileHeader& owner, const std::string& symbol)
    : Clip(owner.isHorizontal() ? symbol + "Horiz" : symbol), header(owner) {}

ScrollPane& HeaderPage::newList(double footer) {
    if (list_)
        list_->removeFromParent();
    const Rect view = child("view").bounds();
    list_ = make<ScrollPane>(Size{view.width, view.height - footer});
    list_->setName("list");
    list_->setPosition(view.topLeft());
    return addChildAt(list_, childIndex(child("top")));
}

void HeaderPage::wireDropDown(const std::string& path, std::vector<std::string> keys, Callback<std::size_t> picked) {
    Clip& box = child(path);
    const auto chosen = std::make_shared<std::size_t>();
    const auto show = [&box, keys, chosen](std::size_t index) {
        *chosen = index;
        box.gotoAndStop(1);
        box.text("a.text").setText(tr(keys.at(index)));
    };
    show(0);
    box.child("a").off(Pointer::Tap);
    box.child("a").onTap(own([=, this, &box] {
        if (box.currentFrame() == 2)
            return box.gotoAndStop(1);
        box.gotoAndStop(2);
        std::string name = "b";
        for (std::size_t index = 0; index < keys.size(); ++index) {
            if (index == *chosen)
                continue;
            Clip& row = box.child(name);
            row.text("text").setText(tr(keys[index]));
            row.off(Pointer::Tap);
            row.onTap(own([=] {
                show(index);
                picked(index);
            }));
            ++name[0];
        }
        Feedback::addButtonFeedback(box);
    }));
    Feedback::addButtonFeedback(box);
}

std::vector<std::string> unlockedGames() {
    return QXStringUtils::split(ResourceBundle::unlockedGames, ",");
}

} // namespace kelmora
