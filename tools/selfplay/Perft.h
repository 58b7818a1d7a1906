#pragma once

#include "mobile/chess/system/Board.h"

namespace kelmora::selfplay {

/// Reads Forsyth-Edwards Notation; the two counters may be left out. Throws `std::invalid_argument`.
chess::Position readFen(const std::string& fen);

/// The number of legal lines of `depth` half-moves.
std::uint64_t perft(chess::Board& board, int depth);

} // namespace kelmora::selfplay
