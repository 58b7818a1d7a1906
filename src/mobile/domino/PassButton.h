#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora::domino {

/// The look of the button that passes the turn, or buys while there is a boneyard.
class PassButton : TablePart {
public:
    PassButton(GameScreen& table, Callback<> onClick);

    void setBuying(bool buying);
    /// Writes the label in the present language.
    void changeTextPassButton();
    /// It takes touches, or stops taking them, at once. `force` stops a fade that is running.
    void fade(bool visible, bool force = true);
    void hide();
    bool isOffered() const { return button_.touchEnabled(); }

private:
    void showPressed(bool pressed);

    Clip& button_;
    bool buying_ = false;
};

} // namespace kelmora::domino
