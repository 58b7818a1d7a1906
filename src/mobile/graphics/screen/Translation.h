#pragma once

namespace kelmora {

class DisplayObject;

/// Marks a class that shows what people wrote, which must not be mistaken for a label when the language changes.
class Verbatim {
protected:
    ~Verbatim() = default;
};

/// Translates the labels that the art draws, which are written in the base locale.
class Translation {
public:
    /// Leaves what the code has written in a field. Whatever is added to the stage passes through here by itself, so a
    /// screen calls it only after showing another frame of something.
    static void translateTexts(DisplayObject& container);
    /// Before a change of language, and so with what the code has written.
    static void translateTextsToBaseLocale(DisplayObject& container);
};

} // namespace kelmora
