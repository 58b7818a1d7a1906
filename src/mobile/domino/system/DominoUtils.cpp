/*
 * Translates between the engine's piece ids and sides and the table's codes, and answers which
 * pieces fit where. The functions keep no state and only read the `DominoData` they are given.
 * `isValidPlay` and `hasCompatiblePiece` both build on `openNumber`, which needs a line that is
 * not empty: the first tests that itself, the second leaves it to its caller.
 */
#include "mobile/domino/system/DominoUtils.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <stdexcept>

namespace kelmora::domino {
namespace {

constexpr PieceId DOUBLE_SIX = NUM_PIECES - 1;

} // namespace

std::string idOstrevanToKelMobile(const DominoData& data, PieceId id) {
    const PieceData& piece = data.getPiece(id);
    return std::to_string(piece.getLeftNumber()) + std::to_string(piece.getRightNumber());
}

PieceId idKelMobileToOstrevan(const DominoData& data, const std::string& tableId) {
    int value = 0;
    // Leading zeros vanish, so "05" is looked up as value 5 and "00" as 0. An empty id does not
    // parse and throws.
    if (std::from_chars(tableId.data(), tableId.data() + tableId.size(), value).ec != std::errc())
        throw std::invalid_argument("no piece with value: " + tableId);
    return getPieceIdWithValue(data, value);
}

int sideSideOstrevanToKelMobile(Side side) {
    return side == Side::Left ? LEFT_SIDE : RIGHT_SIDE;
}

Side sideKelMobileToSideOstrevan(const std::string& side) {
    if (side == std::to_string(LEFT_SIDE))
        return Side::Left;
    if (side == std::to_string(RIGHT_SIDE))
        return Side::Right;
    throw std::invalid_argument("Wrong side: " + side);
}

PieceId getPieceIdWithValue(const DominoData& data, int value) {
    const auto piece = std::ranges::find(data.pieces, value, &PieceData::value);
    if (piece == data.pieces.end())
        throw std::invalid_argument("no piece with value: " + std::to_string(value));
    return piece->id;
}

int openNumber(const DominoData& data, Side side) {
    const PieceData& end = data.endPiece(side);
    // Both sides are free only on a lone piece, which is the left and the right end at once, so
    // there the side has to decide.
    if (end.freeSide != FreeSide::Both)
        return end.getFreeNumber();
    return side == Side::Left ? end.getLeftNumber() : end.getRightNumber();
}

bool isCompatiblePiece(const PieceData& piece, const PieceData& endPiece) {
    if (endPiece.freeSide == FreeSide::Both)
        return piece.holds(endPiece.getLeftNumber()) || piece.holds(endPiece.getRightNumber());
    // An enclosed piece has no free number, so `None` is ruled out before asking for it.
    return endPiece.freeSide != FreeSide::None && piece.holds(endPiece.getFreeNumber());
}

PieceIds getCompatiblePieces(const DominoData& data, const PieceIds& pieces, const PieceData& endPiece) {
    PieceIds compatible;
    std::ranges::copy_if(pieces, std::back_inserter(compatible),
                         [&](PieceId id) { return isCompatiblePiece(data.getPiece(id), endPiece); });
    return compatible;
}

bool hasCompatiblePiece(const DominoData& data, int slot) {
    return std::ranges::any_of(data.hand(slot), [&](PieceId id) {
        const PieceData& piece = data.getPiece(id);
        return piece.holds(openNumber(data, Side::Left)) || piece.holds(openNumber(data, Side::Right));
    });
}

const PieceData& getGreaterPiece(const DominoData& data, int slot) {
    return data.getPiece(std::ranges::max(data.hand(slot), {}, [&](PieceId id) {
        const PieceData& piece = data.getPiece(id);
        // Pairs compare their first member first, so any double beats any other piece: 1|1 wins
        // over 5|6. The hand must not be empty, as `max` needs at least one element.
        return std::pair(piece.isDouble(), piece.value);
    }));
}

PieceId getFirstPlay(const DominoData& data, int slot) {
    return data.isManoAMano() ? getGreaterPiece(data, slot).id : DOUBLE_SIX;
}

bool isValidPlay(const DominoData& data, int slot, PieceId piece, Side side) {
    // Only the first match of a game prescribes its opening piece. Whether the seat holds the
    // piece is for the caller to check.
    if (data.table.empty())
        return !data.isFirstMatch() || piece == getFirstPlay(data, slot);
    return data.getPiece(piece).holds(openNumber(data, side));
}

int getTeamPips(const DominoData& data, int team) {
    int pips = 0;
    for (const DominoSlot& slot : data.slots)
        if (slot.team() == team)
            for (const PieceId id : slot.hand)
                pips += data.getPiece(id).pips();
    return pips;
}

} // namespace kelmora::domino
