/*
 * Binds the piece class to its artwork symbol through one constant.
 */
#include "mobile/trilha/TrilhaPiece.h"

#include "platform/art/SymbolClass.h"

namespace kelmora::trilha {

namespace {

const SymbolClass<TrilhaPiece> pieceSymbol{"trilha_peca_lado"};

} // namespace

} // namespace kelmora::trilha
