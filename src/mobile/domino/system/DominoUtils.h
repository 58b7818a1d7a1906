#pragma once

#include "mobile/domino/system/DominoData.h"

#include <string>

/// Conversions between the engine's and the table's codes, and what fits where.
namespace kelmora::domino {

/// The table's codes for the ends of the line.
inline constexpr int LEFT_SIDE = 0;
inline constexpr int RIGHT_SIDE = 1;

/// The table names a piece by its two digits, "00" to "66". A name or a side that does not exist throws.
std::string idOstrevanToKelMobile(const DominoData& data, PieceId id);
PieceId idKelMobileToOstrevan(const DominoData& data, const std::string& tableId);
int sideSideOstrevanToKelMobile(Side side);
Side sideKelMobileToSideOstrevan(const std::string& side);
PieceId getPieceIdWithValue(const DominoData& data, int value);

/// The number that an end shows; a lone piece shows its first number on the left and its second on the right.
int openNumber(const DominoData& data, Side side);
/// Whether the piece holds an open number of that end piece: either number of a lone one.
bool isCompatiblePiece(const PieceData& piece, const PieceData& endPiece);
/// The pieces of the list that are compatible with the end piece, in list order.
PieceIds getCompatiblePieces(const DominoData& data, const PieceIds& pieces, const PieceData& endPiece);
/// Whether the seat can add to a line that is not empty.
bool hasCompatiblePiece(const DominoData& data, int slot);

/// The seat's highest double, or else its piece with the highest value code.
const PieceData& getGreaterPiece(const DominoData& data, int slot);
/// The only piece with which the seat may open the first match of a game.
PieceId getFirstPlay(const DominoData& data, int slot);
/// Whether the rules let the seat put a piece of its hand on that end.
bool isValidPlay(const DominoData& data, int slot, PieceId piece, Side side);

/// The pips left in the hands of a team.
int getTeamPips(const DominoData& data, int team);

} // namespace kelmora::domino
