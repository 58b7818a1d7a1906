/*
 * Replaces the texts and hints of the fields under a display object by their translation. Three
 * entry points share one recursive walk and differ in the translator and in the fields they spare:
 * `translateTexts` keeps to texts that the art draws, the other two take written ones too but skip
 * players' names. Nothing happens when `needTranslation` is false.
 */
#include "mobile/graphics/screen/Translation.h"

#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/screen/Retranslation.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/Instance.h"

namespace kelmora {
namespace {

using Translator = std::string (*)(std::string_view);

struct Texts {
    bool drawnOnly = false;
    std::vector<std::string> except;
};

void addPlayers(const DisplayObject& object, std::vector<std::string>& names) {
    if (const auto* avatar = dynamic_cast<const Avatar*>(&object))
        names.push_back(avatar->playerName);
    else if (const auto* clip = dynamic_cast<const Clip*>(&object))
        for (const auto& child : clip->children())
            addPlayers(*child, names);
}

/// Also what the code has written, but not the names of the players whose pictures are there.
Texts allIn(const DisplayObject& container) {
    Texts texts;
    // The names are gathered from the whole container before the walk, since a field may come
    // before the avatar whose name it shows.
    addPlayers(container, texts.except);
    return texts;
}

// The hint is translated even in an input and under `drawnOnly`; the limits below apply to the
// text.
void translateField(TextField& field, Translator translate, const Texts& which) {
    if (!field.hint().empty())
        field.setHint(translate(field.hint()));
    // What stands in an input is the user's own.
    if (field.editable() || field.isIcon() || std::ranges::count(which.except, field.text()) > 0)
        return;
    // Setting an equal text would flatten a field's runs.
    if (std::string text = translate(field.text());
        !text.empty() && text != field.text() && (!which.drawnOnly || art::Instance::drawsTextOf(field)))
        field.setText(std::move(text));
}

void walk(DisplayObject& object, Translator translate, const Texts& which) {
    if (auto* field = dynamic_cast<TextField*>(&object))
        return translateField(*field, translate, which);
    // A `Verbatim` object ends the descent, so its whole subtree stays as it is, hints included.
    if (const auto* clip = dynamic_cast<Clip*>(&object); clip && !dynamic_cast<Verbatim*>(&object))
        for (const auto& child : clip->children())
            walk(*child, translate, which);
}

} // namespace

void retranslateTexts(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getI18nMessage, allIn(container));
}

void Translation::translateTexts(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getI18nMessage, {.drawnOnly = true});
}

void Translation::translateTextsToBaseLocale(DisplayObject& container) {
    if (ResourceBundle::needTranslation())
        walk(container, &ResourceBundle::getMessageTranslatedToBaseLocale, allIn(container));
}

} // namespace kelmora
