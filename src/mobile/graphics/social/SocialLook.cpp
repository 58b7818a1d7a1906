/*
 * Fits shared pieces into the layouts of social screens: name fields kept from translation, a
 * scrolling list over a marker, and a pick list on the stage, with a helper that turns message
 * keys into labels.
 */
#include "mobile/graphics/social/SocialLook.h"

#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/ScrollPane.h"

namespace kelmora::socialLook {

void showName(TextField& field, const std::string& name) {
    // The wrapper takes the index that the field had, so the drawing order among the siblings
    // stays.
    if (Clip* parent = field.parent(); !dynamic_cast<Verbatim*>(parent))
        parent->addChildAt(make<lobbyLook::NameClip>(), parent->childIndex(field)).addChild(field);
    field.setText(name);
}

ScrollPane& addList(Clip& layout) {
    Clip& view = layout.child("view");
    auto& list = layout.addChildAt(make<ScrollPane>(view.bounds().size()), layout.childIndex(view));
    list.setName("list");
    list.setPosition(view.bounds().topLeft());
    return list;
}

void pickFrom(const std::vector<std::string>& labels, Callback<std::size_t> picked) {
    const auto list = make<ComboBox>();
    for (std::size_t index = 0; index < labels.size(); ++index)
        list->addItem(labels[index], list->own([&box = *list, picked, index] {
            // The list goes before the pick is reported. The item holds a plain reference, since a
            // shared pointer would make the list keep itself alive.
            box.removeFromParent();
            picked(index);
        }));
    StageBands::show(*list);
}

std::vector<std::string> labelsOf(const std::vector<std::string>& keys) {
    std::vector<std::string> labels;
    for (const std::string& key : keys)
        labels.push_back(tr(key));
    return labels;
}

} // namespace kelmora::socialLook
