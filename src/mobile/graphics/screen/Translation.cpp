#include "mobile/graphics/screen/Translation.h"

#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Clip.h"

namespace kelmora {
namespace {

using Translator = std::string (*)(std::string_view);

void translateField(TextField& field, Translator translate) {
    if (!field.hint().empty())
        field.setHint(translate(field.hint()));
    // What stands in an input is the user's own.
    if (field.editable() || field.isIcon())
        return;
    // Setting an equal text would flatten a field's runs.
    if (std::string text = translate(field.text()); !text.empty() && text != field.text())
        field.setText(std::move(text));
}

void walk(DisplayObject& object, Translator translate) {
    if (auto* field = dynamic_cast<TextField*>(&object))
        return translateField(*field, translate);
    if (const auto* clip = dynamic_cast<Clip*>(&object); clip && !dynamic_cast<Verbatim*>(&object))
        for (const auto& child : clip->children())
            walk(*child, translate);
}

} // namespace

void Translation::translateTexts(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getI18nMessage);
}

void Translation::translateTextsToBaseLocale(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getMessageTranslatedToBaseLocale);
}

} // namespace kelmora
