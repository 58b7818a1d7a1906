#pragma once

#include "mobile/chess/system/Move.h"

namespace kelmora::chess {

struct Position;

enum class MoveKinds { All, CapturesAndPromotions };

/// The pseudo-legal moves of the side to move, square by square, then castlings, then en passant.
MoveList generateMoves(const Position& position, MoveKinds kinds);

} // namespace kelmora::chess
