#pragma once

namespace kelmora {

class DisplayObject;

/// Marks a class that shows what people wrote, which must not be mistaken for a label and translated.
class Verbatim {
protected:
    ~Verbatim() = default;
};

/// Translates drawn labels, which are written in the base locale. Whatever is added to the stage passes through here by
/// itself, so a screen calls it only after setting a base text in a field that is already showing.
class Translation {
public:
    static void translateTexts(DisplayObject& container);
    static void translateTextsToBaseLocale(DisplayObject& container);
};

} // namespace kelmora
