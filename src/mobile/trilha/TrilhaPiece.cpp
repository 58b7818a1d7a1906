#include "mobile/trilha/TrilhaPiece.h"

#include "platform/art/SymbolClass.h"

namespace kelmora::trilha {

namespace {

const SymbolClass<TrilhaPiece> pieceSymbol{"trilha_peca_lado"};

} // namespace

void TrilhaPiece::setColor(std::string_view color) {
    color_ = color;
    setView(view_);
}

void TrilhaPiece::setView(View view) {
    view_ = view;
    gotoAndStop(color_ + (view == View::Side ? "_lado" : view == View::Top ? "_cima" : "_cima2"));
}

} // namespace kelmora::trilha
