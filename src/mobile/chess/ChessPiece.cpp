/*
 * Draws a piece as a symbol clip that can be exchanged in place, and translates the one-letter
 * codes into symbol names.
 */
#include "mobile/chess/ChessPiece.h"

#include <array>

namespace kelmora::chess {

std::optional<std::string_view> ChessPiece::symbolOf(std::string_view code) {
    static constexpr std::array<std::pair<std::string_view, std::string_view>, 6> SYMBOLS{
        {{"K", "King"}, {"Q", "Queen"}, {"R", "Rook"}, {"B", "Bishop"}, {"C", "Knight"}, {"P", "Pawn"}}};
    for (const auto& [letter, symbol] : SYMBOLS)
        if (letter == code)
            return symbol;
    return std::nullopt;
}

ChessPiece::ChessPiece(std::string_view symbol, bool isWhite, bool mine) : white(isWhite), myPiece(mine) {
    become(symbol);
}

void ChessPiece::become(std::string_view symbol) {
    // The selection mark belongs to the drawing that is removed next, so its state is read now and
    // put onto the new one. The constructor's call finds no drawing yet.
    const bool wasSelected = drawing_ && selected();
    removeChildren();
    drawing_ = &addChild(makeClip(symbol));
    figure().gotoAndStop(white ? 2 : 1);
    setSelected(wasSelected);
}

} // namespace kelmora::chess
