#include "mobile/graphics/screen/Translation.h"

#include "mobile/graphics/screen/Retranslation.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/Instance.h"

namespace kelmora {
namespace {

using Translator = std::string (*)(std::string_view);

enum class Texts { All, Drawn };

void translateField(TextField& field, Translator translate, Texts which) {
    if (!field.hint().empty())
        field.setHint(translate(field.hint()));
    // What stands in an input is the user's own.
    if (field.editable() || field.isIcon())
        return;
    // Setting an equal text would flatten a field's runs.
    if (std::string text = translate(field.text());
        !text.empty() && text != field.text() && (which == Texts::All || art::Instance::drawsTextOf(field)))
        field.setText(std::move(text));
}

void walk(DisplayObject& object, Translator translate, Texts which) {
    if (auto* field = dynamic_cast<TextField*>(&object))
        return translateField(*field, translate, which);
    if (const auto* clip = dynamic_cast<Clip*>(&object); clip && !dynamic_cast<Verbatim*>(&object))
        for (const auto& child : clip->children())
            walk(*child, translate, which);
}

} // namespace

void retranslateTexts(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getI18nMessage, Texts::All);
}

void Translation::translateTexts(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getI18nMessage, Texts::Drawn);
}

void Translation::translateTextsToBaseLocale(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getMessageTranslatedToBaseLocale, Texts::All);
}

} // namespace kelmora
