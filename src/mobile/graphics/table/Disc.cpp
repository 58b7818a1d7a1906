/*
 * Turns the disc's colour and view into a frame label, such as marrom_cima; setColor redraws
 * through setView, keeping the view.
 */
#include "mobile/graphics/table/Disc.h"

namespace kelmora {

void Disc::setColor(int theme, bool dark) {
    if (theme == 0)
        color_ = dark ? "preta" : "branca";
    else
        color_ = dark ? "marrom" : "bege";
    setView(view_);
}

void Disc::setView(View view) {
    view_ = view;
    gotoAndStop(color_ + (view == View::Side ? "_lado" : view == View::Top ? "_cima" : "_cima2"));
}

} // namespace kelmora
